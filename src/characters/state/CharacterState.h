#pragma once

#include "core/Names.h"
#include "engine/base/Enum.h"

namespace game {

/// What a character of a scene is doing. Each state has a CharacterStateHandler.
ENUM(eCampaignCharacterState, Idle = 0, Move, AttackTarget, ChaseTarget, Interact)

}  // namespace game
