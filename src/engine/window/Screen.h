#pragma once

#include <memory>

namespace engine {

class Painter;
class Texture;

/// Draws all panels with their widgets, the lowest first.
void DrawScreen(Painter& painter);

/// The screen as a picture of the input's size. It needs no window and no display.
std::unique_ptr<Texture> TakeScreenshot();

}  // namespace engine
