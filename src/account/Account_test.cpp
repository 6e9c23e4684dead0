#include "account/BriskoIOSSDKController.h"
#include "account/UIAccountController.h"
#include "account/creation/NameSelectHeroCreaterController.h"
#include "account/creation/NameSelectHerosController.h"
#include "account/names/NameFile.h"
#include "account/names/NameRules.h"
#include "account/names/RandomNameFactory.h"
#include "account/phone/OnePageAccountPanels.h"
#include "account/phone/TavorinAccountUIController.h"
#include "account/worlds/ServerData.h"
#include "core/runtime/Time.h"
#include "engine/base/Describe.h"
#include "engine/device/Phone.h"
#include "engine/ui/controls/TextInput.h"
#include "engine/ui/widgets/Label.h"
#include "service/Hub.h"
#include "service/login/LoginManager.h"
#include "shell/events/GameStateEvents.h"
#include "ui/common/dialogs/UICustomDialogue.h"
#include "ui/testing/FloatingTexts.h"
#include "ui/testing/GameTest.h"

namespace game {

/// Receives the result of the web login, like the screen that would start it.
class WebLoginReceiver : public Component {
    DESCRIBE(WebLoginReceiver, Component)
public:
    std::vector<Value> results;
    void OnBriskoIOSSDKCallBack(const Value& result) { results.push_back(result); }
};
DESCRIBE_MEMBERS(WebLoginReceiver, OnBriskoIOSSDKCallBack)

namespace {

using namespace QZ;
using testing::Contains, testing::EndsWith, testing::ElementsAre, testing::HasSubstr, testing::IsEmpty;
using testing::IsSupersetOf, testing::Not, testing::Pair, testing::UnorderedElementsAre;

class AccountTest : public GameTest {
protected:
    AccountTest() : GameTest(AllManagers()) {}

    // Replies arrive while frames run. If nothing was sent, the condition already holds, so tests
    // also call this after input that the panel refuses.
    void WaitForReply() {
        RunFramesUntil([] { return !UIAccountController::IsRequesting(); });
    }

