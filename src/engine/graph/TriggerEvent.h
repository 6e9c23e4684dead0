#pragma once

#include "engine/base/Enum.h"
#include "engine/graph/GraphAction.h"

namespace engine {

ENUM(Contact, Enter, Stay, Exit)

/// Fires an event when something touches the trigger colliders of the owner.
class TriggerEvent : public GraphAction {
    DESCRIBE(TriggerEvent, GraphAction)
public:
    Contact when = Contact::Enter;
    /// Only objects with this tag count; "" stands for all.
    std::string tag;
    std::string onContact;
    GraphValue<SceneObject*> storeObject;

    void OnTriggerEnter(Collider& other) override { Take(Contact::Enter, other); }
    void OnTriggerStay(Collider& other) override { Take(Contact::Stay, other); }
    void OnTriggerExit(Collider& other) override { Take(Contact::Exit, other); }

private:
    void Take(Contact contact, Collider& other);
};

}  // namespace engine
