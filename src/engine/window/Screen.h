#pragma once

#include <memory>
#include <optional>

namespace engine {

class Gpu;
class Texture;

struct Resolution {
    int width = 0;
    int height = 0;
};
/// With a value, what the cameras see is drawn in so many pixels and stretched over the screen. Panels stay sharp.
std::optional<Resolution>& GetStageResolution();

/// Draws what the cameras see and, above that, all panels with their widgets, on what the Gpu is drawing on.
void DrawScreen(Gpu& gpu);

/// The screen as a picture of the input's size. It needs no window and no display, but throws if the machine has no
/// graphics driver.
std::unique_ptr<Texture> TakeScreenshot();

}  // namespace engine
