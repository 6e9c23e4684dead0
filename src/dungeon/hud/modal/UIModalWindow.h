#pragma once

#include "dungeon/hud/modal/UIModalModel.h"
#include "ui/framework/stack/CorvaneScreenUI.h"

namespace engine {
class ImageButton;
class Label;
class TweenAlpha;
class TweenScale;
}  // namespace engine

namespace game {

/// The window that a UIModalModel opens. It reports the first button that the player presses, and stays open until the
/// model's action closes it. If it leaves the stack before that, it never reports one.
class UIModalWindow : public CorvaneScreenUI {
    DESCRIBE(UIModalWindow, CorvaneScreenUI)
public:
    Ref<Label> title;
    Ref<ImageButton> acceptButton;
    Ref<ImageButton> declineButton;
    Ref<ImageButton> cancelButton;
    Ref<Label> body;

    virtual void SetModel(const UIModalModel& model);
    /// Enables or disables the buttons in the set.
    void SetButtonsEnabled(eModalButtons buttons, bool enabled);
    /// Lets the player press a button again.
    void Reset() { _hasAnswered = false; }

    virtual void OnConfirm() { Answer(acceptButton.Get(), eModalButtons::Accept); }
    virtual void OnRefuse() { Answer(declineButton.Get(), eModalButtons::Decline); }
    virtual void OnCancel() { Answer(cancelButton.Get(), eModalButtons::Cancel); }
    virtual void OnPopinAnimationEnds() {}

    bool EnstackOnCreate() const override { return false; }
    bool ShowUIBlocker() const override { return true; }
    bool CanAutoBackstack() const override { return _canAutoBackstack; }
    bool IsFullscreen() const override { return false; }
    Task OnAddToStack() override;
    Task OnRemoveFromStack() override;

    void OnCreated() override;

protected:
    bool _playDialogueSFX = true;
    bool _playFadeOut = true;

private:
    ImageButton* GetButton(eModalButtons button) const;
    void Answer(const ImageButton* button, eModalButtons value);

    UIModalModel::OnButtonClick _action;
    bool _hasAnswered = false;
    bool _canAutoBackstack = true;
    Ref<TweenAlpha> _ta;
    Ref<TweenScale> _ts;
};

}  // namespace game
