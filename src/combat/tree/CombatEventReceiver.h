#pragma once

#include "characters/moves/CombatantMoveState.h"
#include "combat/CombatDriver.h"
#include "combat/events/CombatEventTree.h"
#include "combat/tree/FinalBlow.h"
#include "combat/tree/StageIndicators.h"
#include "combat/tree/TreeGuidedBattle.h"
#include "combat/tree/TreeStage.h"

namespace QZ::Lumox {
class Response;
}

namespace game {

struct CombatSkillEvent;

/// The driver of the event-tree protocol. The server sends the events of a whole turn, as lists that become one tree;
/// this plays the tree on the fighters, reports when it is over, and waits for the next lists.
///
/// CombatEventReceiver.cpp has the course of a battle, _Turn.cpp chooses the next events of the tree, and _Playback.cpp
/// plays them.
class CombatEventReceiver : public CombatDriver {
    DESCRIBE(CombatEventReceiver, CombatDriver)
public:
    using BattleState = game::BattleState;

    /// The roots of the anchors that SetupGrid makes, and their layout.
    Ref<SceneObject> challengerSide, defenderSide;
    std::string challengerFormation = "F3M3B3";
    std::string defenderFormation = "F3M3B3";
    float rowSpacing = 2;
    float columnSpacing = 2;
    float spaceBetweenTeams = 4;
    float defaultHeight = 0.06f;
    float backWallDistance = 6;
    float littleFlowHeight = 4;
    float largeFlowHeight = 7;
    /// Markers on the stage that are shown until the first turn.
    std::vector<Ref<SceneObject>> indicators;

    /// Called with each event that starts, but for effects.
    Delegate<void(CombatEvent&)> OnEventAppend;
    int32_t Turn = 0;
    /// The current wave of each team; empty until the server has sent one.
    std::vector<int32_t> Batches;

    /// The enabled driver, or null.
    static CombatEventReceiver* Instance();

    // The course of a battle

    void OnCombatViewLoaded();
    void InitCombat();
    void StopCombat();
    /// Leaves the battle, and takes the fighters off the stage.
    void ExitCombat();
    void TransitionToView(const std::string& destination);

    // The transport calls these by their names.
    void OnCombatEventListReceived(const Value& message);
    void ShowSkillUI(const Value& message);
    void SetWinningTeam(const Value& message);
    void CombatRefreshDataReceived(const Value& message);
    void PauseCombat();
    void ResumeCombat();
    void NetworkError(const Value& response);

    bool IsCombatInit() const override { return isInitialised; }
    int GetTurn() const override { return Turn; }
    float TimeScale() const override { return timeScale; }
    void SetTimeScale(float value) { timeScale = value; }
    bool IsBattleOver() const { return isBattleOver; }
    /// -1 until the battle is decided.
    int32_t WonTeam() const { return wonTeam; }
    BattleState State() const { return battleState; }
    /// The conversation, guide step or lobby that holds the battle, or null.
    const CombatEventTree* StateEvent() const { return heldEvent.get(); }
    bool LastEventMsgSent() const { return hasReportedTurn; }

    // The stage

    /// Creates the missing anchors of both sides: "f1" to "b3", "BackWall", "LittleFlow" and "LargeFlow".
    void SetupGrid();
    void SetupSide(SceneObject* side, const std::string& formation, bool flip);
    TreeStage& Stage() { return stage; }
    Combatant* GetCombatant(const CombatantIndex& index) const override { return stage.GetCombatant(index); }
    std::vector<Combatant*> GetCombatants() const override { return stage.GetCombatants(); }
    Task AddCombatantAsync(CombatantData data, CombatantAttributes attributes) override;
    void RemoveCombatant(const CombatantIndex& index) override { stage.RemoveCombatant(index); }
    SceneObject* GetDefendersCameraAnchor() const override;
    void PlaySkillCinematic(const std::string& fighterName, const std::string& moveName,
                            const Delegate<void()>& onClose) override;
    void ShowIndicators() { stageIndicators.Show(indicators); }
    void HideIndicators();
    /// Hides the rings under the fighters of a team.
    void SetSelectionTeamBlack(int32_t team);
    void PlayRadialBlurEffect(Combatant& target) override;
    void StopRadialBlurEffect() { finalBlow.Stop(); }
    bool IsRadialBlurEffect() const override { return finalBlow.IsRunning(); }

    // The playback

