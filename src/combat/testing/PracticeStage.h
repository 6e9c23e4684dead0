#pragma once

#include "combat/hud/ZVCombatHudController.h"
#include "combat/live/ZVCombatEventReceiver.h"
#include "combat/sync/CombatSyncData.h"
#include "combat/testing/CombatView.h"

namespace game {

/// The combat view without the scenes around it, for a player who is logged in to the practice server.
class PracticeStage {
public:
    /// The ids of the practice server's battles.
    static constexpr int32_t kShortWin = 1, kDefeat = 2, kSixAgainstSix = 3;

    /// Ends the last battle, and starts this one with its HUD below the root of the UI.
    void Begin(int32_t combatId, SceneObject& uiRoot) {
        End();
        if (!flow) flow = &EnterCombatView();
        CombatLogic::Instance().SetCombatDataFromCampaign(
            Table{{"combat", Table{{"combatId", combatId}, {"myTeamIndex", 0}}}});
        // The server may be in the middle of this battle.
        CombatSyncData::Instance().PrepareResume();
        level = &Clone(*LoadAsset<SceneObject>("Combat/LiveStage"));
        Clone(*LoadAsset<SceneObject>("Levels/PlainStage"), level.Get());
        hud = &Clone(*LoadAsset<SceneObject>(ZVCombatHudController::kViewName), &uiRoot);
        hud->SetName(ZVCombatHudController::kViewName);
        Driver().OnCombatViewLoaded();
    }
    void End() {
        CombatLogic::Instance().ExitCombat();
        if (hud) Hud().Close();
        DestroyNow(hud.Get());
        DestroyNow(level.Get());
    }

    ZVCombatEventReceiver& Driver() const { return *level->Get<ZVCombatEventReceiver>(); }
    ZVCombatHudController& Hud() const { return *hud->Get<ZVCombatHudController>(); }

private:
    Ref<SceneObject> flow;
    Ref<SceneObject> level;
    Ref<SceneObject> hud;
};

}  // namespace game
