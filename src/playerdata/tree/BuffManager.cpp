/*
 * Sends the buff requests through DataLookupLumoxManager, which merges the replies. To use a buff,
 * its id is looked up in a local table and sent as an item with all its properties. Using and
 * cancelling go through PostOnce, so a repeated call does nothing while an equal one waits;
 * listing has no such check and no callback.
 */
#include "playerdata/tree/BuffManager.h"

#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/text/Text.h"
#include "playerdata/tree/DataLookupLumoxManager.h"

#include <algorithm>

namespace QZ::Lumox {

using game::DataLookupLumoxManager;

DESCRIBE_MEMBERS(BuffManager)

namespace {

struct Buff {
    std::string_view id;
    std::string_view stat;
    int32_t bonus;
    int32_t expiry;
    int32_t level;
    std::string_view type;
};
constexpr Buff buffs[] = {
    {"POTION_PATK_1", "PATK", 50, 15, 1, "potion"},
    {"POTION_PATK_2", "PATK", 100, 1800, 2, "potion"},
    {"SCROLL_PATK_2", "PATK", 100, 1800, 2, "scroll"},
    {"POTION_MATK_1", "MATK", 50, 1800, 1, "potion"},
};
// Stands in for an id that the table lacks. Its own id is empty because MakeItem sends the one it
// was given.
constexpr Buff otherBuff{"", "MATK", 50, 1800, 1, "potion"};

// For "POTION_PATK_1" and 3 the item has expiry 15, level 1, quantity 3, the bonus [{"PATK": 50}]
// and the limit "all". An unknown id gets the values of otherBuff and no limit.
Table MakeItem(const std::string& buffId, int32_t amount) {
    const auto* known = std::ranges::find(buffs, buffId, &Buff::id);
    const bool isKnown = known != std::end(buffs);
    const Buff& buff = isKnown ? *known : otherBuff;
    Table item{{"economy_id", buffId}, {"expiry", buff.expiry},
               {"level", buff.level},  {"type", buff.type},
               {"quantity", amount},   {"bonus", List{Table{{std::string(buff.stat), buff.bonus}}}}};
    if (isKnown) item.Set("limit", "all");
    return item;
}

auto TellSuccess(const Action<bool>& callback) {
    // The callback is copied, since the reply comes after the caller has returned.
    return [callback](Response& response) { callback(response.sucessful); };
}

}  // namespace

void BuffManager::GetAllBuffs() {
    auto& manager = DataLookupLumoxManager::Instance();
    manager.Service(manager.EndPoint().Get("/buff/getAllUserBuffs"), {}, true);
}

void BuffManager::UseBuff(const std::string& buffId, int32_t amount, const Action<bool>& callback) {
    DataLookupLumoxManager::Instance().PostOnce("/buff/addUserBuff", {{"buff", MakeItem(buffId, amount)}},
                                                TellSuccess(callback));
}

void BuffManager::CancelBuff(const std::string& buffId, const Action<bool>& callback) {
    DataLookupLumoxManager::Instance().PostOnce("/buff/cancelUserBuff", {{"buffName", buffId}}, TellSuccess(callback));
}

void BuffManager::Async(const std::string& message, const Value& options) {
    if (ToLower(message) == "sync") return;
    Debug::LogError("BuffManager > Unknown Async Message: {0} -> {1}", message, options);
}

}  // namespace QZ::Lumox
