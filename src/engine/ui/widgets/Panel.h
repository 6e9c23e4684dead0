#pragma once

#include "engine/base/Delegate.h"
#include "engine/base/Enum.h"
#include "engine/ui/widgets/Rectangle.h"

#include <optional>
#include <vector>

namespace engine {

class Widget;

/// Whether a panel cuts off what lies outside of its region.
ENUM(Clipping, None, SoftClip)

/// How a panel's draw calls are numbered: after those of the lower panels, from a start, or all with the same number.
ENUM(RenderQueueMode, Automatic, StartAt, Explicit)

/// A part of a panel's space.
struct ClipRegion {
    DESCRIBE_RECORD(ClipRegion)

    Vec2 centre{0};
    Vec2 size{0};

    friend bool operator==(const ClipRegion&, const ClipRegion&) = default;
};

/// Draws the widgets on its object and below it, up to the next panel. Panels with a higher sorting order lie over all
/// others, then those with a higher depth.
class Panel : public Rectangle {
    DESCRIBE(Panel, Rectangle)
public:
    int depth = 0;
    int sortingOrder = 0;
    RenderQueueMode renderQueueMode = RenderQueueMode::Automatic;
    int startingRenderQueue = 3000;
    /// A promise that its widgets keep their places in the panel.
    bool widgetsAreStatic = false;

    float GetAlpha() const override { return alpha; }
    void SetAlpha(float value) override { alpha = value; }

    Clipping GetClipping() const { return clipping; }
    void SetClipping(Clipping value);
    bool Clips() const { return clipping == Clipping::SoftClip; }
    /// The region before the offset.
    const ClipRegion& GetBaseClipRegion() const { return baseClipRegion; }
    void SetBaseClipRegion(const ClipRegion& value);
    /// Moves the region; a ScrollView keeps it in place on the screen while the panel moves.
    const Vec2& GetClipOffset() const { return clipOffset; }
    void SetClipOffset(const Vec2& value);
    /// The region with its offset. A panel without clipping has the whole screen.
    ClipRegion GetFinalClipRegion() const;
    Vec2 GetViewSize() const { return GetFinalClipRegion().size; }
    /// Moves the panel and leaves its region where it is on the screen.
    void Scroll(const Vec3& way);
    /// Called when the region has moved or changed its size.
    Delegate<void(Panel&)> onClipMove;

    Corners GetLocalCorners() const override;

    /// True if the point is visible: neither this panel nor a parent panel clips it.
    bool IsVisible(const Vec3& worldPoint) const;
    /// The same for any part of a widget.
    bool IsVisible(const Widget& widget) const;

    /// The widgets that it draws, the lowest first.
    std::vector<Widget*> GetWidgets() const;
    /// Makes the geometry of all its widgets anew.
    void Redraw();

    /// All active panels, the lowest first.
    static std::vector<Panel*> GetAll();

    void OnEnabled() override;
    void OnDisabled() override;

protected:
    void SetSides(float left, float bottom, float right, float top) override;

private:
    float alpha = 1;
    Clipping clipping = Clipping::None;
    ClipRegion baseClipRegion{{0, 0}, {300, 200}};
    Vec2 clipOffset{0};
};

}  // namespace engine
