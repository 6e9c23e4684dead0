/*
 * Opens the settings screens for the tours and drives them as a player would in the tests.
 * SettingsTest starts the game with its managers, and each test then presses buttons or calls the
 * handlers, lets frames run, and checks the stored data, the requests sent or the texts shown.
 * Server answers are set up beforehand with Fail and Answer, or by replacing a callback.
 */
#include "core/json/Dot.h"
#include "engine/stage/Conversation.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/controls/TextInput.h"
#include "engine/ui/widgets/Label.h"
#include "features/alliance/AllianceMembership.h"
#include "features/alliance/data/AllianceDetail.h"
#include "features/settings/GameSettingData.h"
#include "features/settings/screens/ChangeNicknameController.h"
#include "features/settings/screens/ExchangeCodeController.h"
#include "features/settings/screens/GameSettingController.h"
#include "features/settings/stage/CreateSceneScript.h"
#include "gamedata/templates/economy/BalanceResourceUtil.h"
#include "playerdata/tree/DataLookupsCache.h"
#include "scenes/players/PlayerManagerForFilter.h"
#include "service/Hub.h"
#include "service/login/YQAuthenticator.h"
#include "shell/settings/UserData.h"
#include "ui/common/dialogs/UICustomDialogue.h"
#include "ui/testing/FloatingTexts.h"
#include "ui/testing/Tour.h"

namespace game {

TOUR(SettingUIView) {
    Open("SettingUIView");
}
TOUR(SettingUIView, Switches) {
    Open("SettingUIView"), Press("SettingTab");
}
TOUR(ChangeNicknameUIView) {
    Open("ChangeNicknameUIView");
}
TOUR(ExchangeCodeUIView) {
    Open("ExchangeCodeUIView");
}

namespace {

using testing::Contains, testing::Each, testing::ElementsAre, testing::FieldsAre, testing::HasSubstr, testing::Not;

class SettingsTest : public GameTest {
protected:
    SettingsTest() : GameTest(AllManagers()) {}

