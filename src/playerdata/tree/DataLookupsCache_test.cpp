/*
 * Exercises the data tree through its public functions and compares the tree as JSON, the
 * listeners' calls in their order, and the logged errors. A Listener turns each call into a text
 * of path and value, so a row in a case table shows what was told. Only bound paths are recorded,
 * so expectations leave out announcements that no listener hears. The cache is one shared
 * instance, and a loop over independent cases has to clear it, which also unbinds the listeners.
 */
#include "playerdata/tree/DataLookupsCache.h"

#include "core/json/Dot.h"
#include "core/json/JSON.h"
#include "engine/testing/SceneTest.h"
#include "playerdata/tree/DataID.h"

#include <functional>
#include <memory>

namespace game {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

Value FromJson(std::string_view text) {
    return QZ::JSON::Parse(text);
}

/// Records its calls, as "res.gold 5".
class Listener : public IDataLookup {
public:
    template <class... Paths>
    explicit Listener(Paths... paths) {
        (DataLookupsCache::Instance().AddLookup(paths, *this), ...);
    }
    void OnLookupUpdate(const std::string& dataID, const Value& value) override {
        // Recorded before onUpdate runs, so a call counts even when the callback throws.
        told.push_back(dataID + " " + QZ::JSON::Stringify(value).value());
        if (onUpdate) onUpdate();
    }
    bool AllowLookupUpdate() const override { return isAllowed; }
    std::vector<std::string> Take() { return std::exchange(told, {}); }

    std::function<void()> onUpdate;
    bool isAllowed = true;

private:
    std::vector<std::string> told;
};

class DataLookupsCacheTest : public SceneTest {
protected:
    void Merge(std::string_view json) { data.CacheData(*FromJson(json).As<Table>()); }
    std::string Read(std::string_view path) const {
        Value found;
        return data.SearchDataByID(path, found) ? QZ::JSON::Stringify(found).value() : "missing";
    }

