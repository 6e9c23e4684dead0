/*
 * Connects the callbacks of the scenes to the objects that play battles. Link fills the one shared
 * CombatLinks and is handed to a HubStart, so the scenes need no include of the combat code. Each
 * callback looks up its target when it is called, not when it is linked, because drivers, HUD and
 * camera may come and go with the battles.
 */
#include "scenes/CombatLinks.h"

#include "combat/camera/CombatCamera.h"
#include "combat/hud/ZVCombatHudController.h"
#include "combat/live/ZVCombatEventReceiver.h"
#include "combat/sync/CombatEventManager.h"
#include "combat/sync/CombatInfoData.h"
#include "combat/sync/CombatSyncData.h"
#include "combat/tree/CombatEventReceiver.h"
#include "engine/base/Global.h"
#include "service/Hooks.h"

namespace game {

CombatLinks& GetCombatLinks() {
    static Global<CombatLinks> links;
    return *links;
}

static void StartDriver() {
    if (auto* driver = ZVCombatEventReceiver::Instance()) driver->OnCombatViewLoaded();
}

static void ShowResult(eBattleType type, eCombatOutcome outcome, bool isCampaignFinished) {
    // HUD and camera are checked separately, so the stage is blurred even when there is no HUD to
    // show the result.
    if (auto* hud = ZVCombatHudController::Instance()) hud->ShowBattleResultScreen(type, outcome, isCampaignFinished);
    if (auto* camera = CombatCamera::GetMain()) camera->EnableBlurEffect();
}

static void Link(const QZ::Lumox::Config&) {
    CombatLinks& links = GetCombatLinks();
    links.setCombatData = [](const Table& transition) {
        CombatLogic::Instance().SetCombatDataFromCampaign(transition);
    };
    links.onCombatViewLoaded = StartDriver;
    links.exitCombat = [] { CombatLogic::Instance().ExitCombat(); };
    links.prepareResume = [] { CombatSyncData::Instance().PrepareResume(); };
    links.logJoinCombat = [](int64_t id) { CombatInfoData::GetInstance().LogJoinCombat(id); };
    links.logResumeCombat = [](int64_t id) { CombatInfoData::GetInstance().LogResumeCombat(id); };
    // The event manager takes a 32-bit id, so ids must fit into that range here, while the other
    // links pass all 64 bits.
    links.reportReady = [](int64_t id) { CombatEventManager::Instance().ClientCombatReady(static_cast<int32_t>(id)); };
    links.leaveEndedCombat = [](int64_t id) { CombatEventManager::Instance().LeaveEndedCombat(id); };
    links.showBattleResult = ShowResult;
    links.areChallengersOnStage = [] {
        auto* driver = CombatEventReceiver::Instance();
        // Without a driver there is no stage, which counts as no challengers.
        return driver && driver->Stage().GetTeamCount(CombatLogic::ChallengerTeamIndex) > 0;
    };
    links.useBossCamera = [] { CombatCamera::isBoss() = true; };
}

static const QZ::Lumox::HubStart link("CombatLinks", Link);

}  // namespace game
