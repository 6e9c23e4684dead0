#include "characters/standins/StandInCharacter.h"

#include "characters/looks/CharacterColorScale.h"
#include "characters/looks/CharacterVariant.h"
#include "characters/moves/MoveEventsDispatcher.h"
#include "characters/moves/MoveMotion.h"
#include "characters/moves/effects/FXHelper.h"
#include "characters/standins/StandInMoves.h"
#include "engine/assets/AssetRule.h"
#include "engine/assets/ObjectTemplate.h"
#include "engine/assets/Resources.h"
#include "engine/stage/contacts/Collider.h"
#include "engine/standins/FigureLook.h"
#include "engine/standins/Palette.h"

namespace game {

namespace {

/// Filled before main, and constant from then on.
std::vector<StandInComponent::Add>& HigherComponents() {
    // A static inside the function exists from the first call on, so StandInComponent objects in
    // other source files can register in whatever order they are constructed.
    static std::vector<StandInComponent::Add> components;
    return components;
}

/// "P001-Variant" for ".../P001-Variant-I": the screens' variants look like the battle's.
std::string ModelOf(const std::string& path) {
    std::string name = NameInPath(path);
    if (name.ends_with("-I") || name.ends_with("-M")) name.resize(name.size() - 2);
    return name;
}

std::unique_ptr<ObjectTemplate> MakeBody(const std::string& path) {
    SceneObject& body = MakeFigureBody(path);
    StandInMoves::AddTo(body);
    body.Add<MoveEventsDispatcher>();
    body.Add<MoveMotion>();
    body.Add<CharacterColorScale>();

    auto& effects = body.Add<MoveEditor::FXHelper>();
    effects.m_DefaultFXAttachment = body.FindName("FXRoot");
    effects.m_HeadFXAttachment = body.FindName("HeadNub");
    effects.m_ChestFXAttachment = body.FindName("ChestNub");
    effects.m_FootFXAttahment = body.FindName("FootNub");

    const Vec3 build = FigureLook(path).build;
    auto& collider = body.Add<CapsuleCollider>();
    collider.radius = 0.4f * build.x;
    collider.height = 1.8f * build.y;
    // Raising the centre by half the height makes the capsule stand on the body's origin. A build
    // of 1 gives a radius of 0.4, a height of 1.8 and a centre at 0.9.
    collider.centre.y = collider.height / 2;

    if (Mentions(path, {"chest"})) Clone(*LoadAsset<SceneObject>("StandIns/Props/Chest"), &body);
    // These run last, so an added component already finds the moves, the effects and the collider
    // on the body.
    for (const auto add : HigherComponents()) add(body);
    return std::make_unique<ObjectTemplate>(body);
}

// "P001-Variant-I" becomes the model "P001-Variant", whose parts are "P001_Model_Head",
// "P001_Model_Armor" and "P001_Model_Weapon". The variant stores only these names, not the loaded
// parts.
std::unique_ptr<ObjectTemplate> MakeVariant(const std::string& path) {
    if (Mentions(path, {"missing"})) return nullptr;
    const std::string model = ModelOf(path);
    SceneObject& root = SceneObject::CreateTemplate(NameInPath(path));
    auto& variant = root.Add<CharacterVariant>();
    variant.MoveSetPrefab = LoadAsset<SceneObject>("StandIns/Bodies/" + model);

    std::vector<std::string> partitions{"Head", "Armor", "Weapon"};
    if (FigureLook(model).kind == FigureLook::Kind::Miner) partitions.push_back("Hat");
    // A chest is a prop on a bare skeleton.
    if (Mentions(path, {"chest"})) partitions.clear();
    // Without a hyphen, find returns npos and the prefix starts with the whole model name.
    const std::string prefix = model.substr(0, model.find('-')) + "_Model_";
    for (const std::string& name : partitions) variant.Partitions.push_back({name, prefix + name});
    return std::make_unique<ObjectTemplate>(root);
}

std::unique_ptr<ObjectTemplate> MakePartition(const std::string& path) {
    // The part is the last word of the name. The model's own name may contain the words of other parts.
    auto part = FindFigurePart(path.substr(path.rfind('_') + 1));
    // "P001_Model_V1_Head" is decided by "Head", but in "Wing_Raven" the telling word stands
    // before the last underscore, so the whole path is the second try.
    if (!part) part = FindFigurePart(path);
    if (!part || Mentions(path, {"missing"})) return nullptr;
    return std::make_unique<ObjectTemplate>(MakeFigurePartition(*part, path));
}

const AssetRule bodies("StandIns/Bodies/*", [](const std::string& path) { return MakeBody(path); });
const AssetRule variants("Bundles/*/Variants/*", [](const std::string& path) { return MakeVariant(path); });
constexpr auto makePartition = [](const std::string& path) { return MakePartition(path); };
// Parts share no folder, so these rules recognise them by their names alone.
const AssetRule partitions[] = {{"*_Model_*", makePartition},
                                {"CombineMiner_*", makePartition},
                                {"MaleWarrior_Default*", makePartition},
                                {"Wing_*", makePartition}};

}  // namespace

StandInComponent::StandInComponent(Add add) {
    HigherComponents().push_back(add);
}

}  // namespace game
