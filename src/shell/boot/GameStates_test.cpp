/*
 * Runs the start of the client against a practice server and checks which states, menus and
 * dialogs it passes through, both when all goes well and when the network, the server, the bundles
 * or the session fail. The fixture records changes of state and menus and chooses a world by
 * itself. A test therefore sets the server's answers, calls Start(), and then takes turns between
 * waiting for a dialog and pressing its buttons. The global steps, parts and manager at the top
 * write down what the game calls, and since they outlive a test, whatever a test relies on must be
 * reset first.
 */
#include "content/bundles/AssetManager.h"
#include "content/bundles/AssetUtils.h"
#include "content/texts/Localizer.h"
#include "core/BuildConfig.h"
#include "core/bytes/SecurePrefs.h"
#include "core/json/Dot.h"
#include "core/json/JSON.h"
#include "engine/assets/Resources.h"
#include "engine/base/Describe.h"
#include "engine/base/system/Files.h"
#include "engine/device/Folders.h"
#include "engine/device/Phone.h"
#include "engine/device/Settings.h"
#include "engine/graph/StateMachine.h"
#include "engine/stage/looks/Texture.h"
#include "engine/testing/SceneTest.h"
#include "engine/testing/TestUser.h"
#include "engine/ui/widgets/Label.h"
#include "gamedata/PlayerData.h"
#include "playerdata/tree/DataLookupsCache.h"
#include "playerdata/tree/SessionGap.h"
#include "playerdata/widgets/UIServerRequest.h"
#include "playerdata/widgets/WidgetHooks.h"
#include "practice/GameServer.h"
#include "practice/PackBundles.h"
#include "service/Hub.h"
#include "service/login/LoginManager.h"
#include "shell/boot/GameEngine.h"
#include "shell/boot/GamePart.h"
#include "shell/boot/GameStateLoadGame.h"
#include "shell/boot/GameStateManager.h"
#include "shell/boot/StateStep.h"
#include "shell/events/EventManager.h"
#include "shell/events/InventoryEvents.h"
#include "shell/events/ScreenEvents.h"
#include "shell/hierarchy/AudioHierarchyHelper.h"
#include "shell/settings/UserData.h"

namespace game {
namespace {

using namespace QZ::Lumox;
using testing::AnyOf;
using testing::Contains;
using testing::Each;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::SizeIs;

/// What must be loaded after each login. It fails as often as a test wants, with an exception but for the last time, or
/// ends when the test says so.
int loadFailures = 0;
// While this is set, the step stores its callback in heldLoad and reports nothing, so the login
// waits until the test calls it.
bool isLoadHeld = false;
QZ::Action<bool> heldLoad;
// With loadFailures at 2, the first run throws "broken load 2" and leaves 1, the second reports
// false and leaves 0, and the third reports true. From then on the number is negative and each run
// succeeds.
const StateStep testStep(eGameState::Login, "test", [](const QZ::Action<bool>& done) {
    if (isLoadHeld) heldLoad = done;
    else if (loadFailures > 1) throw std::runtime_error("broken load " + ToText(loadFailures--));
    else done(loadFailures-- <= 0);
});

std::vector<std::string> gameSteps;
// A step that repeats the last one isn't added again, so the number of frames in which a part is
// updated makes no difference to the list.
void NoteStep(const std::string& step) {
    if (gameSteps.empty() || gameSteps.back() != step) gameSteps.push_back(step);
}
// Nothing refers to this step or the parts below by name. They take part in the game's flow
// because they are constructed.
const StateStep gameStep(eGameState::LoadGame, "test", [](const QZ::Action<bool>& done) {
    NoteStep("load");
    done(true);
});
const GamePart chatPart(eGamePart::Chat,
                        {.enter = [] { NoteStep("enter chat"); }, .exit = [] { NoteStep("exit chat"); }});
const GamePart npcPart(eGamePart::Npcs,
                       {.update = [] { NoteStep("update npcs"); }, .exit = [] { NoteStep("exit npcs"); }});

/// Records the client's state and the player's data when managers are notified of a login.
std::optional<eGameState> loginState;
int32_t mineLevelAtLogin = 0;
class NoteManager : public Manager {
    MANAGER(NoteManager, Manager)
public:
    // The state is read at the moment of the call, which shows that managers hear of a login
    // before the client moves on. The level falls back to 0, so another number must have come with
    // the player's data.
    void OnLoggedIn() override {
        loginState = GetGameState();
        mineLevelAtLogin = QZ::Dot::Integer("mine.level", GetPlayerData(), 0);
    }
};
DESCRIBE_MEMBERS(NoteManager)

std::vector<eGameState> startedStates;

// Each id gives a class of its own, which SetGameState needs because it takes the id from the
// class.
template <eGameState id>
class TestState : public GameState {
public:
    static constexpr eGameState kState = id;
    Task Start() override {
        startedStates.push_back(id);
        // This makes the method a coroutine, which ends as soon as the start is noted.
        co_return;
    }
};

/// The client as it starts, before a server of this machine, with a player who takes the first world.
class GameStatesTest : public SceneTest {
protected:
    // The variables that steer the loading are global and may still hold what the test before has
    // set.
    GameStatesTest() {
        loadFailures = 0;
        isLoadHeld = false;
        heldLoad = {};
        practice::DeliverProgram();
        // The game's own flow needs the classes of higher folders.
        AddAssetFolder(TESTDATA);
        // The server is a member, so it exists before this body runs. A test that wants another
        // address overwrites this one before it calls Start().
        QZ::GetBuildConfig().Set("apiServer", server.GetAddress());
        EventManager::AddListener<GameStateChangedEvent>(
            [this](const GameStateChangedEvent& event) { states.push_back(event.newState); });
        // Answers for the player: as soon as the choice of worlds opens, world 1 is entered. Other
        // menus are recorded and stay unanswered.
        EventManager::AddListener<ShowMenu>([this](const ShowMenu& menu) {
            menus.push_back(menu.menuName);
            if (menu.menuName == "EnterGameUI") LoginManager::Instance().EnterGame({{"worldId", 1}});
        });
    }

