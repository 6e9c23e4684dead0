#pragma once

#include "characters/views/CharacterView.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/Sprite.h"

namespace game {

class OutlinePostEffectCmdBuffer;

/// Shows the player's hero and the opponent's side by side, with a blue and a red outline, in a picture of the screen's
/// size. It is the root of the template "UI3DVsLobby".
class UI3DVsLobby : public CharacterView {
    DESCRIBE(UI3DVsLobby, CharacterView)
public:
    Ref<UIBuddy3DModelCreater> characterCreator;
    Ref<UIBuddy3DModelCreater> otherCharaacterCreator;
    /// Its object is active while the view is connected.
    Ref<Component> renderSettings;
    /// For the outlines.
    std::string shader;
    std::string outlineShader;

    // Set by the screen.
    Ref<Label> selfHeroNameLabel;
    Ref<Label> otherHeroNameLabel;
    Ref<Sprite> selfHeroTypeSpt;
    Ref<Sprite> otherHeroTypeSpt;

    /// The poses that the models take when they are ready.
    CombatantMoveState selfMoveState = CombatantMoveState::kReady;
    CombatantMoveState otherMoveState = CombatantMoveState::kReady;
    /// Only stored: the models have their default partitions.
    std::optional<Table> VariantPartitions;
    std::optional<Table> OhterVariantPartitions;

    // While a side's model is loading, a new name is ignored: read the name back to check. An empty name clears the
    // side.
    const std::string& VariantName() const { return own.variantName; }
    const std::string& OtherVariantName() const { return other.variantName; }
    void SetVariantName(const std::string& name) { SetSideName(own, name); }
    void SetOtherVariantName(const std::string& name) { SetSideName(other, name); }

    void SetCharMoveState(CombatantMoveState state) { PlayMoveState(CurrentCharacter(), state); }
    void SetCharMoveState(SceneObject* character, CombatantMoveState state) { PlayMoveState(character, state); }
    void ReleaseCharacter();

    void Connect() override;
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    struct Side {
        Ref<UIBuddy3DModelCreater> slot;
        Ref<OutlinePostEffectCmdBuffer> outline;
        /// Gets the outline while there is no model.
        Ref<SceneObject> placeholder;
        std::string variantName;
        TaskHandle refresh;
    };

    Vec2 GetPictureSize() const override;
    void Disconnect() override;

    Side MakeSide(const Ref<UIBuddy3DModelCreater>& slot, const Colour& outlineColour);
    void SetSideName(Side& side, const std::string& name);
    void CreateCharacter(Side& side);
    Task WaitAvatarRefresh(Side* side);

    Side own;
    Side other;
};

}  // namespace game
