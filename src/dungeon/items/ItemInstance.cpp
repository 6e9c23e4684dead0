/*
 * Keeps one rolled item and turns its ids into stats, tooltip lines, a price and checks on who may
 * wear it. Records and packets hold ids and plain values; the item and affix models are looked up
 * in the catalogues when they are needed. Model() and GetAffixDescriptions() cache their results
 * in mutable members, so code that changes the id, level, rarity or affixes must clear them, as
 * Serialize does after reading.
 */
#include "dungeon/items/ItemInstance.h"

#include "core/bytes/BitStream.h"
#include "core/json/Dot.h"
#include "dungeon/items/ItemCatalogs.h"
#include "dungeon/items/StatBonuses.h"
#include "dungeon/records/CharacterManager.h"
#include "engine/base/maths/Clamp.h"
#include "engine/base/text/Format.h"
#include "realtime/Replication.h"
#include "shell/util/development/DebugSystem.h"

#include <map>

namespace game {

static const RegisterSerializable<ItemInstance> wireType(TypeCode::ItemInstance);

ItemInstance::ItemInstance(int32_t itemId, int32_t level, eItemRarity rarity, std::vector<int32_t> affixIds)
    : itemId(itemId),
      level(level),
      rarity(rarity),
      affixIds(std::move(affixIds)),
      uid(SecureCharacterRecordEntry::GetNextUID()) {}

std::shared_ptr<ItemInstance> ItemInstance::FromHashtable(const Value& data) {
    std::vector<int32_t> affixIds;
    for (const Value& affix : QZ::Dot::Array("affixIds", data)) {
        int32_t id = 0;
        // Entries that can't be converted to a number are left out, and the other affixes are
        // kept.
        if (engine::Convert<int32_t>::FromValue(affix, id)) affixIds.push_back(id);
    }
    auto item = std::make_shared<ItemInstance>(QZ::Dot::Integer("itemId", data, 0), QZ::Dot::Integer("level", data, 1),
                                               static_cast<eItemRarity>(QZ::Dot::Integer("rarity", data, 0)),
                                               std::move(affixIds));
    item->IsChecked = QZ::Dot::Bool("checked", data, false);
    // The constructor has already given the item a new id. The stored one replaces it, and a
    // missing one reads as 0, which makes SetUID generate another.
    item->SetUID(QZ::Dot::Integer("uid", data, 0));
    return item;
}

// The keys must match those in FromHashtable. IsNew isn't stored, so a loaded item doesn't count
// as new.
Table ItemInstance::ToHashtable() const {
    List affixes;
    for (const int32_t id : affixIds) affixes.Add(id);
    return {{"itemId", itemId},     {"rarity", rarity}, {"level", level},
            {"checked", IsChecked}, {"uid", uid},       {"affixIds", affixes}};
}

// One method both writes and reads, so the order of the calls is the packet format. IsNew and
// IsChecked aren't sent.
void ItemInstance::Serialize(QZ::BitStream& stream) {
    auto rarityNumber = static_cast<int32_t>(rarity);
    auto numAffixes = static_cast<int32_t>(affixIds.size());
    stream.Serialize(itemId);
    stream.Serialize(level);
    stream.Serialize(uid);
    stream.Serialize(rarityNumber);
    stream.Serialize(numAffixes);
    if (stream.isWriting()) {
        for (int32_t id : affixIds) stream.Serialize(id);
        return;
    }
    // Going through SetUID keeps the id from being 0, even if the packet says so.
    SetUID(uid);
    rarity = static_cast<eItemRarity>(rarityNumber);
    // Both caches may belong to the values from before the read.
    model = nullptr;
    affixDescriptions.clear();
    // The count comes from a peer, so the list grows only as far as the packet's bytes go.
    for (int32_t i = 0; i < numAffixes; ++i) {
        if (!stream.DataAvailable()) throw std::out_of_range("An item has more affixes than its packet");
        stream.Serialize(affixIds.emplace_back());
    }
}

ItemModel* ItemInstance::Model() const {
    // A failed lookup isn't remembered, so the next call searches the catalogue again.
    if (!model) model = ItemCatalog::Instance().GetModel(itemId);
    return model.Get();
}

void ItemInstance::SetUID(int32_t value) {
    uid = value == 0 ? SecureCharacterRecordEntry::GetNextUID() : value;
}

bool ItemInstance::IsEqual(const ItemInstance* other) const {
    // The order of the affixes counts: 3, 5 differs from 5, 3. IsNew and IsChecked are ignored.
    return other && itemId == other->itemId && rarity == other->rarity && uid == other->uid && level == other->level &&
           AreAffixesEqual(*other);
}

namespace {

/// The item's own modifier, adjusted by its affixes.
float AdjustedValue(const StatModifierModel& own, const std::vector<ItemAffixModel*>& affixes,
                    const FormulaVariables& variables) {
    // Additions come before percentages, whatever the order of the affixes. A base of 10 with Add
    // 5 and PlusPercent 0.2 gives 15 * 1.2 = 18. Percentages are summed, so two of 0.2 give a
    // factor of 1.4 and not 1.44.
    float value = GetBonusValue(own, variables);
    float factor = 1;
    std::optional<float> forced;
    for (const ItemAffixModel* affix : affixes) {
        for (const Ref<StatModifierModel>& change : affix->statModifiers) {
            // Only changes marked as item modifiers for the same stat count here.
            // GetCombinedModifiers adds the unmarked ones as modifiers of their own.
            if (!change || !change->itemModifier || change->affectedStat != own.affectedStat) continue;
            const float amount = GetBonusValue(*change, variables);
            switch (change->combinationType) {
                case eCombinationType::Add: value += amount; break;
                case eCombinationType::PlusPercent: factor += amount; break;
                case eCombinationType::ForceSet: forced = amount; break;
            }
        }
    }
    // A forced value replaces the whole result, and the last one wins. Otherwise the factor stops
    // at 0, so reductions of 0.7 and 0.6 give 0 and don't flip the sign.
    return forced.value_or(value * std::max(0.0f, factor));
}

}  // namespace

std::vector<StatModifier> ItemInstance::GetCombinedModifiers() const {
    const ItemModel* item = Model();
    if (!item) return {};
    std::vector<ItemAffixModel*> affixes;
    for (const int32_t id : affixIds) {
        // Ids without a model are skipped. An affix that was rolled twice is in the list twice and
        // so counts twice.
        if (auto* affix = ItemAffixCatalog::Instance().GetModel(id)) affixes.push_back(affix);
    }
    const FormulaVariables variables = BonusVariables(level, static_cast<int32_t>(rarity));

    std::vector<StatModifier> combined;
    // Affix changes marked as item modifiers work only through this loop. If the item has no
    // modifier for their stat, they have no effect.
    for (const Ref<StatModifierModel>& own : item->statModifiers) {
        if (!own) continue;
        MergeModifier(combined, {item->itemName, own->affectedStat, AdjustedValue(*own, affixes, variables),
                                 own->combinationType});
    }
    for (const ItemAffixModel* affix : affixes) {
        for (const Ref<StatModifierModel>& extra : affix->statModifiers) {
            if (!extra || extra->itemModifier) continue;
            MergeModifier(combined, {item->itemName + " (" + affix->affixName + ")", extra->affectedStat,
                                     GetBonusValue(*extra, variables), extra->combinationType});
        }
    }
    return combined;
}

const std::vector<std::string>& ItemInstance::GetAffixDescriptions() const {
    // The returned reference is to the cache, whose lines Serialize clears when it reads. An item
    // without any lines is worked out anew on each call.
    if (!affixDescriptions.empty()) return affixDescriptions;
    const FormulaVariables variables = BonusVariables(level, static_cast<int32_t>(rarity));
    for (auto id = affixIds.begin(); id != affixIds.end(); ++id) {
        // An affix that was rolled twice has one line with doubled values.
        if (std::find(affixIds.begin(), id, *id) != id) continue;
        const ItemAffixModel* affix = ItemAffixCatalog::Instance().GetModel(*id);
        if (!affix || !affix->shouldShowInTooltip) continue;
        // With the affixes 7, 3, 7 the count for 7 is 2, and the last entry was skipped above.
        const auto count = static_cast<float>(std::ranges::count(affixIds, *id));
        std::vector<Value> values;
        for (const Ref<StatModifierModel>& modifier : affix->statModifiers) {
            if (!modifier) continue;
            // Percentages are stored as fractions: 0.15 is shown as 15, or as 30 if the affix was
            // rolled twice.
            const float unit = modifier->combinationType == eCombinationType::PlusPercent ? 100 : 1;
            values.emplace_back(GetBonusValue(*modifier, variables) * unit * count);
        }
        affixDescriptions.push_back(affix->affixName + ": " + FormatValues(affix->affixDescription, values));
    }
    return affixDescriptions;
}

int32_t ItemInstance::SellValue() const {
    // Level 10 with rarity number 2 gives 15 * 4 = 60. The product is computed in 64 bits and then
    // clamped, so a huge level can't overflow.
    return ClampToInt32((5 + int64_t{level}) * (2 + static_cast<int64_t>(rarity)));
}

bool ItemInstance::IsValidForCharacter(const CharacterRecord* character) const {
    if (!character) {
        QZ::Debug::LogError("Could not check item eligibility for null character record.");
        return false;
    }
    // The model is tested first because an unknown item id gives null. Such an item fits nobody.
    return Model() && Model()->isClassFit(character->GetCharacterClass()) && IsLevelFit(character->GetLevel());
}

bool ItemInstance::IsEquipped() const {
    const CharacterRecord* character = CharacterManager::Instance().CurrentCharacter();
    if (!character) {
        DebugSystem::LogError("CurrentCharacter is null!");
        return false;
    }
    return character->EquipmentRecord.IsItemEquipped(*this);
}

}  // namespace game
