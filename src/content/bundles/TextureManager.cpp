#include "content/bundles/TextureManager.h"

#include "engine/assets/Assets.h"
#include "engine/base/Global.h"
#include "engine/stage/Texture.h"

#include <map>

namespace VQ::TextureManager {

using Callback = AssetManager::AssetCallback<Texture>;

namespace {

struct Textures {
    std::map<std::string, Ref<Texture>> cached;
    /// Who waits for the pictures that are being loaded.
    std::map<std::string, Callback> waiting;
};

Global<Textures> textures;

void Finish(const std::string& name, Texture* texture, bool success) {
    const Callback callbacks = textures->waiting.extract(name).mapped();
    if (!callbacks) {
        if (success) AssetManager::UnloadAsset(name, false);
        return;
    }
    if (success) textures->cached[name] = texture;
    callbacks(name, texture, success);
}

}  // namespace

void GetTexture2DAsync(const std::string& name, const Callback& callback) {
    const auto cached = textures->cached.find(name);
    if (cached != textures->cached.end() && cached->second) return callback(name, cached->second.Get(), true);
    const auto [waiting, isFirst] = textures->waiting.try_emplace(name);
    waiting->second += callback;
    if (isFirst) AssetManager::GetAsset<Texture>(name, Finish, {.skipUnload = true});
}

void RemoveReference(const std::string& name, const Callback& callback) {
    const auto waiting = textures->waiting.find(name);
    if (waiting != textures->waiting.end()) waiting->second -= callback;
}

void ReleaseTexture(const std::string& name) {
    if (textures->cached.erase(name) > 0) AssetManager::UnloadAsset(name, false);
    const auto waiting = textures->waiting.find(name);
    if (waiting != textures->waiting.end()) waiting->second.Clear();
}

Texture* DefaultTexture2D() {
    return LoadAsset<Texture>("UI/Textures/Misc/MISSING");
}

}  // namespace VQ::TextureManager

namespace VQ {

TextureLoader::TextureLoader(const std::string& name, const Tracked* target) : AssetLoader(target) {
    TextureManager::GetTexture2DAsync(name, Callback(target));
}

}  // namespace VQ
