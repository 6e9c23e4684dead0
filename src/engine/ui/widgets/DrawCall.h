#pragma once

#include "engine/base/maths/Rect.h"
#include "engine/ui/widgets/Geometry.h"

#include <optional>
#include <vector>

namespace engine {

class Material;
class Panel;
class Texture;
class Widget;

/// Successive widgets of a panel that are drawn together, since they share a texture and a material. Made anew for each
/// frame.
struct DrawCall {
    Panel* panel = nullptr;
    /// Null for widgets without a picture: a window may draw them as what they are.
    Texture* texture = nullptr;
    Material* material = nullptr;
    /// The picture is to be drawn without its colours.
    bool isGrey = false;
    int renderQueue = 0;
    /// Nothing is drawn outside of this part of the world.
    std::optional<Rect> clip;
    /// Positions are in world space.
    Geometry geometry;
    std::vector<Widget*> widgets;
};

/// All that the UI shows, the lowest first.
std::vector<DrawCall> GetDrawCalls();

/// The draw calls of a single panel.
std::vector<DrawCall> GetDrawCalls(const Panel& panel);

}  // namespace engine
