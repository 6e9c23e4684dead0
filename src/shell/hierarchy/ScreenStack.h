#pragma once

#include "core/Names.h"
#include "engine/base/Delegate.h"

namespace engine {
class SceneObject;
}

namespace game {

/// Callbacks from the UI's loader to the screen stack, which sets them. Without a stack no screen counts as open.
struct ScreenStackHooks {
    /// True while a loading or waiting screen is shown.
    Delegate<bool()> isLoading;
    /// A screen hides all others.
    Delegate<bool()> isBlocking;

    /// True if the object is a screen that belongs on the stack as soon as it is placed.
    Delegate<bool(SceneObject&)> enstacksOnCreate;
    Delegate<void(SceneObject&)> open;
    /// Opens it when those before it are closed.
    Delegate<void(SceneObject&)> queue;
    Delegate<void(SceneObject&)> close;

    Delegate<void()> clearQueue;
    /// Closes all screens, including those that otherwise refuse to close.
    Delegate<void()> exit;
};
ScreenStackHooks& GetScreenStackHooks();

}  // namespace game
