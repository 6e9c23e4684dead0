#pragma once

#include "content/bundles/AssetManager.h"

#include <string>

namespace engine {
class Texture;
}

/// Large pictures from the downloaded bundles, by name. Each is loaded once and shared, without a reference count: the
/// first ReleaseTexture() releases it for all users.
namespace VQ::TextureManager {

/// Calls back within the call if the picture is loaded already. With a target, the callback is skipped once that is
/// gone.
void GetTexture2DAsync(const std::string& name, const AssetManager::AssetCallback<Texture>& callback,
                       const Tracked* target = nullptr);
/// Takes back the latest request that waits and was made with this target.
void RemoveReference(const std::string& name, const Tracked* target);
/// Takes back the latest request that waits with this callback.
void RemoveReference(const std::string& name, const AssetManager::AssetCallback<Texture>& callback);
/// Also drops the callbacks that still wait for it.
void ReleaseTexture(const std::string& name);

/// What to show in place of a picture: a plain, translucent grey.
Texture* DefaultTexture2D();

}  // namespace VQ::TextureManager

namespace VQ {

/// One of these pictures for a task to wait for, like an AssetLoader:
///
///     TextureLoader portrait("Portrait_Mira", this);
///     co_await portrait;
///     if (portrait.Success()) face->SetTexture(portrait.Texture().Get());
class TextureLoader : public AssetLoader<Texture> {
public:
    TextureLoader(const std::string& name, const Tracked* target);
    const Ref<engine::Texture>& Texture() const { return Instance(); }
};

}  // namespace VQ

namespace game {
using VQ::TextureLoader;
namespace TextureManager = VQ::TextureManager;
}  // namespace game
