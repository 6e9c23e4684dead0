#pragma once

#include "render/post/BlurCapture.h"

namespace game {

/// The blurred background of screens that show the world behind them. Nothing uses it yet.
class GaussianBlurRT : public BlurCapture {
    DESCRIBE(GaussianBlurRT, BlurCapture)
public:
    static void Capture(const Callback& func);

    void OnCreated() override;
};

}  // namespace game
