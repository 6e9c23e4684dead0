/*
 * Lays out a text lazily and prints it as quads. A change only marks the layout as stale; the next
 * getter that needs it runs Process, which wraps the text, shrinks it or resizes the widget, and
 * stores the lines, their size and the scale. OnFill later prints those stored lines with an
 * engine set up in the same way, moves them into place and adds shadows. Layout and printing must
 * therefore build their engines from the same settings, which is why both go through MakeEngine
 * and Shrink.
 */
#include "engine/ui/widgets/TextWidget.h"

#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/base/text/Text.h"
#include "engine/base/text/Utf16.h"
#include "engine/stage/looks/Material.h"
#include "engine/ui/events/Input.h"
#include "engine/ui/text/FreeTypeFont.h"
#include "engine/ui/widgets/UIRoot.h"

#include <cmath>

namespace engine {

DESCRIBE_MEMBERS(TextWidget, text, font, material, fontSize, fontStyle, alignment, overflow, overflowWidth,
                 overflowEllipsis, maxLineCount, spacing, encoding, symbolStyle, modifier, keepCrisp, effect,
                 effectColour, effectDistance, applyGradient, gradientTop, gradientBottom)

namespace {

constexpr int kUnlimited = 1000000;

/// Counts how often a font began its texture anew: what was printed before shows wrong characters.
struct FontWatch {
    FontWatch() {
        DynamicFont::OnTextureRebuilt().Add([this](DynamicFont&) { ++rebuilds; });
    }
    int rebuilds = 0;
};
Global<FontWatch> fontWatch;

Alignment FromPivot(Pivot pivot) {
    // Relies on Pivot being listed row by row, each from left to right: value 5 gives 5 % 3 = 2,
    // which is Right.
    constexpr Alignment alignments[] = {Alignment::Left, Alignment::Center, Alignment::Right};
    return alignments[int(pivot) % 3];
}

/// The spacing below the last line, which the engine counts like that between lines. Only a text that gives the widget
/// its height keeps it.
float GetSpareSpacing(const SymbolText& engine, Overflow overflow) {
    const bool givesHeight = overflow == Overflow::ResizeFreely || overflow == Overflow::ResizeHeight;
    return givesHeight ? 0 : engine.spacingY * engine.fontScale;
}

Vec2 MeasureLines(const SymbolText& engine, std::u16string_view lines, Overflow overflow) {
    const Vec2 size = engine.CalculatePrintedSize(lines);
    // Without lines there is no spacing to take off, and the height would become negative.
    return lines.empty() ? size : size - Vec2(0, GetSpareSpacing(engine, overflow));
}

}  // namespace

int TextWidget::CountFontRebuilds() {
    return fontWatch->rebuilds;
}

Font* TextWidget::GetFont() const {
    return font ? font.Get() : &DefaultFont();
}

void TextWidget::SetMaxLineCount(int value) {
    // A negative count becomes 0, which sets no limit.
    Change(maxLineCount, std::max(value, 0));
}

void TextWidget::SetGradientColours(const Colour& top, const Colour& bottom) {
    ChangeLook(gradientTop, top);
    ChangeLook(gradientBottom, bottom);
}

std::string TextWidget::GetPrintedText() const {
    switch (modifier) {
        case TextModifier::None: return text;
        case TextModifier::ToUppercase: return ToUpper(text);
        case TextModifier::ToLowercase: return ToLower(text);
        // Custom without a function leaves the text as it is.
        case TextModifier::Custom: return customModifier ? customModifier(text) : text;
    }
    return text;
}

bool TextWidget::IsAnchoredHorizontally() const {
    // A width that follows from the text is reported like an anchored one, even with no anchor
    // attached.
    return Super::IsAnchoredHorizontally() || overflow == Overflow::ResizeFreely;
}

bool TextWidget::IsAnchoredVertically() const {
    return Super::IsAnchoredVertically() || overflow == Overflow::ResizeFreely || overflow == Overflow::ResizeHeight;
}

Texture* TextWidget::GetTexture() const {
    return GetFont()->GetTexture();
}

void TextWidget::MarkAsChanged() {
    Super::MarkAsChanged();
    isStale = true;
    RequestLayout();
}

void TextWidget::SettleSize() const {
    // The layout is a cache, which a const getter may fill.
    if (isStale) const_cast<TextWidget*>(this)->Process();
}

SymbolText TextWidget::MakeEngine() const {
    SymbolText engine;
    engine.SetFont(GetFont());
    // A bitmap font has one size of its own and reaches the wanted one by scaling: default size 32
    // and font size 16 give a scale of 0.5. A dynamic font is set to the wanted size and keeps
    // scale 1.
    engine.fontSize = engine.bitmapFont ? engine.bitmapFont->defaultSize : fontSize;
    engine.fontScale = float(fontSize) / float(std::max(engine.fontSize, 1));
    engine.fontStyle = fontStyle;
    engine.alignment = alignment == Alignment::Automatic ? FromPivot(GetPivot()) : alignment;
    engine.rectWidth = GetWidth();
    engine.rectHeight = GetHeight();
    const Vec4& region = GetDrawRegion();
    // The region holds fractions of the widget: from 0.25 to 0.75 of a width of 200 leaves 100 for
    // the text.
    engine.regionWidth = int(RoundToEven(float(engine.rectWidth) * (region.z - region.x)));
    engine.regionHeight = int(RoundToEven(float(engine.rectHeight) * (region.w - region.y)));
    engine.maxLines = maxLineCount;
    engine.spacingX = spacing.x;
    engine.spacingY = spacing.y;
    engine.gradient = applyGradient;
    engine.gradientTop = gradientTop;
    engine.gradientBottom = gradientBottom;
    engine.encoding = encoding;
    engine.symbolStyle = symbolStyle;
    if (const UIRoot* root = keepCrisp ? GetRoot() : nullptr) engine.pixelDensity = root->GetPixelSizeAdjustment();
    // Comes last, so that a derived widget can override any setting made above. Callers still have
    // to call Update once they have made their own changes.
    SetUp(engine);
    return engine;
}

SymbolText TextWidget::GetEngine() const {
    // Has to come first: the layout determines the scale that Shrink applies, and it may change
    // the size that MakeEngine reads.
    SettleSize();
    SymbolText engine = MakeEngine();
    Shrink(engine);
    if (const UIRoot* root = GetRoot()) engine.pixelSizeAdjustment = root->GetPixelSizeAdjustment();
    engine.Update();
    return engine;
}

void TextWidget::Shrink(SymbolText& engine) const {
    if (keepCrisp && engine.dynamicFont) {
        // A dynamic font can draw its characters at the smaller size itself, so 20 at scale 0.7
        // asks for size 14. Otherwise the characters stay the same and are only scaled.
        engine.fontSize = int(RoundToEven(float(fontSize) * scale));
    } else {
        engine.fontScale *= scale;
    }
}

void TextWidget::Process() {
    // Cleared before any work, because SettleSize starts Process whenever the flag is set: a
    // getter used during the layout, for instance in OnProcessed, would otherwise start it again
    // without end.
    isStale = false;
    scale = 1;
    processedText.clear();
    printedSize = Vec2(0);
    SymbolText engine = MakeEngine();
    if (overflow == Overflow::ResizeFreely)
        engine.rectWidth = engine.regionWidth = overflowWidth > 0 ? overflowWidth : kUnlimited;
    if (overflow == Overflow::ResizeFreely || overflow == Overflow::ResizeHeight)
        engine.rectHeight = engine.regionHeight = kUnlimited;
    // Leaves the text empty and its size zero, as reset above, and skips OnProcessed. The check of
    // the font size also keeps WrapToFit from dividing by zero.
    if (engine.regionWidth < 1 || engine.regionHeight < 0 || fontSize < 1) return;
    WrapToFit(engine);
    if (overflow == Overflow::ResizeFreely || overflow == Overflow::ResizeHeight) ResizeToText();
    OnProcessed();
}

void TextWidget::WrapToFit(const SymbolText& unshrunk) {
    const std::u16string printed = ToUtf16(GetPrintedText());
    const bool useEllipsis = overflowEllipsis && overflow == Overflow::ClampContent;
    // Tries 16, 14, 12 and so on, with scales 1, 0.875, 0.75. Each round starts from a copy of the
    // unshrunk engine, or the scales would multiply. At size 2 or less the result is kept even if
    // it does not fit; the other overflow modes stop after the first round.
    for (int size = fontSize;; size -= 2) {
        scale = float(size) / float(fontSize);
        SymbolText engine = unshrunk;
        Shrink(engine);
        engine.Update();
        // Makes up for the spacing counted below the last line. Three lines of 20 with spacing 4
        // count as 72, yet need only 68; a region of 68 is raised to 72 and holds them.
        engine.regionHeight += int(std::ceil(GetSpareSpacing(engine, overflow)));
        const bool fits = engine.WrapText(printed, processedText, true, false, useEllipsis);
        if (!fits && overflow == Overflow::ShrinkContent && size > 2) continue;
        printedSize = MeasureLines(engine, processedText, overflow);
        return;
    }
}

void TextWidget::ResizeToText() {
    const Vec4& region = GetDrawRegion();
    // A bar that is empty shows nothing of its text.
    if (region.z <= region.x || region.w <= region.y) return;
    // The text fills only the drawn part of the widget, so the whole is larger: a text 90 wide in
    // a region of 0.75 needs a width of 120.
    const Vec2 size = printedSize / Vec2(region.z - region.x, region.w - region.y);
    const int height = RaiseToEven(std::max(GetMinHeight(), int(RoundToEven(size.y))));
    const int width = RaiseToEven(std::max(GetMinWidth(), int(RoundToEven(size.x))));
    TakeSize(overflow == Overflow::ResizeFreely ? width : GetWidth(), height);
}

bool TextWidget::Wrap(const std::u16string& other, std::u16string& wrapped, int height) const {
    // This engine carries the scale of the present layout, so the other text is wrapped at the
    // shrunk size.
    SymbolText engine = GetEngine();
    engine.rectHeight = engine.regionHeight = height + int(std::ceil(GetSpareSpacing(engine, overflow)));
    return engine.WrapText(other, wrapped);
}

int TextWidget::CalculateOffsetToFit(const std::u16string& other) const {
    return GetEngine().CalculateOffsetToFit(other);
}

static Vec2 GetWay(Key key, float lineHeight) {
    // Farther than a line is expected to reach, so the nearest character is the first or last of
    // the line.
    constexpr float kFar = 10'000;
    switch (key) {
        case Key::Up: return {0, lineHeight};
        case Key::Down: return {0, -lineHeight};
        case Key::Home: return {-kFar, 0};
        case Key::End: return {kFar, 0};
        default: return Vec2(0);
    }
}

int TextWidget::GetCharacterIndex(int currentIndex, Key key) const {
    const std::u16string& printed = GetProcessedText();
    if (printed.empty()) return 0;
    const SymbolText engine = GetEngine();
    std::vector<Vec3> points;
    std::vector<int> positions;
    engine.PrintApproximateCharacterPositions(printed, points, positions);
    const auto present = std::ranges::find(positions, currentIndex);
    if (present != positions.end()) {
        const Vec2 target = Vec2(points[present - positions.begin()]) + GetWay(key, engine.finalLineHeight);
        const int index = SymbolText::GetApproximateCharacterIndex(points, positions, target);
        if (index != currentIndex) return index;
    }
    // Reached when the index has no printed position or the key found no other character, as with
    // Up in the first line.
    if (key == Key::Up || key == Key::Home) return 0;
    return key == Key::Down || key == Key::End ? int(printed.size()) : currentIndex;
}

Vec2 TextWidget::ApplyOffset(std::vector<Vec3>& vertices, int start) const {
    const Vec2 pivot = GetPivotOffset();
    // The engine has aligned the lines within the width, so x goes by the widget's width, but y by
    // the printed height. With width 100, printed height 40 and a pivot at the centre, the offset
    // is (-50, 20), which centres the text on the pivot.
    const Vec2 offset(RoundToEven(float(-GetWidth()) * pivot.x), RoundToEven(GetPrintedSize().y * (1 - pivot.y)));
    for (size_t i = start; i < vertices.size(); ++i) vertices[i] += Vec3(offset, 0);
    return offset;
}

void TextWidget::MakePixelPerfect() {
    Super::MakePixelPerfect();
    if (overflow == Overflow::ResizeFreely) return AssumeNaturalSize();
    // Only a text that resizes its height is measured with wrapping at the present width. Taking
    // the larger value below means that the widget can grow here but not shrink.
    const Vec2 natural = MeasureNatural(overflow == Overflow::ResizeHeight ? GetWidth() : kUnlimited);
    SetSize(std::max(GetWidth(), RaiseToEven(int(RoundToEven(natural.x)))),
            std::max(GetHeight(), RaiseToEven(int(RoundToEven(natural.y)))));
}

void TextWidget::AssumeNaturalSize() {
    const Vec2 natural = MeasureNatural(kUnlimited);
    SetSize(RaiseToEven(int(RoundToEven(natural.x))), RaiseToEven(int(RoundToEven(natural.y))));
}

Vec2 TextWidget::MeasureNatural(int width) const {
    // Uses MakeEngine rather than GetEngine, as that would apply the scale of the last layout.
    SymbolText engine = MakeEngine();
    engine.rectWidth = engine.regionWidth = width;
    engine.rectHeight = engine.regionHeight = kUnlimited;
    engine.Update();
    std::u16string wrapped;
    engine.WrapText(ToUtf16(GetPrintedText()), wrapped, true, false, false);
    return MeasureLines(engine, wrapped, overflow);
}

void TextWidget::OnAnchor() {
    // The anchors decide about the size now.
    const bool isHeightAnchored = bottomAnchor.target && topAnchor.target;
    const bool isWidthAnchored = leftAnchor.target && rightAnchor.target;
    // Anchors at top and bottom would compete with a height taken from the text. Resizing freely
    // gives way only when both sides are anchored too.
    if (isHeightAnchored &&
        (overflow == Overflow::ResizeHeight || (overflow == Overflow::ResizeFreely && isWidthAnchored))) {
        SetOverflow(Overflow::ShrinkContent);
    }
}

bool TextWidget::IsFillOutdated() const {
    // The count covers all dynamic fonts, so a rebuild of one also outdates texts printed with
    // another.
    return fontRebuilds != CountFontRebuilds();
}

void TextWidget::OnFill(Geometry& geometry) {
    int start = geometry.Size();
    SymbolText engine = GetEngine();
    engine.tint = GetFinalColour();
    engine.Print(processedText, geometry.vertices, &geometry.uvs, &geometry.colours);
    // Read after printing, so a rebuild during this very print does not mark the fill as outdated.
    fontRebuilds = CountFontRebuilds();
    ApplyOffset(geometry.vertices, start);
    AddEffects(geometry, start);
    onPostFill(*this, start, geometry);
}

void TextWidget::AddEffects(Geometry& geometry, int& start) const {
    const float x = effectDistance.x, y = effectDistance.y;
    // Each effect uses the first entries, so their order matters: one for the shadow, the four
    // corners for an outline, then the sides. Positive y points up.
    const Vec2 directions[] = {{x, -y}, {-x, y}, {x, y}, {-x, -y}, {-x, 0}, {x, 0}, {0, y}, {0, -y}};
    const int passes = effect == TextEffect::None      ? 0
                       : effect == TextEffect::Shadow  ? 1
                       : effect == TextEffect::Outline ? 4
                                                       : 8;
    Colour shade = effectColour;
    shade.a *= GetFinalAlpha();
    int end = geometry.Size();
    // Each pass turns the latest copy into a shadow and appends a fresh one. For 8 vertices from
    // 0, an outline ends with 40: shadows in 0 to 31, the text in 32 to 39, and start at 24.
    for (int pass = 0; pass < passes; ++pass) {
        // The present quads become the shadow; their copies, drawn later, are the text on top of it.
        if (pass > 0) start = std::exchange(end, geometry.Size());
        for (int i = start; i < end; ++i) {
            geometry.vertices.push_back(Vec3(geometry.vertices[i]));
            geometry.uvs.push_back(Vec2(geometry.uvs[i]));
            geometry.colours.push_back(Colour(geometry.colours[i]));
            geometry.vertices[i] += Vec3(directions[pass], 0);
            const float alpha = geometry.colours[i].a;
            geometry.colours[i] = {shade.r, shade.g, shade.b, alpha == 1 ? shade.a : shade.a * alpha};
        }
    }
}

}  // namespace engine
