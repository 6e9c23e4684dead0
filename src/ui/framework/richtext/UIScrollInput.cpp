/*
 * Keeps the line of the caret visible in a ScrollView while somebody types, taps or selects.
 * OnStarted finds the view and hooks FitCollider and OnTextChange to its events; pointer input
 * then goes to the base input, to the view, or to both. scrollView and ctrl are set together, and
 * without them the handlers leave only the plain input's behaviour.
 */
#include "ui/framework/richtext/UIScrollInput.h"

#include "engine/base/Describe.h"
#include "engine/stage/contacts/Collider.h"
#include "engine/ui/controls/DragScrollView.h"
#include "engine/ui/controls/TextMark.h"
#include "engine/ui/widgets/TextWidget.h"

#include <algorithm>
#include <cmath>

namespace game {

DESCRIBE_MEMBERS(UIScrollInput)

void UIScrollInput::OnStarted() {
    Super::OnStarted();
    scrollView = GetSceneObject().GetInParents<ScrollView>();
    // Outside of a view it is a plain input.
    if (!scrollView) return;
    // The input moves the view by itself.
    if (auto* drag = GetSceneObject().Get<DragScrollView>()) Destroy(drag);
    ctrl = GetSceneObject().Get<Widget>();
    ctrl->autoResizeBoxCollider = false;
    onChange.Add(this, &UIScrollInput::OnTextChange);
    scrollView->GetPanel().onClipMove.Add(this, [this](Panel&) { FitCollider(); });
    FitCollider();
}

void UIScrollInput::FitCollider() {
    auto& collider = GetSceneObject().GetOrAdd<BoxCollider>();
    // Starts again from the widget's own box, because the shift below is relative and would add up
    // from call to call.
    ctrl->ResizeCollider();
    if (!Fits()) return;
    // The upper edge stays and the box grows downwards: a text of 20 in a view of 300 moves the
    // centre by -140 and makes the size 300.
    collider.centre.y += (float(ctrl->GetHeight()) - GetViewHeight()) / 2;
    collider.size.y = GetViewHeight();
}

void UIScrollInput::OnTextChange() {
    // FitCollider and ScrollTo measure the widget, so its anchors are brought up to date before
    // either runs.
    ctrl->UpdateAnchors();
    for (TextMark* mark : {GetCaret(), GetHighlight()}) {
        if (mark) mark->UpdateAnchors();
    }
    FitCollider();
    if (Fits()) scrollView->ResetPosition();
    else ScrollTo(GetSelectionEnd());
}

void UIScrollInput::ScrollTo(int position) {
    if (!scrollView) return;
    const float room = float(ctrl->GetHeight()) - GetViewHeight();
    if (room <= 0 || label->GetProcessedText().empty()) return;
    std::vector<Vec3> points;
    std::vector<int> positions;
    const SymbolText engine = label->GetEngine();
    engine.PrintApproximateCharacterPositions(label->GetProcessedText(), points, positions);
    const auto found = std::ranges::find(positions, position);
    if (found == positions.end()) return;

    // Points lie in the middle of their lines.
    const float middle = -points[found - positions.begin()].y;
    const float top = middle - engine.fontScale * float(engine.fontSize) / 2;
    const float bottom = top + engine.finalLineHeight;
    const float scrolled = room * scrollView->GetDragAmount().y;
    // A line below the view is brought to its lower edge, one above it to the upper edge, and a
    // visible one leaves the view where it is. With a text of 500 in a view of 300, room is 200;
    // at the bottom scrolled is 200, so a line from 20 to 40 gives a target of 20 and an amount of
    // 0.1.
    const float target = bottom > GetViewHeight() + scrolled ? bottom - GetViewHeight() : std::min(top, scrolled);
    if (target != scrolled) scrollView->SetDragAmount(scrollView->GetDragAmount().x, target / room);
}

void UIScrollInput::OnPress(bool isPressed) {
    Super::OnPress(isPressed);
    if (scrollView && IsActiveAndEnabled()) scrollView->Press(isPressed);
}

void UIScrollInput::OnClick() {
    ScrollTo(GetPositionAtPointer());
}

void UIScrollInput::OnDrag(Vec2 delta) {
    // Once something is selected, a drag changes the selection, and the view follows the end that
    // the finger moves towards.
    if (GetSelectionStart() != GetSelectionEnd()) {
        Super::OnDrag(delta);
        return ScrollTo(delta.y > 0 ? GetSelectionStart() : GetSelectionEnd());
    }
    constexpr float kSelecting = 2.5f;
    // A sideways move of more than 2.5 in one event also reaches the base input, which can begin a
    // selection; a straight one just scrolls.
    if (std::abs(delta.x) > kSelecting) Super::OnDrag(delta);
    if (scrollView) scrollView->Drag(delta);
}

void UIScrollInput::OnKey(Key key) {
    Super::OnKey(key);
    ScrollTo(GetSelectionEnd());
}

void UIScrollInput::OnScroll(float steps) {
    if (scrollView) scrollView->Scroll(steps);
}

void UIScrollInput::OnPan(Vec2 delta) {
    if (scrollView) scrollView->Pan(delta);
}

}  // namespace game
