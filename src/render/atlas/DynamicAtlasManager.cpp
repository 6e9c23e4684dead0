/*
 * Creates the icon and effect atlases with their manager and passes sprite requests, releases and
 * listeners on to the atlas of the given type. The type serves as the index into m_DynamicAtlases.
 * Clients load a sprite, wait for the atlas's notifications, read the rectangle with
 * GetAtlasSprite and unload the sprite when they are done. For effects, the template functions do
 * the loading and unloading for each billboard that uses a dynamic atlas.
 */
#include "render/atlas/DynamicAtlasManager.h"

#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "render/atlas/DynamicAtlas.h"
#include "render/effects/FXBillboardBase.h"
#include "shell/boot/GamePart.h"
#include "shell/pools/PoolSingleton.h"

namespace game {

DESCRIBE_MEMBERS(DynamicAtlasManager, m_DynamicAtlases)

/// Room for about two hundred icons of 128 pixels, which a full bag over the main screen needs.
constexpr int kIconAtlasSize = 2048;
constexpr int kEffectAtlasSize = 1024;

// Set by OnCreated, so a manager is found here however it was created.
static Global<Ref<DynamicAtlasManager>> instance;

/// The atlases are large, so they are made behind the loading screen.
static const GamePart part(eGamePart::Screens, {.enter = [] { DynamicAtlasManager::GetInstance(); }});

// The first call makes the manager and its atlases, and later ones return early, so the atlases
// are added once. Null if the pool supplies no manager.
DynamicAtlasManager* DynamicAtlasManager::GetInstance() {
    if (*instance) return instance->Get();
    auto* manager = GetPoolSingleton<DynamicAtlasManager>();
    if (!manager) return nullptr;
    // The order of these calls must follow the values of eDynamicAtlasType, because
    // GetDynamicAtlas uses the type as an index.
    manager->AddAtlas(eDynamicAtlasType::Icons, kIconAtlasSize);
    manager->AddAtlas(eDynamicAtlasType::FX, kEffectAtlasSize);
    return manager;
}

void DynamicAtlasManager::OnCreated() {
    *instance = this;
    GetSceneObject().KeepAcrossLevels();
}

void DynamicAtlasManager::AddAtlas(eDynamicAtlasType type, int size) {
    auto& atlas = SceneObject::Create(ToText(type), &GetSceneObject()).Add<DynamicAtlas>();
    atlas.m_AtlasType = eDynamicAtlasPackType::MULTI_SIZE;
    // The same size for both classes of device: the icon atlas has 2048 pixels a side whether or
    // not HDAtlas holds.
    atlas.m_HDAtlasSize = atlas.m_SDAtlasSize = size;
    // Reads the type and sizes, so they have to be set before. The call from OnStarted later finds
    // the texture and does nothing.
    atlas.InitRenderTexture();
    m_DynamicAtlases.push_back(&atlas);
}

// For callers that can do without an atlas: a missing one gives null and no error in the log,
// unlike RequireAtlas. It may create the manager.
DynamicAtlas* DynamicAtlasManager::FindAvailable(eDynamicAtlasType type) {
    const DynamicAtlasManager* manager = GetInstance();
    return manager && manager->IsDynamicAtlasAvailable(type) ? manager->GetDynamicAtlas(type) : nullptr;
}

bool DynamicAtlasManager::IsDynamicAtlasAvailable(eDynamicAtlasType type) const {
    const DynamicAtlas* atlas = GetDynamicAtlas(type);
    return atlas && atlas->IsInitialized();
}

DynamicAtlas* DynamicAtlasManager::GetDynamicAtlas(eDynamicAtlasType type) const {
    // A negative type would turn into a huge index and fail the range check, too.
    return size_t(type) < m_DynamicAtlases.size() ? m_DynamicAtlases[size_t(type)].Get() : nullptr;
}

// Callers do nothing more on null, so a missing atlas costs a log entry with the name of the
// operation, not a crash.
DynamicAtlas* DynamicAtlasManager::RequireAtlas(eDynamicAtlasType type, std::string_view operation) const {
    DynamicAtlas* atlas = GetDynamicAtlas(type);
    if (!atlas) QZ::Debug::LogError("DynamicAtlasManager[{0}]: Dynamic atlas does not exist!", operation);
    return atlas;
}

void DynamicAtlasManager::LoadDynamicSprite(const std::string& spriteName, eDynamicAtlasType type, bool is_runtime) {
    if (auto* atlas = RequireAtlas(type, "LoadDynamicSprite")) atlas->LoadDynamicSprite(spriteName, is_runtime);
}

void DynamicAtlasManager::UnloadDynamicSprite(const std::string& spriteName, eDynamicAtlasType type) {
    if (auto* atlas = RequireAtlas(type, "UnloadDynamicSprite")) atlas->RemoveSpriteReference(spriteName);
}

// Null also for a sprite that is loading, unused or without a place, so callers must check before
// drawing.
const DynamicSpriteData* DynamicAtlasManager::GetAtlasSprite(std::string_view spriteName,
                                                             eDynamicAtlasType type) const {
    const DynamicAtlas* atlas = RequireAtlas(type, "GetAtlasSprite");
    return atlas ? atlas->GetSpriteData(spriteName) : nullptr;
}

// The callback gets no arguments and is raised for each relayout of the atlas, whichever sprite
// caused it. Clients then read their rectangle again.
void DynamicAtlasManager::AddSpriteUVUpdateCallback(eDynamicAtlasType type, const Delegate<void()>& onSpriteUVUpdate) {
    if (auto* atlas = RequireAtlas(type, "AddSpriteUVUpdateCallback")) atlas->onSpriteUVsUpdate.Add(onSpriteUVUpdate);
}

void DynamicAtlasManager::RemoveSpriteUVUpdateCallback(eDynamicAtlasType type,
                                                       const Delegate<void()>& onSpriteUVUpdate) {
    if (auto* atlas = RequireAtlas(type, "RemoveSpriteUVUpdateCallback"))
        atlas->onSpriteUVsUpdate.Remove(onSpriteUVUpdate);
}

// Both callbacks hear about other clients' sprites as well, so they have to compare
// DynamicAtlas::CurrentAsyncedTexture() with the name they wait for.
void DynamicAtlasManager::AddTextureAsyncCallback(eDynamicAtlasType type,
                                                  const Delegate<void()>& onTextureAsyncSucceeded,
                                                  const Delegate<void()>& onTextureAsyncFailed) {
    DynamicAtlas* atlas = RequireAtlas(type, "AddTextureAsyncCallback");
    if (!atlas) return;
    atlas->onTextureAsyncSucceeded.Add(onTextureAsyncSucceeded);
    atlas->onTextureAsyncFailed.Add(onTextureAsyncFailed);
}

// Takes the same pair that was added, as each delegate is removed from its own list.
void DynamicAtlasManager::RemoveTextureAsyncCallback(eDynamicAtlasType type,
                                                     const Delegate<void()>& onTextureAsyncSucceeded,
                                                     const Delegate<void()>& onTextureAsyncFailed) {
    DynamicAtlas* atlas = RequireAtlas(type, "RemoveTextureAsyncCallback");
    if (!atlas) return;
    atlas->onTextureAsyncSucceeded.Remove(onTextureAsyncSucceeded);
    atlas->onTextureAsyncFailed.Remove(onTextureAsyncFailed);
}

// Makes one request for each billboard, not for each name: three billboards with the same sprite
// ask for it three times. Each call needs one DismissSpritesOfFxTemplate to balance it.
void DynamicAtlasManager::PreLoadSpriteFromFxTemplate(const SceneObject& fxTemplate) {
    for (const auto* billboard : fxTemplate.GetAllBelow<FXBillboardBase>(Search::All)) {
        if (billboard->AtlasType != FXAtlasType::Dynamic) continue;
        // Counted even when the sprite is there already, or dismissing it would take a use from a playing effect.
        LoadDynamicSprite(billboard->GetSpriteName(), billboard->GetDynamicAtlasType());
    }
}

// Walks the template as the preload did and releases one use for each billboard. Sprite names and
// atlas types must not change between the two calls, or the wrong sprites are released. A load
// that still waits is withdrawn.
void DynamicAtlasManager::DismissSpritesOfFxTemplate(const SceneObject& fxTemplate) {
    for (const auto* billboard : fxTemplate.GetAllBelow<FXBillboardBase>(Search::All)) {
        if (billboard->AtlasType != FXAtlasType::Dynamic) continue;
        UnloadDynamicSprite(billboard->GetSpriteName(), billboard->GetDynamicAtlasType());
    }
}

}  // namespace game