    // Waits before each click, which gives a screen or dialog opened by the step before some time
    // to appear.
    void Press(std::string_view path) {
        user.Wait(0.6f);
        user.Click(path);
    }
};

TEST_F(SettingsTest, SwitchesAndSliderAreStoredByTheBackButton) {
    UserData::Instance().PlayerNum = -1;
    Open<GameSettingController>("SettingUIView");
    Press("SettingTab");
    Press("ID_SOUND");
    Press("backButton");
    // Set to the opposite of what the click stored, so that a false after loading can only come
    // from the saved settings.
    UserData::Instance().AudioEnabled = true;
    UserData::Instance().DeserializePrefs();
    EXPECT_FALSE(UserData::Instance().AudioEnabled);
    // The slider wasn't touched, so showing the tab must leave the stored -1 alone.
    EXPECT_EQ(UserData::Instance().PlayerNum, -1);

    user.Wait(1);
    auto& screen = Open<GameSettingController>("SettingUIView");
    Press("SettingTab");
    user.Wait(0.2f);
    // Half of the slider's 30 players is 15, which the back button must both store and apply.
    screen.PlayerNumSlider->SetValue(0.5f);
    Press("backButton");
    EXPECT_EQ(UserData::Instance().PlayerNum, 15);
    EXPECT_EQ(PlayerManagerForFilter::Instance().MaxManagedPlayer(), 15);
}

TEST_F(SettingsTest, ARefusedDuelSettingGoesBack) {
    std::vector<bool> sent;
    // Plays a server that refuses: the value is recorded, then the opposite is put in the cache.
    // Sending false thus leaves true, and the mark must be shown again.
    UserData::Instance().savePkRequest = [&](bool value) {
        sent.push_back(value);
        DataLookupsCache::Instance().CacheData(UserData::SettingPath, !value);
    };
    Open<GameSettingController>("SettingUIView");
    Press("SettingTab");
    const SceneObject& mark = TestUser::Find("ID_SETTING_RECEIVE_PK_REQUEST/CheckBox/Sprite");
    ASSERT_TRUE(mark.IsActive());
    Press("ID_SETTING_RECEIVE_PK_REQUEST");
    EXPECT_THAT(sent, ElementsAre(false));
    EXPECT_TRUE(mark.IsActive());
}

TEST_F(SettingsTest, TheAllianceIsLeftOnlyWhenTheServerAgrees) {
    auto& members = AllianceMembership::Instance().DetailMembers->Members;
    // Emptied first, so that finding more than one member later proves that opening the screen had
    // the list fetched.
    members.clear();
    game.Fail("/alliances/leave", "^Not during a war");
    auto& screen = Open<GameSettingController>("SettingUIView");
    RunFramesUntil([&] { return members.size() > 1; });
    Press("LeaveAllianceBtn");
    Press("OK");
    EXPECT_THAT(game.TakePaths(), Not(Contains("/alliances/leave"))) << "an owner can't leave the others";

    // With nobody else left, the owner may go, and the request now reaches the server, which
    // refuses it.
    members.resize(1);
    Press("LeaveAllianceBtn");
    Press("OK");
    RunFramesUntil([&] { return stack.GetDialog().IsOpen(); });
    EXPECT_THAT(TakeErrors(), Each(HasSubstr("war")));
    // A refused request must leave the alliance's name on the card.
    EXPECT_EQ(screen.AllianceNameLabel->GetText(), "Dawnwatch");

    stack.GetDialog().OnAcceptButtonClick();
    game.Answer("/alliances/leave", Table());
    Press("LeaveAllianceBtn");
    Press("OK");
    // The button is switched off by SetAllianceName with an empty name, which happens only after
    // the server has agreed.
    RunFramesUntil([&] { return !screen.LeaveAllianceBtn->IsClickable(); });
}

TEST_F(SettingsTest, ALogoutForgetsThePassword) {
    QZ::Lumox::YQAuthenticator::UserAreaCode() = "66";
    QZ::Lumox::YQAuthenticator::UserPhone() = "812345678";
    // Saves a password first, so that the empty one at the end shows the effect of the logout.
    QZ::Lumox::YQAuthenticator::SaveAccountData("66", "812345678", "secret");
    Open<GameSettingController>("SettingUIView");
    Press("OnLogoutBtnClick");
    Press("OK");
    EXPECT_EQ(QZ::Lumox::Hub::Instance().State(), QZ::Lumox::HubState::Idle);
    EXPECT_EQ(QZ::Lumox::YQAuthenticator::SavedPassword(), "");
}

TEST_F(SettingsTest, OnlyANameThatKeepsTheRulesIsSent) {
    // The reference turns empty when the screen destroys itself, which the wait below uses to see
    // that the rename is done.
    const Ref<ChangeNicknameController> screen = &Open<ChangeNicknameController>("ChangeNicknameUIView");
    const auto submit = [&](const char* name, int diamonds) {
        DataLookupsCache::Instance().CacheData("res.hc.v", diamonds);
        screen->InputLabel->SetValue(name);
        screen->OnSureBtnClick();
    };
    // 300 diamonds cover the price, so here it is the name that stops the request and not the
    // balance.
    for (const char* name : {"", "a b", "Mira", "a", "a_b"}) submit(name, 300);
    // One diamond short of the price, with a name that would otherwise do.
    submit("Poor", 299);
    submit("Tarn", 300);
    RunFramesUntil([&] { return !screen; });
    const auto requests = game.TakeRequests();
    // Only "Tarn" may have been sent; each name before it must have been stopped on the client.
    ASSERT_EQ(requests.size(), 1);
    EXPECT_EQ(requests[0].data["name"], Value("Tarn"));
    EXPECT_EQ(GameSettingController::GetPlayerName(), "Tarn");
}

TEST_F(SettingsTest, EachFailedGiftCodeSaysWhy) {
    // This error isn't a number, so it is shown in a dialog and the screen stays open for the
    // second try.
    game.Fail("/giftcode/redeem", "ID_LUMOX_NETWORK_ERROR");
    const Ref<ExchangeCodeController> screen = &Open<ExchangeCodeController>("ExchangeCodeUIView");
    screen->codeInput->SetValue("WRONG");
    screen->OnSureBtnClick();
    RunFramesUntil([&] { return stack.GetDialog().IsOpen(); });
    stack.GetDialog().OnAcceptButtonClick();

    game.Answer("/giftcode/redeem", practice::Answerer());
    screen->OnSureBtnClick();
    RunFramesUntil([&] { return !screen; });
    // This refusal carries a message number instead, so its reason is shown as a floating text and
    // the screen closes.
    EXPECT_THAT(TakeFloatingTexts(), ElementsAre(HasSubstr("no gift code")));
    EXPECT_EQ(BalanceResourceUtil::GetUserDiamond(), 300);
}

TEST_F(SettingsTest, NotificationKeysCarryTheirHoursAndKeepTheirValues) {
    GameSettingData::ParseNotificatios();
    // Index 4 is "StoreRefresh_12_18" in NotificationKeyDic. The second parse replaces the nodes,
    // so the false read afterwards must come from the saved setting.
    GameSettingData::NotificationList().at(4).SetIsSelect(false);
    GameSettingData::ParseNotificatios();
    const auto& store = GameSettingData::NotificationList().at(4);
    EXPECT_THAT(std::tuple(store.IsSelect, store.Hour, store.Hour2), FieldsAre(false, 12, 18));
}

TEST_F(SettingsTest, TheCreationSceneTalksOnceBothModelsStand) {
    std::vector<std::string> conversations;
    // Records the names of the conversations in place of showing them.
    ConversationStage() = [&](const Conversation& conversation) { conversations.push_back(conversation.name); };
    auto& script = SceneObject::Create("scene").Add<CreateSceneScript>();
    script.Base = &SceneObject::Create("Base", &script.GetSceneObject());
    RunFramesUntil([&] { return !conversations.empty(); });
    // By the time the first conversation starts, both models must be in the lobby.
    ASSERT_EQ(script.Lobby().size(), 2);

    const float start = script.Lobby().front()->GetLocalPosition().x;
    bool hasArrived = false;
    script.StartTask(script.TestMove([&] { hasArrived = true; }));
    user.WaitUntil([&] { return hasArrived; });
    // The move covers 15 units along x. The conversation list is checked after it, so a second
    // start during the move would also be noticed.
    EXPECT_NEAR(script.Lobby().front()->GetLocalPosition().x - start, 15, 0.5);
    EXPECT_THAT(conversations, ElementsAre("TestAnim"));
}

}  // namespace

}  // namespace game
