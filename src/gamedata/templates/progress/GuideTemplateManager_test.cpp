/*
 * Loads the guide's tables from parsed JSON and from values built in code, then looks entries up
 * by id. The last test covers missing input and what remains of a load that stopped halfway.
 */
#include "gamedata/templates/progress/GuideTemplateManager.h"

#include "core/json/JSON.h"
#include "engine/testing/SceneTest.h"
#include "gamedata/templates/world/DialogueTemplateManager.h"

namespace game {
namespace {

class GuideTemplates : public SceneTest {
protected:
    GuideTemplateManager& manager = GuideTemplateManager::Instance();
};

TEST_F(GuideTemplates, ComeFromADocument) {
    // The level is given as the text "5" and must arrive as a number. The ids are unsorted and
    // leave out 3, which is looked up below as an unknown one.
    EXPECT_TRUE(manager.InitFromDataCache(QZ::JSON::Parse(R"({
        "guide": [{"guide_id": 7, "excute_type": "Last"}, {"guide_id": 2, "level": "5"}, {"guide_id": 4}],
        "dialogue": [{"dialogue_id": 1, "camera_shake": 0.5}],
        "words": [{"id": 3, "context": "Well done!"}]})")));
    EXPECT_EQ(manager.GetGuide(7)->excute_type, "Last");
    EXPECT_EQ(manager.GetGuide(2)->level, 5);
    EXPECT_EQ(manager.GetGuide(3), nullptr);
    EXPECT_EQ(manager.GetDialogue(1)->camera_shake, 0.5f);
    EXPECT_EQ(manager.GetWord(3)->context, "Well done!");
}

TEST_F(GuideTemplates, TakeTheSampleDialogues) {
    const List none;
    // Empty lists count as present, so the load succeeds with dialogues alone.
    ASSERT_TRUE(manager.InitFromDataCache(
        Table{{"guide", none}, {"dialogue", DialogueTemplateManager::TestData()}, {"words", none}}));
    // GetDialogue may return any step of a dialogue, so the check uses a value that is expected
    // whichever step it finds.
    for (int id = 10000; id < 10010; ++id) EXPECT_EQ(manager.GetDialogue(id)->step_num, 5) << id;
}

TEST_F(GuideTemplates, StopAtTheFirstMissingList) {
    EXPECT_FALSE(manager.InitFromDataCache({}));
    // The words are there, but they come after the missing dialogues and so are never reached.
    EXPECT_FALSE(manager.InitFromDataCache(QZ::JSON::Parse(R"({"guide": [{"guide_id": 7}], "words": [{"id": 3}]})")));
    EXPECT_THAT(TakeErrors(),
                testing::ElementsAre("InitFromDataCache: tbls is null", "InitDialogue: dialogue tbl is null",
                                     "InitFromDataCache: init dialogue table failed"));
    EXPECT_NE(manager.GetGuide(7), nullptr);
    EXPECT_EQ(manager.GetWord(3), nullptr);
}

}  // namespace
}  // namespace game
