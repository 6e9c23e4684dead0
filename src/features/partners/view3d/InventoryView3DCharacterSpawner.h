#pragma once

#include "engine/scene/Component.h"
#include "features/inventory/HeroParts.h"

namespace game {

class CharacterVariant;

/// The model of the partner at one position of a team, in a screen's 3D scene. The screen creates and removes it.
class InventoryView3DCharacterSpawner : public Component, public ICharacterSpawner {
    DESCRIBE(InventoryView3DCharacterSpawner, Component)
public:
    /// The model's parent, from which the model also takes its layer. Hidden after the model was built, until the
    /// screen shows it.
    Ref<SceneObject> m_CharacterContainer;
    /// The path of the partner's template id. If it contains "pos0", the model wears the local player's equipment,
    /// except below "otherinventory", which has another player's team.
    std::string DataID;
    float modelScale_x = 1, modelScale_y = 1, modelScale_z = 1;

    SceneObject* Character() const { return m_Character.Get(); }
    std::string CharacterVariantPath() const;

    // These do nothing if there is already a model, or no partner.
    Task InitCharacterAsync() override;
    void InitCharacter() override;
    void DestroyCharacter() override;
    void ShowCharacter() override { m_CharacterContainer->SetActive(true); }
    void UpdateFashion() {}

    void OnFrame() override;
    void OnDisabled() override { StopEffects(); }

private:
    /// Updates the model's name; false if there is none.
    bool GetCharacterVariantTemplate();
    bool IsLocalHero() const;
    void Build(SceneObject* instance);
    void FollowLocalLooks();
    void SetMipMapBias(float bias);
    void StopEffects();

    std::string m_CharacterVariantTemplate;
    Ref<CharacterVariant> variant;
    Ref<SceneObject> m_Character;
    bool m_ShouldSetMipMapBias = false;
};

/// The settings of an equipment view's model. No screen has it yet.
class EquipmentView3DCharacterSpawner : public Component {
    DESCRIBE(EquipmentView3DCharacterSpawner, Component)
public:
    std::string CharacterVariantTemplate = "HeroWarrior-prefab";
    std::string CharacterContainerGOName = "InventoryEnvironmentCharacterContainer";
    Ref<SceneObject> character;
    std::string DataID, LocalDataPath, LocalDataKey;
};

}  // namespace game
