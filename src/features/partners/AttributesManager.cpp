/*
 * Adds up the attributes of the partners in the player's four positions and turns them into a
 * fight rating. UpdateAttributes is the main path: CalcAllAttributes stores a set for each taken
 * position, CalcAllFight rates the stored sets, and a rise is announced. CalcAllFight and
 * CalcOnePosFight don't refresh the sets, so these must be calculated first after a change. The
 * functions for whole teams work out their sets anew and leave the stored ones alone.
 */
#include "features/partners/AttributesManager.h"

#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "engine/base/Global.h"
#include "engine/base/maths/Clamp.h"
#include "features/alliance/data/AllianceConfig.h"
#include "features/partners/EquipmentAttributesManager.h"
#include "features/partners/SmallPartnerPacketRule.h"
#include "gamedata/templates/heroes/CharacterTemplateManager.h"
#include "playerdata/widgets/DataLookup.h"
#include "playerdata/wings/WingManager.h"
#include "scenes/SceneLogicManager.h"
#include "ui/common/heroes/BuddyAttributesManager.h"
#include "ui/common/messages/UIFlyingMessageManager.h"

#include <cmath>
#include <map>

namespace game {

namespace AttributesManager {

using namespace QZ;
using BuddyAttributesManager::GetAttributsByBuddyInventoryID;

namespace {

// Positions run from "buddyinventory.pos0" to "buddyinventory.pos3". Also the divisor for the
// average equipment.
constexpr int kPositionCount = 4;

struct Ratings {
    // By position path, such as "buddyinventory.pos0". An empty position has no entry.
    std::map<std::string, AttributesData> attDatas;
    int32_t AllFight = 0;
    /// AllFight at the last call of UpdateAttributes, which announces a rise.
    int32_t CurAllFight = 0;
};

Global<Ratings> ratings(Lifetime::Account);

std::string GetPosition(size_t index) {
    return "buddyinventory.pos" + ToText(index);
}

// The partner at position 0 is the lead, whose attributes are looked up with a flag of their own.
bool IsLead(const std::string& pos) {
    return pos == GetPosition(0);
}

std::string GetBuddyPath(const std::string& pos) {
    return DataLookup::GetLookupData<std::string>(pos + ".buddy.buddyid");
}

/// Sums the ratings of a team's members. getAttributes is called with each member's position and path.
template <class GetAttributes>
int32_t CalcTeamFight(const std::string& teamname, const GetAttributes& getAttributes) {
    if (teamname.empty()) return 0;
    const Value team = DataLookup::GetLookupData<Value>("userTeam." + teamname + ".team_info");
    const auto* members = team.As<List>();
    if (!members) {
        Debug::LogWarning("No team data for Team={0}", teamname);
        return 0;
    }
    // Summed as a double and clamped once at the end, so that large ratings can't overflow an
    // int32_t on the way.
    double fight = 0;
    for (size_t i = 0; i < members->Size(); ++i) {
        const std::string heroId = Dot::String("hero_id", (*members)[i], "");
        // An entry without a hero is skipped but still counts as a position: if entry 1 is empty,
        // entry 2 is still rated as pos2.
        if (!heroId.empty()) fight += CalcFightByAttriBute(getAttributes(GetPosition(i), "heroStats." + heroId));
    }
    return ClampToInt32(fight);
}

}  // namespace

// The four positions

int32_t AllFight() {
    return ratings->AllFight;
}

void Clean() {
    *ratings = {};
}

void UpdateAttributes() {
    using namespace SmallPartnerPacketRule;
    CalcAllAttributes();
    const int32_t fight = CalcAllFight();
    // Replaced on each call, even if nothing is announced. A rise outside the mainlands is
    // therefore not made up for later.
    const int32_t former = std::exchange(ratings->CurAllFight, fight);
    // A former rating of 0 means that there is nothing to compare with yet. From 0 to 1200 is
    // silent, from 1200 to 1500 is announced with both numbers, and a fall back to 1400 is silent
    // again.
    if (former == 0 || former >= fight || !SceneLogicManager::isMainlands()) return;
    if (auto* notices = UIFlyingMessageManager::Instance()) {
        notices->Play(Table{{POWER_MESSAGE_DATA0, fight}, {POWER_MESSAGE_DATA1, former}}, POWER_MESSAGE_DATA2);
    }
}

void CalcAllAttributes() {
    for (int i = 0; i < kPositionCount; ++i) CalcBuddyByPosAttributes(GetPosition(i));
}

int32_t CalcAllFight() {
    double fight = 0;
    for (int i = 0; i < kPositionCount; ++i) fight += CalcOnePosFight(GetPosition(i));
    ratings->AllFight = ClampToInt32(fight);
    return ratings->AllFight;
}

bool CalcBuddyByPosAttributes(const std::string& pos) {
    const std::string buddy = GetBuddyPath(pos);
    if (buddy.empty()) {
        // A partner who has left the position must no longer count.
        ratings->attDatas.erase(pos);
        return false;
    }
    // If the partner's attributes can't be found, an empty set is stored. The position still
    // counts as taken, and the result is true.
    ratings->attDatas[pos] = CalcAttributesByPosAndInventoryId(pos, buddy).value_or(AttributesData());
    return true;
}

std::optional<AttributesData> GetPosAttributes(const std::string& pos) {
    const auto found = ratings->attDatas.find(pos);
    return found == ratings->attDatas.end() ? std::nullopt : std::optional(found->second);
}

int32_t CalcOnePosFight(const std::string& pos) {
    // An empty position has no set and rates 0.
    return CalcFightByAttriBute(GetPosAttributes(pos));
}

// Contributions

std::optional<AttributesData> CalcAttributesByPosAndInventoryId(const std::string& pos, const std::string& buddyid) {
    auto set = GetAttributsByBuddyInventoryID(buddyid, IsLead(pos));
    // The contributions below only come on top of a partner's own attributes, so without these
    // there is no result. GetAttributeDetail lists the same parts one by one, so a new
    // contribution belongs in both.
    if (!set) return std::nullopt;
    set->Add(CalcPositionEquipmentAttributes(pos));
    set->Add(CalcAllianceSkillAttrValue());
    set->Add(CalcFashionAttrValue());
    set->Add(CalcWingAttrValue());
    set->Add(CalcAnimalAttrValue());
    return set;
}

AttributesData CalcPositionEquipmentAttributes(const std::string& pos) {
    AttributesData sum;
    // The table maps each slot to the inventory path of the piece worn there. A piece without
    // attributes adds nothing.
    for (const auto& [slot, path] : DataLookup::GetLookupData<Table>(pos + ".equippedItems")) {
        if (const auto piece = EquipmentAttributesManager::GetAttributsByEquipInventoryID(path.ToText()))
            sum.Add(*piece);
    }
    return sum;
}

AttributesData CalcAllEquipmentAttributes(const std::string& dataid) {
    AttributesData sum;
    for (const auto& [key, item] : DataLookup::GetLookupData<Table>(dataid)) {
        // The table holds other items too, which are skipped. An item's path is built from its
        // key, as in "inventory.12" for the key "12".
        if (Dot::String("system", item, "") != "Equipment") continue;
        if (const auto piece = EquipmentAttributesManager::GetAttributsByEquipInventoryID(dataid + "." + key))
            sum.Add(*piece);
    }
    return sum;
}

AttributesData CalcAllianceSkillAttrValue() {
    const auto skill = [](const char* name) -> double { return AllianceConfig::GetSkillAttrValue(name); };
    // The names are lookup keys with mixed spelling and must stay as they are. Speed, the critical
    // values and stun get nothing from the alliance.
    return {.m_MaxHP = skill("MaxHP"),
            .m_PDEF = skill("PDEF"),
            .m_PATK = skill("PATK"),
            .m_MDEF = skill("MDEF"),
            .m_MATK = skill("MATK"),
            .m_Penetration = skill("penetration"),
            .m_Damage_Reduction = skill("damage_reduction"),
            .m_Heal_Recover = skill("heal_recover"),
            .m_Spell_Penetration = skill("spell_penetration")};
}

AttributesData CalcWingAttrValue() {
    using enum CharacterConstants::eCombatAttribute;
    const CombatAttributes wings = WingManager::GetAllAttrValue();
    // GetMainAttributes gives the base of the set, and the four values below are copied one by
    // one. Note that m_CriticalHit takes CriticalFactor.
    AttributesData set = EquipmentAttributesManager::GetMainAttributes(wings);
    set.m_Speed = wings.Get(Speed);
    set.m_Critical = wings.Get(Critical);
    set.m_CriticalHit = wings.Get(CriticalFactor);
    set.m_Stun = wings.Get(Stun);
    return set;
}

AttributesData CalcFashionAttrValue() {
    return {};
}

AttributesData CalcAnimalAttrValue() {
    return {};
}

// Ratings

int32_t CalcFightByAttriBute(const std::optional<AttributesData>& set) {
    if (!set) return 0;
    const std::pair<double, double> weighted[] = {
        {set->m_MaxHP, 0.1},
        {set->m_PATK, 0.5},
        {set->m_PDEF, 0.5},
        {set->m_MATK, 0.5},
        {set->m_MDEF, 0.5},
        {set->m_Speed, 1},
        {set->m_Critical, 0.9},
        {set->m_CriticalHit, 0.9},
        {set->m_Stun, 0.4},
        {set->m_Penetration, 0.5},
        {set->m_Spell_Penetration, 0.5},
        {set->m_Damage_Reduction, 0.75},
        {set->m_Heal_Recover, 0.5},
    };
    double fight = 0;
    // Fractions are cut off before the weighting, not after: 1000.9 MaxHP and 200.9 PATK count as
    // 1000 * 0.1 + 200 * 0.5 = 200.
    for (const auto& [value, weight] : weighted) fight += std::trunc(value) * weight;
    return ClampToInt32(fight);
}

int32_t CalcOneFight(const std::string& dataID, bool ishero, int32_t star) {
    // Rates the partner without the contributions of a position, such as its equipment or the
    // wings.
    return CalcFightByAttriBute(GetAttributsByBuddyInventoryID(dataID, ishero, star));
}

int32_t CalcTeamFightWithEquipedEquipment(const std::string& teamname) {
    // Equipment belongs to the position, not to the partner: the team's second member is rated
    // with what is worn at pos1, whoever stands there now.
    return CalcTeamFight(teamname, CalcAttributesByPosAndInventoryId);
}

int32_t CalcTeamFightWithAverageEquipment(const std::string& teamname) {
    AttributesData average = CalcAllEquipmentAttributes("inventory");
    // Each member gets a quarter of all equipment in the inventory, worn or not: a total of 400
    // PATK gives 100 to each. Teams can so be compared regardless of who wears what. The
    // alliance's skills and the wings don't count here.
    average.Mul(1.0 / kPositionCount);
    return CalcTeamFight(teamname, [&](const std::string& pos, const std::string& buddy) {
        auto set = GetAttributsByBuddyInventoryID(buddy, IsLead(pos));
        if (set) set->Add(average);
        return set;
    });
}

Table GetAttributeDetail() {
    Table detail;
    for (int i = 0; i < kPositionCount; ++i) {
        const std::string pos = GetPosition(i);
        const auto own = GetAttributsByBuddyInventoryID(GetBuddyPath(pos), IsLead(pos));
        // A position without a partner's attributes gets no key in the result.
        if (!own) continue;
        detail.Set(pos, Table{{"buddy", own->ToHashTable()},
                              {"equip", CalcPositionEquipmentAttributes(pos).ToHashTable()},
                              {"allianceskill", CalcAllianceSkillAttrValue().ToHashTable()},
                              {"fashion", CalcFashionAttrValue().ToHashTable()},
                              {"wing", CalcWingAttrValue().ToHashTable()},
                              {"animal", CalcAnimalAttrValue().ToHashTable()}});
    }
    return detail;
}

int32_t CalcBuddyLevelXp(int32_t type, int32_t level) {
    const auto& characters = CharacterTemplateManager::Instance();
    if (type != 1) return characters.GerHeroPastExpSum(level);
    double sum = 0;
    // Sums what the levels before this one cost: level 4 adds the rows 1, 2 and 3, and level 1
    // gives 0. The first missing row ends the sum.
    for (int32_t passed = 1; passed < level; ++passed) {
        const auto row = characters.GetHeroLevelInfo(passed);
        if (!row) break;
        sum += row->exp;
    }
    return ClampToInt32(sum);
}

}  // namespace AttributesManager

}  // namespace game
