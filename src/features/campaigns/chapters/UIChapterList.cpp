/*
 * Builds the list of chapters with their campaigns and picks where it starts. InitData loads the
 * chapters of m_ChapterType, GetSecondListData the campaigns of one chapter, and InitStartState
 * selects either the position that ChaptersUI asked for or the furthest one the player can fight.
 * The templates decide what is listed and in which order; the player's records, found under the
 * paths built here, supply stars and unlocked state. The normal and the hero list share one static
 * Selection.
 */
#include "features/campaigns/chapters/UIChapterList.h"

#include "core/json/Dot.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/Numbers.h"
#include "engine/scene/SceneObject.h"
#include "features/campaigns/CampaignEvents.h"
#include "gamedata/PlayerData.h"
#include "gamedata/templates/world/CampaignTemplates.h"
#include "gamedata/templates/world/SceneTemplateManager.h"
#include "service/login/Account.h"
#include "shell/events/EventManager.h"
#include "ui/framework/menus/GlobalMenuManager.h"

#include <algorithm>
#include <utility>
#include <vector>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(UIChapterList, mRewardBoxGuide, m_ChapterType)

UIChapterList::Selection& UIChapterList::GetSelection() {
    static Global<Selection> selection(Lifetime::Account);
    return *selection;
}

std::string UIChapterList::GetChapterPath(int32_t type) {
    return Format("userCampaignStatus.chapters.{0}.chapter_list",
                  eChapterType(type) == eChapterType::Hero ? "hero_chapters" : "normal_chapters");
}

std::string UIChapterList::GetCampaignPath(int32_t type, const std::string& chapter, const std::string& campaign) {
    return Format("{0}.{1}.campaigns.{2}", GetChapterPath(type), chapter, campaign);
}

// The template's type decides whether the normal or the hero records are searched. An unknown
// chapter counts as locked.
bool UIChapterList::CampaignIsUnlock(const std::string& chapter, const std::string& campaign) {
    const auto found = SceneTemplateManager::Instance().GetChapter(chapter);
    return found &&
           Dot::Integer(GetCampaignPath(found->type, chapter, campaign) + ".fightable", GetPlayerData(), 0) > 0;
}

// The most stars a chapter can give, counted from the templates: 10 campaigns make 30.
int32_t UIChapterList::CalcChapterAllStars(const std::string& chapterName) {
    constexpr int32_t kStarsPerCampaign = 3;
    return int32_t(SceneTemplateManager::Instance().GetChapterCampaigns(chapterName).size()) * kStarsPerCampaign;
}

int64_t UIChapterList::CalcStars(const Value& chapterRecord) {
    int64_t stars = 0;
    for (const auto& [name, campaign] : Dot::Object("campaigns", chapterRecord))
        stars += Dot::Integer("stars", campaign, 0);
    return stars;
}

/// The campaign's index in its chapter; 0 if it isn't in the tables.
static int GetCampaignIndex(const std::string& name) {
    const auto campaign = name.empty() ? nullptr : SceneTemplateManager::Instance().GetCampaign(name);
    // Locators count from 1 and indexes from 0, so locator 4 gives index 3. A locator below 1 also
    // gives 0.
    return campaign ? std::max(campaign->locator, 1) - 1 : 0;
}

// Finds the chapter index by counting records: with chapters 1 and 2 fightable and 3 locked, the
// count is 2 and the index 1.
UIChapterList::Position UIChapterList::FindLastFightableChapterAndCampaign(const std::string& dataId) {
    int32_t highest = 0, count = 0;
    Value last;
    for (const auto& [name, chapter] : Dot::Object(dataId, GetPlayerData())) {
        const int32_t number = Dot::Integer("number", chapter, 0);
        if (number > highest) {
            // A locked chapter above the highest one so far is left out of the count. One below it
            // is counted without a look at its flag, so the result relies on the chapters before a
            // fightable one being fightable too.
            if (Dot::Integer("fightable", chapter, 0) == 0) continue;
            highest = number;
            last = chapter;
        }
        ++count;
    }

    // If no chapter is fightable, "last" stays empty and both indexes are 0, the first campaign of
    // the first chapter.
    Position position{.chapter = std::max(count - 1, 0)};
    for (const auto& [name, campaign] : Dot::Object("campaigns", last)) {
        if (Dot::Integer("fightable", campaign, 0) != 0)
            position.campaign = std::max(position.campaign, GetCampaignIndex(name));
    }
    return position;
}

