/*
 * Drives the hub through whole sessions with small managers, a login listener and an HTTP server
 * of its own, and checks who is told what, and in which order. Managers and listener append texts
 * to one shared list, which a test takes and empties before it looks at the next stage. The tests
 * set the login state by hand instead of logging in, then run frames, since the hub moves on from
 * state to state in its frames. Changing the server's status from 200 to 404 makes later requests
 * fail.
 */
#include "service/Hub.h"

#include "engine/base/Describe.h"
#include "engine/testing/HttpServer.h"
#include "engine/testing/SceneTest.h"
#include "service/Hooks.h"
#include "service/LumoxAPI.h"
#include "service/login/LoginListener.h"
#include "service/testing/NetworkErrors.h"

namespace QZ::Lumox {

namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

/// What the managers and the listener of a test were told.
std::vector<std::string> events;

// Leaves the list empty, so that the next check sees only what was added after this one.
std::vector<std::string> TakeEvents() {
    return std::exchange(events, {});
}

class MailManager : public Manager {
    // MANAGER ends with a private section, so the public label must come again after it.
    MANAGER(MailManager, Manager)
public:
    void OnLoggedIn() override {
        events.push_back("mail logged in");
        // Ends the session from inside the hub's round of OnLoggedIn calls. The event is added
        // before that, so it stands ahead of the listener's "disconnected".
        if (isForbidden) Hub::Instance().FatalError("forbidden");
    }
    void OnEnteredBackground() override { events.push_back("mail background"); }
    void OnEnteredForeground() override { events.push_back("mail foreground"); }
    void Dispose() override { events.push_back("mail end"); }

    bool isForbidden = false;
};
DESCRIBE_MEMBERS(MailManager)

class Shop {
public:
    // Shop has no relation to Manager, so GetManager<Shop>() finds the shop manager only through
    // the cast at run time.
    virtual ~Shop() = default;
};

/// Is connected when the test says so.
class ShopManager : public SubSystem, public Shop, public Updatable {
    MANAGER(ShopManager, SubSystem)
public:
    void Initialize(const Config& config) override { events.push_back("shop for " + config.DataCacheDirectory); }
    // Unlike the base method, this doesn't set State to Connected. The hub therefore stays in
    // Connecting until a test sets the state itself.
    void Connect() override { events.push_back("shop connect"); }
    void Disconnect(bool isLogout) override { events.push_back(isLogout ? "shop logout" : "shop disconnect"); }
    void OnEnteredBackground() override { events.push_back("shop background"); }
    void OnEnteredForeground() override { events.push_back("shop foreground"); }
    void Update() override { ++updates; }
    bool UpdateOffline() const override { return worksOffline; }
    using SubSystem::FatalError;

    int updates = 0;
    bool worksOffline = false;
};
DESCRIBE_MEMBERS(ShopManager)

class TradeAPI : public LumoxAPI {
public:
    void Open(const DataHandler& done) { PostQuietly("/trade", {}, done); }
};

/// Asks the server for something before it counts as connected.
class TradeManager : public SubSystem {
    MANAGER(TradeManager, SubSystem)
public:
    void Connect() override {
        api.Open([this](const Value& data) {
            // The API passes an empty Value after a failure, so a 404 leads to FatalError here.
            // Until the reply arrives the state isn't Connected, and the hub waits.
            if (data) State = SubSystemState::Connected;
            else FatalError("no trade");
        });
    }

private:
    TradeAPI api;
};
DESCRIBE_MEMBERS(TradeManager)

class BrokenManager : public SubSystem {
    MANAGER(BrokenManager, SubSystem)
public:
    void Connect() override { throw std::runtime_error("broken"); }
};
DESCRIBE_MEMBERS(BrokenManager)

class Listener : public LoginListener {
public:
    void OnEnumerate(const std::vector<std::shared_ptr<Authenticator>>&) override {}
    void OnYQLogin(const Value&) override {}
    void OnAuthorized(Authenticator&, Account&) override {}
    void OnLoggedIn() override { events.push_back("logged in"); }
    void OnLoginFailed(const std::string& error) override { events.push_back("login failed: " + error); }
    // An end without an error is recorded as "disconnected: " with nothing after the colon.
    void OnDisconnected(const std::string& error) override { events.push_back("disconnected: " + error); }
    void OnUpdateRequired(const std::string&) override {}
};

std::string startedFor;
// Constructed before the tests run. The first test finds its server's address in startedFor right
// after Create, so the function must have been called by then.
const HubStart start("test", [](const Config& config) { startedFor = config.ApiEndpoint; });

class HubTest : public SceneTest {
protected:
    // The list outlives each test, and a hub that ends can still add to it, so leftovers are
    // removed first.
    HubTest() { events.clear(); }

