/*
 * Runs two camera components in a simulated scene, frame by frame, and checks the results they
 * leave behind. One test feeds finger input and reads the camera's position; the other reads the
 * child camera and the global shader values.
 */
#include "characters/cameras/AnimatedCamera.h"
#include "characters/cameras/DepthCameras.h"
#include "engine/stage/looks/Rendering.h"
#include "engine/testing/SceneTest.h"
#include "engine/ui/events/Input.h"

namespace game {
namespace {

using SceneCamerasTest = SceneTest;

TEST_F(SceneCamerasTest, AnAnimatedCameraFollowsADragAtALimitedSpeedAndCoastsToRest) {
    auto& camera = SceneObject::Create("camera").Add<AnimatedCamera>();
    camera.m_look_at = {&SceneObject::Create("start"), &SceneObject::Create("end")};
    camera.m_look_at[1]->SetLocalPosition({0, 0, 10});
    // The finger rests for one frame first, so the next frame sees a movement of 40 and not a new
    // touch.
    GetInput().PressFinger(0, {0, 100});
    RunFrame(1 / 30.f);
    GetInput().Move(0, {0, 140});
    RunFrame(1 / 30.f);
    EXPECT_NEAR(camera.GetSceneObject().GetPosition().z, 1.29, 0.01);

    GetInput().Release(0);
    // No finger is down any more, so the way from 1.29 to 1.92 is coasting alone.
    RunFrames(10, 1 / 30.f);
    EXPECT_NEAR(camera.GetSceneObject().GetPosition().z, 1.92, 0.01);
}

TEST_F(SceneCamerasTest, TheWaterCameraDrawsItsLayersIntoTheSharedDepthTexture) {
    SceneObject& eye = SceneObject::Create("eye");
    eye.Add<Camera>().farPlane = 80;
    eye.Add<CameraByWater>().toWaterlayer = 6;
    RunFrame(0.1f);
    const Camera& depth = *eye.FindPath("DepthCamera")->Get<Camera>();
    // The layer value is expected as the mask itself: 6 selects layers 1 and 2, not layer 6.
    EXPECT_EQ(depth.cullingMask, 6);
    EXPECT_EQ(depth.target->GetWidth(), GetScreenSize().width / 4);
    EXPECT_EQ(GetRendering().shaderValues.Get<Ref<Texture>>("_DepthTexture"), depth.target.Get());
    EXPECT_EQ(GetRendering().shaderValues.Get<float>("_DepthShaderCameraFar"), 80);
}

}  // namespace
}  // namespace game
