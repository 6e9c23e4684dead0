/*
 * Keeps the two market shelves, one for others' offers and one for the player's own, in step with
 * the server. Replies are fed into the shared game data, where the shelves are registered. After a
 * trade, or a refusal that says an offer is gone, the offer is also removed locally and its shelf
 * marked dirty. Bought and sold miners change the player's cached data too, after which the miner
 * list is rebuilt.
 */
#include "mining/market/JQMarketManager.h"

#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "mining/miners/JQMinerDataManager.h"
#include "playerdata/tree/DataLookupsCache.h"
#include "playerdata/typed/GameDataLumoxManager.h"
#include "service/PaidAPI.h"
#include "ui/common/messages/Notices.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(JQMarketManager)

void JQMarketManager::Initialize(const Lumox::Config&) {
    auto& data = GameDataLumoxManager::Instance();
    OtherShelf = data.Register<JQMarketShelf>(JQMarketShelf::kDataId);
    SelfShelf = data.Register<JQMarketSelfShelf>(JQMarketSelfShelf::kDataId);
}

void JQMarketManager::GetInfo() {
    API.GetInfo(FetchDataHandler);
}

void JQMarketManager::FetchOffer(int32_t minerId, const Action<const JQMarketCellData&>& done) {
    const auto purchase = Lumox::Payment::Begin("FetchOffer", {});
    // Without a purchase object no request is sent, and done isn't called.
    if (!purchase) return;
    API.GetInfo([=, this](const Value& result) {
        // Ended before the result is checked, so that a failed request doesn't leave the payment
        // step open.
        purchase->End();
        if (!result) return;
        // The reply is processed first, so that the search sees the offers as they are now and not
        // as the player last saw them.
        FetchDataHandler(result);
        const MarketOffer offer = OtherShelf->Find(minerId);
        if (offer) done(*offer);
        else ShowTip("ID_Message_MinerError");
    });
}

void JQMarketManager::FetchDataHandler(const Value& result) {
    if (result) GameDataLumoxManager::Instance().ProcessIncomingData(result, false);
}

// Differs from FetchDataHandler only in the last argument; the replies to Sell and SoldOut come
// here.
void JQMarketManager::MergeDataHandler(const Value& result) {
    if (result) GameDataLumoxManager::Instance().ProcessIncomingData(result, true);
}

void JQMarketManager::Buy(int32_t minerId, const std::string& password, const Done& done) {
    const auto onReply = [=, this](const Value& result) {
        if (!result) return done(false);
        // A reply without miners is logged but still counts as a purchase: the offer goes and done
        // gets true.
        if (Dot::Find("miners", result)) {
            // The cache must hold the new miner before InitAllMiners runs.
            DataLookupsCache::Instance().CacheData(result);
            JQMinerDataManager::Instance().InitAllMiners();
        } else {
            Debug::LogError("minerData is null");
        }
        RemoveOffer(minerId);
        done(true);
    };
    API.Buy(minerId, password, onReply, [=, this] { RemoveOffer(minerId); });
}

void JQMarketManager::Sell(int32_t minerId, int32_t price, const std::string& password, const Done& done) {
    API.Sell(minerId, price, password, [done](const Value& result) {
        // Skips an empty result by itself, so done can report the failure afterwards.
        MergeDataHandler(result);
        done(bool(result));
    });
}

void JQMarketManager::SoldOut(int32_t minerId, const Done& done) {
    const auto onReply = [=, this](const Value& result) {
        if (!result) return done(false);
        MergeDataHandler(result);
        RemoveOwnOffer(minerId);
        done(true);
    };
    // A refusal that says the offer is gone removes it as well, though done isn't given true.
    API.SoldOut(minerId, onReply, [=, this] { RemoveOwnOffer(minerId); });
}

void JQMarketManager::Async(const std::string& message, const Value& payload) {
    if (message != "minerBeBuy") return;
    Debug::Log("get minerBeBuy message");
    const int32_t minerId = Dot::Integer("beBuyMinerId", payload, 0);
    if (minerId < 1) return Debug::LogError("beBuyMinerId<=0");
    // Only logged: the sale has happened, so the miner is removed even if the own shelf doesn't
    // list it.
    if (!GetIsSaling(minerId)) Debug::LogError("SelfShelf.Find(beBuyMinerId) == null");

    // Overwrites the sold miner's cache entry with an empty value before the miner list is
    // rebuilt.
    DataLookupsCache::Instance().SetCache("miners." + ToText(minerId), Value(), true);
    JQMinerDataManager::Instance().InitAllMiners();
    RemoveOwnOffer(minerId);
}

void JQMarketManager::RemoveOffer(int32_t minerId) {
    OtherShelf->Remove(minerId);
    // Marks the shelf's data as changed after the removal; RemoveOwnOffer does the same for the
    // other shelf.
    GameDataLumoxManager::Instance().SetDirty(JQMarketShelf::kDataId);
}

void JQMarketManager::RemoveOwnOffer(int32_t minerId) {
    SelfShelf->Remove(minerId);
    GameDataLumoxManager::Instance().SetDirty(JQMarketSelfShelf::kDataId);
}

}  // namespace game
