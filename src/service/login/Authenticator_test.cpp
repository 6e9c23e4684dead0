#include "service/login/Authenticator.h"

#include "core/BuildConfig.h"
#include "core/bytes/SecurePrefs.h"
#include "core/json/Dot.h"
#include "engine/base/Describe.h"
#include "engine/base/system/Files.h"
#include "engine/base/system/Thread.h"
#include "engine/device/Folders.h"
#include "engine/device/Keyring.h"
#include "engine/device/Settings.h"
#include "engine/scene/SceneObject.h"
#include "engine/testing/SceneTest.h"
#include "service/Hub.h"
#include "service/login/DefaultLoginListener.h"
#include "service/login/Device.h"
#include "service/login/DeviceAuthenticator.h"
#include "service/login/FacebookAuthenticator.h"
#include "service/login/GameCenterAuthenticator.h"
#include "service/login/Passwords.h"
#include "service/login/SocialNetwork.h"
#include "service/login/YQAuthenticator.h"

#include <atomic>
#include <chrono>
#include <mutex>
#include <thread>

using testing::AnyOf;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;

namespace QZ::Lumox {

namespace {

/// What the authenticator says, or none.
Value Ask(Authenticator& authenticator, bool silent) {
    // Stays none if the callback gets none or isn't called before Authenticate returns.
    Value found;
    authenticator.Authenticate(silent, [&](const std::string& error, const Value& data) {
        EXPECT_EQ(error, "");
        found = data;
    });
    return found;
}

class AuthenticatorTest : public SceneTest {
protected:
    AuthenticatorTest() { GetBuildConfig().Set("settingsKey", "key"); }

    /// As at a start of the program.
    template <class T>
    static std::unique_ptr<T> Make() {
        auto made = std::make_unique<T>();
        Answer<std::string, bool> ready;
        made->Init({}, ready.Callback());
        // Init may answer in a later frame, so frames run until it does.
        RunFramesUntil([&] { return !ready.KeepWaiting(); });
        EXPECT_EQ(ready.Result(), std::tuple("", true));
        return made;
    }
};

TEST_F(AuthenticatorTest, RemembersTheDeviceUntilItLogsOut) {
    auto device = Make<DeviceAuthenticator>();
    // Without an earlier login, a silent attempt yields no credentials.
    EXPECT_EQ(Ask(*device, true), Value());
    const Value credentials(Table{{"udid", Device::UniqueIdentifier()}});
    EXPECT_EQ(Ask(*device, false), credentials);

    // Accounts hang on this identity, even when the device gets another one.
    Device::NewUniqueIdentifier();
    // The new object reads the id saved at login, although Device now reports another one.
    device = Make<DeviceAuthenticator>();
    EXPECT_EQ(Ask(*device, true), credentials);
    device->Logout();
    EXPECT_EQ(Ask(*device, true), Value());
    // Logout deletes the login mark but not the saved id, so the next login still reaches the same
    // account.
    device = Make<DeviceAuthenticator>();
    EXPECT_FALSE(device->IsLoggedIn());
    EXPECT_EQ(Ask(*device, false), credentials);
}

TEST_F(AuthenticatorTest, TakesAnswersOfAPhonesPlugIn) {
    auto& plugIn = SceneObject::Create("plugin");
    plugIn.Add<LumoxGameCenterAuthenticator>();
    // No Instance is set yet, so this message is dropped.
    plugIn.Send("OnAuthenticate", "{}");
    GameCenterAuthenticator phone;
    GameCenterAuthenticator::Instance() = &phone;
    std::vector<Value> answers;
    phone.AuthCallback = [&](const std::string&, const Value& data) { answers.push_back(data); };
    plugIn.Send("OnAuthenticate", R"({"id": "G:1"})");
    // The first answer used up AuthCallback, so this late one adds nothing to the list.
    plugIn.Send("OnAuthenticateError", "late");
    EXPECT_THAT(answers, ElementsAre(Table{{"id", "G:1"}}));
}

// A network whose answers depend on its input: Init reports it usable if there is an appId, and
// Login fails if the scope is empty.
class TestNetwork : public Manager, public SocialNetwork {
    MANAGER(TestNetwork, Manager)
public:
    void InitializeSDK(const Value& options, const Action<std::string, bool>& callback) override {
        callback("", options.As<Table>()->Contains("appId"));
    }
    void Login(const List& scope, const Action<std::string>& callback) override {
        callback(scope.Empty() ? "nothing to ask for" : "");
    }
    void Logout() override {}
    bool IsLoggedIn() const override { return true; }
    std::string AccessToken() const override { return "token"; }
};
DESCRIBE_MEMBERS(TestNetwork)

TEST_F(AuthenticatorTest, GetsNoCredentialsFromTheSocialNetwork) {
    // The hub creates the manager from its name; the authenticator then finds it by the
    // SocialNetwork interface.
    Hub::Create({.ApiEndpoint = "http://127.0.0.1", .Managers = {"TestNetwork"}});
    FacebookAuthenticator network;
    bool isValid = false;
    std::string error = "?";
    const auto logIn = [&](const Table& settings) {
        network.Init(settings, [&](const std::string&, bool valid) { isValid = valid; });
        network.Authenticate(false, [&](const std::string& text, const Value& data) {
            error = text;
            EXPECT_EQ(data, Value());
        });
    };
    // Authenticate still asks the network after Init has answered false, and the empty scope
    // brings the error.
    logIn({});
    EXPECT_FALSE(isValid);
    EXPECT_EQ(error, "nothing to ask for");
    logIn({{"appId", "1"}, {"scope", List{"email"}}});
    EXPECT_TRUE(isValid);
    EXPECT_EQ(error, "");
    // The token is available here, though the login's callback carried no data.
    EXPECT_EQ(network.GetCredentials(), Table({{"access_token", "token"}}));
}

/// Stands for the desktop's.
class TestKeyring : public Keyring {
public:
    /// The person dismisses so many prompts to unlock it for reading.
    std::atomic<int> dismissals = 0;
    /// Somebody has yet to answer that prompt.
    std::atomic<bool> isLocked = false;

