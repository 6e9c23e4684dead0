/*
 * Reads the command line and drives the program's frames in real time, with or without a window.
 * RunProgram opens the window unless it is headless, loops until the window is closed, the frame
 * count is reached or an end is asked for, and then saves the picture and tears down. The loop
 * doesn't draw: RunFrame reaches the window through the part registered for the Draw phase.
 * Window, pace and exit code are shared between these functions as globals.
 */
#include "engine/window/Program.h"

#include "engine/base/Global.h"
#include "engine/base/system/Files.h"
#include "engine/base/system/Log.h"
#include "engine/base/text/Numbers.h"
#include "engine/frame/Clock.h"
#include "engine/frame/Frame.h"
#include "engine/scene/World.h"
#include "engine/stage/looks/Texture.h"
#include "engine/window/Screen.h"
#include "engine/window/Window.h"

#include <SDL.h>
#include <algorithm>
#include <atomic>
#include <chrono>
#include <csignal>
#include <iostream>
#include <thread>

namespace engine {

namespace {

struct Pace {
    double frameSeconds = 1 / 60.0;
};
Global<Pace> pace;
/// Set by EndProgram.
Global<std::optional<int>> exitCode;

/// No Global, since a signal may come at any moment and its handler may touch nothing else.
std::atomic<bool> isInterrupted = false;

/// A second signal ends a program that hangs.
void EndOnSignals() {
    struct sigaction action = {};
    action.sa_handler = [](int) { isInterrupted = true; };
    // SA_RESETHAND puts the default action back as soon as the handler has run, which is what lets
    // the second signal kill the process.
    action.sa_flags = SA_RESETHAND;
    for (const int signal : {SIGINT, SIGTERM}) sigaction(signal, &action, nullptr);
}

Global<std::unique_ptr<Window>> window;

// In a headless run the window stays empty, and this part then does nothing.
const FramePart drawing(Phase::Draw, "Window", [] {
    if (window.Exists()) (*window)->Draw();
});

// An exception, as from a machine without a graphics driver, and a refused write both end in the
// last message and false; the exception's own text is logged before it.
bool SaveScreenshot(const std::string& file) {
    try {
        if (WriteFile(file, TakeScreenshot()->EncodePng())) return true;
    } catch (const std::exception& error) {
        LogError(error.what());
    }
    LogError("The screenshot can't be written to " + file);
    return false;
}

void RunInRealTime(int count) {
    // After a long frame, as when a scene was loaded, animations go on where they were, and nobody misses their start.
    constexpr float kLongestFrame = 0.33f;
    const Clock& clock = GetClock();
    for (double last = clock.RealTime(); !IsProgramEnding() && (count == 0 || clock.frame < count);) {
        if (window.Exists() && !(*window)->TakeEvents()) return;
        const double now = clock.RealTime();
        // A frame that took 2 s is passed on as 0.33 s.
        RunFrame(std::min(float(now - last), kLongestFrame));
        last = now;
        // With 1/60 s a frame and 5 ms of work, about 11.7 ms are left to sleep. A frame that took
        // too long leaves a negative rest, and the next one starts at once.
        const double rest = now + pace->frameSeconds - clock.RealTime();
        if (rest > 0) std::this_thread::sleep_for(std::chrono::duration<double>(rest));
    }
}

}  // namespace

std::optional<ProgramOptions> ReadOptions(int argc, char** argv) {
    ProgramOptions options;
    for (int i = 1; i < argc; ++i) {
        const std::string_view option = argv[i];
        const bool hasValue = i + 1 < argc;
        if (option == "--headless") {
            options.headless = true;
        } else if (option == "--frames" && hasValue) {
            options.frames = ParseInt32(argv[++i]).value_or(-1);
        } else if (option == "--screenshot" && hasValue) {
            options.screenshot = argv[++i];
        } else {
            // A negative count marks a command line that makes no sense; a number that can't be
            // parsed ends up as -1 too.
            options.frames = -1;
        }
    }
    if (options.frames >= 0) return options;
    std::cerr << "Usage: " << argv[0] << " [--headless] [--frames N] [--screenshot FILE.png]\n";
    return {};
}

void EndProgram(int code) {
    *exitCode = code;
}

bool IsProgramEnding() {
    return isInterrupted || *exitCode;
}

void SetTargetFrameRate(int frames) {
    // The count is a divisor, so it must be above 0: 30 gives 0.033 s a frame.
    pace->frameSeconds = 1.0 / frames;
}

int RunProgram(const ProgramOptions& options) {
    GetClock().FollowSystemTime();
    EndOnSignals();
    try {
        if (!options.headless) *window = std::make_unique<Window>("Client");
    } catch (const std::exception& error) {
        LogError(error.what());
        // Who has started the game from a menu sees no terminal. A script would wait for ever.
        const bool isScript = options.frames > 0 || !options.screenshot.empty();
        if (!isScript) SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_ERROR, "Client", error.what(), nullptr);
        return 1;
    }
    RunInRealTime(options.frames);
    // The picture has to be taken before the world quits, while the scene still holds what the
    // last frame showed.
    const bool isSaved = options.screenshot.empty() || SaveScreenshot(options.screenshot);
    World::Get().Quit();
    window.Reset();
    // A picture that was asked for and not saved gives 1, whatever code EndProgram was given.
    return isSaved ? exitCode->value_or(0) : 1;
}

}  // namespace engine
