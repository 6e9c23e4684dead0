/*
 * Plays whole logins against a practice server and checks what the listener hears, which requests
 * arrive and which state is left. Most tests prepare answers, call Start to create the hub, and
 * let LogIn enumerate and run frames until an event comes that isn't a mere choice. The Listener
 * makes the player's choices itself, from inside the events, so a plain login needs no further
 * calls. The events and the server's record of requests are shared by the steps of a test, and
 * both are emptied when they are taken.
 */
#include "service/login/LoginManager.h"

#include "core/json/Dot.h"
#include "engine/base/Describe.h"
#include "engine/device/Phone.h"
#include "engine/scene/SceneObject.h"
#include "engine/testing/SceneTest.h"
#include "engine/testing/TestCertificate.h"
#include "practice/GameServer.h"
#include "service/EndPoint.h"
#include "service/Hub.h"
#include "service/login/DataCache.h"
#include "service/login/Device.h"
#include "service/login/DeviceAuthenticator.h"
#include "service/login/LoginListener.h"
#include "service/net/TcpClientFactory.h"

using namespace std::literals;
using testing::AnyOf;
using testing::Each;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;
using testing::SizeIs;
using testing::StartsWith;

namespace QZ::Lumox {

namespace {

/// Notes what it is told, and makes the choices that a player would.
class Listener : public LoginListener {
public:
    explicit Listener(std::vector<std::string>& events) : events(events) {}

    // Calls Login while the manager is still inside the step that raised the event, so each login
    // with a choice also tests a login that replaces the running one.
    void OnEnumerate(const std::vector<std::shared_ptr<Authenticator>>& authenticators) override {
        events.push_back("choose login");
        LoginManager::Instance().Login(*authenticators.front());
    }
    void OnYQLogin(const Value&) override { events.push_back("phone login"); }
    void OnAuthorized(Authenticator&, Account&) override {
        events.push_back("choose world");
        LoginManager::Instance().EnterGame({{"worldId", 1}});
    }
    void OnLoggedIn() override { events.push_back("logged in"); }
    void OnLoginFailed(const std::string& error) override { events.push_back("failed: " + error); }
    void OnDisconnected(const std::string& error) override { events.push_back("disconnected: " + error); }
    void OnUpdateRequired(const std::string& storeUrl) override { events.push_back("update: " + storeUrl); }

private:
    // Belongs to the fixture, which reads and empties it between logins.
    std::vector<std::string>& events;
};

/// The static tables of the game, as far as the login knows them.
class TestCache : public Manager, public DataCache {
    MANAGER(TestCache, Manager)
public:
    // The versions exist only after this call, so a manager that asked for them first would send
    // an empty table.
    void LoadAll() override { versions.Set("Combat", "3"); }
    Table GetVersions() override { return versions; }
    // Calls back before it returns; the login must cope with an answer that is there before it
    // waits. A test sets error to make this step fail.
    void ProcessCaches(const Value& given, const Action<std::string>& callback) override {
        configs = given;
        callback(error);
    }

    Table versions;
    Value configs;
    std::string error;
};
DESCRIBE_MEMBERS(TestCache)

/// A way to log in that always remembers the player.
class Remembering : public DeviceAuthenticator {
public:
    Remembering(std::string name, int32_t quality) : name(std::move(name)), quality(quality) {}

    std::string Name() const override { return name; }
    int32_t Quailty() const override { return quality; }
    bool IsLoggedIn() const override { return true; }
    // An empty table is enough to count as remembered, in the silent attempt as well as in the
    // real one.
    void Authenticate(bool, const Action<std::string, Value>& callback) override { callback("", Table()); }

private:
    const std::string name;
    const int32_t quality;
};

class LoginTest : public SceneTest {
protected:
    LoginTest() { practice::DeliverProgram(); }

