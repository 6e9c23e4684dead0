/*
 * Holds the logic of the main land and carries the player between its scenes. RequestTransfer
 * marks the state as RequestingScene and lets one transfer run at a time; OnTransfer then either
 * replaces the cached land data and enters the scene, or restores the former state and reports the
 * failure. The caller's callback hears the result in both cases, before the scene is entered or an
 * error is shown. A robbery uses this callback to note its target, which RobDartFight takes up
 * later.
 */
#include "scenes/MainLandLogic.h"

#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "features/alliance/AllianceEscort.h"
#include "playerdata/tree/DataLookupsCache.h"
#include "playerdata/widgets/DataLookup.h"
#include "scenes/SceneManager.h"
#include "scenes/npcs/NpcTaskDataLookup.h"
#include "scenes/streaming/HudLoadManager.h"
#include "shell/boot/GamePart.h"
#include "shell/hooks/MineHooks.h"
#include "ui/common/messages/Notices.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(MainLandLogic)

static Global<Ref<MainLandLogic>> instance;
static const GamePart part(eGamePart::MainLand, {.exit = MainLandLogic::Dispose});

MainLandLogic& MainLandLogic::GetInstance() {
    if (*instance) return **instance;
    auto& logic = SceneObject::Create("_MainLandLogic").Add<MainLandLogic>();
    *instance = &logic;
    logic.Initialize();
    // Added after Initialize, which is why the two data registrations below check for null.
    logic.m_TaskManager = &logic.GetSceneObject().Add<TaskManagerDataLookup>();
    GetMineHooks().onMainLandCreated(logic.GetSceneObject());
    return logic;
}

MainLandLogic* MainLandLogic::Find() {
    return instance->Get();
}

void MainLandLogic::Dispose() {
    SceneState() = eSceneState::NoneScene;
    if (!*instance) return;
    (*instance)->StopTasks();
    Destroy(&(*instance)->GetSceneObject());
    *instance = nullptr;
}

void MainLandLogic::CleanMainLandData() {
    DataLookupsCache::Instance().CacheData(Table{{"mainlands", Table{{"npc_list", Value()}, {"pl", Value()}}}});
}

void MainLandLogic::RegisterDataID() {
    // Unregistering first keeps a repeated call from leaving two registrations of "tasks".
    UnRegisterDataID();
    if (m_TaskManager) m_TaskManager->RegisterDataID("tasks");
}

void MainLandLogic::UnRegisterDataID() {
    if (m_TaskManager) m_TaskManager->UnregisterDataID("tasks");
}

void MainLandLogic::RequestTransfer(const std::string& fromScene, const Vec3& fromPosition, float fromDir,
                                    const std::string& toScene, const Vec3& toPosition, float toDir,
                                    const Action<bool>& callback) {
    // A second request during a transfer is refused at once: its caller hears false, nothing is
    // sent, and the running transfer keeps its saved state.
    if (isTransfering) return callback(false);
    isTransfering = true;
    // The world map's view has no running scene, and must not seem to have one after a refusal.
    const eSceneState former = std::exchange(SceneState(), eSceneState::RequestingScene);
    const auto onReply = [this, former, callback](Response& response) { OnTransfer(response, former, callback); };
    Service().RequestTransfer(fromScene, fromPosition, fromDir, toScene, toPosition, toDir, {this, onReply});
}

void MainLandLogic::OnTransfer(Response& response, eSceneState former, const Action<bool>& callback) {
    // Cleared before the callback, so that the callback may already ask for another transfer.
    isTransfering = false;
    const Value land = Dot::Find("mainlands", response.hashtable());
    // A successful reply without a land table counts as a refusal too, and the old scene's data
    // stays untouched.
    if (response.sucessful && land.As<Table>()) {
        callback(true);
        // Must come before the caching, or it would remove the NPCs and players of the new scene.
        CleanMainLandData();
        DataLookupsCache::Instance().CacheData(response.hashtable());
        return OnSceneEnter(land);
    }

    // Restored before the callback runs: a new transfer started from there would otherwise save
    // RequestingScene as its former state.
    SceneState() = former;
    callback(false);
    if (!response.dropped && !response.fatal) {
        // Whoever travels closes the open screens first, and may have closed the HUD with them.
        HudLoadManager::RestackShownHuds();
        // A battle that was pushed meanwhile would otherwise wait for the next change of scene.
        Service().StartCombatFromQueue();
    }
    if (!response.sucessful) return ShowFailure(response);
    // A pause of the program has cut the transfer short.
    if (response.empty()) return;
    if (response.hashtable()) {
        // Whatever else the reply carries is still kept, although it names no land to enter.
        DataLookupsCache::Instance().CacheData(response.hashtable());
        Debug::LogError("Wrong mainland session data format in response to campaign start request.");
    } else {
        Debug::LogError("mainland session data in DB is null.");
    }
    ShowAlert("ID_SCENE_ENTER_FAILED");
}

void MainLandLogic::RequestTransfer_Rob(const std::string& fromScene, const Vec3& fromPosition, float fromDir,
                                        const std::string& toScene, const Vec3& toPosition, float toDir, int64_t uid,
                                        const std::string& dartId) {
    // Only a granted transfer leaves a robbery pending: it would start at some later arrival otherwise.
    const auto remember = [this, uid, dartId](bool isGranted) {
        if (!isGranted) return;
        IsRobDart = true;
        RobUid = uid;
        RobDartId = dartId;
    };
    // OnTransfer calls remember before OnSceneEnter, so the robbery is noted by the time the
    // player arrives.
    RequestTransfer(fromScene, fromPosition, fromDir, toScene, toPosition, toDir, {this, remember});
}

void MainLandLogic::RobDartFight() {
    // The flag is cleared before the fight starts, so one granted transfer leads to one fight,
    // however often this is called.
    if (std::exchange(IsRobDart, false)) AllianceEscort::Instance().Fight(RobUid, RobDartId);
}

}  // namespace game
