/*
 * Makes simple models for the mine's warehouse and side roads and changes them with the mine's
 * level. Two static asset rules build the templates from props, tied to the components by asset
 * name or by the component placed on the model. On a new level the warehouse loads a different
 * model, while the roads keep their mesh and swap materials.
 */
#include "scenes/environment/MineModels.h"

#include "content/bundles/AssetManager.h"
#include "engine/assets/AssetRule.h"
#include "engine/assets/ObjectTemplate.h"
#include "engine/base/Describe.h"
#include "engine/base/Ref.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/Numbers.h"
#include "engine/scene/SceneObject.h"
#include "engine/stage/looks/Material.h"
#include "engine/stage/looks/Renderer.h"
#include "engine/standins/Palette.h"
#include "engine/standins/Props.h"
#include "engine/standins/Scenery.h"
#include "engine/standins/Sculptor.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(WareHouseComponent)
DESCRIBE_MEMBERS(MineRoadComponent, Render, OpenMat, CloseMat, DimianMat)

constexpr std::string_view kWareHousePrefix = "kuangchang-lv";
// A level outside 1 to 10 shows the model of level 1.
constexpr int32_t kWareHouseModels = 10;
// The levels at which the side roads open.
constexpr int32_t kFirstRoadLevel = 5;
constexpr int32_t kSecondRoadLevel = 8;

/// Until there is art, a warehouse is a house that grows with its level.
static const AssetRule wareHouses("kuangchang-lv*", [](const std::string& path) {
    // "kuangchang-lv7" gives 7; a name without a readable number gives 1.
    const int32_t level = ParseInt32(path.substr(kWareHousePrefix.size())).value_or(1);
    SceneObject& model = SceneObject::CreateTemplate(path);
    // Level 1 gives a size of 0.65, level 10 one of 1.1.
    const Vec3 size(0.6f + 0.05f * static_cast<float>(level));
    model.Add<Scenery>().items = {{.shape = PropShape::House, .size = size, .turn = 180}};
    return std::make_unique<ObjectTemplate>(model);
});

/// Patches that overlap from south to north.
static Mesh& MakeRoad(float x) {
    Mesh& patch = MakePropMesh(PropShape::Patch, Colour::white, {3.4f, 1, 4});
    std::vector<Mesh::Piece> pieces;
    // The centres run from 7 to 17.8 in steps of 1.8. As a patch is 4 long, neighbours overlap and
    // leave no gaps.
    for (int i = 0; i < 7; ++i) pieces.push_back({&patch, 0, ToMatrix({x, 0, 7 + 1.8f * float(i)}, Quat(), Vec3(1))});
    Mesh& road = NewAsset<Mesh>("Side Road");
    road.Combine(pieces, true);
    return road;
}

static Material& MakeRoadMaterial(const char* name, const Colour& colour) {
    Material& material = NewSculptedMaterial(name);
    material.SetColour(colour);
    return material;
}

/// The side roads of the harbour's mine, and the ground before the ore, until there is art: a closed road is overgrown.
static const AssetRule sideRoads("MineSideRoads", [](const std::string& path) {
    Mesh& ground = MakePropMesh(PropShape::Patch, Colour::white, {22, 1, 7});
    Mesh& roads = NewAsset<Mesh>(path);
    // Raised by 0.01 because the ground overlaps the ends of the roads, and surfaces at the same
    // height would flicker.
    const Mat4 beforeTheOre = ToMatrix({0, 0.01f, 19.5f}, Quat(), Vec3(1));
    // The order must match sharedMaterials below and in MineRoadComponent: first road, second
    // road, ground.
    const Mesh::Piece parts[] = {{&MakeRoad(-6)}, {&MakeRoad(6)}, {&ground, 0, beforeTheOre}};
    roads.Combine(parts, false);

    SceneObject& model = SceneObject::CreateTemplate(path);
    auto& renderer = model.Add<MeshRenderer>();
    renderer.mesh = &roads;
    auto& paint = model.Add<MineRoadComponent>();
    paint.Render = &renderer;
    paint.OpenMat = &MakeRoadMaterial("Open Road", Rgb(0xC9A874));
    paint.CloseMat = &MakeRoadMaterial("Closed Road", Rgb(0x87A85A));
    paint.DimianMat = &MakeRoadMaterial("Mine Ground", Rgb(0xA89078));
    renderer.sharedMaterials = {paint.CloseMat, paint.CloseMat, paint.DimianMat};
    return std::make_unique<ObjectTemplate>(model);
});

void WareHouseComponent::OnMineLevelChanged(int32_t level) {
    // Stops a load still under way, or a slow one for an earlier level could add its model beside
    // the new one.
    loading.Stop();
    Destroy(modelObj.Get());
    loading = StartTask(LoadModel(level >= 1 && level <= kWareHouseModels ? level : 1));
}

Task WareHouseComponent::LoadModel(int32_t level) {
    AssetLoader<SceneObject> loader(Format("{0}{1}", kWareHousePrefix, level), &GetSceneObject(), &GetSceneObject());
    co_await loader;
    // On failure the place stays empty, as the previous model was destroyed before loading began.
    if (!loader.Success()) co_return;
    modelObj = loader.Instance();
    modelObj->SetLocalPosition(Vec3(0));
    modelObj->SetLocalScale(Vec3(1));
    modelObj->SetAngles({0, 180, 0});
}

void MineRoadComponent::OnMineLevelChanged(int32_t level) {
    if (level < 1) return;
    // Levels 5 to 7 open just the first road, and from 8 on both are open. The ground looks the
    // same at every level.
    Render->sharedMaterials = {level >= kFirstRoadLevel ? OpenMat : CloseMat,
                               level >= kSecondRoadLevel ? OpenMat : CloseMat, DimianMat};
}

}  // namespace game
