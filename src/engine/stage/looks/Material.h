#pragma once

#include "engine/assets/DataAsset.h"
#include "engine/stage/looks/ShaderValues.h"

#include <string>

namespace engine {

/// How a surface is drawn: by which shader, and what that reads. Shaders are known by their names alone.
class Material : public DataAsset, public ShaderValues {
    DESCRIBE(Material, DataAsset)
public:
    std::string shaderName;
    /// Surfaces with a higher one are drawn later.
    int renderQueue = 3000;

    /// The picture and the colour that most shaders have.
    Texture* GetMainTexture() const { return Get<Ref<Texture>>("_MainTex").Get(); }
    void SetMainTexture(Texture* texture) { Set("_MainTex", texture); }
    Colour GetColour() const { return Get("_Color", Colour::white); }
    void SetColour(const Colour& colour) { Set("_Color", colour); }

    /// A new material like this one.
    Material& Copy(std::string name) const;
};

}  // namespace engine
