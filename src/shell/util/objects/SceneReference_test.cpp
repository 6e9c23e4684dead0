/*
 * Checks that a reference outlives its object: after the scene is cleared, the stored path leads
 * to a new object at the same place.
 */
#include "shell/util/objects/SceneReference.h"

#include "engine/testing/SceneTest.h"

namespace game {
namespace {

class SceneReferenceTest : public SceneTest {};

TEST_F(SceneReferenceTest, FindsWhatTakesTheObjectsPlace) {
    const auto makeLamp = []() -> SceneObject& { return SceneObject::Create("Lamp", &SceneObject::Create("Hall")); };
    SceneReference reference;
    EXPECT_EQ(reference.Get(), nullptr);
    reference.Set(&makeLamp());
    EXPECT_EQ(reference.scenePath, "Hall/Lamp");
    World::Get().Clear();
    // The path is still "Hall/Lamp", but nothing is there. This miss mustn't stop the next Get
    // from finding the new lamp.
    EXPECT_EQ(reference.Get(), nullptr);
    const SceneObject& lamp = makeLamp();
    EXPECT_EQ(reference.Get(), &lamp);
}

}  // namespace
}  // namespace game
