/*
 * Turns rows of the four Orvik tables into templates and checks the columns that pack several
 * values into one text. Small helpers split and convert such text and report failure as an empty
 * optional. Each exported function gathers these results first, and if one is missing it returns
 * through LeaveOut, which logs the row's id. A template is therefore built whole or not at all.
 */
#include "gamedata/templates/world/OrvikTemplates.h"

#include "core/runtime/Debug.h"
#include "engine/base/text/Numbers.h"
#include "engine/base/text/Text.h"
#include "gamedata/schema/Scene.h"
#include "gamedata/templates/tables/ParseVector.h"
#include "gamedata/templates/tables/Rows.h"

namespace game {

using namespace QZ;

// Returns nullopt_t rather than an optional, so that parsers with different result types can all
// write "return LeaveOut(…)". The id is a Value because lands have text ids and challenges have
// numbers.
static std::nullopt_t LeaveOut(std::string_view what, const Value& id) {
    Debug::LogError("Orvik: {0} {1} is malformed, so it is left out", what, id);
    return std::nullopt;
}

static std::optional<Vec2> ParsePoint(const flatbuffers::String* text) {
    return ParseVector<2>(GetString(text));
}

/// Reads "x,y;…".
static std::optional<std::vector<Vec2>> ParsePoints(const flatbuffers::String* text) {
    std::vector<Vec2> points;
    for (const std::string& part : Split(GetString(text), ';')) {
        const auto point = ParseVector<2>(part);
        // One bad point discards the whole list, so the caller never gets a list with fewer points
        // than the table has.
        if (!point) return std::nullopt;
        points.push_back(*point);
    }
    return points;
}

/// Reads "stars,box;…".
static std::optional<OrderedMap<int32_t, std::string>> ParseBoxes(const flatbuffers::String* text) {
    // "3,wood;6,gold" becomes 3 → wood and 6 → gold.
    OrderedMap<int32_t, std::string> boxes;
    for (const std::string& part : Split(GetString(text), ';')) {
        const auto box = Split(part, ',');
        const auto stars = ParseInt32(box[0]);
        // A part needs a number and a name; "3" alone or "x,wood" makes the whole text malformed.
        // Further values after the second are ignored.
        if (!stars || box.size() < 2) return std::nullopt;
        boxes.Set(*stars, box[1]);
    }
    return boxes;
}

std::optional<OrvikMainLandTemplate> ParseOrvikMainLand(const VQ::DataCache::OrvikMainLand& row) {
    const std::string id = GetString(row.Id()), size = GetString(row.LandSize());
    const auto position = ParsePoint(row.LandPos());
    // An empty size is allowed and means 100 by 100. A size that is present but unreadable gives
    // an empty optional and fails the check below.
    const auto landSize = size.empty() ? Vec2(100, 100) : ParseVector<2>(size);
    if (!position || !landSize) return LeaveOut("land", id);
    return OrvikMainLandTemplate{
        .Id = id,
        .Name = GetString(row.Name()),
        .LandPos = *position,
        .LineName = GetString(row.LineName()),
        .ChapterList = GetList(row.ChapterList()),
        .LandSize = *landSize,
    };
}

std::optional<OrvikMainChapterTemplate> ParseOrvikMainChapter(const VQ::DataCache::OrvikMainChapter& row) {
    const std::string id = GetString(row.Id());
    const auto position = ParsePoint(row.ChapterPos()), password = ParsePoint(row.PasswordPos());
    auto boxes = ParseBoxes(row.BoxList());
    auto balls = ParsePoints(row.BallPosList());
    // The optionals are dereferenced below, and two of them moved from, so all four have to be
    // checked before the template is built.
    if (!position || !password || !boxes || !balls) return LeaveOut("chapter", id);
    return OrvikMainChapterTemplate{
        .Id = id,
        .LevelLimit = row.LevelLimit(),
        .ForwardChapterId = GetString(row.ForwardChapterId()),
        .Name = GetString(row.Name()),
        .LandId = GetString(row.LandId()),
        .ChapterPos = *position,
        .ChapterBg = GetString(row.ChapterBg()),
        .CampaignList = GetList(row.CampaignList()),
        .BoxDic = *std::move(boxes),
        .BallPosList = *std::move(balls),
        .BallRewardDesc = Split(GetString(row.BallRewardDesc()), ';'),
        .PasswordPos = *password,
        .Password = GetString(row.Password()),
    };
}

std::optional<OrvikMainCampaignsTemplate> ParseOrvikMainCampaigns(const VQ::DataCache::OrvikMainCampaigns& row) {
    const std::string id = GetString(row.Id());
    const auto position = GetList(row.CampaignPos());
    // The position comes as a list of numbers, and the first two are used as x and y. A shorter
    // list has to be turned away before it is indexed.
    if (position.size() < 2) return LeaveOut("campaign", id);
    return OrvikMainCampaignsTemplate{
        .ChapterId = GetString(row.Chapter()),
        .Id = id,
        .Name = GetString(row.Name()),
        .Desc = GetString(row.Desc()),
        .Type = static_cast<MainLineNodeType>(row.Type()),
        .ModelName = GetString(row.ModelName()),
        .PreCampaigns = GetList(row.PreCampaigns()),
        .NextCampaigns = GetList(row.NextCampaigns()),
        .EncounterGroupId = GetString(row.EncounterGroup()),
        .StoryId = GetString(row.StoryId()),
        .RewardId = GetString(row.RewardId()),
        .CampaignPos = Vec2(position[0], position[1]),
        .AwardIconList = GetParts(row.AwardIcon()),
    };
}

std::optional<OrvikChallengeChapter> ParseOrvikChallengeChapters(const VQ::DataCache::OrvikChallengeChapter& row) {
    OrvikChallengeChapter chapter{
        .Level = row.Level(),
        .IsCheckPoint = row.IsCheckPoint(),
        .InitPoint = GetList(row.InitPoint()),
        .PortalPoint = GetList(row.PortalPoint()),
        .NormalPoint = GetList(row.NormalPoint()),
        .ElitePoint = GetList(row.ElitePoint()),
        .BossPoint = GetList(row.BossPoint()),
        .EmptyPoint = GetList(row.EmptyPoint()),
        .TotalPoint = row.TotalPoint(),
    };
    // One part per day, each a list of items separated by commas.
    const auto days = Split(GetString(row.AwardIcon()), ';');
    // The count must be exactly seven, since each part is assigned to a day by its place. The
    // first part, Monday, has i = 0 and goes to index 1; the last, Sunday, has i = 6 and goes to
    // (6 + 1) % 7 = 0.
    if (days.size() != chapter.AwardIconDic.size()) return LeaveOut("challenge", row.Level());
    // The table's weeks begin on Monday.
    for (size_t i = 0; i < days.size(); ++i) chapter.AwardIconDic[(i + 1) % days.size()] = Split(days[i], ',');
    return chapter;
}

}  // namespace game
