#pragma once

#include "engine/scene/SceneObject.h"
#include "engine/ui/Input.h"

namespace engine {

/// The eye through which fingers, mouse and keys reach the objects of some layers. Its switches really shut input out:
/// what is pressed meanwhile is let go without a click. A scene that has no such camera is open to all.
class EventCamera : public Component {
    DESCRIBE(EventCamera, Component)
public:
    bool useMouse = true;
    bool useTouch = true;
    bool useKeyboard = true;
    /// One bit for each layer whose objects it sees.
    uint32_t eventMask = ~0u;
    /// Of several cameras, the one with the greatest depth is asked first.
    float depth = 0;

    bool Takes(ControlScheme scheme) const { return scheme == ControlScheme::Touch ? useTouch : useMouse; }
    bool Sees(int layer) const { return eventMask >> layer & 1; }

    /// The active ones, those that are asked first in front.
    static std::vector<EventCamera*> GetAll();
    /// Whether there is any, active or not.
    static bool Exists();
    /// The camera that sees the objects of a layer, or null.
    static EventCamera* ForLayer(int layer);

    void OnCreated() override;
    void OnDestroyed() override;
};

}  // namespace engine
