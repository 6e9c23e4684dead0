/*
 * Chooses the view that the flow enters first, by the current play state. Campaigns and lands hand
 * their table from the player's data to the scene logic, while the other cases send an event to
 * the flow.
 */
#include "scenes/flow/IdleFlowAction.h"

#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "features/guide/GuideNodeManager.h"
#include "gamedata/PlayerData.h"
#include "scenes/CampaignLogic.h"
#include "scenes/MainLandLogic.h"
#include "scenes/SceneLogicManager.h"
#include "scenes/SceneScreens.h"
#include "shell/hooks/MineHooks.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(IdleFlowAction)

bool& IdleFlowAction::IsFirstOpenVKCampaign() {
    static Global<bool> isFirst(Lifetime::Account);
    return *isFirst;
}

static void EnterSession(SceneLogic& logic, std::string_view key) {
    const Value session = Dot::Find(key, GetPlayerData());
    if (session.As<Table>()) return logic.OnSceneEnter(session);
    Debug::LogError("The login has brought no table \"{0}\" for its play state: the session ends", key);
    SceneScreens::FailSceneLoad();
}

void IdleFlowAction::OnEnter() {
    GuideNodeManager::GetInstance().Open();
    GetMineHooks().open();
    // Must be added before the next view loads, since that view's HUDs use up the list.
    onLoadComplete().Add(LoadCompleteExtend);
    EnterPlayState();
}

void IdleFlowAction::EnterPlayState() {
    const std::string state = SceneLogicManager::GetPlayState();
    if (state == "Campaign") return EnterSession(CampaignLogic::GetInstance(), "campaigns");
    if (state == "init" || state == "Combat") return SceneLogic::SendGameFlowEvent("GoToMainLandView");
    // Has to come before the next test, which treats VKCampaign like MainLand once a land is
    // known. Without a land there is no session to enter, and the flag makes the land's view open
    // the challenge instead.
    if (state == "VKCampaign" && MainLandLogic::GetInstance().CurrentEnvironmentName().empty()) {
        IsFirstOpenVKCampaign() = true;
        return SceneLogic::SendGameFlowEvent("GoToMainLandView");
    }
    if (state == "VKCampaign" || state == "MainLand") return EnterSession(MainLandLogic::GetInstance(), "mainlands");
    SceneLogic::SendGameFlowEvent("GoToCityView");
}

}  // namespace game
