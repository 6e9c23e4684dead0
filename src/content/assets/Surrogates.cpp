/*
 * Builds a chequered texture and a cube that wears it when they are first asked for, and returns
 * the same ones afterwards. The object takes its texture from MissingTexture, so both share one.
 */
#include "content/assets/Surrogates.h"

#include "engine/assets/ObjectTemplate.h"
#include "engine/base/Global.h"
#include "engine/stage/looks/Material.h"
#include "engine/stage/looks/Mesh.h"
#include "engine/stage/looks/Renderer.h"

namespace QZ::Assets {

Texture& MissingTexture() {
    static Global<Ref<Texture>> shared;
    if (*shared) return **shared;
    auto& texture = NewAsset<Texture>("MissingTexture", 2, 2);
    texture.repeats = true;
    texture.isSmooth = false;
    texture.Fill(Colour(1, 0, 1, 1));
    // Green on one diagonal and magenta on the other give checks that go on when the texture
    // repeats.
    texture.SetPixel(0, 0, Colour(0, 1, 0, 1));
    texture.SetPixel(1, 1, Colour(0, 1, 0, 1));
    *shared = &texture;
    return texture;
}

static Mesh& MakeCube() {
    auto& cube = NewAsset<Mesh>("Cube");
    const Vec3 sides[] = {{0, 0, 0}, {0, 90, 0}, {0, 180, 0}, {0, 270, 0}, {90, 0, 0}, {270, 0, 0}};
    std::vector<int> triangles;
    for (const Vec3& angles : sides) {
        // Each side begins as the one at z = -0.5 and is turned into place: 180 degrees about the
        // y axis bring it to z = 0.5.
        const Quat turn = AngleAxis(angles.y, worldUp) * AngleAxis(angles.x, Vec3(1, 0, 0));
        // Must come before the side's four corners are added: for the second side the size is 4,
        // which gives 4, 5, 7, 5, 6, 7.
        for (const int corner : {0, 1, 3, 1, 2, 3}) triangles.push_back(int(cube.vertices.size()) + corner);
        for (const Vec2& uv : {Vec2(0, 0), Vec2(0, 1), Vec2(1, 1), Vec2(1, 0)}) {
            cube.vertices.push_back(turn * Vec3(uv - 0.5f, -0.5f));
            cube.normals.push_back(turn * Vec3(0, 0, -1));
            cube.uvs.push_back(uv);
        }
    }
    cube.SetTriangles(std::move(triangles));
    return cube;
}

ObjectTemplate& MissingObject() {
    static Global<Ref<ObjectTemplate>> shared;
    if (*shared) return **shared;
    auto& material = NewAsset<Material>("MissingMaterial");
    material.shaderName = "Diffuse";
    material.SetMainTexture(&MissingTexture());
    SceneObject& root = SceneObject::CreateTemplate("MissingObject");
    // The mesh has edges of length 1, so the object's are 0.5.
    root.SetLocalScale(Vec3(0.5f));
    auto& renderer = root.Add<MeshRenderer>();
    renderer.mesh = &MakeCube();
    renderer.sharedMaterials = {&material};
    *shared = &NewAsset<ObjectTemplate>("MissingObject", root);
    return **shared;
}

}  // namespace QZ::Assets
