#include "account/UIAccountController.h"
#include "core/BuildConfig.h"
#include "engine/graph/StateMachine.h"
#include "engine/testing/SceneTest.h"
#include "engine/testing/User.h"
#include "engine/ui/Button.h"
#include "engine/ui/TextInput.h"
#include "engine/ui/TextWidget.h"
#include "gamedata/templates/BalanceResourceUtil.h"
#include "practice/Accounts.h"
#include "practice/Game.h"
#include "service/login/LoginManager.h"
#include "shell/boot/GameComponents.h"
#include "shell/boot/GameEngine.h"
#include "shell/events/GameState.h"
#include "shell/hierarchy/HierarchyHelper.h"
#include "shell/settings/UserData.h"
#include "ui/common/dialogs/UICustomDialogue.h"
#include "ui/framework/menus/GlobalMenuManager.h"
#include "ui/framework/stack/UIStack.h"

#include <mutex>
#include <thread>

namespace game {

namespace {

using QZ::Lumox::LoginManager;
using testing::Each, testing::ElementsAre, testing::ContainsRegex, testing::IsEmpty;

/// A person in front of the whole client, from its start.
class NewcomerTest : public SceneTest {
protected:
    NewcomerTest() {
        practice::DeliverProgram();
        practice::ServeAccounts(server, [this](const std::string&, const std::string& code) {
            const std::lock_guard guard(smsLock);
            smsCode = code;
        });
        QZ::GetBuildConfig().Set("apiServer", server.GetAddress());
        SceneObject& object = SceneObject::Create("GameEngine");
        object.SetActive(false);
        object.Add<GameEngine>().GameComponents = kGameComponents;
        object.SetActive(true);
        LogListeners().Add({&object, [log = log](LogLevel, std::string_view line) { log->append(line); }});
    }

    /// The description is read at the end, so the condition may update it.
    static void PlayUntil(const std::string& what, const Delegate<bool()>& condition) {
        for (int frame = 0; frame < 3000; ++frame) {
            if (condition()) return;
            RunFrame(0.05f);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        throw std::runtime_error("waited in vain for " + what + "; the screen says: " + ReadScreen());
    }

    static std::string ReadScreen() {
        std::string texts;
        for (TextWidget* text : World::Get().GetAll<TextWidget>())
            texts += text->IsVisible() ? text->GetText() + " | " : "";
        return texts;
    }

    static void Read(const std::string& text) {
        PlayUntil(text, [&] { return ReadScreen().find(text) != std::string::npos; });
    }

    /// Waits until a finger can reach it.
    void Press(const std::string& path) {
        std::string obstacle;
        PlayUntil(obstacle, [&] {
            try {
                user.Click(path);
                return true;
            } catch (const std::runtime_error& error) {
                obstacle = error.what();
                return false;
            }
        });
    }

    void Type(const std::string& path, const std::string& text) {
        Press(path);
        User::Find(path).Get<TextInput>()->SetValue("");
        user.Type(text);
    }

    void TypeSmsCode() {
        Read("code was sent");
        Type("InputVerificationController/Container/Input", "x00000");
        Read("The code is wrong.");
        PlayUntil("the refusal", [] { return !UIAccountController::IsRequesting(); });
        std::unique_lock guard(smsLock);
        const std::string code = smsCode;
        guard.unlock();
        secrets.push_back(code);
        Type("InputVerificationController/Container/Input", code);
    }

    void ChoosePassword(const std::string& panel, const std::string& password) {
        secrets.push_back(password);
        Type(panel + "/Container/PasswordInput", password);
        Type(panel + "/Container/RePasswordInput", password);
        Press(panel + "/Container/OnSureBtnClick");
    }

    void AcceptDialog(const std::string& text) {
        Read(text);
        Press(GetTransformPath(UIStack::Instance()->GetDialog().acceptButton->GetSceneObject()));
    }

    static void WaitForGame() {
        PlayUntil("the game", [] { return GetGameFlow() && GetGameFlow()->GetActiveState(); });
    }

    std::mutex smsLock;
    std::string smsCode;
    std::vector<std::string> secrets;
    const std::shared_ptr<std::string> log = std::make_shared<std::string>();
    practice::Server server{{.key = QZ::RequireBuildConfig("apiKey")}};
    User user;
};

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
    Type("LoginAccountUI/Container/PasswordInput", "first-secret");
    Press("LoginAccountUI/Container/OnEnterGameBtnClick");
    Read("The password is wrong.");
    Type("LoginAccountUI/Container/PasswordInput", "second-secret");
    Press("LoginAccountUI/Container/OnEnterGameBtnClick");

    Press("SureBtn");
    Press("OnSelectWorldBtnClick");
    Press("m_UIRegionList/3");
    Press("m_UIServerList/2/cellCtrls/0");
    Press("OnEnterGameBtnClick");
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
    const std::string name = User::Find("m_UName").Get<TextInput>()->GetValue();
    server.TakeRequests();
    Press("OnCreateRole");
    WaitForGame();
    const auto requests = server.TakeRequests();
    EXPECT_EQ(requests.at(1).data["type"], Value("10000300"));
    EXPECT_EQ(LoginManager::Instance().LocalUser()->Name, name);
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
    EXPECT_EQ(BalanceResourceUtil::GetUserDiamond(), 500);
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
    EXPECT_EQ(LoginManager::Instance().LocalUser()->Name, "Mira");
    for (const std::string& secret : secrets) EXPECT_EQ(log->find('"' + secret), std::string::npos) << secret;
    EXPECT_THAT(TakeErrors(), Each(ContainsRegex("^LoginManager: ")));
}

TEST_F(NewcomerTest, AResetConcernsOnlyTheWorldThatWasShown) {
    Press("Guest");
    Press("SureBtn");
    Press("OnResetGameBtnClick");
    Press("OnSelectWorldBtnClick");
    Press("m_UIRecommendServerList/0/cellCtrls/0");
    Read("Jade Valley  [3cff85]");
    EXPECT_FALSE(GameEngine::Instance().IsResetUserData);

    Press("OnSelectWorldBtnClick");
    Press("LastlyLoginServerArray/0");
    Press("OnResetGameBtnClick");
    server.TakeRequests();
    Press("OnEnterGameBtnClick");
    Read("Create your hero");
    EXPECT_THAT(server.TakePaths(), ElementsAre("/auth/resetWorldUser", "/auth/accountData"));
    EXPECT_THAT(LoginManager::Instance().Account()->Users, IsEmpty());
    EXPECT_THAT(TakeErrors(), Each(ContainsRegex("^LoginManager: ")));
}

TEST_F(NewcomerTest, ABanLeadsBackToAWorkingScreenWithAndWithoutWorlds) {
    server.Fail("/auth/accountData", "ID_LUMOX_ERROR_BANNED");
    Press("Guest");
    Press("SureBtn");
    Press("OnEnterGameBtnClick");
    AcceptDialog("has been banned");
    Press("OnSelectWorldBtnClick");
    Read("Jade Valley");

    server.Answer("/auth/login", Table{{"stoken", "${token}"}, {"account", Table{{"naid", 1}}}});
    UIStack::Instance()->ExitStack(true);
    LoginManager::Instance().Enumerate();
    Read("has been banned");
    server.Answer("/auth/accountData", practice::Answerer());
    AcceptDialog("has been banned");
    WaitForGame();
    EXPECT_THAT(TakeErrors(), Each(ContainsRegex("^LoginManager: ")));
}

}  // namespace

}  // namespace game
