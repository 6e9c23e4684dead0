#pragma once

#include "combat/CombatDriver.h"
#include "combat/live/CombatStage.h"

namespace game {

class AutoCombatItem;
struct CombatSkillEvent;

/// The driver of a live battle. It registers with the server, places both teams, and then plays the queue of
/// CombatSyncData on them: one record a frame, and none while a skill is playing. It makes no decisions of its own.
class ZVCombatEventReceiver : public CombatDriver {
    DESCRIBE(ZVCombatEventReceiver, CombatDriver)
public:
    using BattleState = game::BattleState;

    /// The enabled driver, or null.
    static ZVCombatEventReceiver* Instance();
    /// The enabled driver once it has registered with the server, or null.
    static ZVCombatEventReceiver* Initialised();

    /// The start effect is over, and the playback runs.
    bool BattleStartFXPlayed = false;
    /// Whole seconds since WaitActionTimer began.
    float WaitTimer = 0;

    // The start

    void OnCombatViewLoaded();
    Task StartCombat(bool isFTE);
    void InitCombat();
    void OnCombatEventListReceived(const Value& message);
    void ConversationStart();
    void ConversationEnd();
    Task WaitActionTimer();

    bool IsCombatInit() const override { return isInitialised; }
    bool TeamReady() const { return areTeamsReady; }
    bool Conversationing() const { return isConversing; }
    bool IsPlaying() const { return isPlaying; }
    bool HasPlayedLastEvent() const { return progress.isFinished; }
    /// True from the exit until the next battle is initialised.
    bool IsBattleOver() const { return hasExited; }
    BattleState State() const { return battleState; }
    int GetTurn() const override;
    float TimeScale() const override { return timeScale; }
    void SetTimeScale(float value) { timeScale = value; }

    // The fighters

    CombatStage& Stage() { return stage; }
    Combatant* GetCombatant(const CombatantIndex& index) const override { return stage.GetCombatant(index); }
    std::vector<Combatant*> GetCombatants() const override { return stage.GetCombatants(); }
    void RemoveCombatant(const CombatantIndex& index) override { stage.RemoveCombatant(index); }

    // The playback

    void HandleEventQueue();
    void EndSkill(Combatant& fighter) override;
    bool StartEffect(const CombatDamageSyncData& damage) override;
    std::vector<CombatDamageSyncData> GetDamageDataList(int hitTimes, const CombatantIndex& source,
                                                        const CombatantIndex& target, int32_t skillId) override;
    eSpecialBuffState GetCurrentBuffState(const CombatCharacterSyncData& fighter) const override;

    // Pause and end

    void PauseCombat();
    void ResumeCombat();
    /// The server has announced the outcome, so no more messages or choices are due.
    void OnOutcomeKnown();
    void SetWinningTeam();
    /// Leaves the fighters where they are, for the result screen's background.
    void ExitCombat();
    void StopRadialBlurEffect();

    void OnEnabled() override;
    void OnFrame() override;
    void OnDisabled() override;

private:
    Task WaitForFighterRecords();
    void HandleStartConversationEvent();

    void PlayTeam(const CombatTeamSyncData& team);
    void PlayCharacter(const CombatCharacterAttrSyncData& update);
    void PlayAction(const CombatSyncActionData& action);
    void AskForSkill(const CombatCharacterPtr& actor);
    void Finish();
    void PlaySkill(const CombatSkillSyncData& record);
    void PlayRevive(Combatant& fighter);
    void CollectTargets(const Combatant& attacker, CombatSkillEvent& skill) const;
    void AutoAction(int32_t actionId);
    void RaiseRevivedFighters();

    Task ResumeOnceConnected();
    void WatchForStalls();
    bool IsServerDue() const;
    void WithdrawChoice();
    void RequestResume();
    void StopFighters();

    CombatStage stage;
    bool isInitialised = false;
    bool areTeamsReady = false;
    bool hasExited = false;
    BattleState battleState = BattleState::WaitingOnEvents;
    float timeScale = 1;
    TaskHandle starting, resuming;
    /// Messages that arrived before the initialisation.
    std::vector<Value> earlyMessages;

    /// The state that is reset for each battle.
    struct Progress {
        bool isFirstBattle = false;
        bool haveShadows = false;
        /// The running skill is a combo or a revival, which don't move the turn order on.
        bool isOutOfTurn = false;
        int comboNum = 1;
        /// Another player is choosing, which may take any time.
        bool awaitsOpponent = false;
        /// The connection for push messages was down, so the opponent's turn may have been missed.
        bool hasLostTouch = false;
        bool isFinished = false;
        bool isOutcomeKnown = false;
        /// Real seconds that the server has been silent while a message was due, since the last resume and altogether.
        float silence = 0;
        float sinceLastRecord = 0;
        int fruitlessResumes = 0;
        /// Game seconds that the running skill has taken.
        float skillTime = 0;
        /// The fighter whose skill was started last.
        Ref<Combatant> attacker;
        Ref<AutoCombatItem> raisedItem;
    } progress;
    bool isConversing = false;
    bool isPlaying = false;
};

}  // namespace game
