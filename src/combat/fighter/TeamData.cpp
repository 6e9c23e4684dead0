/*
 * Reads grid places, finds a team's leader and orders fighters for their entrance.
 */
#include "combat/fighter/TeamData.h"

namespace game {

static int PlaceOf(char letter, std::string_view letters) {
    const size_t place = letters.find(letter);
    // The index in the letters is the result, so "f2" gives row 0 and column 1.
    return place == letters.npos ? -1 : int(place);
}

int CombatantData::GetRow(std::string_view position) {
    return position.empty() ? -1 : PlaceOf(position.front(), "fmb");
}

int CombatantData::GetCol(std::string_view position) {
    return position.empty() ? -1 : PlaceOf(position.back(), "123");
}

const CombatantData* TeamData::LeaderData() const {
    // The signed size keeps a negative index from being converted to a large unsigned one.
    return LeaderIndex >= 0 && LeaderIndex < std::ssize(Team) ? &Team[LeaderIndex] : nullptr;
}

bool TeamComparer::operator()(const Entry& x, const Entry& y) const {
    const int rowX = x.second.Row(), rowY = y.second.Row();
    return rowX != rowY ? rowX > rowY : x.first.TeamIndex > y.first.TeamIndex;
}

}  // namespace game