    DataLookupsCache& data = DataLookupsCache::Instance();
};

TEST_F(DataLookupsCacheTest, CountsAPathIntoNothingAsFoundOnlyWhenAsked) {
    // Item 0 is none and item 1 a plain value. With the flag, a path may end early at none, as
    // "mails[0].title", or outside a list, as "mails[5]", but not at a plain value or a key that a
    // table lacks.
    const Table hash{{"mails", List{Value(), 7}}};
    const struct {
        const char* path;
        bool isFound;
        bool isFoundWithNullParent;
    } cases[] = {{"mails[1]", true, true},     {"mails[5]", false, true}, {"mails[0].title", false, true},
                 {"mails[1].x", false, false}, {"other", false, false},   {"{unknown}", false, false}};
    for (const auto& [path, isFound, isFoundWithNullParent] : cases) {
        Value found;
        EXPECT_EQ(data.SearchHashByDataID(path, hash, found, true), isFoundWithNullParent) << path;
        EXPECT_EQ(data.SearchHashByDataID(path, hash, found), isFound) << path;
        EXPECT_EQ(found, isFound ? Value(7) : Value()) << path;
    }
}

TEST_F(DataLookupsCacheTest, MergesTablesAndAnnouncesWhatArrives) {
    struct Step {
        std::string_view merged;
        std::vector<std::string> told;
        std::string_view tree;
    };
    // Each step builds on the tree of the one before. When [30] replaces [10,20], nothing is told
    // at l[1], and the none for the unknown x is silent. After the removal of a, the same kind of
    // none is announced for a.b, because a is a new table then.
    const Step steps[] = {
        {R"({"a": {"b": 1}})", {"a.b 1", R"(a {"b":1})"}, R"({"a":{"b":1}})"},
        {R"({"a": {"c": 2}})", {"a.c 2", R"(a {"c":2})"}, R"({"a":{"b":1,"c":2}})"},
        {R"({"l": [10, 20]})", {"l[0] 10", "l[1] 20", "l [10,20]"}, R"({"a":{"b":1,"c":2},"l":[10,20]})"},
        {R"({"l": [30], "x": null})", {"l[0] 30", "l [30]"}, R"({"a":{"b":1,"c":2},"l":[30]})"},
        {R"({"a": null})", {"a null"}, R"({"l":[30]})"},
        // The removal of a.b was never announced.
        {R"({"a": {"b": null}})", {"a.b null", R"(a {"b":null})"}, R"({"l":[30],"a":{}})"},
        {R"({"a": 5, "l": {"x": 1}})", {"a 5", R"(l {"x":1})"}, R"({"l":{"x":1},"a":5})"},
    };
    // Nothing is bound to "l.x", so its announcement in the last step doesn't show.
    Listener listener("a", "a.b", "a.c", "l", "l[0]", "l[1]", "x");
    for (const Step& step : steps) {
        Merge(step.merged);
        EXPECT_EQ(listener.Take(), step.told) << step.merged;
        EXPECT_EQ(Read(""), step.tree) << step.merged;
    }
}

TEST_F(DataLookupsCacheTest, KeepsItsTablesApartFromThoseThatArrive) {
    const Table reply = *FromJson(R"({"hero": {"level": 1}})").As<Table>();
    data.CacheData(reply);
    Merge(R"({"hero": {"level": 2}})");
    EXPECT_EQ(reply, *FromJson(R"({"hero": {"level": 1}})").As<Table>());

    // What was read from the tree can be merged again.
    Table hero;
    ASSERT_TRUE(data.SearchDataByID("hero", hero));
    hero.Set("level", nullptr);
    hero.Set("name", "Ann");
    // The table that was read is the tree's own, so both calls above have already changed the
    // tree, and it is now merged into itself. The merge removes the none at "level" from the table
    // that it is reading, which works because it goes through a copy of the entries.
    data.CacheData("hero", hero);
    EXPECT_EQ(Read(""), R"({"hero":{"name":"Ann"}})");
}

TEST_F(DataLookupsCacheTest, TakesRepliesAsTheyCome) {
    data.CacheData(FromJson(R"({"hero": {"gems": [{"level": 1}]}})"));
    for (const Value& nothing : {Value(), Value("text")}) {
        data.CacheData(nothing);
        EXPECT_THAT(TakeErrors(), ElementsAre("CacheIncomingHash incomingHash == null"));
    }
    Value hero;
    ASSERT_TRUE(data.SearchDataByID("hero", hero));
    const Value copy = DataLookupsCache::CloneData(hero);
    EXPECT_EQ(copy, hero);
    // The merge reuses the existing list and changes its item in place, so whatever shares that
    // item now reads 2. Only the clone keeps 1.
    data.CacheData("hero.gems[0].level", 2);
    EXPECT_EQ(copy, FromJson(R"({"gems": [{"level": 1}]})"));
}

TEST_F(DataLookupsCacheTest, StoresSingleValues) {
    const auto merge = [&](std::string_view path, const Value& value) { data.CacheData(path, value); };
    const auto replace = [&](std::string_view path, const Value& value) { data.SetCache(path, value); };
    const auto refresh = [&](std::string_view path, const Value& value) { data.SetCache(path, value, true); };
    struct Case {
        std::string_view before;
        std::function<void(std::string_view, const Value&)> store;
        std::string_view path;
        std::string_view value;
        std::string_view after;
        std::vector<std::string> told;
    };
    // A merge into a list announces all its items, and "a[0].c" only as a[0] and a. Replacing a[0]
    // announces just this item and its parent. A merge tells listeners of a what arrived, a
    // replacement the whole table. With refresh, the plain a.b.c is told twice and a.b itself not
    // at all.
    const Case cases[] = {
        {R"({"a":{"c":1}})", merge, "a.b", "5", R"({"a":{"c":1,"b":5}})", {"a.b 5", R"(a {"b":5})"}},
        {R"({"a":{"b":1}})", merge, "a[\"b\"]", "null", R"({"a":{}})", {"a.b null", R"(a {"b":null})"}},
        {"{}", merge, "a[2]", "7", R"({"a":[null,null,7]})", {"a[0] null", "a[1] null", "a[2] 7", "a [null,null,7]"}},
        {R"({"a":[{"b":1}]})",
         merge,
         "a[0].c",
         "2",
         R"({"a":[{"b":1,"c":2}]})",
         {R"(a[0] {"b":1,"c":2})", R"(a [{"b":1,"c":2}])"}},
        {"{}", replace, "a.b.c", "1", R"({"a":{"b":{"c":1}}})", {"a.b.c 1", R"(a.b {"c":1})", R"(a {"b":{"c":1}})"}},
        {R"({"a":{"b":{"c":1}}})",
         replace,
         "a.b",
         R"({"x":1})",
         R"({"a":{"b":{"x":1}}})",
         {R"(a.b {"x":1})", R"(a {"b":{"x":1}})"}},
        {R"({"a":[1,2]})", replace, "a[0]", "3", R"({"a":[3,2]})", {"a[0] 3", "a [3,2]"}},
        {R"({"a":{"b":1,"c":2}})", replace, "a.b", "null", R"({"a":{"c":2}})", {"a.b null", R"(a {"c":2})"}},
        {"{}",
         refresh,
         "a.b",
         R"({"c":1,"x":null})",
         R"({"a":{"b":{"c":1}}})",
         {"a.b.c 1", "a.b.c 1", R"(a {"b":{"c":1}})"}},
        {"{}", refresh, "a", "[5,[6]]", R"({"a":[5,[6]]})", {"a[0] 5", "a[1] [6]"}},
    };
    for (const Case& c : cases) {
        // This drops the bindings, too, so each round needs a new listener. It is bound after the
        // first merge, whose announcements would otherwise be recorded.
        data.ClearCache();
        Merge(c.before);
        Listener listener("a", "a.b", "a.c", "a.b.c", "a[0]", "a[1]", "a[2]");
        c.store(c.path, FromJson(c.value));
        EXPECT_EQ(Read(""), c.after) << c.path << " in " << c.before;
        EXPECT_EQ(listener.Take(), c.told) << c.path << " in " << c.before;
    }
}

TEST_F(DataLookupsCacheTest, LeavesTheTreeAloneWhenAPathCannotBeWritten) {
    constexpr std::string_view tree = R"({"list":[1,{"x":1}],"leaf":5})";
    Merge(tree);
    // The paths fail for different reasons: "x" is no index, item 3 doesn't exist and could be no
    // table for c, item 0 and the leaf are plain values, and 4,000,000,000 is a valid 32-bit
    // number but beyond the longest list that a write may create.
    for (const char* path : {"list[x]", "list[3].c", "new[3].c", "list[0][1]", "list[4000000000]", "leaf[0]", ""}) {
        data.CacheData(path, 1);
        EXPECT_EQ(Read(""), tree) << path;
        // A failed merge only logs a warning, while SetCache logs an error.
        EXPECT_THAT(TakeErrors(), IsEmpty());
        data.SetCache(path, 1);
        EXPECT_EQ(Read(""), tree) << path;
        EXPECT_EQ(TakeErrors().size(), 1) << path;
    }
    EXPECT_THROW(data.CacheData("{nowhere}.x", 1), std::invalid_argument);
    EXPECT_THROW(data.SetCache("{nowhere}.x", 1), std::invalid_argument);
    EXPECT_EQ(Read(""), tree);
}

TEST_F(DataLookupsCacheTest, ReadsTypedValues) {
    const auto read = [&]<class T>(const Value& value, T preset) -> std::pair<bool, T> {
        data.SetCache("value", value);
        const bool isFound = data.SearchDataByID("value", preset);
        return {isFound, preset};
    };
    // Halves go to the even number, so 2.5 gives 2 and 3.5 gives 4. 3e9 is above the largest
    // int32_t, 2,147,483,647, and fails instead of being cut off. The preset of 99 shows that a
    // failed read sets the result to 0.
    const std::tuple<Value, bool, int32_t> numbers[] = {
        {12.0, true, 12}, {2.5, true, 2},    {3.5, true, 4},      {int64_t{7}, true, 7},
        {true, true, 1},  {"5", true, 5},    {"2.5", true, 2},    {"x", false, 0},
        {3e9, false, 0},  {"3e9", false, 0}, {Table(), false, 0}, {nullptr, false, 0}};
    for (const auto& [value, isFound, number] : numbers)
        EXPECT_EQ(read(value, 99), std::pair(isFound, number)) << value.ToText();

    EXPECT_EQ(read(1.0e18, int64_t{99}), std::pair(true, int64_t{1'000'000'000'000'000'000}));
    EXPECT_EQ(read(0.5, 9.0f), std::pair(true, 0.5f));
    EXPECT_EQ(read(2.0, false), std::pair(true, true));
    EXPECT_EQ(read("x", true), std::pair(false, false));
    EXPECT_EQ(read("true", false), std::pair(true, true));
    // This is 2^53 + 1, which a double can't hold, so the text must not be read by way of one.
    EXPECT_EQ(read("9007199254740993", int64_t{99}), std::pair(true, int64_t{9007199254740993}));
    EXPECT_EQ(read(12.0, std::string("preset")), std::pair(true, std::string("12")));
    EXPECT_EQ(read(false, std::string("preset")), std::pair(true, std::string("False")));
    EXPECT_EQ(read(List{1}, std::string("preset")), std::pair(false, std::string()));
    EXPECT_EQ(read(List{1}, List()), std::pair(true, List{1}));
}

TEST_F(DataLookupsCacheTest, FollowsPaths) {
    Merge(R"({"a": {"b": [10, {"c": "x"}], "n": 5}, "at": "a.b", "keys": {"k": "at"}, "empty": null})");
    // The reference in "{at}[0]" gives "a.b[0]" and so 10. In "{keys.<keys.k>}" the inner
    // reference gives "at", but there is no keys.at. For reading, an index may also follow a dot.
    const std::pair<std::string_view, std::string_view> cases[] = {
        {"a.b[1].c", "\"x\""}, {"a.b.1.c", "\"x\""},      {"a[\"b\"][1][\"c\"]", "\"x\""},
        {"a.b[2]", "missing"}, {"a.n.x", "missing"},      {"x.y", "missing"},
        {"{at}[0]", "10"},     {"<at>[0]", "10"},         {"{{at}[0]", "missing"},
        {"{x}.a", "missing"},  {"{{keys.k}}", "missing"}, {"{keys.<keys.k>}", "missing"},
    };
    for (const auto& [path, found] : cases) EXPECT_EQ(Read(path), found) << path;

    int32_t number = 0;
    EXPECT_TRUE(data.SearchDataByID("heroes[0].level", number, FromJson(R"({"heroes": [{"level": 3}]})")));
    EXPECT_EQ(number, 3);
}

TEST_F(DataLookupsCacheTest, ComparesPaths) {
    EXPECT_TRUE(AreDataIDEqual("", ""));
    EXPECT_TRUE(AreDataIDEqual("a[\"b\"].c[\"d\"]", "a.b.c.d"));
    EXPECT_FALSE(AreDataIDEqual("a.b", "a.c"));
    Merge(R"({"selected": "hero.7"})");
    EXPECT_TRUE(data.AreDataIDEqualInLine("{selected}.level", "hero.7.level"));
    EXPECT_FALSE(data.AreDataIDEqualInLine("{selected}.level", "hero.8.level"));
}

TEST_F(DataLookupsCacheTest, FollowsReferencesInBoundPaths) {
    Merge(R"({"selected": "hero.7", "index": 7, "place": 1, "sockets": ["ruby", "jade"]})");
    // Bound while the references lead somewhere already.
    Listener listener("{selected}.level");
    Listener inside("hero.{index}.level");
    // Both references lead to hero.7, so the listeners hear of that table and not of the level
    // inside it, although hero.7.level is announced as well.
    Merge(R"({"hero": {"7": {"level": 2}}})");
    EXPECT_THAT(listener.Take(), ElementsAre(R"(hero.7 {"level":2})"));
    EXPECT_THAT(inside.Take(), ElementsAre(R"(hero.7 {"level":2})"));

    Merge(R"({"selected": "hero.8", "index": 8})");
    EXPECT_THAT(listener.Take(), ElementsAre("selected \"hero.8\""));
    EXPECT_THAT(inside.Take(), ElementsAre("index 8"));
    // The change of the references has moved both bindings to hero.8, so the removal of hero.7 is
    // not heard.
    Merge(R"({"hero": {"7": null, "8": {"level": 1}}})");
    EXPECT_THAT(listener.Take(), ElementsAre(R"(hero.8 {"level":1})"));
    EXPECT_THAT(inside.Take(), ElementsAre(R"(hero.8 {"level":1})"));

    // Removing the path as it was bound also ends the bindings to "selected" and to hero.8, which
    // both change in the next merge.
    data.RemoveLookup("{selected}.level", listener);
    Merge(R"({"selected": "hero.7", "hero": {"8": {"level": 3}}})");
    EXPECT_THAT(listener.Take(), IsEmpty());

    Listener item("sockets[{place}]");
    // The merge announces all items and the list, but the reference leads to item 1 only.
    data.CacheData("sockets[1]", "opal");
    EXPECT_THAT(item.Take(), ElementsAre("sockets[1] \"opal\""));
}

TEST_F(DataLookupsCacheTest, LetsListenersWriteAndUnbindWhileTheyAreTold) {
    auto first = std::make_unique<Listener>("a");
    auto second = std::make_unique<Listener>("a");
    Listener third("a", "b", "c");
    std::vector<std::string> order;
    first->onUpdate = [&] {
        // The second listener was already collected for this change. It is skipped because its
        // destructor has unbound it, and calling it would use a dead object.
        second.reset();
        // Both changes are only announced after the first one has reached all listeners.
        Merge(R"({"b": 1})");
        Merge(R"({"c": 1})");
        // The listener fails after it has unbound itself. The exception is logged once, the third
        // listener is still called, and the later change to 2 no longer reaches this one.
        data.RemoveLookup("a", *first);
        throw std::runtime_error("a widget fails");
    };
    Merge(R"({"a": 1})");
    EXPECT_THAT(third.Take(), ElementsAre("a 1", "b 1", "c 1"));
    EXPECT_EQ(TakeErrors().size(), 1);
    Merge(R"({"a": 2})");
    EXPECT_THAT(first->Take(), ElementsAre("a 1"));

    third.isAllowed = false;
    // A change that comes while updates aren't allowed is lost for this listener and not told
    // later.
    Merge(R"({"a": 3})");
    third.isAllowed = true;
    data.ClearCache();
    Merge(R"({"a": 4})");
    EXPECT_THAT(third.Take(), ElementsAre("a 2"));
}

TEST_F(DataLookupsCacheTest, SharesItsDataWithLowerFolders) {
    Merge(R"({"res": {"gold": {"v": 5}}})");
    EXPECT_EQ(QZ::Dot::Integer("res.gold.v", GetPlayerData(), 0), 5);
    data.ClearCache();
    EXPECT_TRUE(GetPlayerData().Empty());
    // The merge must still show in GetPlayerData() after the clearing, which it wouldn't if the
    // cache had started a table of its own.
    Merge(R"({"level": 3})");
    EXPECT_EQ(QZ::Dot::Integer("level", GetPlayerData(), 0), 3);
}

}  // namespace
}  // namespace game
