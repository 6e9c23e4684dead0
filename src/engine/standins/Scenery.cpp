/*
 * Turns each item of a list into one shared mesh and a row or a scatter of child objects that draw
 * it with a common material. PutUp makes the mesh and places the copies, FindFreePlace picks the
 * strewn positions, and MakeSolid fits a box collider to the mesh's bounds. The material and the
 * meshes go into ownAssets as they are made, and OnDestroyed destroys them from there.
 */
#include "engine/standins/Scenery.h"

#include "engine/base/Describe.h"
#include "engine/base/maths/Random.h"
#include "engine/base/system/Log.h"
#include "engine/scene/Layers.h"
#include "engine/stage/contacts/Collider.h"
#include "engine/stage/looks/Material.h"
#include "engine/stage/looks/Renderer.h"
#include "engine/standins/Sculptor.h"

#include <algorithm>

namespace engine {

DESCRIBE_MEMBERS(Scenery::Item, shape, at, size, turn, colour, solid, count, step, area, clearing)
DESCRIBE_MEMBERS(Scenery, items)

namespace {

constexpr int kMostOfAnItem = 1000;

/// A place in the item's area and outside of its clearing; none if the clearing leaves next to no room.
std::optional<Vec3> FindFreePlace(const Scenery::Item& item, Random& random) {
    for (int attempt = 0; attempt < 100; ++attempt) {
        const float x = random.Range(-0.5f, 0.5f) * item.area.x;
        const float z = random.Range(-0.5f, 0.5f) * item.area.y;
        // Doubled because x and z count from the middle: a clearing of 20 by 10 is left once |x|
        // reaches 10 or |z| reaches 5. A clearing of 0 accepts the first try.
        if (std::abs(x) * 2 >= item.clearing.x || std::abs(z) * 2 >= item.clearing.y) return item.at + Vec3(x, 0, z);
    }
    return {};
}

void MakeSolid(SceneObject& prop, const Mesh& mesh, int layer) {
    // A flat shape gets its thickness below the surface, where it lifts nobody.
    constexpr float kThinnest = 0.5f;
    Bounds box = mesh.GetBounds();
    // A flat shape with its top at 0 gets a box from -0.5 to 0, while one that is at least 0.5
    // high keeps its bounds.
    box.Encapsulate(box.Max() - Vec3(0, kThinnest, 0));
    prop.SetLayer(layer);
    auto& collider = prop.Add<BoxCollider>();
    collider.centre = box.centre;
    collider.size = box.Size();
}

}  // namespace

void Scenery::OnCreated() {
    Material& material = NewSculptedMaterial("Scenery");
    ownAssets.push_back(&material);
    for (const Item& item : items) PutUp(item, material);
}

void Scenery::PutUp(const Item& item, Material& material) {
    const int layer = FindLayer(item.solid);
    if (!item.solid.empty() && layer < 0)
        LogError(GetLogName() + ": there is no layer \"" + item.solid + "\", so the item gets no collider");
    Mesh& mesh = MakePropMesh(item.shape, item.colour.a > 0 ? std::optional(item.colour) : std::nullopt, item.size);
    // Added before the list's size seeds the random numbers: the first item gets 2, for the
    // material and its mesh, and the next one 3, so two items of one shape are strewn differently.
    ownAssets.push_back(&mesh);

    // The same level looks the same at every visit.
    Random random(ownAssets.size());
    const bool isStrewn = item.area != Vec2(0);
    for (int i = 0; i < std::min(item.count, kMostOfAnItem); ++i) {
        const auto place = isStrewn ? FindFreePlace(item, random) : item.at + item.step * float(i);
        // Without a free place this one is left out, so fewer than `count` may stand.
        if (!place) continue;
        SceneObject& prop = SceneObject::Create(mesh.GetName(), &GetSceneObject());
        prop.SetLocalPosition(*place);
        prop.SetLocalAngles({0, isStrewn ? random.Range(0.0f, 360.0f) : item.turn, 0});
        if (isStrewn) prop.SetLocalScale(Vec3(random.Range(0.8f, 1.25f)));
        auto& renderer = prop.Add<MeshRenderer>();
        renderer.mesh = &mesh;
        renderer.sharedMaterials = {&material};
        if (layer >= 0) MakeSolid(prop, mesh, layer);
    }
}

void Scenery::OnDestroyed() {
    for (const Ref<Asset>& asset : ownAssets) Destroy(asset.Get());
}

}  // namespace engine
