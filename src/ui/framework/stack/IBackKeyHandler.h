#pragma once

namespace game {

/// For a screen that the back key doesn't take off the stack: a HUD with panels, a dialog that wants an answer, or a
/// component that isn't on the stack at all.
class IBackKeyHandler {
public:
    virtual ~IBackKeyHandler() = default;
    /// Closes the open panel or answers. If it returns false, the key asks whether to quit the game.
    virtual bool OnBackKey() = 0;
};

}  // namespace game
