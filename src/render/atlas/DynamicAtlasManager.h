#pragma once

#include "core/Names.h"
#include "engine/base/Delegate.h"
#include "engine/base/Enum.h"
#include "engine/scene/SceneObject.h"

namespace game {

class DynamicAtlas;
class DynamicSpriteData;

ENUM(eDynamicAtlasType, Icons = 0, FX = 1)

/// Holds one dynamic atlas of each kind and forwards requests to it.
class DynamicAtlasManager : public Component {
    DESCRIBE(DynamicAtlasManager, Component)
public:
    /// Indexed by eDynamicAtlasType.
    std::vector<Ref<DynamicAtlas>> m_DynamicAtlases;

    /// The manager that a scene has brought, or else one with the usual atlases. Null when the program ends.
    static DynamicAtlasManager* GetInstance();
    /// The atlas of a kind if it is ready for requests, else null.
    static DynamicAtlas* FindAvailable(eDynamicAtlasType type);
    static bool IsAvailable(eDynamicAtlasType type) { return FindAvailable(type) != nullptr; }

    bool IsDynamicAtlasAvailable(eDynamicAtlasType type) const;
    DynamicAtlas* GetDynamicAtlas(eDynamicAtlasType type) const;

    void LoadDynamicSprite(const std::string& spriteName, eDynamicAtlasType type, bool is_runtime = true);
    void UnloadDynamicSprite(const std::string& spriteName, eDynamicAtlasType type);
    const DynamicSpriteData* GetAtlasSprite(std::string_view spriteName, eDynamicAtlasType type) const;

    void AddSpriteUVUpdateCallback(eDynamicAtlasType type, const Delegate<void()>& onSpriteUVUpdate);
    void RemoveSpriteUVUpdateCallback(eDynamicAtlasType type, const Delegate<void()>& onSpriteUVUpdate);
    void AddTextureAsyncCallback(eDynamicAtlasType type, const Delegate<void()>& onTextureAsyncSucceeded,
                                 const Delegate<void()>& onTextureAsyncFailed);
    void RemoveTextureAsyncCallback(eDynamicAtlasType type, const Delegate<void()>& onTextureAsyncSucceeded,
                                    const Delegate<void()>& onTextureAsyncFailed);

    /// Requests the dynamic sprites of an effect's billboards, so that they are there when it first plays.
    void PreLoadSpriteFromFxTemplate(const SceneObject& fxTemplate);
    void DismissSpritesOfFxTemplate(const SceneObject& fxTemplate);

    void OnCreated() override;

private:
    void AddAtlas(eDynamicAtlasType type, int size);
    /// Logs an error when there is none.
    DynamicAtlas* RequireAtlas(eDynamicAtlasType type, std::string_view operation) const;
};

}  // namespace game
