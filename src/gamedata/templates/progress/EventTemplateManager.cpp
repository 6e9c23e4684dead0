/*
 * Reads the event tables into templates and answers questions about activities, their levels,
 * hours and stages, and the rewards for ranks. Each table has a Parse function that turns one row
 * into one template, and InitFromDataCache hands these to the containers. Tables that are looked
 * up by id go into an index, while those that are searched or listed as a whole go into a list.
 * The getters share two helpers: FindAllOf filters by activity, and FindRank picks the award for a
 * rank. Results are shared pointers, so they outlast a new delivery of tables.
 */
#include "gamedata/templates/progress/EventTemplateManager.h"

#include "engine/base/Global.h"
#include "engine/base/text/Text.h"
#include "gamedata/schema/Event.h"
#include "gamedata/templates/tables/TableReader.h"

namespace game {

using namespace QZ;

static const TableReader reader(Reader::EventTemplateManager, &EventTemplateManager::InitFromDataCache);

static SpecialActivityTemplate ParseSpecialActivity(const VQ::DataCache::SpecialActivity& row) {
    // Designated initializers must follow the order in which the struct declares its fields, so a
    // new field needs the same place in both.
    return {
        .id = row.Id(),
        .display_name = GetString(row.DisplayName()),
        .open_time = GetString(row.OpenTime()),
        .type = row.Type(),
        .battle_type = static_cast<eBattleType>(row.BattleType()),
        .times = row.Times(),
        .liveness = row.Liveness(),
        .desc = GetString(row.Desc()),
        .start_end_time = GetString(row.StartEndTime()),
        .level = row.Level(),
        .need_alliance = row.NeedAlliance(),
        .icon = GetString(row.Icon()),
        .nav_type = static_cast<eActivityNavType>(row.NavType()),
        .nav_parameter = GetString(row.NavParameter()),
        .notification_title = GetString(row.Title()),
        .notification_content = GetString(row.Content()),
        .open_tip = GetString(row.OpenTip()),
    };
}

// Reads a list of ids such as "15011,15013". A part that isn't a number is logged and skipped, and
// the rest keep their order, so one bad entry doesn't cost the whole list. An empty part between
// two commas counts as bad too.
static std::vector<int32_t> ParsePartners(const VQ::DataCache::SpecialActivityLevel& row) {
    std::vector<int32_t> partners;
    for (const std::string& part : GetParts(row.RecommendPartner())) {
        if (const auto id = ParseInt32(part)) partners.push_back(*id);
        else
            Debug::LogError("The activity's level {0} recommends the partner \"{1}\", who is left out", row.Id(), part);
    }
    return partners;
}

static SpecialActivityLevelTemplate ParseSpecialActivityLevel(const VQ::DataCache::SpecialActivityLevel& row) {
    return {
        .id = row.Id(),
        .activity_id = row.ActivityId(),
        .icon = GetString(row.Icon()),
        .map = GetString(row.Map()),
        .layout = GetString(row.Layout()),
        .parameter = GetString(row.Parameter()),
        .level = row.Level(),
        .difficulty = row.Difficulty(),
        .gold = row.Gold(),
        .reward_desc = GetString(row.RewardDesc()),
        .recommend_partners_id = ParsePartners(row),
    };
}

// The hours stay texts here; ActivityUtil turns them into numbers when it checks a window.
static NormalActivityInstanceTemplate ParseNormalActivityInstance(const VQ::DataCache::NormalActivityInstance& row) {
    return {.id = row.Id(),
            .activity_id = row.ActivityId(),
            .t = row.T(),
            .s = GetString(row.S()),
            .e = GetString(row.E())};
}

/// Reads "type,id,count".
static ShowItemData ParseAward(const std::string& text) {
    auto parts = Split(text, ',');
    // Makes the three indexes below valid for any text: missing parts become empty and further
    // ones are dropped. "hero" gives the type "hero", an empty id and, after an error, the count
    // 0.
    parts.resize(3);
    const auto count = ParseInt32(parts[2]);
    if (!count) Debug::LogError("time_limit_activity award id error");
    // An award with an unreadable count is kept with 0, so it still takes its place in the list.
    return {.type = parts[0], .id = parts[1], .count = static_cast<double>(count.value_or(0))};
}

static TimeLimitActivityTemplate ParseTimeLimitActivity(const VQ::DataCache::TimeLimitActivity& row) {
    TimeLimitActivityTemplate activity{
        .id = row.Id(),
        .name = GetString(row.Name()),
        .title = GetString(row.Title()),
        .ui_model = GetString(row.UiModel()),
        .parameter1 = GetString(row.Parameter1()),
        .parameter2 = GetString(row.Parameter2()),
        .nav_type = static_cast<eActivityNavType>(row.NavType()),
        .nav_parameter = GetString(row.NavParameter()),
        .icon = GetString(row.Icon()),
        .notice_content = GetString(row.NoticeContent()),
    };
    // The four columns are read in order and the first empty one ends the list. With award1 and
    // award3 filled but award2 empty, only award1 is kept.
    for (const auto* award : {row.Award1(), row.Award2(), row.Award3(), row.Award4()}) {
        const std::string text = GetString(award);
        if (text.empty()) break;
        activity.awards.push_back(ParseAward(text));
    }
    return activity;
}

static TimeLimitActivityStageTemplate ParseTimeLimitActivityStage(const VQ::DataCache::TimeLimitActivityStage& row) {
    TimeLimitActivityStageTemplate stage{
        .id = row.Id(), .activity_id = row.ActivityId(), .stage = row.Stage(), .num = row.Num(), .sort = row.Sort()};
    // ItemStruct has the id first and the type second, so the ri column comes before the rt
    // column. Both are strings, so a swap would compile.
    const ItemStruct rewards[] = {
        {GetString(row.Ri1()), GetString(row.Rt1()), row.Rn1()},
        {GetString(row.Ri2()), GetString(row.Rt2()), row.Rn2()},
        {GetString(row.Ri3()), GetString(row.Rt3()), row.Rn3()},
        {GetString(row.Ri4()), GetString(row.Rt4()), row.Rn4()},
    };
    for (const ItemStruct& reward : rewards) {
        // A reward needs an id, a type and a quantity of at least 1. The first that lacks one of
        // them ends the list, and those after it are left out even if they are complete.
        if (reward.quantity < 1 || reward.id.empty() || reward.type.empty()) break;
        stage.reward_items.push_back(reward);
    }
    return stage;
}

// The rank bounds are copied as they are, including a max_rank of -1, which FindRank treats as
// open.
static LadderSeasonAwardTemplate ParseLadderSeasonAward(const VQ::DataCache::LadderSeasonAward& row) {
    return {.min_rank = row.MinRank(),
            .max_rank = row.MaxRank(),
            .gold = row.Gold(),
            .diamond = row.Diamond(),
            .ladder_gold = row.LadderGold()};
}

// Here rank_top is the smaller number, the better end of the range: ranks 1 to 10 have rank_top 1
// and rank_down 10.
static ArenaAwardTemplate ParseArenaAward(const VQ::DataCache::ArenaAward& row) {
    return {.rank_top = row.RankTop(),
            .rank_down = row.RankDown(),
            .hc = row.Hc(),
            .gold = row.Gold(),
            .arena_gold = row.ArenaGold()};
}

// Keeps all four places, filled or not, so whoever shows the reward must skip the empty ones.
static ClashOfHeroesRewardTemplate ParseClashOfHeroesReward(const VQ::DataCache::ClashOfHeroesReward& row) {
    return {
        .id = row.Id(),
        .item_type1 = GetString(row.ItemType1()),
        .item_id1 = GetString(row.ItemId1()),
        .item_num1 = row.ItemNum1(),
        .item_type2 = GetString(row.ItemType2()),
        .item_id2 = GetString(row.ItemId2()),
        .item_num2 = row.ItemNum2(),
        .item_type3 = GetString(row.ItemType3()),
        .item_id3 = GetString(row.ItemId3()),
        .item_num3 = row.ItemNum3(),
        .item_type4 = GetString(row.ItemType4()),
        .item_id4 = GetString(row.ItemId4()),
        .item_num4 = row.ItemNum4(),
    };
}

EventTemplateManager& EventTemplateManager::Instance() {
    static Global<EventTemplateManager> manager;
    return *manager;
}

// Reads every table of the delivery in turn, so the containers change together. The ones with an
// id also get the member to use as the key and a message for an id that exists already; the lists
// have no key.
void EventTemplateManager::InitFromDataCache(const VQ::DataCache::ConditionEvent& tables) {
    activities.Read(tables.SpecialActivity(), ParseSpecialActivity, &SpecialActivityTemplate::id,
                    "InitSpecialActivityTbl: {0} exists");
    levels.Read(tables.SpecialActivityLevel(), ParseSpecialActivityLevel, &SpecialActivityLevelTemplate::id,
                "InitSpecialActivityLevelTbl: {0} exists");
    hours.Read(tables.NormalActivityInstance(), ParseNormalActivityInstance);
    timeLimitActivities.Read(tables.TimeLimitActivity(), ParseTimeLimitActivity, &TimeLimitActivityTemplate::id,
                             "InitTimeLimitActivityTbl: {0} exists");
    stages.Read(tables.TimeLimitActivityStage(), ParseTimeLimitActivityStage, &TimeLimitActivityStageTemplate::id,
                "InitTimeLimitActivityStageTbl: {0} exists");
    // The order of the rows matters for both award tables: FindRank takes the first range that
    // fits and treats the last row specially.
    ladderAwards.Read(tables.LadderSeasonAward(), ParseLadderSeasonAward);
    arenaAwards.Read(tables.ArenaAward(), ParseArenaAward);
    clashRewards.Read(tables.ClashOfHeroesReward(), ParseClashOfHeroesReward);
    // The id is the number of victories, so descending ids put 10 before 3 before 1. This must
    // follow the Read that fills the list.
    clashRewards.Sort([](const auto& a, const auto& b) { return a.id > b.id; });
}

std::shared_ptr<const SpecialActivityTemplate> EventTemplateManager::GetSpecialActivity(int32_t id) const {
    return activities.Get(id, "GetSpecialActivity: SpecialActivity not found, id = {0}");
}

std::shared_ptr<const SpecialActivityLevelTemplate> EventTemplateManager::GetSpecialActivityLevel(int32_t id) const {
    return levels.Get(id, "GetSpecialActivityLevel: SpecialActivityLevel not found, id = {0}");
}

std::shared_ptr<const TimeLimitActivityTemplate> EventTemplateManager::GetTimeLimitActivity(int32_t id) const {
    return timeLimitActivities.Get(id, "GetTimeLimitActivity: TimeLimitActivity not found, id = {0}");
}

std::shared_ptr<const TimeLimitActivityStageTemplate> EventTemplateManager::GetTimeLimitActivityStage(
    int32_t id) const {
    return stages.Get(id, "GetTimeLimitActivityStage: TimeLimitActivityStage not found, id = {0}");
}

// Works on an index as well as on a list, as long as it has FindAll and its rows have an
// activity_id. Finding nothing gives an empty result without a message, so the callers decide
// whether that is an error.
template <class Templates>
static auto FindAllOf(int32_t activityId, const Templates& templates) {
    return templates.FindAll([&](const auto& row) { return row.activity_id == activityId; });
}

Templates<SpecialActivityLevelTemplate> EventTemplateManager::GetSpecialActivityLevels(int32_t activityId) const {
    auto found = FindAllOf(activityId, levels);
    if (found.empty())
        Debug::LogError("GetSpecialActivityLevels: SpecialActivity contains nothing, id = {0}", activityId);
    return found;
}

Templates<TimeLimitActivityStageTemplate> EventTemplateManager::GetTimeLimitActivityStages(int32_t activityId) const {
    auto found = FindAllOf(activityId, stages);
    if (found.empty())
        Debug::LogError("GetTimeLimitActivityStages: TimeLimitActivity contains nothing, id = {0}", activityId);
    return found;
}

Templates<NormalActivityInstanceTemplate> EventTemplateManager::GetNormalActivityInstanceTemplates(
    int32_t activityId) const {
    // No error when nothing is found: an activity without hours is simply never open for IsTimeOk.
    return FindAllOf(activityId, hours);
}

// Finds the award whose range holds the rank, both ends included. The member pointers name the
// fields with the bounds, which lets the arena and the ladder share the search although their
// fields differ. Gives null when no range fits.
template <class Award>
static std::shared_ptr<const Award> FindRank(const TemplateList<Award>& awards, int32_t rank, int32_t Award::* top,
                                             int32_t Award::* down) {
    // Must come before back(), which is undefined for an empty list.
    if (awards.GetAll().empty()) return nullptr;
    const auto& last = awards.GetAll().back();
    // Rank 0 lies below a range that starts at 1, so the search wouldn't find it. It gets the last
    // award only if that one is open-ended; with a last range of 2 to 10 it goes on to the search.
    if (rank == 0 && (*last).*down == -1) return last;
    // With the ranges 1 to 10 and 5 to 20, rank 7 gets the first and rank 11 the second. A
    // rank_down of -1 drops the upper bound, but the lower one still holds, so rank -1 finds
    // nothing.
    return awards.FindFirst(
        [&](const Award& award) { return award.*top <= rank && (award.*down == -1 || rank <= award.*down); });
}

std::shared_ptr<const ArenaAwardTemplate> EventTemplateManager::GetArenaAwardTemplate(int32_t rank) const {
    return FindRank(arenaAwards, rank, &ArenaAwardTemplate::rank_top, &ArenaAwardTemplate::rank_down);
}

std::shared_ptr<const LadderSeasonAwardTemplate> EventTemplateManager::GetLadderSeasonAwardTemplate(
    int32_t rank) const {
    // For the ladder, min_rank is the smaller number and so takes the part of rank_top.
    return FindRank(ladderAwards, rank, &LadderSeasonAwardTemplate::min_rank, &LadderSeasonAwardTemplate::max_rank);
}

}  // namespace game