    static void Start() {
        // The object is inactive while the engine is added, so that the list of components is
        // complete before the engine becomes active. NoteManager is the class above, which gets
        // into the hub by its name.
        SceneObject& object = SceneObject::Create("boot");
        object.SetActive(false);
        object.Add<GameEngine>().GameComponents = {"GameDataLumoxManager", "DataLookupLumoxManager", "NoteManager"};
        object.SetActive(true);
    }
    static bool IsIn(eGameState state) { return GameStateManager::Instance()->State() == state; }
    // Playing means more than being in the LoadGame state: the flow must exist, and one of its
    // states must be active. The first check guards the second, as there is no flow before the
    // game has loaded.
    static bool IsPlaying() { return GetGameFlow() && GetGameFlow()->GetActiveState(); }
    static void StartAndPlay() {
        Start();
        RunFramesUntil(IsPlaying);
    }

    /// The text of the dialog that is up, or "".
    static std::string GetDialog() {
        const auto* text = SceneObject::FindInScene("MainHudUI/PlainDialog/text");
        return text ? text->Get<Label>()->GetText() : "";
    }
    // Gives up after 10,000 frames, which are 100 seconds of game time and at least 10 real
    // seconds, and then returns "". The short sleeps give the server real time to answer. A dialog
    // that is already up is returned at once, so press a button first when waiting for the next
    // one.
    std::string WaitForDialog() {
        // It comes after a second of game time.
        for (int i = 0; i < 10'000 && GetDialog().empty(); ++i) {
            RunFrame(0.01f);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        return GetDialog();
    }
    void Press(const std::string& button) { user.Click("MainHudUI/PlainDialog/" + button); }

    // The key must be the one that GameStateStart passes to the hub, so both read it from the
    // build configuration.
    practice::Server server{{.key = QZ::RequireBuildConfig("apiKey")}};
    // Filled by tests that serve bundles from a folder of their own.
    std::optional<practice::Server> otherServer;
    std::vector<eGameState> states;
    std::vector<std::string> menus;
    engine::TestUser user;
};

TEST_F(GameStatesTest, LeadFromTheDownloadToTheRunningGame) {
    server.Answer("/miner/loaddata", {{"mine", Table{{"level", 3}}}});
    StartAndPlay();
    using enum eGameState;
    EXPECT_THAT(states, ElementsAre(Download, Start, Login, LoadGame));
    EXPECT_THAT(menus, ElementsAre("EnterGameUI"));
    // Login and not LoadGame: the managers are told before the next state begins.
    EXPECT_EQ(loginState, Login) << "the game finds all managers ready";

    EXPECT_EQ(mineLevelAtLogin, 3);
    std::string name;
    EXPECT_TRUE(DataLookupsCache::Instance().SearchDataByID("user.name", name));

    // GameStateStart adds nostats to the hub's end point. Requests without ts come from elsewhere
    // and must not carry it; for them the missing value reads as "".
    for (const auto& request : server.TakeRequests()) {
        const bool isFromHub = request.query.Contains("ts");
        EXPECT_EQ(request.query["nostats"].ToText(), isFromHub ? "1" : "") << request.path;
    }
}

/// A screen that stores what the player has chosen when it closes.
class ChoosingScreen : public Component {
    DESCRIBE(ChoosingScreen, Component)
public:
    // This also runs when the level is destroyed at the end of a session, so the choice is stored
    // while the client is already clearing up.
    void OnDisabled() override { DataLookupsCache::Instance().CacheData("chosen", "sword"); }
};
DESCRIBE_MEMBERS(ChoosingScreen)

TEST_F(GameStatesTest, ComeBackToTheLoginWhenTheSessionEnds) {
    StartAndPlay();
    auto& levelObject = SceneObject::Create("level");
    levelObject.Add<ChoosingScreen>();
    // These references become null when their objects are destroyed, which is how the checks below
    // notice it.
    const Ref level = &levelObject;
    const Ref flow = GetGameFlow();
    // What follows is compared with the second round alone, in which Download and Start must not
    // appear again.
    states.clear();

    // The game may have stopped its clock when the session ends. The way back to the login must
    // not depend on it.
    GetClock().scale = 0;
    Hub::Instance().Disconnect(true);
    RunFrames(10);
    EXPECT_FALSE(level) << "the next player finds nothing of this one";
    // The screen stored this while it was being destroyed, so it must not survive in the data of
    // the next session.
    EXPECT_FALSE(GetPlayerData().Contains("chosen"));
    EXPECT_FALSE(flow);
    RunFramesUntil(IsPlaying);
    EXPECT_THAT(states, ElementsAre(eGameState::Login, eGameState::LoadGame));
    EXPECT_TRUE(AudioHierarchyHelper::Instance()) << "sounds are for all players";

    Hub::Instance().FatalError("The server is tired");
    EXPECT_THAT(TakeErrors(), Each(HasSubstr("tired")));
    EXPECT_EQ(WaitForDialog(), "The server is tired");
    // The error stops the state but doesn't replace it. The login begins when the player has
    // accepted.
    EXPECT_TRUE(IsIn(eGameState::LoadGame));
    Press("accept");
    RunFramesUntil(IsPlaying);
    EXPECT_EQ(GetDialog(), "");
}

TEST_F(GameStatesTest, LetThePlayerAnswerThoughARequestWaitsForTheNextSession) {
    StartAndPlay();
    bool isBlocked = false;
    // The hooks stand in for the widgets that block input, and tell whether the player could press
    // anything.
    GetWidgetHooks().blockInput = [&](InputBlockReason, float) { isBlocked = true; };
    GetWidgetHooks().unblockInput = [&](InputBlockReason) { isBlocked = false; };
    // The answer takes far longer than the dialog needs to come up, so it can't be the answer that
    // lifts the block.
    server.Delay("/shop/buy", std::chrono::seconds(10));
    auto& request = SceneObject::Create("buy").Add<UIServerRequest>();
    request.API = "shop/buy";
    request.SendRequest();
    EXPECT_TRUE(isBlocked);
    Hub::Instance().FatalError("The server is tired");
    EXPECT_THAT(TakeErrors(), Each(HasSubstr("tired")));
    EXPECT_EQ(WaitForDialog(), "The server is tired");
    EXPECT_FALSE(isBlocked);
}

TEST_F(GameStatesTest, EnterAWorldThatIsChosenAfterTheConnectionWasLost) {
    Start();
    RunFramesUntil([this] { return !menus.empty(); });
    // By now the fixture's listener has chosen a world. The connection is dropped after that, and
    // the second choice has to connect anew.
    LoginManager::Instance().Disconnect(false);
    LoginManager::Instance().EnterGame({{"worldId", 1}});
    RunFramesUntil(IsPlaying);
}

TEST_F(GameStatesTest, DontEnterTheGameWhenTheSessionHasEndedMeanwhile) {
    isLoadHeld = true;
    Start();
    // The callback is stored once the login has reached the step, so the session ends right in the
    // middle of loading.
    RunFramesUntil([] { return bool(heldLoad); });
    // A value that belongs to the account. It must be empty again once the next login is through.
    static Global<std::string> ofPlayer(Lifetime::Account);
    *ofPlayer = "Mira";

    Hub::Instance().FatalError("The server is tired");
    EXPECT_THAT(TakeErrors(), Each(HasSubstr("tired")));
    // The load of the ended session reports success late. The client must ignore that and stay in
    // Login behind the dialog.
    heldLoad(true);
    EXPECT_EQ(WaitForDialog(), "The server is tired");
    // Gives a login that wrongly goes on the frames it would need to enter the game.
    RunFrames(10);
    EXPECT_TRUE(IsIn(eGameState::Login));
    // Without this the repeated login would be held at the same step and the game would never be
    // reached.
    isLoadHeld = false;
    Press("accept");
    RunFramesUntil(IsPlaying);
    EXPECT_EQ(*ofPlayer, "") << "the next player finds nothing of this one";
}

TEST_F(GameStatesTest, StartOnceEach) {
    // A listener may enter the next state at once.
    EventManager::AddListener<GameStateChangedEvent>([](const GameStateChangedEvent& event) {
        if (event.newState == eGameState::Overworld)
            GameStateManager::Instance()->SetGameState<TestState<eGameState::Dungeon>>();
    });
    StartAndPlay();
    startedStates.clear();
    GameStateManager::Instance()->SetGameState<TestState<eGameState::Overworld>>();
    // The listener enters Dungeon while Overworld is still being entered. Overworld has then been
    // replaced before its turn to start, so it must not start at all, and Dungeon must start once.
    EXPECT_THAT(startedStates, ElementsAre(eGameState::Dungeon));
    EXPECT_TRUE(IsIn(eGameState::Dungeon));
}

TEST_F(GameStatesTest, AskAgainWhileTheServersCantBeReached) {
    PretendNetwork(NetworkKind::None);
    Start();
    EXPECT_THAT(WaitForDialog(), HasSubstr("connection"));
    Press("accept");
    EXPECT_THAT(WaitForDialog(), HasSubstr("connection"));
    PretendNetwork(NetworkKind::Local);

    server.Answer("/public/api/android/1.0.0", Table());
    // Declining leads to another attempt too, as the client can't go on without the servers. The
    // network is back now, but the answer is empty.
    Press("decline");
    EXPECT_THAT(WaitForDialog(), HasSubstr("connection")) << "an empty list names no server";
    // Null takes the special answer back, and the server gives its usual one again.
    server.Answer("/public/api/android/1.0.0", nullptr);
    // Two failures take two more dialogs: the first attempt throws, the second reports false
    // without an exception, and the third, after the last accept, succeeds.
    loadFailures = 2;
    Press("accept");
    EXPECT_THAT(WaitForDialog(), HasSubstr("connection")) << "what the game needs has failed to load";
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("broken load 2")));
    Press("accept");
    EXPECT_THAT(WaitForDialog(), HasSubstr("connection"));
    Press("accept");
    RunFramesUntil(IsPlaying);
}

TEST_F(GameStatesTest, StopWhenTheClientIsTooOldOrTheServersRest) {
    const std::string list = "/public/api/android/1.0.0";
    // The address already names a platform and has an escaped id. The client must replace the
    // platform, add the source and leave the escapes as they are, or the store would look for
    // another id.
    const Table store{{"storeUrl", "https://store.example.com/game?platform=none&id=%E4%B8%AD"}};
    server.Answer(list, {{"tavorin", Table{{"api", store}}}});
    Start();
    EXPECT_THAT(WaitForDialog(), HasSubstr("too old"));
    Press("accept");
    EXPECT_THAT(TakeLinks(), ElementsAre(testing::AllOf(HasSubstr("id=%E4%B8%AD&"), HasSubstr("platform=android"),
                                                        HasSubstr("source=tavorin"), testing::Not(HasSubstr("none")))));
    // Going to the store doesn't close the matter: the dialog must be up right after the press,
    // and the client stays in Download.
    EXPECT_THAT(GetDialog(), HasSubstr("too old")) << "there is no way on";
    EXPECT_TRUE(IsIn(eGameState::Download));
}

TEST_F(GameStatesTest, AskOnceAnHourWhetherTheClientIsTooOld) {
    StartAndPlay();
    // The entry has no storeUrl, so the dialog can tell that the client is too old but has no
    // accept button.
    server.Answer("/public/api/android/1.0.0", Table{{"tavorin", Table{{"ota", Table()}}}});
    // A single frame of 3601 seconds takes the game past the full hour of 3600.
    RunFrame(3601);
    EXPECT_THAT(WaitForDialog(), HasSubstr("too old"));
    EXPECT_FALSE(SceneObject::FindInScene("MainHudUI/PlainDialog/accept")) << "there is no store to go to";
}

TEST_F(GameStatesTest, ShowWhyTheServersRest) {
    // The text for the player's language must win over the general message, which is "?" so that a
    // wrong choice would show.
    const Table maintenance{{"state", true}, {"messages", Table{{"en", "Back at noon"}}}, {"message", "?"}};
    const Table servers{{"api", Table{{"url", server.GetAddress()}}}, {"maintenance", maintenance}};
    server.Answer("/public/api/android/1.0.0", {{"tavorin", servers}});
    Start();
    EXPECT_EQ(WaitForDialog(), "Back at noon");
    EXPECT_FALSE(SceneObject::FindInScene("MainHudUI/PlainDialog/accept"));
    // The dialog must hold the client back, not merely appear on the way to the next state.
    RunFrames(30);
    EXPECT_TRUE(IsIn(eGameState::Download));
}

TEST_F(GameStatesTest, ShowThatTheServersRestForNoReasonGiven) {
    // With the state set but no text, the client has to fall back on a text of its own.
    const Table servers{{"api", Table{{"url", server.GetAddress()}}}, {"maintenance", Table{{"state", true}}}};
    server.Answer("/public/api/android/1.0.0", {{"tavorin", servers}});
    Start();
    EXPECT_THAT(WaitForDialog(), HasSubstr("maintenance"));
}

TEST_F(GameStatesTest, RefuseAListOfServersWithAnAddressOfUnknownScheme) {
    const std::string list = "/public/api/android/1.0.0";
    const Table sound{{"url", server.GetAddress()}};
    // Each list has one bad address, for another service each time: a scheme that isn't supported,
    // then two addresses with none. The other entries are good, so a refusal can come from that
    // one alone.
    const Table lists[] = {{{"api", Table{{"url", "ftp://127.0.0.1"}}}},
                           {{"api", sound}, {"auth", Table{{"url", "127.0.0.1:1"}}}},
                           {{"api", sound}, {"ota", Table{{"url", "127.0.0.1:1/bundles"}}}}};
    for (const Table& servers : lists) {
        server.Answer(list, {{"tavorin", servers}});
        // The first round starts the client. Later rounds find it waiting at the dialog of the
        // round before, and accepting makes it fetch the list again.
        if (GameEngine::IsAvailable()) Press("accept");
        else Start();
        ASSERT_THAT(WaitForDialog(), HasSubstr("address"));
    }
    // With the usual list back, the same client must recover without a restart.
    server.Answer(list, nullptr);
    Press("accept");
    RunFramesUntil(IsPlaying);
}

TEST_F(GameStatesTest, StopWhenTheirOwnServerAddressIsOfUnknownScheme) {
    QZ::GetBuildConfig().Set("apiServer", "nonsense");
    Start();
    EXPECT_THAT(WaitForDialog(), HasSubstr("address"));
    // The log names the address, while the dialog is checked just for its general text.
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("nonsense")));
}

