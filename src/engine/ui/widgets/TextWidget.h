#pragma once

#include "engine/base/text/Numbers.h"
#include "engine/ui/text/SymbolText.h"
#include "engine/ui/widgets/Widget.h"

#include <algorithm>
#include <string>

namespace engine {

enum class Key : int32_t;

/// What happens to a text that is larger than its widget: it is made smaller or cut off, or the widget takes its size
/// or only its height.
ENUM(Overflow, ShrinkContent, ClampContent, ResizeFreely, ResizeHeight)

/// Copies of the text behind it: one below to the right, one in each corner, or all around.
ENUM(TextEffect, None, Shadow, Outline, Outline8)

ENUM(TextModifier, None = 0, ToUppercase = 1, ToLowercase = 2, Custom = 255)

/// Base of the widgets that show text. What was changed is laid out when a size or the wrapped text is read, and at the
/// latest in the frame's layout; so setters cost nothing, and getters are always right.
class TextWidget : public Widget {
    DESCRIBE(TextWidget, Widget)
public:
    /// UTF-8, with the markup of SymbolText.
    const std::string& GetText() const { return text; }
    void SetText(std::string value) { Change(text, std::move(value)); }
    template <Integer T>
    void SetText(T number) {
        SetText(ToText(number));
    }

    /// The font that it was given, else the one of all texts that name none.
    Font* GetFont() const;
    void SetFont(Font* value) { Change(font, Ref<Font>(value)); }
    int GetFontSize() const { return fontSize; }
    void SetFontSize(int value) { Change(fontSize, std::clamp(value, 0, 256)); }
    FontStyle GetFontStyle() const { return fontStyle; }
    void SetFontStyle(FontStyle value) { Change(fontStyle, value); }
    Alignment GetAlignment() const { return alignment; }
    void SetAlignment(Alignment value) { Change(alignment, value); }
    Overflow GetOverflow() const { return overflow; }
    void SetOverflow(Overflow value) { Change(overflow, value); }
    /// The width at which a text that resizes freely is wrapped; 0 for none.
    int GetOverflowWidth() const { return overflowWidth; }
    void SetOverflowWidth(int value) { Change(overflowWidth, value); }
    /// A text that is cut off ends in dots.
    bool HasEllipsis() const { return overflowEllipsis; }
    void SetEllipsis(bool value) { Change(overflowEllipsis, value); }
    /// 0 for as many as fit.
    int GetMaxLineCount() const { return maxLineCount; }
    virtual void SetMaxLineCount(int value);
    /// Between characters and between lines.
    const Vec2& GetSpacing() const { return spacing; }
    void SetSpacing(const Vec2& value) { Change(spacing, value); }
    /// True if markup and symbols are interpreted.
    bool SupportsEncoding() const { return encoding; }
    void SetEncoding(bool value) { Change(encoding, value); }
    SymbolStyle GetSymbolStyle() const { return symbolStyle; }
    void SetSymbolStyle(SymbolStyle value) { Change(symbolStyle, value); }
    TextModifier GetModifier() const { return modifier; }
    void SetModifier(TextModifier value) { Change(modifier, value); }
    /// For TextModifier::Custom.
    Delegate<std::string(const std::string&)> customModifier;
    /// Draws the characters of a shrunk text anew in their smaller size, and in the pixels of the screen.
    bool keepCrisp = false;

    TextEffect GetEffect() const { return effect; }
    void SetEffect(TextEffect value) { ChangeLook(effect, value); }
    const Colour& GetEffectColour() const { return effectColour; }
    void SetEffectColour(const Colour& value) { ChangeLook(effectColour, value); }
    const Vec2& GetEffectDistance() const { return effectDistance; }
    void SetEffectDistance(const Vec2& value) { ChangeLook(effectDistance, value); }
    bool HasGradient() const { return applyGradient; }
    void SetGradient(bool value) { ChangeLook(applyGradient, value); }
    const Colour& GetGradientTop() const { return gradientTop; }
    const Colour& GetGradientBottom() const { return gradientBottom; }
    void SetGradientColours(const Colour& top, const Colour& bottom);

