#pragma once

namespace engine {

/// The size of the picture that the player sees, in pixels. The window sets it; without one it is that of a phone.
struct ScreenSize {
    int width = 720;
    int height = 1280;
    float dotsPerInch = 294;
};

ScreenSize& GetScreenSize();

}  // namespace engine
