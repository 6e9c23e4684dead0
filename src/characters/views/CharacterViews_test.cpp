/*
 * Runs the lobby and versus views with real models and checks the picture, the pool, the
 * partitions, the scaling and failed loads. Show names a character, runs frames until its avatar
 * is ready and returns the model, so that a test can inspect it directly. Each test draws into a
 * new widget of 400 x 500.
 */
#include "characters/moves/Move.h"
#include "characters/moves/MoveController.h"
#include "characters/views/UI3DLobby.h"
#include "characters/views/UI3DVsLobby.h"
#include "engine/assets/Resources.h"
#include "engine/device/Folders.h"
#include "engine/stage/contacts/Collider.h"
#include "engine/testing/UITest.h"
#include "render/post/OutlinePostEffectCmdBuffer.h"

namespace game {
namespace {

using testing::HasSubstr;

class CharacterViewTest : public UITest {
protected:
    CharacterViewTest() { AddAssetFolder(GetFolders().packaged); }

    static SceneObject& Show(UI3DLobby& lobby, const std::string& name) {
        lobby.SetVariantName(name);
        // Loading may span several frames, so the character can still be null or lack partitions
        // here.
        RunFramesUntil(
            [&] { return lobby.CurrentCharacter() && lobby.CurrentCharacter()->Get<AvatarComponent>()->Ready(); });
        RunFrames(3, 0.02f);
        return *lobby.CurrentCharacter();
    }
    float OpacityAt(float u, float v) const { return picture.GetTexture()->Sample(u, v).a; }

