#pragma once

#include "core/Names.h"
#include "engine/base/Class.h"
#include "engine/base/Delegate.h"
#include "engine/base/Ref.h"
#include "engine/base/maths/Bounds.h"
#include "engine/ui/motion/Ease.h"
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
/// The directions of the next column and the next row, as seen from the first cell. All except DOW_RIGHT are laid out
/// like RIGHT_DOWN.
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

/// A second base of components that show slots in a grid. It measures the layout on example cells, and scrolls by whole
/// views. The component lists these fields in its DESCRIBE_MEMBERS.
class SlotGrid {
public:
    virtual ~SlotGrid() = default;

    /// Only there to show the layout in an editor; destroyed at the start.
    std::vector<Ref<SceneObject>> ItemTemplatePlaceholders;
    /// The parent of the slots, with the panel that clips them.
    Ref<SceneObject> SlotsContainer;
    OrientationValue orientation = OrientationValue::RIGHT_DOWN;
    /// Dragging a slot scrolls the list.
    bool IsScrollable = false;
    eScrollType m_ScrollType = eScrollType::Horizontal;
    PagesScrollSettings PagesScroll;
    std::string PageScrollCounterSeparatorText = "of";
    Ease scrollTweenType = Ease::InSine;
    float scrollTweenTimer = 0.3f;

    // Scroll amounts are the panel's position along the axis.
    ScrollView& SlotsContainerScrollView() const;
    Panel& SlotsContainerUIPanel() const;
    float ScrollAmount() const;
    void SetScrollAmount(float value);
    float ScrollClipSize() const;
    float SlotsContainerLength() const;
    int NumScrollPages() const;
    int CurrentScrollPageIndex() const { return currentScrollPageIndex; }
    /// True if the first page is shown or, with lowerLimit false, the last one.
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
    /// Derives the orientation from the positions of these cells.
    void MeasureOrientation(const SceneObject& first, const SceneObject* right, const SceneObject* below);
    Vec3 GetSlotPosition(int column, int row) const;
    /// The number of slots that fills whole views, and at least one view.
    int CountSlotsForViews(int itemCount, int columns) const;
    bool IsInView(const SceneObject& slot) const;
    /// Scrolls back if the list has become too short for the current position.
    void RestrictScrolling();

private:
    bool IsHorizontal() const { return m_ScrollType == eScrollType::Horizontal; }
    /// The nearest scroll amount at which the view doesn't extend beyond the slots.
    float ClampScrollAmount(float amount) const;

    Vec2 itemSpacing{0};
    Vec2 layoutAnchorPosition{0};
    Bounds itemSelfBounds{Vec3(0), Vec3(0)};
    int currentScrollPageIndex = 0;
    bool isScrolling = false;
};

}  // namespace game
