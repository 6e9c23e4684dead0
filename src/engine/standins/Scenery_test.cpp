/*
 * Clones a template with solid ground and strewn trees, then checks the clone with a ray and by
 * the places of its children.
 */
#include "engine/standins/Scenery.h"

#include "engine/scene/Layers.h"
#include "engine/stage/contacts/Cast.h"
#include "engine/testing/SceneTest.h"

namespace engine {
namespace {

using SceneryTest = SceneTest;

TEST_F(SceneryTest, GroundCarriesAndStrewnPropsKeepOutOfTheClearing) {
    SceneObject& original = SceneObject::CreateTemplate("meadow");
    original.Add<Scenery>().items = {{.shape = PropShape::Ground, .size = {40, 1, 40}, .solid = "Default"},
                                     {.shape = PropShape::Tree, .count = 30, .area = {30, 30}, .clearing = {20, 10}}};
    const SceneObject& meadow = Clone(original);
    // The clone has to stand on its own, without the template it came from.
    delete &original;

    // Near a corner of the ground, which ends at 20, and beyond the trees' area, which ends at 15,
    // so that the ray meets the ground.
    const auto hit = Cast::Between({19, 5, -19}, {19, -5, -19}).FindFirst();
    ASSERT_TRUE(hit);
    EXPECT_NEAR(hit->point.y, 0, 0.01f);
    // One ground and 30 trees: the area leaves enough room around the clearing for each tree to
    // find a place.
    EXPECT_EQ(meadow.GetChildren().size(), 31u);
    for (const SceneObject* prop : meadow.GetChildren()) {
        const Vec3 place = glm::abs(prop->GetPosition());
        if (prop->GetName() == "Tree") EXPECT_TRUE(place.x <= 15 && place.z <= 15 && (place.x >= 10 || place.z >= 5));
    }
}

}  // namespace
}  // namespace engine
