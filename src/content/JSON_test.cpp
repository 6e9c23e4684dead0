/*
 * Tests the JSON conversion through ToJson and ToObject with nested records, vectors and maps. The
 * cases cover the exact text written, the looser forms accepted when reading, defaults for absent
 * members and the exception for misfits.
 */
#include "content/JSON.h"

#include <gmock/gmock.h>

namespace VQ {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

struct Step {
    DESCRIBE_RECORD(Step)
    float speed = 1;
    std::vector<Vec3> places;
};
DESCRIBE_MEMBERS(Step, speed, places)

struct Motion {
    DESCRIBE_RECORD(Motion)
    std::string _name = "none";
    int32_t count = 3;
    Vec2 size{1, 1};
    Quat turn{1, 0, 0, 0};
    std::vector<Step> steps;
};
// The expected texts below list the members in this order.
DESCRIBE_MEMBERS(Motion, _name, count, size, turn, steps)

TEST(ContentJSON, WritesNumbersAsTexts) {
    // Vector parts are rounded, 0.25 to 0.3 and 1.24 to 1.2, while speed keeps all of 0.125. The
    // members not set here show that defaults are written too.
    const Motion motion{._name = "jump", .size = {0.25, 2}, .steps = {{.speed = 0.125, .places = {{1.24, 0, -2}}}}};
    const std::string text = R"x({"_name":"jump","count":3,"size":"(0.3, 2.0)","turn":"(0.0, 0.0, 0.0, 1.0)",)x"
                             R"x("steps":[{"speed":"0.125","places":["(1.2, 0.0, -2.0)"]}]})x";
    EXPECT_EQ(JSON::ToJson(motion), text);
    // Compares texts because the rounded parts can't give back the original motion.
    EXPECT_EQ(JSON::ToJson(JSON::ToObject<Motion>(text)), text);
}

TEST(ContentJSON, ReadsWhatOthersWrite) {
    // Covers a vector without parentheses, a float as a bare number, extra spaces, a fourth number
    // for a Vec3, an unknown member and a null.
    const auto motions = JSON::ToObject<std::vector<Motion>>(
        R"x([{"size": "1,2", "steps": [{"speed": 0.25, "places": ["( 1 ,2, 3.5, 9)"]}], "more": []}, {"_name": null}])x");
    ASSERT_EQ(motions.size(), 2);
    EXPECT_EQ(motions[0].size, Vec2(1, 2));
    EXPECT_EQ(motions[0].steps[0].speed, 0.25f);
    EXPECT_THAT(motions[0].steps[0].places, ElementsAre(Vec3(1, 2, 3.5)));
    EXPECT_EQ(motions[1]._name, "none");
    EXPECT_THAT(motions[1].steps, IsEmpty());
}

TEST(ContentJSON, MapsAreObjectsByName) {
    using Steps = std::map<std::string, Step>;
    const auto steps = JSON::ToObject<Steps>(R"x({"run": {"places": ["(1, 2, 3)"], "unknown": 1}, "walk": {}})x");
    EXPECT_EQ(JSON::ToJson(steps),
              R"x({"run":{"speed":"1","places":["(1.0, 2.0, 3.0)"]},"walk":{"speed":"1","places":[]}})x");
    EXPECT_THROW(JSON::ToObject<Steps>("[]"), std::invalid_argument);
    // The map itself fits here, but its item 5 is no object for a Step.
    EXPECT_THROW(JSON::ToObject<Steps>(R"({"run": 5})"), std::invalid_argument);
}

TEST(ContentJSON, OneMisfitFailsTheWholeText) {
    for (const char* text : {"", "[]", R"({"size": "1"})", R"({"size": "1, x"})", R"({"count": "many"})",
                             R"({"steps": {}})", R"({"steps": [5]})"}) {
        EXPECT_THROW(JSON::ToObject<Motion>(text), std::invalid_argument) << text;
    }
}

}  // namespace
}  // namespace VQ
