/*
 * Implements a spirit that a player owns: its identity, its storage as a table or packet, and the
 * values that follow from its level. Only the spirit's id is stored, and Model() looks up the
 * shared data when it is first needed. The methods that need the model give 0 or an empty result
 * for an unknown id.
 */
#include "dungeon/items/SpiritInstance.h"

#include "core/bytes/BitStream.h"
#include "core/json/Dot.h"
#include "dungeon/abilities/AbilitySetModel.h"
#include "dungeon/items/ItemCatalogs.h"
#include "dungeon/items/StatBonuses.h"
#include "dungeon/records/SecureCharacterRecordEntry.h"
#include "engine/base/maths/Clamp.h"
#include "realtime/Replication.h"

namespace game {

static const RegisterSerializable<SpiritInstance> wireType(TypeCode::SpiritInstance);

SpiritInstance::SpiritInstance(int32_t spiritId, int32_t level)
    : Level(level), spiritId(spiritId), uid(SecureCharacterRecordEntry::GetNextUID()) {}

SpiritInstance::SpiritInstance(const SpiritModel& model) : SpiritInstance(model.id) {}

std::shared_ptr<SpiritInstance> SpiritInstance::FromHashtable(const Value& data) {
    const int32_t spiritId = QZ::Dot::Integer("spiritId", data, 0);
    if (spiritId == 0) return nullptr;
    auto spirit = std::make_shared<SpiritInstance>(spiritId, QZ::Dot::Integer("level", data, 1));
    spirit->XP = QZ::Dot::Integer("xp", data, 0);
    // Replaces the id drawn by the constructor with the stored one, or draws again if the table
    // has none.
    spirit->SetUID(QZ::Dot::Integer("uid", data, 0));
    return spirit;
}

Table SpiritInstance::ToHashtable() const {
    return {{"spiritId", spiritId}, {"xp", XP}, {"level", Level}, {"uid", uid}};
}

void SpiritInstance::Serialize(QZ::BitStream& stream) {
    // The same calls read and write, so their order is the packet format and both sides must agree
    // on it.
    stream.Serialize(spiritId);
    stream.Serialize(Level);
    stream.Serialize(XP);
    stream.Serialize(uid);
    // Only reading changes the object: an id of 0 is replaced, and the cached model is dropped
    // because it may belong to the previous spiritId.
    if (stream.isWriting()) return;
    SetUID(uid);
    model = nullptr;
}

SpiritModel* SpiritInstance::Model() const {
    // A failed lookup isn't remembered; the next call tries again.
    if (!model) model = SpiritCatalog::Instance().GetModel(spiritId);
    return model.Get();
}

void SpiritInstance::SetUID(int32_t value) {
    uid = value == 0 ? SecureCharacterRecordEntry::GetNextUID() : value;
}

/// Levels come from the server, so the product may be too large: it is limited to the range of the type.
static int32_t Multiply(double a, double b, double c = 1) {
    // Computed in double, where 50 * 2,000,000,000 doesn't overflow, and limited only afterwards.
    return ClampToInt32(a * b * c);
}

int32_t SpiritInstance::SellValue() const {
    return Model() ? Multiply(Model()->sellConstant, Level) : 0;
}

int32_t SpiritInstance::SacrificeXPValue() const {
    return Model() ? Multiply(Model()->powerConstant, Level) : 0;
}

int32_t SpiritInstance::CostToPowerUp(int32_t numFeederSpirits) const {
    // Four feeders at level 3 cost 4 * 3 * 100 = 1200.
    return Multiply(numFeederSpirits, Level, 100);
}

int32_t SpiritInstance::CostToEvolve() const {
    return Model() ? Model()->CostToEvolve() : 0;
}

float SpiritInstance::GetScore() const {
    float score = 0;
    // Adds the plain values, whatever their stat or combination type.
    for (const StatModifier& modifier : GetModifiers()) score += modifier.Value;
    return score;
}

std::vector<StatModifier> SpiritInstance::GetModifiers() const {
    if (!Model()) return {};
    // The formulas see this spirit's level and its model's rarity, so the bonuses are worked out
    // anew at each call.
    const FormulaVariables variables = BonusVariables(Level, Model()->rarity);
    std::vector<StatModifier> modifiers;
    for (const Ref<StatModifierModel>& modifier : Model()->statModifiers) {
        if (!modifier) continue;
        modifiers.push_back({Model()->internalName, modifier->affectedStat, GetBonusValue(*modifier, variables),
                             modifier->combinationType});
    }
    return modifiers;
}

std::optional<IAutoAttackSpirit::AutoAttack> SpiritInstance::GetAutoAttack(eClass characterClass) const {
    // Without an ability set there is no attack to offer, which callers must tell apart from an
    // AutoAttack.
    if (!Model() || !Model()->abilitySet) return std::nullopt;
    AbilitySetModel& abilities = *Model()->abilitySet;
    return AutoAttack{abilities.GetAutoAttackForClass(characterClass),
                      abilities.GetAutoAttackProcsForClass(characterClass)};
}

}  // namespace game
