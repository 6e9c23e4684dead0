// Simple shapes for loot and for the effect of a healing orb, until there is art.

#include "dungeon/objects/FlippyComponent.h"
#include "engine/assets/AssetRule.h"
#include "engine/assets/ObjectTemplate.h"
#include "engine/stage/contacts/Collider.h"
#include "engine/stage/looks/Material.h"
#include "engine/stage/looks/ParticleSystem.h"
#include "engine/stage/looks/Renderer.h"
#include "engine/standins/Burst.h"
#include "engine/standins/Props.h"
#include "engine/standins/Sculptor.h"
#include "shell/pools/FXPoolable.h"

namespace game {

namespace {

// One coloured mesh. The name in child serves for both the scene object and its material.
struct LootShape {
    std::string_view child;
    PropShape shape;
    Colour colour;
    // Used by the entries that give no size, such as the relics.
    Vec3 size{0.5f};
};

constexpr Colour kIron{0.65f, 0.68f, 0.75f};
constexpr Colour kGold{1, 0.8f, 0.2f};
constexpr Colour kMana{0.3f, 0.5f, 1};

// MakeLoot turns each entry into a child object of that name, so a changed name here changes the
// name in the template.
constexpr LootShape kItems[] = {
    {"Axe", PropShape::Torch, kIron},   {"Staff", PropShape::Pillar, {0.5f, 0.3f, 0.15f}, {0.1f, 0.4f, 0.1f}},
    {"Chest", PropShape::Crate, kIron}, {"Boot", PropShape::Block, {0.45f, 0.3f, 0.2f}, {0.2f, 0.3f, 0.4f}},
    {"Glove", PropShape::Rock, kIron},  {"Helm", PropShape::Bush, kIron},
};
constexpr LootShape kRelics[] = {
    {"Relic1", PropShape::Crystal, {0.9f, 0.9f, 0.9f}}, {"Relic2", PropShape::Crystal, {0.5f, 0.75f, 0.2f}},
    {"Relic3", PropShape::Crystal, {0.2f, 0.5f, 1}},    {"Relic4", PropShape::Crystal, {0.6f, 0.35f, 1}},
    {"Relic5", PropShape::Crystal, {1, 0.4f, 0.1f}},
};
// The three piles grow from 0.15 to 0.4 in size, and the largest is a chest instead of a rock.
constexpr LootShape kGoldPiles[] = {
    {"Gold_01_Mesh", PropShape::Rock, kGold, Vec3(0.15f)},
    {"Gold_02_Mesh", PropShape::Rock, kGold, Vec3(0.25f)},
    {"Gold_03_Mesh", PropShape::Chest, kGold, Vec3(0.4f)},
};

// The returned child is still active. MakeLoot hides it, while MakeOrb leaves it visible.
SceneObject& AddShape(SceneObject& parent, const LootShape& look) {
    SceneObject& child = SceneObject::Create(std::string(look.child), &parent);
    auto& renderer = child.Add<MeshRenderer>();
    renderer.mesh = &MakePropMesh(look.shape, look.colour, look.size);
    renderer.sharedMaterials = {&NewSculptedMaterial(std::string(look.child))};
    return child;
}

// Builds the part that loot and orbs share: pooling, a trigger collider and the FlippyComponent.
// It has no mesh yet; the callers add the shapes before they wrap the root in a template.
SceneObject& MakeFlippy(const std::string& path) {
    SceneObject& root = SceneObject::CreateTemplate(NameInPath(path));
    root.Add<GenericPoolLogic>();
    root.Add<SphereCollider>().isTrigger = true;
    root.Add<FlippyComponent>();
    return root;
}

// Puts all the looks into one template, under a common "FlippyObject". Each is switched off, so a
// fresh copy shows none of them until one is activated.
std::unique_ptr<ObjectTemplate> MakeLoot(const std::string& path, std::span<const LootShape> looks) {
    SceneObject& root = MakeFlippy(path);
    SceneObject& meshes = SceneObject::Create("FlippyObject", &root);
    for (const LootShape& look : looks) AddShape(meshes, look).SetActive(false);
    return std::make_unique<ObjectTemplate>(root);
}

// Extends the result of MakeLoot through its root, which the template still gives access to.
std::unique_ptr<ObjectTemplate> MakeItem(const std::string& path) {
    std::unique_ptr<ObjectTemplate> made = MakeLoot(path, kItems);
    for (const char* glow : {"emitSparkle", "emitHalo", "emitShadow"}) {
        // The emitters hang from the root beside "FlippyObject", not below it, so switching the
        // meshes there doesn't affect them.
        auto& particles = SceneObject::Create(glow, &made->GetRoot()).Add<ParticleSystem>();
        particles.startLifetime = 1;
        // With a lifetime of 1 and this speed, a particle gets about 0.5 units far.
        particles.startSpeed = 0.5f;
        particles.startSize = 0.1f;
        particles.spread = 60;
    }
    return made;
}

// An orb has a single look, so its shape sits directly under the root and stays active, without
// the "FlippyObject" level that MakeLoot adds.
std::unique_ptr<ObjectTemplate> MakeOrb(const std::string& path, const Colour& colour) {
    SceneObject& root = MakeFlippy(path);
    AddShape(root, {"Orb", PropShape::Bush, colour, Vec3(0.3f)});
    return std::make_unique<ObjectTemplate>(root);
}

// The effect is only watched, not picked up, so it does without the collider and FlippyComponent
// of MakeFlippy.
std::unique_ptr<ObjectTemplate> MakeReceiveEffect(const std::string& path) {
    return std::make_unique<ObjectTemplate>(MakeBurst(NameInPath(path)));
}

// These constants tie a path to the function that builds its template. The lambdas choose the
// table or the colour, since a rule's function receives just the path.
const AssetRule gold("Bundles/VFX/FX_Gold_Drop", [](const std::string& path) { return MakeLoot(path, kGoldPiles); });
const AssetRule relics("Bundles/VFX/FX_Relic_Flippy", [](const std::string& path) { return MakeLoot(path, kRelics); });
const AssetRule items("Bundles/VFX/FX_Treasure_Flippy", [](const std::string& path) { return MakeItem(path); });
// The paths of the two orbs must match those in RewardsComponent::OnDeath.
const AssetRule health("Bundles/VFX/FX_HealthOrb", [](const std::string& path) { return MakeOrb(path, Colour::red); });
const AssetRule mana("Bundles/VFX/FX_ManaOrb", [](const std::string& path) { return MakeOrb(path, kMana); });
// The paths of the two effects must match those in RestoreResource.
const AssetRule healthReceive("Bundles/VFX/FX_HealthReceive",
                              [](const std::string& path) { return MakeReceiveEffect(path); });
const AssetRule manaReceive("Bundles/VFX/FX_ManaReceive",
                            [](const std::string& path) { return MakeReceiveEffect(path); });

}  // namespace

}  // namespace game
