#pragma once

#include "characters/state/CharacterStateHandler.h"

namespace game {

/// Attacks the attack target repeatedly. Characters whose attacks allow it keep walking meanwhile, and play their
/// attacks on a separate animation layer; all others stand still until an attack has ended or its combo can be
/// interrupted.
class AttackTargetStateHandler : public CharacterStateHandler {
public:
    void Reset() override;
    void Begin(eCampaignCharacterState previousState) override;
    void End(eCampaignCharacterState newState) override;
    void Update() override;
    void IssueMoveCommand(const Vec3& position) override;

    /// For an event of the attack's animation: the character turns to its target once more.
    void RefreshComboAttack() { _shouldFaceTarget = true; }
    bool IsPlayingAttack() const;

private:
    bool IsTargetInteractable() const;
    bool HasAttackAnimationFinished() const;
    void StandAndAttack(bool isInRange);
    void LeaveIfTargetIsOutOfRange();
    void MoveAndAttack(bool isInRange);
    void TimeMovingAttack();
    /// Opens the next attack of the combo, unless the last one has ended the fight.
    void StartNextAttack();
    void FaceTarget();

    /// The layer for moving attacks; -1 before it is looked up.
    int _attackLayer = -1;
    bool _shouldFaceTarget = false;
    bool _hasStartedFirstAttack = false;
};

}  // namespace game
