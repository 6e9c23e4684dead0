/*
 * Turns the momentum of a ScrollView into steps of one page. A drag's start and a standstill
 * record where the content lies; once momentum has carried it EffortsFlip away, Page works out the
 * new position, SetIndexPage checks it and takes the page number, and a SpringPanel moves the
 * content.
 */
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
    // Set before the range check, so a flick beyond the last page isn't tried again at each
    // momentum move.
    isDrag = true;
    const int axis = GetAxis();
    Vec3 scrolled(0);
    // In a horizontal view with pageWidth 300, NextPage on page 2 gives -300 - 300 = -600, which
    // SetIndexPage turns into 600 / 300 + 1 = page 3.
    scrolled[axis] = GetForward() * float(mPageIndex - 1) * pageWidth + value;
    if (!SetIndexPage(scrolled)) return;

    // A layout may have placed the view anywhere: the clip offset tells how far it is scrolled from there.
    Vec3 target = GetSceneObject().GetLocalPosition() + scrolled;
    target[axis] += mScrollView->GetPanel().GetClipOffset()[axis];
    SpringPanel::Begin(GetSceneObject(), target, 8);
}

bool ZVTurnPage::SetIndexPage(const Vec3& scrolled) {
    const float distance = GetForward() * scrolled[GetAxis()];
    if (pageWidth <= 0 || distance < 0 || distance > pageWidth * float(pageNums - 1)) return false;
    mPageIndex = int32_t(distance / pageWidth) + 1;
    return true;
}

}  // namespace game
