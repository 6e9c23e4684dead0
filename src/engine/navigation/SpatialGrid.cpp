/*
 * Sorts items into square cells on x and z, which wrap around into a fixed set of buckets. Add and
 * FindNear walk the same buckets for the same place, so a search can't miss an item but may return
 * distant ones, which the caller must sort out.
 */
#include "engine/navigation/SpatialGrid.h"

#include <algorithm>

namespace engine {

// Huge coordinates get a fixed cell, so that neither the cast nor the sums in ForEachBucket
// overflow.
static int CellOf(float coordinate) {
    constexpr float kCellSize = 3;
    return std::abs(coordinate) < 1e8f ? int(std::floor(coordinate / kCellSize))
                                       : (coordinate < 0 ? -1 : 1) * (1 << 28);
}

template <class Visit>
void SpatialGrid::ForEachBucket(const Vec3& min, const Vec3& max, Visit visit) {
    const int firstX = CellOf(min.x);
    const int firstZ = CellOf(min.z);
    // After 64 cells the buckets repeat: cells 0 and 64, 192 units apart, are the same.
    const int lastX = std::min(CellOf(max.x), firstX + kSide - 1);
    const int lastZ = std::min(CellOf(max.z), firstZ + kSide - 1);
    for (int z = firstZ; z <= lastZ; ++z) {
        for (int x = firstX; x <= lastX; ++x) visit((z & (kSide - 1)) * kSide + (x & (kSide - 1)));
    }
}

void SpatialGrid::Clear() {
    for (const int bucket : usedBuckets) buckets[bucket].clear();
    usedBuckets.clear();
}

void SpatialGrid::Add(int index, const Vec3& corner, const Vec3& oppositeCorner) {
    ForEachBucket(glm::min(corner, oppositeCorner), glm::max(corner, oppositeCorner), [&](int bucket) {
        if (buckets[bucket].empty()) usedBuckets.push_back(bucket);
        buckets[bucket].push_back(index);
    });
}

const std::vector<int>& SpatialGrid::FindNear(const Vec3& centre, float range) const {
    found.clear();
    ForEachBucket(centre - range, centre + range,
                  [&](int bucket) { found.insert(found.end(), buckets[bucket].begin(), buckets[bucket].end()); });
    // An item that covers several cells turns up once for each.
    std::sort(found.begin(), found.end());
    found.erase(std::unique(found.begin(), found.end()), found.end());
    return found;
}

}  // namespace engine
