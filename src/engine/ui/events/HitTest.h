#pragma once

#include "engine/base/Ref.h"
#include "engine/base/maths/Maths.h"
#include "engine/ui/events/Input.h"

namespace engine {

class EventCamera;
class SceneObject;

/// The topmost object at a point of the screen.
struct Hit {
    Ref<SceneObject> object;
    /// The camera through which it was seen.
    Ref<EventCamera> camera;
    Vec3 point{0};
};

/// The topmost object with an enabled collider at a point of the screen, in pixels, among the cameras that take this
/// kind of input. What a panel cuts off isn't met.
Hit FindHit(const Vec2& pixels, ControlScheme scheme);
/// True if an object lies there that would be hit if its camera weren't switched off.
bool LiesOnBlockedUI(const Vec2& pixels, ControlScheme scheme);

}  // namespace engine
