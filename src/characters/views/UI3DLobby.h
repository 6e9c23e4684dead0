#pragma once

#include "characters/views/CharacterView.h"

namespace game {

/// A component of the lobby's camera that returns its next picture.
class ILobbyCameraHelper {
public:
    virtual ~ILobbyCameraHelper() = default;
    virtual void GetLobbyCameraImg(const Delegate<void(Texture*)>& callback) = 0;
};

/// Shows one live character in a widget of a screen; the player turns it by dragging and taps it for another idle. It
/// is the root of the template "UI3DLobby". docs/characters.md has an example.
class UI3DLobby : public CharacterView {
    DESCRIBE(UI3DLobby, CharacterView)
public:
    /// The slot of a lobby without a pool, and the original of the pool's slots.
    Ref<UIBuddy3DModelCreater> characterCreator;
    Ref<ILobbyCameraHelper> minerIconHelper;

    // These apply from the next SetVariantName on.

    /// The number of models that stay loaded, for switching between them.
    int CharacterPoolSize = 0;
    /// Asset names by partition.
    std::optional<Table> VariantPartitions;
    int32_t MinerId = 0;
    /// 0 means the local player.
    int64_t PlayerId = 0;
    /// Called when all partitions of the model have loaded.
    Delegate<void()> CreateCallback;

    /// Creates a lobby below the widget, which shows its picture. Null if there is no template.
    static UI3DLobby* Create(TextureWidget& connectorTexture);
    static void Preload(const std::string& variantName);
    /// The light that all lobbies share.
    static SceneObject& GetUI3DLight();

    const std::string& VariantName() const { return mVariantName; }
    /// Shows a character such as "P001-Variant". An empty name leaves the model as it is.
    void SetVariantName(const std::string& name);
    /// Returns the models of all slots to their pools.
    void ReleaseCharacter();

    void SetCharMoveState(CombatantMoveState moveState, bool needToTransitionToIdle);
    void ForceTransitionToAlternateIdle();
    void TransitionToTargetMove(std::string_view name);
    /// Plays a pooled particle effect at the model.
    void PlayFx(std::string_view fxName);

    /// Only for an orthographic camera.
    void SetCameraSize(float size);
    /// The callback gets a new texture with the next picture, or null when the lobby has no helper for that.
    void GetCameraRenderTexture(const Delegate<void(Texture*)>& callback);

    void OnEnabled() override;
    void OnFrame() override;

private:
    Vec2 GetPictureSize() const override;
    void OnPictureClick() override { ForceTransitionToAlternateIdle(); }

    void CreateCharacter();
    void ResizePool();
    UIBuddy3DModelCreater& ChooseSlot(const std::string& templateName);
    void ReturnToIdleWhenDone();

    std::string mVariantName;
    /// The least recently used comes first.
    std::vector<Ref<UIBuddy3DModelCreater>> mCharacterPool;
    /// The frame in which a move was started that returns to the idle when it ends.
    std::optional<int> returningMoveStart;
};

}  // namespace game
