#pragma once

#include "core/Names.h"
#include "engine/stage/cameras/Camera.h"
#include "engine/stage/cameras/RenderTexture.h"

/// Cameras that draw for shaders instead of the player.
namespace game {

/// Makes the camera on its object draw into the shaders' "_DepthTexture", and sets the shaders' near and far distance.
class GetCameraDepth : public Component {
    DESCRIBE(GetCameraDepth, Component)
public:
    std::string replaceShader;
    float depthScale = 1;
    float depthCameraNearMove = 0;

    /// A quarter of the screen's width and height. All depth cameras share it.
    static RenderTexture& DepthTexture();

    void ReplaceDepthShader(const std::string& shader);
    void ReplaceDepthScale(float scale);
    void ReplaceDepthCameraNearMove(float nearMove);

    void OnCreated() override;

private:
    Ref<Camera> depthCamera;
};

/// Adds a child to the camera on its object, which draws the depth of objects in the water.
class CameraByWater : public Component {
    DESCRIBE(CameraByWater, Component)
public:
    std::string shader;
    /// One bit for each layer that the child draws.
    uint32_t toWaterlayer = 0;

    void OnStarted() override;
};

/// Marks where artists bake a cubemap.
class CubemapProbe : public Component {
    DESCRIBE(CubemapProbe, Component)
public:
    int resolution = 256;
    bool desaturate = false;
    Ref<Texture> targetCubemap;
};

}  // namespace game
