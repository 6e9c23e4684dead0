#pragma once

#include "dungeon/inventory/Equipment.h"
#include "dungeon/items/DyeModel.h"

#include <array>
#include <map>

namespace engine {
class Texture;
}

namespace game {

ENUM(eSwapResult, InvalidSlot = 1, BelongsToInventory, RepeatedEquipment, InvalidEquipment, InvalidBaseEquipment,
     Success, CodeEnd, Invalid = 2147483647)

/// Dresses a character's rig: it lays equipment and hair over the rig's own body parts and dyes both alike.
class EquipmentSwapSystem : public Component {
    DESCRIBE(EquipmentSwapSystem, Component)
public:
    static constexpr std::string_view SkinProperty = "_SkinGradient";
    static constexpr std::string_view PrimaryDyeProperty = "_PrimaryGradient";
    static constexpr size_t kSlots = 6;
    using Objects = std::vector<Ref<SceneObject>>;

    /// The root of the skeleton; if null, the rig itself.
    Ref<SceneObject> rootBone;
    Ref<SceneObject> leftHand;
    Ref<SceneObject> rightHand;
    /// The rig's own body parts. Hair replaces baseHelm.
    Objects baseChest;
    Objects baseLeg;
    Objects baseGlove;
    Objects baseHelm;
    Objects baseHead;
    /// Templates. Only a rig with base weapons has its body parts dyed.
    Objects baseRightWeaponPrefab;
    Objects baseLeftWeaponPrefab;

    static float GetWeaponScaleForClassAndGender(eClass classId, eGender gender);

    /// With an inventory, only that may change equipment: the functions that take ids do nothing.
    void InitBaseEquipment(eGender newGender, eClass classId, bool belongsToInventoryComponent);

    // Id 0 removes the current piece.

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

    /// The current piece; null for an empty or invalid slot.
    std::shared_ptr<Equipment> GetEquipment(eEquipmentSlot slot) const;
    std::shared_ptr<Equipment> GetHair() const { return hair; }
    /// The rig's own parts for a slot; null for an invalid slot.
    const Objects* GetBaseEqupiment(eEquipmentSlot slot) const;

    /// Puts the gradient on the renderer's own material if that has such a property.
    static void SetGradient(Renderer& renderer, std::string_view property, Texture& gradient);

private:
    using Renderers = std::vector<Ref<Renderer>>;

    /// Pieces that are equipped by id are cached for reuse.
    std::shared_ptr<Equipment> GetEquipmentInst(EquipmentModel& model);
    /// Binds the piece to the skeleton and shows it. False if that fails.
    bool PutOn(Equipment& piece);
    void TakeOff(Equipment* piece);
    bool ReplaceDye(Ref<DyeModel>& current, DyeModel* dye, DyeModel::eType type, const Renderers& base,
                    std::string_view property);

    std::array<std::shared_ptr<Equipment>, kSlots> equipments;
    std::shared_ptr<Equipment> hair;
    std::map<int32_t, std::shared_ptr<Equipment>> equipmentInst;
    Objects baseWeapons;
    /// The rig's own baseHelm, for when the hair is taken off.
    Objects bareHead;
    Renderers baseSkinRenderers;
    Renderers baseHairDyeRenderers;
    Renderers basePrimaryDyeRenderers;
    Ref<DyeModel> currentSkin;
    Ref<DyeModel> currentHairDye;
    Ref<DyeModel> currentArmorDye;
    bool belongsToInventory = false;
    eGender gender = eGender::Male;
    float weaponScale = 1;
};

}  // namespace game
