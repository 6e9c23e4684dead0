#pragma once

#include "core/Names.h"
#include "engine/base/Enum.h"
#include "engine/base/maths/Maths.h"
#include "gamedata/templates/tables/OrderedMap.h"

#include <array>
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

namespace VQ::DataCache {
struct OrvikChallengeChapter;
struct OrvikMainCampaigns;
struct OrvikMainChapter;
struct OrvikMainLand;
}  // namespace VQ::DataCache

namespace game {

/// A land on the map of the Orvik line.
struct OrvikMainLandTemplate {
    std::string Id;
    std::string Name;
    Vec2 LandPos;
    std::string LineName;
    std::vector<std::string> ChapterList;
    Vec2 LandSize;
};

struct OrvikMainChapterTemplate {
    std::string Id;
    int32_t LevelLimit = 0;
    /// The one that must be finished before.
    std::string ForwardChapterId;
    std::string Name;
    std::string LandId;
    Vec2 ChapterPos;
    std::string ChapterBg;
    std::vector<std::string> CampaignList;
    /// The boxes by the number of stars that opens them.
    OrderedMap<int32_t, std::string> BoxDic;
    std::vector<Vec2> BallPosList;
    std::vector<std::string> BallRewardDesc;
    Vec2 PasswordPos;
    /// The names of the right buttons in their order.
    std::string Password;
};

ENUM(MainLineNodeType, Init = 1, MainBattle, SideBattle, PasswordBox, Starorb, SideReward, Empty)

/// A node on the map of a chapter.
struct OrvikMainCampaignsTemplate {
    std::string ChapterId;
    std::string Id;
    std::string Name;
    std::string Desc;
    MainLineNodeType Type = MainLineNodeType::Empty;
    std::string ModelName;
    std::vector<std::string> PreCampaigns;
    std::vector<std::string> NextCampaigns;
    std::string EncounterGroupId;
    /// A dialogue.
    std::string StoryId;
    std::string RewardId;
    Vec2 CampaignPos;
    /// Items that may drop.
    std::vector<std::string> AwardIconList;
};

/// A level of the challenge.
struct OrvikChallengeChapter {
    int32_t Level = 0;
    /// The player can start here.
    bool IsCheckPoint = false;
    std::vector<int32_t> InitPoint;
    std::vector<int32_t> PortalPoint;
    std::vector<int32_t> NormalPoint;
    std::vector<int32_t> ElitePoint;
    std::vector<int32_t> BossPoint;
    std::vector<int32_t> EmptyPoint;
    int32_t TotalPoint = 0;
    /// The items that may drop on a day of the week, as DateTime::DayOfWeek() counts them: Sunday is 0.
    std::array<std::vector<std::string>, 7> AwardIconDic;
};

// These give nothing for a row that is malformed, and log it.
std::optional<OrvikMainLandTemplate> ParseOrvikMainLand(const VQ::DataCache::OrvikMainLand& row);
std::optional<OrvikMainChapterTemplate> ParseOrvikMainChapter(const VQ::DataCache::OrvikMainChapter& row);
std::optional<OrvikMainCampaignsTemplate> ParseOrvikMainCampaigns(const VQ::DataCache::OrvikMainCampaigns& row);
std::optional<OrvikChallengeChapter> ParseOrvikChallengeChapters(const VQ::DataCache::OrvikChallengeChapter& row);

}  // namespace game
