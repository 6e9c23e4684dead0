#include "engine/assets/Scaffold.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/Tween.h"

namespace engine {

// Anchors are set by whoever places a widget, and tweens are started by code: neither needs parts or buttons.
static const ScaffoldRule rectangles([](Rectangle&, std::string_view) {});
static const ScaffoldRule tweens([](Tween&, std::string_view) {});

}  // namespace engine
