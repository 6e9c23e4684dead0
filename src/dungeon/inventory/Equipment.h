#pragma once

#include "characters/data/CharacterModel.h"
#include "dungeon/items/ItemInstance.h"
#include "dungeon/items/StatBonuses.h"
#include "shell/events/CharacterEvents.h"

#include <memory>

namespace engine {
class Renderer;
}

namespace game {

class DyeModel;
class EquipmentModel;

/// A piece of equipment on a character: its meshes, bound to the character's skeleton, and the bonuses of its item.
class Equipment : public StatTable::IBonuses {
public:
    using eSlot = eEquipmentSlot;

    /// These give null when the item has no art. The parent is the character that will wear the piece.
    static std::shared_ptr<Equipment> CreateEquipment(SceneObject& parent, std::shared_ptr<ItemInstance> item,
                                                      eGender gender);
    static std::shared_ptr<Equipment> CreateEquipment(SceneObject& parent, EquipmentModel& model, eGender gender);
    static std::shared_ptr<Equipment> CreateWeapon(SceneObject& parent, EquipmentModel& model);
    static std::shared_ptr<Equipment> CreateArmor(SceneObject& parent, EquipmentModel& model, eGender gender);
    /// The same by the name of the model.
    static std::shared_ptr<Equipment> CreateArmor(SceneObject& parent, std::string_view modelName, eGender gender);

    Equipment(SceneObject& parent, EquipmentModel& model, eGender gender);
    ~Equipment() override { Destroy(); }
    Equipment(const Equipment&) = delete;
    Equipment& operator=(const Equipment&) = delete;

    /// The owned item that is shown; null for hair, heads and the looks of other players.
    std::shared_ptr<ItemInstance> Item;
    /// The uniform scale for the next Attach.
    float Scale = 1;

    EquipmentModel* Model() const { return model.Get(); }
    std::string IconName() const;
    eSlot Slot() const;
    /// The classes that can wear both the art and the item.
    eClassSet Class() const;
    bool Visible() const { return visible; }
    bool IsHair() const;
    DyeModel* CurrentSkin() const { return currentSkin.Get(); }
    DyeModel* CurrentPrimary() const { return currentPrimary.Get(); }
    void SetCurrentSkin(DyeModel* dye);
    void SetCurrentPrimary(DyeModel* dye);

    /// Makes the meshes if need be, and binds them to the bones below the root. False if a bone is missing or the piece
    /// has no meshes.
    bool AssignBones(SceneObject* root);
    void Attach(SceneObject* parent, SceneObject* rightHand, SceneObject* leftHand, bool isVisible);
    std::vector<SceneObject*> GetGameObjects() const;
    void SetGameObjectLayer(int layer) const;

    std::vector<StatModifier> GetCombinedModifiers() const;
    void ApplyBonuses(StatTable& stats) override { bonuses.Apply(stats, GetCombinedModifiers()); }
    /// Removes the bonuses of the last ApplyBonuses.
    void RemoveBonuses(StatTable& stats) override { bonuses.Remove(stats); }

    /// Destroys the meshes. The next AssignBones creates new ones.
    void Destroy();
    /// For logs.
    std::string ToString() const;

private:
    /// A part of the piece. A skinned mesh stores the names of its bones until it is bound.
    struct Mesh {
        Ref<Renderer> renderer;
        std::string rootBoneName;
        std::vector<std::string> boneNames;

        bool AssignBones(SceneObject& root) const;
    };

    void InstantiateModel();
    std::vector<Mesh> MakeMeshes(SceneObject* prefab) const;
    std::vector<Mesh> AllMeshes() const;
    void Dye(const DyeModel* dye, std::string_view property);

    Ref<EquipmentModel> model;
    Ref<SceneObject> parent;
    eGender gender;
    /// The meshes for the body or, for a weapon, the right hand.
    std::vector<Mesh> meshes;
    std::vector<Mesh> leftHandMeshes;
    bool isInstantiated = false;
    bool visible = false;
    /// The skeleton to which the meshes are bound; null after a failure.
    Ref<SceneObject> boneRoot;
    Ref<DyeModel> currentSkin;
    Ref<DyeModel> currentPrimary;
    StatBonuses bonuses;
};

}  // namespace game
