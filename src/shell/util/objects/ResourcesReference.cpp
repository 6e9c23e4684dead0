/*
 * Loads a named asset on first use and keeps it until UnloadAsset drops it.
 */
#include "shell/util/objects/ResourcesReference.h"

#include "content/assets/Assets.h"

#include <filesystem>

namespace game {

// No value means an empty reference; a value of another kind gives nullopt, so callers can tell
// bad data from none.
std::optional<ResourcesReference> ResourcesReference::FromValue(const engine::Value& value) {
    if (value.IsNone()) return ResourcesReference();
    if (auto* text = value.As<std::string>()) return ResourcesReference(*text);
    return std::nullopt;
}

void ResourcesReference::UnloadAsset() const {
    if (!fileName.empty()) QZ::Assets::Unload(Path());
    loaded = nullptr;
}

Object* ResourcesReference::Load(const Class& type) const {
    if (fileName.empty()) return nullptr;
    // Loads again when the held asset isn't of the wanted class, or when an earlier attempt found
    // nothing.
    if (!loaded || !loaded->GetClass().Is(type)) loaded = QZ::Assets::Load(Path(), type);
    return loaded.Get();
}

std::string ResourcesReference::Path() const {
    // "Icons/Sword.png" becomes "Icons/Sword".
    return std::filesystem::path(fileName).replace_extension().string();
}

}  // namespace game
