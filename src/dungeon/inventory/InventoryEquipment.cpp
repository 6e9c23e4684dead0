// Equipment, hair, head and dyes of the inventory.

#include "characters/stats/StatsComponent.h"
#include "dungeon/inventory/EquipmentSwapSystem.h"
#include "dungeon/inventory/InventoryComponent.h"
#include "dungeon/items/ItemCatalogs.h"
#include "dungeon/records/CharacterRecord.h"
#include "engine/base/text/Format.h"
#include "realtime/Replication.h"
#include "shell/audio/CorvaneAudio.h"
#include "shell/audio/SoundEvents.h"
#include "shell/events/EventManager.h"
#include "shell/events/InventoryEvents.h"
#include "shell/util/development/DebugSystem.h"

namespace game {

// Dresses the hero: pieces are built from items or models, put on the rig through the swap system,
// stored in the record on request and announced to listeners. Public setters check their input and
// then use a shared private step, which the remote calls enter directly with saving switched off,
// so a copy of the hero never writes a record. Stat bonuses belong to worn items and are tracked
// per slot apart from the rig, while hair, heads and dyes change looks alone. Without a rig,
// setters for equipment, hair and heads change nothing and the getters return null.
static bool IsSlot(eEquipmentSlot slot) {
    return static_cast<size_t>(slot) < EquipmentSwapSystem::kSlots;
}

bool InventoryComponent::SetEquipment(const ItemPtr& item, eEquipmentSlot slot, bool saveRecord, bool isUserDriven) {
    // Wear uses the rig and indexes the record by slot without checks of its own, so both must be
    // checked here.
    if (!equipmentSwapSystem || !IsSlot(slot)) return false;
    Wear(item, slot, saveRecord);
    if (isUserDriven) {
        PlayItemDropSound(slot);
        // The voice depends on the record's gender and class, and taking a piece off has the drop
        // sound alone.
        if (item && characterRecord)
            PlayItemEquipSound(characterRecord->GetGender(), characterRecord->GetCharacterClass(), slot);
    }
    // An empty optional tells the other clients to empty the slot. They are sent false for saving,
    // whatever was asked for here.
    CallOthers(*this, "SetEquipmentRPC", item ? std::optional(*item) : std::nullopt, slot, false);
    return true;
}

// The slot arrives as a plain number from another client, so it is checked before it is used as an
// index. The save flag is ignored.
void InventoryComponent::SetEquipmentRPC(const ItemPtr& item, int32_t slot, bool) {
    if (equipmentSwapSystem && IsSlot(static_cast<eEquipmentSlot>(slot)))
        Wear(item, static_cast<eEquipmentSlot>(slot), false);
}

// The common path of local and remote changes. Callers must have checked the rig and the slot.
// Bonuses and the record come first, then the rig and at last the events, so listeners that read
// stats or the record already find the new piece.
void InventoryComponent::Wear(const ItemPtr& item, eEquipmentSlot slot, bool saveRecord) {
    const std::shared_ptr<Equipment> piece = Equipment::CreateEquipment(GetSceneObject(), item, gender);
    // An empty weapon slot still counts the default weapon's bonuses. The rig, the record and the
    // listeners are told that the slot is empty, so this piece shows up in the stats alone.
    const bool isBareHanded = !piece && slot == eEquipmentSlot::Weapon;
    CountBonuses(slot, isBareHanded ? defaultWeapon : piece);
    // The unique id is stored, with 0 for an empty slot, which is also how PutOn reads it.
    if (characterRecord && saveRecord)
        characterRecord->EquipmentRecord.equipmentIDs[static_cast<size_t>(slot)] = piece ? item->UID() : 0;

    const eSwapResult result = equipmentSwapSystem->SwapEquipment(piece, slot);
    // A swap that didn't succeed is logged and doesn't stop the events below.
    if (result != eSwapResult::Success) {
        DebugSystem::Log(
            Format("Failed to set Equipment ({0}) in slot {1}: {2}", piece ? piece->ToString() : "null", slot, result));
    }
    EventManager::Raise(EquipmentChangedEvent{.isEquip = piece != nullptr, .inSlot = slot});
    onEquipmentChange(piece.get(), slot);
    if (slot == eEquipmentSlot::Weapon) OnWeaponChanged();
}

// The object that applied the bonuses must also remove them, so it is held here until its
// successor arrives. Without stats nothing is recorded, since nothing was applied that would have
// to be taken back later.
void InventoryComponent::CountBonuses(eEquipmentSlot slot, std::shared_ptr<Equipment> piece) {
    auto* stats = GetSceneObject().Get<StatsComponent>();
    if (!stats) return;
    // A slot used for the first time gets a null entry here, so there is nothing to remove. The
    // reference lets the new piece take over the same entry.
    std::shared_ptr<Equipment>& counted = countedPieces[slot];
    if (counted) counted->RemoveBonuses(*stats);
    counted = std::move(piece);
    if (counted) counted->ApplyBonuses(*stats);
}

// The auto-attack spirit is the same as before, but it is announced again so that its listeners
// can take the new weapon into account.
void InventoryComponent::OnWeaponChanged() {
    if (const SpiritPtr spirit = GetSpirit(AutoAttackSlot)) onAutoAttackSpiritActivated(*spirit);
}

bool InventoryComponent::UnequipEquipmentInSlot(eEquipmentSlot slot) {
    return SetEquipment(nullptr, slot, true, true);
}

bool InventoryComponent::DestroyEquipmentInSlot(eEquipmentSlot slot) {
    if (!IsSlot(slot)) return false;
    // Raised while the piece is still worn, and not at all for an invalid slot.
    EventManager::Raise(DiscardItemEvent());
    return SetEquipment(nullptr, slot, true, true);
}

bool InventoryComponent::EquipItem(const ItemPtr& item) {
    const ItemModel* model = item ? item->Model() : nullptr;
    if (!model || !model->itemArt) return false;
    const eEquipmentSlot slot = model->itemArt->slot;
    // The slot is emptied as a full step of its own, so listeners and other players see a removal
    // before the new piece. If that step fails, the item isn't tried.
    return UnequipEquipmentInSlot(slot) && SetEquipment(item, slot, true, true);
}

Equipment* InventoryComponent::GetEquipmentInSlot(eEquipmentSlot slot) const {
    return equipmentSwapSystem ? equipmentSwapSystem->GetEquipment(slot).get() : nullptr;
}

// Hair, heads and dyes reach other players through the player's published attributes.

bool InventoryComponent::SetHair(const EquipmentModel* newHair, bool saveRecord) {
    if (!newHair || !newHair->isHair) return false;
    WearHair(newHair->id, saveRecord);
    return true;
}

void InventoryComponent::SetHairRPC(int32_t hairId, bool) {
    WearHair(hairId, false);
}

// Hair has its own place on the rig and takes no part in bonuses. The id is looked up again
// because a remote call brings nothing else; an unknown id leaves the present hair and the record
// alone.
void InventoryComponent::WearHair(int32_t modelId, bool saveRecord) {
    EquipmentModel* model = EquipmentCatalog::Instance().GetModel(modelId);
    if (!model || !equipmentSwapSystem) return;
    const std::shared_ptr<Equipment> piece = Equipment::CreateEquipment(GetSceneObject(), *model, gender);
    if (characterRecord && saveRecord) characterRecord->CustomizationRecord.hairID = modelId;
    equipmentSwapSystem->SwapHair(piece);
    onHairChange(piece.get(), eEquipmentSlot::Helm);
}

Equipment* InventoryComponent::GetHair() const {
    return equipmentSwapSystem ? equipmentSwapSystem->GetHair().get() : nullptr;
}

bool InventoryComponent::SetHead(const EquipmentModel* newHead, bool saveRecord) {
    if (!newHead) return false;
    WearHead(newHead->id, saveRecord);
    return true;
}

void InventoryComponent::SetHeadRPC(int32_t headId, bool) {
    WearHead(headId, false);
}

// Unlike hair, a head sits in an ordinary slot of the rig, but it goes there without Wear: no
// bonuses are counted and its id is stored with the customization, not with the equipment.
void InventoryComponent::WearHead(int32_t modelId, bool saveRecord) {
    EquipmentModel* model = EquipmentCatalog::Instance().GetModel(modelId);
    if (!model || !equipmentSwapSystem) return;
    const std::shared_ptr<Equipment> piece = Equipment::CreateEquipment(GetSceneObject(), *model, gender);
    if (characterRecord && saveRecord) characterRecord->CustomizationRecord.headID = modelId;
    equipmentSwapSystem->SwapEquipment(piece, eEquipmentSlot::Head);
    onEquipmentChange(piece.get(), eEquipmentSlot::Head);
}

// The three dye setters work alike. A dye of another type, or the one already worn, is dropped, so
// listeners hear of real changes only. Without a rig the worn dye reads as null, so a valid dye
// still reaches the record and the listeners.
void InventoryComponent::SetSkin(DyeModel* dye) {
    if (!dye || dye->type != DyeModel::eType::Skin || dye == GetSkinDye()) return;
    if (equipmentSwapSystem) equipmentSwapSystem->SetSkin(dye);
    if (characterRecord) characterRecord->CustomizationRecord.skinDyeID = dye->id;
    onDyeChange(dye, dye->type);
}

void InventoryComponent::SetHairDye(DyeModel* dye) {
    if (!dye || dye->type != DyeModel::eType::Hair || dye == GetHairDye()) return;
    if (equipmentSwapSystem) equipmentSwapSystem->SetHairDye(dye);
    if (characterRecord) characterRecord->CustomizationRecord.hairDyeID = dye->id;
    onDyeChange(dye, dye->type);
}

void InventoryComponent::SetArmorDye(DyeModel* dye) {
    if (!dye || dye->type != DyeModel::eType::Armor || dye == GetArmorDye()) return;
    if (equipmentSwapSystem) equipmentSwapSystem->SetArmorDye(dye);
    if (characterRecord) characterRecord->CustomizationRecord.armorDyeID = dye->id;
    onDyeChange(dye, dye->type);
}

DyeModel* InventoryComponent::GetSkinDye() const {
    return equipmentSwapSystem ? equipmentSwapSystem->GetSkinDye() : nullptr;
}

DyeModel* InventoryComponent::GetHairDye() const {
    return equipmentSwapSystem ? equipmentSwapSystem->GetHairDye() : nullptr;
}

DyeModel* InventoryComponent::GetArmorDye() const {
    return equipmentSwapSystem ? equipmentSwapSystem->GetArmorDye() : nullptr;
}

void InventoryComponent::ValidateItemInstances() {
    if (!characterRecord) return;
    for (int index = 0; index < static_cast<int>(EquipmentSwapSystem::kSlots); ++index) {
        const auto slot = static_cast<eEquipmentSlot>(index);
        Equipment* piece = GetEquipmentInSlot(slot);
        // An empty slot, or a piece that wasn't made from an item, has nothing to compare with the
        // record.
        if (!piece || !piece->Item) continue;
        const ItemPtr stored = characterRecord->EquipmentRecord.GetEquippedItemBySlot(index);
        // Equal items just trade the object: the piece stays on the rig and its bonuses stay
        // applied. Otherwise the slot is emptied, which also stores 0 for it and tells the other
        // players.
        if (piece->Item->IsEqual(stored.get())) piece->Item = stored;
        else UnequipEquipmentInSlot(slot);
    }
    ItemInventoryChangedEvent();
}

void InventoryComponent::PutOn(std::span<const int32_t> itemIds) {
    if (!characterRecord) return;
    const SecureCharacterRecordEntryEquipment& equipment = characterRecord->EquipmentRecord;
    for (size_t index = 0; index < itemIds.size(); ++index) {
        const int32_t id = itemIds[index];
        // Slots that already match are skipped, which spares a rebuilt piece, events and a remote
        // call. With 0 and 17 stored and 0 and 23 wanted, just the second slot is changed.
        if (equipment.equipmentIDs[index] == id) continue;
        const auto found = std::ranges::find(equipment.items, id, &ItemInstance::UID);
        const ItemPtr item = found == equipment.items.end() ? nullptr : *found;
        // A missing item and a wanted empty slot both give null here, so the id tells them apart.
        // The change is saved but plays no sounds.
        if (item || id == 0) SetEquipment(item, static_cast<eEquipmentSlot>(index), true, false);
    }
}

void InventoryComponent::PlayItemDropSound(eEquipmentSlot slot) {
    const auto sound = [&] {
        switch (slot) {
            case eEquipmentSlot::Chest: return eSoundEvent::SFX_UI_Inventory_Chainmail;
            case eEquipmentSlot::Leg: return eSoundEvent::SFX_UI_Inventory_Leather;
            case eEquipmentSlot::Glove: return eSoundEvent::SFX_UI_Inventory_Cloth;
            case eEquipmentSlot::Helm:
            case eEquipmentSlot::Head: return eSoundEvent::SFX_UI_Inventory_MetalHelm;
            case eEquipmentSlot::Weapon: return eSoundEvent::SFX_UI_Inventory_WeaponMetalDull;
        }
        return eSoundEvent::None;
    }();
    if (sound != eSoundEvent::None) CorvaneAudio::PostEvent(sound);
}

/// The sounds of each class and gender follow each other in the order helmet, hands, torso, legs and weapon.
static eSoundEvent GetEquipSound(eGender gender, eClass characterClass, eEquipmentSlot slot) {
    const bool isFemale = gender == eGender::Female;
    eSoundEvent first;
    if (characterClass == eClass::Barbarian) {
        first = isFemale ? eSoundEvent::SFX_Barbarian_Female_Inventory_Helmet
                         : eSoundEvent::SFX_Barbarian_Male_Inventory_Helmet;
    } else if (characterClass == eClass::Sorcerer) {
        first = isFemale ? eSoundEvent::SFX_Sorcerer_Female_Inventory_Helmet
                         : eSoundEvent::SFX_Sorcerer_Male_Inventory_Helmet;
    } else {
        return eSoundEvent::None;
    }
    // Counts on from the helmet's sound: if that were 500, Leg would give 503 and Weapon 504. The
    // enum must keep each group of five together in this order, or other sounds are played.
    const auto nth = [&](int offset) { return static_cast<eSoundEvent>(static_cast<int>(first) + offset); };
    switch (slot) {
        case eEquipmentSlot::Helm:
        case eEquipmentSlot::Head: return nth(0);
        case eEquipmentSlot::Glove: return nth(1);
        case eEquipmentSlot::Chest: return nth(2);
        case eEquipmentSlot::Leg: return nth(3);
        case eEquipmentSlot::Weapon: return nth(4);
    }
    return eSoundEvent::None;
}

void InventoryComponent::PlayItemEquipSound(eGender characterGender, eClass characterClass, eEquipmentSlot slot) {
    const eSoundEvent sound = GetEquipSound(characterGender, characterClass, slot);
    // A class or slot without a sound leaves the earlier one playing and remembered.
    if (sound == eSoundEvent::None) return;
    // The previous sound is ended before the new one starts, so quick changes of equipment don't
    // talk over each other.
    if (previousEquipSound != eSoundEvent::None) CorvaneAudio::PostEvent(previousEquipSound, false);
    CorvaneAudio::PostEvent(sound);
    previousEquipSound = sound;
}

}  // namespace game
