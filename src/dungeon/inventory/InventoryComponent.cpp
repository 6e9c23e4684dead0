/*
 * Prepares a character's inventory and dresses its rig, either from a stored record or, without
 * one, from a table of player attributes. Initialize drives it all: it reads the looks, takes off
 * what was worn, finds the swap system on the rig, sets the base parts and dyes, and then puts on
 * hair, head and items. The order matters, since the old swap system is needed to undress and the
 * new one must be set up before it can be dyed. The component also listens to the record's load
 * event for spirits while it is enabled.
 */
#include "dungeon/inventory/InventoryComponent.h"

#include "characters/stats/StatsComponent.h"
#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "dungeon/inventory/EquipmentSwapSystem.h"
#include "dungeon/items/GlobalItemData.h"
#include "dungeon/items/ItemCatalogs.h"
#include "dungeon/records/CharacterRecord.h"
#include "engine/base/Describe.h"
#include "realtime/Replication.h"
#include "shell/util/development/DebugSystem.h"

namespace game {

// UseHealthPotion passes its function's name to CallOthers as text, so renaming a function here
// means changing such strings too.
DESCRIBE_MEMBERS(InventoryComponent, SetEquipmentRPC, SetHairRPC, SetHeadRPC, ActivateSpiritRPC,
                 DeactivateSpiritInSlotRPC, DeactivateSpiritRPC, UseHealthPotionRPC)

InventoryComponent::InventoryComponent() = default;
InventoryComponent::~InventoryComponent() = default;

void InventoryComponent::OnEnabled() {
    if (!characterRecord) return;
    QZ::Action<>& onLoad = characterRecord->SpiritsRecord.LoadEvent;
    // Removed before it is added, because DressFromRecord calls this as well. Otherwise one load
    // could call the handler twice.
    onLoad.Remove(this, &InventoryComponent::OnSpiritsLoad);
    onLoad.Add(this, &InventoryComponent::OnSpiritsLoad);
}

void InventoryComponent::OnDisabled() {
    // Without this the record would go on calling a disabled component.
    if (characterRecord) characterRecord->SpiritsRecord.LoadEvent.Remove(this, &InventoryComponent::OnSpiritsLoad);
}

// Can be called again, also for another character. If isUseCharacterRecord is false, the record
// set earlier stays, and the table is used only if there is none.
void InventoryComponent::Initialize(bool isUseCharacterRecord, CharacterRecord* record, const Table& playerAttributes) {
    if (isUseCharacterRecord) {
        // Unsubscribes from the old record while the pointer still leads to it. DressFromRecord
        // subscribes to the new one.
        OnDisabled();
        characterRecord = record;
        if (!record) QZ::Debug::LogError("We can not find current character record");
    }
    const Looks looks = characterRecord ? LooksOf(*characterRecord) : LooksOf(playerAttributes);
    // Set before CreateDefaultWeapon, which reads the member.
    gender = looks.gender;
    onDyeChange(looks.skin, DyeModel::eType::Skin);
    onDyeChange(looks.hair, DyeModel::eType::Hair);
    onDyeChange(looks.armor, DyeModel::eType::Armor);

    // Must run before the next line replaces the pointer: the old pieces have to be taken off the
    // swap system that wears them.
    TakeEverythingOff();
    equipmentSwapSystem = GetSceneObject().GetBelow<game::EquipmentSwapSystem>(Search::All);
    if (!equipmentSwapSystem) {
        DebugSystem::LogWarning("You need to put EquipmentSwapSystem in character model");
        return;
    }
    CreateDefaultWeapon(looks.characterClass);
    // The true makes the swap system refuse changes by id, so this component works with its
    // overloads for pieces. The call comes before the dyes because it collects the renderers they
    // colour.
    equipmentSwapSystem->InitBaseEquipment(gender, looks.characterClass, true);
    equipmentSwapSystem->SetSkin(looks.skin);
    equipmentSwapSystem->SetHairDye(looks.hair);
    equipmentSwapSystem->SetArmorDye(looks.armor);
    InitializeSpirits();
    if (characterRecord) DressFromRecord();
    else DressFromAttributes(playerAttributes);
    // Comes last, so the resources are reset with the equipment already on.
    if (auto* stats = GetSceneObject().Get<StatsComponent>()) stats->ResetResources();
}

InventoryComponent::Looks InventoryComponent::LooksOf(const CharacterRecord& record) {
    const DyeCatalog& dyes = DyeCatalog::Instance();
    const CharacterRecordEntryCustomization& chosen = record.CustomizationRecord;
    return {dyes.GetModel(chosen.skinDyeID), dyes.GetModel(chosen.hairDyeID), dyes.GetModel(chosen.armorDyeID),
            record.GeneralRecord.characterClass, record.GeneralRecord.gender};
}

InventoryComponent::Looks InventoryComponent::LooksOf(const Table& playerAttributes) {
    const auto dye = [&](std::string_view key, std::string_view defaultName) {
        const DyeCatalog& dyes = DyeCatalog::Instance();
        // The default name is used only if the key is missing. A key that is present is looked up
        // by its id, even if that id is 0.
        if (!playerAttributes.Contains(key)) return dyes.GetModel(defaultName);
        return dyes.GetModel(QZ::Dot::Integer(key, playerAttributes, 0));
    };
    return {dye("skinDyeID", "Default Skin"), dye("hairDyeID", "Default Hair"), dye("armorDyeID", "Default Armor"),
            static_cast<eClass>(QZ::Dot::Integer("Class", playerAttributes, 0)),
            static_cast<eGender>(QZ::Dot::Integer("Gender", playerAttributes, 0))};
}

void InventoryComponent::CreateDefaultWeapon(eClass characterClass) {
    const ItemModel* model = GlobalItemData::Instance().GetDefaultWeapon(characterClass);
    if (!model) {
        // Drops the weapon of an earlier initialization, which could belong to another class.
        defaultWeapon = nullptr;
        return;
    }
    auto item = std::make_shared<ItemInstance>(model->id, 1, eItemRarity::Common);
    defaultWeapon = Equipment::CreateEquipment(GetSceneObject(), std::move(item), gender);
}

/// For a component that is initialized again, possibly for another character.
void InventoryComponent::TakeEverythingOff() {
    for (size_t index = 0; index < EquipmentSwapSystem::kSlots; ++index) {
        const auto slot = static_cast<eEquipmentSlot>(index);
        // Runs even without a swap system, because bonuses are counted apart from what the rig
        // shows.
        CountBonuses(slot, nullptr);
        if (equipmentSwapSystem) equipmentSwapSystem->SwapEquipment(nullptr, slot);
    }
    // Hair lies outside the slots, so the loop does not reach it.
    if (equipmentSwapSystem) equipmentSwapSystem->SwapHair(nullptr);
}

void InventoryComponent::DressFromRecord() {
    // Subscribes to the record that Initialize has just set. A disabled component skips this and
    // subscribes when it is enabled.
    if (IsActiveAndEnabled()) OnEnabled();
    const EquipmentCatalog& catalog = EquipmentCatalog::Instance();
    const CharacterRecordEntryCustomization& chosen = characterRecord->CustomizationRecord;
    SetHair(catalog.GetModel(chosen.hairID), false);
    SetHead(catalog.GetModel(chosen.headID), false);
    // The weapon slot is set explicitly, because the loop below passes over slots without an item.
    SetEquipment(nullptr, eEquipmentSlot::Weapon, false, false);

    const auto* stats = GetSceneObject().Get<StatsComponent>();
    for (int index = 0; index < static_cast<int>(EquipmentSwapSystem::kSlots); ++index) {
        const auto slot = static_cast<eEquipmentSlot>(index);
        // The head comes from the customization above, not from the equipped items.
        if (slot == eEquipmentSlot::Head) continue;
        const ItemPtr item = characterRecord->EquipmentRecord.GetEquippedItemBySlot(index);
        if (!item) continue;
        const ItemModel* model = item->Model();
        // The slot is taken from the item's art, not from the index under which the record stores
        // it.
        if (model && model->itemArt) SetEquipment(item, model->itemArt->slot, false, false);
        // An item that doesn't fit the level is put on first and then removed by the regular
        // unequip function. Without stats there is no level to compare, and the item stays on.
        if (stats && !item->IsLevelFit(stats->Level)) UnequipEquipmentInSlot(slot);
    }
}

void InventoryComponent::DressFromAttributes(const Table& playerAttributes) {
    const auto modelOf = [&](std::string_view key) {
        return EquipmentCatalog::Instance().GetModel(QZ::Dot::Integer(key, playerAttributes, 0));
    };
    const EquipmentModel* hair = modelOf("hairID");
    // Having no hair model is a valid look and is not logged; only a model that can't be put on is
    // an error.
    if (hair && !SetHair(hair, false)) QZ::Debug::LogError("Failed initial hair setup!");
    SetHead(modelOf("Head"), false);
    for (int index = 0; index < static_cast<int>(EquipmentSwapSystem::kSlots); ++index) {
        const auto slot = static_cast<eEquipmentSlot>(index);
        // The slot's name is also its key in the table, so renaming a slot changes which
        // attributes are read.
        const std::string name = ToText(slot);
        if (slot == eEquipmentSlot::Head || !playerAttributes.Contains(name)) continue;
        const ItemPtr item = ItemInstance::FromHashtable(playerAttributes[name]);
        // An item whose model is not found is skipped, and the slot stays as it was. Unlike
        // DressFromRecord, this path compares no levels.
        if (item->Model()) Wear(item, slot, false);
    }
}

}  // namespace game
