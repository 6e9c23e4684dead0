#pragma once

#include "core/runtime/Action.h"
#include "engine/base/Value.h"
#include "ui/framework/stack/StackableScreen.h"

#include <initializer_list>
#include <string_view>
#include <utility>

namespace engine {
class BoxCollider;
class Button;
class EventTrigger;
class Rectangle;
}  // namespace engine

namespace game {

/// Base of all screens: a plain dialog that opens above the others and closes with its back button or the back key.
/// docs/screens.md shows how to add one.
///
/// What a screen shows is made ready in OnAddToStack, which ends with `co_await Super::OnAddToStack();`. Closing hides
/// the screen, ready to be opened again; one that isn't needed a second time calls DestroySelf() in OnRemoveFromStack.
class UIController : public StackableScreen {
    DESCRIBE(UIController, StackableScreen)
public:
    /// Only a screen that has one can be left with the back key.
    Ref<Button> backButton;
    /// The panel of the screen itself makes it a part of the HUD, which is always open.
    Ref<Rectangle> hudRoot;
    /// Called instead of destroying the screen, so that its creator can dispose of it.
    QZ::Action<UIController&> destroyHandler;

    bool IsHudUI() const;

    void Open();
    void Open(const Value& param);
    /// Opens it when the screens before it are closed.
    void Queue();
    /// Doesn't wait: what was asked for with a parameter comes at once.
    void Queue(const Value& param) { Open(param); }
    void Close();
    bool IsOpen() const;
    /// It was closed, and what takes it away isn't over yet.
    bool IsLeaving() const;

    /// Closes and destroys it. One that was opened again while it still leaves stays.
    void DestroySelf() { DestroySelf(0); }
    /// Also for a null or a screen that lives only to the end of the frame.
    static bool IsDestroyed(const UIController* ui);

    // For screens to override

    /// Takes what the screen was opened for; comes before OnAddToStack.
    virtual void SetMenuData(const Value& param) { mParam = param; }
    /// Writes the texts that don't change, also after the player has chosen another language: see SetTexts.
    virtual void SetLocalization() {}
    /// Plays what brings the screen to life: the tweens on its object.
    virtual void StartBootFlash();
    /// The back button, the back key, or a tap beside a screen with a blocker.
    virtual void OnCancelButtonClick() { Close(); }
    virtual void ExcuteGuideStep();

    bool EnstackOnCreate() const override { return IsHudUI(); }
    bool Visibility() const override;
    bool CanAutoBackstack() const override { return !IsHudUI() && backButton; }
    bool IsFullscreen() const override { return false; }
    bool IsRenderingWorldWhileFullscreen() const override { return !IsFullscreen() || IsHudUI(); }
    Task OnAddToStack() override;
    Task OnRemoveFromStack() override;
    void Show(bool isShowing) override;
    void OnFocus() override;
    void OnBlur() override { ++mGuideStatus; }

    /// Binds the back button and sets the texts: an override calls this one, too.
    void OnStarted() override;

protected:
    void DestroySelf(int ms);

    /// Writes texts by their ids on all labels at and below the parts of the screen at these paths:
    ///
    ///     SetTexts({{"title", "ID_MAIL_TITLE"}, {"OnClaimAllClick", "ID_MAIL_CLAIM_ALL"}});
    void SetTexts(std::initializer_list<std::pair<std::string_view, std::string_view>> idsByPath) const;

    /// While the screen is open: the object that dims the screens behind it, and the part of that which takes taps.
    Ref<SceneObject> mBlocker;
    Ref<BoxCollider> mCollider;
    Ref<EventTrigger> mTrigger;
    Value mParam;

private:
    /// These are hidden without being switched off, so that they go on.
    bool StaysActive() const { return IsHudUI() || IsFullscreen(); }
    /// It was opened or queued again while it still leaves.
    bool IsComingBack() const;
    void BindBlocker();
    void Leave();
    void DestroyObject();
    static Task RunGuideStep(Ref<UIController> screen, int status, bool isGuiding);

    /// Grows with each change of the focus, so that a step that comes too late is noticed.
    int mGuideStatus = 0;
    TaskHandle mDestroyHandle;
};

}  // namespace game