TEST_F(GameStatesTest, OfferNoChoiceOfWorldsToABannedPlayerWhoKnowsNone) {
    // The login itself succeeds but brings an empty list of worlds, so there is nothing to choose
    // from when the account turns out to be banned.
    server.Answer("/auth/login", {{"stoken", "${token}"}, {"account", Table{{"naid", 1}}}, {"worldlist", List()}});
    server.Fail("/auth/accountData", "ID_LUMOX_ERROR_BANNED");
    Start();
    ASSERT_THAT(WaitForDialog(), HasSubstr("banned"));
    // Accepting starts the login again and meets the same ban, with no menu in between.
    Press("accept");
    ASSERT_THAT(menus, IsEmpty());
    EXPECT_THAT(WaitForDialog(), HasSubstr("banned")) << "the login begins anew";
}

TEST_F(GameStatesTest, LetThePlayerCreateACharacterOnAWorldWithoutOne) {
    server.Fail("/auth/accountData", "ID_LUMOX_ERROR_NAME_TAKEN");
    Start();
    // The first menu is the choice of worlds, which the listener answers. The refusal of the
    // account's data then opens the second one.
    RunFramesUntil([&] { return menus.size() == 2; });
    EXPECT_THAT(menus, ElementsAre("EnterGameUI", "New_UI_NameSelector"));
    RunFrames(10, 0.001f);
    EXPECT_EQ(GetDialog(), "");
}

