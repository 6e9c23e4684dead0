#pragma once

#include "engine/base/system/Log.h"
#include "engine/scene/SceneObject.h"

namespace engine {

/// Calls an event hook, such as OnClick, on all components of an object that is shown. Each may destroy the object.
template <class... A>
void CallHook(const Ref<SceneObject>& object, void (Component::*hook)(A...), std::type_identity_t<A>... arguments) {
    if (!object || !object->IsActiveInTree()) return;
    const auto components = object->GetAll<Component>();
    for (const Ref<Component>& component : std::vector<Ref<Component>>(components.begin(), components.end())) {
        if (component) Guarded(component->GetLogName(), [&] { (component.Get()->*hook)(arguments...); });
    }
}

/// The same for an event with another object as its argument, which may be destroyed already.
template <class T>
void CallHook(const Ref<SceneObject>& object, void (Component::*hook)(T&), const std::type_identity_t<Ref<T>>& other) {
    if (other) CallHook(object, hook, *other);
}

}  // namespace engine
