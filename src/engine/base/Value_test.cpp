/*
 * Pins down how Value, List and Table behave, through small trees built in each test. The first
 * tests take single values: their text, access by type and equality. The later ones turn to
 * sharing, where a copied List or Table is a second handle on the same content, so an edit through
 * one shows in the other. From that follow the harder cases: trees that contain themselves and
 * values assigned from their own inside. The last test drives Table alone through growth,
 * replacement and removal.
 */
#include "engine/base/Value.h"

#include "engine/base/Delegate.h"
#include "engine/base/Object.h"
#include "engine/base/maths/Colour.h"

#include <gmock/gmock.h>

namespace engine {
namespace {

// Has no StaticClass of its own, so GetClass gives Object's, which is why the text form reads
// "thing (Object)".
class Thing : public Object {
public:
    const Class& GetClass() const override { return StaticClass(); }
    const std::string& GetName() const override { return name; }
    std::string name = "thing";
};

TEST(Value, HasOneTextFormOfEachKind) {
    const Thing thing;
    const struct {
        Value value;
        std::string text;
    } cases[] = {
        {nullptr, ""},
        {true, "True"},
        {-5, "-5"},
        {uint32_t{4000000000}, "4000000000"},
        {UINT64_MAX, "1.84467440737096E+19"},
        {0.1f, "0.1"},
        {1e15, "1E+15"},
        {"text", "text"},
        {List{1, 2}, "List[2]"},
        {Table{{"a", 1}}, "Table[1]"},
        {const_cast<Thing*>(&thing), "thing (Object)"},
        {Value::Of(Colour::red), "engine::Colour"},
        {ValueFunction([](auto&) { return 1; }), "Function"},
    };
    for (auto& [value, text] : cases) EXPECT_EQ(value.ToText(), text);
}

TEST(Value, GivesWhatIsInsideOrNothing) {
    Value value = Value::Of(Colour::red);
    EXPECT_EQ(*value.As<Colour>(), Colour::red);
    // As gives a pointer into the value, so this edit must show through AsShared on the next line.
    value.As<Colour>()->a = 0;
    EXPECT_EQ(value.AsShared<Colour>()->a, 0);
    EXPECT_EQ(value.As<std::string>(), nullptr);
    EXPECT_EQ(value.AsFunction(), nullptr);
    // There is no conversion between number types: the 1 is held as an int, so asking for int64_t
    // finds nothing.
    EXPECT_EQ(Value(1).As<int64_t>(), nullptr);

    auto thing = std::make_unique<Thing>();
    value = thing.get();
    EXPECT_EQ(value.AsRef<Thing>(), thing.get());
    // The value only refers to the object. Once its owner destroys it, the value must read as none
    // and not keep a dangling pointer.
    thing = nullptr;
    EXPECT_TRUE(value.IsNone());
    EXPECT_EQ(value, nullptr);
}

TEST(Value, ComparesKindAndContent) {
    const ValueFunction function = [](auto&) { return 1; };
    // The order of names in a table doesn't count towards equality, though the table keeps it.
    EXPECT_EQ(Value(List{1, Table{{"a", "x"}, {"b", 2}}}), Value(List{1, Table{{"b", 2}, {"a", "x"}}}));
    EXPECT_EQ(Value(function), Value(function));
    EXPECT_NE(Value(List{1}), Value(List{1, 2}));
    EXPECT_NE(Value(1), Value(1.0));
    EXPECT_NE(Value(0), Value());
    EXPECT_EQ(Value(), Value(std::shared_ptr<Colour>()));
}

TEST(Value, TreesAreSharedAndEditedInPlace) {
    Table root{{"list", List{1}}};
    Table same = root;
    root.Find("list")->As<List>()->Add(2);
    EXPECT_EQ(same["list"], Value(List{1, 2}));

    // Moving a list shares it, so the caller can go on adding items.
    List items;
    // The use of items after the move is intended. Moving a Value, further down, does leave the
    // source empty.
    root.Set("items", std::move(items));
    items.Add("late");
    EXPECT_EQ(root["items"], Value(List{"late"}));
    Value moved = root;
    const Value taken = std::move(moved);
    EXPECT_EQ(moved, nullptr);
    EXPECT_TRUE(taken.As<Table>()->IsSame(root));
}

TEST(Value, ComparesTreesThatHoldThemselves) {
    Table a{{"name", "x"}};
    Table b{{"name", "x"}};
    // Each tree holds a list, whose table holds the tree again as "parent". Comparing must notice
    // the loop, or it would descend without end.
    for (Table* tree : {&a, &b}) tree->Set("children", List{Table{{"parent", *tree}}});
    EXPECT_EQ(a, b);
    b.Find("children")->As<List>()->Add(1);
    EXPECT_NE(a, b);
    // Takes the loops apart before the tables go out of scope.
    a.Clear();
    b.Clear();
}

TEST(Value, TakesWhatLiesInsideItself) {
    Value node = List{Table{{"name", "a text that is too long to be kept in place"}}};
    // The source lies inside the content that the assignment replaces, so it must be taken before
    // the old content is let go. The long text makes sure that the string has memory of its own.
    node = (*node.As<List>())[0];
    node = (*node.As<Table>())["name"];
    EXPECT_EQ(node, "a text that is too long to be kept in place");

    List list{"first"};
    // The argument refers to an item of the list itself, which may move when the list grows. One
    // item and 20 added ones make index 20 the last before the insertion.
    for (int i = 0; i < 20; ++i) list.Add(list[0]);
    list.Insert(0, list[20]);
    EXPECT_EQ(list.Size(), 22u);
    EXPECT_EQ(list[0], "first");
    EXPECT_EQ(list[22], nullptr);
}

TEST(Table, KeepsItsOrderAndFindsEveryNameAtAnySize) {
    for (const int size : {3, 11, 12, 13, 500}) {
        Table table;
        std::vector<std::string> names;
        // 7919 and 1000 share no factor, so the names differ for all sizes here, and they come
        // unsorted: name0, name919, name838.
        for (int i = 0; i < size; ++i) names.push_back("name" + std::to_string(i * 7919 % 1000));
        for (auto& name : names) table.Set(name, name);
        table.Set(names[1], "replaced");
        // Passes a reference into the table to its own Set.
        table.Set(names[2], table[names[0]]);

        while (!names.empty()) {
            EXPECT_TRUE(std::ranges::equal(table, names, {}, &Table::Entry::name));
            // A copy, since the name is erased from the list and then still needed. Taking it a
            // third of the way in makes removal close gaps in the middle.
            const std::string gone = names[names.size() / 3];
            std::erase(names, gone);
            EXPECT_TRUE(table.Remove(gone));
            EXPECT_FALSE(table.Remove(gone));
            EXPECT_TRUE(std::ranges::all_of(names, [&](auto& name) { return table.Contains(name); }));
        }
        EXPECT_TRUE(table.Empty());
        table.Set("again", 1);
        EXPECT_EQ(table["again"], 1);
    }
}

}  // namespace
}  // namespace engine
