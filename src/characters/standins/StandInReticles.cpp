// Stand-ins for the markers that are projected onto the ground around the local player.

#include "characters/props/MoveReticleComponent.h"
#include "characters/props/SelfSelectReticleComponent.h"
#include "characters/props/TargetDirectionComponent.h"
#include "engine/assets/AssetRule.h"
#include "engine/assets/ObjectTemplate.h"
#include "engine/scene/Layers.h"
#include "engine/stage/looks/Material.h"
#include "shell/pools/FXPoolable.h"

namespace game {

namespace {

/// How far a point of the square from -1 to 1 lies inside a shape; negative outside.
using Outline = float (*)(Vec2 point);

float Ring(Vec2 point) {
    return 0.09f - std::abs(glm::length(point) - 0.8f);
}

float Dot(Vec2 point) {
    return 0.9f - glm::length(point);
}

// The inner difference is 0 where x and y are equally far from the axes, which is on both
// diagonals, so the arms form an X. Taking the minimum keeps only what also lies in the disc,
// which trims the ends.
float Cross(Vec2 point) {
    return std::min(0.2f - std::abs(std::abs(point.x) - std::abs(point.y)), Dot(point));
}

// The middle of the stroke follows y = 0.85 - |x|, so the tip is at (0, 0.85) and the arms end at
// y = 0.6, where |x| reaches 0.25.
float Chevron(Vec2 point) {
    return std::min(0.08f - std::abs(point.y + std::abs(point.x) - 0.85f), 0.25f - std::abs(point.x));
}

Texture& Paint(const std::string& name, Outline outline) {
    constexpr int kSize = 96;
    auto& texture = NewAsset<Texture>(name, kSize, kSize);
    for (int y = 0; y < kSize; ++y) {
        for (int x = 0; x < kSize; ++x) {
            // Maps pixel 0 to -1 and pixel 95 to 1, so the outermost pixels lie exactly on the
            // square's edge.
            const float depth = outline(Vec2(x, y) / float(kSize - 1) * 2.f - 1.f);
            // The alpha is depth times 32, so it rises from 0 at the outline to 1 about one and a
            // half pixels inside, which smooths the edge. The pixels are white because the
            // material brings the colour.
            texture.SetPixel(x, y, {1, 1, 1, Clamp01(depth * kSize / 3)});
        }
    }
    return texture;
}

/// A poolable template with a projector that looks down from above it.
Projector& MakeDecal(const std::string& path, Outline outline, float radius, const Colour& colour) {
    SceneObject& root = SceneObject::CreateTemplate(NameInPath(path));
    root.Add<FXPoolable>();
    SceneObject& lens = SceneObject::Create("Projector", &root);
    lens.SetLocalPosition({0, 2, 0});
    // A quarter turn about x points the projector's view straight down.
    lens.SetLocalAngles({90, 0, 0});

    auto& projector = lens.Add<Projector>();
    projector.isOrthographic = true;
    // Figures and objects on these layers don't receive the marker, even when they stand in the
    // beam.
    projector.ignoredLayers = GetLayerMask({"Default", "Player", "Enemy", "Interactable"});
    projector.orthographicSize = radius;
    projector.material = &NewAsset<Material>(root.GetName());
    projector.material->SetMainTexture(&Paint(root.GetName(), outline));
    projector.material->SetColour(colour);
    return projector;
}

// Relies on MakeDecal, which makes the projector's object a direct child of the root.
SceneObject& RootOf(const Projector& projector) {
    return *projector.GetSceneObject().GetParent();
}

// Chooses the marker by the end of the path and adds the component that controls it, if it has
// one. The components go on the root, while the projector is on its child. A path with another
// ending gives null.
std::unique_ptr<ObjectTemplate> MakeReticle(const std::string& path) {
    constexpr Colour kGold{1, 0.85f, 0.3f, 0.95f};
    constexpr Colour kRed{1, 0.3f, 0.25f, 0.9f};
    Projector* projector = nullptr;
    if (path.ends_with("TargetLocation")) {
        projector = &MakeDecal(path, Ring, 0.7f, kGold);
        auto& reticle = RootOf(*projector).Add<MoveReticleComponent>();
        reticle.projector = projector;
        // Read back from the projector, so the size of 0.7 is written in one place only.
        reticle.reticleScaleAnimation = projector->orthographicSize;
    } else if (path.ends_with("Drop_New")) {
        projector = &MakeDecal(path, Dot, 0.2f, kGold);
    } else if (path.ends_with("TargetDirection")) {
        projector = &MakeDecal(path, Chevron, 2, kRed);
        RootOf(*projector).Add<TargetDirectionComponent>().projector = projector;
    } else if (path.ends_with("TargetPlayer")) {
        // With an alpha of 0 the ring can't be seen until its colour is changed.
        projector = &MakeDecal(path, Ring, 1.2f, {1, 1, 1, 0});
        RootOf(*projector).Add<SelfSelectReticleComponent>().projector = projector;
    } else if (path.ends_with("MoveFailed")) {
        projector = &MakeDecal(path, Cross, 0.6f, kRed);
    }
    return projector ? std::make_unique<ObjectTemplate>(RootOf(*projector)) : nullptr;
}

const AssetRule reticles("Bundles/VFX/ReticleFX/*", [](const std::string& path) { return MakeReticle(path); });

}  // namespace

}  // namespace game
