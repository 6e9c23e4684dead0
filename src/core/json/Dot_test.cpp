/*
 * Pins down how Dot walks a path through a tree of tables and lists, and how it converts the value
 * it finds. The path tests share one tree from the fixture, while most conversion tests pass an
 * empty path so that the given value itself is read. Many fallbacks differ from the expected
 * result, which shows whether a value was read or refused. Where a misuse has to be logged, the
 * test fetches the messages with TakeErrors and compares their wording.
 */
#include "core/json/Dot.h"

#include "core/json/JSON.h"
#include "engine/testing/SceneTest.h"

namespace QZ {
namespace {

using testing::ElementsAre;

// Square follows Round and so has the number 2, on which the tests for enumerations and heroes
// rely.
ENUM(eShape, Round = 1, Square)

class DotTest : public SceneTest {
protected:
    // Built anew for every test, since the framework makes one fixture object per test. "gone" is
    // present but holds none, unlike a name that is absent.
    Value tree = JSON::Parse(R"({"a": {"b": [10, 20, {"c": "x"}]}, "level": 5, "name": "Æthel", "gone": null})");

    std::string Write(std::string_view path) { return JSON::Stringify(Dot::Find(path, tree)).value(); }
};

TEST_F(DotTest, FollowsPaths) {
    // A dot step that can't be followed stays at the value reached so far: "a.b.5" gives the whole
    // list and "a.b.0.q" stays at 10. Brackets differ: "a.b[5]" lies past the end and gives none,
    // yet "a.b[-1]" stays at the list. Blanks and a sign inside brackets, text after them and
    // empty steps are tolerated, but an unclosed bracket gives none.
    const std::pair<std::string_view, std::string_view> cases[] = {
        {"a.b.1", "20"},
        {"a.b[1]", "20"},
        {"a.b.2.c", "\"x\""},
        {"a.b[2].c", "\"x\""},
        {"a.b[ +0 ]rest", "10"},
        {"a..b.0.", "10"},
        {"a.b.5", R"([10,20,{"c":"x"}])"},
        {"a.b.x", R"([10,20,{"c":"x"}])"},
        {"a.b[-1]", R"([10,20,{"c":"x"}])"},
        {"a.b[5]", "null"},
        {"a.b.0.q", "10"},
        {"level.x[3]", "5"},
        {"a.b[0", "null"},
    };
    for (const auto& [path, found] : cases) EXPECT_EQ(Write(path), found) << path;
    // Addresses are compared because an empty path must give the tree itself, not a copy.
    EXPECT_EQ(&Dot::Find("", tree), &tree);
    EXPECT_EQ(Dot::Integer("[1]", List{1, 2}, 0), 2);
}

TEST_F(DotTest, TellsMissingValuesFromPathsThatBreakOff) {
    // A none at the last step still gives a pointer, even for the absent "z". Null means that the
    // path had to go on from a none or met an unreadable index.
    EXPECT_TRUE(Dot::Search("a.z", tree)->IsNone());
    EXPECT_TRUE(Dot::Search("gone", tree)->IsNone());
    EXPECT_EQ(Dot::Search("a.z.q", tree), nullptr);
    EXPECT_EQ(Dot::Search("a", Value()), nullptr);
    EXPECT_EQ(Dot::Search("a.b[x].c", tree), nullptr);
    EXPECT_THAT(TakeErrors(), ElementsAre("invalid index: x"));
}

TEST_F(DotTest, ReadsWholeNumbers) {
    // The results fit adding 0.5 and then cutting off the fraction: 2.5 becomes 3, and -2.7
    // becomes -2.2 and then -2. Booleans, lists, NaN, unreadable texts and numbers beyond 32 bits
    // give the fallback 99.
    const std::pair<Value, int32_t> cases[] = {
        {3.7, 4},  {2.5, 3}, {-2.5, -2}, {-2.7, -2}, {" 12 ", 12},       {"3.7", 4},   {true, 99},
        {"x", 99}, {"", 99}, {3e9, 99},  {-3e9, 99}, {std::nan(""), 99}, {List(), 99}, {int64_t{7}, 7},
    };
    for (const auto& [value, number] : cases) EXPECT_EQ(Dot::Integer("", value, 99), number) << value.ToText();
    EXPECT_EQ(Dot::Long("", 123456789012.0, 9), 123456789012);
    // A double of this size gives the fallback although it would fit 64 bits. The text in the next
    // check keeps all its digits, which a double couldn't hold.
    EXPECT_EQ(Dot::Long("", 1e15, 9), 9);
    EXPECT_EQ(Dot::Long("", "1234567890123456789", 9), 1234567890123456789);
    EXPECT_EQ(Dot::UInteger("", 4294967295.0, 9), 4294967295);
    EXPECT_EQ(Dot::UInteger("", -1.0, 9), 9);
}

TEST_F(DotTest, ReadsOtherTypes) {
    EXPECT_EQ(Dot::Single("", "1,234.5", 0), 1234.5f);
    EXPECT_EQ(Dot::Double("", 0.1, 0), 0.1);
    EXPECT_EQ(Dot::Double("", "NaN", 3), 3);
    EXPECT_TRUE(Dot::Bool("", " TRUE ", false));
    EXPECT_TRUE(Dot::Bool("", 1, true));
    EXPECT_FALSE(Dot::Bool("", false, true));
    EXPECT_EQ(Dot::String("level", tree, ""), "5");
    EXPECT_EQ(Dot::String("", true, ""), "True");
    EXPECT_EQ(Dot::String("z", tree, "none"), "none");
    EXPECT_EQ(Dot::Enum("", "square", eShape::Round), eShape::Square);
    EXPECT_EQ(Dot::Enum("", 2.0, eShape::Round), eShape::Square);
    EXPECT_EQ(Dot::Enum("", "oval", eShape::Round), eShape::Round);
    EXPECT_EQ(Dot::Array("level", tree).Size(), 0);
    EXPECT_EQ(Dot::Object("a", tree).Size(), 1);
    // Channels are divided by 255, so 128 becomes 128/255, and the absent alpha counts as 1.
    EXPECT_EQ(Dot::Colour("", JSON::Parse(R"({"r":255,"g":128,"b":0})"), Colour::black),
              (Colour{1, 128.0f / 255, 0, 1}));
    EXPECT_EQ(Dot::Colour("z", tree, Colour::red), Colour::red);
}

// The constructors differ in what comes before the table, so the tests can see which extra
// argument Dot::List or Dot::IndexedList passes on. IsValid decides whether a finished hero is
// kept.
struct Hero {
    explicit Hero(const Table& table) : id(Dot::Integer("id", table, 0)) {}
    Hero(int32_t index, const Table& table) : id(Dot::Integer("id", table, 0)), index(index) {}
    // Logs during construction, thus before IsValid is asked: the dropped hero with id 0 still
    // shows up in "709".
    Hero(std::string& log, const Table& table) : Hero(table) { log += ToText(id); }
    // Takes its id from the shape, so the entry with id 0 becomes valid and the one with id 9
    // moves to position 2.
    Hero(eShape shape, const Table& table) : id(static_cast<int>(shape)), index(Dot::Integer("id", table, 0)) {}
    bool IsValid() const { return id > 0; }

