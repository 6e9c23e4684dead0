#include "engine/standins/Skeleton.h"

#include <algorithm>
#include <stdexcept>
#include <vector>

namespace engine {

static std::vector<RestingBone> MakeSkeleton() {
    const std::string root(kRootBone);
    // Places don't build on those of the parents, so moving a bone here leaves its children where
    // they are. The way from Hips to Spine is the difference, 0.64 - 0.56 = 0.08.
    std::vector<RestingBone> bones{
        {root, "", {0, 0, 0}},
        {"FootNub", root, {0, 0, 0}},
        {"Hips", root, {0, 0.56f, 0}},
        {"Spine", "Hips", {0, 0.64f, 0}},
        {"Chest", "Spine", {0, 0.82f, 0}},
        {"ChestNub", "Chest", {0, 0.86f, 0}},
        {"Neck", "Chest", {0, 1.0f, 0}},
        {"Head", "Neck", {0, 1.05f, 0}},
        {"Jaw", "Head", {0, 1.15f, 0.2f}},
        {"HeadNub", "Head", {0, 1.8f, 0}},
    };
    for (const std::string side : {"Left", "Right"}) {
        // Mirrors the places: LeftHand is at x = -0.32 and RightHand at 0.32.
        const float x = side == "Left" ? -1 : 1;
        bones.insert(bones.end(), {
                                      {side + "Eye", "Head", {0.13f * x, 1.33f, 0.3f}},
                                      {side + "Shoulder", "Chest", {0.12f * x, 0.95f, 0}},
                                      {side + "UpperArm", side + "Shoulder", {0.26f * x, 0.93f, 0}},
                                      {side + "LowerArm", side + "UpperArm", {0.3f * x, 0.75f, 0}},
                                      {side + "Hand", side + "LowerArm", {0.32f * x, 0.57f, 0}},
                                      {side + "Prop", side + "Hand", {0.32f * x, 0.55f, 0}},
                                      {side + "UpperLeg", "Hips", {0.115f * x, 0.52f, 0}},
                                      {side + "LowerLeg", side + "UpperLeg", {0.12f * x, 0.3f, 0}},
                                      {side + "Foot", side + "LowerLeg", {0.12f * x, 0.1f, 0}},
                                      {side + "Toes", side + "Foot", {0.12f * x, 0.03f, 0.13f}},
                                  });
    }
    // Comes after the loop, which adds its parent.
    bones.push_back({"muzzle", "RightProp", {0.32f, 0.55f, 0.7f}});
    return bones;
}

std::span<const RestingBone> GetSkeleton() {
    // Made at the first call, even if several threads come at once, and constant from then on, so
    // spans of it stay valid while the program runs.
    static const std::vector<RestingBone> bones = MakeSkeleton();
    return bones;
}

Vec3 GetRestingPlace(std::string_view bone) {
    const auto skeleton = GetSkeleton();
    const auto found = std::ranges::find(skeleton, bone, &RestingBone::name);
    if (found == skeleton.end()) throw std::invalid_argument("The figure has no bone " + std::string(bone));
    return found->place;
}

}  // namespace engine
