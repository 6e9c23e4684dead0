/*
 * Checks where the strokes of a drawn text fall, by listening to the line drawer and collecting
 * the two ends of each line.
 */
#include "core/util/GizmosHelper.h"

#include "engine/testing/SceneTest.h"

namespace QZ {
namespace {

class GizmosHelperTest : public SceneTest {};

TEST_F(GizmosHelperTest, DrawsDigitsSideBySide) {
    std::vector<Vec3> points;
    GizmosHelper::LineDrawer() += [&](const Vec3& from, const Vec3& to) { points.insert(points.end(), {from, to}); };
    GizmosHelper::DrawString({1, 2, 3}, {2, 4, 1}, "1 0");
    ASSERT_EQ(points.size(), 12u) << "two strokes for the 1 and four for the 0";
    const struct {
        int index;
        Vec3 place;
    } cases[] = {{0, {0.75f, 2, 3}}, {1, {1.25f, 2.5f, 3}}, {3, {1.25f, 1.5f, 3}}, {4, {1.95f, 2.5f, 3}}};
    // Each stroke adds two points, so indices 0 to 3 are the 1 and index 4 begins the 0.
    for (const auto& [index, place] : cases) EXPECT_TRUE(Approximately(points[index], place)) << index;
}

}  // namespace
}  // namespace QZ