    /// The event's node in the running turn, or null.
    CombatEventTree::Node FindEventTree(const CombatEvent& event) const;
    // Changes of an event's state. An event may end without having started.
    void OnCombatEventStart(CombatEvent& event);
    void OnCombatEventEnd(CombatEvent& event) override;
    /// Starts the child events for this moment of the event's playback, in the next frame.
    void OnCombatEventTiming(CombatEvent& event, eCombatEventTiming timing);
    void EndSkill(Combatant& fighter) override;
    bool PlayHit(Combatant& attacker, const MoveEditor::PlayHitReactionProperties& hit) override;

    /// No other skill is waiting in this skill's part of the turn.
    bool IsLastSkill(const CombatSkillEvent& skill) const;
    bool IsOpponentAttacking(const CombatEventTree& node) const;

    void OnCreated() override;
    void OnEnabled() override;
    void OnFrame() override;
    void OnDisabled() override;

private:
    using Node = CombatEventTree::Node;

    Task StartCombat(bool isFTE);
    Task SpawnTeam(int32_t team);
    Task ResumeCombatCoroutine();
    void OnResumeRefused(const std::string& error);
    Task ResumeAfterSilence();
    void StopResuming();
    /// Stops holding the server's messages back, so that the next battle gets them.
    void EndPause();
    float GetPlayTimeLeft() const;
    void ReportReady();
    void SetTurn(int32_t turn);
    /// Stops all actions of the fighters, and drops the turn.
    void StopFighters();

    // The turn
    void PlayNextEvents(Node from);
    Node TryDoAutoEvent(const Node& node);
    bool DoAutoEventNode(const Node& node);
    void TryDoAutoEventQueue(const Node& node);
    void UpdateTreeState(Node node);
    bool AllIdleOrTotallyDead() const;
    void OnEventTreeDone();
    void WatchForStalls();

    // The events
    void DoEventNode(const Node& node);
    void StartChildren(const Node& node, eCombatEventTiming timing);
    /// Starts the child events whose moment in the event's playback was never reached.
    void StartLeftovers(const Node& node);
    Task OnCombatEventTimingAsync(std::shared_ptr<CombatEvent> event, eCombatEventTiming timing);
    void StartSkill(const Node& node);
    void StartEffectEvent(const std::shared_ptr<CombatEffectEvent>& effect);
    Task StartEffectLater(std::shared_ptr<CombatEffectEvent> effect);
    void PlayEffect(Combatant& target, const std::shared_ptr<CombatEffectEvent>& effect);
    void StartConversation(const Node& node);
    void StartGuide(const Node& node);
    void StartLobby(const Node& node);
    void StartQuit(const Node& node);
    void Hold(BattleState state, const Node& node, bool pausesAnimation);
    /// Ends the event, and continues the battle if it was waiting for this event.
    void ReleaseHold(const Node& node);
    /// Lets the fighters move again, if an event has frozen them.
    void FreeAnimation();
    void FollowSkills();
    void FollowReactions();
    void FinishHitQueues(const Node& skillNode);

    struct RunningSkill {
        Ref<Combatant> fighter;
        std::shared_ptr<CombatSkillEvent> skill;
        /// The fighter's last move state while it plays the event.
        CombatantMoveState phase = CombatantMoveState::kIdle;
        bool hasTriggeredCombo = false;
    };
    struct RunningReaction {
        Ref<Combatant> fighter;
        std::shared_ptr<CombatEffectEvent> reaction;
    };

    TreeStage stage;
    StageIndicators stageIndicators;
    FinalBlow finalBlow;
    TreeGuidedBattle guidedBattle{*this};

    bool isInitialised = false;
    bool isBattleOver = false;
    std::array<bool, TreeStage::kTeamCount> isTeamReady{};
    int32_t wonTeam = -1;
    float timeScale = 1;
    BattleState battleState = BattleState::WaitingOnEvents;
    TaskHandle starting, resuming, listening;
    /// Messages that arrived before the initialisation.
    std::vector<Value> earlyMessages;

    /// The turn that is being played, and the event in its chain that is looked at next.
    Node turn, cursor;
    Node heldEvent;
    bool isHoldingAnimation = false;
    bool hasReportedTurn = false;
    std::vector<RunningSkill> skills;
    std::vector<RunningReaction> reactions;
    /// Game seconds since the last event has started or ended.
    float stalledSeconds = 0;
};

}  // namespace game
