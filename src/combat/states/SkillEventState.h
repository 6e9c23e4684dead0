#pragma once

#include "characters/moves/Move.h"
#include "combat/states/CombatEventState.h"
#include "combat/states/SkillQueues.h"

namespace game {

class SkillPlacement;
struct SkillTemplate;

/// How a skill hands over to its combo: the fighter itself strikes next, it waits in place for a later strike of its
/// own, or others go on.
ENUM(ComboType, None, Next, Wait, Other)

/// Plays one skill of a fighter: the walk to the striking position, the move, and the walk back. However it ends, the
/// driver hears EndSkill once. Blows that reach the fighter meanwhile are dropped.
class SkillEventState : public CombatEventState {
public:
    /// All combo skills play this move.
    static constexpr const char* kComboMoveName = "SKILL_comboattack";

    std::shared_ptr<CombatSkillEvent> SkillEvent;
    /// Null if they can't be found; the skill then ends as it starts.
    std::shared_ptr<const SkillTemplate> SkillData;
    Ref<MoveEditor::Move> SkillMove;

    void Init(Combatant& combatant, std::shared_ptr<CombatEvent> combat_event) override;
    void CleanUp() override;
    void OnInflictHit(const MoveMessage& ee) override;

    bool NeedForward() const;
    bool NeedBackward() const {
        return NeedForward() && (combo.type == ComboType::None || combo.type == ComboType::Other);
    }
    /// Cuts the move short.
    void StopSkillAction();

    // The fighters that are on the stage.
    std::vector<Combatant*> GetTargets() const;
    std::vector<Combatant*> GetInvoled() const;
    std::vector<Combatant*> GetHitTargets() const;
    /// The first living target, otherwise the last one; null if there are none.
    Combatant* GetAttackTarget() const;
    float GetTargetRadius() const;
    Vec3 CalculateTargetPosition() const;

    /// Hits are still to come.
    bool IsAttacking() const;
    /// The last hit has landed.
    bool IsAttacked() const;
    bool IsAttackRightSide() const;
    /// The server marks single hits as critical, never a whole attack.
    bool IsCriticalAttack() const { return false; }

    int GetTotalHitCount() const { return SkillMove ? int(SkillMove->_hitEvents.size()) : 0; }
    /// Null if the index is out of range.
    const MoveEditor::HitEventInfo* GetHitInfo(int index) const;
    int GetTotalWeight() const;
    bool HasComboTrigger() const;
    /// Seconds from the start of the move; -1 if the index is out of range.
    float CalculateHitTime(int index) const;
    float CalculateSkillTime() const { return SkillMove ? SkillMove->Length() : 0; }
    float CalculateForwardTime() const { return LengthOf(CombatantMoveState::kForward); }
    float CalculateBackwardTime() const { return LengthOf(CombatantMoveState::kBackward); }

    // Combos, sweeps and openings, for a driver that plays event trees: see SkillEventState_Combo.cpp.

    /// Tells the skill which combo skills follow it.
    void SetComboList(CombatEventTree::Nodes combo_list);
    ComboType CalculateComboType(const CombatEventTree::Nodes& combo_list) const;
    /// Times the combo so that its first hit lands as the target's reaction ends.
    void CalculateComboTime();
    /// Call it every frame after that.
    void UpdateComboTime();
    bool IsComboTriggered() const { return combo.isTriggered; }

    /// The reactions of the present hit.
    void SetHitTargets(SkillQueues::Reactions reactions) { m_hitTargets = std::move(reactions); }
    /// Starts a sweep that reaches the hit targets one by one.
    void StartRotateHit(const MoveEditor::PlayHitReactionProperties& properties,
                        const MoveEditor::ParticleEventProperties& particle,
                        const MoveEditor::AudioEventProperties& audio);

    bool NeedPrepareEffect() const;
    static float CalculatePrepareEffectTime() { return 0.25f; }
    bool NeedCinematicEffect() const { return false; }
    // Tasks for the fighter. They begin the skill after a flash that freezes the stage, or after its close-up.
    Task StartPrepareEffect();
    Task StartCinematicEffect();

protected:
    void OnStart() override;
    void OnUpdate() override;
    void OnEnd() override;
    void OnStop() override { OnEnd(); }
    void OnInterrupt() override { OnEnd(); }

private:
    struct Combo {
        ComboType type = ComboType::None;
        CombatEventTree::Nodes list;
        /// The state time at which the combo is due; 0 for none.
        float triggerTime = 0;
        bool isTriggered = false;
    };
    struct Sweep {
        MoveEditor::PlayHitReactionProperties properties;
        MoveEditor::ParticleEventProperties particle;
        MoveEditor::AudioEventProperties audio;
        float startFrame = 0;
        double startTime = 0;
        /// The targets that the sweep hasn't reached yet.
        SkillQueues::Reactions targets;
    };

    SkillPlacement Placement() const;
    std::string GetMoveName() const;
    float LengthOf(CombatantMoveState state) const;

    void OnSkillStart();
    void Forward();
    void StartSkillAction();
    void OnSkillEnd();
    void Backward();

    void FadeEnvironment();
    void RecoverEnvironment();
    void FadeIrrelevance();
    bool IsNeededByAnother(bool SkillEventState::* change) const;
    void RecoverIrrelevance();

    /// The seconds that the first combo skill needs up to its first hit; empty, with an error, if it can't be played.
    static std::optional<float> CalculateComboLead(const CombatSkillEvent& next);
    Task DelayCalculateComboTime();
    Task TriggerComboEvent(float delay);
    void UpdateRotateHit();

    /// The stage that the skill is in; it is over when the fighter's move state differs.
    CombatantMoveState m_lastMoveState = CombatantMoveState::kIdle;
    SkillQueues::Reactions m_hitTargets;
    Combo combo;
    std::optional<Sweep> sweep;
    bool hasFadedEnvironment = false;
    bool hasFadedIrrelevance = false;
};

}  // namespace game
