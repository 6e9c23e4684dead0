#pragma once

#include "core/Names.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/controls/TextInput.h"

namespace game {

/// An input of many lines inside of a ScrollView, which follows the caret. A finger can touch the whole view, however
/// short the text is, and scrolls it unless it selects.
class UIScrollInput : public TextInput {
    DESCRIBE(UIScrollInput, TextInput)
public:
    void OnStarted() override;
    void OnPress(bool isPressed) override;
    void OnClick() override;
    void OnDrag(Vec2 delta) override;
    void OnScroll(float steps) override;
    void OnPan(Vec2 delta) override;
    void OnKey(Key key) override;

private:
    void OnTextChange();
    /// Makes the whole view touchable, however short the text is.
    void FitCollider();
    bool Fits() const { return float(ctrl->GetHeight()) <= GetViewHeight(); }
    /// Scrolls just as far as the line of a character needs.
    void ScrollTo(int position);
    float GetViewHeight() const { return scrollView->GetPanel().GetViewSize().y; }

    Ref<ScrollView> scrollView;
    /// Grows with the text.
    Ref<Widget> ctrl;
};

}  // namespace game
