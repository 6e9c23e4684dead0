#include "app/CreateGame.h"
#include "app/StandInPlayer.h"
#include "app/testing/ReadScreen.h"
#include "app/testing/RestlessPlayer.h"
#include "app/testing/Troubles.h"
#include "content/texts/Localizer.h"
#include "core/BuildConfig.h"
#include "engine/base/Describe.h"
#include "engine/base/system/Faults.h"
#include "engine/base/text/Format.h"
#include "engine/graph/StateMachine.h"
#include "engine/testing/Environment.h"
#include "engine/testing/SceneTest.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/widgets/Panel.h"
#include "engine/ui/widgets/WidgetBounds.h"
#include "engine/window/Program.h"
#include "practice/Accounts.h"
#include "practice/GameServer.h"
#include "practice/realtime/Sessions.h"
#include "service/EndPoint.h"
#include "shell/events/GameStateEvents.h"
#include "ui/common/dialogs/UICustomDialogue.h"
#include "ui/framework/stack/InputBlockerManager.h"
#include "ui/framework/stack/StackableScreen.h"
#include "ui/framework/stack/UIStack.h"

#include <iostream>

namespace game {
namespace {

using QZ::Lumox::Hub;

/// The complete client, from start to end.
class Program : public SceneTest {
public:
    Program(const std::string& server, uint64_t seed) {
        GetRandom() = Random(seed);
        FaultListeners().Add([this](std::string_view where, std::string_view error) {
            const std::lock_guard guard(lock);
            faults.push_back(Format("{0}: {1}", where, error));
        });
        practice::DeliverProgram();
        QZ::GetBuildConfig().Set("apiServer", server);
        CreateGame();
    }

    using SceneTest::RunFramesUntil;
    using SceneTest::TakeErrors;
    /// Returns the uncaught exceptions since the last call.
    std::vector<std::string> TakeFaults() {
        const std::lock_guard guard(lock);
        return std::exchange(faults, {});
    }

private:
    void TestBody() override {}

