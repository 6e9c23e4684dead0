#pragma once

#include "render/post/BlurCapture.h"

namespace game {

/// Stands beside the camera of a battle. The dialogues of the first story have the blurred battle behind them.
class CombatCameraBlur : public BlurCapture {
    DESCRIBE(CombatCameraBlur, BlurCapture)
public:
    static void Capture(const Callback& func);

    void OnCreated() override;
};

}  // namespace game
