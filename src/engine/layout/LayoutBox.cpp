/*
 * Sizes and positions trees of boxes. In a frame, LayOutChanged compares a hash of the content
 * below each topmost box and lays out the trees whose hash differs. A layout collects the items,
 * then takes the width and after it the height: Measure goes from the leaves up, Arrange from the
 * root down. At the end ApplySize and ApplyPlace write the result to widgets and objects. The
 * passes share the extents and the items of the boxes, so their order can't be changed.
 */
#include "engine/layout/LayoutBox.h"

#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/base/system/Log.h"
#include "engine/frame/Frame.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/placement/Grid.h"
#include "engine/ui/widgets/TextWidget.h"
#include "engine/ui/widgets/UIRoot.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace engine {

DESCRIBE_MEMBERS(LayoutBox, flow, width, height, minWidth, minHeight, grow, tight, gap, padX, padY, alignX, alignY,
                 columns, at, x, y, givenPlace, givenSize)

namespace {

constexpr Vec2 kDesignSize(720, 1280);

Global<std::vector<Ref<LayoutBox>>> boxes;
const FramePart part(Phase::Layout, "boxes", LayoutBox::LayOutChanged);

// Multiplying after the xor makes the order count, so two children that change places give another
// hash. The 1 keeps a zero from staying zero.
size_t Mix(size_t hash, size_t more) {
    return (hash ^ more) * 1099511628211u + 1;
}

// These are the properties of a label that start a new layout; a change of another one goes
// unnoticed.
size_t HashText(const TextWidget& label) {
    return Mix(Mix(std::hash<std::string>()(label.GetText()), label.GetFontSize()), size_t(label.GetOverflow()));
}

/// Screens keep the design's width in a wider window, and take all the height of a taller one.
Vec2 GetScreenSize(const SceneObject& object) {
    // A root height of 1600 gives 720 x 1600. A height of 1000, or no root above the object, gives
    // 720 x 1280.
    const auto* root = object.GetInParents<UIRoot>();
    return {kDesignSize.x, root ? std::max(root->GetScreenSize().y, kDesignSize.y) : kDesignSize.y};
}

/// Even lengths keep centred texts on whole pixels.
float RaiseToEven(float length) {
    return 2 * std::ceil(length / 2);
}

// Room that is negative counts as none: 7 gives 6, and -3 gives 0.
float LowerToEven(float length) {
    return 2 * std::floor(std::max(length, 0.0f) / 2);
}

}  // namespace

// Scheduling

void LayoutBox::OnEnabled() {
    // Disabling doesn't take a box off the list at once, so the flag prevents a second entry when
    // it is enabled again in the same frame.
    if (!std::exchange(isListed, true)) boxes->push_back(this);
}

void LayoutBox::LayOutChanged() {
    std::erase_if(*boxes, [](const Ref<LayoutBox>& box) {
        // Clearing the flag lets OnEnabled list the box again when it comes back.
        if (box && !box->IsActiveAndEnabled()) box->isListed = false;
        return !box || !box->isListed;
    });
    // The index and the copied Ref stay valid if a layout enables further boxes and the list
    // grows.
    for (size_t i = 0; i < boxes->size(); ++i) {
        const Ref<LayoutBox> box = (*boxes)[i];
        // Boxes with a parent are covered by the hash and the layout of their topmost box.
        if (!box || box->GetParentBox()) continue;
        // The height of the screen is mixed in, so that a resized window starts a new layout.
        const size_t hash = Mix(box->HashContent(), size_t(GetScreenSize(box->GetSceneObject()).y));
        // The hash is stored before the layout runs, so one that stops halfway isn't repeated
        // until something changes.
        if (std::exchange(box->contentHash, hash) != hash) Guarded(box->GetLogName(), [&] { box->LayOut(); });
    }
}

LayoutBox* LayoutBox::GetParentBox() const {
    // A Screen box starts a tree of its own, even below another box. CollectItems leaves it out of
    // the outer tree accordingly.
    const SceneObject* parent = GetSceneObject().GetParent();
    return parent && at != BoxPlace::Screen ? parent->Get<LayoutBox>() : nullptr;
}

