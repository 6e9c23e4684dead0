#pragma once

#include "core/Names.h"
#include "engine/base/Enum.h"

namespace game {

/// What a character is doing. The number is also the value of the animator's integer parameter "State".
ENUM(CombatantMoveState, kIdle, kLocomotion, kAttackTarget, kHitReaction, kDeath, kVictoryDance, kRevive, kEntry,
     kLobby, kReady, kLaunch, kForward, kBackward)

}  // namespace game
