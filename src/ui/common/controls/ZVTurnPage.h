#pragma once

#include "core/Names.h"
#include "engine/ui/controls/ScrollView.h"

namespace game {

/// Lets the ScrollView beside it move by whole pages, at a flick or a call.
class ZVTurnPage : public Component {
    DESCRIBE(ZVTurnPage, Component)
public:
    /// The distance from one page to the next.
    float pageWidth = 0;
    /// How far a flick must have moved the content.
    int32_t EffortsFlip = 50;
    int32_t pageNums = 0;

    /// The number of the current page, from 1 on.
    int32_t pageIndex() const { return mPageIndex; }
    /// These move the content right or up, and left or down: in a vertical view PreviousPage leads to the higher
    /// number.
    void PreviousPage() { Page(pageWidth); }
    void NextPage() { Page(-pageWidth); }
    /// Moves the content by this much along its axis, unless that would leave the pages.
    void Page(float value);
    /// Takes the page number from the position to which the content is scrolled; page 1 is at 0. False, and no change,
    /// outside the pages.
    bool SetIndexPage(const Vec3& scrolled);

    void OnCreated() override;

private:
    /// 0 for x, 1 for y.
    int GetAxis() const { return mScrollView->CanMoveHorizontally() ? 0 : 1; }
    /// The direction in which the content moves to a higher page: left or up.
    float GetForward() const { return GetAxis() == 0 ? -1.f : 1.f; }
    float GetLocation() const { return GetSceneObject().GetLocalPosition()[GetAxis()]; }
    void SetNowLocation();
    void onMomentumMove();

    Ref<ScrollView> mScrollView;
    int32_t mPageIndex = 1;
    /// Where the content lay when the drag began.
    float nowLocation = 0;
    /// A page is being turned.
    bool isDrag = false;
};

}  // namespace game
