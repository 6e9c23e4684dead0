/*
 * Serves portraits from three places in turn: the memory cache, the player's PNG file, and a
 * hidden renderer. GetIcon answers at once from the first two or else joins a request in waiting;
 * Update gives the oldest request to the renderer, and OnRendered caches and saves the result
 * before it answers the callers. Disconnect drops the renderer, the requests and the textures
 * together, so nothing passes to the next session.
 */
#include "mining/portraits/JQMinerIconManager.h"

#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/system/Files.h"
#include "engine/base/system/UnusedFiles.h"
#include "engine/device/Folders.h"
#include "engine/scene/SceneObject.h"
#include "mining/MineUtil.h"
#include "mining/miners/JQMinerDataManager.h"
#include "mining/portraits/LumoxJQMinerIconManager.h"

#include <algorithm>

namespace game {

DESCRIBE_MEMBERS(JQMinerIconManager)

void JQMinerIconManager::GetIcon(int32_t minerId, const Callback& callback) {
    if (minerId < 1) return callback(nullptr);
    // Adds an empty entry for an id that isn't cached yet, and the reference fills it if the file
    // can be read. The entry can stay null, which is why Disconnect checks for that.
    Ref<Texture>& portrait = mIconCacheDic[minerId];
    if (!portrait) portrait = LoadIcon(minerId);
    if (portrait) return callback(portrait.Get());

    auto request = std::ranges::find(waiting, minerId, &IconData::MinerId);
    if (request == waiting.end()) request = waiting.insert(request, {.MinerId = minerId});
    request->callbacks.push_back(callback);
    ++request->askers;
}

void JQMinerIconManager::ReleaseIcon(int32_t minerId) {
    const auto request = std::ranges::find(waiting, minerId, &IconData::MinerId);
    // With two askers, the first release leaves 1 and keeps the request; the second reaches 0 and
    // removes it, even while it is being rendered.
    if (request != waiting.end() && --request->askers == 0) waiting.erase(request);
}

void JQMinerIconManager::Update() {
    if (waiting.empty()) return;
    if (!mLumoxJQMinerIconManager) {
        SceneObject& studio = SceneObject::Create("JQMinerIconManager");
        studio.KeepAcrossLevels();
        mLumoxJQMinerIconManager = &studio.Add<LumoxJQMinerIconManager>();
    }
    if (mLumoxJQMinerIconManager->IsRendering()) return;

    // The request stays in the list while it is rendered, so that further callers can still join
    // it.
    const int32_t id = waiting.front().MinerId;
    // The model of an unknown miner, such as one from the previous account, would have no clothes.
    if (!JQMinerDataManager::GetMinerDataById(id)) return OnRendered(id, nullptr);
    mLumoxJQMinerIconManager->CreateIcon(id, {this, [this, id](Texture* portrait) { OnRendered(id, portrait); }});
}

void JQMinerIconManager::OnRendered(int32_t minerId, Texture* portrait) {
    if (portrait) {
        mIconCacheDic[minerId] = portrait;
        SaveIcon(minerId, *portrait);
    }
    // Everyone may have released the miner during the rendering; the portrait is cached and saved
    // all the same.
    const auto request = std::ranges::find(waiting, minerId, &IconData::MinerId);
    if (request == waiting.end()) return;
    // A callback can call GetIcon or ReleaseIcon, which change waiting, so the callbacks are moved
    // out and the request is erased before the first call.
    const std::vector<Callback> callbacks = std::move(request->callbacks);
    waiting.erase(request);
    for (const Callback& callback : callbacks) callback(portrait);
}

static std::filesystem::path GetFolder() {
    return GetFolders().persistent / "Icon";
}

std::filesystem::path JQMinerIconManager::GetFile(int32_t minerId) {
    return GetFolder() / ToText(MineUtil::GetLocalUserId()) / (ToText(minerId) + ".png");
}

void JQMinerIconManager::OnLoggedIn() {
    constexpr int kDaysKept = 30;
    RemoveUnusedFiles(GetFolder(), kDaysKept);
}

void JQMinerIconManager::Disconnect(bool) {
    State = QZ::Lumox::SubSystemState::Disconnected;
    // Also ends a rendering, whose portrait would be saved for the next player.
    if (mLumoxJQMinerIconManager) Destroy(&mLumoxJQMinerIconManager->GetSceneObject());
    mLumoxJQMinerIconManager = nullptr;
    waiting.clear();
    for (const auto& [id, portrait] : mIconCacheDic) {
        if (portrait) Destroy(portrait.Get());
    }
    mIconCacheDic.clear();
}

Texture* JQMinerIconManager::LoadIcon(int32_t minerId) {
    const auto bytes = ReadFile(GetFile(minerId));
    if (!bytes) return nullptr;
    Texture& portrait = NewAsset<Texture>("MinerIcon");
    if (portrait.Decode(*bytes)) {
        MarkAsUsed(GetFile(minerId));
        return &portrait;
    }
    QZ::Debug::LogWarning("The portrait of miner {0} is damaged, and is rendered again", minerId);
    DestroyNow(&portrait);
    return nullptr;
}

void JQMinerIconManager::SaveIcon(int32_t minerId, const Texture& portrait) {
    if (!WriteFile(GetFile(minerId), portrait.EncodePng()))
        QZ::Debug::LogWarning("The portrait of miner {0} can't be saved, and is rendered again in the next run",
                              minerId);
}

}  // namespace game
