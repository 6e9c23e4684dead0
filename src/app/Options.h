#pragma once

#include "engine/window/Program.h"

#include <optional>
#include <string>

namespace game {

/// How the client is started.
struct Options {
    engine::ProgramOptions program;
    /// The game server's address, in place of the build's.
    std::string server;
    /// A view that is opened as soon as the game runs.
    std::string view;
    /// All lines of the log on the terminal, and not only the warnings and errors.
    bool showsLog = false;
    /// Nobody sits before it: it ends by itself when it has come as far as it can.
    bool isAlone = false;
};

/// Reads the command line. Nothing, and a hint for the person, when it makes no sense. "--help" ends the program here.
std::optional<Options> ReadOptions(int argc, char** argv);

}  // namespace game
