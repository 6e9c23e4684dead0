/*
 * Derives a pool's title, icon, colour and preview id from its type, reads the state of its free
 * draws from the data cache, and turns a draw's reply into items. "hc" has its own title, icon and
 * colour, while the other types build theirs from the type's text or element. Nothing is stored
 * here, so each call reads the cache afresh.
 */
#include "features/lottery/LotteryPools.h"

#include "content/texts/Localizer.h"
#include "core/json/Dot.h"
#include "core/runtime/Time.h"
#include "engine/base/text/Text.h"
#include "gamedata/templates/heroes/CharacterConstants.h"
#include "playerdata/tree/DataLookupsCache.h"
#include "ui/common/heroes/BuddyAttributesManager.h"

#include <algorithm>
#include <array>

namespace game::LotteryPools {

using namespace QZ;

namespace {

/// The values of eRaceAttribute, starting at 1; 0 for a pool without an element.
int32_t GetElement(const std::string& type) {
    // The position in this list is the value: "huo" has index 3 and gives 4. Reordering the names
    // would change both colours and preview ids.
    constexpr std::array<std::string_view, 5> kElements{"jin", "mu", "shui", "huo", "tu"};
    const auto found = std::ranges::find(kElements, type);
    return found == kElements.end() ? 0 : static_cast<int32_t>(found - kElements.begin()) + 1;
}

template <class T>
T Read(const std::string& path) {
    // Starts as zero or empty, which is what callers get if the search writes nothing.
    T value{};
    DataLookupsCache::Instance().SearchDataByID(path, value);
    return value;
}

}  // namespace

std::string GetLotteryTitle(const std::string& type) {
    return Localizer::GetString(type == "hc" ? "ID_DIAMOND_CHEST" : "ID_LOTTERY_TITLE_" + ToUpper(type));
}

// "huo" gives "Ty_Huo". The check for an empty type must come first, because substr(1) throws on
// an empty string.
std::string GetLotteryIcon(const std::string& type) {
    if (type == "hc") return "Lottery_Icon_Zuanshi";
    return type.empty() ? "" : "Ty_" + ToUpper(type.substr(0, 1)) + type.substr(1);
}

Colour GetProfessionColor(const std::string& type) {
    if (type == "hc") return {45 / 255.f, 165 / 255.f, 165 / 255.f};
    return BuddyAttributesManager::AttributeColor(static_cast<CharacterConstants::eRaceAttribute>(GetElement(type)));
}

// "huo" gives 100104. Types without an element, such as "gold" and "hc", share 100106.
int32_t GetPreviewId(const std::string& type) {
    const int32_t element = GetElement(type);
    return element == 0 ? 100106 : 100100 + element;
}

int64_t GetNextFreeTime(const std::string& type) {
    return Read<int64_t>("lottery." + type + ".next");
}

int32_t GetUsedFreeDraws(const std::string& type) {
    return Read<int32_t>("lottery." + type + ".times");
}

// The gold pool needs both a time that has come and fewer than five used draws; for "hc" the time
// alone decides.
bool IsHaveFree() {
    constexpr int32_t kFreeGoldDraws = 5;
    const bool isGoldFree = Time::Now() >= GetNextFreeTime("gold") && GetUsedFreeDraws("gold") < kFreeGoldDraws;
    return isGoldFree || Time::Now() >= GetNextFreeTime("hc");
}

std::set<std::string> GetOwnedPartners() {
    std::set<std::string> ids;
    for (const auto& [key, hero] : Dot::Object("", Read<Value>("heroStats"))) {
        // A hero without a star count reads as 0 and is left out.
        if (Dot::Integer("star", hero, 0) > 0) ids.insert(Dot::String("character_id", hero, ""));
    }
    return ids;
}

std::vector<ShowItemData> ReadDraw(const Value& result, std::set<std::string> ownedBefore) {
    std::vector<ShowItemData> items;
    for (const Value& entry : Dot::Array("lottery.result", result)) {
        ShowItemData item{Dot::String("type", entry, ""), Dot::String("data", entry, ""),
                          static_cast<double>(Dot::Integer("quantity", entry, 0))};
        // insert reports false if the id was already in the set. As the set grows during the loop,
        // a second copy in the same draw is found too. The set is a copy, so the caller's stays as
        // it was.
        if (item.type == "hero") item.convert = !ownedBefore.insert(item.id).second;
        items.push_back(std::move(item));
    }
    return items;
}

}  // namespace game::LotteryPools
