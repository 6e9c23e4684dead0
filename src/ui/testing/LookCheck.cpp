/*
 * Measures where the visible texts of a view are really printed, in pixels, and describes what
 * looks doubtful. The places are collected first, since each text is then judged twice: alone,
 * against its own settings and the picture behind it, and in pairs with the texts after it. Both
 * comparisons of places allow the same tolerance.
 */
#include "ui/testing/LookCheck.h"

#include "engine/base/maths/Rect.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/Utf16.h"
#include "engine/ui/controls/TextInput.h"
#include "engine/ui/widgets/Panel.h"
#include "engine/ui/widgets/Sprite.h"
#include "engine/ui/widgets/TextWidget.h"
#include "engine/ui/widgets/UIRoot.h"
#include "ui/testing/ScreenCheck.h"

#include <algorithm>
#include <limits>
#include <optional>

namespace game {

namespace {

/// In pixels. Glyphs have shadows and a little air around them.
constexpr float kTolerance = 6;

// The place encloses the printed glyphs, not the widget's box, which may be much larger than its
// text.
struct PrintedText {
    TextWidget* label;
    Rect place;
};

// Needs at least one point: without any, the extremes stay swapped and the size is negative.
template <class Points>
Rect GetPixelBounds(const Points& worldPoints) {
    Vec2 low(std::numeric_limits<float>::max()), high(std::numeric_limits<float>::lowest());
    for (const Vec3& point : worldPoints) {
        low = glm::min(low, UIRoot::ToPixels(point));
        high = glm::max(high, UIRoot::ToPixels(point));
    }
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

std::optional<Rect> FindPrintedPlace(TextWidget& label) {
    std::vector<Vec3> corners = label.GetGeometry().vertices;
    if (corners.empty()) return std::nullopt;
    for (Vec3& corner : corners) corner = label.GetSceneObject().ToWorld(corner);
    return GetPixelBounds(corners);
}

// One side is enough. If the outer edge is at 200, an inner edge at 206 still passes and one at
// 207 doesn't.
bool ReachesBeyond(const Rect& inner, const Rect& outer) {
    return glm::any(glm::lessThan(inner.Min(), outer.Min() - kTolerance) ||
                    glm::greaterThan(inner.Max(), outer.Max() + kTolerance));
}

// The shared size is negative along an axis where the two are apart. Both axes must exceed the
// tolerance, so lines that share 80 by 5 pixels don't count.
bool LieOverEachOther(const Rect& one, const Rect& other) {
    const Vec2 shared = glm::min(one.Max(), other.Max()) - glm::max(one.Min(), other.Min());
    return shared.x > kTolerance && shared.y > kTolerance;
}

/// The nearest picture that lies behind the text as its button or card.
const Widget* FindSurface(const TextWidget& label) {
    for (const SceneObject* object = label.GetSceneObject().GetParent(); object; object = object->GetParent()) {
        // A panel ends the search, even if it has a sprite itself, so pictures beyond the text's
        // own panel are never taken for its surface.
        if (object->Get<Panel>()) return nullptr;
        if (const auto* sprite = object->Get<Sprite>()) return sprite;
    }
    return nullptr;
}

bool IsCutOff(const TextWidget& label) {
    if (label.GetOverflow() != Overflow::ClampContent || label.GetSceneObject().GetInParents<TextInput>()) return false;
    std::u16string wrapped;
    const std::u16string text = ToUtf16(label.GetPrintedText());
    // Wraps the text once more within the label's height; only the success matters, not the
    // wrapped text.
    return !label.Wrap(text, wrapped, label.GetHeight());
}

// Tells only the first doubt that applies, and an empty text if there is none. A font of size 40
// may shrink to 30, but 29 is told.
std::string FindDoubt(const PrintedText& text) {
    constexpr float kLeastScale = 0.75f;
    const TextWidget& label = *text.label;
    if (IsCutOff(label)) return "is cut off";
    if (float(label.GetFinalFontSize()) < kLeastScale * float(label.GetFontSize()))
        return Format("is shrunk from {0} to {1}", label.GetFontSize(), label.GetFinalFontSize());
    const Widget* surface = FindSurface(label);
    if (surface && ReachesBeyond(text.place, GetPixelBounds(surface->GetWorldCorners())))
        return "reaches beyond " + surface->GetName();
    return "";
}

}  // namespace

std::vector<std::string> FindDoubtfulLooks(const SceneObject& view) {
    std::vector<PrintedText> texts;
    for (TextWidget* label : view.GetAllBelow<TextWidget>()) {
        if (label->GetText().empty() || !label->IsVisible()) continue;
        if (const auto place = FindPrintedPlace(*label)) texts.push_back({label, *place});
    }
    const auto describe = [&](const PrintedText& text) {
        return Format("{0} (\"{1}\")", GetPathInView(view, text.label->GetSceneObject()), text.label->GetText());
    };
    std::vector<std::string> doubts;
    for (size_t i = 0; i < texts.size(); ++i) {
        const std::string doubt = FindDoubt(texts[i]);
        if (!doubt.empty()) doubts.push_back(describe(texts[i]) + " " + doubt);
        // Starting after i meets each pair once and never compares a text with itself. Texts of
        // different panels are left out, as one panel may cover another.
        for (size_t j = i + 1; j < texts.size(); ++j) {
            const bool shareAPanel = texts[i].label->GetPanel() == texts[j].label->GetPanel();
            if (shareAPanel && LieOverEachOther(texts[i].place, texts[j].place))
                doubts.push_back(describe(texts[i]) + " lies over " + describe(texts[j]));
        }
    }
    return doubts;
}

}  // namespace game
