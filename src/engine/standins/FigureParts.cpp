/*
 * Builds the parts of a figure from balls, rods, domes and boxes, placed around a skeleton at rest
 * whose face looks along +z. A part is made by a short-lived Tailor that draws into the caller's
 * Sculptor. Follow picks the bone that the next shapes move with, and the sculptor's side count
 * and outline stay in force in the same way until they are set again. The order of calls therefore
 * matters: a helper that changes the bone, sides or outline also changes what its caller draws
 * afterwards. The look's kind chooses between hero, miner and monster shapes, and its trade
 * refines them.
 */
#include "engine/standins/FigureLook.h"
#include "engine/standins/Palette.h"
#include "engine/standins/Sculptor.h"
#include "engine/standins/Skeleton.h"

namespace engine {

namespace {

using Kind = FigureLook::Kind;
using Trade = FigureLook::Trade;

constexpr Colour kSteel = Rgb(0xd3dce6);
constexpr Colour kGold = Rgb(0xffcf45);
constexpr Colour kWood = Rgb(0x9a6638);
constexpr Colour kLeather = Rgb(0x63412c);
constexpr Colour kIvory = Rgb(0xfff4dc);
constexpr Colour kDark = Rgb(0x2b2030);
constexpr Colour kMouth = Rgb(0x8a3b36);
constexpr float kOutline = 0.018f;
// Factors for x, and for yaw or roll, that mirror a shape to the other side of the body.
constexpr float kBothSides[] = {-1, 1};

/// Shapes the parts of one figure, in the space of the resting skeleton.
class Tailor {
public:
    // Sets the outline anew for each part, because Head leaves the sculptor with an outline of 0.
    Tailor(Sculptor& sculptor, const FigureLook& look) : shapes(sculptor), look(look) { shapes.outline = kOutline; }

    void Head() {
        Follow("Head");
        shapes.sides = 14;
        shapes.Ball({0, 1.35f, 0}, {0.36f, 0.32f, 0.33f}, skin);
        // The hair is a larger ball moved back. In front it ends at z = 0.345 - 0.065 = 0.28,
        // behind the skin's 0.33, so the face stays free, while at the top it reaches 1.735 and
        // covers the skin's 1.67.
        if (look.kind != Kind::Monster) shapes.Ball({0, 1.4f, -0.065f}, {0.385f, 0.335f, 0.345f}, hair);
        shapes.sides = 8;
        if (look.kind == Kind::Monster) Horns();
        // Miners get no headgear here; their hard hat is the separate part Hat.
        if (look.kind == Kind::Hero) Headgear();
        // Comes last because it sets the outline to 0 and doesn't restore it, which would strip
        // horns and headgear of theirs.
        Face();
    }

    void Armor() {
        const Vec3 chest = Follow("Chest");
        shapes.sides = 10;
        shapes.Ball(chest, {0.24f, 0.25f, 0.2f}, look.kind == Kind::Monster ? skin : cloth);
        if (look.kind == Kind::Hero) {
            shapes.Ball({0, 1.02f, 0}, {0.21f, 0.07f, 0.19f}, kIvory);
            // The cape.
            shapes.Dome({0, 0.42f, -0.3f}, {0.31f, 0.64f, 0.09f}, cloth, {16, 0, 0});
        }
        // From here on the shapes move with the hips, so that the figure can bend between chest
        // and belt.
        Follow("Hips");
        const bool hasRobe = look.kind == Kind::Hero && look.trade == Trade::Wizard;
        // A wizard's robe reaches down to 0.28 and flares to a radius of 0.3; the others end at
        // 0.44 with 0.25. Both narrow to 0.19 at the waist.
        shapes.Rod({0, hasRobe ? 0.28f : 0.44f, 0}, {0, 0.68f, 0}, hasRobe ? 0.3f : 0.25f, 0.19f, cloth);
        shapes.outline = 0;
        // At its lower edge the clothing beneath has a radius of about 0.21, so the belt's 0.225
        // stands out just enough to be seen. The buckle's front, at z = 0.235, lies further out
        // again.
        shapes.Rod({0, 0.61f, 0}, {0, 0.68f, 0}, 0.225f, 0.215f, kLeather);
        shapes.Box({0, 0.645f, 0.215f}, {0.1f, 0.09f, 0.04f}, kGold);
        shapes.outline = kOutline;
        shapes.sides = 7;
        for (const std::string side : {"Left", "Right"}) Limbs(side);
    }

