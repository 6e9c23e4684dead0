/*
 * Fills one chapter column and runs its star reward. UIChapterListItem takes the chapter template
 * from the list, writes the index label and passes the chapter's name and data path to the
 * UIChapterItemDataLookup on the same object. That lookup compares the player's record with the
 * chapter's total stars to choose between the locked, unfinished, claimable and claimed looks. A
 * claim goes out through m_RewardRequest and comes back in OnGetReward, which updates the cached
 * player data before it tells the lists about the change.
 */
#include "features/campaigns/chapters/UIChapterListItem.h"

#include "content/texts/Localizer.h"
#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/Numbers.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/SetShown.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/Widget.h"
#include "features/campaigns/CampaignEvents.h"
#include "features/campaigns/chapters/UIChapterList.h"
#include "features/common/rewards/UIShowItemsController.h"
#include "gamedata/ShowItemData.h"
#include "gamedata/templates/world/CampaignTemplates.h"
#include "gamedata/templates/world/SceneTemplateManager.h"
#include "playerdata/tree/DataLookupsCache.h"
#include "playerdata/widgets/UIServerRequest.h"
#include "shell/events/EventManager.h"
#include "shell/util/values/Awards.h"
#include "ui/framework/screens/eResponseCodeUIExtensions.h"

#include <array>
#include <vector>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(UIChapterListItem, m_IndexName, m_OutLight)
DESCRIBE_MEMBERS(UIChapterItemDataLookup, m_zheZhao, m_Stats, m_Reward, m_RewardEffect, m_RewardFx, m_RewardBtn,
                 m_RewardBtnLabel, m_StarsLabel, m_RewardRequest, m_RewardNotGetStr, m_RewardGetedStr, OnGetRewardClick,
                 OnRewardClick)

std::string UIChapterListItem::GetChinaIndex(int position) {
    // Entry 0 is empty so that multiples of ten end after the ten sign: 20 gives the sign for two,
    // then ten, and no unit.
    constexpr std::array chinas = {"", "一\n", "二\n", "三\n", "四\n", "五\n", "六\n", "七\n", "八\n", "九\n"};
    // The table covers a single tens digit. Position 100 would make tens 10, one past its last
    // entry.
    if (position < 1 || position > 99) return Format("第\n{0}\n章", position);
    const int tens = position / 10;
    // From 10 to 19 the ten sign stands without a one before it, so 15 is written as ten five, but
    // 25 as two ten five.
    return Format("第\n{0}{1}{2}章", tens > 1 ? chinas[tens] : "", tens > 0 ? "拾\n" : "", chinas[position % 10]);
}

// The name goes into the lookup before the path, because OnLookupUpdate needs ChaptersName to work
// out the total stars.
void UIChapterListItem::UpdateDataToUI() {
    const ChapterTemplate& chapter = *m_Data.As<ChapterTemplate>();
    m_IndexName->SetText(Localizer::Format("ID_CHAPTER_INDEX", GetChinaIndex(index + 1), index + 1));
    auto& lookup = *GetSceneObject().Get<UIChapterItemDataLookup>();
    lookup.ChaptersName = ToText(chapter.name);
    lookup.SetDefaultDataID(UIChapterList::GetChapterPath(chapter.type) + "." + lookup.ChaptersName);
}

void UIChapterListItem::DoClickItem() {
    // Only change the highlight if the list will handle the click.
    if (m_ListView->CanClick()) {
        UIFirstListItem* open = m_ListView->FindSlot(m_ListView->GetSelectedIndex());
        if (open) open->UnLight();
        // A click on the open column collapses it, so in that case its highlight stays off.
        if (open != this) Light();
    }
    Super::DoClickItem();
}

void UIChapterListItem::Light() {
    SetShown(m_OutLight, true);
}

void UIChapterListItem::UnLight() {
    SetShown(m_OutLight, false);
}

void UIChapterItemDataLookup::OnCreated() {
    Super::OnCreated();
    m_RewardRequest->onResponse.Add(this, &UIChapterItemDataLookup::OnGetReward);
}

// Rebuilds the whole look from the record at the default path and ignores the arguments. A missing
// record means that the chapter has not been reached.
void UIChapterItemDataLookup::OnLookupUpdate(const std::string&, const Value&) {
    const auto chapter = GetDefaultLookupData<Value>();
    const bool isReached = bool(chapter);
    const int64_t stars = UIChapterList::CalcStars(chapter);
    const int32_t total = isReached ? UIChapterList::CalcChapterAllStars(ChaptersName) : 0;
    // An unreached chapter has a total of 0, which any star count would satisfy, so isReached must
    // be tested as well.
    const bool hasAllStars = isReached && stars >= total;
    // A record without a "rewards" entry counts as not yet claimed.
    const bool isAvailable = hasAllStars && !Dot::Bool("rewards", chapter, false);

    m_zheZhao->SetActive(!isReached);
    m_Stats->SetActive(isReached);
    m_StarsLabel->SetText(Format("{0}/{1}", stars, total));
    m_Reward->SetActive(isReached);
    m_RewardEffect->SetActive(isAvailable);
    m_RewardFx->SetActive(isAvailable);
    // After the claim the button stays visible with its other text, but can't be clicked.
    SetShown(m_RewardBtn, hasAllStars);
    m_RewardBtn->SetClickable(isAvailable);
    m_RewardBtnLabel->SetText(Localizer::GetString(isAvailable ? m_RewardNotGetStr : m_RewardGetedStr));
}

void UIChapterItemDataLookup::OnGetRewardClick() {
    m_RewardRequest->SendWith({ChaptersName});
}

void UIChapterItemDataLookup::OnGetReward(Lumox::Response& response) {
    if (!eResponseCodeUIExtensions::CheckAndShowModal(response)) return;
    if (!response.result.As<Table>()) return Debug::LogError(" Result is Null.");
    Table result = *response.result.As<Table>();
    UIShowItemsController::Show(GameUtils::ParseAwardArr(result["chapterReward"]));
    // The award list is only for the popup. It is taken out so that the rest can be merged into
    // the player data.
    result.Remove("chapterReward");
    DataLookupsCache::Instance().CacheData(result);
    // Raised after caching, because UIChapterList reacts by checking again for claimable rewards
    // and must find the new data.
    EventManager::Raise(OnChapterRewardRefreshEvent{});
}

void UIChapterItemDataLookup::OnRewardClick() {
    const auto chapter = SceneTemplateManager::Instance().GetChapter(ChaptersName);
    if (!chapter) return;
    std::vector<ShowItemData> items{{"res", "hc", double(chapter->hc)}};
    for (const auto& [id, count] : chapter->chapter_awards.Items)
        items.push_back({"gaminventory", ToText(id), double(count)});
    // Chapters with a shard count of 0 get no shard entry in the preview.
    if (chapter->shard_count != 0) items.push_back({"heroshard", chapter->hero_shard, double(chapter->shard_count)});
    UIShowItemsController::ShowPreview(items);
}

}  // namespace game
