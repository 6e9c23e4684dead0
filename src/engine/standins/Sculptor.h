#pragma once

#include "engine/stage/looks/Mesh.h"

#include <span>
#include <string>
#include <vector>

namespace engine {

class Material;

/// Which colour of a material ("_Tint1" to "_Tint4") takes the place of a shape's own, when the material has it.
enum class Tint { None, Skin, Hair, Eyes, Equipment };

/// The colour of a shape.
struct Paint {
    Paint(const Colour& colour, Tint tint = Tint::None) : colour(colour), tint(tint) {}

    Colour colour;
    Tint tint;
};

/// Puts a mesh together from simple coloured shapes. The settings hold for the shapes that follow.
class Sculptor {
public:
    /// The corners of a round shape's cross-section.
    int sides = 8;
    /// Flat faces instead of a smooth surface.
    bool isFaceted = false;
    /// The width of a dark line around each shape.
    float outline = 0;

    /// Binds the following shapes to a bone that stands, unturned, at this place.
    void Follow(const std::string& bone, const Vec3& place);
    /// In the order in which the mesh counts them.
    const std::vector<std::string>& GetBones() const { return bones; }

    void Ball(const Vec3& centre, const Vec3& radii, const Paint& paint, const Vec3& angles = Vec3(0));
    void Ball(const Vec3& centre, float radius, const Paint& paint) { Ball(centre, Vec3(radius), paint); }
    /// The upper half of a ball.
    void Dome(const Vec3& centre, const Vec3& radii, const Paint& paint, const Vec3& angles = Vec3(0));
    /// A cylinder, or a cone where one radius is 0.
    void Rod(const Vec3& from, const Vec3& to, float fromRadius, float toRadius, const Paint& paint);
    void Box(const Vec3& centre, const Vec3& size, const Paint& paint, const Vec3& angles = Vec3(0));
    /// A box that narrows to a ridge along x.
    void Roof(const Vec3& base, const Vec3& size, const Paint& paint);
    /// A flat disc that faces up and blends from one colour to another.
    void Disc(const Vec3& centre, float radius, const Colour& inner, const Colour& outer);
    /// A flat face, seen from the side on which its corners go round clockwise.
    void Face(std::span<const Vec3> corners, const Paint& paint);

    /// Hands over what was made, as a new asset.
    Mesh& Finish(std::string name);

private:
    /// Turns a profile of (radius, height) points, listed from the bottom, about the y axis.
    void Lathe(const Mat4& place, std::span<const Vec2> profile, const Paint& paint);
    /// A ball from a latitude in degrees up to its top.
    void Globe(const Mat4& place, float lowestLatitude, const Paint& paint);
    void AddOutline(int firstVertex, size_t firstCorner);
    int AddVertex(const Vec3& place, const Vec3& normal, const Paint& paint);
    void AddTriangle(int a, int b, int c) { corners.insert(corners.end(), {a, b, c}); }

    MeshArrays arrays;
    std::vector<int> corners;
    std::vector<std::string> bones;
    int bone = -1;
};

/// A new material that shows the colours of a Sculptor's mesh in the light.
Material& NewSculptedMaterial(std::string name);

}  // namespace engine