    void Weapon() {
        const Vec3 grip = Follow("RightProp");
        // A point relative to the grip. Weapons extend forwards along z from the hand, and a
        // negative value lies behind it.
        const auto along = [&](float forward, float up = 0) { return grip + Vec3(0, up, forward); };
        shapes.sides = 6;
        if (look.kind == Kind::Miner) {
            shapes.Rod(along(-0.15f), along(0.62f), 0.03f, 0.03f, kWood);
            // The two points of the pick start at 0.58 and end at 0.5, so they curve slightly back
            // towards the hand. An end radius of 0 makes a rod a spike.
            for (const float side : kBothSides) shapes.Rod(along(0.58f), along(0.5f, 0.34f * side), 0.06f, 0, kSteel);
        } else if (look.kind == Kind::Monster) {
            shapes.Rod(along(-0.12f), along(0.55f), 0.03f, 0.1f, kWood);
            shapes.Ball(along(0.58f), 0.13f, kWood);
            // The spikes reach 0.25 from the shaft, so 0.12 of them shows outside the ball of
            // radius 0.13.
            for (const float side : kBothSides) shapes.Rod(along(0.56f), along(0.6f, 0.25f * side), 0.07f, 0, kIvory);
        } else {
            HeroWeapon(grip);
        }
    }

    /// A hard hat with a lamp.
    void Hat() {
        Follow("Head");
        shapes.sides = 12;
        const Paint shell{Lerp(look.cloth, kGold, 0.6f), Tint::Equipment};
        shapes.Dome({0, 1.5f, -0.03f}, {0.41f, 0.31f, 0.42f}, shell, {-8, 0, 0});
        // The brim is a flattened ball with the same tilt as the shell. The two tilts must change
        // together.
        shapes.Ball({0, 1.51f, 0.05f}, {0.43f, 0.035f, 0.46f}, shell, {-8, 0, 0});
        shapes.sides = 8;
        shapes.Rod({0, 1.66f, 0.22f}, {0, 1.68f, 0.37f}, 0.08f, 0.095f, kSteel);
        // Shaded doesn't clamp, so the lens gets channels above 1.
        shapes.Ball({0, 1.68f, 0.37f}, {0.07f, 0.07f, 0.04f}, Shaded(kIvory, 1.5f));
    }

    void Wing() {
        Follow("Chest");
        const Colour feather = Lerp(look.cloth, Colour::white, 0.7f);
        // Three feathers a side fan out from 35 degrees upwards to 22 downwards. Both x and the
        // roll take the factor, as mirroring the place alone would leave the two wings tilted the
        // same way.
        for (const float side : kBothSides) {
            shapes.Ball({0.48f * side, 1.12f, -0.3f}, {0.42f, 0.12f, 0.04f}, feather, {0, 0, 35 * side});
            shapes.Ball({0.42f * side, 0.93f, -0.29f}, {0.34f, 0.1f, 0.04f}, feather, {0, 0, 8 * side});
            shapes.Ball({0.33f * side, 0.78f, -0.28f}, {0.25f, 0.08f, 0.04f}, cloth, {0, 0, -22 * side});
        }
    }

    /// A pouch at the belt.
    void Pendant() {
        Follow("Hips");
        shapes.Ball({-0.2f, 0.52f, 0.2f}, {0.09f, 0.1f, 0.08f}, cloth);
        shapes.Ball({-0.19f, 0.63f, 0.19f}, 0.04f, kGold);
    }

private:
    // Binds the following shapes to the bone and returns its resting place, from which they are
    // measured. Used as an argument, it still binds in time, since arguments are evaluated before
    // the shape is added.
    Vec3 Follow(const std::string& bone) {
        const Vec3 place = GetRestingPlace(bone);
        shapes.Follow(bone, place);
        return place;
    }

    // Draws eyes and mouth with the side count that Horns, Headgear or Head left behind. Monsters
    // get yellow eyes, brows and tusks; heroes and miners share the friendly face.
    void Face() {
        shapes.outline = 0;
        const bool isFierce = look.kind == Kind::Monster;
        for (const float side : kBothSides) {
            const Vec3 eye{0.135f * side, 1.32f, 0.295f};
            const Vec3 outwards{0, 22 * side, 0};
            if (isFierce) {
                shapes.Ball(eye, {0.075f, 0.065f, 0.03f}, Shaded(kGold, 1.2f), outwards);
                // The pupil sits in front of the eyeball and 0.01 nearer to the nose, hence the
                // minus before the side.
                shapes.Ball(eye + Vec3(-0.01f * side, 0, 0.025f), {0.028f, 0.045f, 0.02f}, kDark);
                shapes.Box(eye + Vec3(0, 0.065f, 0.01f), {0.18f, 0.045f, 0.05f}, kDark, {0, 22 * side, 22 * side});
                shapes.Rod({0.08f * side, 1.16f, 0.27f}, {0.095f * side, 1.26f, 0.32f}, 0.03f, 0, kIvory);
                continue;
            }
            shapes.Ball(eye, {0.048f, 0.072f, 0.03f}, {kDark, Tint::Eyes}, outwards);
            // The glint isn't mirrored: it lies towards +x in both eyes, as if from one light.
            shapes.Ball(eye + Vec3(0.014f, 0.028f, 0.024f), 0.018f, Shaded(Colour::white, 1.4f));
            shapes.Ball({0.215f * side, 1.23f, 0.225f}, {0.055f, 0.035f, 0.02f}, Rgb(0xf59a8e), {18, 40 * side, 0});
        }
        // A dome upside down is a smile.
        if (isFierce) shapes.Ball({0, 1.19f, 0.28f}, {0.11f, 0.02f, 0.015f}, kMouth);
        else shapes.Dome({0, 1.215f, 0.297f}, {0.055f, 0.05f, 0.012f}, kMouth, {28, 0, 180});
    }