    const Table ok{{"@msg", "OK"}};
};

TEST_F(AccountTest, OnlyAnExactOkIsSuccessAndOneRequestIsOutstanding) {
    // The second reply differs from success just in case, and its message becomes the tip. The
    // fourth says OK but also carries an error, so it fails with the same tip as the empty reply.
    const std::vector<std::tuple<Table, bool, std::string>> cases{
        {ok, true, "The code is right."},
        {{{"@msg", "ok"}}, false, "ok"},
        {{}, false, "The server can't be reached."},
        {{{"@msg", "OK"}, {"@error", "no"}, {"fatal", false}, {"retry", false}},
         false,
         "The server can't be reached."}};
    for (const auto& [reply, isAccepted, tip] : cases) {
        game.Answer("/user/verifysms", reply);
        std::vector<bool> answers;
        // No frame runs between the taps, so the first request is still out at the second. That
        // one is dropped without a callback: one answer, one tip and one request remain.
        for (int tap = 0; tap < 2; ++tap)
            UIAccountController::SMSVerify("66812", "123456", [&](bool answer) { answers.push_back(answer); });
        WaitForReply();
        EXPECT_THAT(answers, ElementsAre(isAccepted));
        EXPECT_THAT(TakeFloatingTexts(), ElementsAre(tip));
        const auto requests = game.TakeRequests();
        ASSERT_EQ(requests.size(), 1);
        EXPECT_EQ(requests[0].data["rcode"], Value("123456"));
    }
}

TEST_F(AccountTest, ALostReplyLeavesTheButtonsWorking) {
    game.Drop("/user/license");
    // The callback must stay silent for a lost reply. The wait below ends because the request flag
    // is released all the same, and so the second call can go out.
    UIAccountController::License([](const std::string&) { ADD_FAILURE(); });
    WaitForReply();
    TakeErrors();
    std::string agreement;
    UIAccountController::License([&](const std::string& text) { agreement = text; });
    WaitForReply();
    EXPECT_THAT(agreement, HasSubstr("practice server"));
}

TEST_F(AccountTest, ALiveCodeIsReusedAndAResendForgetsIt) {
    for (const char* path : {"/user/regbysms", "/user/verifysms"}) game.Answer(path, ok);
    auto& screen = Open<TavorinAccountUIController>("AccountUI");
    const auto askForCode = [&] {
        user.Click("LoginAccountUI/Container/OnRegisterAccountBtnClick");
        user.Type("UserPhoneInput", "812");
        user.Click("OnBtnClick");
        WaitForReply();
    };
    const auto enter = [&](const char* code) {
        screen.InputVerificationController->Input->SetValue(code);
        WaitForReply();
    };
    askForCode();
    // Five digits send nothing; the sixth sends the code to the server without a click.
    enter("11111");
    EXPECT_THAT(game.TakePaths(), ElementsAre("/user/regbysms"));
    enter("111111");
    EXPECT_THAT(game.TakePaths(), ElementsAre("/user/verifysms"));

    user.Click("RegisterPasswordController/Container/backButton");
    // The first code is still alive, so asking again sends no request. The server has accepted
    // 111111 for this number, so 222222 is refused on the spot, again without a request.
    askForCode();
    enter("222222");
    EXPECT_THAT(game.TakePaths(), IsEmpty());
    EXPECT_THAT(TakeFloatingTexts(), Contains("The code is wrong."));

    // After the resend the accepted code is forgotten, and the same 222222 that was refused above
    // now goes to the server and opens the password panel.
    user.Wait(62);
    user.Click("ReSendBtn");
    enter("222222");
    RunFramesUntil([&] { return screen.RegisterPasswordController->m_Container->IsActive(); });
    EXPECT_THAT(game.TakePaths(), IsSupersetOf({"/user/regbysms", "/user/verifysms"}));
}

TEST_F(AccountTest, ABlankBesideTheNumberMakesNoOtherAccount) {
    for (const char* path : {"/user/regbysms", "/user/login"}) game.Answer(path, ok);
    auto& screen = Open<TavorinAccountUIController>("AccountUI");
    auto& ask = *screen.AskController;
    // Each of these comes down to 812. The second and third therefore find a code already
    // requested, and a single request for 66812 is left.
    for (const char* number : {"-812", "81 2", " 812 "}) {
        ask.UserPhoneInput->SetValue(number);
        ask.OnBtnClick();
        WaitForReply();
    }
    // The text is split at the dash into the prefix 66 and the number, and the blank at the end is
    // dropped before the login remembers it.
    screen.LoginUIController->FillData("66-812 ", "secret");
    std::string remembered;
    screen.LoginUIController->LoginCallback = [&](auto, const std::string& phone, auto, auto, auto) {
        remembered = phone;
    };
    screen.LoginUIController->OnEnterGameBtnClick();
    RunFramesUntil([&] { return !remembered.empty(); });
    EXPECT_EQ(remembered, "812");
    EXPECT_THAT(TakeFields("/user/regbysms", {"phone"}), ElementsAre(R"(["66812"])"));
}

TEST_F(AccountTest, ACodeThatArrivesAfterThePanelWasLeftIsReused) {
    game.Answer("/user/regbysms", ok);
    auto& ask = *Open<TavorinAccountUIController>("AccountUI").AskController;
    for (int time = 0; time < 2; ++time) {
        ask.Show(true);
        ask.UserPhoneInput->SetValue("812");
        ask.OnBtnClick();
        // The panel is hidden before a frame can bring the reply. The code must be noted even so,
        // or the second round would send another request.
        ask.Show(false);
        WaitForReply();
    }
    EXPECT_THAT(game.TakePaths(), ElementsAre("/user/regbysms"));
}

TEST_F(AccountTest, AnAcceptedCodeCountsOnlyForTheNumberVerifiedLast) {
    for (const char* path : {"/user/regbysms", "/user/verifysms"}) game.Answer(path, ok);
    auto& codePanel = *Open<TavorinAccountUIController>("AccountUI").InputVerificationController;
    // 812 comes back after 813 was verified. Its earlier acceptance no longer counts, so the third
    // round sends a request too, where a remembered one would leave two.
    for (const char* number : {"812", "813", "812"}) {
        codePanel.Show(true);
        // A deadline 60 seconds ahead is passed just when GetIsExpire finds no live code for
        // prefix and number together; otherwise 0 is passed.
        codePanel.SetData(eRegisterOrForgetAccount::Register, number,
                          codePanel.GetIsExpire({}, std::string("66") + number) ? Time::Now() + 60 : 0, "66");
        codePanel.Input->SetValue("111111");
        WaitForReply();
    }
    const auto requests = game.TakeRequests();
    ASSERT_EQ(requests.size(), 3);
    EXPECT_EQ(requests[2].data["phone"], Value("66812"));
}

TEST_F(AccountTest, TheLoginPanelOffersTheLastTenAccounts) {
    // Makes twelve accounts, 10 to 21, of which the list shows ten. The newest stands first, so a
    // click on the first entry fills in secret21.
    for (int i = 10; i < 22; ++i)
        Lumox::YQAuthenticator::UserInfoList().push_back({"60", ToText(i), "secret" + ToText(i)});
    auto& login = *Open<TavorinAccountUIController>("AccountUI", Table{{"userID", "66-812"}}).LoginUIController;
    EXPECT_EQ(login.PhonePrefix->GetValue() + "/" + login.UserNameInput->GetValue(), "66/812");
    login.OnPopUserRecordBtnClick();
    EXPECT_EQ(login.AccountRecordGrid->GetSceneObject().GetAllBelow<Label>().size(), 10);
    user.Wait(0.1f);
    user.Click("AccountRecordGrid/clone");
    EXPECT_EQ(login.PhonePrefix->GetValue() + "/" + login.PasswordInput->GetValue(), "60/secret21");
    user.WaitUntil([&] { return !login.AccountRecordGrid->GetSceneObject().IsActive(); });
}

TEST_F(AccountTest, ANewPasswordIsRememberedAtOnce) {
    game.Answer("/user/modifypassword", ok);
    Lumox::YQAuthenticator::SaveAccountData("66", "812", "forgotten");
    auto& panel = *Open<TavorinAccountUIController>("AccountUI").ForgetPasswordController;
    panel.Show(true);
    // The number comes before the prefix here, the other way round than in SaveAccountData above.
    panel.SetData("812", "66");
    panel.PasswordInput->SetValue("remembered");
    panel.RePasswordInput->SetValue("remembered");
    panel.OnSureBtnClick();
    WaitForReply();
    const auto& accounts = Lumox::YQAuthenticator::UserInfoList();
    // The new password must replace the one in the saved entry; a second entry for the same number
    // would be wrong.
    ASSERT_EQ(accounts.size(), 1);
    EXPECT_EQ(accounts[0].password, "remembered");
}

TEST_F(AccountTest, OnePageRegistrationNeedsNumberCodeAndAgreement) {
    for (const char* path : {"/user/regbysms", "/user/verifysms", "/user/createuser"}) game.Answer(path, ok);
    auto& screen = Open<TavorinAccountUIController>("AccountUI");
    auto& page =
        *Clone(*LoadAsset<SceneObject>("OnePageRegister"), &screen.GetSceneObject()).Get<OnePageAccountPanel>();
    page.Show(true);
    RunFrames(4);
    // The first has ten digits, the second twelve, and the third has eleven but starts with 2.
    // Just the last is accepted, hence the single /user/regbysms below.
    for (const char* number : {"1381234567", "138123456789", "23812345678", "13812345678"}) {
        page.UserNameInput->SetValue(number);
        page.OnGetVerificationCodeBtnClick();
        WaitForReply();
    }
    page.VerificationInput->SetValue("123456");
    page.OnFinishVerificationCodeBtnClick();
    WaitForReply();
    // A confirmed code belongs to its number: changing the last digit makes the page ask for the
    // code again. Going back to the first number needs a new check, which is the second
    // /user/verifysms below.
    page.UserNameInput->SetValue("13812345679");
    page.OnFinishBtnClick();
    EXPECT_EQ(page.ErrTipsLabel->GetText(), "Confirm the code first.");
    page.UserNameInput->SetValue("13812345678");
    page.OnFinishVerificationCodeBtnClick();
    WaitForReply();

    // Three characters, though nine bytes in UTF-8. They pass as a password, since the next
    // complaint is about the agreement.
    page.PasswordInput->SetValue("三个字");
    page.RePasswordInput->SetValue("三个字");
    page.OnFinishBtnClick();
    EXPECT_EQ(page.ErrTipsLabel->GetText(), "Accept the user agreement first.");
    page.OnUserProtocolTickClick();
    page.OnFinishBtnClick();
    WaitForReply();
    EXPECT_THAT(game.TakePaths(),
                ElementsAre("/user/regbysms", "/user/verifysms", "/user/verifysms", "/user/createuser"));
    // After registration the number is handed to the login panel, and the password is wiped from
    // this page.
    EXPECT_EQ(screen.LoginUIController->UserNameInput->GetValue(), "13812345678");
    EXPECT_EQ(page.PasswordInput->GetValue(), "");
}

TEST_F(AccountTest, ANewCodeCanBeRequestedAfterTheScreenWasClosed) {
    game.Answer("/user/forgetpassword", ok);
    auto& page =
        *Clone(*LoadAsset<SceneObject>("OnePageRecovery"), ui.hudStaticContainer.Get()).Get<OnePageAccountPanel>();
    page.Show(true);
    RunFrames(4);
    page.UserNameInput->SetValue("13812345678");
    page.OnGetVerificationCodeBtnClick();
    WaitForReply();
    EXPECT_FALSE(page.GetVerificationBtn->IsClickable());
    // The screen is closed for the first 30 of 62 seconds. A countdown that stood still meanwhile
    // would have run for just 32 of them, and the button would depend on the screen staying open.
    page.GetSceneObject().SetActive(false);
    user.Wait(30);
    page.GetSceneObject().SetActive(true);
    user.Wait(32);
    EXPECT_TRUE(page.GetVerificationBtn->IsClickable());
}

TEST_F(AccountTest, TheWebLoginTakesItsResultOnlyFromThePublishersHost) {
    GetPhone().webView.isThere = true;
    SceneObject& parent = SceneObject::Create("screen");
    auto& receiver = parent.Add<WebLoginReceiver>();
    // The test never hands the receiver to the login, it just places the login below the
    // receiver's object.
    auto& login = SceneObject::Create("web", &parent).Add<BriskoIOSSDKController>();
    const Ref<WebPageView> view = login.GetSceneObject().Get<WebPageView>();
    std::string log;
    // Collects the log from before the login starts, so that the check for the token below covers
    // the whole exchange.
    LogListeners().Add({&receiver, [&](LogLevel, std::string_view line) { log += line; }});
    login.LoginBriskoSDK();
    EXPECT_THAT(GetPhone().webView.page, EndsWith("/appid/60209/versions/iosapp/screens/landscape"));
    view->FinishLoading(true);
    EXPECT_TRUE(view->IsShown());

    // The expected address stands in the path here, not in the host, so a search through the whole
    // URL would take the forged token.
    view->Navigate("http://elsewhere.test/127.0.0.1:8086/User/Game/outparams/token/forged");
    EXPECT_THAT(receiver.results, IsEmpty());
    view->Navigate("http://127.0.0.1:8086/User/Game/outparams/token/s3cret/userId/x/username/Ann");
    ASSERT_EQ(receiver.results.size(), 1);
    // The path after outparams is read as pairs of name and value, so token is followed by its
    // value s3cret.
    EXPECT_EQ(Dot::String("data.access_token", receiver.results[0], ""), "s3cret");
    // The userId x is no number and becomes 0. The default of -1 would mean that the field is
    // missing.
    EXPECT_EQ(Dot::Integer("data.mem_id", receiver.results[0], -1), 0);
    EXPECT_THAT(log, Not(HasSubstr("s3cret")));
    // The view is gone one frame after the result, and the Ref then tests as false.
    RunFrames(1);
    EXPECT_FALSE(view);
    DestroyNow(&parent);
}

TEST_F(AccountTest, RegionsAreBlocksOfTenIdsHighestFirst) {
    GameWorlds worlds(20);
    // The ids run from 11 to 30 and so fill two blocks of ten. Index 3, the world with id 14, is
    // the one marked New: it is listed under Recommended and again in its own block.
    for (int i = 0; i < 20; ++i) worlds[i].Id = 11 + i;
    worlds[3].State = Lumox::GameWorld::eState::New;
    std::vector<std::pair<std::string, size_t>> regions;
    for (const auto& region : PrepareRegionData(worlds, nullptr, 10))
        regions.emplace_back(region.Name, region.List.size());
    EXPECT_THAT(regions,
                ElementsAre(Pair("Recent", 0), Pair("Recommended", 1), Pair("21--30", 10), Pair("11--20", 10)));
}

TEST_F(AccountTest, NameTablesSkipTheHeaderAndEndAtAShortRow) {
    ZH_CN_NameFile chinese;
    // Blank lines don't count, so the row of 赵 is taken as the header. The row of 短 has four
    // fields instead of five and ends the reading, which leaves out 月 as well. With 林 and 峰 alone,
    // the random name is certain.
    chinese.Read("\r\n0,1,赵,1,0\r\n1,1,林,1,0\r\n\r\n2,2,峰,1,1\r\n3,2,短,1\r\n4,2,月,1,2\r\n");
    EXPECT_EQ(chinese.RandomName(false), "林峰");
    EXPECT_EQ(chinese.RandomName(true), "林");

    EN_NameFile latin;
    // A table that was never read gives an empty name instead of failing.
    EXPECT_EQ(latin.RandomName(false), "");
    latin.Read("header\n1,Old,Ash,ford,Bold\n");
    std::set<std::string> names;
    // One row allows three forms of name. If they come about equally often, the chance that 60
    // draws miss one is below one in a billion.
    for (int i = 0; i < 60; ++i) names.insert(latin.RandomName(false));
    EXPECT_THAT(names, UnorderedElementsAre("OldAshford", "Ashford·Bold", "Ashford"));
}

TEST_F(AccountTest, ProposedNamesKeepTheNameRules) {
    RandomNameFactory& factory = RandomNameFactory::Instance();
    factory.LoadStringsInternal("header\n1,Old,Ash,ford,Bold\n", Language::English);
    // This row can also give Ashford·Bold, as the test above shows; whatever ProposeName picks,
    // the result must pass IsNormalName.
    for (int i = 0; i < 30; ++i) EXPECT_TRUE(IsNormalName(factory.ProposeName(false)));
}

TEST_F(AccountTest, OnlyAGoodNameIsCheckedAndOnlyOnce) {
    game.Fail("/auth/check-name", "ID_LUMOX_ERROR_NAME_TAKEN");
    auto& screen = Open<NameSelectHeroCreaterController>("New_UI_NameSelector");
    // Seven Chinese characters pass where eight do not, and the names before them are refused
    // without a request. Second comes while the check of the seven is still out, because no frames
    // are run to wait in between, so it is not sent.
    for (const char* name :
         {"", "林", "ab", "abcdefghijklmno", "一二三四五六七八", "a_bc", "ａｂｃ", "一二三四五六七", "Second"}) {
        screen.m_UName->SetValue(name);
        screen.OnCreateRole();
    }
    RunFramesUntil([&] { return stack.GetDialog().IsOpen(); });
    const auto requests = game.TakeRequests();
    ASSERT_EQ(requests.size(), 1);
    EXPECT_EQ(requests[0].data["name"], Value("一二三四五六七"));
    // A name that is taken brings up the dialog but keeps the screen, so that another can be
    // tried.
    EXPECT_TRUE(screen.IsOpen());
}

TEST_F(AccountTest, WithoutWorldsTheCreationScreenLeadsBackToTheLogin) {
    // The reply has to be set before LogInAgain, which then gets an account with an empty list of
    // worlds.
    game.Answer("/auth/login", {{"stoken", "${token}"}, {"account", Table{{"naid", 1}}}, {"worldlist", List()}});
    game.LogInAgain();
    GetGameStateHooks().getState = [] { return eGameState::Login; };
    Open<NameSelectHeroCreaterController>("New_UI_NameSelector").OnCancelButtonClick();
    EXPECT_EQ(Lumox::Hub::Instance().State(), Lumox::HubState::Idle) << "\"Enter the game\" would do nothing";
}

TEST_F(AccountTest, EachCardDescribesTheHeroThatItGives) {
    // A copy, so that the loop does not depend on the first screen once the second is open.
    const auto heroes = Open<NameSelectHeroCreaterController>("New_UI_NameSelector").m_HeroInfo;
    Open<NameSelectHerosController>("RoleSelectView", Table{{"role", "1"}});
    for (const CreateHeroInfo& hero : heroes) {
        const int32_t role = NameSelectHerosController::FindRole(hero.heroid);
        ASSERT_GT(role, 0) << hero.heroid;
        // Roles count from 1 and slots from 0, so role 1 is described in Slot0. FindRole must
        // therefore give more than 0, which the line above checks.
        const auto& text = TestUser::Find("Slot" + ToText(role - 1) + "/Text");
        EXPECT_EQ(text.Get<Label>()->GetText(), Localizer::GetString(hero.herodesc));
    }
}

TEST_F(AccountTest, AnotherHeroCannotBeBoughtBeforeTheReply) {
    const char* path = "/herostats/changeUserHeroTemplateId";
    game.Fail(path, "^Not today");
    // The second OK follows the first after two waits of half a second, so the reply is still out
    // and the second choice must send nothing.
    game.Delay(path, std::chrono::seconds(2));
    Open<NameSelectHerosController>("RoleSelectView", Table{{"role", "3"}});
    for (const char* card : {"Slot3/Change", "Slot0/Change"}) {
        user.Wait(0.5f);
        user.Click(card);
        user.Wait(0.5f);
        user.Click("OK");
    }
    // The endpoint sends requests in order.
    bool hasLaterReply = false;
    // This request serves as a marker: once its reply is in, a second change of hero would have
    // been recorded before it and would show among the paths.
    Lumox::LoginManager::Instance().CheckName("Ann", [&](const std::string&, const Value&) { hasLaterReply = true; });
    RunFramesUntil([&] { return hasLaterReply; });
    EXPECT_THAT(game.TakePaths(), ElementsAre(path, "/auth/check-name"));
}

TEST_F(AccountTest, ARefusedChangeOfHeroSaysWhy) {
    game.Fail("/herostats/changeUserHeroTemplateId", "^Not today");
    Open<NameSelectHerosController>("RoleSelectView", Table{{"role", "3"}});
    user.Wait(0.5f);
    user.Click("Slot3/Change");
    user.Wait(0.5f);
    user.Click("OK");
    RunFramesUntil([&] { return stack.GetDialog().IsOpen(); });
    // The dialog alone would not prove which hero was asked for. If no request was made, at
    // throws, and the test fails as well.
    EXPECT_EQ(game.TakeRequests().at(0).data["characterId"], Value("10000500"));
}

}  // namespace

}  // namespace game
