/*
 * Finds the object under a point of the screen. The pixels become a point in the world, and the
 * cameras are asked in the order of GetAll. For each, FindTopmost goes through the panels from
 * last to first and stops at the first one with a hit. Within a panel, a Finder walks the tree and
 * keeps the hit of greatest depth.
 */
#include "engine/ui/events/HitTest.h"

#include "engine/stage/contacts/Collider.h"
#include "engine/ui/events/EventCamera.h"
#include "engine/ui/widgets/Panel.h"
#include "engine/ui/widgets/UIRoot.h"
#include "engine/ui/widgets/Widget.h"

#include <glm/matrix.hpp>
#include <ranges>

namespace engine {

namespace {

/// Finds the topmost collider at a point of the screen.
struct Finder {
    Vec3 point;
    uint32_t layers;
    SceneObject* found = nullptr;
    int foundDepth = 0;

    // Carries the line of sight into the collider's own space, so a turned or scaled box can be
    // tested as an upright rectangle. Only the plane through its centre counts, not its thickness.
    // With eye.z 5, look.z -1 and centre.z 0, the factor is (0 - 5) / -1 = 5, which brings z to 0.
    bool Meets(const BoxCollider& collider) const {
        const Mat4 toLocal = glm::inverse(collider.GetSceneObject().GetMatrix());
        const Vec3 eye(toLocal * Vec4(point, 1)), look(toLocal * Vec4(worldForward, 0));
        // A line parallel to the plane has no single meeting point, and the division below would
        // be by zero.
        if (look.z == 0) return false;
        const Vec3 place = eye + look * ((collider.centre.z - eye.z) / look.z);
        return glm::all(glm::lessThanEqual(glm::abs(Vec2(place - collider.centre)), Vec2(collider.size) * 0.5f));
    }

    /// A collider without a widget of its own lies as deep as the lowest widget below it.
    static int DepthOf(const SceneObject& object) {
        if (const Widget* widget = object.Get<Widget>()) return widget->GetDepth();
        const auto widgets = object.GetAllBelow<Widget>();
        return widgets.empty() ? 0 : std::ranges::min(widgets | std::views::transform(&Widget::GetDepth));
    }

    // The nearest rectangle, on the object or above it, decides; an object without one counts as
    // seen.
    static bool IsSeen(const SceneObject& object) {
        const Rectangle* rectangle = nullptr;
        for (const SceneObject* above = &object; above && !rectangle; above = above->GetParent()) {
            // A widget counts before the panel beside it, which draws it.
            rectangle = above->Get<Widget>();
            if (!rectangle) rectangle = above->Get<Panel>();
        }
        return !rectangle || rectangle->GetFinalAlpha() > 0.001f;
    }

    void Look(SceneObject& object) {
        const BoxCollider* collider = object.Get<BoxCollider>();
        if (collider && collider->IsEnabled() && (layers >> object.GetLayer() & 1) && Meets(*collider)) {
            // Of two equals, the later one is drawn over the other.
            const int depth = DepthOf(object);
            // A faded-out object is passed over, so one behind it can still be found.
            if ((!found || depth >= foundDepth) && IsSeen(object)) {
                found = &object;
                foundDepth = depth;
            }
        }
        for (SceneObject* child : object.GetChildren()) {
            // A child with a panel of its own is left out here, as FindTopmost searches that panel
            // in its own turn and with its own clipping.
            if (child->IsActive() && !child->Get<Panel>()) Look(*child);
        }
    }
};

SceneObject* FindTopmost(const Vec3& point, uint32_t layers) {
    for (Panel* panel : std::views::reverse(Panel::GetAll())) {
        if (panel->GetSceneObject().IsDoomed() || !panel->IsVisible(point)) continue;
        Finder finder{point, layers};
        finder.Look(panel->GetSceneObject());
        if (finder.found) return finder.found;
    }
    return nullptr;
}

}  // namespace

Hit FindHit(const Vec2& pixels, ControlScheme scheme) {
    const Vec3 point = UIRoot::ToWorld(pixels);
    for (EventCamera* camera : EventCamera::GetAll()) {
        if (!camera->Takes(scheme)) continue;
        if (SceneObject* object = FindTopmost(point, camera->eventMask)) return {object, camera, point};
    }
    // Without any event camera, all layers are searched. If there are some, active or not, a miss
    // in the loop above means no hit.
    return {EventCamera::Exists() ? nullptr : FindTopmost(point, ~0u), nullptr, point};
}

bool LiesOnBlockedUI(const Vec2& pixels, ControlScheme scheme) {
    const Vec3 point = UIRoot::ToWorld(pixels);
    for (const EventCamera* camera : EventCamera::GetAll()) {
        // Searches just the active cameras that refuse this kind of input.
        if (!camera->Takes(scheme) && FindTopmost(point, camera->eventMask)) return true;
    }
    return false;
}

}  // namespace engine
