/*
 * Keeps a count for each texture name in one shared map and asks the cache to release a texture
 * only when its count falls to zero. TextureReference sits on top: it remembers one name, requests
 * the new picture, then releases the former one. Its stored name also decides whether an answer is
 * still wanted.
 */
#include "ui/common/textures/ReferencedTextureManager.h"

#include "core/runtime/Debug.h"
#include "engine/base/Global.h"

#include <map>

namespace game {

static Global<std::map<std::string, int32_t>> references;

void ReferencedTextureManager::GetTexture2DAsync(const std::string& name, const Callback& callback) {
    // Counted first: the callback may run at once, and release the texture.
    if (callback) AddReference(name);
    VQ::TextureManager::GetTexture2DAsync(name, callback);
}

void ReferencedTextureManager::ReleaseTexture(const std::string& name) {
    if (ReduceReference(name)) VQ::TextureManager::ReleaseTexture(name);
}

int32_t ReferencedTextureManager::AddReference(const std::string& name) {
    return ++(*references)[name];
}

bool ReferencedTextureManager::ReduceReference(const std::string& name) {
    // An unknown name returns false, so a surplus release never reaches the cache. Counts of 2 and
    // 1 drop to 1 (false) and to removal (true), so no entry stays at zero.
    const auto found = references->find(name);
    if (found == references->end()) {
        QZ::Debug::LogError("ReduceReference: isnot exist {0}", name);
        return false;
    }
    if (--found->second > 0) return false;
    references->erase(found);
    return true;
}

int32_t ReferencedTextureManager::CountReferences(const std::string& name) {
    const auto found = references->find(name);
    return found == references->end() ? 0 : found->second;
}

void TextureReference::Load(const std::string& newName, const ReferencedTextureManager::Callback& callback) {
    const auto answer = [this, callback](const std::string& answered, Texture* texture, bool success) {
        if (answered == name) callback(answered, texture, success);
    };
    // The name changes before the request, because a cached texture is answered within the call
    // and the answer is compared with it.
    const std::string former = std::exchange(name, newName);
    if (!name.empty()) ReferencedTextureManager::GetTexture2DAsync(newName, {this, answer});
    // Released last, so that asking for the same picture again doesn't unload it in between.
    if (!former.empty()) ReferencedTextureManager::ReleaseTexture(former);
}

void TextureReference::Release() {
    // A reset of all global state takes the counts before the widgets.
    if (references.Exists()) Load("", {});
}

Texture* TextureOrDefault(const std::string& name, Texture* texture, bool success) {
    if (success) return texture;
    QZ::Debug::LogWarning("SetTextureAction: failed to load texture {0}, use default texture instead", name);
    return VQ::TextureManager::DefaultTexture2D();
}

}  // namespace game
