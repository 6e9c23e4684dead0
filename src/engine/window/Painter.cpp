#include "engine/window/Painter.h"

#include "engine/base/Log.h"

#include <SDL.h>
#include <array>
#include <string>

namespace engine {

namespace {

uint8_t ToByte(float channel) {
    return static_cast<uint8_t>(Clamp01(channel) * 255 + 0.5f);
}

SDL_Color ToSDL(const Colour& colour) {
    return {ToByte(colour.r), ToByte(colour.g), ToByte(colour.b), ToByte(colour.a)};
}

std::vector<Texture::Pixel> WithoutColours(std::span<const Texture::Pixel> pixels) {
    std::vector<Texture::Pixel> grey;
    grey.reserve(pixels.size());
    for (auto [r, g, b, a] : pixels) {
        const auto brightness = static_cast<uint8_t>(0.299f * r + 0.587f * g + 0.114f * b);
        grey.push_back({brightness, brightness, brightness, a});
    }
    return grey;
}

/// The corners of a quad's two triangles. SDL draws upright quads without a graphics card well only when they are cut
/// from the top left to the bottom right.
std::array<int, 6> CutInTwo(const SDL_Vertex* quad) {
    const SDL_FPoint a = quad[0].position;
    const SDL_FPoint c = quad[2].position;
    if ((a.x < c.x) == (a.y < c.y)) return {0, 1, 2, 2, 3, 0};
    return {0, 1, 3, 3, 1, 2};
}

}  // namespace

Painter::Painter(SDL_Renderer& renderer) : renderer(renderer) {
    SDL_RendererInfo info;
    needsWholePixels = SDL_GetRendererInfo(&renderer, &info) == 0 && (info.flags & SDL_RENDERER_SOFTWARE);
}

Painter::~Painter() {
    for (auto& [source, copy] : copies) SDL_DestroyTexture(copy.texture);
}

Vec2 Painter::GetSize() const {
    int width = 0;
    int height = 0;
    SDL_GetRendererOutputSize(&renderer, &width, &height);
    return {width, height};
}

void Painter::Clear(const Colour& colour) {
    const auto [r, g, b, a] = ToSDL(colour);
    SDL_SetRenderDrawColor(&renderer, r, g, b, a);
    SDL_RenderClear(&renderer);
    std::erase_if(copies, [](const auto& entry) {
        if (entry.first.first.Lives()) return false;
        SDL_DestroyTexture(entry.second.texture);
        return true;
    });
}

void Painter::SetClip(const std::optional<Rect>& rect) {
    if (!rect) {
        SDL_RenderSetClipRect(&renderer, nullptr);
        return;
    }
    const int left = int(std::floor(rect->x));
    const int top = int(std::floor(GetSize().y - rect->Max().y));
    const int right = int(std::ceil(rect->Max().x));
    const int bottom = int(std::ceil(GetSize().y - rect->y));
    const SDL_Rect clip{left, top, std::max(right - left, 0), std::max(bottom - top, 0)};
    SDL_RenderSetClipRect(&renderer, &clip);
}

void Painter::DrawQuads(std::span<const Vec2> corners, std::span<const Colour> colours, std::span<const Vec2> places,
                        const Texture* texture, bool isGrey) {
    SDL_Texture* copy = texture ? CopyOf(*texture, isGrey) : nullptr;
    if (texture && !copy) return;
    const float height = GetSize().y;
    std::vector<SDL_Vertex> vertices;
    vertices.reserve(corners.size());
    for (size_t i = 0; i < corners.size(); ++i) {
        // The copy's first row is the picture's lowest, so places need no turning.
        const Vec2 place = texture ? places[i] : Vec2(0);
        const Vec2 corner = needsWholePixels ? glm::round(corners[i]) : corners[i];
        vertices.push_back({{corner.x, height - corner.y}, ToSDL(colours[i]), {place.x, place.y}});
    }
    std::vector<int> indices;
    indices.reserve(corners.size() / 4 * 6);
    for (int first = 0; first < int(vertices.size()); first += 4) {
        for (int corner : CutInTwo(&vertices[first])) indices.push_back(first + corner);
    }
    SDL_SetRenderDrawBlendMode(&renderer, SDL_BLENDMODE_BLEND);
    SDL_RenderGeometry(&renderer, copy, vertices.data(), int(vertices.size()), indices.data(), int(indices.size()));
}

void Painter::FillRect(const Rect& rect, const Colour& colour) {
    const Vec2 low = rect.Min();
    const Vec2 high = rect.Max();
    DrawQuads({{low, {low.x, high.y}, high, {high.x, low.y}}}, {{colour, colour, colour, colour}});
}

SDL_Texture* Painter::CopyOf(const Texture& texture, bool isGrey) {
    Copy& copy = copies[{Life(&texture), isGrey}];
    if (copy.version == texture.GetVersion()) return copy.texture;
    copy.version = texture.GetVersion();

    int width = 0;
    int height = 0;
    if (copy.texture) SDL_QueryTexture(copy.texture, nullptr, nullptr, &width, &height);
    if (width != texture.GetWidth() || height != texture.GetHeight()) {
        SDL_DestroyTexture(copy.texture);
        copy.texture = SDL_CreateTexture(&renderer, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_STATIC,
                                         texture.GetWidth(), texture.GetHeight());
        if (!copy.texture) {
            LogError("Texture " + texture.GetName() + " can't be drawn: " + SDL_GetError());
            return nullptr;
        }
        SDL_SetTextureBlendMode(copy.texture, SDL_BLENDMODE_BLEND);
    }
    SDL_SetTextureScaleMode(copy.texture, texture.isSmooth ? SDL_ScaleModeLinear : SDL_ScaleModeNearest);
    const int row = texture.GetWidth() * int(sizeof(Texture::Pixel));
    if (isGrey) {
        SDL_UpdateTexture(copy.texture, nullptr, WithoutColours(texture.GetPixels()).data(), row);
    } else {
        SDL_UpdateTexture(copy.texture, nullptr, texture.GetPixels().data(), row);
    }
    return copy.texture;
}

}  // namespace engine