TEST_F(GameStatesTest, PassTheLoadButtonOfATooltipOnToTheSlots) {
    StartAndPlay();
    int loads = 0;
    SetLoadAction([&] { ++loads; });
    // Even the UnLoad kind must reach the action of the slots, and exactly once.
    EventManager::Raise(OnLoadClick{.m_LoadType = eLoadType::UnLoad});
    EXPECT_EQ(loads, 1);
}

TEST_F(GameStatesTest, TryALoginAgain) {
    // An id that has no text must not be shown to the player, who gets a general request to try
    // again.
    server.Fail("/auth/login", "ID_NO_SUCH_TEXT");
    Start();
    EXPECT_THAT(WaitForDialog(), HasSubstr("try again"));
    server.Answer("/auth/login", nullptr);
    // The next login gets one step further and fails at the account's data instead.
    server.Fail("/auth/accountData", "ID_LUMOX_ERROR_BANNED");
    Press("accept");
    RunFramesUntil([] { return !GetDialog().empty(); });
    // The check below is about the menu of the third attempt, not about those before.
    menus.clear();
    server.Answer("/auth/accountData", nullptr);
    Press("accept");
    // No frame runs between the press and this check. The worlds are known from the login that
    // succeeded, so the choice must open at once, unlike for a banned player who knows none.
    EXPECT_THAT(menus, ElementsAre("EnterGameUI"));
    RunFramesUntil(IsPlaying);
    EXPECT_EQ(GetDialog(), "");
    EXPECT_THAT(TakeErrors(), testing::Not(IsEmpty()));
}

