/*
 * Changes which heroes stand in the player's teams. The handlers that edit a team read its six
 * places into an array, change the array, and let WriteTeams turn it back into the stored form.
 * That form has the places, the list of members and, for the current team, the equipment
 * positions. Switching teams edits no formation: it writes the new team name and the equipment
 * positions that go with it.
 */
#include "core/json/Dot.h"
#include "practice/Handler.h"

#include <algorithm>
#include <array>

namespace practice {

namespace {

using namespace QZ;

/// The hero id at each position; 0 if it is empty.
using Formation = std::array<int32_t, 6>;
using Teams = std::map<std::string, Formation>;

// A place without a hero_id reads as 0, the mark for an empty place that the other functions rely
// on.
Formation ReadFormation(const Table& player, const std::string& team) {
    const List places = Dot::Array("userTeam." + team + ".formation_info", player);
    Formation formation{};
    for (size_t i = 0; i < formation.size(); ++i) formation[i] = Dot::Integer("hero_id", places[i], 0);
    return formation;
}

/// Sorted by age, so the lead hero is first if that is a member.
std::vector<int32_t> GetMembers(const Formation& formation) {
    // The places {7, 0, 3, 0, 0, 0} give the members {3, 7}: the order comes from the ids, not
    // from the places.
    std::vector<int32_t> members(formation.begin(), formation.end());
    std::erase(members, 0);
    std::ranges::sort(members);
    return members;
}

/// Assigns heroes to the four equipment positions.
Table WritePositions(const Formation& formation) {
    // Since the members are sorted, moving heroes about within a team leaves the equipment
    // positions as they were.
    const auto members = GetMembers(formation);
    Table positions;
    for (size_t i = 0; i < 4; ++i) {
        // All four positions are written, so that a hero who left doesn't stay in one. The members
        // {3, 7} give heroStats.3, heroStats.7 and twice heroStats.null. A fifth or sixth member
        // gets no position.
        const std::string hero = "heroStats." + (i < members.size() ? ToText(members[i]) : "null");
        positions.Set("pos" + ToText(i), Table{{"buddy", Table{{"buddyid", hero}}}});
    }
    return positions;
}

Table WriteTeams(const Table& player, const Teams& teams) {
    Table userTeam;
    Table result{{"userTeam", userTeam}};
    for (const auto& [name, formation] : teams) {
        List places, members;
        // An empty place becomes an empty table instead of being left out, since the index in the
        // list is the position.
        for (const int32_t hero : formation) places.Add(hero == 0 ? Table() : Table{{"hero_id", hero}});
        for (const int32_t hero : GetMembers(formation)) members.Add(Table{{"hero_id", hero}});
        userTeam.Set(name, Table{{"formation_info", places}, {"team_info", members}});
        if (name == Dot::String("userTeam.current_team", player, ""))
            result.Set("buddyinventory", WritePositions(formation));
    }
    return result;
}

Table SwitchTeam(const Table& request, const Table& player) {
    const std::string team = request["teamName"].ToText();
    return {{"userTeam", Table{{"current_team", team}}},
            {"buddyinventory", WritePositions(ReadFormation(player, team))}};
}

/// If the hero is already in the team, the two heroes swap positions. Otherwise the new hero replaces the other.
Table PlaceHero(const Table& request, const Table& player) {
    const std::string team = request["teamName"].ToText();
    const int32_t hero = Dot::Integer("heroId", request, 0);
    Formation formation = ReadFormation(player, team);
    // A position outside 0 to 5 makes at() throw, before anything is changed.
    int32_t& place = formation.at(Dot::Integer("formationPos", request, 0));
    // The displaced hero must move to the old place first, while its id is still in the array.
    // Placing 7 at position 0 of {3, 7, 0, 0, 0, 0} gives {3, 3, 0, 0, 0, 0} here and {7, 3, 0, 0,
    // 0, 0} after the next line. A hero from outside the team matches nothing here.
    std::ranges::replace(formation, hero, int32_t{place});
    place = hero;
    return WriteTeams(player, {{team, formation}});
}

Table RemoveHero(const Table& request, const Table& player) {
    const std::string team = request["teamName"].ToText();
    Formation formation = ReadFormation(player, team);
    std::ranges::replace(formation, Dot::Integer("heroId", request, 0), 0);
    return WriteTeams(player, {{team, formation}});
}

Table SwapHeroes(const Table& request, const Table& player) {
    Teams teams;
    const auto getPlace = [&](const std::string& side) -> int32_t& {
        const std::string team = request[side + "TeamName"].ToText();
        // If both sides name the same team, the second call finds the formation of the first, so
        // both references point into one array. References into a std::map stay valid when another
        // team is added.
        Formation& formation = teams.try_emplace(team, ReadFormation(player, team)).first->second;
        return formation.at(Dot::Integer(side + "FormationPos", request, 0));
    };
    std::swap(getPlace("from"), getPlace("to"));
    return WriteTeams(player, teams);
}

const Handler switchTeam("/team/switchTeam", SwitchTeam);
const Handler placeHero("/team/dragHeroToFormationPos", PlaceHero);
const Handler removeHero("/team/removeHeroFromFormation", RemoveHero);
const Handler swapHeroes("/team/switchHeros", SwapHeroes);

}  // namespace

}  // namespace practice
