#pragma once

#include "dungeon/screens/CorvaneDragDropInventory.h"
#include "shell/audio/AudioManager.h"

namespace game {

/// Base of the spirit screens. Their sound goes on while one follows the other, and each gives back only the sounds
/// that it has silenced itself.
class SpiritScreen : public CorvaneDragDropInventory {
    DESCRIBE(SpiritScreen, CorvaneDragDropInventory)
public:
    Task OnAddToStack() override;
    Task OnRemoveFromStack() override;

private:
    eSoundFolders _foldersToUnduck{};
};

}  // namespace game
