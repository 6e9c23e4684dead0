#pragma once

#include "core/Names.h"
#include "engine/base/Value.h"

namespace game {

/// The parameter of "ZVMatchSuccessUI". If the parameter has another type, it is the ladder's pushed payload.
struct MatchFoundInfo {
    enum class Type : uint8_t { Ladder, HeroBattle };

    Type type = Type::Ladder;
    /// The ladder's pushed payload. The players of a hero battle are in ZVHeroBattleModel.
    Value info = {};
};

}  // namespace game
