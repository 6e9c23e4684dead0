/*
 * Shows the skill panel for a team and closes once the server has answered the request that saves
 * the selection. A success runs the callback from the caller and raises a team event, while a
 * failure shows the error. Both destroy the screen, but a dropped response leaves it open.
 */
#include "features/inventory/screens/UIGiftController.h"

#include "content/texts/Localizer.h"
#include "core/json/Dot.h"
#include "engine/base/Describe.h"
#include "features/inventory/HeroParts.h"
#include "service/Hub.h"
#include "shell/events/EventManager.h"
#include "shell/events/ScreenEvents.h"
#include "ui/common/messages/Notices.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(UIGiftController, SkillGrid)

void UIGiftController::OnCreated() {
    auto* request = FindPart<UIServerRequest>(SkillGrid);
    if (request) request->onResponse.Add(this, &UIGiftController::OnSetHeroSkillResponse);
}

void UIGiftController::SetMenuData(const Value& param) {
    // Only a string counts as the team's id. A table or an empty string leads to the current team.
    std::string team = param.As<std::string>() ? param.ToText() : "";
    if (team.empty()) team = DataLookup::GetLookupData<std::string>("userTeam.current_team");
    if (auto* skills = FindPart<ISkillPanel>(SkillGrid)) skills->StartWithTeam(team);
    const Value callback = Dot::Find("OnClose", param);
    if (const auto* onClose = callback.As<Delegate<void()>>()) OnClose = *onClose;
}

void UIGiftController::OnSetHeroSkillResponse(const Lumox::Response& response) {
    if (response.dropped) return;
    if (response.sucessful) {
        // Takes the callback out before calling it, so it can't run twice.
        std::exchange(OnClose, {})();
        FireEvent();
    } else {
        ShowFailure(response);
    }
    DestroySelf();
}

void UIGiftController::FireEvent() {
    EventManager::Raise(
        OnUpdatePartnerTeamSetting{.UpdateType = OnUpdatePartnerTeamSetting::eUpdateType::MAX_ATTACK_NUM});
}

}  // namespace game
