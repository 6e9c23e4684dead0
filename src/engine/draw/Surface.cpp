#include "engine/draw/Surface.h"

#include "engine/stage/looks/Material.h"

namespace engine {

namespace {

struct ShaderKind {
    /// A part of the shader's name.
    std::string_view word;
    Blending blending;
    bool isLit = false;
    bool isGrey = false;
};

/// The first match counts; other shaders are opaque and lit.
constexpr ShaderKind kShaderKinds[] = {
    {"Stone", Blending::Opaque, true, true},
    {"Character", Blending::Opaque, true},
    // Their meshes mean nothing without the shader's own program.
    {"HideColor", Blending::Hidden},
    // Drawn around the mesh, not on its parts.
    {"Outline", Blending::Hidden},
    {"Warp", Blending::Hidden},
    {"Additive", Blending::Additive},
    {"LensFlare", Blending::Additive},
    {"LM_Alpha", Blending::Alpha, true},
    {"Transparent", Blending::Alpha},
    {"Alpha", Blending::Alpha},
    {"Particle", Blending::Alpha},
    {"Shadow", Blending::Alpha},
    {"Trail", Blending::Alpha},
    {"Unlit", Blending::Opaque},
};

ShaderKind KindOf(std::string_view shaderName) {
    for (const ShaderKind& kind : kShaderKinds) {
        if (shaderName.find(kind.word) != std::string_view::npos) return kind;
    }
    return {"", Blending::Opaque, true};
}

}  // namespace

Surface Surface::Of(const Material& material) {
    const ShaderKind kind = KindOf(material.shaderName);
    const float brightness = material.Get("_ColorScale", 1.0f);
    Surface surface{
        .blending = kind.blending,
        .isLit = kind.isLit,
        .isGrey = kind.isGrey,
        .texture = material.GetMainTexture(),
        .colour = material.GetColour() * Colour{brightness, brightness, brightness, material.Get("_Alpha", 1.0f)}};
    // A buff's tint, whose opacity is its strength.
    const Colour tint = material.Get("_FinalColor", Colour::clear);
    surface.colour = surface.colour * Lerp(Colour::white, Colour{tint.r, tint.g, tint.b, 1}, tint.a);
    if (material.shaderName == "Sculpted") {
        surface.tints = {material.Get("_Tint1", Colour::clear), material.Get("_Tint2", Colour::clear),
                         material.Get("_Tint3", Colour::clear), material.Get("_Tint4", Colour::clear)};
    }
    return surface;
}

}  // namespace engine
