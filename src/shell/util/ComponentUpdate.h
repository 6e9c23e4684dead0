#pragma once

#include "core/Names.h"
#include "engine/base/Delegate.h"
#include "engine/scene/Component.h"

namespace game {

/// Calls a check that needn't run in every frame, each time that so much game time has passed, until the component's
/// object is deactivated. Calls that a long frame has delayed are not made up for.
///
///     StartUpdate(*this, {this, &Gate::CheckState}, 1.f / 3);
TaskHandle StartUpdate(Component& component, Delegate<void()> update, float seconds);

}  // namespace game
