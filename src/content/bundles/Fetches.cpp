/*
 * Fetches level descriptions and pictures in coroutines and hands the outcome to a callback: a
 * text or nullopt, a texture or null. The arguments are passed by value and moved along, because
 * the coroutines need them after the caller has returned.
 */
#include "content/bundles/Fetches.h"

#include "content/LevelDescriptionPoolManager.h"
#include "content/bundles/AssetUtils.h"
#include "core/runtime/Coroutines.h"
#include "core/runtime/Debug.h"
#include "engine/device/Download.h"

namespace VQ::AssetManager {

static Task FetchDescription(std::string levelName, std::string url,
                             QZ::Action<std::string, std::optional<std::string>> callback) {
    std::string text;
    // A description that the pool already has needs no download. The wait for the end of the frame
    // still keeps the callback from running within the call.
    if (game::LevelDescriptionPoolManager::Instance().TryGetLevelDescription(levelName, text)) {
        co_await EndOfFrame();
        callback(levelName, text);
        co_return;
    }
    Download download(url, {.maxRedirects = AssetUtils::kMaxRedirects, .acceptsGzip = true});
    // Even a fast server must not answer within the call: the caller may replace the request in the same frame.
    co_await EndOfFrame();
    co_await download;
    if (!download.GetError().empty()) {
        QZ::Debug::LogError("CAN NOT fetch scene description file from {0}, error = {1}", url, download.GetError());
        callback(levelName, std::nullopt);
        co_return;
    }
    callback(levelName, download.GetBytes());
}

TaskHandle FetchSceneDescriptionFile(std::string levelName, std::string url,
                                     QZ::Action<std::string, std::optional<std::string>> callback) {
    return QZ::Coroutines::Run(FetchDescription(std::move(levelName), std::move(url), std::move(callback)));
}

static Task FetchTexture(std::string url, QZ::Action<Texture*> callback) {
    Download download(url);
    co_await download;
    // A texture is made only from a transfer without error. Null is logged and still passed on, so
    // the caller learns of the failure.
    Texture* texture = download.GetError().empty() ? download.MakeTexture() : nullptr;
    if (!texture) QZ::Debug::LogError("No picture from {0}: {1}", url, download.GetError());
    callback(texture);
}

TaskHandle RequestTexture2D(std::string url, QZ::Action<Texture*> callback) {
    return QZ::Coroutines::Run(FetchTexture(std::move(url), std::move(callback)));
}

}  // namespace VQ::AssetManager
