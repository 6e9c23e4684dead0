#pragma once

#include "engine/base/maths/Colour.h"
#include "engine/base/maths/Maths.h"
#include "engine/base/maths/Rect.h"

#include <vector>

namespace engine {

/// The quads that a widget is drawn with. Each list has four entries for a quad. The corners go from the bottom left
/// one to the top left, the top right and the bottom right. Texture coordinates go from (0, 0) at the bottom left to
/// (1, 1).
struct Geometry {
    std::vector<Vec3> vertices;
    std::vector<Vec2> uvs;
    std::vector<Colour> colours;

    int Size() const { return int(vertices.size()); }
    void Clear();
    void AddQuad(const Rect& place, const Rect& uv, const Colour& colour);
};

}  // namespace engine
