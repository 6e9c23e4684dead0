#pragma once

#include "characters/views/CharacterSlot.h"
#include "features/inventory/HeroParts.h"

namespace game {

/// The model of the partner at one position of a team, in a screen's 3D scene. The screen creates and removes it.
class InventoryView3DCharacterSpawner : public CharacterSlot, public ICharacterSpawner {
    DESCRIBE(InventoryView3DCharacterSpawner, CharacterSlot)
public:
    InventoryView3DCharacterSpawner();

    /// The path of the partner's template id. If it contains "pos0", the model wears the local player's equipment,
    /// except below "otherinventory", which has another player's team.
    std::string DataID;
    float modelScale_x = 1, modelScale_y = 1, modelScale_z = 1;

    std::string CharacterVariantPath() const;

    // These do nothing if there is already a model, or no partner.
    Task InitCharacterAsync() override;
    void InitCharacter() override;
    void DestroyCharacter() override;
    void ShowCharacter() override { m_CharacterContainer->SetActive(true); }
    void UpdateFashion() {}

private:
    /// Updates the model's name; false if there is none.
    bool GetCharacterVariantTemplate();
    bool IsLocalHero() const;
    void Build(SceneObject* instance);
    void FollowLocalLooks(const CharacterVariant& variant);

    std::string m_CharacterVariantTemplate;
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