    TextureWidget& picture = AddWidget<TextureWidget>("picture", Vec2(0), {400, 500});
};

TEST_F(CharacterViewTest, TheHeroIsDrawnIntoTheWidgetAndTurnsUnderTheFinger) {
    UI3DLobby& lobby = *UI3DLobby::Create(picture);
    SceneObject& hero = Show(lobby, "P001-Variant");
    ASSERT_EQ(picture.GetTexture()->GetHeight(), 500);
    EXPECT_EQ(OpacityAt(0.5f, 0.45f), 1);
    EXPECT_EQ(OpacityAt(0.05f, 0.95f), 0);

    user.Drag("picture", {100, 0});
    // The minus sign in OnWidgetDrag turns a positive drag into a negative angle. At a smoothSpeed
    // of 15, 100 pixels exceed 5 degrees once the frame takes longer than 1/300 s.
    EXPECT_LT(DeltaAngle(0, hero.GetLocalAngles().y), -5);
    user.Click("picture");
    EXPECT_NE(hero.Get<MoveController>()->CurrentMove()->GetName(), "LobbyIdle");

    // A Ref does not keep its object alive, so it reads as null once Disconnect has destroyed the
    // texture.
    const Ref texture = picture.GetTexture();
    lobby.GetSceneObject().SetActive(false);
    EXPECT_FALSE(texture);
    lobby.GetSceneObject().SetActive(true);
    RunFrames(2, 0.02f);
    EXPECT_EQ(OpacityAt(0.5f, 0.45f), 1);
}

TEST_F(CharacterViewTest, ThePoolKeepsTheMostRecentModels) {
    UI3DLobby& lobby = *UI3DLobby::Create(picture);
    lobby.CharacterPoolSize = 2;
    const Ref first = &Show(lobby, "P001-Variant");
    const Ref second = &Show(lobby, "P002-Variant");
    EXPECT_FALSE(first->IsActiveInTree());
    // Showing P001 again makes P002 the least recently used, so P003 takes the slot of P002 while
    // P001 stays loaded.
    EXPECT_EQ(first, &Show(lobby, "P001-Variant"));
    Show(lobby, "P003-Variant");
    EXPECT_TRUE(first);
    EXPECT_FALSE(second);
    // P001 is still loaded but hidden, so only the controller of P003 is counted.
    EXPECT_EQ(lobby.GetSceneObject().GetAllBelow<MoveController>().size(), 1);
}

TEST_F(CharacterViewTest, OtherPartitionsRebuildTheModelAndAnEntryEndsInTheIdle) {
    UI3DLobby& lobby = *UI3DLobby::Create(picture);
    int built = 0;
    // Set before Show, because CreateCharacter copies the callback into the slot.
    lobby.CreateCallback = [&] { ++built; };
    lobby.VariantPartitions = Table{{"Weapon", "P002_Model_Weapon"}};
    Show(lobby, "P001-Variant");
    // The name stays the same, so the rebuild can only come from the changed partitions.
    lobby.VariantPartitions->Set("Weapon", "P003_Model_Weapon");
    SceneObject& hero = Show(lobby, "P001-Variant");
    EXPECT_EQ(hero.Get<AvatarComponent>()->GetPartition("Weapon")->AssetName, "P003_Model_Weapon");
    EXPECT_EQ(built, 2);

    RunFrames(25, 0.1f);
    // The true asks for a return to the idle: 0.5 s later the entry still plays, and after another
    // second OnFrame has seen it end.
    lobby.SetCharMoveState(CombatantMoveState::kEntry, true);
    RunFrames(5, 0.1f);
    EXPECT_EQ(hero.Get<MoveController>()->CurrentState(), CombatantMoveState::kEntry);
    RunFrames(10, 0.1f);
    EXPECT_EQ(hero.Get<MoveController>()->CurrentState(), CombatantMoveState::kIdle);
}

TEST_F(CharacterViewTest, ALargeModelIsShrunkOnceHoweverOftenItIsShown) {
    UI3DLobby& lobby = *UI3DLobby::Create(picture);
    lobby.ScaleCharacter = true;
    SceneObject& hero = Show(lobby, "P001-Variant");
    // The first Show has already fitted the model, so the new height only counts from the next
    // SetVariantName, which clears mScaled. The result is 2.5 / 3.2 = 0.78125; multiplying it in
    // twice would give about 0.61.
    hero.Get<CapsuleCollider>()->height = 3.2f;
    for (int i = 0; i < 2; ++i) Show(lobby, "P001-Variant");
    EXPECT_FLOAT_EQ(hero.GetParent()->GetLocalScale().y, 0.78125f);
}

TEST_F(CharacterViewTest, AFailedLoadLeavesTheSlotFree) {
    UI3DLobby& lobby = *UI3DLobby::Create(picture);
    lobby.SetVariantName("Missing");
    // A slot that stayed busy after the failure would keep this wait from ending.
    RunFramesUntil([&] { return lobby.characterCreator->idle(); });
    EXPECT_THAT(TakeErrors(), testing::Contains(HasSubstr("No Resources for Bundles/Player/Variants/Missing-I")));
}

TEST_F(CharacterViewTest, TheVersusViewTakesNamesAfterAFailureAndRebuildsBothSides) {
    auto& view = *Clone(*LoadAsset<SceneObject>("UI3DVsLobby"), &root).Get<UI3DVsLobby>();
    view.SetConnectorTexture(&picture);
    view.SetVariantName("Missing");
    RunFramesUntil([&] { return !view.characterCreator->loading(); });
    EXPECT_THAT(TakeErrors(), testing::Contains(HasSubstr("No Resources")));
    view.SetVariantName("P001-Variant");
    view.SetOtherVariantName("P002-Variant");

    const auto outlines = view.lobbyCamera->GetSceneObject().GetAll<OutlinePostEffectCmdBuffer>();
    // The second round starts from a disabled view, so both characters have to come back without
    // new names.
    for (int round = 0; round < 2; ++round) {
        view.GetSceneObject().SetActive(true);
        RunFramesUntil([&] { return view.characterCreator->character() && view.otherCharaacterCreator->character(); });
        RunFrames(5, 0.1f);
        SceneObject* opponent = view.otherCharaacterCreator->character();
        EXPECT_EQ(outlines[1]->targetObject, opponent);
        EXPECT_EQ(opponent->Get<MoveController>()->CurrentState(), CombatantMoveState::kReady);
        view.GetSceneObject().SetActive(false);
        RunFrame(0.1f);
    }
}

}  // namespace
}  // namespace game