    // Only the given names become managers, in this order. Hub::Create ignores the configuration
    // if a hub exists, so this must be a test's first call to it.
    Hub& Create(const std::vector<std::string>& managers) {
        Config config{.ApiEndpoint = server.GetAddress(), .Managers = {}, .GameComponents = managers};
        config.LoginConfig.Listener = std::make_shared<Listener>();
        config.GameCenterConfig.Enabled = false;
        return Hub::Create(config);
    }

    // Gives a hub in the Connected state and an empty list of events. The shop's state has to be
    // set between the login and the frame, as its Connect leaves that open; without a shop the
    // pointer is null and nothing is set.
    Hub& LogIn(const std::vector<std::string>& managers) {
        Hub& hub = Create(managers);
        hub.OnLoginStateChanged(LoginState::LoggedIn);
        if (auto* shop = hub.GetManager<ShopManager>()) shop->State = SubSystemState::Connected;
        RunFrame(0);
        EXPECT_EQ(hub.State(), HubState::Connected);
        TakeEvents();
        return hub;
    }

    // Declared before the server, so that it is constructed earlier and destroyed later than the
    // handler that reads it.
    std::atomic<int> status = 200;
    HttpServer server{[this](const HttpServer::Request&) {
        return HttpServer::Reply{.status = status, .body = "{}", .headers = {"Content-Type: application/json"}};
    }};
};

TEST_F(HubTest, LeadsItsManagersThroughASession) {
    Hub& hub = Create({"MailManager", "ShopManager"});
    EXPECT_EQ(startedFor, server.GetAddress());
    auto& shop = ShopManager::Instance();
    hub.OnLoginStateChanged(LoginState::Authenticated);
    RunFrame(0);
    // Authenticated isn't yet a session: the frame passes without an update until worksOffline is
    // true.
    EXPECT_EQ(shop.updates, 0);
    shop.worksOffline = true;
    RunFrame(0);
    EXPECT_EQ(shop.updates, 1);

    hub.OnLoginStateChanged(LoginState::LoggedIn);
    RunFrames(2);
    EXPECT_EQ(hub.State(), HubState::Connecting);
    // One frame before the login and two while connecting make 3.
    EXPECT_EQ(shop.updates, 3);
    shop.State = SubSystemState::Connected;
    RunFrame(0);
    EXPECT_EQ(hub.State(), HubState::Connected);

    hub.Disconnect(true);
    EXPECT_EQ(hub.State(), HubState::Idle);
    EXPECT_EQ(shop.State, SubSystemState::Disconnected);
    // Drops the events of the session, so that only those of the hub's own end remain for the last
    // check.
    TakeEvents();
    ResetGlobals();
    EXPECT_FALSE(Hub::Exists());
    EXPECT_THAT(TakeEvents(), ElementsAre("mail end"));
}

TEST_F(HubTest, TellsEverybodyInTheirOrder) {
    Hub& hub = Create({"MailManager", "ShopManager"});
    hub.OnLoginStateChanged(LoginState::LoggedIn);
    ShopManager::Instance().State = SubSystemState::Connected;
    RunFrame(0);
    // The mail manager comes first in the list but shows up last, because it records neither
    // Initialize nor Connect. The listener hears of the login before the managers do.
    EXPECT_THAT(TakeEvents(), ElementsAre("shop for Caches", "shop connect", "logged in", "mail logged in"));
    // Four calls, but only one change in each direction: coming back without having left, and
    // leaving twice, tell nobody anything. The managers are told of the background in reverse
    // order and of the foreground in the order of the list.
    hub.OnPause(false);
    hub.OnPause(true);
    hub.OnPause(true);
    hub.OnPause(false);
    EXPECT_THAT(TakeEvents(), ElementsAre("shop background", "mail background", "mail foreground", "shop foreground"));
    hub.RunInBackground = true;
    hub.OnPause(true);
    EXPECT_THAT(TakeEvents(), IsEmpty());
    hub.Disconnect(true);
    EXPECT_THAT(TakeEvents(), ElementsAre("disconnected: ", "shop logout"));
}

TEST_F(HubTest, EndsTheSessionOnceWhateverElseFailsWithIt) {
    Hub& hub = LogIn({"ShopManager"});
    ShopManager::Instance().FatalError("no money");
    // SubSystem::FatalError sets the state to Error first; the end of the session then sets it to
    // Disconnected.
    EXPECT_EQ(ShopManager::Instance().State, SubSystemState::Disconnected);
    EXPECT_THAT(TakeEvents(), ElementsAre("disconnected: no money", "shop disconnect"));

    // All three ask the server; the first one's failure answers the others, who fail as well.
    status = 404;
    for (int i = 0; i < 3; ++i) hub.AddManager(TradeManager::StaticClass());
    hub.OnLoginStateChanged(LoginState::LoggedIn);
    RunFramesUntil([&] { return hub.State() == HubState::Idle; });
    // Gives a second end of the session a few frames in which it would show up in the events.
    RunFrames(3);
    // The session was still connecting, so the listener hears "login failed" rather than
    // "disconnected", and hears it once for three failures.
    EXPECT_THAT(TakeEvents(), ElementsAre("shop connect", "login failed: no trade", "shop disconnect"));
    EXPECT_FALSE(hub.ApiEndPoint().ServiceActive());
    EXPECT_THAT(TakeErrors(),
                testing::Each(testing::AnyOf(HasSubstr("no money"), HasSubstr("trade"), IsNetworkError())));
}

TEST_F(HubTest, EndsTheSessionOnceWhenItIsGoneAfterAPause) {
    Hub& hub = LogIn({});
    status = 404;
    auto& endPoint = hub.ApiEndPoint();
    // With status 404 there are two reasons to end the session: this callback, and the return from
    // the pause, which finds the session gone. Only one "disconnected" may come of them.
    endPoint.Service(endPoint.Post("/a"), [&](Response&) { hub.FatalError("gone"); });
    hub.OnPause(true);
    hub.OnPause(false);
    RunFramesUntil([&] { return hub.State() == HubState::Idle; }, 1);
    EXPECT_THAT(TakeEvents(), ElementsAre("disconnected: gone"));
    EXPECT_THAT(TakeErrors(), testing::Each(testing::AnyOf("Lumox Fatal Error: gone", IsNetworkError())));
}

TEST_F(HubTest, FailsTheLoginWhenAManagerCannotConnect) {
    Hub& hub = Create({"BrokenManager", "MailManager"});
    hub.OnLoginStateChanged(LoginState::LoggedIn);
    RunFrame(0);
    EXPECT_EQ(hub.State(), HubState::Idle);
    // The listener gets a general text id; the exception's own text, "broken", appears only among
    // the logged errors.
    EXPECT_THAT(TakeEvents(), ElementsAre("login failed: ID_LUMOX_ERROR_UNKNOWN"));
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("broken"), HasSubstr("Lumox Fatal Error")));
}

