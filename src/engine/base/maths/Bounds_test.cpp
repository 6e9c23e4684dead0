/*
 * Checks how boxes grow and who owns the edge: a Bounds includes its surface, a Rect leaves its
 * far side to the neighbour.
 */
#include "engine/base/maths/Bounds.h"

#include "engine/base/maths/Rect.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

TEST(Bounds, GrowsToHoldPointsAndBoxes) {
    Bounds box{{1, 1, 1}, {1, 1, 1}};
    box.Encapsulate(Vec3(1, 5, 1));
    EXPECT_EQ(box, Bounds::FromMinMax({0, 0, 0}, {2, 5, 2}));
    box.Encapsulate(Bounds{{0, 0, 0}, {3, 1, 1}});
    // The added box spans -3 to 3 in x but only -1 to 1 in y and z, so y keeps its 5.
    EXPECT_EQ(box, Bounds::FromMinMax({-3, -1, -1}, {3, 5, 2}));
}

TEST(Bounds, SurfaceBelongsToIt) {
    const Bounds box = Bounds::FromMinMax({0, 0, 0}, {2, 2, 2});
    EXPECT_TRUE(box.Contains({2, 0, 1}));
    EXPECT_FALSE(box.Contains({2.001f, 0, 1}));
    EXPECT_TRUE(box.Intersects(Bounds{{3, 1, 1}, {1, 1, 1}}));
    // Overlaps widely in x and y, but starts at z = 3, and one separated axis is enough.
    EXPECT_FALSE(box.Intersects(Bounds{{1, 1, 4}, {9, 9, 1}}));
    EXPECT_EQ(box.ClosestPoint({5, 1, -4}), Vec3(2, 1, 0));
}

TEST(Rect, NeighboursShareNoPoint) {
    const Rect left{0, 0, 10, 10};
    const Rect right{10, 0, 10, 10};
    EXPECT_FALSE(left.Contains({10, 5}));
    EXPECT_TRUE(right.Contains({10, 5}));
    EXPECT_FALSE(left.Overlaps(right));
    EXPECT_TRUE(left.Overlaps(Rect::FromCentre({10, 5}, {2, 2})));
}

}  // namespace
}  // namespace engine
