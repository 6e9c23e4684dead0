#include "engine/assets/Scaffold.h"
#include "engine/stage/contacts/Collider.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/DragItem.h"
#include "engine/ui/controls/DragScrollView.h"
#include "engine/ui/controls/PopupList.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/controls/TextInput.h"
#include "engine/ui/controls/Toggle.h"
#include "engine/ui/events/KeyNavigation.h"
#include "engine/ui/events/PanelCollider.h"
#include "engine/ui/motion/PlayTween.h"
#include "engine/ui/motion/Tween.h"
#include "engine/ui/placement/Grid.h"
#include "engine/ui/placement/TableLayout.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/Sprite.h"
#include "engine/ui/widgets/WidgetBounds.h"

#include <algorithm>

namespace engine {

// These get what they refer to from code or a template, and their methods aren't for people: no parts, no buttons.
static const ScaffoldRule rectangles([](Rectangle&, std::string_view) {});
static const ScaffoldRule tweens([](Tween&, std::string_view) {});
static const ScaffoldRule tweenPlayers([](PlayTween&, std::string_view) {});
static const ScaffoldRule dragRelays([](DragScrollView&, std::string_view) {});
static const ScaffoldRule dropContainers([](DropContainer&, std::string_view) {});
static const ScaffoldRule keyNavigation([](KeyNavigation&, std::string_view) {});
static const ScaffoldRule texts([](TextWidget& widget, std::string_view label) {
    widget.SetText(std::string(label));
    // Room for what the screen will write there.
    widget.SetWidth(150);
    widget.SetOverflow(Overflow::ResizeHeight);
    widget.SetPivot(Pivot::TopLeft);
});
// Without a name, nothing would show where the picture is.
static const ScaffoldRule sprites([](Sprite& sprite, std::string_view label) {
    sprite.SetSpriteName(std::string(label));
    sprite.SetSize(40, 40);
});

namespace {

/// Gives a control a body that the finger can touch.
Sprite& AddBody(Component& control, int width, int height) {
    SceneObject& object = control.GetSceneObject();
    auto& body = object.GetOrAdd<Sprite>();
    body.SetSpriteName(std::string(control.GetClass().name));
    body.SetSize(width, height);
    object.GetOrAdd<BoxCollider>();
    body.ResizeCollider();
    return body;
}

/// Writes a text into a control of this size.
Label& AddText(Component& control, std::string_view text, int width, int height) {
    auto& label = SceneObject::Create("Label", &control.GetSceneObject()).Add<Label>();
    label.SetText(std::string(text));
    label.SetSize(width - 20, height);
    label.SetDepth(1);
    return label;
}

constexpr int kControlHeight = 44;

void AddLabelledBody(Component& control, std::string_view text) {
    const int width = 50 + 9 * int(text.size());
    AddBody(control, width, kControlHeight);
    AddText(control, text, width, kControlHeight);
    // In a list, a finger on it scrolls.
    control.GetSceneObject().GetOrAdd<DragScrollView>();
}

const ScaffoldRule buttons([](Button& button, std::string_view text) { AddLabelledBody(button, text); });
const ScaffoldRule popupLists([](PopupList& list, std::string_view text) { AddLabelledBody(list, text); });

const ScaffoldRule toggles([](Toggle& toggle, std::string_view text) {
    const int width = 90 + 9 * int(text.size());
    AddBody(toggle, width, kControlHeight);
    AddText(toggle, text, width - 60, kControlHeight);
    auto& mark = SceneObject::Create("Mark", &toggle.GetSceneObject()).Add<Sprite>();
    mark.SetSpriteName("on");
    mark.SetSize(30, 30);
    mark.SetDepth(1);
    mark.GetSceneObject().SetLocalPosition({20 - width / 2, 0, 0});
    toggle.activeMark = &mark;
});

const ScaffoldRule scrollViews([](ScrollView& view, std::string_view) {
    constexpr Vec2 kSize(640, 320);
    view.GetPanel().SetClipping(Clipping::SoftClip);
    view.GetPanel().SetBaseClipRegion({{kSize.x / 2, -kSize.y / 2}, kSize});
    view.GetSceneObject().Add<PanelCollider>();
    view.GetSceneObject().Add<DragScrollView>();
});

/// A list beside a scroll view is what that one scrolls.
void JoinScrollView(SceneObject& list) {
    if (!list.GetParent()) return;
    for (SceneObject* part : list.GetParent()->GetChildren()) {
        if (part->Get<ScrollView>()) return list.SetParent(part, false);
    }
}

const ScaffoldRule tables([](TableLayout& table, std::string_view) { JoinScrollView(table.GetSceneObject()); });

const ScaffoldRule grids([](Grid& grid, std::string_view) {
    grid.arrangement = Arrangement::Vertical;
    grid.cellWidth = 640;
    grid.cellHeight = 60;
    JoinScrollView(grid.GetSceneObject());
});

const ScaffoldRule bars([](ProgressBar& bar, std::string_view) { AddBody(bar, 220, 24).SetType(SpriteType::Filled); });

const ScaffoldRule inputs([](TextInput& input, std::string_view text) {
    constexpr int kWidth = 300;
    AddBody(input, kWidth, kControlHeight);
    Label& label = AddText(input, text, kWidth, kControlHeight);
    label.SetMaxLineCount(1);
    label.SetAlignment(Alignment::Left);
    label.SetOverflow(Overflow::ClampContent);
    input.label = &label;
});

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
    const ObjectList children = object.GetChildren();
    for (const SceneObject* own : std::span(children).first(children.size() - partCount)) {
        add(GetWidgetBounds(*own, object, Search::All));
    }
    return start;
}

constexpr float kLineWidth = 680;

/// What a part takes of the page: of a panel that clips, only what is seen. A list that is still empty gets a line.
Bounds GetPartBounds(const SceneObject& part, const SceneObject& page) {
    constexpr float kListHeight = 160;
    const Vec3& place = part.GetLocalPosition();
    if (part.Get<ChildLayout>() && part.GetChildren().empty())
        return Bounds::FromMinMax(place - Vec3(0, kListHeight, 0), place + Vec3(kLineWidth, 0, 0));
    const auto* panel = part.Get<Panel>();
    return panel && panel->Clips() ? GetRectangleBounds(*panel, page) : GetWidgetBounds(part, page, Search::All);
}

/// A whole page stands about the point at which it is shown, and a long one gets smaller until all of it is seen.
void FitToScreen(SceneObject& page) {
    constexpr float kHeight = 1240;
    const Bounds bounds = GetWidgetBounds(page, Search::All);
    const float scale = std::min(1.0f, kHeight / std::max(bounds.Size().y, 1.0f));
    for (SceneObject* child : page.GetChildren()) {
        child->SetLocalPosition((child->GetLocalPosition() - bounds.centre) * scale);
        child->SetLocalScale(child->GetLocalScale() * scale);
    }
}

/// Sets the parts below the object's label from left to right, and on a new line where one is full.
void LayOut(SceneObject& object, std::span<SceneObject* const> parts) {
    constexpr float kGap = 10;
    const Vec2 start = GetStart(object, parts.size());
    Vec2 place = start;
    float lineHeight = 0;
    for (SceneObject* part : parts) {
        const Bounds bounds = GetPartBounds(*part, object);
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
    if (!object.GetParent()) FitToScreen(object);
}

}  // namespace

[[maybe_unused]] static const bool isReady =
    SetScaffoldParts({.button = Button::StaticClass, .clicked = "onClick", .addLabel = AddLabel, .layOut = LayOut});

}  // namespace engine
