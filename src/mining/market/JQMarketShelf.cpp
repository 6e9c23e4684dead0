#include "mining/market/JQMarketShelf.h"

#include "core/json/Dot.h"

#include <algorithm>

namespace game {

namespace Dot = QZ::Dot;

MarketOffer JQMarketShelf::Find(int32_t id) const {
    const auto found = std::ranges::find(List, id, &JQMarketCellData::id);
    return found == List.end() ? nullptr : *found;
}

void JQMarketShelf::Remove(int32_t id) {
    std::erase_if(List, [id](const MarketOffer& offer) { return offer->id == id; });
}

MarketOffer JQMarketShelf::Parse(const Value& value, const std::string& key) const {
    if (!value) return nullptr;
    const int32_t id = Dot::Integer("mid", value, 0);
    // If the server has sent a list, the key is only an index, which may be equal to another miner's id.
    MarketOffer offer = key == ToText(id) ? Find(id) : nullptr;
    if (!offer) offer = std::make_shared<JQMarketCellData>();
    *offer = {
        .id = id,
        .level = Dot::Integer("level", value, 0),
        .name = Dot::String("name", value, ""),
        .price = Dot::Integer("salePrice", value, 0),
        .ability = Dot::Integer("computePower", value, 0),
        .grade = Dot::Integer("title", value, 0),
        .time = Dot::Integer("shelfTime", value, 0),
    };
    return offer;
}

void JQMarketShelf::OnUpdate(const Value& payload) {
    const auto parse = [this](const Value& value, const std::string& key) { return Parse(value, key); };
    auto offers = Dot::List("", payload, {}, parse);
    std::erase(offers, nullptr);
    List = std::move(offers);
}

/// Gives the offers with the miners' ids as keys. The keys of a list are only indexes.
static Value IndexByMiner(const Value& payload) {
    const auto* offers = payload.As<List>();
    if (!offers) return payload;
    Table byMiner;
    for (const Value& offer : *offers) {
        if (offer) byMiner.Set(ToText(Dot::Integer("mid", offer, 0)), offer);
    }
    return byMiner;
}

void JQMarketSelfShelf::OnMerge(const Value& payload) {
    const auto parse = [this](const Value& value, const std::string& key) { return Parse(value, key); };
    Dot::List("", IndexByMiner(payload), List, parse,
              [](const MarketOffer& offer, const std::string& key) { return ToText(offer->id) == key; });
}

}  // namespace game
