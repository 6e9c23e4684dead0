/*
 * Delivers tables to the one shared SceneTemplateManager and checks what its lookups find. The
 * first test reads the tables that DeliverTables() brings without arguments; the others write
 * their own JSON with just the rows a rule needs. The manager outlives each test, so every test
 * begins with a delivery.
 */
#include "gamedata/templates/SceneTemplateManager.h"

#include "engine/testing/SceneTest.h"
#include "gamedata/testing/DeliverTables.h"

#include <set>

namespace game {
namespace {

using testing::ElementsAre;
using testing::FieldsAre;
using testing::IsEmpty;
using testing::SizeIs;

class Scenes : public SceneTest {
protected:
    SceneTemplateManager& scenes = SceneTemplateManager::Instance();
};

TEST_F(Scenes, HaveChaptersStagesAndEncounters) {
    DeliverTables();
    EXPECT_EQ(scenes.GetCampaign("Campaign_1_2")->obstacle, "Barrel_1,Barrel_2");
    EXPECT_EQ(scenes.GetChapter("1")->hero_shard, "10011");
    EXPECT_EQ(scenes.GetChapter(101)->type, 2);
    EXPECT_EQ(scenes.GetChapterCampaigns("1")[1]->locator, 2);
    EXPECT_THAT(scenes.GetEncounter("Campaign_1_1", "Enemy_1")->drop,
                ElementsAre(FieldsAre("gaminventory", "1001", 1)));
    EXPECT_EQ(scenes.GetEncounter("Campaign_1_1", "Box_1")->param1, "2.5");
    EXPECT_THAT(scenes.GetAllianceCampaign("Alliance_1")->award_items, SizeIs(2));
    EXPECT_EQ(scenes.GetAllianceEncounter("Alliance_1", "Boss_1")->is_appearing, 1);
    EXPECT_EQ(scenes.GetLayout("Layout_Imps", 2)->m2, "20002");
    EXPECT_NE(scenes.GetInteract("Lever_1"), nullptr);
    std::set<std::string> drawn;
    // The set drops repeats and sorts the names, so the order of the draws doesn't matter. If both
    // maps are equally likely, a hundred draws practically can't miss one.
    for (int i = 0; i < 100; ++i) drawn.insert(scenes.GetRandomCombatMap()->name);
    EXPECT_THAT(drawn, ElementsAre("Combat_Cave", "Combat_Plain"));

    // The list is taken before the empty delivery on purpose: it shares ownership of its two
    // stages, so they must outlast the manager's own tables.
    const auto stages = scenes.GetChapterCampaigns(1);
    DeliverTables("Scene", "{}");
    EXPECT_THAT(stages, SizeIs(2));
    EXPECT_EQ(scenes.GetCampaign("Campaign_1_1"), nullptr);
    EXPECT_EQ(scenes.GetRandomCombatMap(), nullptr);
}

TEST_F(Scenes, AreFoundByTheirNamesAlone) {
    // "L10" begins with "L1", so a search by the start of a key would find three layouts instead
    // of two. The chapter "none" is no number: its campaign is found under 0, while asking for the
    // text "none" finds nothing and logs an error.
    DeliverTables("Scene", R"({
        "encounters": [{"campaign_name": "A", "display_name": "nowhere"}],
        "combat_layout": [{"combat_layout_name": "L1", "wave": 1}, {"combat_layout_name": "L10", "wave": 1},
                          {"combat_layout_name": "L1", "wave": 2}],
        "campaigns": [{"campaign_name": "A", "chapter": "none", "locator": "x"}]})");
    EXPECT_EQ(scenes.GetEncounter("A", "")->display_name, "nowhere");
    EXPECT_THAT(scenes.GetLayoutsByName("L1"), SizeIs(2));
    EXPECT_THAT(scenes.GetChapterCampaigns(0), SizeIs(1));
    EXPECT_THAT(scenes.GetChapterCampaigns("none"), IsEmpty());
    EXPECT_THAT(TakeErrors(), ElementsAre("GetChapterCampaigns: chapter contains nothing, name = none"));
}

TEST_F(Scenes, HaveChaptersOfSeveralTypes) {
    // Chapter 7 exists in both types, and type 2 comes first in the table, so GetChapter(7) must
    // give "first". The second 8 of type 1 replaces the earlier row but keeps its place ahead of
    // 7. With no second award in that row, the third isn't in the result either.
    DeliverTables("Scene", R"({"chapters": [
        {"name": "7", "number": "1", "type": 2, "display_name": "first"},
        {"name": "8", "number": "1", "type": 1},
        {"name": "7", "number": "2", "type": 1, "display_name": "second"},
        {"name": "x", "number": "3", "type": 1},
        {"name": "8", "number": "4", "type": 1, "display_name": "last",
         "chapter_award_1": "1001", "chapter_award_num_1": 5, "chapter_award_3": "1002", "chapter_award_num_3": 5}]})");
    EXPECT_THAT(TakeErrors(),
                ElementsAre("Chapters: the id \"x\" is no number, so the row is left out", "InitChapterTbl: 8 exists"));
    EXPECT_EQ(scenes.GetChapter(7)->display_name, "first");
    EXPECT_THAT(scenes.GetChapters(3), IsEmpty());
    const auto chapters = scenes.GetChapters(1);
    ASSERT_THAT(chapters, SizeIs(2));
    EXPECT_EQ(chapters[0]->display_name, "last");
    EXPECT_EQ(chapters[0]->chapter_awards, (ResourceContainer{.Items = {{1001, 5}}}));
}

}  // namespace
}  // namespace game
