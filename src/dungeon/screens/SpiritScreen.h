#pragma once

#include "dungeon/screens/CorvaneDragDropInventory.h"
#include "shell/audio/AudioManager.h"

namespace game {

/// Base of the spirit screens. Their sound continues when one screen replaces another, and each only unmutes the sounds
/// that it has muted itself.
class SpiritScreen : public CorvaneDragDropInventory {
    DESCRIBE(SpiritScreen, CorvaneDragDropInventory)
public:
    Task OnAddToStack() override;
    Task OnRemoveFromStack() override;

private:
    eSoundFolders _foldersToUnduck{};
};

}  // namespace game
