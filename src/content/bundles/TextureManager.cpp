/*
 * Loads textures by name through the AssetManager and shares them between those who ask. A request
 * is answered from the cache, or else joins the list that waits under its name; the first in a
 * list starts the load. When that ends, Finish() takes the list out, caches the texture and calls
 * back whoever still wants it. The entry in the waiting map stands for a running load and must
 * last until Finish().
 */
#include "content/bundles/TextureManager.h"

#include "engine/assets/Resources.h"
#include "engine/base/Global.h"
#include "engine/stage/looks/Texture.h"

#include <algorithm>
#include <map>
#include <vector>

namespace VQ::TextureManager {

using Callback = AssetManager::AssetCallback<Texture>;

namespace {

struct Request {
    Callback callback;
    Life target;

    // A request without a target is wanted as long as it has a callback; one with a target ends
    // with it.
    bool IsWanted() const { return callback && (target.Lives() || !target.WasGiven()); }
};

struct Textures {
    std::map<std::string, Ref<Texture>> cached;
    /// The requests for pictures that are being loaded, by name.
    std::map<std::string, std::vector<Request>> waiting;
};

Global<Textures> textures;

void Finish(const std::string& name, Texture* texture, bool success) {
    // Taken out before the callbacks run, because they may ask for the same name again.
    const std::vector<Request> requests = textures->waiting.extract(name).mapped();
    if (std::ranges::none_of(requests, &Request::IsWanted)) {
        if (success) AssetManager::UnloadAsset(name, false);
        return;
    }
    if (success) textures->cached[name] = texture;
    for (const Request& request : requests) {
        // Asked again here, since an earlier callback may have destroyed this target.
        if (request.IsWanted()) request.callback(name, texture, success);
    }
}

template <class Member>
void RemoveLatest(const std::string& name, Member Request::* member, const Member& value) {
    const auto waiting = textures->waiting.find(name);
    if (waiting == textures->waiting.end()) return;
    auto& requests = waiting->second;
    const auto latest = std::ranges::find(requests.rbegin(), requests.rend(), value, member);
    // A reverse iterator's base() is one past its element, hence the step back. From a, b, a this
    // removes the last a.
    if (latest != requests.rend()) requests.erase(std::prev(latest.base()));
}

}  // namespace

void GetTexture2DAsync(const std::string& name, const Callback& callback, const Tracked* target) {
    const auto cached = textures->cached.find(name);
    if (cached != textures->cached.end() && cached->second) return callback(name, cached->second.Get(), true);
    const auto [waiting, isFirst] = textures->waiting.try_emplace(name);
    // Queued before the load starts, because GetAsset() may call Finish() within the call.
    waiting->second.push_back({callback, Life(target)});
    if (isFirst) AssetManager::GetAsset<Texture>(name, Finish, {.skipUnload = true});
}

void RemoveReference(const std::string& name, const Callback& callback) {
    RemoveLatest(name, &Request::callback, callback);
}

void RemoveReference(const std::string& name, const Tracked* target) {
    RemoveLatest(name, &Request::target, Life(target));
}

void ReleaseTexture(const std::string& name) {
    if (textures->cached.erase(name) > 0) AssetManager::UnloadAsset(name, false);
    const auto waiting = textures->waiting.find(name);
    // Emptied but not erased: Finish() needs the entry, and new requests join the load that is
    // still running.
    if (waiting != textures->waiting.end()) waiting->second.clear();
}

Texture* DefaultTexture2D() {
    return LoadAsset<Texture>("UI/Textures/Misc/MISSING");
}

}  // namespace VQ::TextureManager

namespace VQ {

TextureLoader::TextureLoader(const std::string& name, const Tracked* target) : AssetLoader(target, name) {
    TextureManager::GetTexture2DAsync(name, Callback(target), target);
}

}  // namespace VQ
