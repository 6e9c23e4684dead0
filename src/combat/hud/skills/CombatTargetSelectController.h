#pragma once

#include "combat/fighter/CombatantIndex.h"
#include "engine/base/maths/Maths.h"

#include <vector>

namespace game {

class Combatant;

/// Lets the player pick a skill's target by touching a fighter on the stage. One choice goes:
///
///     selection.SetTargetingInfo(sender, team, 1, slots, {});
///     if (!selection.UpdateTargets()) return;                  // in every frame
///     Use(selection.FullTargetList());
///     selection.OnSelectionMade();
///     selection.OnSkillSelectionDone();
class CombatTargetSelectController {
public:
    static CombatTargetSelectController& Instance();

    /// Marks the sender and the candidates, and dims everybody else. With any required slots, only those can be picked.
    void SetTargetingInfo(const CombatantIndex& sender, int32_t teamIndex, int32_t maxTargetsForSkill,
                          std::vector<int32_t> targetIndices, std::vector<int32_t> requiredIndices);
    /// True once the finger is lifted over a candidate.
    bool UpdateTargets();
    /// The chosen slots: all candidates if all are required.
    std::vector<int32_t> FullTargetList();
    /// Takes the marks away, and leaves rings under the chosen fighters.
    void OnSelectionMade();
    void OnSkillSelectionDone();
    /// Ends the selection with nobody chosen.
    void Cancel();
    /// A new turn begins, with nobody chosen.
    void AcceptInput();
    static void HideRings(const Combatant& fighter);

    int32_t TargetTeam() const { return targetTeam; }
    bool NeedsTargets() const { return candidates.empty() && !ignoresInput; }
    std::string GetTargetName(int32_t index) const;

private:
    void Setup();
    void FollowFinger(const Vec2& position);
    std::optional<int32_t> FindClosestTarget(const Vec2& position) const;
    void Select(int32_t slot, const Vec2& position);
    Combatant* GetCandidate(int32_t slot) const;

    CombatantIndex skillSender;
    int32_t targetTeam = -1;
    int32_t maxTargets = -1;
    std::vector<int32_t> candidates;
    std::vector<int32_t> required;
    std::vector<int32_t> selected;

    bool isSetUp = false;
    bool ignoresInput = false;
    /// A finger that was already down at the start of the selection is ignored until it was lifted.
    bool hasSeenRelease = false;
    /// The candidate under the finger in the last frame of a press.
    std::optional<int32_t> touched;
    bool sendOnRelease = false;
};

}  // namespace game
