#include "core/Names.h"
#include "engine/base/Describe.h"
#include "engine/ui/events/EventListener.h"

namespace game {

/// Lets templates add an EventListener to an object.
class AddEventListener : public Component {
    DESCRIBE(AddEventListener, Component)
public:
    void OnEnabled() override { listener = &EventListener::Get(GetSceneObject()); }
    void OnDestroyed() override {
        if (listener) Destroy(listener.Get());
    }

private:
    Ref<EventListener> listener;
};

DESCRIBE_MEMBERS(AddEventListener)

}  // namespace game
