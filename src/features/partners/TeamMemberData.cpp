/*
 * Turns a "formation_info" list into team members by following each hero id to the player's
 * "heroStats" and from there through two templates. ReadMember resolves one entry and
 * ReadTeamMembers collects the results, for ZVTeamData here and for ZVFormationDataManager. The
 * heroes must therefore be in the player's data before a formation is read.
 */
#include "features/partners/TeamMemberData.h"

#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "gamedata/PlayerData.h"
#include "gamedata/templates/heroes/CharacterTemplateManager.h"

#include <optional>

namespace game {

using namespace QZ;

static std::optional<TeamMemberData> ReadMember(const Value& entry, int32_t position) {
    if (!entry.As<Table>() || !Dot::Find("hero_id", entry)) return std::nullopt;
    const int32_t heroId = Dot::Integer("hero_id", entry, 0);
    if (heroId < 1) {
        Debug::LogError("userTeam data heroID<=0");
        return std::nullopt;
    }
    const Value hero = Dot::Find("heroStats." + ToText(heroId), GetPlayerData());
    if (!hero.As<Table>()) {
        Debug::LogError("cannot find heroStat data for heroID={0}", heroId);
        return std::nullopt;
    }
    const auto& characters = CharacterTemplateManager::Instance();
    // Two steps: the stat template only knows the character, whose info holds the id and the
    // model.
    const auto stat = characters.GetHeroStat(Dot::Integer("template_id", hero, -1));
    const auto info = stat ? characters.GetHeroInfo(stat->character_id) : nullptr;
    if (!info) return std::nullopt;
    return TeamMemberData{.HeroID = heroId, .InfoID = info->id, .Pos = position, .ModelName = info->model_name};
}

std::vector<TeamMemberData> ReadTeamMembers(const List& formation) {
    std::vector<TeamMemberData> members;
    for (size_t position = 0; position < formation.Size(); ++position) {
        // Pos is the index in the source list, so gaps survive: if entry 1 of three is skipped,
        // the members have positions 0 and 2.
        if (const auto member = ReadMember(formation[position], int32_t(position))) members.push_back(*member);
    }
    return members;
}

void ZVTeamData::OnUpdate(const Value& obj) {
    // An update without "team1" keeps the members already read.
    if (Dot::Find("team1", obj)) TeamDic["team1"] = ReadTeamMembers(Dot::Array("team1.formation_info", obj));
}

}  // namespace game
