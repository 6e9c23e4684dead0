/*
 * Fills the damage ranking of a dungeon scene and the rows of its gift list. The ranking screen
 * takes the scene from its parameter, requests the ranking by the scene's id and closes if either
 * fails. The reply isn't passed on directly: ShowRanking listens for the ranking's data id from
 * OnFocus on and reads the members and the player's own rank from the shared dungeon data.
 */
#include "features/alliance/screens/dungeon/AllianceCopyRankController.h"

#include "content/texts/Localizer.h"
#include "engine/base/Describe.h"
#include "features/alliance/AllianceUtil.h"
#include "ui/common/heroes/BuddyAttributesManager.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(AllianceCopyRankItem, m_UIRank, m_UIIcon, m_UIProfession, m_UIName, m_UIDamage, m_UIDamagePercent)
DESCRIBE_MEMBERS(AllianceCopyRankScroll)
DESCRIBE_MEMBERS(AllianceCopyRankController, SceneTitleLabel, MyRankLabel, Scroll)
DESCRIBE_MEMBERS(AllianceCopyGiftAllocationMemberCellController, RankLabel, MemberLabel, DamagePercentLabel,
                 DamageTotalLabel, CancelAllocationGo, AllocationGo, AddOneGo)
DESCRIBE_MEMBERS(AllianceCopyGiftAllocationDynamicScoll)

void AllianceCopyRankItem::Fill(const CopyRankPtr& row) {
    // Template ids start at 1. A row without one shows the head sprite of its character id instead
    // of a hero, and no profession.
    const bool hasHero = row->m_TemplateId >= 1;
    m_UIRank->SetRank(row->m_Rank);
    m_UIIcon->SetSpriteName(hasHero ? BuddyAttributesManager::GetTemplateIcon(row->m_TemplateId, "_Main")
                                    : GetHeadSprite(ToText(row->m_CharacterId)));
    m_UIProfession->SetSpriteName(
        hasHero ? BuddyAttributesManager::AttributeLogo(BuddyAttributesManager::GetAttributeType(row->m_TemplateId))
                : "");
    m_UIName->SetText(row->m_Name);
    m_UIDamage->SetText(row->m_Damage);
    // The value is already a percentage and isn't multiplied by 100: 12.5 becomes "12.50%".
    m_UIDamagePercent->SetText(Format("{0:F2}%", row->m_DamagePercent));
}

Task AllianceCopyRankController::OnAddToStack() {
    const auto* scene = mParam.As<AllianceCopyInfo>();
    if (!scene) co_return Close();
    SceneTitleLabel->SetText(scene->SceneName());
    const auto onReply = [this](bool success) {
        if (!success) Close();
    };
    Dungeon().GetRankInfo(scene->Id, {this, onReply});
    co_await Super::OnAddToStack();
}

void AllianceCopyRankController::OnFocus() {
    Super::OnFocus();
    whileFocused.Add(AllianceDungeon::copyRankDataId, this, &AllianceCopyRankController::ShowRanking);
}

// A negative own rank means that the player isn't in the ranking; 0 is displayed as 1 and 4 as 5.
// The sum is made in 64 bits so that a large rank can't overflow.
void AllianceCopyRankController::ShowRanking() {
    const AllianceCopyRankMembers& ranking = *Dungeon().CopyRankMembers;
    Scroll->SetDataItems(ranking.Members);
    // The server counts from 0. The rows of the list also show the rank counted from 1.
    MyRankLabel->SetText(ranking.MyRank < 0 ? Localizer::GetString("ID_ARENA_RANK_OUT_OF_RANGE")
                                            : ToText(ranking.MyRank + int64_t{1}));
}

void AllianceCopyGiftAllocationMemberCellController::Fill(const CopyGiftPtr& member) {
    RankLabel->SetText(member->Rank);
    MemberLabel->SetText(member->MemberName);
    DamagePercentLabel->SetText(ToText(member->DamagePercent) + "%");
    DamageTotalLabel->SetText(member->DamageTotal);
    const bool isLeader = AllianceUtil::GetIsAdmin();
    const bool hasGift = member->State == eAllianceCopyGiftAllocationState::Have;
    // At most one of the three is active. An administrator can allocate a gift or cancel it,
    // depending on the member's state; others see a mark on members with a gift and nothing on the
    // rest.
    AllocationGo->SetActive(isLeader && !hasGift);
    CancelAllocationGo->SetActive(isLeader && hasGift);
    AddOneGo->SetActive(!isLeader && hasGift);
}

void AllianceCopyGiftAllocationMemberCellController::Clean() {
    ClearTexts({RankLabel, MemberLabel, DamagePercentLabel, DamageTotalLabel});
    for (const auto& button : {CancelAllocationGo, AllocationGo, AddOneGo}) button->SetActive(false);
}

}  // namespace game
