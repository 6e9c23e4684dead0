#include "dungeon/records/SecureCharacterRecordEntry.h"

#include "characters/control/PlayerManager.h"
#include "characters/data/Catalogs.h"
#include "characters/data/GlobalBalanceData.h"
#include "core/json/Dot.h"
#include "dungeon/inventory/InventoryComponent.h"
#include "dungeon/items/ItemInstance.h"
#include "dungeon/items/SpiritSet.h"
#include "dungeon/records/CharacterRecord.h"
#include "dungeon/records/RecordCodec.h"
#include "dungeon/services/EquipmentAPI.h"
#include "dungeon/services/SpiritsAPI.h"
#include "engine/base/Random.h"
#include "shell/util/DebugSystem.h"

namespace game {

using namespace QZ;
using namespace QZ::Lumox;

int32_t SecureCharacterRecordEntry::GetNextUID() {
    int32_t id = 0;
    // Saved slots use both for "none".
    while (id == 0 || id == -1) id = static_cast<int32_t>(GetRandom()());
    return id;
}

void SecureCharacterRecordEntry::Load(const Table& table) {
    RecordCodec::ReadFromHashtable(*this, table);
    // The entry's own table, since the server may write the same content in another way.
    _lastRecordHash = RecordCodec::Hash(RecordCodec::GetRecordHashtable(*this));
}

bool SecureCharacterRecordEntry::HasRecordChanged(const Table& table) const {
    return RecordCodec::Hash(table) != _lastRecordHash;
}

// General

CharacterModel* SecureCharacterRecordEntryGeneral::CharacterModel() {
    if (!_characterModel)
        _characterModel = CharacterCatalog::Instance().GetModel(ClassEnumExtensions::ToString(characterClass));
    return _characterModel.Get();
}

std::vector<ScalarField> SecureCharacterRecordEntryGeneral::ScalarFields() {
    return {{"name", &name}, {"xp", &xp}, {"level", &level}};
}

void SecureCharacterRecordEntryGeneral::SaveUniqueData(Table& table) {
    Table completed;
    for (const int32_t id : completedDungeons) completed.Set(ToText(id), 1);
    table.Set("completedDungeons", completed);
    table.Set("class", characterClass);
    table.Set("gender", gender);
}

void SecureCharacterRecordEntryGeneral::LoadUniqueData(const Table& table) {
    completedDungeons.clear();
    for (const auto& [id, completed] : RecordCodec::ReadIntMap(Dot::Object("completedDungeons", table)))
        completedDungeons.insert(id);
    characterClass = static_cast<eClass>(Dot::Integer("class", table, static_cast<int32_t>(eClass::Barbarian)));
    gender = static_cast<eGender>(Dot::Integer("gender", table, 0));
    _characterModel = nullptr;
}

// Equipment

/// The slots that are saved. What a character wears on the head belongs to its looks.
static constexpr std::pair<std::string_view, size_t> kSavedSlots[] = {
    {"chest", 0}, {"leg", 1}, {"glove", 2}, {"helm", 3}, {"weapon", 5}};

std::shared_ptr<ItemInstance> SecureCharacterRecordEntryEquipment::GetEquippedItemBySlot(int slot) const {
    if (slot < 0 || slot >= static_cast<int>(kSlots) || equipmentIDs[slot] == 0) return nullptr;
    const auto found = std::ranges::find(items, equipmentIDs[slot], &ItemInstance::UID);
    return found == items.end() ? nullptr : *found;
}

bool SecureCharacterRecordEntryEquipment::IsItemEquipped(const ItemInstance& item) const {
    return std::ranges::find(equipmentIDs, item.UID()) != equipmentIDs.end();
}

void SecureCharacterRecordEntryEquipment::RedoUIDs() {
    std::map<int32_t, int32_t> newIds;
    for (const auto& item : items) {
        const int32_t oldId = item->UID();
        item->SetUID(GetNextUID());
        newIds.emplace(oldId, item->UID());
        DebugSystem::Log(ToText(item->UID()), "SecureCharacterRecordEntryEquipment");
    }
    for (int32_t& id : equipmentIDs) {
        const auto found = newIds.find(id);
        id = found == newIds.end() ? 0 : found->second;
    }
}

std::optional<Table> SecureCharacterRecordEntryEquipment::GetHashtableForUpdate() {
    const Table table = RecordCodec::GetRecordHashtable(*this);
    return HasRecordChanged(table) ? std::optional(table) : std::nullopt;
}

void SecureCharacterRecordEntryEquipment::Update() {
    if (const auto table = GetHashtableForUpdate()) Api().Update(_characterRecord.Id, *table, {}, false);
}

void SecureCharacterRecordEntryEquipment::ForceUpdate() {
    Api().Update(_characterRecord.Id, RecordCodec::GetRecordHashtable(*this), {}, true);
}

std::vector<ScalarField> SecureCharacterRecordEntryEquipment::ScalarFields() {
    return {{"maxItems", &maxItems}};
}

void SecureCharacterRecordEntryEquipment::SaveUniqueData(Table& table) {
    for (const auto& [name, slot] : kSavedSlots) table.Set(name, equipmentIDs[slot]);
    List saved;
    for (const auto& item : items) saved.Add(item->ToHashtable());
    table.Set("items", saved);
}

void SecureCharacterRecordEntryEquipment::LoadUniqueData(const Table& table) {
    for (const auto& [name, slot] : kSavedSlots) equipmentIDs[slot] = Dot::Integer(name, table, 0);
    std::ranges::replace(equipmentIDs, -1, 0);
    items.clear();
    newItems.clear();
    for (const Value& saved : Dot::Array("items", table)) {
        items.push_back(ItemInstance::FromHashtable(saved));
        if (items.back()->IsNew) newItems.push_back(items.back());
    }
    // The player's figure still wears the former objects.
    const SceneObject* player = PlayerManager::LocalPlayerGameObject();
    auto* inventory = player ? player->Get<InventoryComponent>() : nullptr;
    if (inventory && inventory->Record() == &_characterRecord) inventory->ValidateItemInstances();
}

// Spirits

int32_t& SecureCharacterRecordEntrySpirits::NumSpiritSlots() {
    struct Count {
        int32_t value = 5;
    };
    static Global<Count> slots(Lifetime::Account);
    return slots->value;
}

SpiritSet SecureCharacterRecordEntrySpirits::GetSpiritSet(int index) const {
    if (index < 0 || index >= static_cast<int>(spiritSets.size())) return SpiritSet(NumSpiritSlots());
    return spiritSets[index];
}

void SecureCharacterRecordEntrySpirits::UpdateSpiritSet(int index, const SpiritSet& set) {
    if (index >= 0 && index < static_cast<int>(spiritSets.size())) spiritSets[index] = set;
}

std::shared_ptr<SpiritInstance> SecureCharacterRecordEntrySpirits::GetSpiritByUID(int32_t uid) const {
    const auto found = std::ranges::find(spirits, uid, &SpiritInstance::UID);
    return found == spirits.end() ? nullptr : *found;
}

bool SecureCharacterRecordEntrySpirits::IsSlotUnlocked(int slotIndex) const {
    const std::vector<int>& levels = GlobalBalanceData::Instance().spiritSlotLevelUnlocks;
    if (slotIndex < 0 || slotIndex >= static_cast<int>(levels.size())) return false;
    return _characterRecord.GetLevel() >= levels[slotIndex];
}

void SecureCharacterRecordEntrySpirits::Update() {
    const Table table = RecordCodec::GetRecordHashtable(*this);
    if (HasRecordChanged(table)) Api().Update(_characterRecord.Id, table, {}, false);
}

void SecureCharacterRecordEntrySpirits::ForceUpdate() {
    Api().Update(_characterRecord.Id, RecordCodec::GetRecordHashtable(*this), {}, true);
}

std::vector<ScalarField> SecureCharacterRecordEntrySpirits::ScalarFields() {
    return {{"NumSpiritSlots", &NumSpiritSlots()},
            {"NumSpiritSets", &NumSpiritSets},
            {"currentSpiritSet", &currentSpiritSet},
            {"maxSpirits", &maxSpirits}};
}

void SecureCharacterRecordEntrySpirits::MakeEmptySets() {
    NumSpiritSlots() = std::clamp(NumSpiritSlots(), 0, kMaxSpiritSlots);
    NumSpiritSets = std::clamp(NumSpiritSets, 0, kMaxSpiritSets);
    if (currentSpiritSet < 0 || currentSpiritSet >= NumSpiritSets) currentSpiritSet = 0;
    spiritSets.assign(NumSpiritSets, SpiritSet(NumSpiritSlots()));
}

void SecureCharacterRecordEntrySpirits::SaveUniqueData(Table& table) {
    List savedSpirits;
    for (const auto& spirit : spirits) savedSpirits.Add(spirit->ToHashtable());
    table.Set("spirits", savedSpirits);

    List savedSets;
    for (const SpiritSet& set : spiritSets) {
        List ids;
        for (const auto& spirit : set) ids.Add(spirit ? spirit->UID() : 0);
        savedSets.Add(ids);
    }
    table.Set("sets", savedSets);
    table.Set("spiritsSeen", JSON::ToTree(spiritIdsSeen));
}

void SecureCharacterRecordEntrySpirits::LoadUniqueData(const Table& table) {
    spirits.clear();
    for (const Value& saved : Dot::Array("spirits", table)) {
        auto spirit = saved.As<Table>() ? SpiritInstance::FromHashtable(saved) : nullptr;
        if (spirit) spirits.push_back(std::move(spirit));
    }

    MakeEmptySets();
    const List savedSets = Dot::Array("sets", table);
    for (size_t i = 0; i < std::min(savedSets.Size(), spiritSets.size()); ++i) {
        int32_t slot = 0;
        // SetSpirit ignores what lies behind the last slot.
        for (const Value& id : Dot::Array("", savedSets[i]))
            spiritSets[i].SetSpirit(slot++, GetSpiritByUID(Dot::Integer("", id, 0)));
    }

    spiritIdsSeen.clear();
    for (const Value& id : Dot::Array("spiritsSeen", table)) spiritIdsSeen.push_back(Dot::Integer("", id, 0));
    LoadEvent();
}

// Both make their API when they first need it: records of tests and previews live without a server.

SecureCharacterRecordEntryEquipment::SecureCharacterRecordEntryEquipment(CharacterRecord& record)
    : SecureCharacterRecordEntry(record) {}
SecureCharacterRecordEntryEquipment::~SecureCharacterRecordEntryEquipment() = default;

EquipmentAPI& SecureCharacterRecordEntryEquipment::Api() {
    if (!_api) _api = std::make_unique<EquipmentAPI>();
    return *_api;
}

SecureCharacterRecordEntrySpirits::SecureCharacterRecordEntrySpirits(CharacterRecord& record)
    : SecureCharacterRecordEntry(record) {}
SecureCharacterRecordEntrySpirits::~SecureCharacterRecordEntrySpirits() = default;

SpiritsAPI& SecureCharacterRecordEntrySpirits::Api() {
    if (!_api) _api = std::make_unique<SpiritsAPI>();
    return *_api;
}

}  // namespace game