TEST_F(GameStatesTest, LetARefusedGuestChooseAnotherAccount) {
    server.Answer("/auth/init", {{"auth", Table{{"device", true}, {"tavorin", true}}}});
    // The dialog shows a text that begins with ^ as the server sent it, without that sign.
    server.Fail("/auth/login", "^Maintenance until 18:00");
    // The client takes the player for a guest who has logged in before, and logs in without
    // asking.
    QZ::SecurePrefs::SetInt("DeviceLoggedIn", 1);
    Start();
    EXPECT_EQ(WaitForDialog(), "Maintenance until 18:00");
    // Accepting repeats the guest's login, which is refused again. Declining, further down, is
    // what leads to the choice of another account.
    Press("accept");
    EXPECT_EQ(WaitForDialog(), "Maintenance until 18:00");
    EXPECT_THAT(menus, IsEmpty());
    Press("decline");
    RunFramesUntil([&] { return !menus.empty(); });
    EXPECT_THAT(menus, ElementsAre("AthenticatorSelect"));
    EXPECT_THAT(TakeErrors(), Each(HasSubstr("Maintenance")));
}

TEST_F(GameStatesTest, TakeTheEarlyMessagesOfALoginThatIsRepeated) {
    Start();
    // The hub is created in the Start state, so its existence must be checked before a manager is
    // asked for.
    RunFramesUntil([] { return Hub::Exists() && LoginManager::Instance().LoginState() == LoginState::Authenticated; });
    Hub::Instance().FatalError("The server is tired");
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("tired")));
    EXPECT_EQ(WaitForDialog(), "The server is tired");
    EXPECT_TRUE(IsBetweenSessions());
    Press("accept");
    // Checked before another frame runs: the new session has to count as begun at once, or
    // messages that arrive early in the login would be taken for those of the old one.
    EXPECT_FALSE(IsBetweenSessions());
    RunFramesUntil(IsPlaying);
}

