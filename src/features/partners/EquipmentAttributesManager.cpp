/*
 * Adds up what a piece of equipment gives its wearer, and works out the main value that equipment
 * views show. A piece is addressed by its path in the player's data; its economy id leads to a
 * template with the base attributes, while enchantment, gems, refining and forging are read from
 * below the path. The first namespace builds a full AttributesData in a fixed order of steps, and
 * the second reduces a piece to one number, also for its next upgrade or enchantment. Nothing is
 * stored here, so each call reads the current data again.
 */
#include "features/partners/EquipmentAttributesManager.h"

#include "core/json/Dot.h"
#include "engine/base/maths/Clamp.h"
#include "features/partners/SmallPartnerPacketRule.h"
#include "gamedata/templates/economy/EconemyTemplateManager.h"
#include "playerdata/widgets/DataLookup.h"

namespace game {

using namespace QZ;
using enum CharacterConstants::eCombatAttribute;

namespace {

/// The attributes in the lists of refining and forging, in order.
constexpr double AttributesData::* kRefinedAttributes[] = {&AttributesData::m_Speed, &AttributesData::m_Critical,
                                                           &AttributesData::m_CriticalHit, &AttributesData::m_Stun};

int32_t ReadInteger(const std::string& path) {
    return DataLookup::GetLookupData<int32_t>(path);
}

// The check for an empty path avoids a lookup of ".economy_id" with nothing in front of it.
std::string GetEconomyId(const std::string& dataID) {
    return dataID.empty() ? "" : DataLookup::GetLookupData<std::string>(dataID + ".economy_id");
}

// Null both for a piece without an economy id and for an id without a template, so callers need
// only one check.
std::shared_ptr<const EquipmentItemTemplate> GetTemplateOfPiece(const std::string& dataID) {
    const std::string id = GetEconomyId(dataID);
    return id.empty() ? nullptr : EconemyTemplateManager::Instance().GetEquipment(id);
}

}  // namespace

namespace EquipmentAttributesManager {

// The level is in the second modifier. The first holds the bonus to the main value, which
// CalcBaseAttriValue adds.
int32_t GetEnchantLevel(const std::string& dataID) {
    return dataID.empty() ? 0 : ReadInteger(dataID + ".enchantments.currentLevel.modifiers[1].value");
}

// Starts from the enchanted template values, then adds gems and refining, and lets forging scale
// the result. GetMainAttributes fills in none of the four forged attributes, so forging before
// refining would leave out what refining adds.
std::optional<AttributesData> GetAttributsByEquipInventoryID(const std::string& dataID) {
    const std::string economyId = GetEconomyId(dataID);
    if (economyId.empty()) return std::nullopt;
    auto set = GetAttributsByEquipEconomyID(economyId, GetEnchantLevel(dataID));
    if (!set) return std::nullopt;
    // A socket without a gem_id is empty and adds nothing. Gem ids are keys below "inventory", so
    // the prefix turns them into paths.
    for (const Value& socket : DataLookup::GetLookupData<List>(dataID + ".slot")) {
        const std::string gemId = Dot::String("gem_id", socket, "");
        if (!gemId.empty()) GetAttributsByGemsInventoryID("inventory." + gemId, *set);
    }
    GetRefineAtrributsByEquipInventoryID(dataID, *set);
    GetForgeAtrributsByEquipInventoryID(dataID, *set);
    return set;
}

std::optional<AttributesData> GetAttributsByEquipEconomyID(const TemplateId& dataID, int32_t enchantlevel) {
    const auto equipment = EconemyTemplateManager::Instance().GetEquipment(dataID);
    if (!equipment) return std::nullopt;
    AttributesData set = GetMainAttributes(equipment->Attributes);
    // One increment per level serves all five attributes. CalcAttribute leaves zeros alone, so a
    // piece with only attack doesn't gain health or defence by being enchanted.
    for (double* value : {&set.m_MaxHP, &set.m_PATK, &set.m_MATK, &set.m_PDEF, &set.m_MDEF}) {
        *value = CalcAttribute(*value, equipment->IncEnchant, enchantlevel);
    }
    return set;
}

void GetAttributsByGemsInventoryID(const std::string& dataID, AttributesData& attData) {
    const std::string economyId = GetEconomyId(dataID);
    if (!economyId.empty()) GetGemsAttriButsByGemsEconomyID(economyId, attData);
}

void GetGemsAttriButsByGemsEconomyID(const TemplateId& dataID, AttributesData& attData) {
    if (const auto gem = EconemyTemplateManager::Instance().GetGem(dataID))
        attData.Add(GetMainAttributes(gem->Attributes));
}

// Entries are matched by position, not by name: entry 0 is added to speed and entry 3 to stun. The
// order of kRefinedAttributes must therefore stay the same as in the data.
void GetRefineAtrributsByEquipInventoryID(const std::string& dataID, AttributesData& attData) {
    const List entries = DataLookup::GetLookupData<List>(dataID + ".refine.currentLevel");
    for (size_t i = 0; i < std::size(kRefinedAttributes); ++i) {
        attData.*kRefinedAttributes[i] += Dot::Double("value", entries[i], 0);
    }
}

// The values are percentages of what attData already holds. With a speed of 40 and an entry of 10,
// the speed becomes 40 + 40 * 10 / 100 = 44; a speed of 0 stays 0.
void GetForgeAtrributsByEquipInventoryID(const std::string& dataID, AttributesData& attData) {
    const List entries = DataLookup::GetLookupData<List>(dataID + ".forge.currentStats");
    for (size_t i = 0; i < std::size(kRefinedAttributes); ++i) {
        double& value = attData.*kRefinedAttributes[i];
        value += value * Dot::Double("value", entries[i], 0) / 100;
    }
}

// For example, a base of 100 with an increment of 5 gives 115 at level 3.
double CalcAttribute(double baseAttri, double inc, int32_t level) {
    return baseAttri == 0 ? 0 : baseAttri + level * inc;
}

AttributesData GetMainAttributes(const CombatAttributes& attributes) {
    AttributesData set;
    set.m_MaxHP = attributes.Get(MaxHp);
    set.m_PATK = attributes.Get(PhysicAttack);
    set.m_MATK = attributes.Get(MagicAttack);
    set.m_PDEF = attributes.Get(PhysicDefend);
    set.m_MDEF = attributes.Get(MagicDefend);
    return set;
}

}  // namespace EquipmentAttributesManager

namespace EquipmentAttributsCalc {

// Unlike CalcAttribute, this adds the bonus as stored in the data instead of deriving it from the
// level. The sum is made in 64 bits so that it can be clamped before it overflows.
int32_t CalcBaseAttriValue(const std::string& DataID) {
    const auto equipment = GetTemplateOfPiece(DataID);
    if (!equipment) return 0;
    return ClampToInt32(int64_t{GetEquipBaseValue(*equipment)} +
                        ReadInteger(DataID + ".enchantments.currentLevel.modifiers[0].value"));
}

// The upgraded template is combined with the present enchantment level: a base of 200 and an
// increment of 10 show 230 at level 3. A piece with no further upgrade gives 0.
int32_t CalcNextUpgradeBaseAttriValue(const std::string& DataID) {
    const auto equipment = GetTemplateOfPiece(DataID);
    const auto upgraded = equipment ? EconemyTemplateManager::Instance().GetEquipment(equipment->UpgradeId) : nullptr;
    if (!upgraded) return 0;
    const int64_t enchantLevel = EquipmentAttributesManager::GetEnchantLevel(DataID);
    return ClampToInt32(GetEquipBaseValue(*upgraded) + enchantLevel * upgraded->IncEnchant);
}

// Builds on the piece's stored value rather than on its template, and gives 0 if that value isn't
// found.
int32_t CalcNextEnchantBaseAttriValue(const std::string& DataID) {
    int32_t value = 0;
    if (DataID.empty() || !DataLookupsCache::Instance().SearchDataByID(DataID + ".value", value)) return 0;
    return ClampToInt32(int64_t{value} + ReadInteger(DataID + ".enchantments.nextLevel.modifiers[0].value"));
}

// The first positive attribute in this order is the main one, so 120 physical and 80 magic attack
// show 120. Magic defence is the fallback and is returned even if it is 0.
int32_t GetEquipBaseValue(const EquipmentItemTemplate& equipment) {
    for (const auto attribute : {MaxHp, PhysicAttack, PhysicDefend, MagicAttack}) {
        if (const int32_t value = equipment.Attributes.Get(attribute); value > 0) return value;
    }
    return equipment.Attributes.Get(MagicDefend);
}

// Types count from 1, so type 1 reads the first name in the list. A missing type reads as 0 and,
// like one beyond the list, gives 0.
int32_t GetEquipBaseValue(const Table& table) {
    const auto& attributes = SmallPartnerPacketRule::HERO_ATTRIBUTE_LIST;
    const int32_t type = Dot::Integer("equipment_type", table, 0);
    return type >= 1 && type <= std::ssize(attributes) ? Dot::Integer(attributes[type - 1], table, 0) : 0;
}

}  // namespace EquipmentAttributsCalc

}  // namespace game
