/*
 * Checks MapCamera with an eye ten units up that looks straight down. One test covers where the
 * camera begins; the other sends tap, touch and flick events through EventManager and reads the
 * eye's position after a few frames.
 */
#include "scenes/maps/MapCamera.h"

#include "characters/props/MeshClick.h"
#include "engine/assets/Resources.h"
#include "engine/device/Folders.h"
#include "engine/stage/cameras/Camera.h"
#include "engine/stage/contacts/Collider.h"
#include "engine/testing/SceneTest.h"
#include "shell/events/EventManager.h"

namespace game {
namespace {

class MapCameraTest : public SceneTest {
protected:
    MapCameraTest() {
        AddAssetFolder(GetFolders().packaged);
        eye.SetPosition({0, 10, 0});
        eye.SetAngles({90, 0, 0});
    }

    SceneObject& eye = SceneObject::Create("eye");
    Camera& camera = eye.Add<Camera>();
};

TEST_F(MapCameraTest, BeginsOverItsBoundsWhateverLiesBeforeThem) {
    // The cloud lies between the eye and the bounds, so a camera that took the first collider
    // below it would fail here.
    SceneObject::Create("cloud").Add<BoxCollider>().centre = {0, 5, 0};
    auto& bounds = SceneObject::Create("bounds").Add<BoxCollider>();
    eye.Add<MapCamera>().m_camera_bounds = &bounds;
    RunFrame(0);
    const Vec3 start = eye.GetPosition();
    EXPECT_GT(glm::distance(start, Vec3(0, 10, 0)), 1);
    const Vec3 toBounds = Normalize(Vec3(0, 0.5f, 0) - start);
    // A dot product above 0.95 allows about 18 degrees between the view and the line to the
    // bounds.
    EXPECT_GT(glm::dot(toBounds, eye.GetRotation() * worldForward), 0.95f);
}

TEST_F(MapCameraTest, TheMapGoesOnAfterTheFingerUntilAFlickAndItsObjectsCanBeTapped) {
    eye.Add<MapCamera>();
    SceneObject& tower = SceneObject::Create("tower");
    tower.Add<BoxCollider>();
    int clicks = 0;
    tower.Add<MeshClick>().delegate.Add([&] { ++clicks; });
    RunFrame(0);

    EventManager::Raise(TapEvent(camera.WorldToScreen(tower.GetPosition())));
    EXPECT_EQ(clicks, 1);

    EventManager::Raise(TouchStartEvent(Vec3(100, 100, 0)));
    EventManager::Raise(TouchUpdateEvent(Vec3(120, 90, 0)));
    RunFrames(2, 1 / 60.f);
    // The touch moved by 20 in x and -10 in y; the eye goes the opposite way, in the same ratio of
    // 2 to 1.
    EXPECT_NEAR(eye.GetPosition().x, -0.533, 0.001);
    EXPECT_NEAR(eye.GetPosition().z, 0.267, 0.001);
    EventManager::Raise(FlickEvent(Vec3(120, 90, 0), Vec3(500, 0, 0)));
    RunFrames(2, 1 / 60.f);
    EXPECT_NEAR(eye.GetPosition().x, -0.533, 0.001);
}

}  // namespace
}  // namespace game
