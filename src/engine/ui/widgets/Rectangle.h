#pragma once

#include "engine/scene/SceneObject.h"

#include <array>

namespace engine {

/// The corners of a rectangle: bottom left, top left, top right, bottom right.
using Corners = std::array<Vec3, 4>;

/// Holds one side of a rectangle at a place of another object. A side without a target stays where it is.
struct Anchor {
    DESCRIBE_RECORD(Anchor)

    Ref<SceneObject> target;
    /// Where on the target: 0 is its left or bottom edge, 1 its right or top one.
    float relative = 0;
    /// Added to that, in design units.
    int absolute = 0;
};

/// Base of widgets and panels: has an opacity that applies to everything below, and four sides that can be anchored.
///
/// All lengths are design units of the UIRoot above. Every getter is up to date at any time, with and without a window.
class Rectangle : public Component {
    DESCRIBE(Rectangle, Component)
public:
    /// Call UpdateAnchors after editing them at run time.
    Anchor leftAnchor;
    Anchor rightAnchor{.relative = 1};
    Anchor bottomAnchor;
    Anchor topAnchor{.relative = 1};

    virtual float GetAlpha() const = 0;
    virtual void SetAlpha(float value) = 0;
    /// The opacity on the screen: its own times that of all rectangles above.
    float GetFinalAlpha() const;

    virtual Corners GetLocalCorners() const = 0;
    Corners GetWorldCorners() const;

    /// Keeps the sides at those of the target, each with its distance; without a target the rectangle is free.
    void SetAnchor(SceneObject* target, int left = 0, int bottom = 0, int right = 0, int top = 0);
    bool IsAnchored() const;
    virtual bool IsAnchoredHorizontally() const { return leftAnchor.target || rightAnchor.target; }
    virtual bool IsAnchoredVertically() const { return bottomAnchor.target || topAnchor.target; }
    /// Goes to where its anchors want it. This happens by itself when a target was moved or resized, in the frame's
    /// layout.
    void UpdateAnchors();

    /// The rectangle above this one, or null.
    Rectangle* GetParentRectangle() const;

    void OnEnabled() override;

protected:
    /// Puts the sides at these places of the parent's space.
    virtual void SetSides(float left, float bottom, float right, float top) = 0;
    /// Called before the anchors are read.
    virtual void OnAnchor() {}
    /// Called in the frame's layout after RequestLayout.
    virtual void OnLayout() {}
    void RequestLayout();
    /// To be called when the size has changed: others may be anchored to this rectangle.
    static void NoteResize();

private:
    friend struct Layout;
    struct Sides {
        float left, bottom, right, top;
        friend bool operator==(const Sides&, const Sides&) = default;
    };

    /// Where the anchors want the sides, in the parent's space.
    Sides FindSides() const;
    void ApplySides(const Sides& sides);
    /// Grows whenever a target or the parent may have moved.
    unsigned CountMoves() const;

    bool awaitsLayout = false;
    bool isFollowing = false;
    unsigned movesSeen = 0;
    Sides lastSides{};
    /// Only compared, never used.
    const SceneObject* lastParent = nullptr;
};

}  // namespace engine
