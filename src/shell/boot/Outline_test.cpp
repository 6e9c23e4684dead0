/*
 * Checks outlines and hidden silhouettes by the materials on the renderers. Each test builds small
 * objects with MakePart, sets a target and compares material names through GetMaterials. The tests
 * use the packaged assets, so they also depend on the colours and width stored there.
 */
#include "shell/boot/Outline.h"

#include "engine/assets/Resources.h"
#include "engine/device/Folders.h"
#include "engine/scene/Layers.h"
#include "engine/stage/looks/Material.h"
#include "engine/stage/looks/Renderer.h"
#include "engine/testing/SceneTest.h"

namespace game {
namespace {

using testing::ElementsAre;

class OutlineTest : public SceneTest {
protected:
    OutlineTest() { AddAssetFolder(GetFolders().packaged); }

    static SceneObject& MakePart(const char* name, SceneObject* parent, const char* layer = "Default") {
        SceneObject& part = SceneObject::Create(name, parent);
        part.SetLayer(FindLayer(layer));
        part.Add<SkinnedMeshRenderer>().sharedMaterials = {&NewAsset<Material>("Skin")};
        return part;
    }
    static std::vector<std::string> GetMaterials(const SceneObject& object) {
        std::vector<std::string> names;
        for (const auto& material : object.Get<Renderer>()->sharedMaterials) names.push_back(material->GetName());
        return names;
    }
};

// A second call for the same object must not add a second line, and the part on the TransparentFX
// layer must get none.
TEST_F(OutlineTest, OneObjectHasALineAroundIt) {
    SceneObject& hero = MakePart("hero", nullptr);
    SceneObject& glow = MakePart("glow", &hero, "TransparentFX");
    SceneObject& tower = MakePart("tower", nullptr);
    SetOutlineTarget(&hero, eOutlineColor::Friendly);
    SetOutlineTarget(&hero, eOutlineColor::Building);
    EXPECT_THAT(GetMaterials(hero), ElementsAre("Skin", "Outline"));
    EXPECT_THAT(GetMaterials(glow), ElementsAre("Skin"));
    const Ref<Material> line = hero.Get<Renderer>()->sharedMaterials[1];
    // Read after Building was set. The check of Friendly further down expects this same colour, so
    // the packaged style must give both kinds one colour.
    const auto friendly = line->Get<Colour>("_OutlineColor");
    EXPECT_GT(line->Get<float>("_Outline"), 0);

    // A renderer without materials must end up with the line alone. Comparing with the material
    // itself shows that it moves from object to object.
    tower.Get<Renderer>()->sharedMaterials.clear();
    SetOutlineTarget(&tower, eOutlineColor::EnemyInRange);
    EXPECT_THAT(GetMaterials(hero), ElementsAre("Skin"));
    EXPECT_THAT(tower.Get<Renderer>()->sharedMaterials, ElementsAre(line));
    EXPECT_NE(line->Get<Colour>("_OutlineColor"), friendly);
    SetOutlineColor(eOutlineColor::Friendly);
    EXPECT_EQ(line->Get<Colour>("_OutlineColor"), friendly);

    // The outlined object is gone when the next target is set, so SetOutlineTarget must cope with
    // a destroyed predecessor.
    DestroyNow(&tower);
    SetOutlineTarget(&hero, eOutlineColor::Friendly);
    SetOutlineTarget(nullptr, eOutlineColor::Friendly);
    EXPECT_THAT(GetMaterials(hero), ElementsAre("Skin"));
}

TEST_F(OutlineTest, ACharactersShapeIsThereOnce) {
    SceneObject& hero = SceneObject::Create("hero");
    MakePart("body", &hero).SetPosition({1, 2, 3});
    MakePart("glow", &hero, "TransparentFX");
    SetHideColorTarget(&hero);
    SetHideColorTarget(&hero);
    // Body, glow and one shape make 3. A fourth child would mean that the second call added
    // another shape or that glow got one.
    ASSERT_EQ(hero.GetChildren().size(), 3);
    const SceneObject& shape = *hero.GetChildren()[2];
    EXPECT_THAT(GetMaterials(shape), ElementsAre("HideColor"));
    EXPECT_EQ(shape.GetPosition(), Vec3(1, 2, 3));
    SetHideColorTarget(nullptr);
}

}  // namespace
}  // namespace game
