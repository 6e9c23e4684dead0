/*
 * Derives the current kind of scene from the "playstate" entries in the player's data and connects
 * the scene code to the hooks that other code calls. Nothing is cached: the scene type, the
 * multiplayer key and the choice of logic all go back to GetPlayState, so they change as soon as
 * that data does. FillInHooks installs lambdas that repeat this lookup on every call.
 */
#include "scenes/SceneLogicManager.h"

#include "core/json/Dot.h"
#include "features/guide/nodes/NodeMessageManager.h"
#include "gamedata/PlayerData.h"
#include "scenes/CampaignLogic.h"
#include "scenes/MainLandLogic.h"
#include "scenes/paths/WorldMapPathManager.h"
#include "scenes/players/PlayerMoveSyncManager.h"
#include "service/Hooks.h"
#include "shell/hooks/SceneHooks.h"

namespace game::SceneLogicManager {

using namespace QZ;

std::string GetPlayState() {
    return Dot::String("playstate.state", GetPlayerData(), "");
}

SceneLogic& CurrentSceneLogic() {
    if (GetPlayState() == "MainLand") return MainLandLogic::GetInstance();
    // Also the fallback for "Combat", "init" and an empty state, so callers get a valid object
    // even before the server has named a state.
    return CampaignLogic::GetInstance();
}

std::string getSceneType() {
    const std::string state = GetPlayState();
    if (state == "MainLand") return std::string(SCENE_MAINLAND_TYPE);
    if (state == "Campaign") return std::string(SCENE_CAMPAIGN_TYPE);
    if (state == "CityView") return std::string(SCENE_CITY_TYPE);
    if (state == "Combat") return std::string(SCENE_COMBAT);
    // "VKCampaign" passes through here unchanged and equals its constant, which is what
    // isVKCampaign compares with.
    return state;
}

std::string getMultyPlayerSceneType() {
    // Without this check an empty state would count as a main land. "Combat" does: isCampaign is
    // false for it, so the key is "mainlands".
    if (GetPlayState().empty()) return "";
    return std::string(isCampaign() ? SCENE_CAMPAIGN_TYPE : SCENE_MAINLAND_TYPE);
}

bool isCampaignCombat() {
    return Dot::String("playstate.pre_state[1]", GetPlayerData(), "") == "Campaign";
}

static std::optional<SceneHooks::NearestEnemy> FindNearestEnemy() {
    // The distance stays squared, so compare it with a squared range.
    SceneHooks::NearestEnemy enemy;
    if (!CurrentSceneLogic().GetNearestEnemyDirection(enemy.direction, enemy.squaredDistance)) return {};
    return enemy;
}

static void FillInHooks(const Lumox::Config&) {
    SceneHooks& hooks = GetSceneHooks();
    hooks.getState = [] { return SceneLogic::SceneState(); };
    // Resolved inside the lambda, because a reference taken at start-up would keep pointing to one
    // logic after the play state changes.
    hooks.getRoot = [] { return CurrentSceneLogic().GetSceneRootObject(); };
    hooks.isCampaign = [] { return isCampaign(); };
    hooks.getBattleType = [] { return SceneLogic::BattleType(); };
    hooks.getMultyPlayerSceneType = [] { return getMultyPlayerSceneType(); };
    hooks.getNearestEnemy = [] { return FindNearestEnemy(); };
    hooks.stopCampaignAutoPathFind = [](bool now) { CampaignLogic::GetInstance().StopCampaignAutoPathFind(now); };
    hooks.queueMove = [](const Vec3& goal) {
        PlayerMoveSyncManager::Instance().Move(CurrentSceneLogic().SceneId(), goal);
    };
    hooks.travelToNpc = [](const std::string& scene, const std::string& npc) {
        WorldMapPathManager::Instance().TravelToNpc(scene, npc);
    };
    hooks.walkToNpc = [](const std::string& scene, const std::string& npc) {
        WorldMapPathManager::Instance().StartPathFindToNpc(CurrentSceneLogic().CurrentSceneName, scene, npc);
    };
    hooks.travelToCart = [](const std::string& scene, const Vec3& position, int64_t uid, const std::string& cartId) {
        // The departure is the fixed kTransferDeparture with direction 0, not where the player
        // stands.
        SceneLogic::Transfer_RobDart(CurrentSceneLogic().CurrentSceneName, SceneLogic::kTransferDeparture, 0, scene,
                                     position, 0, uid, cartId);
    };
    hooks.enterAllianceCampaign = [](const std::string& name, int64_t id, const auto& onReply) {
        CampaignLogic::GetInstance().RequestEnterAllianceCampaign(name, id, onReply);
    };
    hooks.returnToScene = [] { CurrentSceneLogic().RequestCombatResumeToScene(); };
    hooks.stopWorldMapPath = [] { WorldMapPathManager::Instance().StopPath(); };
    NodeMessageManager::GetInstance().SetAnswer(eConditionMessage::GetCurrentScene,
                                                [](const auto&) { return CurrentSceneLogic().CurrentSceneName; });
}
static const Lumox::HubStart hooks("scenes", FillInHooks);

}  // namespace game::SceneLogicManager
