#include "ui/common/controls/ZVTurnPage.h"

#include "engine/base/Describe.h"
#include "engine/ui/controls/SpringPanel.h"

#include <cmath>

namespace game {

DESCRIBE_MEMBERS(ZVTurnPage, pageWidth, EffortsFlip, pageNums, PreviousPage, NextPage)

void ZVTurnPage::OnCreated() {
    mScrollView = &GetSceneObject().GetOrAdd<ScrollView>();
    mScrollView->onDragStarted.Add(this, &ZVTurnPage::SetNowLocation);
    mScrollView->onStoppedMoving.Add(this, &ZVTurnPage::SetNowLocation);
    mScrollView->onMomentumMove.Add(this, &ZVTurnPage::onMomentumMove);
    SetNowLocation();
}

void ZVTurnPage::SetNowLocation() {
    isDrag = false;
    nowLocation = GetLocation();
}

void ZVTurnPage::onMomentumMove() {
    const float moved = GetLocation() - nowLocation;
    if (!isDrag && std::abs(moved) >= float(EffortsFlip)) Page(moved < 0 ? -pageWidth : pageWidth);
}

void ZVTurnPage::Page(float value) {
    if (pageWidth <= 0) return;
    isDrag = true;
    const int axis = GetAxis();
    const float forward = axis == 0 ? -1 : 1;
    const float distance = float(mPageIndex - 1) * pageWidth + forward * value;
    if (distance < 0 || distance > pageWidth * float(pageNums - 1)) return;
    mPageIndex = int32_t(distance / pageWidth) + 1;

    // A layout may have placed the view anywhere: the clip offset tells how far it is scrolled from there.
    Vec3 target = GetSceneObject().GetLocalPosition();
    target[axis] += mScrollView->GetPanel().GetClipOffset()[axis] + forward * distance;
    SpringPanel::Begin(GetSceneObject(), target, 8);
}

}  // namespace game
