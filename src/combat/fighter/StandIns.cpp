// What the art of a battle will bring along: the stage's anchors, the blob shadow, the marks, and the fighter on each
// body.

#include "characters/standins/StandInCharacter.h"
#include "combat/fighter/Combatant.h"
#include "combat/fighter/Formations.h"
#include "engine/assets/AssetRule.h"
#include "engine/assets/ObjectTemplate.h"
#include "engine/stage/Material.h"
#include "engine/standins/Burst.h"
#include "engine/standins/Palette.h"
#include "engine/standins/Sculptor.h"

namespace game {

namespace {

constexpr int kLargestTeam = 9;
constexpr int kRowSize = 3;
/// In metres: from the middle of the stage to a front row, between two rows, and between neighbours in a row.
constexpr float kFrontLine = 2.6f;
constexpr float kRowGap = 2;
constexpr float kNeighbourGap = 2.2f;

SceneObject& AddAnchor(SceneObject& parent, const std::string& name, const Vec3& position) {
    SceneObject& anchor = SceneObject::Create(name, &parent);
    anchor.SetLocalPosition(position);
    return anchor;
}

void AddFormation(SceneObject& side, int size) {
    SceneObject& formation = SceneObject::Create(std::to_string(size), &side);
    const int rowSize = size == 4 ? 2 : kRowSize;
    for (int slot = 0; slot < size; ++slot) {
        const int row = slot / rowSize;
        const int inRow = std::min(rowSize, size - row * rowSize);
        const float across = float(slot % rowSize) - float(inRow - 1) / 2;
        AddAnchor(formation, std::to_string(slot + 1), {across * kNeighbourGap, 0, -kFrontLine - float(row) * kRowGap});
    }
    const int rows = (size + rowSize - 1) / rowSize;
    AddAnchor(formation, "Boss", {0, 0, -kFrontLine - kRowGap * (size == 1 ? 0.5f : float(rows))});
    AddAnchor(formation, "LittleFlow", {0, 1.3f, 0});
    AddAnchor(formation, "LargeFlow", {0, 2.6f, 0});
}

const AssetRule formations(Formations::kStandIn, [](const std::string& path) {
    SceneObject& root = SceneObject::CreateTemplate(NameInPath(path));
    root.Add<Formations>();
    for (const auto& [name, yaw] : {std::pair("PlayerOrChallengerSide", 0.f), std::pair("OpponentSide", 180.f)}) {
        SceneObject& side = SceneObject::Create(name, &root);
        side.SetLocalAngles({0, yaw, 0});
        for (int size = 1; size <= kLargestTeam; ++size) AddFormation(side, size);
    }
    return std::make_unique<ObjectTemplate>(root);
});

const AssetRule shadowPlane("Rendering/ShadowPlane", [](const std::string& path) {
    SceneObject& root = SceneObject::CreateTemplate(NameInPath(path));
    root.SetLocalPosition({0, 0.02f, 0});
    Sculptor sculptor;
    sculptor.sides = 16;
    sculptor.Disc(Vec3(0), 0.7f, {0, 0, 0, 0.5f}, {0, 0, 0, 0});
    auto& material = NewAsset<Material>("ShadowPlane");
    material.shaderName = "Unlit/Transparent";
    auto& renderer = root.Add<MeshRenderer>();
    renderer.mesh = &sculptor.Finish("ShadowPlane");
    renderer.sharedMaterials = {&material};
    return std::make_unique<ObjectTemplate>(root);
});

/// Unlike other stand-in effects, the marks of the target selection last until they are stopped.
std::unique_ptr<ObjectTemplate> MakeMark(const std::string& name, const std::string& colourWord) {
    SceneObject& mark = MakeBurst("marker_" + colourWord);
    mark.SetName(name);
    return std::make_unique<ObjectTemplate>(mark);
}

const AssetRule senderMark(Combatant::defaultTargetSelectSenderPS,
                           [](const std::string& name) { return MakeMark(name, "gold"); });
const AssetRule targetMark(Combatant::defaultTargetSelectTargetPS,
                           [](const std::string& name) { return MakeMark(name, "fire"); });

const StandInComponent fighter([](SceneObject& body) {
    body.Add<Combatant>().myRotationSCurve = Curve{{0, 0}, {1, 1}};
});

}  // namespace

}  // namespace game