    // Not part of the constructor, so that a test can change the config and the server's answers
    // before the hub exists.
    void Start() {
        config.LoginConfig.Listener = std::make_shared<Listener>(events);
        Hub::Create(config);
    }
    /// Logs in and waits for what comes of it.
    std::vector<std::string> LogIn() {
        // The two choices are only stations on the way, as the Listener answers them at once; any
        // other event is an outcome.
        const auto isOver = [&] {
            return !events.empty() && events.back() != "choose login" && events.back() != "choose world";
        };
        events.clear();
        LoginManager::Instance().Enumerate();
        // Retries of the endpoint take seconds.
        RunFramesUntil([&] { return isOver(); }, 1);
        return std::exchange(events, {});
    }
    // Gives the paths since the last call, as taking the requests empties the server's record.
    std::vector<std::string> TakePaths() {
        std::vector<std::string> paths;
        for (const auto& request : server.TakeRequests()) paths.push_back(request.path);
        return paths;
    }

    practice::Server server;
    // Made from the server, which therefore has to be declared before it.
    Config config = server.GetConfig();
    std::vector<std::string> events;
};

/// An object of the scene that hears what the default listener says.
class Hearer : public Component {
    DESCRIBE(Hearer, Component)
public:
    void OnEnumerate() { heard.push_back("choose login"); }
    void OnAuthorized() { heard.push_back("choose world"); }
    void OnLoggedIn() { heard.push_back("logged in"); }
    void OnYQLogin(const Value& parameter) { heard.push_back(parameter.ToText()); }
    void OnLoginFailed(const std::string& error) { heard.push_back(error); }
    void OnDisconnected(const std::string& error) { heard.push_back(error); }
    // Spelled without the final "d" of the listener's OnUpdateRequired: this is the name under
    // which the scene's objects get the event.
    void OnUpdateRequire(const std::string& storeUrl) { heard.push_back(storeUrl); }

    std::vector<std::string> heard;
};
DESCRIBE_MEMBERS(Hearer, OnEnumerate, OnAuthorized, OnLoggedIn, OnYQLogin, OnLoginFailed, OnDisconnected,
                 OnUpdateRequire)

TEST_F(LoginTest, FailsWhenTheUserIsNoTable) {
    // A number in place of the user's table gives no user, so TakeUser logs the first error and
    // throws, and Fail logs the second.
    server.Answer("/auth/accountData", {{"user", 5}});
    Start();
    EXPECT_THAT(LogIn().back(), HasSubstr("failed"));
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("no user"), HasSubstr("Login Failed")));
}

TEST_F(LoginTest, TellsTheSceneWithoutAnotherListener) {
    auto& hearer = SceneObject::Create("hearer").Add<Hearer>();
    // Created without Start, so the config keeps its default listener. Since the Hearer only notes
    // events, the test has to make the player's choices itself, each after waiting for the event
    // that asks for it.
    Hub::Create(config);
    LoginManager::Instance().Enumerate();
    RunFramesUntil([&] { return !hearer.heard.empty(); });
    LoginManager::Instance().Login("device");
    RunFramesUntil([&] { return hearer.heard.size() == 2; });
    LoginManager::Instance().EnterGame({{"worldId", 1}});
    RunFramesUntil([&] { return hearer.heard.size() == 3; });
    LoginManager::Instance().EnterYQLogin("phone");
    const auto& listener = config.LoginConfig.Listener;
    // These three are called on the listener directly, which spares the test a failure, a
    // disconnect and an outdated client.
    listener->OnLoginFailed("failed");
    listener->OnDisconnected("disconnected");
    listener->OnUpdateRequired("update");
    EXPECT_THAT(hearer.heard,
                ElementsAre("choose login", "choose world", "logged in", "phone", "failed", "disconnected", "update"));
}

TEST_F(LoginTest, LogsInToTheChosenWorld) {
    Start();
    const auto& manager = LoginManager::Instance();
    EXPECT_EQ(manager.LocalUserId(), Id::Null);
    EXPECT_THAT(LogIn(), ElementsAre("choose login", "choose world", "logged in"));
    // One request for each step; the silent attempt and the choices send none.
    EXPECT_THAT(TakePaths(),
                ElementsAre("/auth/init", "/auth/prelogin", "/auth/login", "/auth/accountData", "/miner/loaddata"));
    EXPECT_EQ(manager.LoginState(), LoginState::LoggedIn);
    EXPECT_EQ(manager.LocalUserId(), Id(1));
    EXPECT_EQ(manager.LocalUser()->WorldId, 1);
    EXPECT_EQ(manager.Account()->Users[0], manager.LocalUser());
    EXPECT_THAT(engine::GetPhone().attribution.events, ElementsAre("af_login"));
}

