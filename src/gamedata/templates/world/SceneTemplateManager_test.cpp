/*
 * Tests how the rows of the Scene table become the lookups of SceneTemplateManager. Each test
 * first delivers rows, either the practice server's whole set or a few written here as JSON, and
 * then asks the manager for them by name, number, type or role. The made-up rows hold the awkward
 * cases: doubled ids, text in place of numbers, missing fields and broken lists. A row that can't
 * be used should cost only itself and leave a message, which the test collects with TakeErrors.
 */
#include "gamedata/templates/world/SceneTemplateManager.h"

#include "engine/testing/SceneTest.h"
#include "gamedata/testing/DeliverTables.h"

#include <set>

namespace game {
namespace {

using testing::ElementsAre;
using testing::FieldsAre;
using testing::IsEmpty;
using testing::SizeIs;

// The manager is one shared instance, so a test can't count on finding it empty and has to deliver
// its own rows before the first lookup.
class Scenes : public SceneTest {
protected:
    SceneTemplateManager& scenes = SceneTemplateManager::Instance();
};

TEST_F(Scenes, HaveChaptersStagesAndEncounters) {
    DeliverTables();
    EXPECT_EQ(scenes.GetCampaign("Campaign_1_1")->obstacle, "Barrel_1,Barrel_2");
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
    // A hundred draws make a miss practically impossible: with two equally likely maps, the chance
    // that one never comes up is 2 in 2^100. The set drops repeats and sorts the names, so the
    // expected order is alphabetical, not the order of drawing.
    for (int i = 0; i < 100; ++i) drawn.insert(scenes.GetRandomCombatMap()->name);
    EXPECT_THAT(drawn, ElementsAre("Combat_Cave", "Combat_Plain"));

    // Taken before the next delivery on purpose: the list belongs to the test and must keep its
    // two entries when the tables are replaced.
    const auto stages = scenes.GetChapterCampaigns(1);
    // A delivery without rows still replaces the old ones. Lookups then give null, and the random
    // draw must cope with having nothing to choose from.
    DeliverTables("Scene", "{}");
    EXPECT_THAT(stages, SizeIs(2));
    EXPECT_EQ(scenes.GetCampaign("Campaign_1_1"), nullptr);
    EXPECT_EQ(scenes.GetRandomCombatMap(), nullptr);
}

TEST_F(Scenes, AreFoundByTheirNamesAlone) {
    DeliverTables("Scene", R"({
        "encounters": [{"campaign_name": "A", "display_name": "nowhere"}],
        "combat_layout": [{"combat_layout_name": "L1", "wave": 1}, {"combat_layout_name": "L10", "wave": 1},
                          {"combat_layout_name": "L1", "wave": 2}],
        "campaigns": [{"campaign_name": "A", "chapter": "none", "locator": "x"}]})");
    // The row names no encounter, so it is filed under the empty name rather than dropped.
    EXPECT_EQ(scenes.GetEncounter("A", "")->display_name, "nowhere");
    // Names must match as a whole: L10 begins with L1 but doesn't belong to it. Both waves of L1
    // count.
    EXPECT_THAT(scenes.GetLayoutsByName("L1"), SizeIs(2));
    // The chapter "none" is no number, so the campaign is filed under 0. The unreadable locator
    // doesn't cost it its place either.
    EXPECT_THAT(scenes.GetChapterCampaigns(0), SizeIs(1));
    // Asked for as text, the same chapter isn't turned into 0: the result is empty and an error is
    // logged.
    EXPECT_THAT(scenes.GetChapterCampaigns("none"), IsEmpty());
    EXPECT_THAT(TakeErrors(), ElementsAre("GetChapterCampaigns: chapter contains nothing, name = none"));
}

TEST_F(Scenes, HaveChaptersOfSeveralTypes) {
    DeliverTables("Scene", R"({"chapters": [
        {"name": "7", "number": "1", "type": 2, "display_name": "first"},
        {"name": "8", "number": "1", "type": 1},
        {"name": "7", "number": "2", "type": 1, "display_name": "second"},
        {"name": "x", "number": "3", "type": 1},
        {"name": "8", "number": "4", "type": 1, "display_name": "last",
         "chapter_award_1": "1001", "chapter_award_num_1": 5, "chapter_award_3": "1002", "chapter_award_num_3": 5}]})");
    // A name may occur once per type. The two rows named 8 are both of type 1 and cause a message,
    // while the two named 7 differ in type and cause none.
    EXPECT_THAT(TakeErrors(),
                ElementsAre("Chapters: the id \"x\" is no number, so the row is left out", "InitChapterTbl: 8 exists"));
    // Without a type, the earlier of the two rows named 7 is the answer.
    EXPECT_EQ(scenes.GetChapter(7)->display_name, "first");
    EXPECT_THAT(scenes.GetChapters(3), IsEmpty());
    const auto chapters = scenes.GetChapters(1);
    ASSERT_THAT(chapters, SizeIs(2));
    // The later row named 8 has replaced the earlier one, and it comes before the 7 whose row
    // stood between them.
    EXPECT_EQ(chapters[0]->display_name, "last");
    // Award 2 is missing, so award 3 doesn't get in, although its id and number are given.
    EXPECT_EQ(chapters[0]->chapter_awards, (ResourceContainer{.Items = {{1001, 5}}}));
}

