/*
 * Gives widgets and panels their inherited opacity, their world corners and their anchoring.
 * UpdateAnchors places a rectangle at once and enters it among the followers. From then on the
 * frame's layout phase compares a cheap count of moves, and computes and applies the sides only
 * when that count or the parent has changed. RequestLayout queues one OnLayout call for the same
 * phase. The queue, the followers and the count of resizes are shared by all rectangles.
 */
#include "engine/ui/widgets/Rectangle.h"

#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/base/system/Log.h"
#include "engine/frame/Frame.h"
#include "engine/ui/widgets/Panel.h"
#include "engine/ui/widgets/Widget.h"
#include "engine/ui/widgets/WidgetBounds.h"

namespace engine {

DESCRIBE_MEMBERS(Anchor, target, relative, absolute)
DESCRIBE_MEMBERS(Rectangle, leftAnchor, rightAnchor, bottomAnchor, topAnchor)

/// The widgets' layout in each frame: rectangles that asked for it are laid out, and anchored ones follow their
/// targets.
struct Layout {
    std::vector<Ref<Rectangle>> requests;
    // Each rectangle is entered once, guarded by isFollowing, and stays until it is destroyed,
    // even while hidden or without anchors.
    std::vector<Ref<Rectangle>> followers;
    /// How many sizes have changed so far.
    unsigned resizes = 0;

    static void Run();
    void RunRequests();
    bool FollowAll();
    bool Follow(Rectangle& rectangle);