TEST_F(HubTest, TellsNoFurtherManagerAfterOneEndsTheSession) {
    Hub& hub = Create({"MailManager", "MailManager"});
    // Instance gives the first of the two managers, so the second isn't forbidden. If the hub went
    // on after the error, "mail logged in" would appear twice.
    MailManager::Instance().isForbidden = true;
    hub.OnLoginStateChanged(LoginState::LoggedIn);
    RunFrame(0);
    EXPECT_THAT(TakeEvents(), ElementsAre("logged in", "mail logged in", "disconnected: forbidden"));
    EXPECT_THAT(TakeErrors(), ElementsAre("Lumox Fatal Error: forbidden"));
}

TEST_F(HubTest, ComesBackFromTheBackgroundIntoTheSameSession) {
    Hub& hub = LogIn({"MailManager"});
    auto& endPoint = hub.ApiEndPoint();
    std::vector<std::string> answered;
    const auto send = [&](const std::string& path) {
        // The path is captured by value because the callback runs in a later frame, when send has
        // long returned.
        endPoint.Service(endPoint.Post(path), [&, path](Response&) { answered.push_back(path); });
    };
    send("/a");
    send("/b");
    hub.OnPause(true);
    hub.OnPause(false);
    send("/c");
    RunFramesUntil([&] { return answered.size() == 3; });
    // Two requests were sent before the pause and one after it; the pause neither loses one nor
    // changes their order.
    EXPECT_THAT(answered, ElementsAre("/a", "/b", "/c"));
    EXPECT_EQ(hub.State(), HubState::Connected);

    // A phone wakes before its network.
    hub.OnPause(true);
    PretendNetwork(NetworkKind::None);
    hub.OnPause(false);
    send("/d");
    // Without a network "/d" stays unanswered, but the session must not end for that. It is
    // answered once the network is back.
    RunFrames(5, 1);
    PretendNetwork(NetworkKind::Carrier);
    RunFramesUntil([&] { return answered.size() == 4; });
    EXPECT_EQ(hub.State(), HubState::Connected);

    // Now the server doesn't know the player any more.
    status = 404;
    hub.OnPause(true);
    // Removes the events of the earlier pauses and of this one's beginning, so the next check
    // starts with the return.
    TakeEvents();
    hub.OnPause(false);
    RunFramesUntil([&] { return hub.State() == HubState::Idle; });
    // The managers are told of the return before the hub learns that the session is gone.
    EXPECT_THAT(TakeEvents(), ElementsAre("mail foreground", "disconnected: "));
    EXPECT_THAT(TakeErrors(), testing::Each(IsNetworkError()));
}

