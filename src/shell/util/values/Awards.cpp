/*
 * Turns a reward list into ShowItemData entries and shows one message for each award. Parsing and
 * showing are separate steps, so a caller can change the list in between. Names come from
 * BalanceResourceUtil for the alliance donation and otherwise from the getName hook, which has to
 * be set before such an award is shown.
 */
#include "shell/util/values/Awards.h"

#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "engine/base/Global.h"
#include "gamedata/Messages.h"
#include "gamedata/templates/economy/BalanceResourceUtil.h"

namespace game::GameUtils {

namespace Dot = QZ::Dot;

static constexpr int32_t kAwardMessage = 901032;
static constexpr int32_t kDonationMessage = 901056;

static Global<AwardHooks> hooks;

AwardHooks& GetAwardHooks() {
    return *hooks;
}

/// The text under the long name or, if that is empty, under the short one.
static std::string GetText(const Value& entry, std::string_view name, std::string_view shortName) {
    const std::string text = Dot::String(name, entry, "");
    return text.empty() ? Dot::String(shortName, entry, "") : text;
}

/// Unlike ShowItemData::SetData, accepts entries with both long and short names.
static ShowItemData ReadAward(const Value& entry) {
    const int32_t quantity = Dot::Integer("quantity", entry, 0);
    // A quantity below 1 counts as absent: {"quantity": 0, "q": 3} gives a count of 3.
    return {.type = GetText(entry, "type", "t"),
            .id = GetText(entry, "data", "n"),
            .count = static_cast<double>(quantity < 1 ? Dot::Integer("q", entry, 0) : quantity)};
}

std::vector<ShowItemData> ParseAwardArr(const Value& list) {
    std::vector<ShowItemData> awards;
    const auto* entries = list.As<List>();
    if (!entries) {
        // A value that isn't a list is logged and gives no awards, so callers need no check of
        // their own.
        QZ::Debug::LogError("ParseAwardArr arr=null");
        return awards;
    }
    for (const Value& entry : *entries) awards.push_back(ReadAward(entry));
    return awards;
}

void ShowAwardMsg(const ShowItemData& award) {
    // The donation is recognised by its id alone, whatever its type, and doesn't need the hook.
    const bool isDonation = award.id == BalanceResourceUtil::AllianceDonateName;
    const std::string name = isDonation ? BalanceResourceUtil::GetResName(award.id) : hooks->getName(award);
    ShowMessage(isDonation ? kDonationMessage : kAwardMessage, {{"0", name}, {"1", award.count}});
}

void ShowAwardMsg(const std::vector<ShowItemData>& awards) {
    for (const ShowItemData& award : awards) ShowAwardMsg(award);
}

}  // namespace game::GameUtils
