#pragma once

#include "core/Names.h"
#include "engine/base/Enum.h"

namespace game {

/// How a blend between two camera views speeds up and slows down.
ENUM(LerpSmoothing, linear, slowFastSlow, fastSlow, custom)

}  // namespace game
