/*
 * Checks how described structs turn into JSON and back. Write serializes a Hero to a value tree
 * and prints it as text; Read parses text and fills a Hero from the tree. Hero has fields of many
 * kinds, so most conversions show up in its text. Some tests call the serializer directly for what
 * the helpers don't reach, such as custom callbacks and field copying.
 */
#include "core/json/Serialization.h"

#include "core/json/JSON.h"
#include "engine/base/system/DateTime.h"
#include "engine/testing/SceneTest.h"

namespace QZ {
namespace {

using testing::ElementsAre;
using testing::StartsWith;

// Thief follows Mage and so is 2, the number expected after "thief" has been read.
ENUM(eClass, Mage = 1, Thief)

struct Skill {
    DESCRIBE_RECORD(Skill)
    static constexpr std::string_view kSerialized = "";

    // Not zero, so that a skill read from {} can be told from one whose id was merely zeroed.
    int32_t id = 5;
};
DESCRIBE_MEMBERS(Skill, id)

struct Hero {
    // In the data, level goes by lvl and cache is left out. Underscores need no entry: _id becomes
    // id and user_name becomes username.
    DESCRIBE_RECORD(Hero)
    static constexpr std::string_view kSerialized = "level = lvl, cache = -";

    int64_t _id = 0;
    std::string user_name;
    int32_t level = 1;
    // Unsigned, and written as a string, "7", while the signed level stays a bare number.
    uint32_t gold = 7;
    bool open = false;
    eClass type = eClass::Mage;
    std::vector<Skill> skills;
    std::vector<std::vector<int32_t>> grid;
    std::vector<bool> won;
    int32_t cache = 3;
};
DESCRIBE_MEMBERS(Hero, _id, user_name, level, gold, open, type, skills, grid, won, cache)

struct Plain {
    DESCRIBE_RECORD(Plain)
    int32_t id = 0;
};
DESCRIBE_MEMBERS(Plain, id)

class SerializationTest : public SceneTest {
protected:
    static std::string Write(const Hero& hero) { return JSON::Stringify(Serialization::Serialize(hero)).value(); }
    static bool Read(std::string_view json, Hero& hero) { return Serialization::Deserialize(JSON::Parse(json), hero); }
};

TEST_F(SerializationTest, WritesFieldsUnderTheirNamesInTheData) {
    Hero hero{._id = 9, .user_name = "x", .skills = {Skill{}}, .grid = {{1, 2}, {3}}};
    EXPECT_EQ(Write(hero), R"({"id":9,"username":"x","lvl":1,"gold":"7","open":false,"type":1,"skills":[{"id":5}],)"
                           R"("grid":[[1,2],[3]],"won":[]})");
    // The round trip compares texts, so it can't notice a field that isn't written, such as cache.
    Hero read;
    ASSERT_TRUE(Read(Write(hero), read));
    EXPECT_EQ(Write(read), Write(hero));
}

TEST_F(SerializationTest, LeavesUsualValuesOut) {
    Serialization::RegisterDefault(Hero());
    EXPECT_EQ(Write(Hero{.level = 2}), R"({"lvl":2})");
}

TEST_F(SerializationTest, ConvertsWhatItReads) {
    Hero hero;
    // Six items with ranks 2 and 3 make two rows of three. Of the skills, {} keeps the default id
    // 5 and null is dropped.
    ASSERT_TRUE(Read(R"({"lvl": 3.0, "gold": "8", "open": "TRUE", "type": "thief", "username": 5, "cache": 9,
                         "skills": [{}, null, {"id": 6}], "grid": {"items": [1,2,3,4,5,6], "ranks": [2,3]},
                         "won": {"items": [true, "1", 0]}})",
                     hero));
    EXPECT_EQ(Write(hero), R"({"id":0,"username":"5","lvl":3,"gold":"8","open":true,"type":2,)"
                           R"("skills":[{"id":5},{"id":6}],"grid":[[1,2,3],[4,5,6]],"won":[true,true,false]})");
    EXPECT_EQ(hero.cache, 3);