// The address makes a child that was replaced by an equal one count as a change. Fields such as
// gap or width aren't mixed in: after setting one, LayOut must be called for it to take effect at
// once.
size_t LayoutBox::HashContent() const {
    const auto* label = GetSceneObject().Get<TextWidget>();
    size_t hash = Mix(reinterpret_cast<size_t>(this), label ? HashText(*label) : 0);
    for (const SceneObject* child : GetSceneObject().GetChildren()) {
        const auto* box = child->IsActive() ? child->Get<LayoutBox>() : nullptr;
        if (box) hash = Mix(hash, box->HashContent());
    }
    return hash;
}

bool LayoutBox::PlacesChildren() const {
    // Hidden children don't matter, but one active child without a box is enough for false,
    // because nothing here would position it.
    const auto isPlaced = [](const SceneObject* child) { return !child->IsActive() || child->Get<LayoutBox>(); };
    return flow != BoxFlow::Cells && flow != BoxFlow::Stack &&
           std::ranges::all_of(GetSceneObject().GetChildren(), isPlaced);
}

void LayoutBox::LayOut() {
    // Lengths come from the parent and needs go up to it, so the layout starts at the topmost box.
    if (LayoutBox* parent = GetParentBox()) return parent->LayOut();
    CollectItems();
    // Widths come first, since the height of a wrapped text follows from its width.
    for (const int axis : {0, 1}) {
        Measure(axis);
        extents[axis].length = at == BoxPlace::Screen ? GetScreenSize(GetSceneObject())[axis] : extents[axis].needed;
        Arrange(axis);
    }
    ApplySize();
}

void LayoutBox::CollectItems() {
    const ObjectList all = GetSceneObject().GetChildren();
    std::vector<SceneObject*> children(all.begin(), all.end());
    auto* order = GetSceneObject().Get<ChildLayout>();
    // With these sortings the order on screen differs from the order of the children, and the flow
    // has to follow the former.
    if (order && (order->sorting == Sorting::Alphabetic || order->sorting == Sorting::Custom))
        children = order->GetChildList();
    items.clear();
    for (const SceneObject* child : children) {
        auto* box = child->Get<LayoutBox>();
        if (!box || box->at == BoxPlace::Screen) continue;
        items.push_back(box);
        box->CollectItems();
    }
}

// Measuring what a box needs

bool LayoutBox::ScrollsAlong(int axis) const {
    // A box of cells lies inside the scrolled box and has no view of its own, so it asks its
    // parent.
    if (flow == BoxFlow::Cells) return GetParentBox() && GetParentBox()->ScrollsAlong(axis);
    const auto* view = GetSceneObject().Get<ScrollView>();
    return view && (axis == 0 ? view->CanMoveHorizontally() : view->CanMoveVertically());
}

float LayoutBox::Weight(int axis) const {
    // A fixed length rules out growing. Otherwise an item without grow that holds something greedy
    // counts as if grow were 1. Needs the isGreedy that Measure has set for this axis.
    if (FixedLength(axis) > 0) return 0;
    return grow > 0 ? grow : extents[axis].isGreedy ? 1 : 0;
}

void LayoutBox::Measure(int axis) {
    bool isGreedy = ScrollsAlong(axis);
    for (LayoutBox* item : items) {
        item->Measure(axis);
        if (!item->TakesRoom() || flow == BoxFlow::Cells) continue;
        // Along the flow an item with grow makes its parent greedy too; across it, grow has no
        // meaning and just the item's own greed counts.
        isGreedy |= FlowsAlong(axis) ? item->Weight(axis) > 0 : item->extents[axis].isGreedy;
    }
    // Holds one axis at a time: Arrange reads it before the next axis is measured.
    contentLength = std::max(MeasureText(axis), MeasureItems(axis)) + 2 * Padding(axis);
    // A scrolling box asks for its minimum alone, so long content doesn't push its parents apart.
    // Without scrolling, a text 101 wide with padX 10 needs 101 + 2 + 20 = 123, which becomes 124.
    const float needed = std::max(ScrollsAlong(axis) ? 0 : contentLength, float(axis == 0 ? minWidth : minHeight));
    extents[axis].needed = FixedLength(axis) > 0 ? float(FixedLength(axis)) : RaiseToEven(needed);
    extents[axis].isGreedy = isGreedy && FixedLength(axis) == 0 && !tight;
}

