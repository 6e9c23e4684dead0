#pragma once

#include "engine/frame/Task.h"

namespace game {

using engine::Task;

/// What the screen stack asks of a screen. Derive from UIController, which answers all of it for a plain dialog.
class IStackableUI {
public:
    virtual ~IStackableUI() = default;

    /// The UI's loader opens it as soon as it has placed it.
    virtual bool EnstackOnCreate() const = 0;
    /// The stack dims what lies behind it, and keeps fingers from it.
    virtual bool ShowUIBlocker() const = 0;
    /// Whether it shows now.
    virtual bool Visibility() const = 0;
    /// The back key may close it.
    virtual bool CanAutoBackstack() const = 0;
    /// It hides all screens below it.
    virtual bool IsFullscreen() const = 0;
    /// The world is seen behind it all the same.
    virtual bool IsRenderingWorldWhileFullscreen() const = 0;

    /// Brings it in. It gets the focus when this has ended, unless another screen came meanwhile.
    virtual Task OnAddToStack() = 0;
    /// Takes it away when it has left the stack.
    virtual Task OnRemoveFromStack() = 0;
    /// A full-screen screen covers it or has gone, or it has to wait in the queue.
    virtual void Show(bool isShowing) = 0;
    /// It is on top, and all of it is there.
    virtual void OnFocus() = 0;
    /// Another screen comes over it, or it is about to leave.
    virtual void OnBlur() = 0;
};

}  // namespace game
