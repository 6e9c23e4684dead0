/*
 * Swaps the meshes a character rig shows: a worn piece is bound to the skeleton and attached, and
 * the rig's own parts for that slot are hidden behind it. InitBaseEquipment comes first, because
 * it sets the gender and weapon scale used for later pieces and gathers the renderers that the dye
 * setters recolour. The overloads that take ids check permission, look up a model and pass a
 * cached piece to the overloads that take pointers, which do the swap. Hair is kept outside the
 * slots and works by replacing the contents of baseHelm, so a helm covers hair just as it covers a
 * bare head.
 */
#include "dungeon/inventory/EquipmentSwapSystem.h"

#include "dungeon/items/ItemCatalogs.h"
#include "engine/base/Describe.h"
#include "engine/stage/looks/Material.h"
#include "engine/stage/looks/Renderer.h"
#include "shell/util/development/DebugSystem.h"

namespace game {

DESCRIBE_MEMBERS(EquipmentSwapSystem, rootBone, leftHand, rightHand, baseChest, baseLeg, baseGlove, baseHelm, baseHead,
                 baseRightWeaponPrefab, baseLeftWeaponPrefab)

static void Show(const EquipmentSwapSystem::Objects& objects, bool isShown) {
    for (const Ref<SceneObject>& object : objects) {
        if (object) object->SetActive(isShown);
    }
}

/// Null if it can't be dyed that way.
static Renderer* GetDyeable(const Ref<SceneObject>& object, std::string_view property) {
    auto* renderer = object ? object->Get<Renderer>() : nullptr;
    // The test reads only the first shared material, so a property found on a later material does
    // not count.
    if (!renderer || renderer->sharedMaterials.empty()) return nullptr;
    const Material* material = renderer->sharedMaterials.front().Get();
    return material && material->Has(property) ? renderer : nullptr;
}

float EquipmentSwapSystem::GetWeaponScaleForClassAndGender(eClass classId, eGender gender) {
    const bool isMale = gender == eGender::Male;
    if (classId == eClass::Sorcerer) return isMale ? 1.35f : 1.0f;
    if (classId == eClass::Barbarian) return isMale ? 1.0f : 0.75f;
    return 1;
}

// Can be called again for the same rig: the old base weapons are destroyed and the renderer lists
// are rebuilt. Worn hair should be off by then, because baseHelm is read here as the rig's own
// part.
void EquipmentSwapSystem::InitBaseEquipment(eGender newGender, eClass classId, bool belongsToInventoryComponent) {
    gender = newGender;
    belongsToInventory = belongsToInventoryComponent;
    weaponScale = GetWeaponScaleForClassAndGender(classId, gender);

    // The exchange empties the member before the first object is destroyed, so baseWeapons never
    // lists a destroyed weapon.
    for (const Ref<SceneObject>& weapon : std::exchange(baseWeapons, {})) Destroy(weapon.Get());
    const auto hold = [this](const Objects& prefabs, const Ref<SceneObject>& hand) {
        for (const Ref<SceneObject>& prefab : prefabs) {
            if (!prefab) continue;
            // Without a hand bone the weapon hangs on the rig itself. The local position and
            // rotation are then reset, so the clone sits exactly at its parent whatever the
            // template held.
            SceneObject& weapon = Clone(*prefab, hand ? hand.Get() : &GetSceneObject());
            weapon.SetLocalPosition(Vec3(0));
            weapon.SetLocalRotation(Quat(1, 0, 0, 0));
            weapon.SetLocalScale(Vec3(weaponScale));
            baseWeapons.emplace_back(&weapon);
        }
    };
    hold(baseRightWeaponPrefab, rightHand);
    hold(baseLeftWeaponPrefab, leftHand);
    baseSkinRenderers.clear();
    baseHairDyeRenderers.clear();
    basePrimaryDyeRenderers.clear();
    // The lists are already empty here, so later dyes colour no body parts on such a rig. They are
    // still remembered and still reach worn pieces.
    if (baseWeapons.empty()) return;

    const auto collect = [](const Objects& objects, std::string_view property, Renderers& renderers) {
        for (const Ref<SceneObject>& object : objects) {
            if (Renderer* renderer = GetDyeable(object, property)) renderers.emplace_back(renderer);
        }
    };
    // A part can land in both lists, for example a chest whose material has a skin and a primary
    // gradient. Helm parts are left out because their primary gradient follows the hair dye, not
    // the armor dye.
    for (const Objects* parts : {&baseChest, &baseLeg, &baseGlove, &baseHead}) {
        collect(*parts, SkinProperty, baseSkinRenderers);
        collect(*parts, PrimaryDyeProperty, basePrimaryDyeRenderers);
    }
    collect(baseHelm, PrimaryDyeProperty, baseHairDyeRenderers);
}

std::shared_ptr<Equipment> EquipmentSwapSystem::GetEquipment(eEquipmentSlot slot) const {
    const auto index = static_cast<size_t>(slot);
    // The cast to an unsigned type turns a negative slot into a huge index, so one comparison
    // rejects both ends of the range.
    return index < kSlots ? equipments[index] : nullptr;
}

// Also serves as the validity test for slots in both SwapEquipment overloads. For weapons it gives
// the clones in the hands, not the templates.
const EquipmentSwapSystem::Objects* EquipmentSwapSystem::GetBaseEqupiment(eEquipmentSlot slot) const {
    switch (slot) {
        case eEquipmentSlot::Chest: return &baseChest;
        case eEquipmentSlot::Leg: return &baseLeg;
        case eEquipmentSlot::Glove: return &baseGlove;
        case eEquipmentSlot::Helm: return &baseHelm;
        case eEquipmentSlot::Head: return &baseHead;
        case eEquipmentSlot::Weapon: return &baseWeapons;
    }
    return nullptr;
}

std::shared_ptr<Equipment> EquipmentSwapSystem::GetEquipmentInst(EquipmentModel& model) {
    // The reference points into the map, so a new piece is stored by the assignment below. If
    // creation gives null, the entry stays null and the next request tries again.
    std::shared_ptr<Equipment>& piece = equipmentInst[model.id];
    if (!piece) piece = Equipment::CreateEquipment(GetSceneObject(), model, gender);
    return piece;
}

bool EquipmentSwapSystem::PutOn(Equipment& piece) {
    if (!rootBone) rootBone = &GetSceneObject();
    // Binding comes before Attach because it creates the meshes when there are none yet. On
    // failure nothing is attached, and the callers use the result to leave the rig's own parts
    // visible.
    if (!piece.AssignBones(rootBone.Get())) {
        DebugSystem::LogWarning("Failed to assign bones for equipment - " + piece.ToString());
        return false;
    }
    piece.Attach(&GetSceneObject(), rightHand.Get(), leftHand.Get(), true);
    return true;
}

// Hides the piece but keeps its meshes, so a cached piece can be put on again without being
// rebuilt.
void EquipmentSwapSystem::TakeOff(Equipment* piece) {
    if (piece) piece->Attach(&GetSceneObject(), rightHand.Get(), leftHand.Get(), false);
}

eSwapResult EquipmentSwapSystem::SwapEquipment(int32_t id, eEquipmentSlot slot) {
    if (!GetBaseEqupiment(slot)) return eSwapResult::InvalidSlot;
    if (belongsToInventory) return eSwapResult::BelongsToInventory;
    const std::shared_ptr<Equipment> worn = GetEquipment(slot);
    if (worn && worn->Model()->id == id) return eSwapResult::RepeatedEquipment;
    // Id 0 on an empty slot is reported as InvalidEquipment, because there is nothing to remove.
    if (id == 0) return worn ? SwapEquipment(nullptr, slot) : eSwapResult::InvalidEquipment;

    EquipmentModel* model = EquipmentCatalog::Instance().GetModel(id);
    if (!model || model->isHair) return eSwapResult::InvalidSlot;
    return SwapEquipment(GetEquipmentInst(*model), slot);
}

// Does not test belongsToInventory: this is the way in for the inventory component, which owns the
// pieces it passes. A null piece empties the slot.
eSwapResult EquipmentSwapSystem::SwapEquipment(std::shared_ptr<Equipment> piece, eEquipmentSlot slot) {
    const Objects* base = GetBaseEqupiment(slot);
    if (!base) return eSwapResult::InvalidSlot;
    std::shared_ptr<Equipment>& worn = equipments[static_cast<size_t>(slot)];
    // Also true when both are null, so emptying an empty slot changes nothing.
    if (worn == piece) return eSwapResult::RepeatedEquipment;
    // Must come before the assignment: worn refers to the slot itself, and afterwards the old
    // piece could no longer be hidden.
    TakeOff(worn.get());
    worn = std::move(piece);

    bool isCovered = false;
    if (worn) {
        const bool isWeapon = slot == eEquipmentSlot::Weapon;
        // Set before PutOn, because the scale takes effect in Attach. A male Sorcerer's weapon
        // gets 1.35, a female Barbarian's 0.75.
        if (isWeapon) worn->Scale = weaponScale;
        // Also on a rig without base weapons: it has nothing to hide, but the player must see the new weapon.
        isCovered = PutOn(*worn);
        if (isCovered && !isWeapon) {
            // The dye setters reach only pieces worn at the time of the call, so a new piece has
            // to be given the current dyes here.
            worn->SetCurrentSkin(currentSkin.Get());
            worn->SetCurrentPrimary(worn->IsHair() ? currentHairDye.Get() : currentArmorDye.Get());
        }
    }
    // The rig's own parts return when the slot is emptied and also when the bones could not be
    // bound, so the body shows no gap. For the helm slot these parts may be the worn hair.
    Show(*base, !isCovered);
    return eSwapResult::Success;
}

eSwapResult EquipmentSwapSystem::SwapHair(int32_t id) {
    if (belongsToInventory) return eSwapResult::BelongsToInventory;
    if (hair && hair->Model()->id == id) return eSwapResult::RepeatedEquipment;
    if (id == 0) return hair ? SwapHair(nullptr) : eSwapResult::InvalidEquipment;

    EquipmentModel* model = EquipmentCatalog::Instance().GetModel(id);
    if (!model || !model->isHair) return eSwapResult::InvalidSlot;
    return SwapHair(GetEquipmentInst(*model));
}

eSwapResult EquipmentSwapSystem::SwapHair(std::shared_ptr<Equipment> newHair) {
    if (hair == newHair) return eSwapResult::RepeatedEquipment;
    TakeOff(hair.get());
    // Saved only on the step from no hair to hair. When one hair replaces another, baseHelm holds
    // the old hair's objects, and saving those would lose the rig's own parts.
    if (!hair) bareHead = baseHelm;
    hair = std::move(newHair);
    // A helm hides the hair, and shows it again when it is taken off.
    const std::shared_ptr<Equipment> helm = GetEquipment(eEquipmentSlot::Helm);
    // Visible is tested and not just the presence of a helm: one that failed to bind covers
    // nothing, so the hair must stay in view.
    const bool isHidden = helm && helm->Visible();
    if (!hair) {
        baseHelm = bareHead;
        Show(baseHelm, !isHidden);
        return eSwapResult::Success;
    }
    if (PutOn(*hair)) {
        // The old parts are hidden while the list still names them. Then the list is filled with
        // the hair's objects, so that later helm swaps hide and show the hair.
        Show(baseHelm, false);
        baseHelm.clear();
        for (SceneObject* object : hair->GetGameObjects()) baseHelm.emplace_back(object);
        Show(baseHelm, !isHidden);
    }
    hair->SetCurrentSkin(currentSkin.Get());
    hair->SetCurrentPrimary(currentHairDye.Get());
    return eSwapResult::Success;
}

void EquipmentSwapSystem::SetGradient(Renderer& renderer, std::string_view property, Texture& gradient) {
    // The property is checked on the shared material first, so GetMaterial is not called for a
    // renderer that can't take the gradient.
    if (GetDyeable(&renderer.GetSceneObject(), property)) renderer.GetMaterial()->Set(property, &gradient);
}

// Returns true only if the dye really changed, and the setters then go on to the worn pieces. All
// tests come before the assignment, so a refused dye leaves the current one in force. The type
// test stops a hair dye id from being used as skin.
bool EquipmentSwapSystem::ReplaceDye(Ref<DyeModel>& current, DyeModel* dye, DyeModel::eType type, const Renderers& base,
                                     std::string_view property) {
    if (!dye || current == dye || dye->type != type) return false;
    Texture* gradient = dye->GradientMap();
    if (!gradient) return false;
    current = dye;
    for (const Ref<Renderer>& renderer : base) {
        if (renderer) SetGradient(*renderer, property, *gradient);
    }
    return true;
}

void EquipmentSwapSystem::SetSkin(int32_t id) {
    SetSkin(DyeCatalog::Instance().GetModel(id));
}

void EquipmentSwapSystem::SetSkin(DyeModel* dye) {
    if (!ReplaceDye(currentSkin, dye, DyeModel::eType::Skin, baseSkinRenderers, SkinProperty)) return;
    for (const auto& piece : equipments) {
        // Weapons are skipped here as in SwapEquipment, which gives them no dyes either.
        if (piece && !piece->Model()->IsWeapon()) piece->SetCurrentSkin(dye);
    }
}

void EquipmentSwapSystem::SetHairDye(int32_t id) {
    SetHairDye(DyeCatalog::Instance().GetModel(id));
}

void EquipmentSwapSystem::SetHairDye(DyeModel* dye) {
    if (!ReplaceDye(currentHairDye, dye, DyeModel::eType::Hair, baseHairDyeRenderers, PrimaryDyeProperty)) return;
    const std::shared_ptr<Equipment> helm = GetEquipment(eEquipmentSlot::Helm);
    // A piece in the helm slot can itself be hair. It then follows the hair dye, and SetArmorDye
    // passes over it.
    if (helm && helm->IsHair()) helm->SetCurrentPrimary(dye);
    if (hair) hair->SetCurrentPrimary(dye);
}

void EquipmentSwapSystem::SetArmorDye(int32_t id) {
    SetArmorDye(DyeCatalog::Instance().GetModel(id));
}

void EquipmentSwapSystem::SetArmorDye(DyeModel* dye) {
    if (!ReplaceDye(currentArmorDye, dye, DyeModel::eType::Armor, basePrimaryDyeRenderers, PrimaryDyeProperty)) return;
    for (const auto& piece : equipments) {
        // Uses the same split as SwapEquipment: hair pieces take the hair dye, other pieces except
        // weapons the armor dye. The two places must agree, or a piece would change colour when it
        // is put on again.
        if (piece && !piece->Model()->IsWeapon() && !piece->IsHair()) piece->SetCurrentPrimary(dye);
    }
}

}  // namespace game
