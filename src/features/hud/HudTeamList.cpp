/*
 * Refreshes the row of hero portraits from the current team's formation whenever the observed
 * player data changes.
 */
#include "features/hud/HudTeamList.h"

#include "core/json/Dot.h"
#include "engine/base/Describe.h"
#include "engine/base/text/Format.h"
#include "features/partners/FormationUtil.h"
#include "gamedata/PlayerData.h"
#include "ui/common/heroes/HeroPortraitController.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(HudTeamList, heroes)

void HudTeamList::OnLookupUpdate(const std::string&, const Value&) {
    // The manager of the teams reads its copy only after this update.
    const std::string path = Format("userTeam.{0}.formation_info", FormationUtil::GetCurrentTeamName());
    const std::vector<TeamMemberData> members = ReadTeamMembers(Dot::Array(path, GetPlayerData()));
    // The number of portraits is fixed: with four portraits and two members, the last two are
    // hidden, while members beyond the last portrait aren't shown.
    for (size_t i = 0; i < heroes.size(); ++i) {
        heroes[i]->GetSceneObject().SetActive(i < members.size());
        if (i < members.size()) heroes[i]->Fill(members[i].HeroID);
    }
}

}  // namespace game
