#pragma once

#include "combat/fighter/Combatant.h"
#include "combat/hud/CombatPreferences.h"
#include "combat/hud/ZVCombatHudController.h"
#include "combat/live/ZVCombatEventReceiver.h"
#include "combat/sync/CombatSyncData.h"
#include "scenes/testing/MainLandTest.h"

namespace game {

/// The running game on the main land, from which tests enter the practice server's battles.
class BattleTest : public MainLandTest {
protected:
    /// Enters a battle, and returns when the fighters are there and the playback runs.
    void Enter(const std::string& battleFile) {
        Request(battleFile);
        PlayUntil([] { return ZVCombatEventReceiver::Instance() && Driver().BattleStartFXPlayed; });
    }
    void Request(const std::string& battleFile) {
        game.Answer("/scenes/mainland/requestPvECombatTransition", {{"@battle", Table{{"name", battleFile}}}});
        Logic().RequestCombatTransition(eBattleType::HantBattle, Hero().GetPosition(), Quat(), {});
    }
    static void WaitForChoice() {
        PlayUntil([] { return Store().NeedSetSkill; });
        RunFrame(kFrame);
    }
    /// Taps the fighter with this in-game id.
    static void Tap(int32_t actionId) {
        GetInput().PressFinger(
            0, Vec2(Camera::GetMain()->WorldToScreen(Fighter(actionId).OriginPosition() + Vec3(0, 0.9f, 0))));
        RunFrame(kFrame);
        GetInput().Release(0);
        RunFrames(2, kFrame);
    }
    /// Lets auto mode fight until the HUD is replaced by the result screen.
    static void FightToTheEnd() {
        Hud().SetAutoMode(true);
        WaitForResult();
    }
    static void WaitForResult() {
        // Turn by turn, so that a long battle isn't taken for a hang.
        while (Hud().IsOpen()) {
            const int32_t turn = Store().Turn;
            PlayUntil([&] { return !Hud().IsOpen() || Store().Turn != turn; });
        }
    }
    void ReturnToLand() {
        GlobalMenuManager::Instance()->CloseAllOpeningUI();
        MainLandLogic::GetInstance().RequestCombatResumeToScene();
        WaitForScene("Mainland_Harbour");
    }

    static CombatSyncData& Store() { return CombatSyncData::Instance(); }
    static ZVCombatEventReceiver& Driver() { return *Ref(ZVCombatEventReceiver::Instance()); }
    static ZVCombatHudController& Hud() { return *Ref(ZVCombatHudController::Instance()); }
    static Combatant& Fighter(int32_t actionId) {
        return *Ref(Driver().GetCombatant(Store().GetCombatantIndex(actionId).value()));
    }
};

}  // namespace game
