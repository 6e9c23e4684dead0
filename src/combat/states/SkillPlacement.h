#pragma once

#include "characters/moves/Move.h"
#include "combat/events/CombatSkillEvent.h"

namespace game {

class Combatant;
struct SkillTemplate;

/// Calculates where an attacker stands for a skill, and what it aims at. Create one for each use: it stores references.
class SkillPlacement {
public:
    /// The template defines the position. If its action position is INVALID, the move does.
    SkillPlacement(const Combatant& attacker, const CombatSkillEvent& event, const SkillTemplate& skill,
                   const MoveEditor::Move& move);

    /// False if the skill is performed on the attacker's slot.
    bool NeedForward() const;
    bool IsAimedAtOwnTeam() const;

    Vec3 CalculateTargetPosition() const;
    Vec3 CalculateForwardPosition() const;
    /// The attacker's local rotation for the strike, from where it stands now.
    Quat CalculateRotation() const;

private:
    Vec3 CalculateStandingPoint() const;
    /// Moves the point aside until no bystander is in the way.
    Vec3 AvoidBystanders(Vec3 point) const;
    Vec3 GetStageCentre() const;

    const Combatant& attacker;
    const CombatSkillEvent& event;
    const MoveEditor::Move& move;
    MoveEditor::eSkillActionPositionType actionPosition;
    MoveEditor::eSkillTargetPositionType targetPosition;
    float distance;
    bool ignoresCollisions;
    /// Those of the event's targets that are on the stage; else its main target.
    std::vector<Combatant*> targets;
};

}  // namespace game