TEST_F(LoginTest, LogsNoSecrets) {
    std::string log;
    // Added before Start, so that the lines of the set-up are searched too.
    LogListeners().Add([&](LogLevel, std::string_view line) { log += line; });
    Start();
    LogIn();
    Hub::Instance().Disconnect(false);
    const std::string token = Hub::Instance().ApiEndPoint().GetData("stoken");
    // Shows that the search below is for an actual token.
    EXPECT_EQ(token.size(), 32);
    EXPECT_THAT(log, Not(HasSubstr(token)));
    EXPECT_THAT(log, Not(HasSubstr(Device::UniqueIdentifier())));
}

TEST_F(LoginTest, SaysWhyItFails) {
    Start();
    // The cases for /auth/init must come first: once a set-up has succeeded, the authenticators
    // are kept and the path is not asked again. An empty reply switches no method on, and
    // "account" alone yields no valid one here, so both end in the unknown error. Player data
    // without a user do the same. Only the failed request for the mine's data still leads to a
    // login.
    const struct {
        std::string path;
        Table answer;
        std::string outcome;
    } cases[] = {
        {"/auth/init", {{"@error", "^closed"}}, "failed: closed"},
        {"/auth/init", {}, "failed: ID_LUMOX_ERROR_UNKNOWN"},
        {"/auth/init", {{"auth", Table{{"device", false}, {"account", true}}}}, "failed: ID_LUMOX_ERROR_UNKNOWN"},
        {"/auth/prelogin", {{"@error", "^closed"}}, "failed: closed"},
        {"/auth/prelogin", {{"@error", "^old"}, {"url", "https://store.test"}}, "update: https://store.test"},
        {"/auth/login", {{"@error", "^banned"}}, "failed: banned"},
        {"/auth/accountData", {{"@error", "^full"}}, "failed: full"},
        {"/auth/accountData", {{"configs", Table()}}, "failed: ID_LUMOX_ERROR_UNKNOWN"},
        {"/miner/loaddata", {{"@error", "^closed"}}, "logged in"},
    };
    for (const auto& [path, answer, outcome] : cases) {
        SCOPED_TRACE(path + " " + outcome);
        server.Answer(path, answer);
        EXPECT_EQ(LogIn().back(), outcome);
        const auto state = outcome == "logged in" ? LoginState::LoggedIn : LoginState::Disconnected;
        EXPECT_EQ(LoginManager::Instance().LoginState(), state);
        // Takes the prepared answer back, so that the next case fails only at its own path.
        server.Answer(path, nullptr);
    }
    EXPECT_THAT(TakeErrors(), Each(AnyOf(StartsWith("Login"), StartsWith("LumoxAPI.ProcessError"))));
}

TEST_F(LoginTest, OutlastsLostReplies) {
    for (const auto path : {"/auth/init", "/auth/prelogin", "/auth/login", "/auth/accountData"}) server.Drop(path);
    Start();
    EXPECT_EQ(LogIn().back(), "logged in");
    // Five and not nine: the four requests whose replies were lost are not recorded a second time.
    EXPECT_THAT(TakePaths(), SizeIs(5));
    EXPECT_THAT(TakeErrors(), Each(HasSubstr("Read Failed")));
}