float LayoutBox::MeasureText(int axis) {
    auto* label = GetSceneObject().Get<TextWidget>();
    if (!label) return 0;
    const size_t hash = HashText(*label);
    // The natural size is kept until the text, font size or overflow changes.
    if (std::exchange(measuredTextHash, hash) != hash) textSize = label->MeasureNatural();
    if (axis == 0) return textSize.x + 2;
    const float fontSize = float(label->GetFontSize());
    if (label->GetOverflow() != Overflow::ResizeHeight) return std::max(textSize.y, fontSize) + fontSize / 4;
    // The height of a wrapped text depends on the width that Arrange(0) has just given to this
    // box.
    label->SetWidth(int(extents[0].length));
    return std::max(float(label->GetHeight()), fontSize);
}

float LayoutBox::MeasureItems(int axis) const {
    int count = 0;
    float sum = 0;
    for (const LayoutBox* item : items) {
        if (!item->TakesRoom()) continue;
        ++count;
        sum += item->extents[axis].needed;
    }
    if (FlowsAlong(axis)) return sum + float(gap * std::max(count - 1, 0));
    if (flow != BoxFlow::Grid) return LongestItem(axis);
    // Without a fixed number of columns a grid asks for the width of one; ArrangeInGrid then finds
    // how many fit. Rows are rounded up: 7 items in 3 columns need (7 + 2) / 3 = 3 rows.
    const int cells = axis == 0 ? std::max(columns, 1) : (count + columnCount - 1) / columnCount;
    return float(cells) * LongestItem(axis) + float(gap * std::max(cells - 1, 0));
}

float LayoutBox::LongestItem(int axis) const {
    float longest = 0;
    for (const LayoutBox* item : items) {
        // A list keeps its size while it has no items.
        if (item->TakesRoom() || flow == BoxFlow::Cells) longest = std::max(longest, item->extents[axis].needed);
    }
    return longest;
}

// Distributing the space

void LayoutBox::Arrange(int axis) {
    const float length = extents[axis].length;
    const bool isUnlimited = ScrollsAlong(axis) && flow != BoxFlow::Cells;
    // Items of a scrolling box may use the full length of the content: 400 visible, 900 of content
    // and a padding of 10 leave a room of 880.
    const float room = (isUnlimited ? std::max(length, contentLength) : length) - 2 * Padding(axis);
    if (FlowsAlong(axis)) {
        ArrangeInLine(axis, room);
    } else if (flow == BoxFlow::Grid) {
        ArrangeInGrid(axis, room);
    } else if (flow == BoxFlow::Cells) {
        ArrangeCells(axis);
    } else {
        for (LayoutBox* item : items) {
            // Columns and stacks stretch their items across, whereas a row keeps the height of an
            // item unless it is greedy.
            const bool stretches = flow != BoxFlow::Row || item->extents[axis].isGreedy;
            item->Fit(axis, Padding(axis), room, Alignment(axis), stretches);
        }
    }
    for (LayoutBox* item : items) {
        // Replaces what the flow gave to an item with a place of its own, before the item passes
        // its length on to its children.
        if (item->at != BoxPlace::Flow) ArrangeAtPlace(*item, axis);
        item->Arrange(axis);
    }
}