TEST_F(Scenes, KnowWhoStandsThereByRole) {
    DeliverTables();
    // The role decides where the name is looked up. The last two rows find nothing: "Ghost" lacks
    // the number that "Ghost_3" has, and Npc_Elder is known to the role func but not to c_enemy.
    // Both give an empty text.
    const std::tuple<std::string, std::string, std::string, std::string> expected[] = {
        {"Campaign_1_1", "c_enemy", "Enemy_1", "MudImp"}, {"Campaign_1_1", "c_box", "Box_1", "Chest"},
        {"Alliance_1", "a_boss", "Boss_1", "Toran"},      {"Mainland_Harbour", "func", "Npc_Elder", "Elder"},
        {"Mainland_Hills", "ghost", "Ghost_3", "Ghost"},  {"Mainland_Hills", "ghost", "Ghost", ""},
        {"Mainland_Harbour", "c_enemy", "Npc_Elder", ""},
    };
    for (const auto& [scene, role, npc, model] : expected)
        EXPECT_EQ(SceneTemplateManager::GetNPCModel(scene, role, npc), model) << role << " " << npc;
    EXPECT_EQ(SceneTemplateManager::GetFigure("Mainland_Hills", "ghost", "Ghost_3")->is_appearing, 1);
    EXPECT_EQ(SceneTemplateManager::GetNPCName("Campaign_1_1", "c_enemy", "Enemy_1"), "Mud Imp");
    EXPECT_EQ(SceneTemplateManager::GetMainLandsNPCData("Mainland_Harbour", "Npc_Elder")->func_id_1, 10018);
}

TEST_F(Scenes, HaveDialoguesAndPortalsAtCertainPlaces) {
    DeliverTables("Scene", R"({
        "alliance_campaigns": [{"campaign_name": "Tower", "trigger_dialogue": "Door:2"}],
        "mainlands": [
            {"mainland_name": "Hills", "trigger_dialogue": "Gate:1",
             "transfer_points": "P1:Harbour:(10,0,-4.5);P2:Coast:1,2,3;P3:Coast;P4:Coast:(1,2);"},
            {"mainland_name": "Harbour"}]})");
    const auto points = SceneTemplateManager::GetSceneTransferPoints("Hills", "mainlands");
    ASSERT_THAT(points, SizeIs(2));
    EXPECT_EQ(points[0].locator, "P1");
    EXPECT_EQ(points[0].name, "Harbour");
    EXPECT_EQ(points[0].pos, Vec3(10, 0, -4.5f));
    EXPECT_EQ(points[1].pos, Vec3(1, 2, 3));
    // Cut at the semicolons, the text has five entries. P3 has no position, P4 has two numbers
    // instead of three, and nothing follows the last semicolon; P1 and P2 are whole, with or
    // without brackets.
    EXPECT_THAT(TakeErrors(), SizeIs(3));
    EXPECT_THAT(SceneTemplateManager::GetSceneTransferPoints("Harbour", "mainlands"), IsEmpty());
    // Hills is a mainland, so it isn't found when asked for as a campaign.
    EXPECT_THAT(SceneTemplateManager::GetSceneTransferPoints("Hills", "campaigns"), IsEmpty());

    EXPECT_EQ(SceneTemplateManager::GetSceneTriggerDialgue("Hills", "mainlands"), "Gate:1");
    // Tower is a row of alliance_campaigns, yet the type "campaigns" finds it.
    EXPECT_EQ(SceneTemplateManager::GetSceneTriggerDialgue("Tower", "campaigns"), "Door:2");
    EXPECT_EQ(SceneTemplateManager::GetSceneTriggerDialgue("Hills", "city"), "");
}

