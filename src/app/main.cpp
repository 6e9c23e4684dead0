#include "app/CreateGame.h"
#include "app/LaunchOptions.h"
#include "app/StandInPlayer.h"
#include "core/BuildConfig.h"
#include "core/bytes/Uri.h"
#include "core/runtime/Debug.h"
#include "engine/assets/Resources.h"
#include "engine/base/Global.h"
#include "engine/device/Folders.h"
#include "engine/device/NetworkKind.h"
#include "engine/frame/Clock.h"
#include "engine/graph/StateMachine.h"
#include "features/common/MainMenuState.h"
#include "scenes/SceneLogic.h"
#include "shell/events/EventManager.h"
#include "shell/events/GameStateEvents.h"
#include "ui/common/dialogs/MessageDialog.h"
#include "ui/framework/menus/GlobalMenuManager.h"
#include "ui/framework/stack/UIStack.h"

#include <cstdlib>
#include <iostream>

namespace game {
namespace {

void PrintStates() {
    EventManager::AddListener<GameStateChangedEvent>(
        [](const GameStateChangedEvent& event) { std::cout << "State: " << ToText(event.newState) << std::endl; });
}

bool OpenView(const std::string& name) {
    // The message box has no content by default.
    if (name == "MessageDialog") {
        MessageDialog::Show({.title = "Title", .content = "The message", .ok = "OK", .cancel = "Cancel"});
        return true;
    }
    if (!LoadAsset<SceneObject>(name)) {
        std::cerr << "There is no view " << name << std::endl;
        return false;
    }
    GlobalMenuManager::Instance()->Open(name);
    return true;
}

bool IsPlaying() {
    return GetGameFlow() && GetGameFlow()->GetActiveState();
}

/// The HUD opens after the loading screen has closed, and would cover a view that was opened before.
Task WaitForHud() {
    constexpr double kPatience = 10;
    const double end = GetClock().time + kPatience;
    const auto isLoading = [] {
        const UIStack* stack = UIStack::Instance();
        return !stack || stack->IsLoadingScreenUp() || SceneLogic::SceneState() != eSceneState::SceneLoop;
    };
    while (isLoading() && GetClock().time < end) co_await NextFrame();
    co_await Seconds(2);
}

/// Waits until the game runs, and then opens the view in the options.
Task FollowStart(LaunchOptions options) {
    constexpr double kPatience = 60;
    const double end = GetClock().time + kPatience;
    while (!IsPlaying() && (!options.isAlone || GetClock().time < end)) co_await NextFrame();
    if (!IsPlaying()) {
        std::cerr << "The game hasn't begun after " << kPatience << " seconds" << std::endl;
        co_return EndProgram(EXIT_FAILURE);
    }
    std::cout << "The game runs: " << GetGameFlow()->GetActiveStateName() << std::endl;
    // These pop-ups would cover the view, and nobody may be there to close them.
    if (options.isAlone || options.program.headless || !options.view.empty())
        GetMainMenuState().PopupActivity = GetMainMenuState().hasShownEvents = true;
    if (!options.view.empty()) {
        co_await WaitForHud();
        if (!OpenView(options.view)) co_return EndProgram(EXIT_FAILURE);
    }
    if (!options.isAlone) co_return;
    // Wait until the loading screen has faded out and other screens have opened.
    co_await Seconds(4);
    EndProgram(IsPlaying() ? EXIT_SUCCESS : EXIT_FAILURE);
}

int Run(const LaunchOptions& options) {
    AddAssetFolder(GetFolders().packaged);
    if (!options.server.empty()) QZ::GetBuildConfig().Set("apiServer", options.server);
    // A server on this machine is available without a network.
    const std::string host = QZ::Uri(QZ::RequireBuildConfig("apiServer")).Host();
    if (host == "127.0.0.1" || host == "localhost") PretendNetwork(NetworkKind::Local);
    PrintStates();
    CreateGame().IsFTE = true;
    if (options.program.headless) StandInForPlayer();
    StartTask(FollowStart(options));
    const int exitCode = RunProgram(options.program);
    ResetGlobals();
    return exitCode;
}

}  // namespace
}  // namespace game

int main(int argc, char** argv) {
    QZ::Debug::KeepLines();
    const auto options = game::ReadLaunchOptions(argc, argv);
    if (!options) return 2;
    const auto lowest = options->showsLog ? engine::LogLevel::Info : engine::LogLevel::Warning;
    engine::LogListeners().Add([lowest](engine::LogLevel level, std::string_view line) {
        if (level >= lowest) std::clog << line << std::endl;
    });
    return game::Run(*options);
}
