#pragma once

#include "render/post/BlurCapture.h"

namespace game {

/// Blurs the picture of a battle's camera, as the background for the dialogues of the first story.
class CombatCameraBlur : public BlurCapture {
    DESCRIBE(CombatCameraBlur, BlurCapture)
public:
    static void Capture(const Callback& func);

    void OnCreated() override;
};

}  // namespace game
