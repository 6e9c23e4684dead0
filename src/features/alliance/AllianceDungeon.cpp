/*
 * Sends the dungeon's requests and stores their replies through Fetch. Two replies are also copied
 * in part to DataLookupsCache: the buffs of the dungeon info and the item changes of a draw. Chain
 * runs its handlers from left to right, which decides what a callback can already see.
 */
#include "features/alliance/AllianceDungeon.h"

#include "core/json/Dot.h"
#include "features/alliance/AllianceAPI.h"
#include "features/alliance/AllianceUtil.h"
#include "playerdata/tree/DataLookupsCache.h"

namespace game {

using namespace QZ;

using AllianceUtil::GetAllianceId;

/// The dungeon's screen reads the won buffs from the player's data.
static void CacheBuffs(const Value& result) {
    constexpr std::string_view kBuffs = "alliance.campaignInfo.buffs";
    // A reply without buffs leaves the cached ones as they are.
    if (const Value& buffs = Dot::Find(kBuffs, result)) DataLookupsCache::Instance().CacheData(kBuffs, buffs);
}

static void CachePrize(const Value& result) {
    for (const char* part : {"inventory", "buddyinventory"}) {
        // Either part may be absent from the reply; only those present are cached, under their own
        // names.
        if (const Value& changes = Dot::Find(part, result))
            DataLookupsCache::Instance().CacheData(Table{{part, changes}});
    }
}

void AllianceDungeon::GetCopyInfo(const Done& done) {
    // The buffs are cached first, so they are in place when the caller's callback runs.
    api.GetCopyInfo(GetAllianceId(), Chain(CacheBuffs, Fetch(done)));
}

void AllianceDungeon::Unlock(const std::string& name, const Done& done) {
    api.Unlock(GetAllianceId(), name, Fetch(done));
}

void AllianceDungeon::Reset(int32_t id) {
    api.Reset(id, Fetch());
}

void AllianceDungeon::GetRankInfo(int32_t id, const Done& done) {
    api.GetRankInfo(id, Fetch(done));
}

void AllianceDungeon::GetInventoryInfo(const Done& done) {
    api.GetInventoryInfo(Fetch(done));
}

void AllianceDungeon::Lottery(const std::string& type, const std::string& data, const DataHandler& done) {
    // The caller's handler comes last and can therefore find the prize in both the stored data and
    // the cache.
    api.Lottery(type, data, Chain(Chain(Fetch(), CachePrize), done));
}

}  // namespace game
