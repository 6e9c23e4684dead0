/*
 * Walks the scene's objects for the user interface tests: it finds shown views and the controls in
 * them, and words what is wrong with them as sentences. Views and controls are looked for in
 * GetShownTree, so whatever lies below a hidden or folded part is left out for both. FindFaults
 * asks FindTextFault about the labels and FindControlFault about the controls, and an empty string
 * from either means that nothing is wrong. Whether a finger reaches a control is decided by
 * FindHit at the centre of its collider. The code keeps no state, so each result holds only for
 * the frame in which it was asked.
 */
#include "ui/testing/ScreenCheck.h"

#include "engine/assets/Resources.h"
#include "engine/base/text/Format.h"
#include "engine/layout/LayoutBox.h"
#include "engine/stage/contacts/Collider.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/controls/TextInput.h"
#include "engine/ui/controls/Toggle.h"
#include "engine/ui/events/EventListener.h"
#include "engine/ui/events/EventTrigger.h"
#include "engine/ui/events/HitTest.h"
#include "engine/ui/motion/Motion.h"
#include "engine/ui/widgets/Panel.h"
#include "engine/ui/widgets/TextWidget.h"
#include "engine/ui/widgets/UIRoot.h"
#include "shell/hierarchy/HierarchyHelper.h"
#include "ui/framework/lists/DynamicScroll.h"
#include "ui/framework/menus/MenuCreator.h"

#include <algorithm>
#include <cctype>

