/*
 * Borrows textures from a shared pool and gives each back by its path. LoadMainTexture notes the
 * path and asks the pool, and OnLoaded takes the answer only if that path is still the noted one.
 * SetTexture is the one place that releases, so a new load and the end of the widget both go
 * through it.
 */
#include "ui/framework/widgets/UITextureAsync.h"

#include "content/assets/TexturePoolManager.h"
#include "engine/base/Describe.h"
#include "engine/base/system/Log.h"
#include "engine/base/text/Text.h"
#include "engine/ui/widgets/Sprite.h"
#include "shell/boot/GameEngine.h"

#include <utility>

namespace game {

DESCRIBE_MEMBERS(UITextureAsync, toLoadOnAwake, onTextureLoaded, onTextureFailedToLoad)

void UITextureAsync::OnCreated() {
    Super::OnCreated();
    if (!toLoadOnAwake.empty()) LoadMainTexture(toLoadOnAwake);
}

void UITextureAsync::OnDestroyed() {
    SetTexture(nullptr);
    Super::OnDestroyed();
}

std::string UITextureAsync::FixPathForResolution(const std::string& path) {
    return GameEngine::UseHDAssets() ? path : Replace(path, "/UI/", "/UI_SD/");
}

void UITextureAsync::ShowPlaceholderSprite(bool show) {
    if (auto* placeholder = GetSceneObject().Get<Sprite>()) placeholder->SetEnabled(show);
}

void UITextureAsync::LoadMainTexture(const std::string& path) {
    if (path.empty()) return LogWarning("Can't load a texture from an empty or invalid path");
    ShowPlaceholderSprite(true);
    // This releases the former picture, or the request still under way. It must come before the
    // new path is noted, since SetTexture clears the path.
    if (!cachedTexturePath.empty()) SetTexture(nullptr);
    // The callback holds its own copy, because the member may name another picture by the time the
    // answer comes.
    const std::string fixed = cachedTexturePath = FixPathForResolution(path);
    TexturePoolManager::Instance().LoadTexture(
        fixed, {this, [this, fixed](bool success, Texture* loaded) { OnLoaded(fixed, success ? loaded : nullptr); }});
}

void UITextureAsync::OnLoaded(const std::string& path, Texture* loaded) {
    // Another one may be wanted by now.
    if (path != cachedTexturePath) return;
    // After a failure the path stays noted, and the next load or SetTexture releases it.
    SetEnabled(loaded != nullptr);
    ShowPlaceholderSprite(!loaded);
    // The override here would release the very picture that has just arrived.
    if (loaded) Super::SetTexture(loaded);
    if (loaded) onTextureLoaded();
    else onTextureFailedToLoad();
}

void UITextureAsync::SetTexture(Texture* value) {
    Super::SetTexture(value);
    if (!value) ShowPlaceholderSprite(true);
    const std::string former = std::exchange(cachedTexturePath, {});
    if (!former.empty()) TexturePoolManager::Instance().ReleaseTexture(former);
}

}  // namespace game