TEST_F(LoginTest, BeginsAnewAfterAPause) {
    Start();
    // Interrupts the login in the set-up, at the server's login and at the last request. The
    // set-up has to be first, because the authenticators survive even the logout that ends each
    // round.
    for (const std::string path : {"/auth/init", "/auth/login", "/miner/loaddata"}) {
        SCOPED_TRACE(path);
        server.Delay(path, 1s);
        LoginManager::Instance().Enumerate();
        // Each check empties the record, so the count is 1 just in the frame in which the request
        // is found.
        RunFramesUntil([&] { return std::ranges::count(TakePaths(), path) == 1; });
        Hub::Instance().OnPause(true);
        server.Delay(path, 0s);
        Hub::Instance().OnPause(false);
        // The error is empty, as the pause and not a failure has ended the login.
        EXPECT_EQ(events.back(), "disconnected: ");
        EXPECT_EQ(LogIn().back(), "logged in");
        Hub::Instance().Disconnect(true);
    }
}

TEST_F(LoginTest, RemembersThePlayerUntilALogout) {
    Start();
    LogIn();
    Hub::Instance().Disconnect(false);
    EXPECT_THAT(std::exchange(events, {}), ElementsAre("disconnected: "));
    server.TakeRequests();
    EXPECT_THAT(LogIn(), ElementsAre("logged in")) << "the world was chosen before";
    // No /auth/init, since the authenticators are kept, and no choice of a world, since localUser
    // has outlasted the disconnect.
    EXPECT_THAT(TakePaths(), ElementsAre("/auth/prelogin", "/auth/login", "/auth/accountData", "/miner/loaddata"));

    Hub::Instance().Disconnect(true);
    events.clear();
    // The logout has made the authenticator forget the player and has cleared localUser, so both
    // choices come back.
    EXPECT_THAT(LogIn(), ElementsAre("choose login", "choose world", "logged in"));
}

TEST_F(LoginTest, KeepsNothingForAnotherAccount) {
    server.Answer("/miner/loaddata", {{"miners", 3}});
    Start();
    LogIn();
    auto& manager = LoginManager::Instance();
    EXPECT_FALSE(manager.JqData().Empty());

    // The connection is lost, and somebody else logs in. The data of the mine don't come this time.
    Hub::Instance().Disconnect(false);
    // Another account id makes TakeAccount forget the player. The credentials are still
    // remembered, so only the world is asked for.
    server.Answer("/auth/login", {{"stoken", "${token}"}, {"account", Table{{"naid", 2}}}});
    server.Answer("/miner/loaddata", {{"@error", "^closed"}});
    EXPECT_THAT(LogIn(), ElementsAre("choose world", "logged in"));
    // The failed request leaves the mine's data as they were, so they are empty only because
    // ForgetPlayer has cleared them.
    EXPECT_TRUE(manager.JqData().Empty());
}

