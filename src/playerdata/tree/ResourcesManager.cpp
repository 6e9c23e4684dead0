/*
 * Stores the server's resource updates under "res" in the shared data cache and posts requests
 * that concern resources. An "update" message leads to OnResourcesUpdate, which stores the entries
 * one by one and then hands the whole payload to the listener.
 */
#include "playerdata/tree/ResourcesManager.h"

#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "playerdata/tree/DataLookupLumoxManager.h"
#include "playerdata/tree/DataLookupsCache.h"

namespace QZ::Lumox {

using game::DataLookupLumoxManager;

DESCRIBE_MEMBERS(ResourcesManager)

void ResourcesManager::Async(const std::string& message, const Value& payload) {
    if (message == "update") OnResourcesUpdate(payload);
}

/// Returns false and stores nothing if the entry is invalid.
static bool StoreResource(const Value& entry) {
    auto* table = entry.As<Table>();
    if (!table) return false;
    // A table that names no resource counts as handled: it stores nothing, but isn't refused or
    // logged either.
    if (!table->Contains("resource")) return true;
    const std::string id = (*table)["resource"].ToText();
    if (id.empty()) return false;

    Table stored;
    if (table->Contains("balance")) {
        // Going through text accepts both 35 and "35".
        const auto balance = ParseDouble((*table)["balance"].ToText());
        if (!balance) return false;
        stored.Set("v", *balance);
        const int64_t nextGrowth = Dot::Long("nextGrowthTime", entry, 0);
        // A missing time reads as 0 and is left out, as are negative ones.
        if (nextGrowth > 0) stored.Set("ts", nextGrowth);
        const int64_t nextFull = Dot::Long("nextFullGrowthTime", entry, 0);
        if (nextFull > 0) stored.Set("nf", nextFull);
    }
    if (table->Contains("max")) {
        const auto max = ParseInt32((*table)["max"].ToText());
        if (!max) return false;
        stored.Set("max", *max);
    }
    // Reached only when all parts were readable, so a bad "max" also discards a good balance. The
    // entry {"resource": "vigor", "balance": 35, "max": 120} is cached as res.vigor with v 35 and
    // max 120.
    if (!stored.Empty()) game::DataLookupsCache::Instance().CacheData({{"res", Table{{id, stored}}}});
    return true;
}

void ResourcesManager::OnResourcesUpdate(const Value& payload) {
    // A payload that is neither a list nor a table leaves this empty.
    List entries;
    if (auto* list = payload.As<List>()) entries = *list;
    else if (payload.As<Table>()) entries.Add(payload);
    size_t refused = 0;
    for (const Value& entry : entries) {
        if (StoreResource(entry)) continue;
        ++refused;
        Debug::LogWarning("ResourcesManager: skipped a malformed update: {0}", entry);
    }
    // Skipped only if every entry was refused. With two of three refused, or with no entries at
    // all, the listener is still called, and its payload includes the refused ones.
    if (refused == 0 || refused < entries.Size()) OnResourcesUpdateListener(payload);
}

// Like the requests below, this leaves the cached balance alone; in this class, only
// OnResourcesUpdate writes it.
void ResourcesManager::AddGold(int32_t goldAmount) {
    DataLookupLumoxManager::Instance().PostOnce("/userres/addGold", {{"amount", goldAmount}});
}
void ResourcesManager::AddM3Res() {
    DataLookupLumoxManager::Instance().PostOnce("/userres/debugAddM3Res");
}
void ResourcesManager::BuyGoldToHc() {
    DataLookupLumoxManager::Instance().PostOnce("/userres/buyGoldToHc");
}
void ResourcesManager::AddVipHc(int32_t hc, const Action<Response&>& callback) {
    DataLookupLumoxManager::Instance().PostOnce("/userres/addVipHc", {{"hc", hc}}, callback);
}
void ResourcesManager::SetResRPC(const std::string& type, int32_t num, const Action<Response&>& callback) {
    DataLookupLumoxManager::Instance().PostOnce("/userres/debugSetRes", {{"type", type}, {"num", num}}, callback);
}

}  // namespace QZ::Lumox