TEST_F(Scenes, HaveTheOrvikLine) {
    DeliverTables();
    EXPECT_EQ(scenes.GetOrvikMainLandTplById("1")->LandSize, Vec2(800, 860));
    const auto chapter = scenes.GetOrvikMainChatpterTplById("1");
    EXPECT_THAT(chapter->CampaignList, ElementsAre("101", "102", "103", "104", "105", "106", "107"));
    EXPECT_EQ(chapter->BoxDic, (OrderedMap<int32_t, std::string>{{3, "1"}, {6, "2"}, {9, "3"}}));
    EXPECT_THAT(chapter->BallPosList, ElementsAre(Vec2(10, 20), Vec2(30, 40)));
    const auto node = scenes.GetOrvikMainCampaignTplById("102");
    EXPECT_EQ(node->Type, MainLineNodeType::MainBattle);
    EXPECT_EQ(node->CampaignPos, Vec2(-380, -240));
    EXPECT_THAT(node->AwardIconList, ElementsAre("1001", "1002"));
    const auto challenge = scenes.GetOrvikChallengeChapterById(1);
    // Entry 0 holds the icons of both entries below, 1001 from entry 1 and 1002 from entry 6.
    EXPECT_THAT(challenge->AwardIconDic[0], ElementsAre("1001", "1002"));
    EXPECT_THAT(challenge->AwardIconDic[1], ElementsAre("1001"));
    EXPECT_THAT(challenge->AwardIconDic[6], ElementsAre("1002"));
}

TEST_F(Scenes, LeaveOutMalformedRowsOfTheOrvikLineAlone) {
    DeliverTables("Scene", R"({
        "orvik_main_land": [{"id": "1", "land_pos": "5"}, {"id": "2", "land_pos": "5,6"}],
        "orvik_main_chapter": [
            {"id": "1", "chapter_pos": "1,2", "password_pos": "1,2", "box_list": "many,1", "ball_pos_list": "1,2"},
            {"id": "2", "chapter_pos": "1,2", "password_pos": "1,2", "box_list": "3,1", "ball_pos_list": "1,2;x,3"},
            {"id": "3", "chapter_pos": "1,2", "password_pos": "1,2", "box_list": "3,1", "ball_pos_list": "1,2"}],
        "orvik_main_campaigns": [{"id": "1", "campaign_pos": [1]}, {"id": "2", "campaign_pos": [1, 2]}],
        "orvik_challenge_chapter": [{"level": 1, "award_icon": "1;2"}, {"level": 2, "award_icon": "1;;;;;;"}]})");
    // Each row fails for one reason: a position with one number, a box key that is no number, a
    // bad second ball position, again a lone number, and two award parts where row 2 has seven.
    // The rows beside them still load.
    EXPECT_THAT(TakeErrors(), ElementsAre("Orvik: land 1 is malformed, so it is left out",
                                          "Orvik: chapter 1 is malformed, so it is left out",
                                          "Orvik: chapter 2 is malformed, so it is left out",
                                          "Orvik: campaign 1 is malformed, so it is left out",
                                          "Orvik: challenge 1 is malformed, so it is left out"));
    // The row gives no size, so the land gets 100 by 100.
    EXPECT_EQ(scenes.GetOrvikMainLandTplById("2")->LandSize, Vec2(100, 100));
    // A missing description list reads as one empty text, whereas the missing icons in the next
    // line give an empty list.
    EXPECT_THAT(scenes.GetOrvikMainChatpterTplById("3")->BallRewardDesc, ElementsAre(""));
    EXPECT_THAT(scenes.GetOrvikMainCampaignTplById("2")->AwardIconList, IsEmpty());
    EXPECT_THAT(scenes.GetOrvikChallengeChapterById(2)->AwardIconDic[0], ElementsAre(""));
    EXPECT_EQ(scenes.GetOrvikChallengeChapterById(1), nullptr);
}

}  // namespace
}  // namespace game
