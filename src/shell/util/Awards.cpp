/*
 * Turns rewards into messages for the player. ParseAwardArr() reads a list of data into items, and
 * ShowAwardMsg() shows one message for each, with the name that the hooks give it and its count.
 * The widgets' hook for awards leads to the same messages.
 */
#include "shell/util/Awards.h"

#include "core/runtime/Debug.h"
#include "engine/base/Global.h"
#include "gamedata/Messages.h"
#include "playerdata/widgets/WidgetHooks.h"
#include "service/Hooks.h"

namespace game::GameUtils {

static constexpr int32_t kAwardMessage = 901032;
static constexpr int32_t kDonationMessage = 901056;

static Global<AwardHooks> hooks;

AwardHooks& GetAwardHooks() {
    return *hooks;
}

static const QZ::Lumox::HubStart fillWidgetHooks("Awards", [](const QZ::Lumox::Config&) {
    // A widget passes only a resource and its gain, so they are wrapped as an award of type "res".
    GetWidgetHooks().showAward = [](const std::string& resource, int64_t gain) {
        ShowAwardMsg({.type = "res", .id = resource, .count = static_cast<float>(gain)});
    };
});

std::vector<ShowItemData> ParseAwardArr(const Value& list) {
    std::vector<ShowItemData> awards;
    const auto* entries = list.As<List>();
    // Data that isn't a list logs an error; an empty list gives no awards without one.
    if (!entries) {
        QZ::Debug::LogError("ParseAwardArr arr=null");
        return awards;
    }
    for (const Value& entry : *entries) awards.emplace_back().SetData(entry);
    return awards;
}

void ShowAwardMsg(const ShowItemData& award) {
    // The id alone decides which message is shown, not the type.
    const int32_t message = award.id == "alliance-donate" ? kDonationMessage : kAwardMessage;
    ShowMessage(message, {{"0", hooks->getName(award)}, {"1", award.count}});
}

void ShowAwardMsg(const std::vector<ShowItemData>& awards) {
    for (const ShowItemData& award : awards) ShowAwardMsg(award);
}

}  // namespace game::GameUtils
