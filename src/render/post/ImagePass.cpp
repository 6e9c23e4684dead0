/*
 * Reports each pass to the listeners before it copies the source into the destination, and makes
 * materials by shader name.
 */
#include "render/post/ImagePass.h"

#include "engine/base/Global.h"

namespace game {

static Global<Delegate<void(const ImagePass&)>> listeners;

void ImagePass::Run() const {
    (*listeners)(*this);
    destination.Draw(source);
}

Delegate<void(const ImagePass&)>& ImagePass::Listeners() {
    return *listeners;
}

Material& MakeMaterial(std::string shaderName) {
    auto& material = NewAsset<Material>(shaderName);
    // Moved only here, since the call above still needs the string.
    material.shaderName = std::move(shaderName);
    return material;
}

}  // namespace game