    void Horns() {
        // A monster's trade has no other effect on its shapes than this choice between one horn in
        // the middle and a pair.
        const bool hasOneHorn = look.trade == Trade::Wizard || look.trade == Trade::Ranger;
        if (hasOneHorn) shapes.Rod({0, 1.6f, 0.08f}, {0, 1.92f, 0.16f}, 0.09f, 0, kIvory);
        for (const float side : kBothSides) {
            // Ears, which monsters have with either kind of horns.
            shapes.Rod({0.3f * side, 1.36f, 0}, {0.62f * side, 1.5f, -0.06f}, 0.1f, 0, skin);
            if (!hasOneHorn) shapes.Rod({0.17f * side, 1.57f, 0.04f}, {0.29f * side, 1.86f, 0.08f}, 0.08f, 0, kIvory);
        }
    }

    void Headgear() {
        shapes.sides = 12;
        switch (look.trade) {
            case Trade::Knight:
                shapes.Dome({0, 1.47f, -0.04f}, {0.42f, 0.32f, 0.41f}, kSteel, {-14, 0, 0});
                shapes.Ball({0, 1.8f, -0.12f}, {0.06f, 0.14f, 0.26f}, cloth, {-20, 0, 0});
                break;
            case Trade::Wizard:
                shapes.Ball({0, 1.57f, -0.02f}, {0.52f, 0.04f, 0.5f}, cloth, {-14, 0, 0});
                shapes.Rod({0, 1.57f, -0.05f}, {0, 2.15f, -0.22f}, 0.37f, 0, cloth);
                shapes.Ball({0, 2.14f, -0.22f}, 0.055f, kGold);
                break;
            case Trade::Ranger:
                shapes.Dome({0, 1.59f, -0.06f}, {0.36f, 0.22f, 0.41f}, cloth, {-14, 0, 8});
                shapes.Ball({0.27f, 1.8f, -0.12f}, {0.035f, 0.22f, 0.07f}, kIvory, {-30, 0, -20});
                shapes.Ball({0, 1.22f, -0.4f}, {0.11f, 0.2f, 0.11f}, hair, {20, 0, 0});
                break;
            case Trade::Raider:
                shapes.Dome({0, 1.52f, -0.05f}, {0.4f, 0.27f, 0.39f}, darkCloth, {-10, 0, 0});
                for (const float side : kBothSides)
                    shapes.Rod({0.28f * side, 1.58f, 0}, {0.55f * side, 1.88f, 0}, 0.09f, 0, kIvory);
                break;
            case Trade::Noble:
                shapes.Rod({0, 1.66f, 0}, {0, 1.78f, 0}, 0.17f, 0.2f, kGold);
                shapes.sides = 6;
                for (int point = 0; point < 5; ++point) {
                    // Five points at steps of 72 degrees, the first one facing forwards. They lean
                    // outwards, from a radius of 0.15 at the foot to 0.2 at the tip, as the band
                    // below widens too.
                    const Vec3 out = FromEuler(0, 72.0f * float(point), 0) * worldForward;
                    shapes.Rod(Vec3(0, 1.76f, 0) + out * 0.15f, Vec3(0, 1.92f, 0) + out * 0.2f, 0.06f, 0, kGold);
                }
                for (const float side : kBothSides)
                    shapes.Ball({0.36f * side, 1.24f, -0.1f}, {0.1f, 0.2f, 0.12f}, hair);
                break;
        }
    }

