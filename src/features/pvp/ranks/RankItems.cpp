/*
 * Fills the cells of the ranking lists from parsed rows, and opens a player's team when the icon
 * is tapped. A personal cell keeps a copy of its row from Fill until Clean, since the tap comes
 * later and needs the player's ID and index.
 */
#include "features/pvp/ranks/RankItems.h"

#include "engine/base/Describe.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/Sprite.h"
#include "features/common/ranks/RankIconOrNumber.h"
#include "features/pvp/LadderData.h"
#include "ui/common/heroes/BuddyAttributesManager.h"
#include "ui/framework/menus/GlobalMenuManager.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(GangRankItem, m_UIRank, m_UIAllianceName, m_UIOwnerName, m_UILevel, m_UIPeopleNum, m_UIActive, m_Fight)
DESCRIBE_MEMBERS(PersonalRankItem, m_UIRank, m_UIIcon, m_UIProfession, m_UIName, m_UILevel, m_UIFight, m_UIXp,
                 m_UIStage, m_UIPoints, m_UILayer, m_UIPassTime, m_UIDamage, m_UIDamagePercent, showsArenaTeam,
                 OnIconClick)
DESCRIBE_MEMBERS(GangRankGridScroll)
DESCRIBE_MEMBERS(PersonalRankGridScroll)

void GangRankItem::Fill(const GangRankItemData& row) {
    m_UIRank->SetRank(row.m_Rank);
    m_UIAllianceName->SetText(row.m_AllianceName);
    m_UIOwnerName->SetText(row.m_OwnerName);
    m_UILevel->SetText(row.m_Level);
    m_UIPeopleNum->SetText(row.m_PeopleNum);
    m_UIActive->SetText(row.m_Active);
    m_Fight->SetText(row.m_Fight);
}

void PersonalRankItem::Fill(const PersonalRankItemData& row) {
    Data = row;
    m_UIRank->SetRank(row.m_Rank);
    // The ID is 0 if the entry named no character, and there is no icon to look up then.
    m_UIIcon->SetSpriteName(row.m_CharacterId > 0 ? BuddyAttributesManager::GetCharIcon(row.m_CharacterId, "_Main")
                                                  : "");
    m_UIProfession->SetSpriteName(BuddyAttributesManager::AttributeLogo(row.m_HeroType));
    m_UIName->SetText(row.m_Name);
    m_UILevel->SetText(row.m_Level);
    m_UIFight->SetText(row.m_Fight);
    m_UIXp->SetText(row.m_Xp);
    // The row holds the stage's internal name, which is translated for display here.
    m_UIStage->SetText(LadderStage::GetStageCharacterName(row.m_Stage));
    m_UIPoints->SetText(row.m_Points);
    m_UILayer->SetText(row.m_Layer);
    m_UIPassTime->SetText(row.m_PassTime);
    m_UIDamage->SetText(row.m_Damage);
    // The value is already a percentage and isn't multiplied: 12.5 is shown as 12.50%.
    m_UIDamagePercent->SetText(Format("{0:F2}%", row.m_DamagePercent));
}

void PersonalRankItem::OnIconClick() {
    // Before the first Fill and after Clean the cell stands for no player.
    if (!Data) return;
    // The menu gets the index in the server's list as "ranking", not the displayed rank. "type"
    // and "data_type" change together, so that an arena board asks for the saved team.
    const Table player{{"uid", Data->m_Uid},
                       {"type", showsArenaTeam ? "arena" : "normal"},
                       {"data_type", showsArenaTeam ? "mirror" : "current"},
                       {"data", Table{{"ranking", Data->m_Index}}}};
    GlobalMenuManager::Instance()->Open("SmallPartnerCheckUIView", player);
}

}  // namespace game
