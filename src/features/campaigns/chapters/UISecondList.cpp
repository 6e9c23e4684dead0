/*
 * Fills a row of reusable entries and folds it open or shut with a scale tween. UIFirstList calls
 * DrawList first, uses the returned width to make room, and then picks one of the scroll methods,
 * which differ in speed and starting point. Entries are kept between calls, so a new selection
 * rebinds them instead of creating them again.
 */
#include "features/campaigns/chapters/UISecondList.h"

#include "engine/base/Describe.h"
#include "engine/base/maths/Maths.h"
#include "engine/base/text/Numbers.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/SetShown.h"
#include "engine/ui/motion/Tween.h"
#include "engine/ui/motion/TweenKinds.h"
#include "engine/ui/widgets/Widget.h"
#include "ui/common/util/Copies.h"

#include <algorithm>

namespace game {

DESCRIBE_MEMBERS(UISecondListItem)
DESCRIBE_MEMBERS(UISecondList, width, m_Comtainer, m_SlotsTemplate, InitSlotsNum)

constexpr float kUnfoldSeconds = 0.2f;

void UISecondListItem::SetData(const Value& data) {
    m_Data = data;
    UpdateDataToUI();
}

// The entries grow to the larger of the data size and InitSlotsNum and never shrink; surplus ones
// are hidden. Empty data returns 0, which UIFirstList takes as nothing to expand.
int UISecondList::DrawList(const List& data) {
    const int count = int(data.Size());
    while (std::ssize(m_Slots) < std::max(count, InitSlotsNum)) AddSlot();
    for (int i = 0; i < std::ssize(m_Slots); ++i) {
        SetShown(m_Slots[i], i < count);
        if (i < count) m_Slots[i]->SetData(data[i]);
    }
    m_Comtainer->SetWidth(count * width);
    return count * width;
}

void UISecondList::OnLateFrame() {
    // Prevents taps on the entries while the list is closed.
    SetShown(m_Comtainer, GetSceneObject().GetLocalScale().x > 0);
}

void UISecondList::AddSlot() {
    const int index = int(m_Slots.size());
    // Entries are placed by their centres: with width 80 they sit at 40, 120 and 200.
    const Vec2 place((index + 1) * width - width / 2, 0);
    SceneObject& slot =
        AddCopyAt(m_SlotsTemplate->GetSceneObject(), m_Comtainer->GetSceneObject(), ToText(index), place);
    m_Slots.push_back(slot.Get<UISecondListItem>());
}

Tween& UISecondList::GetTween() const {
    return GetSceneObject().GetOrAdd<TweenScale>();
}

void UISecondList::ScrollForwad() {
    GetTween().duration = kUnfoldSeconds;
    GetTween().PlayForward();
}

void UISecondList::ScrollForwardFast() {
    GetTween().PlayForward();
    GetTween().JumpToEnd();
}

float UISecondList::ScrollForwardLow() {
    // Starts from the closed state even if the list is already partly open, so the full returned
    // duration applies.
    GetTween().ResetToBeginning();
    GetTween().duration = 2 * kUnfoldSeconds;
    GetTween().PlayForward();
    return GetTween().duration;
}

void UISecondList::ScrollBack() {
    GetTween().duration = kUnfoldSeconds;
    GetTween().PlayReverse();
}

}  // namespace game
