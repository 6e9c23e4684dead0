#pragma once

#include "core/Names.h"
#include "engine/base/Value.h"

namespace game {

/// What "ZVMatchSuccessUI" is opened with. Any other parameter is taken for the ladder's push.
struct MatchFoundInfo {
    enum class Type : uint8_t { Ladder, HeroBattle };

    Type type = Type::Ladder;
    /// The ladder's push. A hero battle's players are in its model.
    Value info = {};
};

}  // namespace game
