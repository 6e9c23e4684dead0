/*
 * Turns the saved nation teams into one flat list of partner cards' data and shows a single entry
 * of it. GetNationSlots reads each team's members and has DescribePartner combine the hero's
 * template with the player's own level and star. FormationPartnerItemEx::Show then displays an
 * entry or the empty mark.
 */
#include "features/nation/screens/TeamSlots.h"

#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "features/nation/NationUtil.h"
#include "features/partners/ZVFormationDataManager.h"
#include "gamedata/PlayerData.h"
#include "gamedata/templates/heroes/CharacterTemplateManager.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(FormationPartnerItemEx, Container, EmptyGO)

OtherPlayerPartnerData DescribePartner(int32_t heroId, const HeroInfoTemplate& hero) {
    // A hero without saved stats gets level 0 and star 0.
    const Table stats = Dot::Object("heroStats." + ToText(heroId), GetPlayerData());
    return {.Name = hero.name,
            .HeroID = heroId,
            .Attr = hero.char_type,
            .Icon = hero.icon,
            .QualityLevel = hero.role_grade,
            .Level = Dot::Integer("stat.level", stats, 0),
            .Star = Dot::Integer("star", stats, 0)};
}

std::vector<NationSlot> GetNationSlots() {
    std::vector<NationSlot> slots(NationUtil::TeamNames.size() * kNationTeamSize);
    for (size_t team = 0; team < NationUtil::TeamNames.size(); ++team) {
        const std::string name = NationUtil::TeamNames[team];
        for (const TeamMemberData& member : ZVFormationDataManager::Instance().GetTeamMemList(name)) {
            // Team 2 with Pos 1 goes to index 2 * 4 + 1 = 9. A Pos of 4 in team 0 would land on
            // the first position of team 1, so it is skipped.
            if (member.Pos < 0 || member.Pos >= kNationTeamSize) {
                Debug::LogError("memberData.Pos >= 4 for team:{0},Pos:{1}", name, member.Pos);
                continue;
            }
            const auto hero = CharacterTemplateManager::Instance().GetHeroInfo(member.InfoID);
            // InfoID finds the template and HeroID the player's stats. Without a template, the
            // position stays empty.
            if (hero) slots[team * kNationTeamSize + member.Pos] = DescribePartner(member.HeroID, *hero);
        }
    }
    return slots;
}

void FormationPartnerItemEx::Show(const NationSlot& data) {
    // GetSlot reads this active state to tell whether the position is taken, since PartnerData
    // keeps the former partner.
    Container->SetActive(data.has_value());
    EmptyGO->SetActive(!data);
    if (data) Fill(*data);
}

}  // namespace game
