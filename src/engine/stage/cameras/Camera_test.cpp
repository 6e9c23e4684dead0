/*
 * Checks cameras against numbers worked out by hand: how points turn into pixels and back, which
 * camera counts as the main one, and how pictures pass through effects into a target. The last
 * tests try the textures themselves, how they are borrowed and how one is drawn into another. The
 * fixture sets the size of the screen, on which the expected pixels rest, and holds one camera
 * that tests can change.
 */
#include "engine/stage/cameras/Camera.h"

#include "engine/base/Describe.h"
#include "engine/device/ScreenSize.h"
#include "engine/stage/cameras/RenderTexture.h"
#include "engine/testing/SceneTest.h"

namespace engine {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class CameraTest : public SceneTest {
protected:
    // Twice as wide as high, so a camera without an aspect or a target of its own sees twice as
    // far sideways as up.
    CameraTest() { GetScreenSize() = {200, 100}; }

    static void ExpectNear(const Vec3& actual, const Vec3& expected) {
        EXPECT_NEAR(glm::distance(actual, expected), 0, 0.001f)
            << actual.x << " " << actual.y << " " << actual.z << " instead of " << expected.x << " " << expected.y
            << " " << expected.z;
    }

    Camera& camera = SceneObject::Create("camera").Add<Camera>();
};

// Each case sets up a camera, then goes from the world to the screen, back again, and along the
// ray through the same pixel. In "further away", the picture at a distance of 20 is 80 wide, so x
// = 20 is half way from the middle to the edge: 100 + 0.5 * 100 = 150.
TEST_F(CameraTest, TurnsPointsOfTheWorldIntoThoseOfThePictureAndBack) {
    struct Case {
        const char* name;
        void (*setUp)(Camera&);
        Vec3 world;
        /// In pixels, and the distance.
        Vec3 screen;
    };
    // A right angle from the lower to the upper edge: at a distance of 10, the picture is 20 high and 40 wide.
    const Case cases[] = {
        {"the middle", [](Camera&) {}, {0, 0, 10}, {100, 50, 10}},
        {"a corner", [](Camera&) {}, {20, 10, 10}, {200, 100, 10}},
        {"further away", [](Camera&) {}, {20, 10, 20}, {150, 75, 20}},
        {"near the far plane", [](Camera&) {}, {500, 0, 999}, {125.025f, 50, 999}},
        {"beside the picture", [](Camera&) {}, {-40, 0, 10}, {-100, 50, 10}},
        {"from elsewhere",
         [](Camera& camera) { camera.GetSceneObject().SetPosition({5, 5, -10}); },
         {25, 5, 0},
         {200, 50, 10}},
        {"to the right",
         [](Camera& camera) { camera.GetSceneObject().SetAngles({0, 90, 0}); },
         {10, 0, -20},
         {200, 50, 10}},
        {"down", [](Camera& camera) { camera.GetSceneObject().SetAngles({90, 0, 0}); }, {0, -10, 10}, {100, 100, 10}},
        {"a large object",
         [](Camera& camera) { camera.GetSceneObject().SetLocalScale(Vec3(3)); },
         {20, 10, 10},
         {200, 100, 10}},
        {"without perspective", [](Camera& camera) { camera.isOrthographic = true; }, {10, -5, 7}, {200, 0, 7}},
        {"a picture of its own",
         [](Camera& camera) { camera.target = &NewAsset<RenderTexture>("", 50, 50); },
         {10, 10, 10},
         {50, 50, 10}},
        {"a wider picture", [](Camera& camera) { camera.aspect = 4; }, {40, 10, 10}, {200, 100, 10}},
        {"another projection",
         [](Camera& camera) {
             // A new camera sees 5 up and down without perspective, so 10 to the right and 5 down
             // is the lower right corner.
             Camera& other = SceneObject::Create("other").Add<Camera>();
             other.isOrthographic = true;
             camera.projection = other.GetProjection();
         },
         {10, -5, 7},
         {200, 0, 7}},
        {"another place",
         [](Camera& camera) {
             // The point lies straight ahead of the other camera but 10 above this one, so the
             // middle of the picture shows that the matrix replaces the object's place.
             Camera& other = SceneObject::Create("other").Add<Camera>();
             other.GetSceneObject().SetPosition({0, 10, 0});
             camera.worldToCamera = other.GetWorldToCamera();
         },
         {0, 10, 10},
         {100, 50, 10}},
    };
    for (const Case& point : cases) {
        SCOPED_TRACE(point.name);
        Camera& camera = SceneObject::Create("camera").Add<Camera>();
        camera.fieldOfView = 90;
        point.setUp(camera);
        ExpectNear(camera.WorldToScreen(point.world), point.screen);
        ExpectNear(camera.ScreenToWorld(point.screen), point.world);

        const Ray ray = camera.GetScreenRay(point.screen);
        EXPECT_NEAR(glm::length(ray.direction), 1, 1e-5f);
        // The ray passes through the point if going along it by the projection of the way from its
        // origin leads there.
        ExpectNear(ray.GetPoint(glm::dot(point.world - ray.origin, ray.direction)), point.world);
        EXPECT_NEAR(camera.WorldToScreen(ray.origin).z, camera.nearPlane, 0.001f);
    }
}

TEST_F(CameraTest, PointsBehindItHaveANegativeDistance) {
    EXPECT_EQ(camera.WorldToViewport({1, 1, -5}).z, -5);
    EXPECT_EQ(camera.WorldToViewport({1, 1, 0}).z, 0);
}

TEST_F(CameraTest, TheMainCameraIsTheOneThatIsTaggedAndOn) {
    EXPECT_EQ(Camera::GetMain(), nullptr);
    camera.GetSceneObject().SetTag("MainCamera");
    EXPECT_EQ(Camera::GetMain(), &camera);
    camera.SetEnabled(false);
    EXPECT_EQ(Camera::GetMain(), nullptr);
    camera.SetEnabled(true);
    // No frame runs before the next check, so a destroyed camera must drop out at once.
    Destroy(&camera.GetSceneObject());
    EXPECT_EQ(Camera::GetMain(), nullptr) << "the next level's camera may be there already";
}

std::vector<std::string> images;

/// Hands the picture on, a little darker.
class Shade : public Component, public ImageEffect {
    DESCRIBE(Shade, Component)
public:
    void OnImage(RenderTexture& source, RenderTexture& destination) override {
        images.push_back(GetName() + " " + std::to_string(source.GetWidth()) + "x" +
                         std::to_string(source.GetHeight()) + " " + source.GetPixel(0, 0).ToHex());
        destination.Draw(source);
        destination.SetPixel(0, 0, source.GetPixel(0, 0) * Colour{0.5f, 0.5f, 0.5f, 1});
    }
};
DESCRIBE_MEMBERS(Shade)

TEST_F(CameraTest, EffectsGetEachPictureOneAfterTheOther) {
    images.clear();
    camera.background = Colour::white;
    camera.target = &NewAsset<RenderTexture>("view", 4, 2);
    RunFrame(0);
    EXPECT_EQ(camera.target->GetPixel(3, 1), Colour::white);

    camera.GetSceneObject().Add<Shade>();
    camera.GetSceneObject().Add<Shade>();
    RunFrame(0);
    // The second effect gets FF halved to 80, which shows that it works on what the first has
    // drawn. Taking the list with exchange empties it for the next step.
    EXPECT_THAT(std::exchange(images, {}), ElementsAre("camera 4x2 FFFFFFFF", "camera 4x2 808080FF"));
    EXPECT_EQ(camera.target->GetPixel(0, 0).ToHex(), "404040FF");

    camera.GetSceneObject().Get<Shade>()->SetEnabled(false);
    camera.target = nullptr;
    RunFrame(0);
    // One effect is left, and without a target its source has the size of the screen.
    EXPECT_THAT(std::exchange(images, {}), ElementsAre("camera 200x100 FFFFFFFF"));

    camera.SetEnabled(false);
    RunFrame(0);
    EXPECT_THAT(images, IsEmpty());
    camera.Render();
    EXPECT_THAT(images, ElementsAre("camera 200x100 FFFFFFFF"));
}

TEST_F(CameraTest, BorrowedPicturesAreUsedAgain) {
    RenderTexture& first = RenderTexture::Borrow(4, 2);
    RenderTexture& second = RenderTexture::Borrow(4, 2);
    EXPECT_NE(&first, &second);
    first.GiveBack();
    // The second return must not count, or two borrowers would get the same texture, which the
    // last check rules out.
    first.GiveBack();
    EXPECT_NE(&RenderTexture::Borrow(2, 4), &first);
    EXPECT_EQ(&RenderTexture::Borrow(4, 2), &first);
    EXPECT_NE(&RenderTexture::Borrow(4, 2), &first);
}

TEST_F(CameraTest, PicturesAreDrawnInTheSizeOfTheOther) {
    Texture picture(2, 1);
    picture.SetPixel(0, 0, Colour::red);
    picture.SetPixel(1, 0, Colour::blue);
    RenderTexture larger(8, 2), same(2, 1);
    larger.Draw(picture);
    same.Draw(picture);
    EXPECT_EQ(larger.GetPixel(0, 1), Colour::red);
    EXPECT_EQ(larger.GetPixel(7, 0), Colour::blue);
    EXPECT_THAT(same.GetPixels(), testing::ElementsAreArray(picture.GetPixels()));

    // As into an atlas, also over its edge.
    RenderTexture atlas(4, 4);
    atlas.Draw(picture, {1, 2, 2, 1});
    // Columns 3 and 4 are meant, but only 3 exists; it shows red, as the picture is cut off and
    // not squeezed.
    atlas.Draw(picture, {3, 0, 2, 1});
    const auto row = [&](int y) {
        std::string colours;
        for (int x = 0; x < 4; ++x) {
            const Colour colour = atlas.GetPixel(x, y);
            colours += colour == Colour::clear ? '.' : colour == Colour::red ? 'r' : 'b';
        }
        return colours;
    };
    // From the top row to the bottom one, as y counts upwards.
    EXPECT_THAT((std::vector{row(3), row(2), row(1), row(0)}), ElementsAre("....", ".rb.", "....", "...r"));
}

}  // namespace
}  // namespace engine
