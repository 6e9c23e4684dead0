/*
 * Plays login sessions through the user interface against a practice server, by pressing controls
 * and reading the texts on the screen. The steps of a test build on each other, since a press
 * needs the screen that an earlier step has opened. Requests to the server are taken just before
 * the step of interest, so that the later check sees only what this step has sent.
 */
#include "app/testing/NewcomerTest.h"
#include "engine/ui/controls/TextInput.h"
#include "gamedata/templates/economy/BalanceResourceUtil.h"
#include "service/login/LoginManager.h"
#include "shell/settings/UserData.h"
#include "ui/framework/menus/GlobalMenuManager.h"
#include "ui/framework/stack/UIStack.h"

namespace game {

namespace {

using QZ::Lumox::LoginManager;
using testing::ElementsAre, testing::IsEmpty;

TEST_F(NewcomerTest, RegistersPlaysAndComesBackAsSomebodyElse) {
    Press("Phone");
    Press("OnRegisterAccountBtnClick");
    Type("UserPhoneInput", "812345678");
    Press("OnBtnClick");
    TypeSmsCode();
    ChoosePassword("RegisterPasswordController", "first-secret");

    Press("OnForgetPasswordBtnClick");
    Type("UserPhoneInput", "812345678");
    Press("OnBtnClick");
    TypeSmsCode();
    ChoosePassword("ForgetPasswordController", "second-secret");
    // The old password has to fail first, which shows that the new one has replaced it.
    Type("LoginAccountUI/Container/PasswordInput", "first-secret");
    Press("LoginAccountUI/Container/OnEnterGameBtnClick");
    Read("The password is wrong.");
    Type("LoginAccountUI/Container/PasswordInput", "second-secret");
    Press("LoginAccountUI/Container/OnEnterGameBtnClick");

    Press("SureBtn");
    Press("OnSelectWorldBtnClick");
    // The recent and the recommended worlds are regions 0 and 1, so this is the second block of
    // ids.
    Press("m_UIRegionList/3");
    Press("m_UIServerList/2/cellCtrls/0");
    Press("OnEnterGameBtnClick");
    // The refusal must leave the screen usable, so that another world can be chosen.
    AcceptDialog("under maintenance");
    Press("OnSelectWorldBtnClick");
    Press("m_UIRecommendServerList/0/cellCtrls/0");
    Read("Jade Valley  [3cff85]");
    Press("OnEnterGameBtnClick");

    Press("MoveBack");
    Type("m_UName", "Mira");
    Press("OnCreateRole");
    AcceptDialog("has this name");
    Press("OnGeneratorRandomName");
    // Read before the press, because the field goes away with its screen.
    const std::string name = TestUser::Find("m_UName").Get<TextInput>()->GetValue();
    // Drops the earlier requests, so that index 1 below is the second request after the press.
    server.TakeRequests();
    Press("OnCreateRole");
    WaitForGame();
    const auto requests = server.TakeRequests();
    EXPECT_EQ(requests.at(1).data["type"], Value("10000300"));
    EXPECT_EQ(LoginManager::Instance().LocalUser()->Name, name);
    // The character has to be in the recommended world, not in the one that refused entry.
    EXPECT_EQ(LoginManager::Instance().LocalUser()->WorldId, 11);

    PlayUntil("the land", [] { return !UIStack::Instance()->IsLoadingScreenUp(); });
    user.Wait(3);
    UIStack::Instance()->ExitStack(false);
    GlobalMenuManager::Instance()->Open("SettingUIView");
    Press("OnChangeNicknameBtnClick");
    Press("OK");
    Type("InputLabel", "Tarn");
    Press("OnSureBtnClick");
    Read("Your name is changed.");
    Press("InputExchangeCodeBtn");
    Type("codeInput", "WELCOME500");
    Press("OnSureBtnClick");
    Read("The gift is yours.");
    EXPECT_EQ(BalanceResourceUtil::GetUserDiamond(), 800) << "the first new name is free";
    Press("SettingTab");
    Press("ID_SOUND");
    EXPECT_FALSE(UserData::Instance().AudioEnabled);
    Press("PlayerTab");
    Press("OnLogoutBtnClick");
    Press("OK");

    Press("LoginAccountUI/Container/backButton");
    Press("Guest");
    Press("SureBtn");
    Press("OnEnterGameBtnClick");
    WaitForGame();
    // The guest has a character of its own, and the name from the former session must not show up.
    EXPECT_EQ(LoginManager::Instance().LocalUser()->Name, "Mira");
    // Looks for a secret right behind a quotation mark, where a string in logged data would begin.
    for (const std::string& secret : secrets) EXPECT_EQ(log->find('"' + secret), std::string::npos) << secret;
}

TEST_F(NewcomerTest, AResetConcernsOnlyTheWorldThatWasShown) {
    Press("Guest");
    Press("SureBtn");
    Press("OnResetGameBtnClick");
    Press("OnSelectWorldBtnClick");
    Press("m_UIRecommendServerList/0/cellCtrls/0");
    Read("Jade Valley  [3cff85]");
    // Choosing another world has dropped the mark for the reset.
    EXPECT_FALSE(GameEngine::Instance().IsResetUserData);

    Press("OnSelectWorldBtnClick");
    Press("LastlyLoginServerArray/0");
    Press("OnResetGameBtnClick");
    server.TakeRequests();
    Press("OnEnterGameBtnClick");
    Read("Create your hero");
    // The character must be deleted before the account's data are fetched, or the old one would
    // still be in them.
    EXPECT_THAT(server.TakePaths(), ElementsAre("/auth/resetWorldUser", "/auth/accountData"));
    EXPECT_THAT(LoginManager::Instance().Account()->Users, IsEmpty());
}

TEST_F(NewcomerTest, ABanLeadsToAnotherWorldOrAnotherAccount) {
    server.Fail("/auth/accountData", "ID_LUMOX_ERROR_BANNED");
    Press("Guest");
    Press("SureBtn");
    Press("OnEnterGameBtnClick");
    AcceptDialog("has been banned");
    Press("OnSelectWorldBtnClick");
    Read("Jade Valley");
    // Closes the server list without choosing a world.
    user.Strike(Key::Escape);
    Press("OnSwitchAccountBtnClick");

    // This login leads straight to the account's data, so the ban is met without the screen for
    // entering a world.
    server.Answer("/auth/login", Table{{"stoken", "${token}"}, {"account", Table{{"naid", 1}}}});
    Press("Guest");
    AcceptDialog("has been banned");
    // Ends the ban by restoring the practice server's usual answer.
    server.Answer("/auth/accountData", practice::Answerer());
    Press("Guest");
    WaitForGame();
}

}  // namespace

}  // namespace game