TEST_F(GameStatesTest, TellWhyALoginFailsAlsoAfterALateErrorOfTheOneBefore) {
    server.Fail("/auth/login", "ID_NO_SUCH_TEXT");
    Start();
    ASSERT_THAT(WaitForDialog(), HasSubstr("try again"));
    server.Fail("/auth/accountData", "ID_LUMOX_ERROR_NAME_TAKEN");
    // Sends the request directly, in place of one left over from the failed login. Its error opens
    // the name menu while the dialog of the failed login is still up.
    LoginManager::Instance().Api().LoginData({}, {});
    RunFramesUntil([&] { return !menus.empty(); });
    EXPECT_THAT(menus, ElementsAre("New_UI_NameSelector"));
    RunFrames(10, 0.001f);

    Press("accept");
    // The late error must not use up the report of the next failure, which the player still has to
    // see.
    EXPECT_THAT(WaitForDialog(), HasSubstr("try again"));
    EXPECT_THAT(TakeErrors(), Contains(HasSubstr("Login Failed!: ")));
}

/// Something happens while the client is in a state.
class GameStatesTroubleTest : public GameStatesTest, public testing::WithParamInterface<eGameState> {};

TEST_P(GameStatesTroubleTest, SurviveAPause) {
    // Slower answers make the client stay in the state long enough for the pause to fall into it.
    server.Delay("", std::chrono::milliseconds(20));
    Start();
    RunFramesUntil([] { return IsIn(GetParam()); });
    // Frames of a millisecond lead a little way into the state without letting much game time
    // pass.
    RunFrames(3, 0.001f);
    World::Get().Pause(true);
    RunFrames(3, 0.001f);
    World::Get().Pause(false);
    RunFramesUntil(IsPlaying);
}