    Lookup Get(const std::string&) override {
        // Waiting ends on a stop request too, so a thread can finish while the keyring is still
        // locked.
        while (isLocked && !Thread::StopToken().stop_requested())
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        // Taken after the wait, so that a locked Get doesn't block Set.
        const std::lock_guard guard(lock);
        // Counts down on each call: from 2, two reads fail and leave 0, and the third succeeds and
        // leaves -1.
        if (dismissals-- > 0) return {.hasFailed = true};
        return {.secret = secret};
    }
    bool Set(const std::string&, const std::string& text) override {
        const std::lock_guard guard(lock);
        secret = text;
        return true;
    }

private:
    std::mutex lock;
    std::optional<std::string> secret;
};

/// Stands for the game's screens.
class Screens : public DefaultLoginListener {
public:
    void OnYQLogin(const Value& value) override { parameter = value; }
    Value parameter;
};

class PhoneTest : public AuthenticatorTest {
protected:
    /// As at a start of the program.
    void Start(const std::shared_ptr<Keyring>& keyring) {
        GetBuildConfig().Set("settingsKey", "key");
        // Without a keyring, the global one stays as it is.
        if (keyring) GetKeyring() = keyring;
        // Collects the log so that a test can search it for secrets.
        LogListeners().Add([this](LogLevel, std::string_view line) { log += line; });
        Hub::Create({.ApiEndpoint = "http://127.0.0.1", .LoginConfig = {screens}, .Managers = {"LoginManager"}});
        phone = Make<YQAuthenticator>();
    }
    /// The player types this in.
    Value LogIn(const std::string& areaCode, const std::string& number, const std::string& password) {
        Value credentials;
        // Authenticate hands the screens a parameter that holds the completion callback. Calling
        // that callback below plays the part of the finished login form and fills the credentials.
        phone->Authenticate(false, [&](const std::string&, const Value& data) { credentials = data; });
        const Value& complete = Dot::Find("callback", screens->parameter);
        (*complete.As<YQAuthenticator::Completion>())(areaCode, number, "id", "token", password);
        return credentials;
    }
    static std::vector<std::string> Saved() {
        std::vector<std::string> saved;
        for (const auto& info : YQAuthenticator::UserInfoList())
            saved.push_back(info.areaCode + "/" + info.phone + "/" + info.password);
        return saved;
    }

