#pragma once

#include "dungeon/inventory/Equipment.h"

#include <array>
#include <map>

namespace game {

ENUM(eSwapResult, InvalidSlot = 1, BelongsToInventory, RepeatedEquipment, InvalidEquipment, InvalidBaseEquipment,
     Success, CodeEnd, Invalid = 2147483647)

/// Dresses a character's rig: it lays equipment and hair over the rig's own body parts and dyes both alike.
class EquipmentSwapSystem : public Component {
    DESCRIBE(EquipmentSwapSystem, Component)
public:
    static constexpr std::string_view SkinProperty = "_SkinGradient";
    static constexpr std::string_view PrimaryDyeProperty = "_PrimaryGradient";

    /// Where the skeleton begins; the rig itself if it isn't set.
    Ref<SceneObject> rootBone;
    Ref<SceneObject> leftHand;
    Ref<SceneObject> rightHand;
    /// The rig's own body parts. Hair takes the place of baseHelm.
    std::vector<Ref<SceneObject>> baseChest;
    std::vector<Ref<SceneObject>> baseLeg;
    std::vector<Ref<SceneObject>> baseGlove;
    std::vector<Ref<SceneObject>> baseHelm;
    std::vector<Ref<SceneObject>> baseHead;
    /// Templates.
    std::vector<Ref<SceneObject>> baseRightWeaponPrefab;
    std::vector<Ref<SceneObject>> baseLeftWeaponPrefab;

    static float GetWeaponScaleForClassAndGender(eClass classId, eGender gender);

    /// With an inventory, only the inventory may swap: the operations that take ids refuse.
    void InitBaseEquipment(eGender gender, eClass classId, bool belongToInventoryComponent);

    // Id 0 takes off what is worn.

    eSwapResult SwapEquipment(int32_t id, eEquipmentSlot slot);
    eSwapResult SwapEquipment(std::shared_ptr<Equipment> piece, eEquipmentSlot slot);
    eSwapResult SwapHair(int32_t id);
    eSwapResult SwapHair(std::shared_ptr<Equipment> newHair);

    // A dye of another type, without a texture or already in force is ignored.

    void SetSkin(int32_t id);
    void SetSkin(DyeModel* dye);
    void SetHairDye(int32_t id);
    void SetHairDye(DyeModel* dye);
    void SetArmorDye(int32_t id);
    void SetArmorDye(DyeModel* dye);
    DyeModel* GetSkinDye() const { return currentSkin.Get(); }
    DyeModel* GetHairDye() const { return currentHairDye.Get(); }
    DyeModel* GetArmorDye() const { return currentArmorDye.Get(); }

    /// What is worn; null for an empty slot and for what is no slot.
    std::shared_ptr<Equipment> GetEquipment(eEquipmentSlot slot) const;
    std::shared_ptr<Equipment> GetHair() const { return hair; }

private:
    std::array<std::shared_ptr<Equipment>, 6> equipments;
    std::shared_ptr<Equipment> hair;
    Ref<DyeModel> currentSkin;
    Ref<DyeModel> currentHairDye;
    Ref<DyeModel> currentArmorDye;
};

}  // namespace game
