/*
 * Turns the command line into LaunchOptions in two passes: it picks out the client's own options
 * and hands all others to the engine's reader. Afterwards it derives the settings that depend on
 * several options together.
 */
#include "app/LaunchOptions.h"

#include "engine/device/Folders.h"
#include "service/EndPoint.h"

#include <cstdlib>
#include <iostream>
#include <string_view>
#include <vector>

namespace game {

constexpr auto kHelp = R"(Plays the game.

  --server URL         against this server; ./run starts a practice server without it
  --view NAME          opens the view that the game knows by this name, as soon as it runs
  --headless           needs no display; accepts all dialogs, and ends when the game runs
  --log                writes all that happens to the terminal
  --frames N           ends after N frames
  --screenshot FILE    saves the last picture as a PNG file
  --help               shows this text

Ctrl-C and closing the window end the game. It keeps its settings.
)";

std::optional<LaunchOptions> ReadLaunchOptions(int argc, char** argv) {
    LaunchOptions options;
    // The engine's reader gets the program's name first, as in a normal argv.
    std::vector<char*> others{argv[0]};
    for (int i = 1; i < argc; ++i) {
        const std::string_view option = argv[i];
        const bool hasValue = i + 1 < argc;
        if (option == "--help") {
            std::cout << kHelp;
            std::exit(EXIT_SUCCESS);
        }
        // An option without its value, such as "--server" as the last word, falls through to the
        // others and is left to the engine's reader. If an option is repeated, the last value
        // counts.
        if (option == "--server" && hasValue) options.server = argv[++i];
        else if (option == "--view" && hasValue) options.view = argv[++i];
        else if (option == "--log") options.showsLog = true;
        else others.push_back(argv[i]);
    }
    if (!options.server.empty() && !QZ::Lumox::EndPoint::IsKnownScheme(options.server)) {
        std::cerr << "--server needs an address such as http://127.0.0.1:8080, not " << options.server << "\n";
        return std::nullopt;
    }
    const auto program = engine::ReadOptions(int(others.size()), others.data());
    if (!program) {
        std::cerr << "--help tells the rest.\n";
        return std::nullopt;
    }
    options.program = *program;
    if (!std::getenv("DISPLAY") && !std::getenv("WAYLAND_DISPLAY")) options.program.headless = true;
    // Has to follow the display check, which can still set headless. "--headless" alone gives true
    // and a picture in the cache folder; "--headless --frames 100" gives false, since the frame
    // limit already ends the program.
    options.isAlone = (options.program.headless || !options.program.screenshot.empty()) && options.program.frames == 0;
    if (options.isAlone && options.program.screenshot.empty())
        options.program.screenshot = engine::GetFolders().cache / "screenshot.png";
    return options;
}

}  // namespace game