TEST_P(GameStatesTroubleTest, SurviveAServerThatRestarts) {
    Start();
    RunFramesUntil([] { return IsIn(GetParam()); });
    RunFrames(3, 0.001f);
    server.Stop();
    // 300 frames of 0.01 seconds are three seconds of game time, and the sleeps add at least 0.3
    // real seconds in which connections can fail.
    for (int i = 0; i < 300; ++i) {
        RunFrame(0.01f);
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    server.Start();
    // How many dialogs come depends on what was under way when the server stopped, so up to 20 of
    // them are accepted until the game runs.
    for (int i = 0; i < 20 && !IsPlaying(); ++i) {
        if (!WaitForDialog().empty()) Press("accept");
    }
    EXPECT_TRUE(IsPlaying());
    // Which of these errors appear depends on the state, so each one must be of a known kind, but
    // none is required.
    EXPECT_THAT(TakeErrors(), Each(AnyOf(HasSubstr("Failed to connect"), HasSubstr("http error"),
                                         HasSubstr("WebSocketError"), HasSubstr("Login Failed!: "))));
}

// The name of the state becomes part of the test's name, so a failure shows at which point of the
// start it happened.
INSTANTIATE_TEST_SUITE_P(All, GameStatesTroubleTest,
                         testing::Values(eGameState::Download, eGameState::Start, eGameState::Login,
                                         eGameState::LoadGame),
                         [](const auto& state) { return ToText(state.param); });

TEST_F(GameStatesTest, RemindThePlayerOfTheMinesUnlessSwitchedOff) {
    StartAndPlay();
    World::Get().Pause(true);
    // One of the two notifications reminds of the mines. The count of 1 further down also shows
    // that those of the first pause are gone, or there would be three.
    EXPECT_THAT(GetPhone().notifications.scheduled, SizeIs(2));
    World::Get().Pause(false);
    // Nothing here saves the setting. The pause has to write it to the file.
    UserData::Instance().ReceiveEarningNotification = false;
    World::Get().Pause(true);
    EXPECT_THAT(GetPhone().notifications.scheduled, SizeIs(1));
    EXPECT_THAT(ReadFile(GetFolders().persistent / "settings.json").value_or(""),
                HasSubstr("\"ReceiveEarningNotification\":0"))
        << "a phone may end the paused program";
}

TEST_F(GameStatesTest, RunThePartsOfTheGameInTheirOrder) {
    // Earlier tests have played the game too and left their steps in this list.
    gameSteps.clear();
    StartAndPlay();
    // Gives the running game frames in which the parts are updated.
    RunFrames(2);
    GameStateManager::Instance()->SetGameState<TestState<eGameState::Dungeon>>();
    // The parts are left in the reverse order: chat comes first and goes last. NoteStep merges the
    // updates of several frames into one entry.
    EXPECT_THAT(gameSteps, ElementsAre("load", "enter chat", "update npcs", "exit npcs", "exit chat"));
}

TEST_F(GameStatesTest, BringBundlesUpToDate) {
    StartAndPlay();
    // This text and the texture below show that the client can use what it has downloaded.
    EXPECT_EQ(QZ::Localizer::GetString("ID_PRACTICE_GREETING"), "Welcome to practice");
    EXPECT_EQ(GetSettings().GetText("InitedVersion"), "1.0.0.0");
    EXPECT_TRUE(VQ::AssetManager::GetAssetSync<Texture>("Star"));
}

TEST_F(GameStatesTest, AskBeforeADownloadThatCosts) {
    PretendNetwork(NetworkKind::Carrier);
    Start();
    EXPECT_THAT(WaitForDialog(), HasSubstr("mobile data"));
    Press("decline");
    EXPECT_THAT(WaitForDialog(), HasSubstr("mobile data"));
    // As long as the player hasn't agreed, not one bundle may have been requested.
    for (const auto& request : server.TakeRequests()) EXPECT_FALSE(request.path.ends_with(".cz"));
    server.SendStatus("/bundles/1.0.0/Android/languages.cz", 500);
    Press("accept");
    EXPECT_THAT(WaitForDialog(), HasSubstr("connection"));
    // The consent holds: after the failed download this leads into the game without another
    // question about mobile data.
    Press("accept");
    RunFramesUntil(IsPlaying);
}

TEST_F(GameStatesTest, SayWhatKeepsBundlesFromComing) {
    // Two different failures in a row: first the transfer breaks off, then the complete file can't
    // be put in its place. The player must be told which it is.
    server.CutOff("/bundles/1.0.0/Android/languages.cz");
    // Nothing can take the place of a folder that isn't empty.
    const std::filesystem::path obstacle = VQ::AssetUtils::GetFullBundlePath("Languages");
    WriteFile(obstacle / "file", "");
    Start();
    EXPECT_THAT(WaitForDialog(), HasSubstr("connection"));
    Press("accept");
    EXPECT_THAT(WaitForDialog(), HasSubstr("enough space"));
    std::filesystem::remove_all(obstacle);
    Press("accept");
    RunFramesUntil(IsPlaying);
}

TEST_F(GameStatesTest, FetchTheBundlesOfAnUpdateThatIsPublishedDuringTheDownload) {
    const auto bundles = GetFolders().cache / "served";
    WriteFile(bundles / "Old/Door.txt", "open");
    WriteFile(bundles / "Hall/Door.txt", "open");
    otherServer.emplace(practice::Server::Options{.key = QZ::RequireBuildConfig("apiKey"), .bundles = bundles});
    QZ::GetBuildConfig().Set("apiServer", otherServer->GetAddress());
    // The list of bundles still names this one, but the server no longer delivers it, as when an
    // update replaces the bundles halfway through.
    otherServer->SendStatus("/bundles/1.0.0/Android/old.cz", 404, 100);
    Start();
    EXPECT_THAT(WaitForDialog(), HasSubstr("connection"));
    // Now the server's folder lacks the bundle too. The next attempt must fetch the list anew,
    // because with the old one it would ask for old.cz again.
    std::filesystem::remove_all(bundles / "Old");
    Press("accept");
    RunFramesUntil(IsPlaying);
}

TEST_F(GameStatesTest, FetchADamagedBundleAnew) {
    const auto bundles = GetFolders().cache / "served";
    WriteFile(bundles / "Screens/UI_Login.template.json", R"({"@scaffold": false})");
    otherServer.emplace(practice::Server::Options{.key = QZ::RequireBuildConfig("apiKey"), .bundles = bundles});
    QZ::GetBuildConfig().Set("apiServer", otherServer->GetAddress());
    Start();
    // The download is over in this state, so the file is in place and can be damaged before the
    // login needs its screen.
    RunFramesUntil([] { return IsIn(eGameState::Start); });
    WriteFile(VQ::AssetUtils::GetFullBundlePath("Screens"), "damaged");
    // No dialog is answered here, so the client has to notice the damage and replace the file by
    // itself.
    RunFramesUntil(IsPlaying);
}

TEST_F(GameStatesTest, TakeOverTheBundlesOfANewVersionAndForgetTheOldData) {
    // A program that is delivered with bundles of its own.
    const auto packaged = GetFolders().cache / "packaged";
    // The new folder links to the usual packaged files and can take bundles besides, without a
    // change to the real folder.
    std::filesystem::create_directories(packaged);
    for (const auto& file : std::filesystem::directory_iterator(GetFolders().packaged))
        std::filesystem::create_symlink(file.path(), packaged / file.path().filename());
    GetFolders().packaged = packaged;
    WriteFile(GetFolders().cache / "bundles/Hall/Door.txt", "open");
    for (const auto& [name, bytes] : practice::PackBundles(GetFolders().cache / "bundles"))
        WriteFile(packaged / "AssetBundles/1.0.0/Android" / name, bytes);
    // Settings of an earlier installation: three that belong to the player or the device and must
    // stay, and "old", which must go. InitedVersion isn't among them, so the data don't count as
    // prepared for this version.
    GetSettings().SetText("udid", "me");
    GetSettings().SetText("DeviceAuthId", "signed");
    GetSettings().SetText("old", "data");
    GetSettings().SetInt("LatestCharacterId", 7);
    const auto oldCache = GetFolders().persistent / "Caches/Old";
    // A file that an earlier version has left in its cache, which must be removed as well.
    WriteFile(oldCache, "old");

    StartAndPlay();
    EXPECT_TRUE(std::filesystem::exists(VQ::AssetUtils::GetFullBundlePath("Hall")));
    EXPECT_FALSE(std::filesystem::exists(oldCache));
    EXPECT_FALSE(GetSettings().Has("old"));
    EXPECT_EQ(GetSettings().GetText("udid"), "me");
    EXPECT_TRUE(GetSettings().Has("DeviceAuthId")) << "or a guest would lose his account";
    EXPECT_EQ(GetSettings().GetInt("LatestCharacterId"), 7);
    EXPECT_EQ(GetSettings().GetText("InitedVersion"), "1.0.0.0");
}

}  // namespace
}  // namespace game
