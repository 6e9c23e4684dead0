/*
 * Keeps pictures by name, with a count of their users. LoadTexture answers at once if the picture
 * is there; otherwise it leaves the callback with the entry and starts a task, which later
 * requests for that name join. The task waits for its turn, tries disk or web, then the assets and
 * the sprites, and answers all waiting callbacks, with null if nothing was found. Pictures without
 * users stay for later requests until Evict, which runs before each load, finds too many.
 */
#include "content/assets/TexturePoolManager.h"

#include "content/assets/Bundles.h"
#include "content/assets/DownloadProgress.h"
#include "content/packs/AssetPacks.h"
#include "core/bytes/Cache.h"
#include "core/runtime/Coroutines.h"
#include "core/runtime/Debug.h"
#include "engine/assets/Resources.h"
#include "engine/base/Global.h"
#include "engine/base/text/Text.h"
#include "engine/frame/Clock.h"
#include "engine/stage/looks/Texture.h"
#include "engine/ui/widgets/NamedSprites.h"

#include <algorithm>
#include <filesystem>
#include <tuple>
#include <vector>

namespace game {

using namespace QZ::Debug;

TexturePoolManager& TexturePoolManager::Instance() {
    static Global<TexturePoolManager> instance;
    return *instance;
}

// Counts pixels, not bytes. An entry without a picture has size 0 and is among the last to be
// evicted.
int TexturePoolManager::TextureInfo::GetSize() const {
    return texture ? texture->GetWidth() * texture->GetHeight() : 0;
}

void TexturePoolManager::LoadTexture(const std::string& name, const Callback& callback) {
    if (name.empty()) {
        LogWarning("Attempt to load empty texture.");
        return callback(false, nullptr);
    }
    TextureInfo& info = all[name];
    ++info.refCount;
    info.time = GetClock().RealTime();
    // An entry whose load has failed has no picture, so the next request goes on below and tries
    // again.
    if (info.texture) return callback(true, info.texture.Get());
    Callback latestFirst = callback;
    latestFirst += info.callbacks;
    info.callbacks = latestFirst;
    // The exchange returns the old flag, so only the first request starts a task.
    if (!std::exchange(info.isLoading, true)) QZ::Coroutines::Run(ProcessNextTexture(name));
}

void TexturePoolManager::ReleaseTexture(const std::string& name) {
    const auto info = all.find(name);
    // At zero the picture stays in the pool; Evict or ClearPool removes it.
    if (info != all.end()) --info->second.refCount;
}

std::string TexturePoolManager::GetUrl(const std::string& name) {
    const bool isAddress = name.starts_with("http://") || name.starts_with("https://") || name.starts_with("file://");
    return isAddress ? name : QZ::Assets::FindDiskAsset(name);
}

/// The picture at a web address. A failed download is repeated up to four times, after growing pauses.
static Task Fetch(std::string url, Ref<Texture>& texture) {
    constexpr int kRetryIntervals = 5;
    for (int i = 0; i < kRetryIntervals; ++i) {
        const auto download = QZ::Cache::LoadFromCacheOrDownload(url);
        if (!download) co_return;
        co_await download;
        if (download->GetError().empty()) {
            // Bytes that arrive but make no picture are dropped from the cache, so that a later
            // request fetches them anew. They aren't tried again here.
            texture = download->MakeTexture();
            if (texture) texture->SetName(url);
            else QZ::Cache::Forget(url);
            co_return;
        }
        // Waiting won't help with a local file, so only web addresses are repeated.
        if (url.starts_with("file://")) co_return;
        LogWarning("COULD NOT FIND TEXTURE: {0}", url);
        // The pauses before the four repeats are 0, 0.5, 1 and 1.5 seconds.
        co_await Seconds(static_cast<float>(i) * 0.5f);
    }
}

Task TexturePoolManager::ProcessNextTexture(std::string name) {
    // A screen full of portraits must neither hold up a frame nor take the whole connection.
    constexpr int kMaxConcurrentRequests = 4;
    while (requests.use_count() > kMaxConcurrentRequests || lastStart == GetClock().frame) co_await NextFrame();
    // Held until the task ends. The pool has a reference of its own, so a count of 5 means that
    // four requests are running and the next must wait.
    const auto request = requests;
    lastStart = GetClock().frame;
    Evict();

    Ref<Texture> texture;
    std::string url = GetUrl(name);
    // A second try without the prefix: "Bundles/UI/icons/a.png" is looked for as "icons/a.png".
    if (url.empty()) url = QZ::Assets::FindDiskAsset(Replace(name, "Bundles/UI/", ""));
    if (!url.empty()) co_await Fetch(url, texture);
    const std::string path = Replace(name, std::filesystem::path(name).extension().string(), "");
    if (!texture) texture = LoadAsset<Texture>(path);
    // Icons that data name without a folder.
    if (!texture && name.find('/') == name.npos) texture = FindSpriteTexture(name);
    if (!texture) LogWarning("Texture not found at '{0}' or '{1}'", name, path);

    // Looked up only now, because the pool may have changed during the waits. The entry itself is
    // still there, since neither Evict nor ClearPool removes one that is loading.
    TextureInfo& info = all[name];
    info.texture = texture;
    // The flag and the list are reset before the callbacks run, as one of them may ask for the
    // same name again.
    info.isLoading = false;
    std::exchange(info.callbacks, {})(bool(texture), texture.Get());
}

/// Removes pictures without users when there are too many: the largest first, and of equal ones the oldest.
void TexturePoolManager::Evict() {
    constexpr size_t kPoolSize = 48;
    constexpr int kGCAfterEvictions = 16;
    std::vector<std::tuple<int, double, std::string>> unused;
    for (const auto& [name, info] : all) {
        // The negative size makes an ascending sort put the largest first; for equal sizes the
        // earlier time of request decides.
        if (info.refCount <= 0 && !info.isLoading) unused.emplace_back(-info.GetSize(), info.time, name);
    }
    if (unused.size() <= kPoolSize) return;
    std::ranges::sort(unused);
    // Keeps the front of the list for removal: of 50 unused pictures the first two go and 48 stay.
    unused.resize(unused.size() - kPoolSize);
    for (const auto& [size, time, name] : unused) {
        if (const auto& texture = all[name].texture) texture->GiveUp();
        all.erase(name);
        ++evictions;
    }
    // Evictions add up over several calls, and the sweep comes once there are at least 16.
    if (evictions < kGCAfterEvictions) return;
    evictions = 0;
    QZ::Assets::UnloadUnusedAssets();
}

void TexturePoolManager::ClearPool(bool freeMemory) {
    // Entries go even if they have users. Those still loading stay, because their tasks have
    // callbacks to answer.
    std::erase_if(all, [](const auto& entry) {
        const TextureInfo& info = entry.second;
        if (info.texture) info.texture->GiveUp();
        return !info.isLoading;
    });
    evictions = 0;
    if (freeMemory && QZ::Assets::RequiresUnloadAssets()) QZ::Assets::UnloadUnusedAssets();
}

std::string TexturePoolManager::ToString() const {
    std::string lines;
    for (const auto& [name, info] : all)
        lines += engine::Format("{0} x{1} ({2})\n", name, info.refCount, info.GetSize());
    return lines;
}

}  // namespace game
