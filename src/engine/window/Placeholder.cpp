#include "engine/window/Placeholder.h"

#include "engine/base/text/Numbers.h"
#include "engine/base/text/Utf16.h"
#include "engine/stage/contacts/Collider.h"
#include "engine/ui/controls/TextInput.h"
#include "engine/ui/text/FreeTypeFont.h"
#include "engine/ui/text/SymbolText.h"
#include "engine/ui/widgets/Sprite.h"
#include "engine/ui/widgets/TextWidget.h"
#include "engine/ui/widgets/UIRoot.h"
#include "engine/window/Painter.h"

#include <array>

namespace engine {

namespace {

constexpr Colour kBox{0.45f, 0.5f, 0.6f, 0.16f};
constexpr Colour kButton{0.25f, 0.5f, 0.85f, 0.55f};
constexpr Colour kField{0, 0, 0, 0.5f};
constexpr Colour kFilled{0.35f, 0.7f, 0.5f, 0.6f};
constexpr Colour kEdge{0.65f, 0.7f, 0.8f, 0.5f};
constexpr Colour kCaption{0.75f, 0.8f, 0.9f, 0.8f};
/// In design units, but never too small to be read.
constexpr float kCaptionSize = 12;
constexpr float kSmallestCaption = 8;

Rect GetBox(Widget& widget) {
    const Vec4 sides = widget.GetDrawingDimensions();
    const Vec2 low = UIRoot::ToPixels(widget.GetSceneObject().ToWorld({sides.x, sides.y, 0}));
    const Vec2 high = UIRoot::ToPixels(widget.GetSceneObject().ToWorld({sides.z, sides.w, 0}));
    // Sides on whole pixels keep the one pixel wide edges sharp. Two opposite corners describe the
    // box, which holds only for widgets that aren't rotated.
    return {std::round(low.x), std::round(low.y), std::round(high.x - low.x), std::round(high.y - low.y)};
}

void DrawEdge(Painter& painter, const Rect& box, const Colour& colour) {
    painter.FillRect({box.x, box.y, box.width, 1}, colour);
    painter.FillRect({box.x, box.Max().y - 1, box.width, 1}, colour);
    // The upright strips leave out the first and last row, so the translucent colour isn't laid
    // twice on the corners.
    painter.FillRect({box.x, box.y + 1, 1, box.height - 2}, colour);
    painter.FillRect({box.Max().x - 1, box.y + 1, 1, box.height - 2}, colour);
}

/// Writes as much of a name as fits into the box.
void DrawCaption(Painter& painter, const std::string& name, const Rect& box, float pixelSize, const Colour& colour) {
    SymbolText text;
    text.SetFont(&DefaultFont());
    // With 2 design units to a pixel, 12 units would be 6 pixels, so 8 is taken; with 1 it stays
    // 12.
    text.fontSize = int(std::max(kCaptionSize / pixelSize, kSmallestCaption));
    text.tint = colour;
    // Together with the shift of 3 pixels below, this leaves one pixel free on the right.
    text.regionWidth = int(box.width) - 4;
    text.regionHeight = int(box.height);
    text.Update();
    std::u16string line;
    text.WrapText(ToUtf16(name), line, false, false, true);

    std::vector<Vec3> verts;
    std::vector<Vec2> uvs;
    std::vector<Colour> colours;
    text.Print(line, verts, &uvs, &colours);
    std::vector<Vec2> corners;
    // The printed places are moved to the box's top left corner, 3 pixels in.
    for (const Vec3& vertex : verts) corners.push_back(Vec2(vertex) + Vec2(box.x + 3, box.Max().y));
    painter.DrawQuads(corners, colours, uvs, DefaultFont().GetTexture());
}

Colour BodyColour(const SceneObject& object) {
    // Asked first, so a text input that also has a collider is shown as a field and not as a
    // button.
    if (object.Get<TextInput>()) return kField;
    return object.Get<Collider>() ? kButton : kBox;
}

Colour WithAlpha(const Colour& colour, float alpha) {
    return {colour.r, colour.g, colour.b, colour.a * alpha};
}

}  // namespace

void DrawPlaceholder(Painter& painter, Widget& widget) {
    const SceneObject& object = widget.GetSceneObject();
    const float alpha = widget.GetFinalAlpha();
    const Rect box = GetBox(widget);
    const auto* sprite = dynamic_cast<const Sprite*>(&widget);
    std::string caption = sprite ? sprite->GetSpriteName() : object.GetName();

    painter.FillRect(box, WithAlpha(BodyColour(object), alpha));
    if (sprite && sprite->GetType() == SpriteType::Filled) {
        const float value = sprite->GetFillAmount();
        // The amount is always shown from the left, whatever way the sprite itself fills: 0.375 of
        // a box 80 wide covers 30 pixels, and the caption gets 38 %, as 37.5 goes to the even
        // number.
        painter.FillRect({box.x, box.y, box.width * value, box.height}, WithAlpha(kFilled, alpha));
        caption += " " + ToText(int(RoundToEven(value * 100))) + " %";
    }
    DrawEdge(painter, box, WithAlpha(kEdge, alpha));
    // What shows a text of its own needs no name.
    if (object.GetBelow<TextWidget>()) return;
    const UIRoot* root = widget.GetRoot();
    // Without a root above, one design unit counts as one pixel.
    DrawCaption(painter, caption, box, root ? root->GetPixelSizeAdjustment() : 1, WithAlpha(kCaption, alpha));
}

}  // namespace engine