    /// Exceptions can also come from other threads.
    std::mutex lock;
    std::vector<std::string> faults;
};

std::set<std::string> GetOpenViews() {
    std::set<std::string> views;
    for (const StackableScreen* screen : World::Get().GetAll<StackableScreen>()) {
        if (UIStack::Instance()->IsStacked(*screen) && screen->Visibility()) views.emplace(screen->GetClass().name);
    }
    return views;
}

/// Returns the state of the game and the open views.
std::string DescribePlace() {
    std::string place = GetGameState() ? std::string(ToText(*GetGameState())) : "no state";
    if (GetGameFlow()) place += ", " + std::string(GetGameFlow()->GetActiveStateName());
    for (const std::string& view : GetOpenViews()) place += ", " + view;
    return place;
}

std::string ListControls() {
    std::string list;
    for (const ReachableControl& control : FindReachableControls()) list += "\n        " + control.path;
    return list;
}

/// Closes the dialog that asks whether to quit the game. Opening it doesn't count as progress.
void StayInGame() {
    if (!UIStack::Instance()) return;
    UICustomDialogue& dialog = UIStack::Instance()->GetDialog();
    const auto& shown = dialog.Option();
    if (shown && shown->body == QZ::Localizer::GetString("ID_LUMOX_APP_EXIT_CONFIRM")) dialog.OnCancelButtonClick();
}

bool IsAsking() {
    return Hub::Exists() && Hub::Instance().ApiEndPoint().ServiceActive();
}
/// False if there is an error dialog in front of the loading screen, since that waits for the player.
bool IsLoading() {
    UIStack* stack = UIStack::Instance();
    return stack && stack->IsLoadingScreenUp() && !stack->GetDialog().Visibility();
}

/// Runs frames while the condition is true, up to this number of frames.
void RunWhile(bool (*condition)(), int frames) {
    for (; condition() && frames > 0; --frames) {
        RunFrame(0.02f);
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
}

/// Plays at random, sometimes with connection problems. For a long search, or to reproduce a failure:
///
///     RESTLESS_SEED=7 RESTLESS_STEPS=20000 build/dev/app_test --gtest_filter='RestlessPlayerTest.*'
class RestlessPlayerTest : public testing::Test {
protected:
    RestlessPlayerTest() {
        practice::ServeAccounts(server);
        StartProgram();
    }

    void Play() {
        constexpr int kBetweenRests = 200, kBetweenReports = 1000;
        const int64_t steps = ReadEnvironment("RESTLESS_STEPS", 70);
        while (step < steps) {
            if (IsProgramEnding()) RestartProgram();
            Note(troubles.Stir(requests));
            MakeMove();
            Look();
            ++step;
            if (step % kBetweenRests == 0 || step == steps) ExpectWayOn();
            if (step % kBetweenReports == 0) std::cout << step << " steps, " << views.size() << " views" << std::endl;
        }
    }

    void PrintCoverage() const {
        std::cout << "The player used " << player.CountUsedControls() << " controls.\n" << views.size() << " views:";
        for (const std::string& view : views) std::cout << " " << view;
        std::cout << "\n" << requests.size() << " kinds of requests:";
        for (const auto& [path, count] : requests) std::cout << " " << path;
        std::cout << "\nError lines:\n";
        for (const auto& [line, count] : errors) std::cout << count << " x " << line << "\n";
    }

    /// Waits, and returns everything that happens without the player: views that open or close, and periodic requests.
    std::set<std::string> Rest() {
        constexpr int kFrames = 150;
        StayInGame();
        std::set<std::string> known;
        for (int i = 0; i < kFrames; ++i) {
            RunFrame(0.2f);
            known.merge(Look());
        }
        RunWhile(IsAsking, 3000);
        known.merge(Look());
        return known;
    }

    /// Returns true as soon as a move leads to another view or a request. Other changes may only be animations.
    bool FindsWayOn(const std::set<std::string>& known) {
        constexpr int kAttempts = 60;
        for (int i = 0; i < kAttempts; ++i) {
            Note(player.Move());
            StayInGame();
            RunWhile(IsAsking, 200);
            RunFrames(10, 0.1f);
            if (!std::ranges::includes(known, Look())) return true;
        }
        return false;
    }

private:
    void StartProgram() { program.emplace(server.GetAddress(), seed + step); }

    void RestartProgram() {
        Note("the program starts anew");
        World::Get().Quit();
        Look();
        program.reset();
        StartProgram();
    }

    void MakeMove() {
        const bool isOutside = !GetGameFlow();
        if (isOutside && random.Range(0, 3) == 0) {
            Note("logs in");
            PressThroughLogin();
        } else {
            Note(player.Move());
        }
        const bool isHasty = random.Range(0, 3) == 0;
        if (isHasty) return;
        RunWhile(IsAsking, 60);
        RunWhile(IsLoading, 1000);
        RunFrames(random.Range(0, 6), 0.05f);
    }

    void Note(const std::string& event) {
        constexpr size_t kRemembered = 15;
        if (!event.empty()) events.push_back(Format("{0}: {1}", step, event));
        if (events.size() > kRemembered) events.pop_front();
    }

    /// Returns the player's current place and the paths of the requests since the last call.
    std::set<std::string> Look() {
        for (const std::string& fault : program->TakeFaults()) Fail("an exception wasn't caught: " + fault);
        for (const std::string& line : program->TakeErrors()) ++errors[WithoutNumbers(line)];
        std::set<std::string> sights{DescribePlace()};
        for (const std::string& path : server.TakePaths()) {
            ++requests[path];
            sights.insert(path);
        }
        if (UIStack::Instance()) views.merge(GetOpenViews());
        return sights;
    }

    /// Reports each kind of failure only once.
    void Fail(const std::string& failure) {
        if (!failures.insert(WithoutNumbers(failure)).second) return;
        std::string text = Format("seed {0}, step {1}: {2}", seed, step, failure);
        for (const std::string& event : events) text += "\n    " + event;
        ADD_FAILURE() << text;
    }

    static std::string WithoutNumbers(std::string line) {
        std::erase_if(line, [](unsigned char letter) { return std::isdigit(letter); });
        return line.substr(0, 200);
    }

    /// Ends all problems and waits. After that, the player must be able to get to another view or cause a request.
    void ExpectWayOn() {
        troubles.End();
        RunWhile(IsAsking, 3000);
        RunWhile(IsLoading, 3000);
        const std::set<std::string> known = Rest();

        const std::string place = DescribePlace() + ListControls(), texts = ReadScreen();
        const std::string blocked = InputBlockerManager::Instance().GetStatus();
        if (blocked != "None") Fail("input stays blocked by " + blocked + " in " + place);
        if (place.find("UILoadingSpinner") != place.npos) Fail("the spinner stays in " + place);
        if (FindsWayOn(known)) return;
        Fail("the player is stuck in " + place + "\n    and reads " + texts);
        RestartProgram();
    }

    const uint64_t seed = ReadEnvironment("RESTLESS_SEED", 2);
    int64_t step = 0;
    Random random{seed};
    RestlessPlayer player{seed};
    std::deque<std::string> events;
    std::set<std::string> failures;
    std::set<std::string> views;
    // The number of requests for each path, and of errors for each text.
    std::map<std::string, int> requests;
    std::map<std::string, int> errors;

    practice::Server server{{.key = QZ::RequireBuildConfig("apiKey")}};
    practice::Sessions sessions{server};
    Troubles troubles{server, seed};
    std::optional<Program> program;
};

/// A screen that covers all others, receives all touches and never closes. Its name changes every frame.
class Trap : public StackableScreen {
    DESCRIBE(Trap, StackableScreen)
public:
    void OnFrame() override { GetSceneObject().SetName(Format("Trap{0}", GetClock().frame)); }
    Task OnAddToStack() override { co_return; }
    Task OnRemoveFromStack() override { co_return; }
};
DESCRIBE_MEMBERS(Trap)

TEST_F(RestlessPlayerTest, TakesNoCounterForAWayOn) {
    Program::RunFramesUntil([] { return GetOpenViews().contains("OppLoginUILogic"); });
    SceneObject& screen = SceneObject::Create("Trap", &UIStack::Instance()->GetSceneObject());
    screen.Add<Panel>();
    screen.Add<Widget>().SetSize(9999, 9999);
    FitCollider(screen);
    screen.Add<Button>();
    UIStack::Open(screen.Add<Trap>());
    EXPECT_FALSE(FindsWayOn(Rest()));
}

TEST_F(RestlessPlayerTest, NeverMeetsAnExceptionOrADeadEnd) {
    Play();
    PrintCoverage();
}

}  // namespace
}  // namespace game