    static inline const FramePart part{Phase::Layout, "widgets", Run};
};

static Global<Layout> layout;

void Layout::Run() {
    // A follower's new place can move others, so this goes on until all are at rest. Anchors in a circle never are.
    constexpr int kMostRounds = 10;
    // Requests go first, as OnLayout may change sizes that followers depend on. Following can
    // raise new requests, which are handled before the next round.
    layout->RunRequests();
    for (int round = 0; round < kMostRounds && layout->FollowAll(); ++round) layout->RunRequests();
}

void Layout::RunRequests() {
    // OnLayout may request more layouts, which lengthens the vector. The index and the copied Ref
    // survive that, and the new requests still run in this pass.
    for (size_t i = 0; i < requests.size(); ++i) {
        const Ref<Rectangle> rectangle = requests[i];
        if (!rectangle) continue;
        // Cleared before the call so that OnLayout can ask again. A request from a hidden
        // rectangle is dropped here.
        rectangle->awaitsLayout = false;
        if (rectangle->IsActiveAndEnabled()) Guarded(rectangle->GetLogName(), [&] { rectangle->OnLayout(); });
    }
    requests.clear();
}

bool Layout::FollowAll() {
    std::erase_if(followers, [](auto& rectangle) { return !rectangle; });
    bool moved = false;
    // The |= lets every follower have its turn, even after one has moved.
    for (size_t i = 0; i < followers.size(); ++i) moved |= Follow(*followers[i]);
    return moved;
}

bool Layout::Follow(Rectangle& rectangle) {
    const unsigned moves = rectangle.CountMoves();
    // Compared apart from the count, because the versions of another parent can add up to the same
    // sum.
    const bool hasNewParent = rectangle.lastParent != rectangle.GetSceneObject().GetParent();
    if (rectangle.movesSeen == moves && !hasNewParent) return false;
    rectangle.movesSeen = moves;
    // Hidden ones catch up when they are shown.
    if (!rectangle.IsActiveAndEnabled()) return false;
    const Rectangle::Sides sides = rectangle.FindSides();
    // Applying sides can itself count as a resize and cause another look; equal sides end that
    // here.
    if (rectangle.lastSides == sides && !hasNewParent) return false;
    Guarded(rectangle.GetLogName(), [&] { rectangle.ApplySides(sides); });
    return true;
}

// Multiplies up the chain: 0.5 inside a panel of 0.5 gives 0.25.
float Rectangle::GetFinalAlpha() const {
    const Rectangle* above = GetParentRectangle();
    return above ? GetAlpha() * above->GetFinalAlpha() : GetAlpha();
}

Corners Rectangle::GetWorldCorners() const {
    Corners corners = GetLocalCorners();
    for (Vec3& corner : corners) corner = GetSceneObject().ToWorld(corner);
    return corners;
}

Rectangle* Rectangle::GetParentRectangle() const {
    // An object can have a widget and a panel that draws it.
    const SceneObject* object = &GetSceneObject();
    Panel* panel = object->Get<Panel>();
    if (panel && panel != this) return panel;
    for (object = object->GetParent(); object; object = object->GetParent()) {
        // The widget goes before a panel on the same object, since that panel is in turn the
        // widget's parent. So a walk upwards meets both.
        if (Widget* widget = object->Get<Widget>()) return widget;
        if ((panel = object->Get<Panel>())) return panel;
    }
    return nullptr;
}

void Rectangle::SetAnchor(SceneObject* target, int left, int bottom, int right, int top) {
    leftAnchor = {target, 0, left};
    rightAnchor = {target, 1, right};
    bottomAnchor = {target, 0, bottom};
    topAnchor = {target, 1, top};
    UpdateAnchors();
}

bool Rectangle::IsAnchored() const {
    return leftAnchor.target || rightAnchor.target || bottomAnchor.target || topAnchor.target;
}

void Rectangle::UpdateAnchors() {
    if (!IsAnchored()) return;
    OnAnchor();
    ApplySides(FindSides());
    // Counted after the sides were applied, so that a resize made by SetSides is not taken for a
    // move of a target.
    movesSeen = CountMoves();
    if (!std::exchange(isFollowing, true)) layout->followers.push_back(this);
}

Rectangle::Sides Rectangle::FindSides() const {
    const SceneObject* parent = GetSceneObject().GetParent();
    const Corners own = GetLocalCorners();
    const Vec3& place = GetSceneObject().GetLocalPosition();

    auto find = [&](const Anchor& anchor, auto axis, float present) {
        if (!anchor.target) return present;
        const Mat4 matrix = GetMatrixBetween(*anchor.target, parent);
        const Rectangle* rectangle = anchor.target->template Get<Rectangle>();
        // A target without a rectangle counts as a point: all corners are at its origin, and
        // relative makes no difference.
        const Corners corners = rectangle ? rectangle->GetLocalCorners() : Corners{};
        const float low = Vec3(matrix * Vec4(corners[0], 1)).*axis;
        const float high = Vec3(matrix * Vec4(corners[2], 1)).*axis;
        // With target edges at -50 and 150, relative 1 and absolute -10 give 150 - 10 = 140.
        return low + (high - low) * anchor.relative + float(anchor.absolute);
    };
    return {find(leftAnchor, &Vec3::x, place.x + own[0].x), find(bottomAnchor, &Vec3::y, place.y + own[0].y),
            find(rightAnchor, &Vec3::x, place.x + own[2].x), find(topAnchor, &Vec3::y, place.y + own[2].y)};
}

void Rectangle::ApplySides(const Sides& sides) {
    lastSides = sides;
    lastParent = GetSceneObject().GetParent();
    SetSides(sides.left, sides.bottom, sides.right, sides.top);
}

unsigned Rectangle::CountMoves() const {
    // Reading the matrix makes the next move count.
    auto movesOf = [](const SceneObject* object) {
        if (!object) return 0u;
        object->GetMatrix();
        return object->GetPlaceVersion();
    };
    // Only compared for equality, so wrapping around does no harm. As resizes is shared, any
    // resize makes each follower compute its sides once more.
    return layout->resizes + movesOf(GetSceneObject().GetParent()) + movesOf(leftAnchor.target.Get()) +
           movesOf(rightAnchor.target.Get()) + movesOf(bottomAnchor.target.Get()) + movesOf(topAnchor.target.Get());
}

void Rectangle::NoteResize() {
    ++layout->resizes;
}

void Rectangle::RequestLayout() {
    if (!std::exchange(awaitsLayout, true)) layout->requests.push_back(this);
}

void Rectangle::OnEnabled() {
    UpdateAnchors();
}

}  // namespace engine