void LayoutBox::Fit(int axis, float start, float room, float alignment, bool stretches) {
    Extent& extent = extents[axis];
    // A fixed length is kept even where it exceeds the room, and then sticks out according to the
    // alignment. An item that needs 40 in a room of 100 from 10 on, centred and not stretched,
    // starts at 10 + 60 * 0.5 = 40.
    if (FixedLength(axis) > 0) extent.length = extent.needed;
    else if (stretches && !tight) extent.length = LowerToEven(room);
    else extent.length = std::min(extent.needed, LowerToEven(room));
    extent.start = std::round(start + (room - extent.length) * alignment);
}

void LayoutBox::ArrangeInLine(int axis, float room) {
    // Starting at minus one gap leaves n - 1 gaps for n items.
    float fixed = -float(gap), flexible = 0, neededByGrowers = 0, weights = 0;
    for (const LayoutBox* item : items) {
        if (!item->TakesRoom()) continue;
        const float needed = item->extents[axis].needed;
        fixed += float(gap);
        weights += item->Weight(axis);
        if (item->Weight(axis) > 0) neededByGrowers += needed;
        else if (axis == 0 && item->width == 0) flexible += needed;
        else fixed += needed;
    }
    // In a row that is too narrow the texts give way, and leave something to those that grow.
    const float forFlexible = room - fixed - std::min(neededByGrowers, room / 3);
    // Room 300, gap 10, a fixed 100, a text that needs 200 and a grower that needs 60: fixed is
    // 120, the text may have 300 - 120 - 60 = 120, so squeeze is 0.6 and 60 are left for the
    // grower.
    const float squeeze = flexible > 0 ? std::clamp(forFlexible / flexible, 0.0f, 1.0f) : 1;
    const float left = std::max(room - fixed - flexible * squeeze, 0.0f);

    float place = Padding(axis) + (weights > 0 ? 0 : left * Alignment(axis));
    for (LayoutBox* item : items) {
        Extent& extent = item->extents[axis];
        const float weight = item->Weight(axis);
        // Hidden growers aren't in the sum of weights. Taking the larger value avoids a division
        // by zero for them.
        if (weight > 0) extent.length = LowerToEven(left * weight / std::max(weights, weight));
        else if (axis == 0 && item->width == 0) extent.length = LowerToEven(extent.needed * squeeze);
        else extent.length = extent.needed;
        extent.start = std::round(place);
        // Hidden items and those with their own place don't move the following ones.
        if (item->TakesRoom()) place += extent.length + float(gap);
    }
}

void LayoutBox::ArrangeInGrid(int axis, float room) {
    const float longest = LongestItem(axis), spacing = float(gap);
    // Must run for the width first, since the number of rows follows from columnCount. Room 340,
    // gap 10 and items of 100 give 350 / 110, so 3 columns with a step of 116.67.
    if (axis == 0)
        columnCount = std::max(columns > 0 ? columns : int((room + spacing) / std::max(longest + spacing, 1.0f)), 1);
    const float step = axis == 0 ? (room + spacing) / float(columnCount) : longest + spacing;
    int index = 0;
    for (LayoutBox* item : items) {
        const int cell = axis == 0 ? index % columnCount : index / columnCount;
        // A hidden item gets the cell of the next visible one, because index doesn't advance.
        item->Fit(axis, Padding(axis) + step * float(cell), step - spacing, 0.5f, true);
        if (item->TakesRoom()) ++index;
    }
}

void LayoutBox::ArrangeCells(int axis) {
    auto& grid = GetSceneObject().GetOrAdd<Grid>();
    float& step = axis == 0 ? grid.cellWidth : grid.cellHeight;
    // Across the scrolling a cell fills the box. Along it the step is the longest item plus the
    // gap, and in a scene the grid's value stays as it is.
    if (!ScrollsAlong(axis)) {
        step = extents[axis].length;
    } else if (!GetSceneObject().IsInScene()) {
        // Only in the template: a recycling list counts on cells of one length.
        grid.arrangement = axis == 0 ? Arrangement::Horizontal : Arrangement::Vertical;
        step = std::max(LongestItem(axis) + float(gap), 1.0f);
    }
    for (LayoutBox* item : items) {
        item->extents[axis].length = step - (ScrollsAlong(axis) ? float(gap) : 0);
        if (auto* widget = item->GetSceneObject().Get<Widget>()) widget->SetPivot(Pivot::TopLeft);
    }
}

