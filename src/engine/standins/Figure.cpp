/*
 * Assembles characters as template trees: first a skeleton, then meshes that are bound to its
 * bones. FigureLook turns the name into build and looks, Sculptor makes the meshes, and
 * DressFigure joins both to a skeleton that must exist by then. A whole figure is a body dressed
 * part by part under one name, while a partition brings a skeleton of its own.
 */
#include "engine/standins/Figure.h"

#include "engine/assets/AssetRule.h"
#include "engine/assets/ObjectTemplate.h"
#include "engine/assets/Resources.h"
#include "engine/stage/animation/Animator.h"
#include "engine/stage/looks/Material.h"
#include "engine/stage/looks/Renderer.h"
#include "engine/standins/FigureLook.h"
#include "engine/standins/Palette.h"
#include "engine/standins/Sculptor.h"
#include "engine/standins/Skeleton.h"

namespace engine {

namespace {

const AssetRule figures("StandIns/Figures/*",
                        [](const std::string& path) { return std::make_unique<ObjectTemplate>(MakeFigure(path)); });

/// Returns the root bone.
SceneObject& AddSkeleton(SceneObject& figure) {
    // Parents have to come before their children in the list, because each parent is looked up
    // among the bones created so far.
    for (const RestingBone& bone : GetSkeleton()) {
        const bool isRoot = bone.parent.empty();
        SceneObject& object = SceneObject::Create(bone.name, isRoot ? &figure : figure.FindName(bone.parent));
        // Resting places are measured from one common origin, but a child's position counts from
        // its parent, hence the difference. The root bone stays at the figure's origin.
        if (!isRoot) object.SetLocalPosition(bone.place - GetRestingPlace(bone.parent));
    }
    return *figure.FindPath(kRootBone);
}

void AddShadow(SceneObject& rootBone) {
    Sculptor sculptor;
    sculptor.sides = 16;
    sculptor.Disc({0, 0.03f, 0}, 0.55f, {0, 0, 0.05f, 0.55f}, {0, 0, 0.05f, 0.04f});
    auto& material = NewAsset<Material>("GroundShadow");
    material.shaderName = "Unlit/Transparent";
    // Below the effects that lie on the ground.
    material.renderQueue = 2500;
    auto& renderer = SceneObject::Create("GroundShadow", &rootBone).Add<MeshRenderer>();
    renderer.mesh = &sculptor.Finish("GroundShadow");
    renderer.sharedMaterials = {&material};
}

}  // namespace

// The first match wins: a name with both "body" and "head" is an Armor. The result is empty if no
// part is mentioned.
std::optional<FigurePart> FindFigurePart(std::string_view assetName) {
    const std::string name = NameInPath(assetName);
    if (Mentions(name, {"weapon"})) return FigurePart::Weapon;
    if (Mentions(name, {"armor", "body"})) return FigurePart::Armor;
    if (Mentions(name, {"head", "face"})) return FigurePart::Head;
    if (Mentions(name, {"pendant"})) return FigurePart::Pendant;
    if (Mentions(name, {"wing"})) return FigurePart::Wing;
    if (Mentions(name, {"hat"})) return FigurePart::Hat;
    return {};
}

SceneObject& MakeFigureBody(std::string_view name) {
    const FigureLook look(name);
    SceneObject& body = SceneObject::CreateTemplate(NameInPath(name));
    body.Add<Animator>().graph = LoadAsset<AnimatorGraph>("StandIns/Figure");
    SceneObject& rootBone = AddSkeleton(body);
    // The build scales the root bone and not the body, so what hangs beside the bones keeps its
    // size. That is why the health bar's height is multiplied by hand: a build of 1.1 puts it at
    // 2.31. The shadow hangs below the root bone and grows with it.
    rootBone.SetLocalScale(look.build);
    AddShadow(rootBone);
    SceneObject::Create("FXRoot", &body);
    SceneObject::Create("HealthBarTarget", &body).SetLocalPosition({0, 2.1f * look.build.y, 0});
    return body;
}

void DressFigure(SceneObject& body, FigurePart part, std::string_view name) {
    Sculptor sculptor;
    SculptFigurePart(sculptor, part, FigureLook(name));
    // Never the part's name alone: bones are looked up by name, and one of them is "Head".
    const std::string meshName = NameInPath(name) + " " + std::string(ToText(part));
    auto& renderer = SceneObject::Create(meshName, &body).Add<SkinnedMeshRenderer>();
    renderer.rootBone = body.FindPath(kRootBone);
    // The bones are known only after sculpting. They are listed in the sculptor's order, which has
    // to agree with the bone numbers in the mesh.
    for (const std::string& bone : sculptor.GetBones()) renderer.bones.push_back(renderer.rootBone->FindName(bone));
    renderer.mesh = &sculptor.Finish(meshName);
    renderer.sharedMaterials = {&NewSculptedMaterial(meshName)};
}

SceneObject& MakeFigurePartition(FigurePart part, std::string_view name) {
    SceneObject& partition = SceneObject::CreateTemplate(NameInPath(name));
    // The skeleton must be there first, since DressFigure looks bones up and creates none.
    AddSkeleton(partition);
    DressFigure(partition, part, name);
    return partition;
}

SceneObject& MakeFigure(std::string_view name) {
    SceneObject& body = MakeFigureBody(name);
    // Each part gets the same name, and so the same look.
    for (const FigurePart part : {FigurePart::Head, FigurePart::Armor, FigurePart::Weapon})
        DressFigure(body, part, name);
    if (FigureLook(name).kind == FigureLook::Kind::Miner) DressFigure(body, FigurePart::Hat, name);
    return body;
}

}  // namespace engine
