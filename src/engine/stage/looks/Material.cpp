/*
 * Copies a material into a new asset.
 */
#include "engine/stage/looks/Material.h"

#include "engine/base/Describe.h"

namespace engine {

DESCRIBE_MEMBERS(Material, shaderName, renderQueue)

Material& Material::Copy(std::string name) const {
    auto& copy = NewAsset<Material>(std::move(name));
    // Assigns this base alone, so the copy keeps its new name; the fields of Material follow one
    // by one.
    static_cast<ShaderValues&>(copy) = *this;
    copy.shaderName = shaderName;
    copy.renderQueue = renderQueue;
    return copy;
}

}  // namespace engine
