#pragma once

#include "core/Names.h"
#include "engine/base/Bounds.h"
#include "engine/base/Class.h"
#include "engine/base/Delegate.h"
#include "engine/base/Ref.h"
#include "engine/ui/Ease.h"
#include "playerdata/widgets/InspectablePredicate.h"

#include <string>

namespace engine {
class Button;
class Panel;
class SceneObject;
class ScrollView;
class TextWidget;
}  // namespace engine

namespace game {

/// The axis along which a list scrolls.
ENUM(eScrollType, Horizontal = 1, Vertical)
/// Where the next column and the next row stand, seen from the first cell. All but DOW_RIGHT are laid out as
/// RIGHT_DOWN.
ENUM(OrientationValue, RIGHT_DOWN = 0, RIGHT_UP, LEFT_DOWN, LEFT_UP, DOW_RIGHT, UP_RIGHT, DOWN_LEFT, UP_LEFT)

/// Which items can be chosen into a selection slot.
struct InspectableSelectionMapEntry {
    DESCRIBE_RECORD(InspectableSelectionMapEntry)
    InspectablePredicate Predicate;
    std::string SelectionDataID;
};

/// Buttons that turn the pages of a long list, and "1 of 3" between them. They are hidden when there is only one.
struct PagesScrollSettings {
    DESCRIBE_RECORD(PagesScrollSettings)
    Ref<Button> PreviousPageButton;
    Ref<Button> NextPageButton;
    Ref<TextWidget> PagesCounterLabel;
};

/// What components that show slots in a grid also derive from: the layout, measured on example cells, and scrolling by
/// whole views. The component describes these fields as its own.
class SlotGrid {
public:
    virtual ~SlotGrid() = default;

    /// Only there to show the layout in an editor; destroyed at the start.
    std::vector<Ref<SceneObject>> ItemTemplatePlaceholders;
    /// Holds the slots, with the panel that cuts them off.
    Ref<SceneObject> SlotsContainer;
    OrientationValue orientation = OrientationValue::RIGHT_DOWN;
    /// A finger on a slot scrolls the list.
    bool IsScrollable = false;
    eScrollType m_ScrollType = eScrollType::Horizontal;
    PagesScrollSettings PagesScroll;
    std::string PageScrollCounterSeparatorText = "of";
    Ease scrollTweenType = Ease::InSine;
    float scrollTweenTimer = 0.3f;

    // Amounts are the panel's place along the axis.
    ScrollView& SlotsContainerScrollView() const;
    Panel& SlotsContainerUIPanel() const;
    float ScrollAmount() const;
    void SetScrollAmount(float value);
    float ScrollClipSize() const;
    float SlotsContainerLength() const;
    int NumScrollPages() const;
    int CurrentScrollPageIndex() const { return currentScrollPageIndex; }
    /// Whether the first page is shown, or else the last.
    bool HasReachScrollPageLimit(bool lowerLimit) const;
    void ScrollPage(bool toPrevious);
    void ScrollTo(float amount);
    void UpdatePageScrollCounters();

protected:
    /// Sets the scroll view's axis, and binds the page buttons.
    void InitPageScroll();
    static void BindTabButton(SceneObject& button, const Delegate<void()>& onClick);
    /// Measures the first cell and the optional ones to the right of it and below it. Then it hides the first cell and
    /// destroys the placeholders.
    void MeasureCells(SceneObject& first, const SceneObject* right, const SceneObject* below);
    /// Takes the orientation from where these cells stand.
    void MeasureOrientation(const SceneObject& first, const SceneObject* right, const SceneObject* below);
    Vec3 GetSlotPosition(int column, int row) const;
    /// Enough slots to fill whole views, and at least one view.
    int CountSlotsForViews(int itemCount, int columns) const;
    bool IsInView(const SceneObject& slot) const;
    /// For a list that may have become shorter than the view has gone.
    void RestrictScrolling();

private:
    bool IsHorizontal() const { return m_ScrollType == eScrollType::Horizontal; }
    /// The nearest amount at which the view shows nothing beyond the slots.
    float ClampScrollAmount(float amount) const;

    Vec2 itemSpacing{0};
    Vec2 layoutAnchorPosition{0};
    Bounds itemSelfBounds{Vec3(0), Vec3(0)};
    int currentScrollPageIndex = 0;
    bool isScrolling = false;
};

}  // namespace game
