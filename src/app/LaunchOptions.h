#pragma once

#include "engine/window/Program.h"

#include <optional>
#include <string>

namespace game {

/// The command-line options of the client.
struct LaunchOptions {
    engine::ProgramOptions program;
    /// The address of the game server; empty for the one in the build settings.
    std::string server;
    /// A view that opens when the game has started.
    std::string view;
    /// Writes the whole log to the terminal, not only warnings and errors.
    bool showsLog = false;
    /// Nobody uses the client, so it ends by itself as soon as the game runs or the start has failed.
    bool isAlone = false;
};

/// Reads the command line. If it is invalid, prints an error and returns nullopt. "--help" ends the program.
std::optional<LaunchOptions> ReadLaunchOptions(int argc, char** argv);

}  // namespace game
