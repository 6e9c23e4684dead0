#pragma once

#include "core/Names.h"
#include "engine/base/Object.h"

#include <optional>
#include <string>

namespace game {

/// Names an asset that is loaded when it is first needed. Data writes it as the path, with or without a file extension.
class ResourcesReference {
public:
    ResourcesReference(std::string fileName = "") : fileName(std::move(fileName)) {}
    static std::optional<ResourcesReference> FromValue(const engine::Value& value);

    std::string fileName;

    /// Null if the name is empty or there is no such asset.
    template <class T>
    T* Value() const {
        return static_cast<T*>(Load(T::StaticClass()));
    }
    void UnloadAsset() const;

private:
    Object* Load(const Class& type) const;
    std::string Path() const;

    mutable Ref<Object> loaded;
};

}  // namespace game