    int id;
    int index = 0;
};

TEST_F(DotTest, MakesTypedItems) {
    const Value reply = JSON::Parse(R"({"heroes": [{"id": 7}, null, 3, {"id": 0}, {"id": 9}]})");
    const auto heroes = Dot::List<Hero>("heroes", reply);
    // Of five entries, null and 3 are no tables and id 0 isn't valid, which leaves 7 and 9.
    ASSERT_EQ(heroes.size(), 2);
    EXPECT_EQ(heroes[1].id, 9);
    EXPECT_EQ(Dot::IndexedList<Hero>("heroes", reply)[1].index, 2);
    std::string log;
    Dot::List<Hero>("heroes", reply, log);
    EXPECT_EQ(log, "709");
    EXPECT_EQ(Dot::List<Hero>("heroes", reply, eShape::Square)[2].index, 9);
    EXPECT_EQ(Dot::List<Hero>("none", reply, heroes).size(), 2);
}

TEST_F(DotTest, ParsesEntriesWithTheirKeys) {
    const Value reply = JSON::Parse(R"({"byId": {"12": "a", "34": "b"}, "row": ["c", "d"], "no": {"x": 1}})");
    const auto parse = [](const Value& value, int64_t key) { return value.ToText() + ToText(key); };
    EXPECT_THAT(Dot::List("byId", reply, {}, parse), ElementsAre("a12", "b34"));
    EXPECT_THAT(Dot::Array("row", reply, {}, parse), ElementsAre("c0", "d1"));
    EXPECT_THAT(Dot::Array("row", reply, {}, [](const Value& value) { return value.ToText(); }), ElementsAre("c", "d"));
    // With a parser, a missing last name counts as an empty list; the fallback is for paths that
    // break off earlier.
    EXPECT_THAT(Dot::List("missing", reply, {"kept"}, parse), testing::IsEmpty());
    EXPECT_THAT(Dot::List("missing.deeper", reply, {"kept"}, parse), ElementsAre("kept"));
    // The keys of a table must be readable as numbers here; "x" throws instead of being skipped.
    EXPECT_THROW(Dot::List("no", reply, {}, parse), std::invalid_argument);
    // True although a text has no entries to visit: the path was found, and the wrong type is
    // merely logged.
    EXPECT_TRUE(Dot::Collect("row.0", reply, parse, [](auto&&...) { FAIL(); }));
    EXPECT_THAT(TakeErrors(), ElementsAre("Collect: invalid object type Text"));
}

TEST_F(DotTest, BringsAListUpToDate) {
    struct Item {
        int id;
        std::string name;
    };
    std::vector<Item> items = {{1, "A"}, {2, "B"}};
    const auto parse = [](const Value& value, int id) {
        return value ? std::optional(Item{id, value.ToText()}) : std::nullopt;
    };
    // Key 3 is new and appended, 2 is removed because parse gives nothing for null, 1 is replaced
    // in its place, and 4 matches no item and has no effect.
    const Value update = JSON::Parse(R"({"3": "C", "2": null, "1": "A2", "4": null})");
    Dot::List("", update, items, parse, [](const Item& item, int id) { return item.id == id; });
    EXPECT_THAT(ArrayUtils::Map(items, [](const Item& item) { return item.name; }), ElementsAre("A2", "C"));
}

TEST_F(DotTest, MergesTables) {
    const Value cache = JSON::Parse(R"({"user": {"gold": 1, "gems": 2}, "heroes": [1, 2]})");
    const Value update = JSON::Parse(R"({"user": {"gold": 5, "name": "x"}, "heroes": [3], "new": {}})");
    // Tables merge name by name, so "gems" survives, but the list [3] replaces [1, 2] instead of
    // extending it.
    EXPECT_EQ(JSON::Stringify(Dot::DeepCopy(update, cache)),
              R"({"user":{"gold":5,"gems":2,"name":"x"},"heroes":[3],"new":{}})");
    // The merge changes the cache itself, although the variable is const.
    EXPECT_EQ(Dot::Integer("user.gold", cache, 0), 5);
}

TEST_F(DotTest, ReplacesSharedDefaultsThatSomebodyFilled) {
    Dot::Array("gone", tree).Add(1);
    Dot::Object("gone", tree).Set("password", "hush");
    EXPECT_TRUE(Dot::Array("gone", tree).Empty());
    EXPECT_TRUE(Dot::Object("gone", tree).Empty());
    EXPECT_TRUE(TakeErrors().empty()) << "nobody has changed the shared ones";

    // The change is noticed at the next call, which logs it and gives an empty one again.
    Dot::EmptyArray().Add(1);
    Dot::EmptyObject().Set("a", 1);
    EXPECT_TRUE(Dot::EmptyArray().Empty());
    EXPECT_TRUE(Dot::EmptyObject().Empty());
    EXPECT_THAT(TakeErrors(), ElementsAre("Empty Array isnt empty anymore!", "Empty Object isnt empty anymore!"));
}

}  // namespace
}  // namespace QZ
