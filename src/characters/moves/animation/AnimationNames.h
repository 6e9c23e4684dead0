#pragma once

#include "core/Names.h"
#include "engine/base/Enum.h"
#include "engine/stage/animation/Animator.h"

/// The states and parameters of animators, as enumerations whose members stand for the animator's names.
namespace game {

ENUM(eCampaignCharacterAnimationState, Idle, Locomotion, Attack, Interact)

/// Each event is signalled by a float parameter, which is set by a curve of the clip.
ENUM(eAnimationEvent, Hit, LeaveGround, HitGround, InterruptCombo, ResetCombo, InterruptMove, VFX, Sound, Footstep)

ENUM(eCharacterAnimationState, Spawn, Idle, Attack, AttackChain, PreparingIntro, PreparingLoop, Death, Locomotion,
     Transform, CastStart, CastLoop, CastEnd, Strafe, StrafeAttack, BeginCharge, LoopCharge, ReleaseCharge, Interrupt,
     Interact, PostSpawnLoop, PostSpawnToIdle, SpecialAnimation, DialogueEnter, DialogueExit, DialogueIdle,
     DialogueFallbackIdle, DialogueCalm, DialogueInterested, DialogueExclamation, DialogueListen)

ENUM(eCharacterAnimationParameter, SpawnAnimationIndex, ForwardVelocity, LateralVelocity, CastingAnimation,
     CastIsComplex, InterruptCast, PreparingAnimation, Speed, AttackVariety, Attacking, ChargeAttackRelease,
     DeathAnimStarted, HitEvent, AttackAnimSpeed, RotationDistance, RunDistanceRemaining, RestartCastingAnimation,
     NPCWalk, NPCSpecialIdle, InteractVariety, IdleVariety, SpecialAnimationVariety, IsSpecialAnimationLooping,
     DialogueAnimationSubState, IsDialogueAnimationLooping)

// The hash of a member's state path or parameter name; GetText returns its text. Both throw for an invalid number.
AnimatorHash HashOf(eCampaignCharacterAnimationState state);
AnimatorHash HashOf(eAnimationEvent event);
AnimatorHash HashOf(eCharacterAnimationState state);
AnimatorHash HashOf(eCharacterAnimationParameter parameter);

/// A state or parameter: a member of any enumeration that has a HashOf, or a raw hash.
struct AnimationName {
    AnimationName(AnimatorHash hash) : hash(hash) {}
    template <class E>
        requires std::is_enum_v<E>
    AnimationName(E member) : hash(HashOf(member)) {}

    AnimatorHash hash;
};

}  // namespace game
