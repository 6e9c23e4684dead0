#pragma once

namespace game {

/// Lifts the guide's input block for a screen that opens during a guide step, and restores it when the screen closes.
class MaskPause {
public:
    /// Does nothing while input isn't blocked.
    void Begin();
    void End();

private:
    bool hasLifted = false;
};

}  // namespace game
