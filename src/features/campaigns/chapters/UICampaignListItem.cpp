/*
 * Shows one campaign in an open chapter and opens its detail screen on a tap. The item takes names
 * and icons from the template and gives its UICampaignItemDataLookup the path of the player's
 * record, which supplies the stars and the lock. The selected name is shared through
 * UIChapterList::GetSelection, and an item compares its own name with it to show the highlight.
 */
#include "features/campaigns/chapters/UICampaignListItem.h"

#include "content/texts/Localizer.h"
#include "core/json/Dot.h"
#include "engine/base/Describe.h"
#include "engine/base/text/Numbers.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/SetShown.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/Widget.h"
#include "features/battle/results/CampaignStarController.h"
#include "features/campaigns/chapters/UIChapterList.h"
#include "features/campaigns/maps/CampaignTextureCmp.h"
#include "gamedata/Messages.h"
#include "gamedata/templates/economy/BalanceResourceUtil.h"
#include "gamedata/templates/world/CampaignTemplates.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(UICampaignListItem, m_CampaignName, m_Icon, m_HeroIcon, m_OutLight, OnCampaignClick)
DESCRIBE_MEMBERS(UICampaignItemDataLookup, m_StarController, m_zheZhao, m_LevelCondition, m_LevelConditionStr)

UIChapterList& UICampaignListItem::GetList() const {
    return *GetSceneObject().GetInParents<UIChapterList>();
}

void UICampaignListItem::UpdateDataToUI() {
    constexpr int32_t kCampaignWithHero = 3;
    // The data must be a CampaignTemplate, as UIChapterList::GetSecondListData supplies, since the
    // result isn't checked for null.
    const CampaignTemplate& campaign = *m_Data.As<CampaignTemplate>();
    chapters_name = ToText(campaign.chapter);
    campaign_name = campaign.campaign_name;
    m_CampaignName->SetText(campaign.display_name);
    m_Icon->SetSpriteName(campaign.icon);
    m_HeroIcon->SetActive(campaign.campaign_type == kCampaignWithHero);
    ShowOutLight();

    const std::string path = UIChapterList::GetCampaignPath(GetList().m_ChapterType, chapters_name, campaign_name);
    GetSceneObject().Get<UICampaignItemDataLookup>()->SetCampaign(path, campaign.level_limit);
}

void UICampaignListItem::ShowOutLight() {
    SetShown(m_OutLight, IsThisCampaign(UIChapterList::GetSelection().m_SelectedCampaignName));
}

void UICampaignListItem::OnCampaignClick() {
    constexpr int32_t kCampaignIsLocked = 901090;
    // A locked campaign returns before the selection changes, so the highlight stays where it was.
    if (!GetSceneObject().Get<UICampaignItemDataLookup>()->IsFightable()) return ShowMessage(kCampaignIsLocked);
    UIChapterList::GetSelection().m_SelectedCampaignName = campaign_name;
    // The siblings are updated too, because the item that was selected before has to drop its
    // highlight.
    for (auto* item : GetSceneObject().GetParent()->GetAllBelow<UICampaignListItem>()) item->ShowOutLight();
    GetList().OpenCampaign(chapters_name, campaign_name, false);
}

void UICampaignItemDataLookup::SetCampaign(const std::string& dataID, int32_t levelLimit) {
    // Set before the path, so that an update which the new path brings already shows this
    // campaign's level.
    neededLevel = levelLimit;
    SetDefaultDataID(dataID);
    ShowLevelCondition();
}

bool UICampaignItemDataLookup::IsFightable() const {
    // A record that is missing or has no "fightable" counts as locked.
    return Dot::Integer("fightable", GetDefaultLookupData<Value>(), 0) == 1;
}

void UICampaignItemDataLookup::OnLookupUpdate(const std::string&, const Value&) {
    m_StarController->Light(IsFightable() ? Dot::Integer("stars", GetDefaultLookupData<Value>(), 0) : 0);
    m_zheZhao->SetActive(!IsFightable());
    ShowLevelCondition();
}

void UICampaignItemDataLookup::ShowLevelCondition() {
    // Hidden once the level is reached: a limit of 10 shows at level 9 and not at level 10.
    SetShown(m_LevelCondition, BalanceResourceUtil::GetUserLevel() < neededLevel);
    m_LevelCondition->SetText(Localizer::GetString(m_LevelConditionStr) + ToText(neededLevel));
}

}  // namespace game