void LayoutBox::ArrangeAtPlace(LayoutBox& item, int axis) const {
    const float room = extents[axis].length;
    if (item.at == BoxPlace::Fill) return item.Fit(axis, 0, room, 0.5f, true);
    // The start isn't set, as ApplyPlace ignores it for a Free box.
    if (item.at == BoxPlace::Free) {
        item.extents[axis].length = item.extents[axis].needed;
        return;
    }
    // Relies on the first nine places of the enum standing row by row: Right is 5, so its column
    // is 2 and its row 1, which gives the alignments 1 and 0.5. Top and Bottom span the width.
    const int step = axis == 0 ? int(item.at) % 3 : int(item.at) / 3;
    const bool isBar = item.at == BoxPlace::Top || item.at == BoxPlace::Bottom;
    item.Fit(axis, 0, room, float(step) / 2, axis == 0 && isBar);
}

// Applying the result

Vec2 LayoutBox::GetPivotOffset() const {
    const auto* widget = GetSceneObject().Get<Widget>();
    return widget ? widget->GetPivotOffset() : engine::GetPivotOffset(Pivot::TopLeft);
}

void LayoutBox::ApplySize() {
    SceneObject& object = GetSceneObject();
    const Vec2 size(extents[0].length, extents[1].length);
    // In a scene an unchanged result isn't written again, so a size that code has set stays.
    // Outside a scene the size is written each time.
    const bool isNew = std::exchange(givenSize, size) != size || !object.IsInScene();
    if (auto* label = object.Get<TextWidget>()) {
        const Overflow overflow = label->GetOverflow();
        // Labels with another overflow keep their own size, since setting it here would interfere
        // with how they follow their text.
        if (overflow == Overflow::ShrinkContent || overflow == Overflow::ClampContent)
            label->SetSize(int(size.x), int(size.y));
    } else if (auto* widget = object.Get<Widget>(); widget && isNew) {
        widget->SetSize(int(size.x), int(size.y));
    }
    if (auto* view = object.Get<ScrollView>(); view && isNew)
        view->GetPanel().SetBaseClipRegion({(Vec2(0.5f) - GetPivotOffset()) * size, size});

    for (LayoutBox* item : items) {
        item->ApplySize();
        // The parent's and the item's givenSize must both be set by now, as ApplyPlace computes
        // with them.
        if (flow != BoxFlow::Cells) item->ApplyPlace(*this);
    }
    // These are plain pointers to children, which may be gone before the next layout.
    items.clear();
}

void LayoutBox::ApplyPlace(const LayoutBox& parent) {
    // Extents count down from the top left, positions count up from the pivot. In a parent of 200
    // x 100 with a centred pivot the corner is (-100, 50); a centred item of 60 x 20 that starts
    // at (20, 10) lands at (-50, 30).
    const Vec2 corner = (Vec2(0, 1) - parent.GetPivotOffset()) * parent.givenSize;
    const Vec2 inParent =
        corner + Vec2(extents[0].start, -extents[1].start) + (GetPivotOffset() - Vec2(0, 1)) * givenSize;
    Vec2 place = (at == BoxPlace::Free ? Vec2(0) : inParent) + Vec2(x, y);
    const bool isInLine = at == BoxPlace::Flow && parent.flow != BoxFlow::Stack;
    // An item in line is put back by each layout. Others move just when their computed place
    // changes, which leaves alone what code has moved.
    if (std::exchange(givenPlace, place) == place && !isInLine) return;

    SceneObject& object = GetSceneObject();
    // A view that is scrolled has moved its object, and stays so.
    if (const auto* view = object.Get<ScrollView>()) place -= view->GetPanel().GetClipOffset();
    if (Vec2(object.GetLocalPosition()) != place) object.SetLocalPosition({place, object.GetLocalPosition().z});
}

}  // namespace engine
