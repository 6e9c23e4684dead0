#pragma once

#include <optional>
#include <string>

namespace engine {

/// How the program is started.
struct ProgramOptions {
    /// Runs without a window, so also without a display.
    bool headless = false;
    /// Ends after so many frames; 0 for when the window is closed.
    int frames = 0;
    /// A PNG file for the last picture.
    std::string screenshot;
};

/// Reads the command line. Nothing, and a hint for the person, when it makes no sense.
std::optional<ProgramOptions> ReadOptions(int argc, char** argv);

/// Runs frames in real time until the end; gives the program's exit code. It also ends when the person asks for that at
/// the terminal, with Ctrl-C.
int RunProgram(const ProgramOptions& options);

/// Lets it end after this frame.
void EndProgram(int exitCode = 0);
/// True from then on, until a reset.
bool IsProgramEnding();

/// How many frames a second may have; 60 at first.
void SetTargetFrameRate(int frames);

}  // namespace engine
