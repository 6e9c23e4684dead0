/*
 * Builds small scenes of colliders and checks which of them casts and ball queries find, in what
 * order, how far away and with what normal. The fixture's helper makes an object with one collider
 * and hands the collider back, so a test sets its shape after it has been enabled and relies on
 * the next query to read it anew. Hits are mostly compared as lists of names, which checks order
 * and duplicates at once. The last test checks bounds without casting and stands outside the
 * fixture, so it resets the globals itself.
 */
#include "engine/stage/contacts/Cast.h"

#include "engine/stage/looks/Mesh.h"
#include "engine/testing/SceneTest.h"

namespace engine {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// How far a distance or a point may lie from the exact one in the cast tests. The bounds test is
// stricter and uses 1e-5.
constexpr float kNear = 0.002f;

// A global, so that layer 8 has its name before a test looks it up.
const LayerName stone(8, "Stone");

class CastTest : public SceneTest {
protected:
    // The order of the calls matters: each enabling gives a higher number, and the numbers decide
    // between hits at equal distance.
    template <class T>
    T& Add(const char* name, const Vec3& place, SceneObject* parent = nullptr) {
        auto& object = SceneObject::Create(name, parent);
        object.SetPosition(place);
        return object.Add<T>();
    }

    static std::vector<std::string> Names(const std::vector<CastHit>& hits) {
        std::vector<std::string> names;
        for (auto& hit : hits) names.push_back(hit.collider->GetName());
        return names;
    }
};

// All four stand at z = 10, 20 apart in x, so that a ray towards one can't meet its neighbour.
TEST_F(CastTest, MeetsEachShapeWhereItIs) {
    // Each is turned a quarter about z and twice as large as it says.
    const auto turn = [](Collider& collider) {
        // The quarter turn lays the object's y along the world's x. The box of {1, 3, 1} thus
        // becomes 6 wide, 2 high and 2 deep, and the ball's centre moves by 1 * 2 from x = 20 to x
        // = 18.
        collider.GetSceneObject().SetAngles({0, 0, 90});
        collider.GetSceneObject().SetLocalScale(Vec3(2));
    };
    auto& box = Add<BoxCollider>("box", {0, 0, 10});
    box.size = {1, 3, 1};
    auto& ball = Add<SphereCollider>("ball", {20, 0, 10});
    ball.centre = {0, 1, 0};
    auto& capsule = Add<CapsuleCollider>("capsule", {40, 0, 10});
    // Twice as large, it has the radius 1 and the height 6, so it lies from x = 37 to x = 43. The
    // ray from x = 50 therefore meets its round end after 7.
    capsule.height = 3;
    auto& wall = Add<MeshCollider>("wall", {60, 0, 10});
    wall.mesh = &NewAsset<Mesh>("wall");
    wall.mesh->vertices = {{-1, -2, 0}, {-1, 2, 0}, {1, 2, 0}, {1, -2, 0}};
    // Two triangles that share the diagonal from corner 1 to corner 3. Scaled and turned, the wall
    // reaches 4 to each side and 2 up and down, and the cases expect a hit from the front as well
    // as from behind.
    wall.mesh->SetTriangles({0, 1, 3, 1, 2, 3});
    for (Collider* collider : std::vector<Collider*>{&box, &ball, &capsule, &wall}) turn(*collider);

    struct Case {
        const char* name;
        Vec3 start;
        Vec3 direction;
        float distance;
    };
    // An empty name stands for a ray that must miss; its distance isn't looked at. Hits and misses
    // come in close pairs: the box ends at x = 3, so 2.9 meets it and 3.1 doesn't.
    const Case cases[] = {
        {"box", {2.9f, 0, 0}, worldForward, 9},   {"", {3.1f, 0, 0}, worldForward, 0},
        {"", {0, 1.1f, 0}, worldForward, 0},      {"box", {0, 0, 20}, -worldForward, 9},
        {"ball", {18, 0, 0}, worldForward, 9},    {"", {20, 0, 0}, worldForward, 0},
        {"capsule", {42, 0, 0}, worldForward, 9}, {"capsule", {50, 0, 10}, -worldRight, 7},
        {"", {40, 1.1f, 0}, worldForward, 0},     {"wall", {63.9f, 1.9f, 0}, worldForward, 10},
        {"wall", {60, 0, 20}, -worldForward, 10}, {"", {60, 2.1f, 0}, worldForward, 0},
        {"capsule", {40, 100, 10}, -worldUp, 99},
    };
    for (const Case& ray : cases) {
        SCOPED_TRACE(testing::Message() << ray.name << " from " << ray.start.x << " " << ray.start.y);
        const auto hit = Cast{.ray = {ray.start, ray.direction}}.FindFirst();
        // The first character of an empty name is 0, so this expects a hit just where a name is
        // given.
        ASSERT_EQ(hit.has_value(), *ray.name != 0);
        if (!hit) continue;
        EXPECT_EQ(hit->collider->GetName(), ray.name);
        EXPECT_NEAR(hit->distance, ray.distance, kNear);
        EXPECT_NEAR(glm::distance(hit->point, ray.start + ray.direction * ray.distance), 0, kNear);
        // The normal must face the ray. The allowed difference of 0.05 between unit vectors is an
        // angle of about 3 degrees.
        EXPECT_NEAR(glm::distance(hit->normal, -ray.direction), 0, 0.05f);
    }
}

TEST_F(CastTest, PassesCloselyByTurnedBoxes) {
    // Each ray misses its box by a third of a unit or more.
    const struct {
        // The ray goes from start through target, a point close to the box but outside it.
        Vec3 size, angles, start, target;
    } cases[] = {
        {{2, 4, 4}, {0, 150, 165}, {-15, -20, 25}, {1, 0, -4}},
        {{4, 2, 3}, {0, 45, 135}, {-23, -27, -6}, {2, -2, 0}},
        {{4, 3, 4}, {0, 30, 15}, {25, 39, -34}, {-4, -1, 0}},
    };
    for (auto& [size, angles, start, target] : cases) {
        auto& box = Add<BoxCollider>("box", {0, 0, 0});
        box.size = size;
        box.GetSceneObject().SetAngles(angles);
        const Vec3 direction = Normalize(target - start);
        EXPECT_FALSE((Cast{.ray = {start, direction}}.FindFirst()));
        // The same start aimed at the box's centre must hit, which proves that the box is there
        // and that the miss above means something.
        EXPECT_TRUE((Cast{.ray = {start, Normalize(-start)}}.FindFirst()));
        // At once, so that the next case doesn't meet this box as well.
        DestroyNow(&box.GetSceneObject());
    }
}

TEST_F(CastTest, MeetsWhatTheBallOrCapsuleTouches) {
    Add<BoxCollider>("box", {0, 0, 10});
    const Ray ray{{0, 2, 0}, worldForward};
    EXPECT_FALSE((Cast{.ray = ray}.FindFirst()));
    EXPECT_FALSE((Cast{.ray = ray, .radius = 1.4f}.FindFirst()));
    EXPECT_TRUE((Cast{.ray = ray, .radius = 1.6f}.FindFirst()));
    EXPECT_FALSE((Cast{.ray = ray, .radius = 0.4f, .length = {0, 5, 0}}.FindFirst()));

    // Extended downwards, the capsule spans the height of the box. Its front is 0.5 ahead of the
    // ray's start and the box's face is at z = 9.5, so it travels 9.
    const auto hit = Cast{.ray = ray, .radius = 0.5f, .length = {0, -5, 0}}.FindFirst();
    ASSERT_TRUE(hit);
    EXPECT_NEAR(hit->distance, 9, kNear);
    EXPECT_NEAR(hit->point.z, 9.5f, kNear);
}

TEST_F(CastTest, StartsInsideAColliderOrNot) {
    Add<BoxCollider>("room", {0, 0, 0}).size = Vec3(10);
    Add<SphereCollider>("ball", {0, 0, 0}).radius = 3;
    // The default height of 1 is less than twice the radius, so this capsule is just a ball of
    // radius 3.
    Add<CapsuleCollider>("capsule", {0, 0, 0}).radius = 3;
    Add<BoxCollider>("far", {0, 0, 10});
    EXPECT_THAT(Names(Cast{.ray = {}}.FindAll()), ElementsAre("far"));
    const auto hits = Cast{.ray = {}, .radius = 0.5f}.FindAll();
    EXPECT_THAT(Names(hits), ElementsAre("room", "ball", "capsule", "far"));
    // The list is sorted by distance, so a third hit at 0 means that the first two are at 0 too.
    EXPECT_EQ(hits[2].distance, 0);
    EXPECT_NEAR(hits[3].distance, 9, kNear);
}

TEST_F(CastTest, GivesHitsInTheSameOrderEveryTime) {
    // Four boxes in one place, enabled in an order that isn't alphabetical, so that sorting by
    // name would show.
    for (const char* name : {"d", "a", "c", "b"}) Add<BoxCollider>(name, {0, 0, 10});
    // Enabled last but nearest: distance counts before the order of enabling, and a trigger is
    // found like the others.
    Add<BoxCollider>("first", {0, 0, 5}).isTrigger = true;
    std::vector<CastHit> hits;
    // A ray and a ball must agree on the order. The second round reuses the filled list and must
    // not append to it.
    for (float radius : {0.0f, 0.3f}) {
        const Cast cast{.ray = {}, .distance = 50, .radius = radius};
        cast.FindAll(hits);
        EXPECT_THAT(Names(hits), ElementsAre("first", "d", "a", "c", "b"));
        EXPECT_EQ(cast.FindFirst()->collider->GetName(), "first");
    }
    auto* again = SceneObject::FindInScene("d")->Get<BoxCollider>();
    again->SetEnabled(false);
    EXPECT_THAT(Names(Cast{.ray = {}}.FindAll()), ElementsAre("first", "a", "c", "b"));
    // Enabling again gives a new, higher number, so "d" moves from the front of its equals to the
    // end.
    again->SetEnabled(true);
    EXPECT_THAT(Names(Cast{.ray = {}}.FindAll()), ElementsAre("first", "a", "c", "b", "d"));
}

TEST_F(CastTest, LooksOnlyWhereItIsTold) {
    auto& low = Add<BoxCollider>("low", {0, 0, 10});
    // Nearer than the other but enabled later, so the lists below show whether distance or
    // enabling decides.
    auto& high = Add<BoxCollider>("high", {0, 0, 5});
    high.GetSceneObject().SetLayer(FindLayer("Stone"));
    EXPECT_THAT(Names(Cast{.ray = {}, .layers = GetLayerMask({"Default"})}.FindAll()), ElementsAre("low"));
    EXPECT_THAT(Names(Cast{.ray = {}, .layers = GetLayerMask({"Stone", "Wood"})}.FindAll()), ElementsAre("high"));
    EXPECT_THAT(Names(Cast{.ray = {}, .only = &low}.FindAll()), ElementsAre("low"));
    // The near faces are at 4.5 and 9.5, so a cast of length 9 reaches the first only.
    EXPECT_THAT(Names(Cast{.ray = {}, .distance = 9}.FindAll()), ElementsAre("high"));
    EXPECT_THAT(Names(Cast::Between({0, 0, 7}, {0, 0, 11}).FindAll()), ElementsAre("low"));

    // The ball's centre is 2 away from both boxes, so 2.1 touches both and 1.9 neither. The
    // farther name comes first here because this list follows the enabling.
    EXPECT_THAT(FindColliders({0, 0, 7.5f}, 2.1f), ElementsAre(&low, &high));
    EXPECT_THAT(FindColliders({0, 0, 7.5f}, 2.1f, 1), ElementsAre(&low));
    EXPECT_THAT(FindColliders({0, 0, 7.5f}, 1.9f), IsEmpty());
    // A ball that lies wholly inside a box touches it too.
    EXPECT_THAT(FindColliders({0, 0, 5}, 0.1f), ElementsAre(&high));
}

TEST_F(CastTest, SeesWhatMovedOrChangedSince) {
    auto& parent = SceneObject::Create("parent");
    auto& box = Add<BoxCollider>("box", {0, 0, 10}, &parent);
    // One cast is used throughout: what changes between the calls is the scene alone.
    const Cast cast{.ray = {}};
    EXPECT_NEAR(cast.FindFirst()->distance, 9.5f, kNear);
    // Moving the parent must reach the child's collider: the box is now at z = 20 and its face at
    // 19.5.
    parent.SetPosition({0, 0, 10});
    EXPECT_NEAR(cast.FindFirst()->distance, 19.5f, kNear);
    box.size.z = 3;
    EXPECT_NEAR(cast.FindFirst()->distance, 18.5f, kNear);
    // The box now covers x from 4.5 to 5.5, beside the ray.
    box.centre.x = 5;
    EXPECT_FALSE(cast.FindFirst());
    box.centre.x = 0;
    box.SetEnabled(false);
    EXPECT_FALSE(cast.FindFirst());
    box.SetEnabled(true);
    Destroy(&box);
    // Destroy waits for the frame, so one without any length is run before the last look.
    RunFrame(0);
    EXPECT_FALSE(cast.FindFirst());
}

TEST_F(CastTest, PassesThroughWhatStandsOnTheScreen) {
    auto& screen = SceneObject::Create("screen");
    screen.Add<ScreenTree>();
    // Two levels below the ScreenTree, so the search has to climb past the direct parent.
    Add<BoxCollider>("button", {0, 0, 5}, &SceneObject::Create("panel", &screen));
    EXPECT_FALSE((Cast{.ray = {}}.FindFirst()));
}

TEST(Collider, KnowsTheBoxAroundIt) {
    ResetGlobals();
    auto& object = SceneObject::Create("object");
    object.SetPosition({10, 0, 0});
    object.SetAngles({0, 90, 0});
    object.SetLocalScale({2, 1, 1});
    auto& box = object.Add<BoxCollider>();
    box.centre = {0, 1, 0};
    auto& ball = object.Add<SphereCollider>();
    auto& capsule = object.Add<CapsuleCollider>();
    capsule.direction = Axis::X;
    capsule.height = 3;
    const auto expect = [](const Collider& collider, const Vec3& centre, const Vec3& size) {
        EXPECT_NEAR(glm::distance(collider.GetBounds().centre, centre), 0, 1e-5f);
        EXPECT_NEAR(glm::distance(collider.GetBounds().Size(), size), 0, 1e-5f);
    };
    // The quarter turn about y swaps x and z, so the doubled side points along z. The capsule gets
    // the height 3 * 2 = 6, but keeps the radius 0.5, since the scale along its own line doesn't
    // thicken it.
    expect(box, {10, 1, 0}, {1, 1, 2});
    expect(ball, {10, 0, 0}, Vec3(2));
    expect(capsule, {10, 0, 0}, {1, 1, 6});
    ResetGlobals();
}

}  // namespace
}  // namespace engine
