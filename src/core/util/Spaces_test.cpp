/*
 * Holds the conversions against those of a real scene object, and the screen's centre against a
 * size that the test sets.
 */
#include "core/util/Spaces.h"

#include "engine/testing/SceneTest.h"
#include "engine/ui/events/Input.h"

namespace QZ {
namespace {

using SpacesTest = SceneTest;

TEST_F(SpacesTest, TransformsPointsLikeAnObject) {
    SceneObject* object = &SceneObject::Create("a");
    object->SetLocalPosition({1, 2, 3});
    object->SetLocalRotation(LookRotation({1, 0, 0}));
    // A different scale on each axis, together with the turn, shows up a wrong order of scale and
    // rotation.
    object->SetLocalScale({2, 3, 4});
    const Vec3 local(5, 6, 7);
    const Vec3 world = object->ToWorld(local);
    EXPECT_TRUE(Approximately(
        Util::TransformPoint(Vec3(1, 0, 0), worldUp, object->GetPosition(), local, object->GetScale()), world));
    EXPECT_TRUE(Approximately(
        Util::InverseTransformPoint(object->GetRotation(), object->GetPosition(), world, object->GetScale()), local));
}

TEST_F(SpacesTest, KnowsTheMiddleOfTheScreen) {
    // The odd height shows that half pixels are kept: 901 * 0.5 = 450.5.
    GetInput().Resize(600, 901);
    EXPECT_EQ(Util::ScreenCenter(), Vec2(300, 450.5f));
}

}  // namespace
}  // namespace QZ
