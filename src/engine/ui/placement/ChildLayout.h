#pragma once

#include "engine/base/Delegate.h"
#include "engine/base/Enum.h"
#include "engine/scene/SceneObject.h"

#include <vector>

namespace engine {

class LayoutBox;

/// The order of the children: their own, by name, by their present places, or as the layout's Sort says.
ENUM(Sorting, None, Alphabetic, Horizontal, Vertical, Custom)

/// Base of the components that place the children of their object: Grid and TableLayout. They do so when they start,
/// and at each call of Reposition(). If a LayoutBox beside them places the children, the frame's layout is their start.
class ChildLayout : public Component {
    DESCRIBE(ChildLayout, Component)
public:
    Sorting sorting = Sorting::None;
    /// Inactive children take no place.
    bool hideInactive = false;
    /// Called at the end of each Reposition().
    Delegate<void()> onReposition;
    /// For Sorting::Custom: below 0 when the first comes before the second.
    Delegate<int(const SceneObject&, const SceneObject&)> onCustomSort;

    /// Places the children now.
    void Reposition();
    /// The same in this frame's layout, once for any number of calls; a layout that isn't shown waits until it is.
    void RepositionLater();

    /// The children that take part, in their order.
    std::vector<SceneObject*> GetChildList();

    void OnEnabled() override;
    void OnStarted() override;

protected:
    /// Orders the children for Sorting::Custom.
    virtual void Sort(std::vector<SceneObject*>& children);
    virtual void Place(const std::vector<SceneObject*>& children) = 0;

    static void MoveTo(SceneObject& child, const Vec2& place);

private:
    friend struct PendingLayouts;

    /// The box on the same object, if that places the children instead.
    LayoutBox* GetPlacingBox() const;

    bool isPending = false;
};

}  // namespace engine