    const std::shared_ptr<Screens> screens = std::make_shared<Screens>();
    std::unique_ptr<YQAuthenticator> phone;
    std::string log;
};

TEST_F(PhoneTest, LogsInThroughTheGamesScreens) {
    Start(std::make_shared<TestKeyring>());
    EXPECT_EQ(Ask(*phone, true), Value());
    EXPECT_EQ(LogIn("86", "138", "hush"), Value(Table{{"openId", "id"}, {"accessToken", "token"}}));
    // An empty table, unlike none, shows that a player is remembered; the token isn't repeated.
    EXPECT_EQ(Ask(*phone, true), Value(Table()));
    EXPECT_EQ(YQAuthenticator::UserAreaCode() + YQAuthenticator::UserPhone(), "86138");
    // The default "?" tells an empty entry from a missing one.
    EXPECT_EQ(Dot::String("userID", screens->parameter, "?"), "");

    LogIn("", "139", "hush2");
    LogIn("86", "138", "hush3");
    // Logging in again with 86/138 updates its password and keeps its place at the front.
    EXPECT_THAT(Saved(), ElementsAre("86/138/hush3", "/139/hush2"));
    Ask(*phone, false);
    // The key joins area code and number with a dash.
    EXPECT_EQ(Dot::String("userID", screens->parameter, ""), "86-138");
    EXPECT_EQ(Dot::String("password", screens->parameter, ""), "hush3");
    EXPECT_EQ(YQAuthenticator::UserAreaCode() + YQAuthenticator::UserPhone(), "") << "a guest may log in instead";
    EXPECT_THAT(log, Not(AnyOf(HasSubstr("hush"), HasSubstr("token"))));
}

TEST_F(PhoneTest, ADismissedUnlockErasesNoPasswords) {
    const auto keyring = std::make_shared<TestKeyring>();
    keyring->Set("passwords", R"({"old":"kept"})");
    // The first two reads fail, so both new passwords are set before the old contents are known.
    keyring->dismissals = 2;
    GetKeyring() = keyring;
    StartTask(Passwords::Instance().Load());
    Passwords::Instance().Set("first", "1");
    Passwords::Instance().Set("second", "2");
    // This wait must come first. The test's own Get also counts dismissals down, and until they
    // are used up it returns no secret for the next line to search.
    RunFramesUntil([&] { return keyring->dismissals < 0; });
    RunFramesUntil([&] { return keyring->Get("passwords").secret->find("second") != std::string::npos; });
    // The entry from before survives, and the new ones follow it. Writing without a successful
    // read would have lost "old".
    EXPECT_EQ(keyring->Get("passwords").secret, R"({"old":"kept","first":"1","second":"2"})");
}

TEST_F(PhoneTest, ALockedKeyringKeepsNobodyOut) {
    GetBuildConfig().Set("settingsKey", "key");
    const auto keyring = std::make_shared<TestKeyring>();
    keyring->Set("passwords", R"({"86-138":"hush"})");
    keyring->isLocked = true;
    // The settings hold the number with an empty password, as the keyring keeps the real one.
    SecurePrefs::SetJSON("UserInfoData", Table{{"86-138", ""}});

    Start(keyring);
    // Start has returned although the keyring is locked; the number is there and its password is
    // still empty.
    EXPECT_THAT(Saved(), ElementsAre("86/138/"));
    keyring->isLocked = false;
    // Once the read gets through, the password appears without another start.
    RunFramesUntil([] { return Saved()[0] == "86/138/hush"; });
}

TEST_F(PhoneTest, MovesPasswordsOfOlderVersionsIntoTheKeyring) {
    GetBuildConfig().Set("settingsKey", "key");
    const auto keyring = std::make_shared<TestKeyring>();
    // The keyring already has a password for 139, which must win over the one in the settings.
    keyring->Set("passwords", R"({"139":"newer"})");
    SecurePrefs::SetJSON("UserInfoData", Table{{"86-138", "hush"}, {"139", "older"}});
    SecurePrefs::SetString("UserID", "86-138");
    SecurePrefs::SetString("UserPwd", "hush");

    Start(keyring);
    RunFramesUntil([&] { return keyring->Get("passwords").secret == R"({"139":"newer","86-138":"hush"})"; });
    EXPECT_THAT(Saved(), ElementsAre("86/138/hush", "/139/newer"));
    EXPECT_EQ(YQAuthenticator::SavedPassword(), "hush");
    // The copy for 139 is cleared, since the keyring had an entry at the start. The one for
    // 86-138, just moved, stays until the next start.
    EXPECT_EQ(SecurePrefs::GetJSON("UserInfoData"), Value(Table{{"86-138", "hush"}, {"139", ""}}));

    // Saving before the reset carries the settings over into the second start.
    GetSettings().Save();
    ResetGlobals();
    GetBuildConfig().Set("settingsKey", "key");
    Start(keyring);
    // The second start finds the password in the keyring and removes the remaining copies from the
    // settings.
    RunFramesUntil([] { return !GetSettings().Has("UserPwd"); });
    EXPECT_EQ(SecurePrefs::GetJSON("UserInfoData"), Value(Table{{"86-138", ""}, {"139", ""}}));
    EXPECT_EQ(YQAuthenticator::SavedPassword(), "hush");
}

TEST_F(PhoneTest, LeavesPasswordsToTheKeyring) {
    // The second round has no keyring. The settings file of the first round is still there, which
    // explains the differing expectations below.
    for (const std::shared_ptr<Keyring> keyring : {std::make_shared<TestKeyring>(), std::shared_ptr<TestKeyring>()}) {
        Start(keyring);
        LogIn("", "139", "hush");
        // The screens are offered the last player: nobody in the first round, then the first
        // round's "-139", which has an empty area code.
        EXPECT_EQ(Dot::String("userID", screens->parameter, "?"), keyring ? "" : "-139");
        GetSettings().Save();
        EXPECT_THAT(*ReadFile(GetFolders().persistent / "settings.json"), Not(HasSubstr("hush")));
        // The keyring is written later, so the test waits before it resets everything.
        if (keyring) RunFramesUntil([&] { return keyring->Get("passwords").secret.has_value(); });
        ResetGlobals();
        Start(keyring);
        // Without a keyring, the number outlives the restart but the password doesn't.
        RunFramesUntil([&] { return Saved()[0] == (keyring ? "/139/hush" : "/139/"); });
        ResetGlobals();
    }
}

}  // namespace

}  // namespace QZ::Lumox