namespace game {

namespace {

/// A folded part, such as the main screen's function bar, is active but has no height.
bool IsFolded(const SceneObject& object) {
    // Only a scale of exactly 0 counts, so a part that is still unfolding is already shown.
    return object.GetLocalScale().y == 0;
}

// Lists parents before their children and leaves out `root` itself, which isn't checked either. A
// child that is skipped takes everything below it along.
std::vector<SceneObject*> GetShownTree(const SceneObject& root) {
    std::vector<SceneObject*> all;
    for (SceneObject* child : root.GetChildren()) {
        if (!child->IsActive() || IsFolded(*child)) continue;
        all.push_back(child);
        for (SceneObject* below : GetShownTree(*child)) all.push_back(below);
    }
    return all;
}

// The name may be that of the object, of its clone or of a component's class: "MailBoxView" also
// finds "MailBoxView(Clone)". An object with a MenuCreator is never the view, even if its name
// fits.
bool IsView(const SceneObject& object, const std::string& name) {
    if (object.Get<MenuCreator>() || object.IsDoomed()) return false;
    if (const auto* screen = object.Get<UIController>(); screen && !screen->Visibility()) return false;
    const auto hasClass = [&](const auto& component) { return component->GetClass().name == name; };
    return object.GetName() == name || object.GetName() == name + "(Clone)" ||
           std::ranges::any_of(object.GetComponents(), hasClass);
}

// An object without a widget has no alpha to check and may still be a control. True guarantees a
// BoxCollider, which FindControlFault and FindReachableControls use without asking again.
bool IsControl(const SceneObject& object) {
    const auto* collider = object.Get<BoxCollider>();
    const auto* widget = object.Get<Widget>();
    if (!collider || !collider->IsEnabled() || (widget && widget->GetFinalAlpha() <= 0)) return false;
    return object.Get<Button>() || object.Get<Toggle>() || object.Get<TextInput>() || object.Get<Slider>() ||
           object.Get<EventListener>() || object.Get<EventTrigger>();
}

/// Backdrops and veils are there to cover what lies below them.
bool CoversScreen(const SceneObject& object) {
    // Both sides must be long enough: a bar of 720 by 200 is no cover. Neither the place nor the
    // scale of the object is considered.
    const auto* collider = object.Get<BoxCollider>();
    return collider && collider->size.x >= 720 && collider->size.y >= 1280;
}

// True guarantees that GetInParents finds a Panel, so callers may use it without a check for null.
bool IsScrolled(const SceneObject& object) {
    const auto* panel = object.GetInParents<Panel>();
    return panel && panel->Clips();
}

/// A part that slides in or out may be half off the screen for a moment.
bool IsSliding(const SceneObject& object) {
    if (IsMoving(object)) return true;
    // A parent that moves carries this object along, so the search goes on up to the top of the
    // scene.
    return object.GetParent() && IsSliding(*object.GetParent());
}

// One corner is enough. On a screen 720 pixels wide, a corner at 722 still passes and one at 723
// is off.
bool IsOffScreen(const Widget& widget) {
    constexpr float kTolerance = 2;
    const Vec2 screen(GetInput().GetScreenWidth(), GetInput().GetScreenHeight());
    return std::ranges::any_of(widget.GetWorldCorners(), [&](const Vec3& corner) {
        const Vec2 pixels = UIRoot::ToPixels(corner);
        return glm::any(glm::lessThan(pixels, Vec2(-kTolerance)) || glm::greaterThan(pixels, screen + kTolerance));
    });
}

/// Scaffolds write the name of a member on its part. "OK" on a button of that name is a word, though.
bool IsFieldName(const TextWidget& label) {
    const std::string& text = label.GetText();
    const auto isLower = [](unsigned char letter) { return std::islower(letter); };
    // Reads the first letter, so it must run after the check for lower case letters, which already
    // returns for an empty text. "Title" is word-like and passes as a word, while "titleLabel" and
    // "title" go on to be compared with the names.
    const auto isWordLike = [&] { return !isLower(text[0]) && std::all_of(text.begin() + 1, text.end(), isLower); };
    if (std::ranges::none_of(text, isLower) || isWordLike()) return false;
    const SceneObject& object = label.GetSceneObject();
    return text == object.GetName() || text == object.GetParent()->GetName();
}

// Gives only the first fault that applies, so a label that shows an id isn't also reported for its
// size or place.
std::string FindTextFault(const TextWidget& label) {
    constexpr int kSmallestFont = 15;
    const std::string& text = label.GetText();
    if (text.find("MS_") != text.npos || text.find("ID_") != text.npos) return "shows an id in place of its text";
    if (text.find("{0}") != text.npos) return "has a place that wasn't filled";
    if (IsFieldName(label)) return "shows the name of a field";
    // The label's own font size lowers the limit: a label set to 12 is reported only below 12, but
    // one set to 24 is reported at 14.
    if (label.GetFinalFontSize() < std::min(kSmallestFont, label.GetFontSize()))
        return "was shrunk too much to be read: give it room, or make it a paragraph";
    const bool mayBeOff = IsScrolled(label.GetSceneObject()) || IsSliding(label.GetSceneObject());
    return !mayBeOff && IsOffScreen(label) ? "lies off the screen" : "";
}

// The label must be the second of exactly two widgets. With a third, such as an icon, the button
// may say what it does without a text.
bool IsBlankButton(const SceneObject& control) {
    const auto widgets = control.GetAllBelow<Widget>();
    const auto* label = widgets.size() == 2 ? dynamic_cast<TextWidget*>(widgets[1]) : nullptr;
    return control.Get<Button>() && label && label->GetName() == "Label" && label->GetText().empty();
}

/// Any other component beside the button might hear its clicks.
bool IsDeadButton(const SceneObject& control) {
    const auto* button = control.Get<Button>();
    if (!button || !button->IsClickable() || button->onClick) return false;
    return std::ranges::all_of(control.GetComponents(), [&](const auto& component) {
        // Compares addresses, so the component must be the very one that Get returns. If the
        // control lacks a widget or a layout box, that null matches no component.
        const Component* part = &*component;
        return part == button || part == control.Get<Widget>() || part == control.Get<BoxCollider>() ||
               part == control.Get<LayoutBox>();
    });
}

// Expects a control from FindControls, because it uses the collider unchecked. The order matters:
// backdrops leave first, and the place is tested before the hit, so that a control off the screen
// is reported as such and not as unreachable.
std::string FindControlFault(const SceneObject& view, const SceneObject& control) {
    if (CoversScreen(control)) return "";
    if (IsBlankButton(control)) return "is a button without a text";
    if (IsDeadButton(control)) return "is a button that calls nothing";
    const Vec3 centre = control.ToWorld(control.Get<BoxCollider>()->centre);
    if (IsScrolled(control)) {
        // Scrolling can still bring a clipped control into sight, so it is no fault that a finger
        // misses it now.
        if (!control.GetInParents<Panel>()->IsVisible(centre)) return "";
    } else if (const auto* widget = control.Get<Widget>(); widget && IsOffScreen(*widget)) {
        return "lies off the screen";
    }
    const Hit hit = FindHit(UIRoot::ToPixels(centre), ControlScheme::Touch);
    if (!hit.object) return "can't be reached by a finger";
    // A hit on a part of the control counts as a hit on the control.
    if (hit.object == &control || hit.object->IsBelow(control) || CoversScreen(*hit.object)) return "";
    // What another screen or a box of this one covers is covered on purpose.
    const bool isOnPurpose =
        !hit.object->IsBelow(view) || hit.object->GetInParents<Panel>() != control.GetInParents<Panel>();
    // A cover that scrolls isn't excused yet, even on another panel. The order of the panels and
    // the box around the list decide about it below.
    if (isOnPurpose && !IsScrolled(*hit.object)) return "";
    // Both scroll, and the one above was lifted there: a box with a list over a map.
    if (isOnPurpose && IsScrolled(control) &&
        hit.object->GetInParents<Panel>()->sortingOrder > control.GetInParents<Panel>()->sortingOrder)
        return "";
    // The same goes for what the list of such a box covers.
    const auto* list = hit.object->GetInParents<ScrollView>();
    // Starts at the parent of the list, so that a panel on the list itself isn't taken for the box
    // around it.
    const Panel* box = list ? list->GetSceneObject().GetParent()->GetInParents<Panel>() : nullptr;
    if (box && !control.IsBelow(box->GetSceneObject())) return "";
    // A cover outside the view has no path in it, so it is not reported. Two buttons on one panel
    // of the view do end here, as "lies under Above".
    return hit.object->IsBelow(view) ? "lies under " + GetPathInView(view, *hit.object) : "";
}

}  // namespace

// The first match wins, and a parent comes before its children, so the outermost of nested matches
// is returned.
SceneObject* FindShownView(const std::string& name) {
    for (const UIRoot* root : UIRoot::GetAll()) {
        for (SceneObject* object : GetShownTree(root->GetSceneObject())) {
            if (IsView(*object, name)) return object;
        }
    }
    return nullptr;
}

std::vector<SceneObject*> FindControls(const SceneObject& view) {
    constexpr int kCellsOfAList = 2;
    std::vector<SceneObject*> controls = GetShownTree(view);
    std::erase_if(controls, [](const SceneObject* object) {
        // Cells 0 and 1 stay and later ones go, together with all controls inside them:
        // "letters/1/Open" is kept, "letters/2/Open" isn't. A control outside a cell is not
        // affected.
        const auto* cell = object->GetInParents<DynamicCell>();
        return !IsControl(*object) || (cell && cell->DataIndex >= kCellsOfAList);
    });
    return controls;
}

std::vector<ReachableControl> FindReachableControls() {
    std::vector<ReachableControl> controls;
    for (const UIRoot* root : UIRoot::GetAll()) {
        for (const SceneObject* object : FindControls(root->GetSceneObject())) {
            const Vec2 place = UIRoot::ToPixels(object->ToWorld(object->Get<BoxCollider>()->centre));
            // Stricter than FindControlFault: the hit must be the control itself, not a part of
            // it.
            if (FindHit(place, ControlScheme::Touch).object != object) continue;
            controls.push_back({GetTransformPath(*object), place, object->Get<TextInput>() != nullptr});
        }
    }
    return controls;
}

std::string GetPathInView(const SceneObject& view, const SceneObject& object) {
    std::string path = object.GetName();
    for (const SceneObject* above = object.GetParent(); above && above != &view; above = above->GetParent()) {
        // Names that begin with a bracket are left out of the path, but only above the object; its
        // own name stays. An object "Open" in "letters/(grid)/0" becomes "letters/0/Open".
        if (!above->GetName().starts_with('(')) path = above->GetName() + "/" + path;
    }
    return path;
}

// Reports the faults of all labels before those of the controls, with at most one for each. Tests
// compare the list in this order.
std::vector<std::string> FindFaults(const SceneObject& view) {
    std::vector<std::string> faults;
    for (const TextWidget* label : view.GetAllBelow<TextWidget>()) {
        // The labels don't come from GetShownTree, so those that can't be seen are dropped here.
        if (label->GetText().empty() || !label->IsVisible()) continue;
        const std::string fault = FindTextFault(*label);
        const std::string path = GetPathInView(view, label->GetSceneObject());
        if (!fault.empty()) faults.push_back(Format("{0} (\"{1}\") {2}", path, label->GetText(), fault));
    }
    for (const SceneObject* control : FindControls(view)) {
        const std::string fault = FindControlFault(view, *control);
        if (!fault.empty()) faults.push_back(GetPathInView(view, *control) + " " + fault);
    }
    return faults;
}

// Knows the complaint by a part of its text and returns the whole text of the first label that has
// it, so that a failed test can print it.
std::string FindPracticeComplaint() {
    for (const UIRoot* root : UIRoot::GetAll()) {
        for (const TextWidget* label : root->GetSceneObject().GetAllBelow<TextWidget>()) {
            if (label->GetText().find("The practice server's") != std::string::npos) return label->GetText();
        }
    }
    return "";
}

}  // namespace game
