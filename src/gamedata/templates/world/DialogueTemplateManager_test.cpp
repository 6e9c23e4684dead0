/*
 * Delivers guide tables and checks the dialogues that the manager makes of them. The cases cover a
 * normal delivery and its replacement, steps outside a dialogue's length, and lengths that are
 * refused.
 */
#include "gamedata/templates/world/DialogueTemplateManager.h"

#include "engine/testing/SceneTest.h"
#include "gamedata/testing/DeliverTables.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::SizeIs;

class Dialogues : public SceneTest {
protected:
    static auto GetDialogue(int id) { return DialogueTemplateManager::Instance().GetDialogueData(id); }
};

TEST_F(Dialogues, HaveTheirStepsInOrder) {
    DeliverTables();
    const auto dialogue = GetDialogue(10001);
    ASSERT_THAT(dialogue->Steps, SizeIs(2));
    EXPECT_EQ(dialogue->Steps[0]->Context, "You are late.");
    EXPECT_EQ(dialogue->Steps[1]->SpeakName, "#name");
    EXPECT_EQ(dialogue->Steps[1]->StayTime, 600);
    // This step shows the default camera, which is orthographic, unlike one read from a text that
    // ends early.
    EXPECT_TRUE(dialogue->Steps[0]->LobbyCamera->Orthographic);
    EXPECT_EQ(GetDialogue(1), nullptr);

    // An empty delivery removes the dialogue from the manager, but the pointer taken above still
    // holds the old one with its steps.
    DeliverTables("Guide", "{}");
    EXPECT_EQ(GetDialogue(10001), nullptr);
    EXPECT_EQ(dialogue->Steps[0]->Context, "You are late.");
}

TEST_F(Dialogues, AreAsLongAsTheirFirstRowSays) {
    DeliverTables("Guide", R"({"dialogue": [
        {"dialogue_id": 1, "step_id": 2, "step_num": 3, "lobby_camera": "1,2,3,0,90,0,5"},
        {"dialogue_id": 1, "step_id": 4, "step_num": 5},
        {"dialogue_id": 1, "step_id": 0, "step_num": 3}]})");
    // The errors are for steps 4 and 0. The second row's step_num of 5 comes too late to lengthen
    // the dialogue, so step 4 lies outside its three places.
    EXPECT_THAT(TakeErrors(), ElementsAre("Dialogue stepsnum is Illigal  id=1", "Dialogue stepsnum is Illigal  id=1"));
    const auto dialogue = GetDialogue(1);
    ASSERT_THAT(dialogue->Steps, SizeIs(3));
    // No row fills step 1, so its place exists but is empty.
    EXPECT_FALSE(dialogue->Steps[0]);
    const auto& camera = dialogue->Steps[1]->LobbyCamera;
    EXPECT_EQ(camera->Position, Vec3(1, 2, 3));
    EXPECT_EQ(camera->Rotation, Vec3(0, 90, 0));
    EXPECT_EQ(camera->Size, 5);
    // The text has seven parts; the missing eighth counts as 0, which means perspective.
    EXPECT_FALSE(camera->Orthographic);
}

TEST_F(Dialogues, CantBeEndless) {
    DeliverTables("Guide", R"({"dialogue": [
        {"dialogue_id": 1, "step_id": 1, "step_num": 2000000000},
        {"dialogue_id": 2, "step_id": 1, "step_num": -1},
        {"dialogue_id": 3, "step_id": 1, "step_num": 1}]})");
    // 2000000000 is above the limit of 1000 and -1 is below 0. Each costs one error and its own
    // row, and dialogue 3 behind them is still read.
    EXPECT_THAT(TakeErrors(), SizeIs(2));
    EXPECT_EQ(GetDialogue(1), nullptr);
    EXPECT_EQ(GetDialogue(2), nullptr);
    EXPECT_NE(GetDialogue(3), nullptr);
}

}  // namespace
}  // namespace game
