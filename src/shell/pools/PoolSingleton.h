#pragma once

#include "core/Names.h"
#include "engine/base/Global.h"
#include "engine/scene/World.h"

#include <string>

namespace game {

/// The one component of its class, on an object of its own that carries the class's name and stays when levels change.
/// Null while the program ends: everything that could be given back is destroyed anyway.
template <class T>
T* GetPoolSingleton() {
    static Global<Ref<T>> singleton;
    const bool isGone = !*singleton || (*singleton)->GetSceneObject().IsDoomed();
    if (isGone && !World::Get().IsQuitting()) {
        SceneObject& object = SceneObject::Create(std::string(T::StaticClass().name));
        object.KeepAcrossLevels();
        *singleton = &object.Add<T>();
    }
    return singleton->Get();
}

}  // namespace game
