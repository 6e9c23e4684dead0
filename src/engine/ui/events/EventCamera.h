#pragma once

#include "engine/stage/cameras/Camera.h"
#include "engine/ui/events/Input.h"

namespace engine {

/// A camera through which touches, mouse and keys reach the objects of some layers. Switching it off blocks that input
/// and releases what is pressed, without a click. In a scene without such a camera, nothing is blocked. Of several, the
/// one with the greatest depth is asked first.
class EventCamera : public Camera {
    DESCRIBE(EventCamera, Camera)
public:
    /// At the origin it sees what the UIRoot puts on the screen.
    EventCamera();

    bool useMouse = true;
    bool useTouch = true;
    bool useKeyboard = true;
    /// One bit for each layer whose objects it sees.
    uint32_t eventMask = kAllLayers;

    bool Takes(ControlScheme scheme) const { return scheme == ControlScheme::Touch ? useTouch : useMouse; }
    bool Sees(int layer) const { return eventMask >> layer & 1; }

    /// The active cameras, in the order in which they are asked.
    static std::vector<EventCamera*> GetAll();
    /// True if there is any, active or not.
    static bool Exists();
    /// The camera that sees the objects of a layer, or null.
    static EventCamera* ForLayer(int layer);

    void OnCreated() override;
    void OnDestroyed() override;
};

}  // namespace engine
