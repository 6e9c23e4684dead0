#include "engine/assets/Scaffold.h"
#include "engine/ui/Label.h"
#include "engine/ui/Tween.h"
#include "engine/ui/WidgetBounds.h"

#include <algorithm>

namespace engine {

// Anchors are set by whoever places a widget, and tweens are started by code: neither needs parts or buttons.
static const ScaffoldRule rectangles([](Rectangle&, std::string_view) {});
static const ScaffoldRule tweens([](Tween&, std::string_view) {});
static const ScaffoldRule texts([](TextWidget& widget, std::string_view label) {
    widget.SetText(std::string(label));
    widget.SetOverflow(Overflow::ResizeFreely);
});

namespace {

void AddLabel(SceneObject& object, std::string_view text) {
    auto& label = SceneObject::Create("Label", &object).Add<Label>();
    label.SetText(std::string(text));
    label.SetOverflow(Overflow::ResizeFreely);
    label.SetPivot(Pivot::TopLeft);
    label.SetColour(Colour::grey);
}

/// Where an object's own widgets end: the bottom left corner of what isn't a part.
Vec2 GetStart(const SceneObject& object, size_t partCount) {
    Vec2 start(0);
    const auto add = [&](const Bounds& bounds) { start = glm::min(start, Vec2(bounds.Min())); };
    if (auto* widget = object.Get<Widget>()) add(GetRectangleBounds(*widget, object));
    for (const SceneObject* own : object.GetChildren().first(object.GetChildren().size() - partCount)) {
        add(GetWidgetBounds(*own, object, Search::All));
    }
    return start;
}

/// Sets the parts below the object's label from left to right, and on a new line where one is full.
void LayOut(SceneObject& object, std::span<SceneObject* const> parts) {
    constexpr float kLineWidth = 680;
    constexpr float kGap = 10;
    const Vec2 start = GetStart(object, parts.size());
    Vec2 place = start;
    float lineHeight = 0;
    for (SceneObject* part : parts) {
        const Bounds bounds = GetWidgetBounds(*part, object, Search::All);
        const Vec3 size = bounds.Size();
        if (place.x > start.x && place.x + size.x > start.x + kLineWidth) {
            place = {start.x, place.y - lineHeight - kGap};
            lineHeight = 0;
        }
        const Vec3 corner(bounds.Min().x, bounds.Max().y, 0);
        part->SetLocalPosition(part->GetLocalPosition() + Vec3(place, 0) - corner);
        place.x += size.x + kGap;
        lineHeight = std::max(lineHeight, size.y);
    }
    // A whole screen stands about the point at which it is shown.
    if (object.GetParent()) return;
    const Vec3 centre = GetWidgetBounds(object, Search::All).centre;
    for (SceneObject* child : object.GetChildren()) child->SetLocalPosition(child->GetLocalPosition() - centre);
}

}  // namespace

[[maybe_unused]] static const bool isReady = SetScaffoldParts({.addLabel = AddLabel, .layOut = LayOut});

}  // namespace engine
