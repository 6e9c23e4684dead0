// What the art of a battle will bring along: the stage's anchors, the blob shadow, the marks, and the fighter on each
// body.

#include "characters/standins/StandInCharacter.h"
#include "combat/fighter/Combatant.h"
#include "combat/fighter/Formations.h"
#include "engine/assets/AssetRule.h"
#include "engine/assets/ObjectTemplate.h"
#include "engine/base/Describe.h"
#include "engine/stage/looks/Material.h"
#include "engine/standins/Burst.h"
#include "engine/standins/Palette.h"
#include "engine/standins/Sculptor.h"

namespace game {

/// Keeps a figure's blob shadow on the ground while the fighter is thrown into the air.
class GroundedShadow : public Component {
    DESCRIBE(GroundedShadow, Component)
public:
    Ref<SceneObject> blob;

    void OnLateFrame() override {
        const auto* fighter = GetSceneObject().Get<Combatant>();
        if (!blob || !fighter) return;
        const float height = fighter->Data ? GetSceneObject().GetPosition().y - fighter->OriginPosition().y : 0;
        if (std::exchange(lastHeight, height) == height) return;
        blob->SetLocalPosition(Vec3(0));
        blob->Move({0, -height, 0});
    }

private:
    float lastHeight = 0;
};

DESCRIBE_MEMBERS(GroundedShadow, blob)

namespace {

constexpr int kLargestTeam = 9;
constexpr int kRowSize = 3;
/// In metres: from the middle of the stage to a front row, between two rows, and between neighbours in a row.
constexpr float kFrontLine = 1.9f;
constexpr float kRowGap = 3.6f;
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

/// Gives the object a soft disc that lies on the ground.
void AddDisc(SceneObject& object, float radius, const Colour& inner, const Colour& outer) {
    Sculptor sculptor;
    sculptor.sides = 24;
    sculptor.Disc({0, 0.04f, 0}, radius, inner, outer);
    auto& material = NewAsset<Material>(object.GetName());
    material.shaderName = "Unlit/Transparent";
    auto& renderer = object.Add<MeshRenderer>();
    renderer.mesh = &sculptor.Finish(object.GetName());
    renderer.sharedMaterials = {&material};
}

/// Faint, since it adds to the blob that each figure has.
const AssetRule shadowPlane("Rendering/ShadowPlane", [](const std::string& path) {
    SceneObject& root = SceneObject::CreateTemplate(NameInPath(path));
    AddDisc(root, 0.7f, {0, 0, 0, 0.2f}, {0, 0, 0, 0});
    return std::make_unique<ObjectTemplate>(root);
});

/// Unlike other stand-in effects, the marks of the target selection last until they are stopped.
std::unique_ptr<ObjectTemplate> MakeMark(const std::string& name, const std::string& sparks, const Colour& ring) {
    SceneObject& mark = MakeBurst("marker_" + sparks);
    mark.SetName(name);
    AddDisc(SceneObject::Create("Ring", &mark), 0.9f, ring * Colour{1, 1, 1, 0}, ring * Colour{1, 1, 1, 0.85f});
    return std::make_unique<ObjectTemplate>(mark);
}

const AssetRule senderMark(Combatant::defaultTargetSelectSenderPS,
                           [](const std::string& name) { return MakeMark(name, "gold", Rgb(0xffe24a)); });
const AssetRule targetMark(Combatant::defaultTargetSelectTargetPS,
                           [](const std::string& name) { return MakeMark(name, "fire", Rgb(0xff3b2a)); });

const StandInComponent fighter([](SceneObject& body) {
    body.Add<GroundedShadow>().blob = body.FindName("GroundShadow");
    body.Add<Combatant>().myRotationSCurve = Curve{{0, 0}, {1, 1}};
});

}  // namespace

}  // namespace game
