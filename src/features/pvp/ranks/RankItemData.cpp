/*
 * Turns the server's entries, which have short keys, into rows for the boards. One Parse serves
 * several boards: a key that an entry lacks gives the field its default, so a board's unused
 * values do no harm.
 */
#include "features/pvp/ranks/RankItemData.h"

#include "core/json/Dot.h"
#include "gamedata/templates/constants/GameStringValue.h"
#include "gamedata/templates/heroes/CharacterTemplateManager.h"
#include "ui/common/heroes/BuddyAttributesManager.h"

namespace game {

using namespace QZ;

GangRankItemData GangRankItemData::Parse(const Value& entry) {
    return {.m_Rank = Dot::Integer("r", entry, 0),
            .m_AllianceName = Dot::String("an", entry, ""),
            .m_OwnerName = Dot::String("on", entry, ""),
            .m_Level = Dot::Integer("l", entry, 0),
            .m_PeopleNum = Dot::Integer("pm", entry, 0),
            .m_Active = Dot::Integer("a", entry, 0),
            .m_Fight = Dot::Integer("f", entry, 0)};
}

/// Returns 0 if the tables lack the stat template.
static int32_t FindCharacterId(int32_t tplId) {
    const auto hero = CharacterTemplateManager::Instance().GetHeroStat(tplId);
    return hero ? hero->character_id : 0;
}

// The index comes from the caller, because it is the entry's place in the server's list and not
// part of the entry.
PersonalRankItemData PersonalRankItemData::Parse(const Value& entry, int32_t index) {
    PersonalRankItemData row;
    row.m_Uid = Dot::Long("u", entry, 0);
    row.m_Rank = Dot::Integer("r", entry, -1);
    row.m_Index = index;
    row.m_Level = Dot::Integer("l", entry, 0);
    row.m_Name = Dot::String("un", entry, "");

    row.m_TplId = Dot::Integer("t_id", entry, 0);
    // The stat template wins over the character ID. With t_id 305 the character comes from the
    // tables, and c_id is ignored even if the lookup gives 0; with t_id 0, c_id is used.
    row.m_CharacterId = row.m_TplId >= 1 ? FindCharacterId(row.m_TplId) : Dot::Integer("c_id", entry, 0);
    // Without a character the type keeps its default of 1, so the row still has a type for its
    // logo.
    if (row.m_CharacterId > 0)
        row.m_HeroType = int32_t(BuddyAttributesManager::GetAttributeTypeByCharacterId(row.m_CharacterId));

    row.m_Fight = Dot::Integer("f", entry, 0);
    row.m_Xp = Dot::Integer("xp", entry, 0);
    // An entry without a stage counts as being in the first one.
    row.m_Stage = Dot::String("s", entry, GameStringValue::Ladder_Stage_Names[0]);
    row.m_Points = Dot::Integer("p", entry, 0);
    row.m_Damage = Dot::Integer("d", entry, 0);
    row.m_DamagePercent = Dot::Double("dp", entry, 0);
    row.m_Layer = Dot::Integer("ly", entry, 0);
    row.m_PassTime = Dot::String("pt", entry, "");
    return row;
}

}  // namespace game
