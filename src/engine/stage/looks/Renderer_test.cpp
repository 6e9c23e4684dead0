/*
 * Checks that renderers copy shared materials only on demand, that their boxes follow the object,
 * and that meshes are combined with the right corners and bones. All meshes come from one small
 * triangle with two bones.
 */
#include "engine/stage/looks/Renderer.h"

#include "engine/stage/looks/Material.h"
#include "engine/stage/looks/Mesh.h"
#include "engine/testing/SceneTest.h"

namespace engine {
namespace {

using testing::ElementsAre;

class RendererTest : public SceneTest {
protected:
    /// From the origin to (2, 1).
    static Mesh& MakeTriangle() {
        auto& mesh = NewAsset<Mesh>("triangle");
        mesh.vertices = {{0, 0, 0}, {0, 1, 0}, {2, 0, 0}};
        mesh.SetTriangles({0, 1, 2});
        // The second vertex follows bone 1, the others bone 0, so that a wrong shift of bones
        // shows in the combined mesh.
        mesh.boneWeights = {{{0}, {1}}, {{1}, {1}}, {{0}, {1}}};
        mesh.bindPoses = {Mat4(1), Mat4(1)};
        return mesh;
    }
};

TEST_F(RendererTest, AMaterialIsSharedUntilARendererWantsItsOwn) {
    auto& skin = NewAsset<Material>("Skin");
    skin.shaderName = "Toon";
    skin.Set("_Tint1", Colour::red);
    auto& first = SceneObject::Create("first").Add<MeshRenderer>();
    auto& second = SceneObject::Create("second").Add<MeshRenderer>();
    // The empty second place must still be there, and empty, after the copying.
    first.sharedMaterials = second.sharedMaterials = {&skin, nullptr};

    const Ref<Material> own = first.GetMaterial();
    own->Set("_Tint1", Colour::blue);
    EXPECT_EQ(own->GetName(), "Skin (Instance)");
    EXPECT_EQ(own->shaderName, "Toon");
    EXPECT_THAT(first.GetMaterials(), ElementsAre(own.Get(), nullptr));
    EXPECT_EQ(second.sharedMaterials[0], &skin);
    EXPECT_EQ(skin.Get<Colour>("_Tint1"), Colour::red);

    // The copy goes with its renderer, while the shared material that the other one uses stays.
    // The frame after it lets the destruction take effect.
    DestroyNow(&first.GetSceneObject());
    RunFrame(0);
    EXPECT_FALSE(own);
    EXPECT_TRUE(second.sharedMaterials[0]);
}

TEST_F(RendererTest, KnowsTheBoxAroundIt) {
    auto& object = SceneObject::Create("object");
    auto& renderer = object.Add<SkinnedMeshRenderer>();
    object.SetPosition({0, 5, 0});
    // Without a mesh there is only the object's place.
    EXPECT_EQ(renderer.GetBounds(), (Bounds{{0, 5, 0}, Vec3(0)}));
    renderer.mesh = &MakeTriangle();
    object.SetLocalScale({1, 3, 1});
    // The triangle is 1 high: scaled by 3 and moved up by 5, it reaches from 5 to 8.
    EXPECT_EQ(renderer.GetBounds(), Bounds::FromMinMax({0, 5, 0}, {2, 8, 0}));
}

TEST_F(RendererTest, MeshesAreCombined) {
    Mesh& triangle = MakeTriangle();
    Mat4 moved(1);
    // The last column of a matrix is its shift.
    moved[3] = {10, 0, 0, 1};
    const std::vector<Mesh::Piece> pieces{{&triangle}, {&triangle, 0, moved}};

    Mesh parts;
    parts.Combine(pieces, false);
    EXPECT_THAT(parts.subMeshes, ElementsAre(ElementsAre(0, 1, 2), ElementsAre(3, 4, 5)));
    // The second triangle reaches 2 + 10 = 12 to the side.
    EXPECT_EQ(parts.GetBounds(), Bounds::FromMinMax({0, 0, 0}, {12, 1, 0}));
    EXPECT_EQ(parts.bindPoses.size(), 4u);
    // Vertex 4 is the second one of the second piece: its bone 1 comes after the two of the first
    // piece.
    EXPECT_EQ(parts.boneWeights[4].bones[0], 3);

    // The mesh is among its own pieces here, so it must not be changed while it is read.
    triangle.Combine(pieces, true);
    EXPECT_THAT(triangle.subMeshes, ElementsAre(ElementsAre(0, 1, 2, 3, 4, 5)));
}

}  // namespace
}  // namespace engine
