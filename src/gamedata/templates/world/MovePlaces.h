#pragma once

#include "engine/base/Enum.h"

/// Positions that a combat move refers to, with their numbers in the tables and in the moves' data.
namespace MoveEditor {

/// The body part to which an effect is attached.
ENUM(BodyPart, Hips, LeftUpperLeg, RightUpperLeg, LeftLowerLeg, RightLowerLeg, LeftFoot, RightFoot, Spine, Chest, Neck,
     Head, LeftShoulder, RightShoulder, LeftUpperArm, RightUpperArm, LeftLowerArm, RightLowerArm, LeftHand, RightHand,
     LeftToes, RightToes, LeftEye, RightEye, Jaw, LastBone, Root, LeftProp, RightProp, Custom, FXRoot, HeadNub,
     ChestNub, FootNub, HealthBar)

/// What a skill aims at.
ENUM(eSkillTargetPositionType, NONE, SELECT_TARGET_OR_FIRST_TARGET, FIRST_TARGET, TARGETS, TRANSFORM)

/// Where the attacker stands when it strikes.
ENUM(eSkillActionPositionType, INVALID = -1, ORIGINAL, MIDPOINT, TARGET, MIDLINE, TRANSFORM)

}  // namespace MoveEditor
