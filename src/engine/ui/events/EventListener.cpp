/*
 * Passes keys on to the delegates; for a submit key, onKey runs before onSubmit.
 */
#include "engine/ui/events/EventListener.h"

#include "engine/base/Describe.h"
#include "engine/ui/events/Input.h"

namespace engine {

DESCRIBE_MEMBERS(EventListener)

void EventListener::OnKey(Key key) {
    onKey(GetSceneObject(), key);
    if (IsSubmitKey(key)) onSubmit(GetSceneObject());
}

}  // namespace engine
