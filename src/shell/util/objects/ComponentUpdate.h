#pragma once

#include "core/Names.h"
#include "engine/base/Delegate.h"
#include "engine/scene/Component.h"

/// Calls a check that needn't run in every frame, by game time, until the component's object is deactivated. Calls that
/// a long frame has delayed are not made up for.
///
///     ComponentUpdateManager::StartUpdate(*this, {this, &Gate::CheckState}, 3);
namespace game::ComponentUpdateManager {

/// An integer is a rate. With 0 the check is never called.
TaskHandle StartUpdate(Component& component, Delegate<void()> update, int numPerSecond);
/// A float is the time between two calls, in seconds.
TaskHandle StartUpdate(Component& component, Delegate<void()> update, float delay);

}  // namespace game::ComponentUpdateManager
