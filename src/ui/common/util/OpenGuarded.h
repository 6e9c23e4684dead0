#pragma once

#include "engine/base/Value.h"

#include <string>

namespace game {

/// Blocks input for a moment after a press, so that the second press of a double tap does nothing.
void IgnoreSecondTap(float seconds = 0.5f);

/// Opens a view, and ignores a second tap, which would open it again.
void OpenGuarded(const std::string& viewname, const engine::Value& param = {});

}  // namespace game
