#pragma once

#include "engine/base/maths/Maths.h"

#include <vector>

namespace engine {

/// Finds the items of a list that may be near a place on the ground plane, without looking at all of them.
class SpatialGrid {
public:
    void Clear();
    /// Adds the item with this index; it covers the rectangle between two opposite corners.
    void Add(int index, const Vec3& corner, const Vec3& oppositeCorner);
    /// The indices of all items within the range, and of some others: ascending, each once. Valid until the next call.
    const std::vector<int>& FindNear(const Vec3& centre, float range) const;

private:
    template <class Visit>
    static void ForEachBucket(const Vec3& min, const Vec3& max, Visit visit);

    /// The grid wraps around, so places far apart share a bucket.
    static constexpr int kSide = 64;
    std::vector<std::vector<int>> buckets{kSide * kSide};
    std::vector<int> usedBuckets;
    mutable std::vector<int> found;
};

}  // namespace engine
