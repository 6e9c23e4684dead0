/*
 * Builds reordered copies of two cached lists and stores them under the restore paths. For the
 * keys a, b, c and c, a, d it stores a, c, b and a, c, d: the items of a pair share an index, and
 * the rest follow.
 */
#include "playerdata/widgets/ArrayReorderDataLookup.h"

#include "engine/base/Describe.h"
#include "playerdata/tree/DataLookupsCache.h"

#include <algorithm>

namespace game {

DESCRIBE_MEMBERS(ArrayReorderDataLookup, TargetDataPath, CompareDataPath, RestoreTargetDataPath, RestoreCompareDataPath,
                 CompareDataID)

void ArrayReorderDataLookup::OnEnabled() {
    auto& data = DataLookupsCache::Instance();
    List target;
    List other;
    if (!data.SearchDataByID(TargetDataPath, target) || !data.SearchDataByID(CompareDataPath, other)) return;

    const auto keyOf = [&](const Value& item) {
        // An item that isn't a table gets an empty key, and so never a partner.
        auto* table = item.As<Table>();
        return table ? (*table)[CompareDataID].ToText() : "";
    };
    List pairedTarget;
    List pairedOther;
    List restTarget;
    std::vector<bool> isPaired(other.Size());
    for (const Value& item : target) {
        const std::string key = keyOf(item);
        // Takes the first match. Target items with the same key share that partner, which is added
        // once for each, so the indexes stay aligned.
        const auto* partner = std::ranges::find(other, key, keyOf);
        if (key.empty() || partner == other.end()) {
            restTarget.Add(item);
            continue;
        }
        pairedTarget.Add(item);
        pairedOther.Add(*partner);
        isPaired[partner - other.begin()] = true;
    }
    for (const Value& item : restTarget) pairedTarget.Add(item);
    for (size_t i = 0; i < other.Size(); ++i) {
        if (!isPaired[i]) pairedOther.Add(other[i]);
    }
    data.CacheData(RestoreTargetDataPath, pairedTarget);
    data.CacheData(RestoreCompareDataPath, pairedOther);
}

}  // namespace game
