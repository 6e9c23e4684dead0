/*
 * Generates substitutes for map graphics in code and registers them by asset name. The AssetRule
 * constants at the end tie a name or pattern to a function that paints a texture or builds a
 * model. Terrain combines seeded noise with a falloff towards the edges and turns the resulting
 * height into a colour.
 */
#include "core/bytes/Hash.h"
#include "engine/assets/AssetRule.h"
#include "engine/assets/ObjectTemplate.h"
#include "engine/base/maths/Colour.h"
#include "engine/base/maths/Maths.h"
#include "engine/scene/SceneObject.h"
#include "engine/stage/looks/Material.h"
#include "engine/stage/looks/Renderer.h"
#include "engine/stage/looks/Texture.h"
#include "engine/standins/Palette.h"
#include "engine/standins/Props.h"
#include "engine/standins/Sculptor.h"
#include "engine/ui/motion/Tween.h"
#include "features/campaigns/maps/DungeonHudConfig.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <memory>
#include <string>

namespace game {

// Placeholders for the maps' graphics: terrain, the outline of a land, and the buildings of a challenge level.

namespace {

// Gives the same value from 0 to 1 for the same point and seed. The multiplications may overflow,
// which is well defined for unsigned numbers.
float Hash(int x, int y, uint32_t seed) {
    uint32_t bits = seed + uint32_t(x) * 374761393u + uint32_t(y) * 668265263u;
    bits = (bits ^ bits >> 13) * 1274126177u;
    return float((bits ^ bits >> 16) & 0xFFFF) / 0xFFFF;
}

// Blends the values of the four surrounding grid points. The easing curve is flat at 0 and 1, so
// no creases appear at cell borders. Coordinates must not be negative, because the conversion to
// int rounds towards zero.
float SmoothNoise(float x, float y, uint32_t seed) {
    const int left = int(x), bottom = int(y);
    const auto ease = [](float t) { return t * t * (3 - 2 * t); };
    const float across = ease(x - float(left));
    const auto row = [&](int at) { return Lerp(Hash(left, at, seed), Hash(left + 1, at, seed), across); };
    return Lerp(row(bottom), row(bottom + 1), ease(y - float(bottom)));
}

/// The colour for a height, from the sea to the hills.
Colour GetTerrainColour(float height) {
    constexpr std::array kBands = {0x1F4266u, 0x2A5A80u, 0x3C7C96u, 0xB5A574u, 0x5E8C52u,
                                   0x4F7F4Bu, 0x416F45u, 0x376040u, 0x5B6752u};
    // With nine bands the factor is 7.999, so a height of 1 falls in band 7 and band + 1 is still
    // a valid index.
    const float level = Clamp01(height) * (kBands.size() - 1.001f);
    const auto band = size_t(level);
    // The transition takes up the last 40% of a band: level 3.8 is an even mix of bands 3 and 4.
    return Mix(Rgb(kBands[band]), Rgb(kBands[band + 1]), InverseLerp(0.6f, 1, level - float(band)));
}

/// Paints land in the middle, where the nodes are, and an irregular coast around it.
std::unique_ptr<Texture> PaintTerrain(const std::string& name) {
    const auto size = DungeonHudConfig::MapSizeDic.find(name);
    // A name can match the chapter pattern without having a size, and then there is no picture.
    if (size == DungeonHudConfig::MapSizeDic.end()) return nullptr;

    constexpr float kUnitsPerPixel = 8;
    // The world map of 6046 by 5114 units becomes 755 by 639 pixels.
    const int width = int(size->second.x / kUnitsPerPixel), height = int(size->second.y / kUnitsPerPixel);
    const uint32_t seed = SeedOf(name);
    auto picture = std::make_unique<Texture>(width, height);
    for (int y = 0; y < height; ++y) {
        for (int x = 0; x < width; ++x) {
            const float u = 2 * float(x) / float(width) - 1, v = 2 * float(y) / float(height) - 1;
            // The fourth powers keep the middle flat and drop steeply near the border: halfway out
            // on one axis the value is 0.0625, at the edge 1.
            const float coast = u * u * u * u + v * v * v * v;
            // Broad hills plus finer detail. The second seed keeps the detail from repeating the
            // pattern of the hills.
            const float hills = 0.45f * SmoothNoise(float(x) / 45, float(y) / 45, seed) +
                                0.14f * SmoothNoise(float(x) / 11, float(y) / 11, seed + 1);
            // The noise adds 0 to 0.59. The centre is therefore at least 0.42, which is band 3,
            // the first one after the blues, while an edge with a coast of 1 reaches 0.26 at most
            // and stays blue.
            picture->SetPixel(x, y, GetTerrainColour(0.42f + hills - 0.75f * coast));
        }
    }
    return picture;
}

std::unique_ptr<Texture> PaintOutline() {
    constexpr int kSize = 128;
    auto picture = std::make_unique<Texture>(kSize, kSize);
    for (int y = 0; y < kSize; ++y) {
        for (int x = 0; x < kSize; ++x) {
            const Vec2 place = Vec2(x, y) * 2.f / float(kSize - 1) - 1.f;
            // The squares are squared again by length, so this is the fourth root of x^4 + y^4,
            // whose contours are squares with rounded corners.
            const float distance = std::sqrt(glm::length(place * place));
            // The line is strongest at 0.95 and fades out at 0.915 and 0.985, just inside the
            // texture's edge. The area within gets a faint fill of 0.14.
            const float border = Clamp01(1 - std::abs(distance - 0.95f) / 0.035f);
            picture->SetPixel(x, y, {1, 0.85f, 0.45f, std::max(border, distance < 0.95f ? 0.14f : 0)});
        }
    }
    return picture;
}

/// Rotates the mesh in the opposite direction to the node's building rotation, so that the building stands upright.
std::unique_ptr<ObjectTemplate> MakeBuilding(const std::string& name, PropShape shape, float scale,
                                             const Vec3& rotation) {
    SceneObject& building = SceneObject::CreateTemplate(name);
    SceneObject& model = SceneObject::Create("Model", &building);
    // The node's rotation times its own inverse cancels out, which leaves a tilt of -20 degrees
    // and a turn of 155.
    model.SetLocalRotation(glm::inverse(FromEuler(rotation)) * FromEuler(-20, 0, 0) * FromEuler(0, 155, 0));
    model.SetLocalScale(Vec3(scale));
    auto& renderer = model.Add<MeshRenderer>();
    renderer.mesh = &MakePropMesh(shape);
    renderer.sharedMaterials = {&NewSculptedMaterial(name)};
    return std::make_unique<ObjectTemplate>(building);
}

const AssetRule world(DungeonHudConfig::WorldMapName, [](const std::string& name) { return PaintTerrain(name); });
const AssetRule chapters("Map_Zhangjieditu_*", [](const std::string& name) { return PaintTerrain(name); });
// The name is ignored, so all lands share one outline shape.
const AssetRule outlines("Orvik_Line_*", [](const std::string&) { return PaintOutline(); });

// The names of these three rules must equal the values in NodeTypeModel, and each rotation must be
// the one that the node applies.
const AssetRule altar("ChallengeJiTan", [](const std::string& name) {
    return MakeBuilding(name, PropShape::Crystal, 0.3f, DungeonHudConfig::GeneralModelRotation);
});
const AssetRule trap("ChallengeXianJing", [](const std::string& name) {
    return MakeBuilding(name, PropShape::Rock, 0.25f, DungeonHudConfig::GeneralModelRotation);
});
const AssetRule box("ChallengeBaoXiang", [](const std::string& name) {
    return MakeBuilding(name, PropShape::Chest, 0.35f, DungeonHudConfig::BoxModelRotation);
});

}  // namespace

}  // namespace game
