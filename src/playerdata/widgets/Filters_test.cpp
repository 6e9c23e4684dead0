/*
 * Tests three helpers that templates use on the player's data: localised messages, predicates for
 * tables, and the alignment of two lists. The first and the last read data that Merge has put in
 * as JSON, while the predicates are filled from tables and called directly. Expected results stand
 * next to their input, so a new case is usually one more row.
 */
#include "engine/base/Describe.h"
#include "playerdata/testing/DataTest.h"
#include "playerdata/widgets/ArrayReorderDataLookup.h"
#include "playerdata/widgets/DataLocalizationLookup.h"
#include "playerdata/widgets/InspectablePredicate.h"

namespace game {
namespace {

using FilterTest = DataTest;

TEST_F(FilterTest, LocalisesWhatTheServerSends) {
    Merge(R"({"number": 5, "got": {"id": "ID_GOT", "params": ["ID_SWORD", 3]}, "short": {"id": "ID_GOT"},
              "other": {"id": "ID_OTHER"}, "plain": {"id": "gold"}, "table": {}})");
    using Lookup = DataLocalizationLookup;
    // "ID_SWORD" is localised before it goes into the text of "ID_GOT", which gives "Got Sword x
    // 3". "short" has that id without parameters and falls back to the id. "other", "plain" and
    // "table" hold no id with a known text, so their path comes back.
    const std::pair<std::string, std::string> messages[] = {
        {"number", "5"},    {"got", "Got Sword x 3"}, {"other", "other"},  {"plain", "plain"},
        {"table", "table"}, {"nothing", ""},          {"short", "ID_GOT"},
    };
    for (const auto& [path, text] : messages) EXPECT_EQ(Lookup::Localize(path, eLOCALTYPE::DataLookup), text) << path;
    for (const auto& [id, text] : {std::pair("ID_SWORD", "Sword"), {"ID_OTHER", "ID_OTHER"}, {"SWORD", "SWORD"}})
        EXPECT_EQ(Lookup::Localize(id), text);
}

TEST_F(FilterTest, FiltersTables) {
    const auto part = [](std::string_view join, std::string_view name, std::string_view comparison,
                         const Value& value) {
        // The keys must be spelled like the described members of InspectablePredicate::Part,
        // "ComparaisonOperator" included, since the fields are set by name.
        return Table{{"PreviousPartLogicOperator", join},
                     {"PropertyName", name},
                     {"ComparaisonOperator", comparison},
                     {"Value", value}};
    };
    struct Case {
        List query;
        std::string_view item;
        bool isAccepted;
    };
    // The result starts as true, so a lone OR part accepts "x" although it isn't "gem". In the
    // case of "gem" AND level 3, the first part is false and the missing "level" isn't even looked
    // up. In the last case the first part is true, "level" is missing, and the result so far
    // stands.
    const Case cases[] = {
        {{}, "{}", true},
        {{part("AND", "level", "EQUAL_TO", 3)}, R"({"level": 3})", true},
        {{part("AND", "level", "EQUAL_TO", 3)}, R"({"level": 4})", false},
        {{part("AND", "level", "NOT_EQUAL_TO", 3)}, R"({"level": 4})", true},
        {{part("AND", "type", "EQUAL_TO", "gem"), part("OR", "type", "EQUAL_TO", "ring")}, R"({"type": "ring"})", true},
        {{part("AND", "type", "EQUAL_TO", "gem"), part("AND", "level", "EQUAL_TO", 3)}, R"({"type": "x"})", false},
        {{part("OR", "type", "EQUAL_TO", "gem")}, R"({"type": "x"})", true},
        {{part("AND", "level", "GREATER_THAN", 10)}, R"({"level": 9})", true},
        {{part("AND", "level", "LESS_THAN_OR_EQUAL_TO", 9)}, R"({"level": 10})", true},
        {{part("AND", "type", "EQUAL_TO", "x"), part("AND", "level", "EQUAL_TO", 3)}, R"({"type": "x"})", true},
    };
    for (const Case& c : cases) {
        InspectablePredicate predicate;
        // Sets the fields through the type's description, so the conversion of operator names to
        // enum values is tested as well.
        ASSERT_TRUE(TypeOf<InspectablePredicate>().set(&predicate, Table{{"Query", c.query}}));
        EXPECT_EQ(predicate.ToNativePredicate()(*QZ::JSON::Parse(c.item).As<Table>()), c.isAccepted)
            << QZ::JSON::Stringify(c.query).value() << c.item;
    }
}

TEST_F(FilterTest, AlignsTwoLists) {
    Merge(R"({"target": [{"id": "b"}, {"x": 1}, {"id": "a"}, {"id": "c"}], "other": [{"id": "a"}, 5, {"id": "b"}]})");
    Add<ArrayReorderDataLookup>({}, {{"TargetDataPath", "target"},
                                     {"CompareDataPath", "other"},
                                     {"RestoreTargetDataPath", "aligned.target"},
                                     {"RestoreCompareDataPath", "aligned.other"},
                                     {"CompareDataID", "id"}});
    // Items whose id is in both lists come first, in the order of the target: "b", then "a". The
    // rest follow in the order of their own list, whether they have an id without a partner, like
    // "c", or no id, like 5.
    EXPECT_EQ(Read("aligned.target"), R"([{"id":"b"},{"id":"a"},{"x":1},{"id":"c"}])");
    EXPECT_EQ(Read("aligned.other"), R"([{"id":"b"},{"id":"a"},5])");
    EXPECT_EQ(Read("other"), R"([{"id":"a"},5,{"id":"b"}])");
}

}  // namespace
}  // namespace game
