#pragma once

#include "engine/base/maths/Maths.h"

#include <span>
#include <string_view>

namespace engine {

/// A bone of the stand-in figure at rest. No bone is turned then, and arms hang down.
struct RestingBone {
    std::string name;
    std::string parent;
    /// Counted from between the feet.
    Vec3 place;
};

inline constexpr std::string_view kRootBone = "Bip001";

/// Parents come before their children.
std::span<const RestingBone> GetSkeleton();
/// Throws if the skeleton has no such bone.
Vec3 GetRestingPlace(std::string_view bone);

}  // namespace engine
