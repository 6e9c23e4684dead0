/*
 * Translates enumeration members into the hashes by which the animator knows its states and
 * parameters. Each overload builds a static table on its first call and indexes it by the member's
 * number. States are given as a layer and a state name, events and parameters as a bare name. The
 * written tables must keep the order of their enumerations in the header, as nothing compares the
 * two.
 */
#include "characters/moves/animation/AnimationNames.h"

namespace game {

using NameTable = std::vector<AnimatorHash>;

AnimatorHash HashOf(eCampaignCharacterAnimationState state) {
    static const NameTable names{"Base Layer.Idle", "Base Layer.Locomotion", "Base Layer.Attack",
                                 "Base Layer.Interact"};
    return names.at(static_cast<size_t>(state));
}

AnimatorHash HashOf(eAnimationEvent event) {
    // A name left out in the middle would shift all later events to the wrong parameter, while
    // only the last one would throw.
    static const NameTable names{"hit_e",           "leaveground_e", "hitground_e", "interruptcombo_e", "resetcombo_e",
                                 "interruptmove_e", "vfx_e",         "sound_e",     "footstep_e"};
    return names.at(static_cast<size_t>(event));
}

AnimatorHash HashOf(eCharacterAnimationState state) {
    // The layer is part of the path and tells equal state names apart: Attack is "Base
    // Layer.Attack", StrafeAttack is "Strafing States.Attack". CastStart has number 9 and gives
    // "Casting States.Cast (Start)".
    static const NameTable names{"Base Layer.Spawn",
                                 "Base Layer.Idle",
                                 "Base Layer.Attack",
                                 "Base Layer.Attack Chain",
                                 "Base Layer.Preparing Intro",
                                 "Base Layer.Preparing Loop",
                                 "Base Layer.Death",
                                 "Base Layer.Locomotion",
                                 "Base Layer.Transform",
                                 "Casting States.Cast (Start)",
                                 "Casting States.Cast (Loop)",
                                 "Casting States.Cast (End)",
                                 "Strafing States.Strafe",
                                 "Strafing States.Attack",
                                 "Charge Attack States.Begin Charge",
                                 "Charge Attack States.Loop Charge",
                                 "Charge Attack States.Release Charge",
                                 "Base Layer.Interrupt",
                                 "Base Layer.Interact",
                                 "Base Layer.PostSpawnLoop",
                                 "Base Layer.PostSpawnToIdle",
                                 "Base Layer.SpecialAnimation",
                                 "Dialogue.Enter",
                                 "Dialogue.Exit",
                                 "Dialogue.Idle",
                                 "Dialogue.FallbackIdle",
                                 "Dialogue.Calm",
                                 "Dialogue.Interested",
                                 "Dialogue.Exclamation",
                                 "Dialogue.Listen"};
    return names.at(static_cast<size_t>(state));
}

AnimatorHash HashOf(eCharacterAnimationParameter parameter) {
    static const NameTable names = [] {
        using enum eCharacterAnimationParameter;
        NameTable table;
        // Takes the names from the enumeration itself, so a new parameter needs no entry here
        // unless the animator spells it differently. HitEvent only serves to select the
        // enumeration.
        for (const auto& member : NamesOf(HitEvent).Members()) table.push_back(member.name);
        // Exceptions are written over the finished table, so they must follow the loop. This one
        // shares its parameter with eAnimationEvent::Hit.
        table[static_cast<size_t>(HitEvent)] = "hit_e";
        table[static_cast<size_t>(RestartCastingAnimation)] = "RestartCast";
        return table;
    }();
    return names.at(static_cast<size_t>(parameter));
}

}  // namespace game
