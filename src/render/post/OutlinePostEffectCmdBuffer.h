#pragma once

#include "engine/stage/cameras/Camera.h"
#include "engine/stage/looks/Renderer.h"
#include "render/post/ImagePass.h"

namespace game {

/// Adds a glow around one object to the image of the camera beside it: the object's silhouette is blurred, and the
/// solid one cut out of that.
class OutlinePostEffectCmdBuffer : public Component, public ImageEffect {
    DESCRIBE(OutlinePostEffectCmdBuffer, Component)
public:
    /// One part of a mesh to draw into the silhouette.
    struct DrawCommand {
        Ref<Renderer> renderer;
        int subMesh = 0;
    };

    /// The names of the shader that blurs, cuts and adds, and of the one that draws the silhouette.
    std::string shader;
    std::string outlineShader;
    /// The step between the taps of the blur.
    float samplerScale = 1;
    /// How often the size of the textures is halved.
    int downSample = 1;
    /// Blur passes in addition to the first, in each direction.
    int iteration = 2;
    Colour outLineColor = Colour::green;
    float outLineStrength = 3;
    Ref<SceneObject> targetObject;

    /// Outlines the renderers that the target shows now; null takes the outline away.
    void RefreshTargetObject(SceneObject* target);
    void Clear();
    const std::vector<DrawCommand>& GetCommandBuffer() const { return commandBuffer; }

    void OnEnabled() override { RefreshTargetObject(targetObject.Get()); }
    void OnDisabled() override { Clear(); }
    void OnImage(RenderTexture& source, RenderTexture& destination) override;

private:
    RenderTexture& BorrowDownsampled(const Texture& image) const;

    std::vector<DrawCommand> commandBuffer;
    Ref<Material> outlineMaterial;
    Ref<Material> _Material;
};

}  // namespace game
