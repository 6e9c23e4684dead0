#pragma once

namespace game {

/// For a screen that the back key can't close, such as a HUD, but that has panels which it can.
class IBackKeyHandler {
public:
    virtual ~IBackKeyHandler() = default;
    /// Closes the open panel. If it returns false, the key asks whether to quit the game.
    virtual bool OnBackKey() = 0;
};

}  // namespace game