TEST_F(LoginTest, SendsWhatWaitedOnlyForTheSamePlayer) {
    Start();
    Hub& hub = Hub::Instance();
    std::vector<std::string> answers;
    // Notes each request when it is answered, and marks those that were given up without a reply.
    const auto send = [&](const std::string& path) {
        hub.ApiEndPoint().Service(hub.ApiEndPoint().Post(path), [&, path](Response& response) {
            answers.push_back(path + (response.dropped ? " dropped" : ""));
        });
    };
    const auto logIn = [&] {
        LogIn();
        RunFramesUntil([&] { return hub.State() == HubState::Connected; });
    };
    logIn();

    // The server forgets the session during a pause.
    send("/a");
    send("/b");
    hub.OnPause(true);
    // The refused ping after the pause ends the session; /a has its answer by then, while /b has
    // to wait for the next login.
    server.Answer("/util/ping", {{"@error", "^Who are you?"}});
    hub.OnPause(false);
    RunFramesUntil([&] { return hub.State() == HubState::Idle; });
    EXPECT_THAT(answers, ElementsAre("/a"));
    // A refused login leaves the request waiting.
    server.Answer("/auth/login", {{"@error", "^busy"}});
    // The login fails before TakeUser, the place where a change of player would drop what waits.
    EXPECT_THAT(LogIn().back(), "failed: busy");
    server.Answer("/auth/login", nullptr);
    logIn();
    RunFramesUntil([&] { return answers.size() == 2; });
    // The same player has returned, so /b was sent after all, and /a was not answered twice.
    EXPECT_THAT(std::exchange(answers, {}), ElementsAre("/a", "/b"));

    // The server has got the request, but the session ends before the reply comes.
    server.Answer("/paid", {{"gold", 5}});
    // Long enough that the reply can't come before the disconnect.
    server.Delay("/paid", 10s);
    send("/paid");
    RunFramesUntil([&] { return std::ranges::count(TakePaths(), "/paid") == 1; });
    hub.Disconnect(false);
    server.Delay("/paid", 0s);
    logIn();
    RunFramesUntil([&] { return answers.size() == 1; });
    EXPECT_THAT(std::exchange(answers, {}), ElementsAre("/paid"));
    EXPECT_THAT(TakePaths(), Not(testing::Contains("/paid"))) << "the server knows that it comes again";

    // Somebody else logs in after a lost connection.
    send("/c");
    send("/d");
    hub.Disconnect(false);
    // User 2 follows user 1, so TakeUser drops the waiting requests, and their callbacks hear of
    // it.
    server.Answer("/auth/accountData", {{"user", Table{{"uid", 2}}}});
    // Empties the record, so that the check for /d covers only what the new player's login sends.
    server.TakeRequests();
    logIn();
    EXPECT_THAT(std::exchange(answers, {}), ElementsAre("/c dropped", "/d dropped"));
    EXPECT_THAT(TakePaths(), Not(testing::Contains("/d")));

    send("/e");
    send("/f");
    hub.Disconnect(true);
    // A logout drops them at once, without waiting to see who logs in next.
    EXPECT_THAT(answers, ElementsAre("/e dropped", "/f dropped"));
    EXPECT_THAT(TakeErrors(), ElementsAre("LoginManager: Login Failed!: busy"));
}

TEST_F(LoginTest, StaysSignedInWhileTheFirstCharacterIsMade) {
    server.Answer("/auth/accountData", {{"@error", "^no character"}});
    Start();
    EXPECT_EQ(LogIn().back(), "failed: no character");
    server.Answer("/auth/accountData", nullptr);
    // No frame runs before the next check: EnterWorld sets the state within this call, before its
    // first wait. The failure had left it at Disconnected.
    LoginManager::Instance().EnterGame({{"worldId", 1}});
    // In the state Disconnected, the server's messages would be thrown away.
    EXPECT_EQ(LoginManager::Instance().LoginState(), LoginState::Authenticated);
    RunFramesUntil([&] { return LoginManager::Instance().LoginState() == LoginState::LoggedIn; });
    EXPECT_THAT(TakeErrors(), Each(AnyOf(StartsWith("Login"), StartsWith("LumoxAPI.ProcessError"))));
}

TEST_F(LoginTest, EndsWhenTheServerWantsIt) {
    Start();
    LogIn();
    // Any message but "logout" is ignored; the next one shows that capitals don't matter.
    LoginManager::Instance().Async("sync", {});
    LoginManager::Instance().Async("LOGOUT", "ID_ELSEWHERE");
    EXPECT_THAT(events, ElementsAre("disconnected: ID_ELSEWHERE"));
    EXPECT_THAT(TakeErrors(), Each(HasSubstr("ID_ELSEWHERE")));
}

TEST_F(LoginTest, KeepsTheStaticTablesUpToDate) {
    // Makes the hub create the cache; without it, EnterWorld finds none and leaves the versions
    // out.
    config.GameComponents = {"TestCache"};
    Start();
    LogIn();
    // Index 3 is /auth/accountData, after init, prelogin and login.
    EXPECT_EQ(server.TakeRequests()[3].data["versions"], Value(Table{{"Combat", "3"}}));
    EXPECT_TRUE(Dot::Find("Combat", TestCache::Instance().configs));
    // The tables went to the cache and were taken out of the login data, while the entries of the
    // features stay.
    EXPECT_FALSE(LoginManager::Instance().LoginData().Contains("configs"));
    EXPECT_TRUE(LoginManager::Instance().LoginData().Contains("chat"));

    TestCache::Instance().error = "no space left";
    // Unlike the mine's data, static tables that can't be processed end the login.
    EXPECT_EQ(LogIn().back(), "failed: no space left");
    EXPECT_THAT(TakeErrors(), ElementsAre("LoginManager: Login Failed!: no space left"));
}

