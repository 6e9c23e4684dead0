/*
 * Models scenery from simple shapes and offers it as assets under "StandIns/Props/". The asset
 * rule turns the last part of a path into a PropShape, and MakePropMesh has Sculpt call the
 * function for that shape and then stretches the finished mesh to the wanted size. The models
 * stand on y = 0, and doors and locks face -z. The optional colour replaces the prop's main
 * colour, while details such as stone, wood and gold keep theirs.
 */
#include "engine/standins/Props.h"

#include "engine/assets/AssetRule.h"
#include "engine/assets/ObjectTemplate.h"
#include "engine/base/maths/Random.h"
#include "engine/stage/looks/Material.h"
#include "engine/stage/looks/Renderer.h"
#include "engine/standins/Palette.h"
#include "engine/standins/Sculptor.h"

#include <algorithm>

namespace engine {

namespace {

constexpr Colour kWood = Rgb(0x96653c);
constexpr Colour kDarkWood = Rgb(0x5f402a);
constexpr Colour kStone = Rgb(0xa9adb5);
constexpr Colour kPlaster = Rgb(0xf6e8cb);
constexpr Colour kGold = Rgb(0xffcf45);
constexpr Colour kLeaves = Rgb(0x55a845);
constexpr float kBothSides[] = {-1, 1};

/// Triangles of slightly different shades, so that a player sees the hero move over it.
void Ground(Sculptor& shapes, const Colour& colour, const Vec3& size) {
    // Cells are about 1.6 units wide: a size of 16 gives 10 columns, and from 102.4 on the limit
    // of 64 holds and the cells grow instead. At least one cell remains for tiny sizes.
    const int columns = int(std::clamp(size.x / 1.6f, 1.0f, 64.0f));
    const int rows = int(std::clamp(size.z / 1.6f, 1.0f, 64.0f));
    // A corner in a square from -0.5 to 0.5, which MakePropMesh stretches later. Corners on the
    // rim don't stray, so the edges stay straight. Inner ones move by at most 0.3 of a cell, which
    // leaves neighbours 0.4 apart and keeps triangles from folding over.
    const auto corner = [&](int column, int row) {
        const bool isInside = column > 0 && column < columns && row > 0 && row < rows;
        // Seeded by the corner's own position, so that all triangles that share a corner get the
        // same point and no cracks open. The factor 100 exceeds the 64 possible columns, so no two
        // corners share a seed.
        const Vec2 stray = isInside ? Random(row * 100 + column).InsideUnitCircle() * 0.3f : Vec2(0);
        return Vec3((float(column) + stray.x) / float(columns) - 0.5f, 0, (float(row) + stray.y) / float(rows) - 0.5f);
    };
    // A fixed seed gives the same pattern of shades each time.
    Random random(1);
    const auto shade = [&] { return Shaded(colour, random.Range(0.965f, 1.035f)); };
    for (int z = 0; z < rows; ++z) {
        for (int x = 0; x < columns; ++x) {
            // The two triangles share the diagonal and have the same winding, so both face
            // upwards.
            shapes.Face({{corner(x, z), corner(x, z + 1), corner(x + 1, z)}}, shade());
            shapes.Face({{corner(x + 1, z), corner(x, z + 1), corner(x + 1, z + 1)}}, shade());
        }
    }
}

void Patch(Sculptor& shapes, const Colour& colour) {
    shapes.sides = 18;
    // Lies slightly above 0, since a disc at the very height of the ground would flicker against
    // it.
    shapes.Disc({0, 0.015f, 0}, 0.5f, colour, colour);
}

void Tree(Sculptor& shapes, const Colour& colour) {
    shapes.Rod({0, 0, 0}, {0, 1.6f, 0}, 0.26f, 0.16f, kWood);
    // The crown reaches down to about 1.35 and so hides the trunk's end at 1.6.
    shapes.Ball({0, 2.4f, 0}, {1.15f, 1.05f, 1.15f}, colour, {12, 0, 8});
    shapes.Ball({0.75f, 1.85f, -0.3f}, Vec3(0.7f), Shaded(colour, 1.12f), {30, 20, 0});
    shapes.Ball({-0.7f, 1.95f, 0.25f}, Vec3(0.75f), Shaded(colour, 0.9f), {0, 40, 25});
}

void Pine(Sculptor& shapes, const Colour& colour) {
    shapes.Rod({0, 0, 0}, {0, 0.9f, 0}, 0.2f, 0.16f, kDarkWood);
    // Three cones with their bases at 0.7, 1.55 and 2.4 and a height of 1.5. The tip of one, such
    // as 2.2 for the lowest, ends inside the next. Higher ones are narrower and brighter.
    for (const float tier : {0.0f, 1.0f, 2.0f}) {
        const Vec3 base{0, 0.7f + tier * 0.85f, 0};
        shapes.Rod(base, base + Vec3(0, 1.5f, 0), 1.15f - tier * 0.27f, 0, Shaded(colour, 1 + tier * 0.09f));
    }
}

void Bush(Sculptor& shapes, const Colour& colour) {
    shapes.Ball({0, 0.25f, 0}, {0.55f, 0.48f, 0.55f}, colour, {10, 0, 10});
    shapes.Ball({0.45f, 0.15f, -0.15f}, 0.36f, Shaded(colour, 1.12f));
}

void Flowers(Sculptor& shapes, const Colour& colour) {
    shapes.sides = 5;
    for (const Vec3& blossom : {Vec3(0, 0.3f, 0), Vec3(0.28f, 0.2f, 0.12f), Vec3(-0.16f, 0.22f, 0.26f)}) {
        // The stem starts on the ground at 0.8 of the blossom's distance from the middle, so outer
        // flowers lean outwards.
        shapes.Rod(blossom * Vec3(0.8f, 0, 0.8f), blossom, 0.04f, 0, kLeaves);
        shapes.Ball(blossom, {0.12f, 0.05f, 0.12f}, colour);
    }
}

void Rock(Sculptor& shapes, const Colour& colour) {
    shapes.Ball({0, 0.25f, 0}, {0.75f, 0.6f, 0.6f}, colour, {20, 10, 15});
    shapes.Ball({0.65f, 0.08f, -0.35f}, {0.35f, 0.28f, 0.3f}, Shaded(colour, 0.9f), {40, 0, 30});
}

void Mountain(Sculptor& shapes, const Colour& colour) {
    shapes.Rod({0, 0, 0}, {0, 5.5f, 0}, 6, 1.7f, colour);
    // The snow begins with the radius of 1.7 at which the rock ends, so the slope continues
    // without a step. A change to one must be made to both.
    shapes.Rod({0, 5.5f, 0}, {0, 7.7f, 0}, 1.7f, 0, Rgb(0xf4f7fb));
    shapes.Rod({4.2f, 0, -1.5f}, {4.2f, 4.2f, -1.5f}, 3.8f, 0, Shaded(colour, 0.92f));
}

void Crystal(Sculptor& shapes, const Colour& colour) {
    shapes.sides = 5;
    shapes.Dome({0, 0, 0}, {0.7f, 0.3f, 0.65f}, Shaded(kStone, 0.7f));
    for (const Vec3& tip : {Vec3(0.05f, 1.5f, 0), Vec3(0.65f, 0.9f, -0.15f), Vec3(-0.55f, 0.8f, -0.25f)}) {
        // A crystal widens over the first three quarters of the way to its tip and then closes to
        // a point. As it starts near the origin, the place of the tip also sets its lean.
        shapes.Rod(tip * 0.05f, tip * 0.75f, 0.14f, 0.22f, colour);
        shapes.Rod(tip * 0.75f, tip, 0.22f, 0, Lerp(colour, Colour::white, 0.45f));
    }
}

void House(Sculptor& shapes, const Colour& colour) {
    shapes.Box({0, 0.15f, 0}, {4.2f, 0.3f, 3.4f}, kStone);
    shapes.Box({0, 1.3f, 0}, {4, 2.6f, 3.2f}, kPlaster);
    shapes.Roof({0, 2.5f, 0}, {4.7f, 1.7f, 4}, colour);
    shapes.Box({1.2f, 3.8f, 0.5f}, {0.55f, 1.3f, 0.55f}, kStone);
    shapes.Box({0, 1, -1.62f}, {0.95f, 1.9f, 0.2f}, kWood);
    for (const float side : kBothSides) {
        shapes.Box({1.95f * side, 1.3f, -1.55f}, {0.22f, 2.5f, 0.22f}, kDarkWood);
        shapes.Box({1.2f * side, 1.5f, -1.6f}, {0.75f, 0.8f, 0.1f}, kDarkWood);
        // The pane is a little thicker than its frame and set further out: its front is at z =
        // -1.68, the frame's at -1.65. Otherwise the frame would cover it.
        shapes.Box({1.2f * side, 1.5f, -1.62f}, {0.55f, 0.6f, 0.12f}, Rgb(0x9fdcf5));
    }
}

void Tower(Sculptor& shapes, const Colour& colour) {
    shapes.sides = 8;
    shapes.Rod({0, 0, 0}, {0, 4.2f, 0}, 1.4f, 1.2f, kStone);
    shapes.Rod({0, 4, 0}, {0, 4.7f, 0}, 1.3f, 1.55f, kPlaster);
    shapes.Rod({0, 4.7f, 0}, {0, 7, 0}, 1.8f, 0, colour);
    shapes.Box({0, 0.9f, -1.25f}, {0.85f, 1.8f, 0.35f}, kWood);
    shapes.Box({0, 3.1f, -1.15f}, {0.35f, 0.65f, 0.25f}, kDarkWood);
}

void Gate(Sculptor& shapes, const Colour& colour) {
    // Leaves a passage 2.5 wide, from -1.25 to 1.25, and 3.05 high up to the beam.
    for (const float side : kBothSides) shapes.Box({1.6f * side, 1.6f, 0}, {0.7f, 3.2f, 0.7f}, kStone);
    shapes.Box({0, 3.3f, 0}, {4.3f, 0.5f, 0.9f}, kPlaster);
    shapes.Roof({0, 3.55f, 0}, {4.8f, 0.7f, 1.5f}, colour);
}

void Pillar(Sculptor& shapes, const Colour& colour) {
    shapes.Rod({0, 0, 0}, {0, 3, 0}, 0.38f, 0.32f, colour);
    for (const float height : {0.15f, 3.0f}) shapes.Box({0, height, 0}, {1, 0.3f, 1}, Shaded(colour, 0.92f));
}

void Fence(Sculptor& shapes, const Colour& colour) {
    for (const float x : {-1.0f, 0.0f, 1.0f}) shapes.Box({x, 0.45f, 0}, {0.15f, 0.9f, 0.15f}, colour);
    for (const float y : {0.35f, 0.7f}) shapes.Box({0, y, 0}, {2.3f, 0.12f, 0.07f}, Shaded(colour, 1.15f));
}

void Torch(Sculptor& shapes, const Colour& colour) {
    shapes.Rod({0, 0, 0}, {0, 1.4f, 0}, 0.08f, 0.06f, kDarkWood);
    shapes.Rod({0, 1.35f, 0}, {0, 1.55f, 0}, 0.08f, 0.22f, Shaded(kStone, 0.6f));
    // The flame's foot, with a radius of 0.17, fits into the cup's rim of 0.22. Only the flame
    // takes the prop's colour.
    shapes.Rod({0, 1.55f, 0}, {0, 2.05f, 0}, 0.17f, 0, Shaded(colour, 1.5f));
}

void Crate(Sculptor& shapes, const Colour& colour) {
    shapes.Box({0, 0.4f, 0}, Vec3(0.8f), colour);
    for (const float y : {0.08f, 0.7f}) shapes.Box({0, y, 0}, {0.86f, 0.14f, 0.86f}, Shaded(colour, 0.7f));
}

void Chest(Sculptor& shapes, const Colour& colour) {
    shapes.sides = 8;
    shapes.Box({0, 0.22f, 0}, {0.96f, 0.44f, 0.62f}, colour);
    // The lid is a lying cylinder whose lower half is sunk into the box. Its radius of 0.31 is
    // half the box's depth of 0.62, so the curve meets the front and back edges.
    shapes.Rod({-0.47f, 0.44f, 0}, {0.47f, 0.44f, 0}, 0.31f, 0.31f, Shaded(colour, 1.15f));
    for (const float side : kBothSides)
        shapes.Rod({0.26f * side, 0.44f, 0}, {0.36f * side, 0.44f, 0}, 0.34f, 0.34f, kGold);
    shapes.Box({0, 0.42f, -0.32f}, {0.16f, 0.2f, 0.06f}, kGold);
}

void Cart(Sculptor& shapes, const Colour& colour) {
    shapes.Box({0, 0.55f, 0}, {1.4f, 0.6f, 0.9f}, kDarkWood);
    for (const float side : kBothSides) {
        // One cylinder makes two opposite wheels: it runs right through below the bed, which is
        // 0.9 deep, and shows 0.07 on either side. Its radius equals its height, so it touches the
        // ground.
        shapes.Rod({0.45f * side, 0.24f, -0.52f}, {0.45f * side, 0.24f, 0.52f}, 0.24f, 0.24f, Shaded(kStone, 0.6f));
        shapes.Ball({0.28f * side, 0.88f, 0}, {0.38f, 0.28f, 0.36f}, colour, {20 * side, 0, 15});
    }
}

// Passes the size to Ground alone, which needs it to choose its number of cells. It doesn't scale
// anything by it; MakePropMesh does that for each shape.
void Sculpt(Sculptor& shapes, PropShape shape, const std::optional<Colour>& colour, const Vec3& size) {
    const auto own = [&](uint32_t hex) { return colour.value_or(Rgb(hex)); };
    switch (shape) {
        case PropShape::Ground: return Ground(shapes, own(0x86bf5a), size);
        case PropShape::Patch: return Patch(shapes, own(0xd9bf8a));
        case PropShape::Block: return shapes.Box({0, 0.5f, 0}, Vec3(1), own(0xa9adb5));
        case PropShape::Tree: return Tree(shapes, own(0x55a845));
        case PropShape::Pine: return Pine(shapes, own(0x2f8455));
        case PropShape::Bush: return Bush(shapes, own(0x4c9c48));
        case PropShape::Flowers: return Flowers(shapes, own(0xfff1a0));
        case PropShape::Rock: return Rock(shapes, own(0xa9adb5));
        case PropShape::Mountain: return Mountain(shapes, own(0x8a97ab));
        case PropShape::Crystal: return Crystal(shapes, own(0x5cc8f5));
        case PropShape::House: return House(shapes, own(0xd0573f));
        case PropShape::Tower: return Tower(shapes, own(0x4673c4));
        case PropShape::Gate: return Gate(shapes, own(0xd0573f));
        case PropShape::Pillar: return Pillar(shapes, own(0xe6dfd0));
        case PropShape::Fence: return Fence(shapes, own(0x96653c));
        case PropShape::Torch: return Torch(shapes, own(0xff9a2e));
        case PropShape::Crate: return Crate(shapes, own(0xc39355));
        case PropShape::Chest: return Chest(shapes, own(0x9a5530));
        case PropShape::Cart: return Cart(shapes, own(0xffcf45));
    }
}

const AssetRule props("StandIns/Props/*", [](const std::string& path) -> std::unique_ptr<ObjectTemplate> {
    const std::string name = NameInPath(path);
    const auto shape = ParseEnum<PropShape>(name);
    // Checked before the template is created, so that an unknown name leaves nothing behind.
    if (!shape) return nullptr;
    SceneObject& prop = SceneObject::CreateTemplate(name);
    auto& renderer = prop.Add<MeshRenderer>();
    renderer.mesh = &MakePropMesh(*shape);
    renderer.sharedMaterials = {&NewSculptedMaterial(name)};
    return std::make_unique<ObjectTemplate>(prop);
});

}  // namespace

Mesh& MakePropMesh(PropShape shape, std::optional<Colour> colour, const Vec3& size) {
    Sculptor sculptor;
    sculptor.isFaceted = true;
    // The side count for shapes that don't set their own.
    sculptor.sides = 7;
    Sculpt(sculptor, shape, colour, size);
    Mesh& mesh = sculptor.Finish(std::string(ToText(shape)));
    for (Vec3& vertex : mesh.vertices) vertex *= size;
    for (Vec3& normal : mesh.normals)
        normal = Normalize(normal * Vec3(size.y * size.z, size.x * size.z, size.x * size.y));
    // Must follow the scaling, or the bounds would be those of the unscaled model.
    mesh.fixedBounds = mesh.GetBounds();
    return mesh;
}

}  // namespace engine