    /// The text with its modifier applied, before it is wrapped.
    std::string GetPrintedText() const;
    /// The text as it is broken into lines.
    const std::u16string& GetProcessedText() const {
        SettleSize();
        return processedText;
    }
    /// The size of what is printed, however large the widget is.
    const Vec2& GetPrintedSize() const {
        SettleSize();
        return printedSize;
    }
    /// The font size after shrinking.
    int GetFinalFontSize() const {
        SettleSize();
        return int(RoundToEven(float(fontSize) * scale));
    }

    /// Breaks another text into lines as this widget would; true when all of it fits into the height.
    bool Wrap(const std::u16string& other, std::u16string& wrapped, int height = 1000000) const;
    /// The first position from which the rest of a single line fits.
    int CalculateOffsetToFit(const std::u16string& other) const;
    /// The position to which the key Up, Down, Home or End takes a caret: in the line above or below, or at an end of
    /// the present one. From there, the key leads to the start or end of the text.
    int GetCharacterIndex(int currentIndex, Key key) const;
    /// The text engine with this widget's settings, to measure and find characters with.
    SymbolText GetEngine() const;
    /// Moves the vertices from `start` on to their place in the widget, and gives the offset.
    Vec2 ApplyOffset(std::vector<Vec3>& vertices, int start) const;

    /// How often fonts have thrown away what was printed with them.
    static int CountFontRebuilds();

    /// Gets large enough for its text.
    void MakePixelPerfect() override;
    /// Takes the size of its text, unwrapped.
    void AssumeNaturalSize();
    /// The size that its text needs unshrunk, wrapped at a width.
    Vec2 MeasureNatural(int width = 1000000) const;

    bool IsAnchoredHorizontally() const override;
    bool IsAnchoredVertically() const override;
    Texture* GetTexture() const override;
    Material* GetMaterial() const override { return material.Get(); }
    void MarkAsChanged() override;

protected:
    void OnFill(Geometry& geometry) override;
    void OnAnchor() override;
    void OnLayout() override { SettleSize(); }
    void SettleSize() const override;
    bool IsFillOutdated() const override;

    /// For widgets with symbols of their own: SetUp changes the engine's settings, OnProcessed comes after each layout.
    virtual void SetUp(SymbolText&) const {}
    virtual void OnProcessed() {}

private:
    SymbolText MakeEngine() const;
    void Process();
    /// Wraps the text, smaller and smaller until it fits if that is wanted.
    void WrapToFit(const SymbolText& unshrunk);
    void Shrink(SymbolText& engine) const;
    void ResizeToText();
    /// The start moves to the last quads that became a shadow.
    void AddEffects(Geometry& geometry, int& start) const;

    std::string text;
    Ref<Font> font;
    Ref<Material> material;
    int fontSize = 16;
    FontStyle fontStyle = FontStyle::Normal;
    Alignment alignment = Alignment::Automatic;
    Overflow overflow = Overflow::ShrinkContent;
    int overflowWidth = 0;
    bool overflowEllipsis = false;
    int maxLineCount = 0;
    Vec2 spacing{0};
    bool encoding = true;
    SymbolStyle symbolStyle = SymbolStyle::Normal;
    TextModifier modifier = TextModifier::None;
    TextEffect effect = TextEffect::None;
    Colour effectColour = Colour::black;
    Vec2 effectDistance{1, 1};
    bool applyGradient = false;
    Colour gradientTop = Colour::white;
    Colour gradientBottom{0.7f, 0.7f, 0.7f, 1};

    bool isStale = true;
    std::u16string processedText;
    Vec2 printedSize{0};
    /// The factor by which the text was shrunk.
    float scale = 1;
    /// How often fonts had lost their characters when the text was printed.
    int fontRebuilds = 0;
};

}  // namespace engine
