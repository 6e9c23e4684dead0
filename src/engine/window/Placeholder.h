#pragma once

namespace engine {

class Painter;
class Widget;

/// Draws a widget whose art is missing as what it is: a box with its name, a button, a bar filled to its value.
void DrawPlaceholder(Painter& painter, Widget& widget);

}  // namespace engine
