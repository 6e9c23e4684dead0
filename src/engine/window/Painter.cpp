/*
 * Turns quads in pixels into one mesh for each call and hands it to the Gpu. FillRect goes through
 * DrawQuads too, without a texture.
 */
#include "engine/window/Painter.h"

#include "engine/draw/Gpu.h"

namespace engine {

void Painter::SetClip(const std::optional<Rect>& rect) {
    gpu.SetClip(rect);
}

void Painter::DrawQuads(std::span<const Vec2> corners, std::span<const Colour> colours, std::span<const Vec2> places,
                        const Texture* texture, bool isGrey) {
    auto quads = std::make_shared<MeshArrays>();
    quads->vertices.reserve(corners.size());
    for (const Vec2& corner : corners) quads->vertices.emplace_back(corner, 0);
    quads->colours.assign(colours.begin(), colours.end());
    quads->uvs.assign(places.begin(), places.end());
    std::vector<int>& triangles = quads->subMeshes.emplace_back();
    for (int first = 0; first < int(corners.size()); first += 4)
        triangles.insert(triangles.end(), {first, first + 1, first + 2, first + 2, first + 3, first});

    // Maps (0, 0) to (-1, -1) and size to (1, 1): on a width of 800, x = 600 becomes 600 * 2 / 800
    // - 1 = 0.5.
    const Mat4 pixelsToClip = ToMatrix({-1, -1, 0}, Quat(1, 0, 0, 0), Vec3(2.0f / size, 1));
    gpu.Draw({.ownArrays = quads, .surface = {.isGrey = isGrey, .texture = texture}}, pixelsToClip, false);
}

void Painter::FillRect(const Rect& rect, const Colour& colour) {
    const Vec2 low = rect.Min();
    const Vec2 high = rect.Max();
    DrawQuads({{low, {low.x, high.y}, high, {high.x, low.y}}}, {{colour, colour, colour, colour}});
}

}  // namespace engine
