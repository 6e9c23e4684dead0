#pragma once

#include "engine/ui/widgets/Atlas.h"
#include "engine/ui/widgets/Widget.h"

namespace engine {

/// How a picture covers its widget: stretched, stretched but for its borders, repeated, or only a part of it.
ENUM(SpriteType, Simple, Sliced, Tiled, Filled)

/// Where a filled picture grows: to the right, upwards, or clockwise from the top.
ENUM(FillDirection, Horizontal, Vertical, Radial360)

ENUM(Flip, Nothing, Horizontally, Vertically, Both)

/// Base of widgets that draw a picture of an atlas. Derived classes choose the picture.
class BasicSprite : public Widget {
    DESCRIBE(BasicSprite, Widget)
public:
    SpriteType GetType() const { return type; }
    void SetType(SpriteType value) { Change(type, value); }
    Flip GetFlip() const { return flip; }
    void SetFlip(Flip value) { Change(flip, value); }

    /// The part that is seen of a filled picture, 0 to 1.
    float GetFillAmount() const { return fillAmount; }
    void SetFillAmount(float value) { Change(fillAmount, Clamp01(value)); }
    FillDirection GetFillDirection() const { return fillDirection; }
    void SetFillDirection(FillDirection value) { Change(fillDirection, value); }
    /// Fills from the opposite side.
    bool IsFillInverted() const { return fillInverted; }
    void SetFillInverted(bool value) { Change(fillInverted, value); }

    /// The picture, or null.
    virtual const SpriteData* GetSpriteData() const = 0;
    /// The size of one of its pixels, in design units.
    virtual float GetPixelSize() const { return 1; }

    int GetMinWidth() const override;
    int GetMinHeight() const override;
    Vec4 GetDrawingDimensions() const override;
    /// Takes the picture's own size, rounded up to even numbers.
    void MakePixelPerfect() override;
    bool IsGrey() const override;

protected:
    void OnFill(Geometry& geometry) override;

private:
    /// Its padding as it appears in the widget.
    Vec4 GetDrawnPadding(const SpriteData& sprite) const;

    SpriteType type = SpriteType::Simple;
    Flip flip = Flip::Nothing;
    FillDirection fillDirection = FillDirection::Horizontal;
    float fillAmount = 1;
    bool fillInverted = false;
};

}  // namespace engine
