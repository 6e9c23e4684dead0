#pragma once

#include "engine/frame/Task.h"

namespace game {

using engine::Task;

/// The interface between the screen stack and its screens. Derive from UIController, which implements it for a plain
/// dialog.
class IStackableUI {
public:
    virtual ~IStackableUI() = default;

    /// True if the UI's loader should open it as soon as it is placed.
    virtual bool EnstackOnCreate() const = 0;
    /// True if the stack should dim what lies behind it, and block input there.
    virtual bool ShowUIBlocker() const = 0;
    /// The fade time in seconds for code that fades other things behind this screen. The stack's own dimming has a
    /// tween.
    virtual float BackgroundUIFadeTime() const { return 0; }
    /// True if it is visible now.
    virtual bool Visibility() const = 0;
    /// True if the back key may close it.
    virtual bool CanAutoBackstack() const = 0;
    /// True if it hides all screens below it.
    virtual bool IsFullscreen() const = 0;
    /// True if the world is still drawn behind it although it is full-screen.
    virtual bool IsRenderingWorldWhileFullscreen() const = 0;

    /// Opens the screen, with its animation. It gets the focus afterwards, unless another screen has opened meanwhile.
    virtual Task OnAddToStack() = 0;
    /// Closes the screen, with its animation, after it has left the stack.
    virtual Task OnRemoveFromStack() = 0;
    /// Hides or shows it, when a full-screen screen covers it or closes, or while it waits in the queue.
    virtual void Show(bool isShowing) = 0;
    /// It is on top of the stack, and fully open.
    virtual void OnFocus() = 0;
    /// Another screen comes over it, or it is about to leave.
    virtual void OnBlur() = 0;
};

}  // namespace game
