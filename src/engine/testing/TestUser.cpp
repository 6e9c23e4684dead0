/*
 * Turns paths of scene objects into input at pixels, and runs frames so that the engine reacts. An
 * action on a path goes through TakeAim, which finds the object, projects the centre of its
 * collider to the screen and asks the hit test what lies there; Reach turns an obstacle into an
 * exception. Presses and moves record their place in `position`, from which MoveBy goes on. A
 * press stays down until Release, so that moves in between become a drag.
 */
#include "engine/testing/TestUser.h"

#include "engine/base/text/Format.h"
#include "engine/frame/Frame.h"
#include "engine/layout/LayoutBox.h"
#include "engine/stage/contacts/Collider.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/events/HitTest.h"
#include "engine/ui/events/UIEvents.h"
#include "engine/ui/widgets/UIRoot.h"

#include <stdexcept>

namespace engine {

// The object must lie below `above`, or the climb runs out of parents. Names that start with a
// bracket are left out: "Row", "(group)" and "Button" give "Row/Button".
static std::string GetPathBelow(const SceneObject& above, const SceneObject& object) {
    const SceneObject& parent = *object.GetParent();
    const std::string start = &parent == &above ? "" : GetPathBelow(above, parent);
    if (object.GetName().starts_with('(')) return start;
    return start.empty() ? object.GetName() : start + "/" + object.GetName();
}

/// Says up to where there is a path below an object, and what the finger could touch from there on.
static std::string ExplainMissing(const SceneObject& object, std::string_view path) {
    const SceneObject* last = nullptr;
    std::string_view found = path;
    // Cuts one part off the end each time. For "List/Row9/Receive" it tries "List/Row9", then
    // "List", and then settles for the object itself, so the loop ends. The whole path isn't
    // tried, as Find has just failed with it.
    while (!last) {
        found = found.substr(0, found.find('/') == found.npos ? 0 : found.rfind('/'));
        last = found.empty() ? &object : object.FindPath(found);
    }
    const std::string_view missing = path.substr(found.empty() ? 0 : found.size() + 1);
    std::string text = Format("\"{0}\" has no \"{1}\". What can be touched there:", last->GetName(), missing);
    for (const auto* collider : last->GetAllBelow<BoxCollider>()) {
        // The object itself is skipped, since GetPathBelow would start above it and never meet it.
        if (&collider->GetSceneObject() != last) text += "\n    " + GetPathBelow(*last, collider->GetSceneObject());
    }
    return text;
}

SceneObject& TestUser::Find(std::string_view path) {
    const std::string_view first = path.substr(0, path.find('/'));
    SceneObject* found = SceneObject::FindInScene(first);
    if (!found) throw std::runtime_error("there is no active object \"" + std::string(first) + "\"");
    if (first.size() == path.size()) return *found;
    SceneObject* below = found->FindPath(path.substr(first.size() + 1));
    if (!below) throw std::runtime_error(ExplainMissing(*found, path.substr(first.size() + 1)));
    if (!below->IsActiveInTree()) throw std::runtime_error("\"" + std::string(path) + "\" isn't shown");
    return *below;
}

TestUser::Aim TestUser::TakeAim(std::string_view path) const {
    // What the test has just shown hasn't had a frame to find its place.
    LayoutBox::LayOutChanged();
    const SceneObject& object = Find(path);
    const auto* collider = object.GetBelow<BoxCollider>();
    if (!collider) return {.obstacle = "has no collider"};
    const Vec2 pixels = UIRoot::ToPixels(collider->GetSceneObject().ToWorld(collider->centre));
    const Hit hit = FindHit(pixels, scheme);
    if (!hit.object) return {pixels, {}, "can't be reached"};
    // A hit on something below the object counts as well. Only the collider's centre is tried, so
    // an object covered just there counts as covered even if its edges are free.
    if (hit.object == &object || hit.object->IsBelow(object)) return {pixels, hit.object, ""};
    return {pixels, hit.object, "is covered by \"" + hit.object->GetName() + "\""};
}

TestUser::Aim TestUser::Reach(std::string_view path) const {
    Aim aim = TakeAim(path);
    if (!aim.obstacle.empty()) throw std::runtime_error("\"" + std::string(path) + "\" " + aim.obstacle);
    return aim;
}

void TestUser::PressAt(const Vec2& pixels) {
    position = pixels;
    if (scheme == ControlScheme::Touch) GetInput().PressFinger(0, pixels);
    else GetInput().PressMouse(pixels);
    RunFrame(frameSeconds);
}

void TestUser::MoveTo(const Vec2& pixels) {
    position = pixels;
    GetInput().Move(0, pixels);
    RunFrame(frameSeconds);
}

void TestUser::Press(std::string_view path) {
    Aim aim = Reach(path);
    // Each frame may move, cover or remove the object, so the aim is taken anew, and Reach throws
    // if it is lost meanwhile.
    while (UIEvents::IsTooSoon(*aim.target, aim.pixels)) {
        RunFrame(frameSeconds);
        aim = Reach(path);
    }
    PressAt(aim.pixels);
}

void TestUser::Release() {
    GetInput().Release(0);
    RunFrame(frameSeconds);
}

void TestUser::Click(std::string_view path) {
    Press(path);
    Release();
}

void TestUser::DoubleClick(std::string_view path) {
    Click(path);
    Click(path);
}

void TestUser::MoveTo(std::string_view path) {
    MoveTo(Reach(path).pixels);
}

void TestUser::MoveBy(const Vec2& pixels) {
    MoveTo(position + pixels);
}

void TestUser::MoveInSteps(const Vec2& pixels) {
    constexpr int kSteps = 4;
    // Each step runs a frame, so 100 pixels arrive as four moves of 25.
    for (int i = 0; i < kSteps; ++i) MoveBy(pixels / float(kSteps));
}

void TestUser::Drag(std::string_view path, const Vec2& pixels) {
    Press(path);
    MoveInSteps(pixels);
    Release();
}

void TestUser::ScrollTo(std::string_view path) {
    const auto* view = Find(path).GetInParents<ScrollView>();
    if (!view) throw std::runtime_error("\"" + std::string(path) + "\" stands in no scroll view");
    constexpr int kMostDrags = 100;
    for (int i = 0; i < kMostDrags; ++i) {
        const Aim aim = TakeAim(path);
        if (aim.obstacle.empty()) return;
        const Corners corners = view->GetPanel().GetWorldCorners();
        const Vec2 low = UIRoot::ToPixels(corners[0]), high = UIRoot::ToPixels(corners[2]);
        // The finger starts in the middle and goes at most 45% of the panel's size either way, so
        // it stays inside. In a panel 320 pixels high, an object 1000 below the middle asks for a
        // drag of 1000 but gets 144, and the next round measures again.
        const Vec2 middle = (low + high) * 0.5f, reach = (high - low) * 0.45f;
        PressAt(middle);
        MoveInSteps(glm::clamp(middle - aim.pixels, -reach, reach));
        // A finger that rests before it lets go doesn't throw the content on.
        Wait(0.2f);
        Release();
    }
    // Still succeeds if the last drag was enough; otherwise it throws with the reason.
    Reach(path);
}

void TestUser::DragOnto(std::string_view path, std::string_view target) {
    // Both places are measured before the press, so the target must be reachable before the drag
    // begins.
    const Vec2 end = Reach(target).pixels;
    Drag(path, end - Reach(path).pixels);
}

void TestUser::TurnWheel(std::string_view path, float steps) {
    GetInput().SetScheme(ControlScheme::Mouse);
    MoveTo(path);
    GetInput().TurnWheel(steps);
    RunFrame(frameSeconds);
}

void TestUser::Type(std::string_view text) {
    GetInput().Type(text);
    RunFrame(frameSeconds);
}

void TestUser::Type(std::string_view path, std::string_view text) {
    Click(path);
    Type(text);
}

void TestUser::Strike(Key key) {
    GetInput().PressKey(key);
    GetInput().ReleaseKey(key);
    RunFrame(frameSeconds);
    RunFrame(frameSeconds);
}

void TestUser::Wait(float seconds) {
    // Rounds up to whole frames: at 0.05 seconds each, 0.1 takes two and 0.12 takes three.
    // `frameSeconds` must be above zero, or this never ends.
    for (float passed = 0; passed < seconds; passed += frameSeconds) RunFrame(frameSeconds);
}

void TestUser::WaitUntil(const Delegate<bool()>& condition, float atMost) {
    // The condition is asked before the time is checked: if it already holds, no frame runs, and
    // what comes true in the last frame still counts.
    for (float passed = 0; !condition(); passed += frameSeconds) {
        if (passed > atMost) throw std::runtime_error("it didn't happen in time");
        RunFrame(frameSeconds);
    }
}

}  // namespace engine
