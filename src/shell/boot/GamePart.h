#pragma once

#include "core/Names.h"
#include "engine/base/Enum.h"

namespace game {

/// The parts of the running game, in the order in which they enter, update and exit.
ENUM(eGamePart, Levels, MinerFilter, Npcs, Players, PlayerMoves, Campaign, MainLand, Screens, Audio, Chat)

/// What a higher folder does when the running game begins, in each of its frames, and when it ends. Each is a constant
/// of its source file:
///
///     static const GamePart npcs(eGamePart::Npcs, {.update = [] { … }, .exit = [] { … }});
///
/// An error in one step is logged, and the other steps still run.
class GamePart {
public:
    using Step = void (*)();
    struct Steps {
        /// Once the game's flow is loaded.
        Step enter = nullptr;
        Step update = nullptr;
        /// Also when the session has ended before `enter`.
        Step exit = nullptr;
    };

    GamePart(eGamePart part, Steps steps);

    static void RunAll(Step Steps::* step);
};

}  // namespace game
