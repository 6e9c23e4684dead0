#pragma once

#include "content/assets/Assets.h"
#include "engine/assets/Asset.h"
#include "engine/base/Global.h"

namespace game {

/// The only asset of a class, loaded from "Bundles/DataModels/" and the class's name. If it is missing, logs an error
/// and returns an asset with the class's defaults.
template <class T>
T& GetGlobalAsset() {
    static Global<Ref<T>> asset;
    if (*asset) return **asset;
    const std::string name(T::StaticClass().name);
    T* loaded = QZ::Assets::Load<T>("Bundles/DataModels/" + name);
    *asset = loaded ? loaded : &engine::NewAsset<T>(name);
    return **asset;
}

}  // namespace game
