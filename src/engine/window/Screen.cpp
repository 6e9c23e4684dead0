#include "engine/window/Screen.h"

#include "engine/stage/Texture.h"
#include "engine/ui/DrawCall.h"
#include "engine/ui/Input.h"
#include "engine/ui/UIRoot.h"
#include "engine/ui/Widget.h"
#include "engine/window/Painter.h"
#include "engine/window/Placeholder.h"

#include <SDL.h>
#include <algorithm>
#include <stdexcept>

namespace engine {

namespace {

constexpr Colour kBackground{0.09f, 0.1f, 0.13f, 1};

std::vector<Vec2> ToPixels(const std::vector<Vec3>& world) {
    std::vector<Vec2> pixels;
    pixels.reserve(world.size());
    for (const Vec3& point : world) pixels.push_back(UIRoot::ToPixels(point));
    return pixels;
}

std::optional<Rect> ToPixels(const std::optional<Rect>& world) {
    if (!world) return {};
    const Vec2 low = UIRoot::ToPixels(Vec3(world->Min(), 0));
    const Vec2 high = UIRoot::ToPixels(Vec3(world->Max(), 0));
    return Rect{low.x, low.y, high.x - low.x, high.y - low.y};
}

}  // namespace

void DrawScreen(Painter& painter) {
    painter.SetClip({});
    painter.Clear(kBackground);
    for (const DrawCall& call : GetDrawCalls()) {
        painter.SetClip(ToPixels(call.clip));
        if (call.texture) {
            const Geometry& geometry = call.geometry;
            painter.DrawQuads(ToPixels(geometry.vertices), geometry.colours, geometry.uvs, call.texture, call.isGrey);
        } else {
            for (Widget* widget : call.widgets) DrawPlaceholder(painter, *widget);
        }
    }
    painter.SetClip({});
}

std::unique_ptr<Texture> TakeScreenshot() {
    const int width = GetInput().GetScreenWidth();
    const int height = GetInput().GetScreenHeight();
    const std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)> surface(
        SDL_CreateRGBSurfaceWithFormat(0, width, height, 32, SDL_PIXELFORMAT_RGBA32), SDL_FreeSurface);
    const std::unique_ptr<SDL_Renderer, decltype(&SDL_DestroyRenderer)> renderer(
        SDL_CreateSoftwareRenderer(surface.get()), SDL_DestroyRenderer);
    if (!renderer) throw std::runtime_error(std::string("The screen can't be drawn: ") + SDL_GetError());

    Painter painter(*renderer);
    DrawScreen(painter);
    SDL_RenderFlush(renderer.get());

    auto picture = std::make_unique<Texture>(width, height);
    const auto pixels = picture->EditPixels();
    for (int y = 0; y < height; ++y) {
        auto* row = static_cast<const char*>(surface->pixels) + y * surface->pitch;
        std::copy_n(reinterpret_cast<const Texture::Pixel*>(row), width, &pixels[(height - 1 - y) * width]);
    }
    return picture;
}

}  // namespace engine
