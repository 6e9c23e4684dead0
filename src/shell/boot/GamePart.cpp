#include "shell/boot/GamePart.h"

#include "engine/base/system/Log.h"

#include <map>

namespace game {

// The parts are constants of the program, so they outlive every reset of its state.
static std::multimap<eGamePart, GamePart::Steps>& Parts() {
    static auto* parts = new std::multimap<eGamePart, GamePart::Steps>;
    return *parts;
}

GamePart::GamePart(eGamePart part, Steps steps) {
    Parts().emplace(part, steps);
}

void GamePart::RunAll(Step Steps::* step) {
    for (const auto& [part, steps] : Parts()) {
        if (steps.*step) Guarded(NamesOf(part).NameOf(static_cast<int>(part)), steps.*step);
    }
}

}  // namespace game