    // Reads into the same hero, so level goes from 3 back to its initial 1, not to 0. The ranks
    // ask for 900000000 rows of 2, but rows end with the items: three items fill one row and half
    // of the next.
    ASSERT_TRUE(Read(
        R"({"lvl": "null", "open": 2, "type": "king", "grid": {"items": [1,2,3], "ranks": [900000000, 2]}})", hero));
    EXPECT_EQ(hero.level, 1);
    EXPECT_FALSE(hero.open);
    EXPECT_EQ(hero.type, eClass::Mage);
    EXPECT_THAT(hero.grid, ElementsAre(ElementsAre(1, 2), ElementsAre(3)));
}

TEST_F(SerializationTest, OneBadFieldFailsTheWholeObject) {
    Hero hero{.level = 4};
    // The id is valid and comes first, yet it isn't kept once lvl fails: 3.5 is not a whole
    // number, while 3.0 passes as 3.
    EXPECT_FALSE(Read(R"({"id": 1, "lvl": 3.5})", hero));
    EXPECT_THAT(TakeErrors(), ElementsAre(StartsWith("Failed to deserialize: ")));
    EXPECT_EQ(hero._id, 0);
    EXPECT_EQ(hero.level, 4);
    EXPECT_FALSE(Serialization::Deserialize("missing", Table(), hero));
    int32_t key = 0;
    EXPECT_TRUE(Serialization::Deserialize(Value("12"), key));
    EXPECT_EQ(key, 12);
}

TEST_F(SerializationTest, AsksForClassesThatTakePart) {
    std::string log;
    // Lines are joined without a separator, so the same message appears twice in a row: once for
    // writing, once for reading.
    LogListeners().Add([&](LogLevel, std::string_view line) { log += line; });
    EXPECT_EQ(Serialization::Serialize(Plain()), Value(""));
    Plain plain;
    EXPECT_FALSE(Serialization::Deserialize(Table{{"id", 1}}, plain));
    EXPECT_EQ(log, "missing serialization attribute Plainmissing serialization attribute Plain");
    EXPECT_EQ(Serialization::GetClassInfo(Plain::StaticClass()), nullptr);
}

TEST_F(SerializationTest, UsesCallbacksForTypesOfTheirOwn) {
    // The first callback writes and the second reads. Both work on a Value, so As unpacks the date
    // and Value::Of packs it again.
    Serialization::RegisterCallbacks<DateTime>(
        [](const Value& date) { return Value(date.As<DateTime>()->ToUnixSeconds()); },
        [](const Value& seconds) { return Value::Of(DateTime::FromUnixSeconds(seconds.ToNumber())); });
    const DateTime date(2026, 1, 2);
    EXPECT_EQ(Serialization::Serialize(date), Value(date.ToUnixSeconds()));
    DateTime read;
    EXPECT_TRUE(Serialization::Deserialize(Serialization::Serialize(date), read));
    EXPECT_EQ(read, date);
}

TEST_F(SerializationTest, CopiesFields) {
    Hero from{.level = 8, .cache = 9};
    Hero to;
    EXPECT_EQ(Serialization::CopyFields(to, from).level, 8);
    EXPECT_EQ(to.cache, 3);
}

class Wheel : public Component {
    DESCRIBE(Wheel, Component)
public:
    static constexpr std::string_view kSerialized = "turns = t";
    int32_t turns = 0;
};
DESCRIBE_MEMBERS(Wheel, turns)

TEST_F(SerializationTest, SetsFieldsOfAClassThatIsOnlyKnownAtRunTime) {
    auto& wheel = SceneObject::Create("wheel").Add<Wheel>();
    // Picks the entry "wheel" out of the table, then sets turns from its name in the data, t.
    EXPECT_TRUE(Serialization::DeserializeUntyped("wheel", Table{{"wheel", Table{{"t", 4}}}}, wheel));
    EXPECT_EQ(wheel.turns, 4);
    EXPECT_FALSE(Serialization::DeserializeUntyped("none", Table(), wheel));
}

}  // namespace
}  // namespace QZ
