/*
 * Turns rows of the scene tables into the templates for campaigns, alliance dungeons, battle waves
 * and chapters. The functions share no state: each takes one row and returns a new template that
 * holds its own copies of the texts. Campaigns, alliance dungeons and waves always give a
 * template, whereas a chapter can be refused. A new column needs a member in the struct and an
 * initialiser here, in the order in which the struct declares its members, as C++ demands for
 * designated initialisers.
 */
#include "gamedata/templates/world/CampaignTemplates.h"

#include "gamedata/schema/Scene.h"
#include "gamedata/templates/tables/Rows.h"

namespace game {

// recommend_fight has no initialiser and so keeps its default of 0. The award_icon text stays in
// one piece here, while an alliance dungeon's is split into items.
CampaignTemplate ParseCampaign(const VQ::DataCache::Campaign& row) {
    return {
        .campaign_name = GetString(row.CampaignName()),
        .locator = GetNumber(row.Locator()),
        .icon = GetString(row.Icon()),
        .chapter = GetNumber(row.Chapter()),
        .display_name = GetString(row.DisplayName()),
        .born_locator = GetString(row.BornLocator()),
        .obstacle = GetString(row.Obstacle()),
        .combat_map = GetString(row.CombatMap()),
        .trigger_dialogue = GetString(row.TriggerDialogue()),
        .end_dialogue = row.EndDialogue(),
        .map_desc = GetString(row.MapDesc()),
        .campaign_type = row.CampaignType(),
        .challenge_num = row.ChallengeNum(),
        .buy_times = row.BuyTimes(),
        .buy_price = row.BuyPrice(),
        .cost_vigor = row.CostVigor(),
        .level_limit = row.LevelLimit(),
        .award_icon = GetString(row.AwardIcon()),
    };
}

static std::vector<ShowItemData> ParseAwardItems(const flatbuffers::String* items) {
    std::vector<ShowItemData> awards;
    // The column names items without amounts, so each gets a count of 1. An item that is named
    // twice gives two entries, not one with a count of 2.
    for (const std::string& item : GetParts(items)) awards.push_back({.type = "gaminventory", .id = item, .count = 1});
    return awards;
}

// Two members take their values from columns with other names: boss_icon from Icon, and
// award_items from AwardIcon.
AllianceCampaignTemplate ParseAllianceCampaign(const VQ::DataCache::AllianceCampaigns& row) {
    return {
        .campaign_name = GetString(row.CampaignName()),
        .locator = GetNumber(row.Locator()),
        .display_name = GetString(row.DisplayName()),
        .born_locator = GetString(row.BornLocator()),
        .combat_map = GetString(row.CombatMap()),
        .trigger_dialogue = GetString(row.TriggerDialogue()),
        .end_dialogue = row.EndDialogue(),
        .alli_level_limit = row.AlliLevelLimit(),
        .unlock_alli_balance = row.UnlockAlliBalance(),
        .show_monster = GetString(row.ShowMonster()),
        .boss_desc = GetString(row.BossDesc()),
        .boss_factor = GetString(row.BossFactor()),
        .boss_icon = GetString(row.Icon()),
        .award_alli_gold = row.AwardAlliGold(),
        .award_items = ParseAwardItems(row.AwardIcon()),
    };
}

// A row describes a single wave, and its nine places are kept as separate texts, f for the front,
// m for the middle and b for behind.
LayoutTemplate ParseLayout(const VQ::DataCache::LayoutInfo& row) {
    return {
        .combat_layout_name = GetString(row.CombatLayoutName()),
        .wave = row.Wave(),
        .f1 = GetString(row.F1()),
        .f2 = GetString(row.F2()),
        .f3 = GetString(row.F3()),
        .m1 = GetString(row.M1()),
        .m2 = GetString(row.M2()),
        .m3 = GetString(row.M3()),
        .b1 = GetString(row.B1()),
        .b2 = GetString(row.B2()),
        .b3 = GetString(row.B3()),
    };
}

// Gives nothing for a row without a usable name or number, so callers have to check the result
// before they use it.
std::optional<ChapterTemplate> ParseChapter(const VQ::DataCache::Chapter& row) {
    const auto name = GetId(row.Name(), "Chapters");
    const auto number = GetId(row.Number(), "Places of chapters");
    // This asks whether there is a value, not whether it is 0.
    if (!name || !number) return std::nullopt;
    // Each award has to stay next to the amount with the same number. If ChapterAward1 were paired
    // with ChapterAwardNum2, players would be shown the wrong amount.
    return ChapterTemplate{
        .name = *name,
        .number = *number,
        .display_name = GetString(row.DisplayName()),
        .type = row.Type(),
        .hc = row.Hc(),
        .chapter_awards = {.Items = GetItems({{row.ChapterAward1(), row.ChapterAwardNum1()},
                                              {row.ChapterAward2(), row.ChapterAwardNum2()},
                                              {row.ChapterAward3(), row.ChapterAwardNum3()},
                                              {row.ChapterAward4(), row.ChapterAwardNum4()}},
                                             "InitChapterTbl: award {0} exists")},
        .hero_shard = GetString(row.HeroShard()),
        .shard_count = row.ShardCount(),
    };
}

}  // namespace game
