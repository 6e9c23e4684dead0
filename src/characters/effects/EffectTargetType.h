#pragma once

#include "core/Names.h"
#include "engine/base/Enum.h"
#include "engine/scene/SceneObject.h"

namespace game {

ENUM(eTeamGroup, Ally = 1, Enemy = 2)

/// The characters on which an effect may be cast. In data: {"teamGroup": "Enemy"}.
struct EffectTargetType {
    DESCRIBE_RECORD(EffectTargetType)
    using eTeamGroup = game::eTeamGroup;

    /// Both by default.
    eTeamGroup teamGroup = static_cast<eTeamGroup>(3);

    /// A target without stats always passes. An owner without stats counts as an enemy of the players.
    bool IsValidTarget(const SceneObject* owner, const SceneObject* other) const;
};

}  // namespace game
