#pragma once

#include "engine/base/Delegate.h"
#include "engine/base/Enum.h"
#include "engine/base/maths/Colour.h"
#include "engine/ui/widgets/Geometry.h"
#include "engine/ui/widgets/Rectangle.h"

#include <type_traits>
#include <utility>

namespace engine {

class Material;
class Panel;
class Texture;
class UIRoot;

/// The point of a widget that lies at its object's position and stays there when the size changes.
ENUM(Pivot, TopLeft, Top, TopRight, Left, Center, Right, BottomLeft, Bottom, BottomRight)
/// The pivot's position, from (0, 0) at the bottom left corner to (1, 1).
Vec2 GetPivotOffset(Pivot pivot);

/// Which length follows the other one by the aspect ratio.
ENUM(KeepAspect, Free, BasedOnWidth, BasedOnHeight)

/// A rectangle on the screen, drawn by the nearest panel above it. This class itself draws nothing and only takes up
/// room; derived ones show pictures and texts.
class Widget : public Rectangle {
    DESCRIBE(Widget, Rectangle)
public:
    int GetWidth() const {
        SettleSize();
        return width;
    }
    int GetHeight() const {
        SettleSize();
        return height;
    }
    Vec2 GetSize() const { return {GetWidth(), GetHeight()}; }
    void SetWidth(int value) { SetSize(value, height); }
    void SetHeight(int value) { SetSize(width, value); }
    /// Lengths below the minimum are raised to it.
    void SetSize(int newWidth, int newHeight);
    virtual int GetMinWidth() const { return 0; }
    virtual int GetMinHeight() const { return 0; }

    /// Sets the place as well: x and y are the bottom left corner in the parent's space.
    void SetRect(float x, float y, float newWidth, float newHeight);

    Pivot GetPivot() const { return pivot; }
    /// The rectangle moves about the object's position.
    void SetPivot(Pivot value);
    Vec2 GetPivotOffset() const { return engine::GetPivotOffset(pivot); }

    const Colour& GetColour() const { return colour; }
    void SetColour(const Colour& value) { ChangeLook(colour, value); }
    float GetAlpha() const override { return colour.a; }
    void SetAlpha(float value) override { SetColour({colour.r, colour.g, colour.b, value}); }

    /// Within a panel, higher ones are drawn over lower ones and take the finger from them.
    int GetDepth() const { return depth; }
    void SetDepth(int value) { depth = value; }

    /// The part that is drawn, as (left, bottom, right, top) from 0 to 1.
    const Vec4& GetDrawRegion() const { return drawRegion; }
    void SetDrawRegion(const Vec4& value) { Change(drawRegion, value); }
    /// The sides of that part in the object's space, as (left, bottom, right, top).
    virtual Vec4 GetDrawingDimensions() const;

    Corners GetLocalCorners() const override;
    Vec3 GetLocalCentre() const;

    KeepAspect keepAspect = KeepAspect::Free;
    /// Width by height.
    float aspectRatio = 1;

    /// The object's BoxCollider always covers the widget.
    bool autoResizeBoxCollider = false;
    /// Makes the object's BoxCollider cover the widget; nothing without one.
    void ResizeCollider();

    /// Whole numbers for its place, no scaling, and the natural size of what it shows.
    virtual void MakePixelPerfect();

    /// True if any of it can be seen: it is active, not clear, and a panel draws it without cutting it off.
    bool IsVisible() const;

    /// The panel that draws it, and the root above; null when there is none.
    Panel* GetPanel() const;
    UIRoot* GetRoot() const;

    /// Called whenever the size has changed.
    Delegate<void()> onChange;
    /// Called when the geometry was made anew, and may edit it from the given vertex on.
    Delegate<void(Widget&, int, Geometry&)> onPostFill;

    /// To be called when anything changed that is drawn: the geometry is made anew before the next picture.
    virtual void MarkAsChanged() { Refill(); }

    /// What to draw, in the object's space. Only rebuilt by this call, if something has changed.
    const Geometry& GetGeometry();

    /// The picture that the geometry is cut from; null for none.
    virtual Texture* GetTexture() const { return nullptr; }
    virtual Material* GetMaterial() const { return nullptr; }
    /// True if the picture is drawn without its colours. Pictures are when their own colour is (1, 0, 1).
    virtual bool IsGrey() const { return false; }

    void OnEnabled() override;

protected:
    /// Adds the widget's quads, in its colour with the final alpha. An override calls onPostFill at its end.
    virtual void OnFill(Geometry&) {}
    /// True if something else than a change of this widget has spoiled the geometry.
    virtual bool IsFillOutdated() const { return false; }
    /// Called before a size is read, so that a text that has changed is measured first.
    virtual void SettleSize() const {}
    /// Takes the size of what it shows, which has been laid out for it already.
    void TakeSize(int newWidth, int newHeight);
    static int RaiseToEven(int length) { return length + length % 2; }

    /// Stores a setting and, when it is another one, marks the widget as changed.
    template <class T>
    void Change(T& setting, std::type_identity_t<T> value) {
        if (setting == value) return;
        setting = std::move(value);
        MarkAsChanged();
    }
    /// The same for settings that don't count for the layout.
    template <class T>
    void ChangeLook(T& setting, const std::type_identity_t<T>& value) {
        if (setting == value) return;
        setting = value;
        Refill();
    }
    void Refill() { isFilled = false; }
    static bool IsGreyLook(const Colour& colour) { return colour.r == 1 && colour.g == 0 && colour.b == 1; }
    /// What the picture is multiplied with: the widget's colour, or white for a grey one, with the final alpha.
    Colour GetFinalColour() const;

    void SetSides(float left, float bottom, float right, float top) override;

private:
    int width = 100;
    int height = 100;
    int depth = 0;
    Pivot pivot = Pivot::Center;
    Colour colour = Colour::white;
    Vec4 drawRegion{0, 0, 1, 1};

    Geometry geometry;
    float filledAlpha = 1;
    bool isFilled = false;
};

}  // namespace engine