void UIChapterList::OnCreated() {
    EventManager::AddListener(this, &UIChapterList::OnChapterRewardRefresh);
}

void UIChapterList::InitData() {
    auto chapters = SceneTemplateManager::Instance().GetChapters(m_ChapterType);
    // The start position is an index into this sorted list, so the order must follow the chapter
    // numbers.
    std::ranges::stable_sort(chapters, {}, &ChapterTemplate::number);
    m_SlotsData = List(std::vector<Value>(chapters.begin(), chapters.end()));
}

List UIChapterList::GetSecondListData(const Value& data) {
    auto campaigns = SceneTemplateManager::Instance().GetChapterCampaigns(data.As<ChapterTemplate>()->name);
    std::ranges::stable_sort(campaigns, {}, &CampaignTemplate::locator);
    return List(std::vector<Value>(campaigns.begin(), campaigns.end()));
}

// An unknown name gives 0, so the list then starts at its first chapter.
int UIChapterList::FindChapterIndexInList(const std::string& chapterName) const {
    for (int i = 0; i < int(m_SlotsData.Size()); ++i) {
        if (ToText(m_SlotsData[i].As<ChapterTemplate>()->name) == chapterName) return i;
    }
    return 0;
}

Task UIChapterList::InitStartState() {
    // The Will_Open members are read after this wait, so values that are set later in the same
    // frame still count.
    co_await EndOfFrame();
    UpdateHasRewardBox();
    if (m_SlotsData.Empty()) co_return;

    Position start{FindChapterIndexInList(Will_Open_Chapter), GetCampaignIndex(Will_Open_Campaign)};
    if (Will_Open_Chapter.empty()) {
        start = FindLastFightableChapterAndCampaign(GetChapterPath(m_ChapterType));
        // The player data can have more chapters than the templates: 12 fightable records with 10
        // listed chapters give index 11, which becomes 9. An empty list has returned above, so the
        // limit is never -1.
        start.chapter = std::min(start.chapter, int(m_SlotsData.Size()) - 1);
        GetSelection().LAST_INDEX = start.chapter;
    }
    GetSelection().LAST_SELECTED_INDEX = start.chapter;

    // The flag is cleared as it is read, so a later start of this list doesn't open the campaign
    // again.
    const bool opensCampaign = std::exchange(Is_Open_Campaign, false) && !Will_Open_Campaign.empty();
    SelectItem(start.chapter, start.campaign, opensCampaign);
    // Passing true makes the detail screen take the chapters screen with it when it closes.
    if (opensCampaign) OpenCampaign(Will_Open_Chapter, Will_Open_Campaign, true);
}

void UIChapterList::OpenCampaign(const std::string& chapter, const std::string& campaign, bool closesWithIt) const {
    GlobalMenuManager::Instance()->Open("CampaignDetailView",
                                        Table{{"campaign_path", GetCampaignPath(m_ChapterType, chapter, campaign)},
                                              {"campaign_name", campaign},
                                              {"chapters_name", chapter},
                                              {"needcancelchapter", closesWithIt}});
}

void UIChapterList::UpdateHasRewardBox() {
    // A reward is due if the chapter's "rewards" flag isn't set and its stars reach the maximum,
    // such as 30 of 30. A record without campaigns is ruled out first, since its 0 stars would be
    // enough for a chapter that has no campaigns in the templates.
    const auto isDue = [](const Table::Entry& chapter) {
        if (Dot::Bool("rewards", chapter.value, false) || !Dot::Find("campaigns", chapter.value)) return false;
        return CalcStars(chapter.value) >= CalcChapterAllStars(chapter.name);
    };
    if (mRewardBoxGuide)
        mRewardBoxGuide->SetActive(
            std::ranges::any_of(Dot::Object(GetChapterPath(m_ChapterType), GetPlayerData()), isDue));
}

}  // namespace game
