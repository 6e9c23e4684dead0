/*
 * Fires an event for contacts of one kind and tag, storing the object first so that whatever the
 * event leads to can read it.
 */
#include "engine/graph/TriggerEvent.h"

#include "engine/base/Describe.h"
#include "engine/stage/contacts/Collider.h"

namespace engine {

DESCRIBE_MEMBERS(TriggerEvent, when, tag, onContact, storeObject)

void TriggerEvent::Take(Contact contact, Collider& other) {
    SceneObject& object = other.GetSceneObject();
    if (contact != when || (!tag.empty() && object.GetTag() != tag)) return;
    storeObject.Set(&object);
    Fire(onContact);
}

}  // namespace engine
