/*
 * Works out where an attacker goes for one skill, what point it aims at and how it turns. The
 * constructor settles the standing rule, the aim rule and the distance, and the const queries then
 * read them. A forward position is built in steps: the aim point, the standing point derived from
 * it, then a sidestep around bystanders unless the skill ignores collisions. Rotation is computed
 * apart from that, from the attacker's position at the time of the call.
 */
#include "combat/states/SkillPlacement.h"

#include "combat/CombatDriver.h"
#include "combat/fighter/Combatant.h"
#include "combat/fighter/Formations.h"
#include "gamedata/templates/heroes/SkillTemplateManager.h"

namespace game {

using Standing = MoveEditor::eSkillActionPositionType;
using Aim = MoveEditor::eSkillTargetPositionType;

namespace {

/// Slot, formation, side, the Formations object, and the stage that holds it.
constexpr int kLevelsBelowStage = 5;

// Half the capsule's extent along X: a capsule lying on X reaches out by half its height, another
// by its radius. A fighter without a collider takes no room.
float CapsuleRadius(const Combatant& fighter) {
    const CapsuleCollider* capsule = fighter.GetCollider();
    if (!capsule) return 0;
    return capsule->direction == Axis::X ? capsule->height / 2 : capsule->radius;
}

// Centre of the box around the hit points, not their mean: x values of 0, 1 and 5 give 2.5, not 2.
// The list must not be empty, because front() is read first.
Vec3 CentreOfHitPoints(const std::vector<Combatant*>& fighters) {
    Vec3 lowest = fighters.front()->HitPoint();
    Vec3 highest = lowest;
    for (const Combatant* fighter : fighters) {
        lowest = glm::min(lowest, fighter->HitPoint());
        highest = glm::max(highest, fighter->HitPoint());
    }
    return (lowest + highest) / 2.f;
}

}  // namespace

SkillPlacement::SkillPlacement(const Combatant& attacker, const CombatSkillEvent& event, const SkillTemplate& skill,
                               const MoveEditor::Move& move)
    : attacker(attacker),
      event(event),
      move(move),
      ignoresCollisions(skill.IgnoreCollide),
      targets(FindCombatants(event.Targets)) {
    // All three values come from the same source. A skill with an INVALID action position has its
    // own target position and distance ignored too.
    const bool moveDecides = skill.ActionPosition == Standing::INVALID;
    actionPosition = moveDecides ? move._actionPosition : skill.ActionPosition;
    targetPosition = moveDecides ? move._targetPosition : skill.TargetPosition;
    distance = moveDecides ? move._attackRadius : skill.TargetDistance;
    if (Combatant* mainTarget = FindCombatant(event.Target); mainTarget && targets.empty()) targets = {mainTarget};
}

bool SkillPlacement::NeedForward() const {
    switch (actionPosition) {
        case Standing::TARGET: return !targets.empty();
        case Standing::MIDPOINT:
        case Standing::MIDLINE: return true;
        case Standing::TRANSFORM: return bool(move._attackLocation);
        default: return false;
    }
}

// Only the first target is compared, so a mixed list counts as the side of its first entry.
bool SkillPlacement::IsAimedAtOwnTeam() const {
    return !targets.empty() && targets.front()->Index().TeamIndex == attacker.Index().TeamIndex;
}

Vec3 SkillPlacement::CalculateTargetPosition() const {
    // Comes before the check for targets, as a fixed location needs none. Without that location,
    // TRANSFORM ends in the default case and gives the origin.
    if (targetPosition == Aim::TRANSFORM && move._targetLocation) return move._targetLocation->GetPosition();
    if (targets.empty()) return Vec3(0);
    switch (targetPosition) {
        case Aim::SELECT_TARGET_OR_FIRST_TARGET: {
            const Combatant* selected = FindCombatant(event.Target);
            return (selected ? selected : targets.front())->HitPoint();
        }
        case Aim::FIRST_TARGET: return targets.front()->HitPoint();
        case Aim::TARGETS: return CentreOfHitPoints(targets);
        default: return Vec3(0);
    }
}

Vec3 SkillPlacement::GetStageCentre() const {
    const SceneObject* node = &attacker.GetSceneObject();
    // Stops early at the root if the attacker hangs less deep.
    for (int level = 0; level < kLevelsBelowStage && node->GetParent(); ++level) node = node->GetParent();
    return node->GetPosition();
}

Vec3 SkillPlacement::CalculateStandingPoint() const {
    const Vec3 aimed = CalculateTargetPosition();
    const Vec3 beforeCentre = GetStageCentre() - distance * attacker.GetSceneObject().GetForward();
    const Vec3 beforeTarget = targets.empty() ? Vec3(0) : distance * targets.front()->OriginForward();
    switch (actionPosition) {
        case Standing::MIDPOINT: return beforeCentre;
        // Takes x from the aim and the rest from the point before the centre, so the attacker
        // lines up with its target without leaving the middle.
        case Standing::MIDLINE: return {aimed.x, beforeCentre.y, beforeCentre.z};
        case Standing::TARGET: return aimed + beforeTarget;
        case Standing::TRANSFORM:
            return move._attackLocation ? move._attackLocation->GetPosition() + beforeTarget : aimed;
        default: return aimed;
    }
}

Vec3 SkillPlacement::CalculateForwardPosition() const {
    const Vec3 point = CalculateStandingPoint();
    return ignoresCollisions ? point : AvoidBystanders(point);
}

Vec3 SkillPlacement::AvoidBystanders(Vec3 point) const {
    std::vector<Combatant*> bystanders = GetAllCombatants();
    // The attacker and its targets must not count as obstacles, or they could push the point away
    // from the very place the skill asks for.
    std::erase(bystanders, &attacker);
    for (const Combatant* target : targets) std::erase(bystanders, target);
    // Sorted once, by the point as it was passed in; later shifts don't reorder the list.
    std::ranges::stable_sort(bystanders, CombatantDistanceComparer{point});

    const float heading = point.x - attacker.GetSceneObject().GetPosition().x;
    for (const Combatant* bystander : bystanders) {
        const Vec3 position = bystander->GetSceneObject().GetPosition();
        const float clearance = CapsuleRadius(attacker) + CapsuleRadius(*bystander);
        // The shift goes towards positive x whatever the heading. With a bystander at x 0.2 and a
        // clearance of 1, a point at 0 moves to 1.2; a next one at 1.5 moves it on to 2.5.
        if (glm::distance(position, point) < clearance) point.x = position.x + clearance;
        else if (heading * (position.x - point.x) > 0) break;
    }
    return point;
}

Quat SkillPlacement::CalculateRotation() const {
    const Quat ahead{1, 0, 0, 0};
    if (!NeedForward()) return ahead;
    if (actionPosition != Standing::TARGET) return IsAimedAtOwnTeam() ? FromEuler(0, 180, 0) : ahead;
    const Vec3 direction = Normalize(CalculateTargetPosition() - attacker.GetSceneObject().GetPosition());
    // A zero direction gives LookRotation nothing to face, so the identity is kept.
    return direction == Vec3(0) ? ahead : attacker.ToSlotSpace(LookRotation(direction));
}

}  // namespace game