TEST_F(LoginTest, PrefersTheBestWayThatRemembersThePlayer) {
    using Made = std::shared_ptr<Authenticator>;
    config.LoginConfig.Authenticators = {[]() -> Made { return std::make_shared<Remembering>("a", 1); },
                                         []() -> Made { return std::make_shared<Remembering>("b", 2); },
                                         []() -> Made { return std::make_shared<Remembering>("c", 2); }};
    server.Answer("/auth/init", {{"auth", Table{{"a", true}, {"b", true}, {"c", true}}}});
    Start();
    EXPECT_THAT(LogIn(), ElementsAre("choose world", "logged in"));
    // Index 2 is /auth/login. b beats a by 2 to 1, and c with its equal 2 doesn't replace b.
    EXPECT_EQ(server.TakeRequests()[2].data["authenticator"], Value("b"));

    // The player may prefer another one.
    LoginManager::Instance().Login("a");
    RunFramesUntil([&] { return !events.empty(); });
    events.clear();
    server.TakeRequests();
    LogIn();
    // A late request of the login before may stand in front.
    const auto ways = server.TakeRequests();
    EXPECT_TRUE(std::ranges::any_of(ways, [](auto& way) { return way.data["authenticator"] == Value("a"); }));
    EXPECT_TRUE(std::ranges::none_of(ways, [](auto& way) { return way.data["authenticator"] == Value("b"); }));
}

TEST_F(LoginTest, TellsTheServerAboutTheDevice) {
    PretendNetwork(NetworkKind::Carrier);
    config.Locale = Language::ChineseSimplified;
    Start();
    LogIn();
    // Index 0 is /auth/init, which carries the facts about the device.
    const Table facts = server.TakeRequests()[0].data;
    EXPECT_EQ(facts["cellular"], Value(1.0));
    EXPECT_EQ(facts["lang"], Value("zh-CN"));
    EXPECT_EQ(facts["version"], Value("1.0.0"));
    EXPECT_EQ(Dot::String("device.udid", facts, ""), Device::UniqueIdentifier());

    server.Answer("/auth/check-name", {{"free", true}});
    Value result;
    LoginManager::Instance().CheckName("Ada", [&](const std::string&, const Value& data) { result = data; });
    RunFramesUntil([&] { return bool(result); });
    const Table fields = server.TakeRequests()[0].data;
    EXPECT_EQ(fields["name"], Value("Ada"));
    // A plain request carries its own fields without the facts about the device.
    EXPECT_FALSE(fields.Contains("platform"));
}

TEST_F(LoginTest, GivesThePlayerANewName) {
    Start();
    std::vector<bool> renamed;
    // Without a player, SetName calls back before it returns, so count already includes that
    // answer and would never be exceeded; the check for a null LocalUser ends the wait instead.
    const auto rename = [&](const Table& answer) {
        server.Answer("/account/name", answer);
        LoginManager::Instance().SetName("Ada", [&](bool value) { renamed.push_back(value); });
        RunFramesUntil([&, count = renamed.size()] {
            return LoginManager::Instance().LocalUser() == nullptr || renamed.size() > count;
        });
    };
    rename({});
    LogIn();
    // A refusal gives false and no log line from SetName; the empty reply that follows gives false
    // and the line about the missing user.
    rename({{"@error", "ID_TAKEN"}, {"fatal", false}});
    rename({});
    // The server puts the requested name into its reply, and the user is updated from that reply:
    // hence "Ada" below.
    rename({{"user", Table{{"name", "${request.name}"}}}});
    EXPECT_THAT(renamed, ElementsAre(false, false, false, true));
    EXPECT_EQ(LoginManager::Instance().LocalUser()->Name, "Ada");
    EXPECT_THAT(TakeErrors(),
                ElementsAre("Must be logged in before setting name!", "Missing user object on set name!!!"));
}

}  // namespace

}  // namespace QZ::Lumox
