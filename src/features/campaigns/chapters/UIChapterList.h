#pragma once

#include "core/Names.h"
#include "engine/base/Enum.h"
#include "features/campaigns/chapters/UIFirstList.h"

#include <string>

namespace game {

struct OnChapterRewardRefreshEvent;

ENUM(eChapterType, None = 0, Normal, Hero)

/// A list of either the normal or the hero chapters. Each chapter is a column that expands to show its campaigns.
class UIChapterList : public UIFirstList {
    DESCRIBE(UIChapterList, UIFirstList)
public:
    /// Optional. Shown if a chapter's reward can be claimed.
    Ref<SceneObject> mRewardBoxGuide;
    int32_t m_ChapterType = 1;

    // The initial selection. If Will_Open_Chapter is empty, the last chapter that can be played is selected.
    std::string Will_Open_Chapter;
    std::string Will_Open_Campaign;
    /// Also opens the screen of Will_Open_Campaign.
    bool Is_Open_Campaign = false;

    /// Shared by all lists.
    struct Selection {
        int LAST_SELECTED_INDEX = -1;
        /// The index of the last chapter that can be played.
        int LAST_INDEX = -1;
        std::string m_SelectedCampaignName;
    };
    static Selection& GetSelection();

    struct Position {
        int chapter = 0;
        int campaign = 0;
    };
    static Position FindLastFightableChapterAndCampaign(const std::string& dataId);

    // Paths of the player's data
    static std::string GetChapterPath(int32_t type);
    static std::string GetCampaignPath(int32_t type, const std::string& chapter, const std::string& campaign);

    static bool CampaignIsUnlock(const std::string& chapter, const std::string& campaign);
    /// The maximum number of stars in a chapter, and the number in the chapter's record in the player's data.
    static int32_t CalcChapterAllStars(const std::string& chapterName);
    static int64_t CalcStars(const Value& chapterRecord);

    int FindChapterIndexInList(const std::string& chapterName) const;
    void OpenCampaign(const std::string& chapter, const std::string& campaign, bool closesWithIt) const;
    void UpdateHasRewardBox();

    void OnCreated() override;
    void OnStarted() override { DrawList(); }

protected:
    void InitData() override;
    Task InitStartState() override;
    List GetSecondListData(const Value& data) override;
    void StartClick(int index) override { GetSelection().LAST_SELECTED_INDEX = index; }

private:
    void OnChapterRewardRefresh(const OnChapterRewardRefreshEvent&) { UpdateHasRewardBox(); }
};

}  // namespace game