    void HeroWeapon(const Vec3& grip) {
        const auto along = [&](float forward, float up = 0) { return grip + Vec3(0, up, forward); };
        switch (look.trade) {
            // A knight carries a noble's sword as well as the shield. Shield binds to the left
            // hand, so the sword must bind to the right one again, or it would move with the
            // shield.
            case Trade::Knight: Shield(); [[fallthrough]];
            case Trade::Noble:
                Follow("RightProp");
                shapes.Rod(along(-0.13f), along(0.12f), 0.03f, 0.03f, kLeather);
                shapes.Ball(along(0.12f), {0.045f, 0.15f, 0.04f}, kGold);
                shapes.Rod(along(0.12f), along(0.68f), 0.055f, 0.07f, kSteel);
                shapes.Rod(along(0.68f), along(0.85f), 0.07f, 0, kSteel);
                break;
            case Trade::Wizard:
                shapes.Rod(along(-0.35f), along(0.68f), 0.025f, 0.035f, kWood);
                shapes.Ball(along(0.66f), {0.08f, 0.08f, 0.04f}, kGold);
                shapes.Ball(along(0.78f), 0.11f, Lerp(look.cloth, Colour::white, 0.5f));
                break;
            case Trade::Ranger:
                shapes.Rod(along(-0.4f), along(0.75f), 0.025f, 0.025f, kWood);
                shapes.Ball(along(0.7f), 0.06f, cloth);
                shapes.Rod(along(0.74f), along(1.05f), 0.07f, 0, kSteel);
                break;
            case Trade::Raider:
                shapes.Rod(along(-0.15f), along(0.72f), 0.03f, 0.03f, kWood);
                for (const float side : kBothSides)
                    shapes.Ball(along(0.55f, 0.14f * side), {0.03f, 0.13f, 0.18f}, kSteel);
                break;
        }
    }

    void Shield() {
        const Vec3 centre = Follow("LeftProp") + Vec3(-0.09f, 0.06f, 0);
        shapes.sides = 10;
        // The roll of 90 degrees turns the dome's top towards -x, the direction in which the
        // shield is set off from the hand. The gold boss reaches 0.1 that way and so pokes through
        // the dome, which is 0.07 deep.
        shapes.Dome(centre, {0.23f, 0.07f, 0.23f}, cloth, {0, 0, 90});
        shapes.sides = 6;
        shapes.Ball(centre + Vec3(-0.06f, 0, 0), {0.04f, 0.07f, 0.07f}, kGold);
    }

    // Each rod follows the bone at its upper joint and ends at the resting place of the next one.
    // The lower end is given first, so the first radius belongs to it.
    void Limbs(const std::string& side) {
        const bool isBare = look.kind == Kind::Monster;
        const Vec3 shoulder = Follow(side + "UpperArm");
        shapes.Ball(shoulder, 0.1f, look.kind == Kind::Hero && look.trade == Trade::Knight ? Paint(kSteel) : cloth);
        shapes.Rod(GetRestingPlace(side + "LowerArm"), shoulder, 0.065f, 0.07f, isBare ? skin : cloth);
        const Vec3 elbow = Follow(side + "LowerArm");
        shapes.Rod(GetRestingPlace(side + "Hand"), elbow + Vec3(0, 0.03f, 0), 0.06f, 0.06f, skin);
        shapes.Ball(Follow(side + "Hand"), 0.085f, skin);

        const Vec3 hip = Follow(side + "UpperLeg");
        shapes.Rod(GetRestingPlace(side + "LowerLeg"), hip, 0.08f, 0.09f, isBare ? skin : darkCloth);
        const Vec3 knee = Follow(side + "LowerLeg");
        const Paint boot = isBare ? skin : Paint(kLeather);
        // Starts 0.03 above the knee, inside the thigh, so that the two rods overlap and a bent
        // knee shows no gap. The forearm is raised at the elbow in the same way.
        shapes.Rod(GetRestingPlace(side + "Foot"), knee + Vec3(0, 0.03f, 0), 0.075f, 0.085f, boot);
        shapes.Ball(Follow(side + "Foot") + Vec3(0, -0.02f, 0.05f), {0.1f, 0.08f, 0.15f}, boot);
    }

    Sculptor& shapes;
    const FigureLook& look;
    // These paints read look while the Tailor is constructed, so look must stay declared before
    // them.
    const Paint skin{look.skin, Tint::Skin};
    const Paint hair{look.hair, Tint::Hair};
    const Paint cloth{look.cloth, Tint::Equipment};
    // Names no tint, so it has Paint's default instead of the Equipment tint of cloth.
    const Paint darkCloth{Shaded(look.cloth, 0.62f)};
};

}  // namespace

// Adds to what the sculptor already holds and doesn't finish the mesh, which is left to the
// caller.
void SculptFigurePart(Sculptor& sculptor, FigurePart part, const FigureLook& look) {
    Tailor tailor(sculptor, look);
    switch (part) {
        case FigurePart::Head: return tailor.Head();
        case FigurePart::Armor: return tailor.Armor();
        case FigurePart::Weapon: return tailor.Weapon();
        case FigurePart::Hat: return tailor.Hat();
        case FigurePart::Wing: return tailor.Wing();
        case FigurePart::Pendant: return tailor.Pendant();
    }
}

}  // namespace engine