TEST_F(HubTest, StartsALoginAnewThatThePauseHasCutOff) {
    Hub& hub = Create({});
    hub.OnPause(true);
    hub.OnPause(false);
    // With no login under way, a pause has nothing to cut off and the listener isn't told.
    EXPECT_THAT(TakeEvents(), IsEmpty());

    hub.OnLoginStateChanged(LoginState::Authenticating);
    auto& endPoint = hub.ApiEndPoint();
    // The callback is empty, so the event below can't come from the request itself.
    endPoint.Service(endPoint.Post("/auth/login"), {});
    hub.OnPause(true);
    hub.OnPause(false);
    EXPECT_THAT(TakeEvents(), ElementsAre("disconnected: "));
}

TEST_F(HubTest, FindsManagersByNameAndType) {
    Hub& hub = Create({"ShopManager", "MailManager"});
    EXPECT_EQ(&hub, &Hub::Create({.ApiEndpoint = "http://other"}));
    EXPECT_EQ(hub.GetManager("MailManager"), &MailManager::Instance());
    // The whole name has to match; a part of it finds nothing.
    EXPECT_EQ(hub.GetManager("Mail"), nullptr);
    EXPECT_EQ(hub.GetManager<Shop>(), &ShopManager::Instance());
    // The mail manager derives directly from Manager, so the shop is the only match for SubSystem.
    EXPECT_EQ(hub.GetManager(SubSystem::StaticClass()), &ShopManager::Instance());
    EXPECT_THROW(TradeManager::Instance(), std::logic_error);
}

}  // namespace

}  // namespace QZ::Lumox
