/*
 * Checks access to described classes by name at run time: finding classes, setting and reading
 * fields from loosely typed values, calling methods and binding them to events. The small types
 * declared here are registered through DESCRIBE_MEMBERS, and the tests reach their members through
 * Class, SetField, GetField, CallMethod and a field's FieldType. Shop carries fields of many
 * different types, so that two tables of cases, one of data that fits and one of data that
 * doesn't, can run over it by field name.
 */
#include "engine/base/Class.h"

#include "engine/base/Describe.h"
#include "engine/base/maths/Bounds.h"
#include "engine/base/maths/Colour.h"
#include "engine/base/maths/Curve.h"
#include "engine/base/maths/Gradient.h"
#include "engine/base/maths/Rect.h"
#include "engine/scene/Component.h"

#include <gmock/gmock.h>

namespace engine {
namespace {

using testing::ElementsAre;

// Large is 5 and not 2, so a member's number can't be confused with its position.
ENUM(eSize, None = 0, Small, Large = 5)

struct Price {
    DESCRIBE_RECORD(Price)
    std::string currency = "gold";
    int amount = 1;
    std::vector<int> steps;

    friend bool operator==(const Price&, const Price&) = default;
};
DESCRIBE_MEMBERS(Price, currency, amount, steps)

/// Not at the start of the objects that implement it.
struct Counter {
    virtual ~Counter() = default;
    int count = 0;
    void Count(int more) { count += more; }
};

class Shop : public Object, public Counter {
    DESCRIBE(Shop, Object)
public:
    const std::string& GetName() const override { return name; }

    std::string name = "shop";
    bool isOpen = false;
    uint8_t level = 1;
    float discount = 0;
    eSize size = eSize::None;
    std::vector<Price> prices;
    Ref<Shop> next;
    std::shared_ptr<Price> shared;
    Vec3 place;
    Quat turn;
    Colour colour;
    Rect area;
    Bounds bounds;
    Curve curve;
    Gradient gradient;
    Delegate<void(const Price&)> onSold;

    std::string Sell(Price price, int times) const { return std::to_string(price.amount * times) + price.currency; }
    void Close() { isOpen = false; }

    // Sell is left out, so it stays closed to peers. Count may stand here because Shop describes
    // it as a method of its own.
    static constexpr std::string_view kPeerMethods = "Close, Count";
};
// Counter has no description, so Shop lists count and Count itself.
DESCRIBE_MEMBERS(Shop, name, isOpen, level, discount, size, prices, next, shared, place, turn, colour, area, bounds,
                 curve, gradient, onSold, count, Sell, Close, Count)

class BigShop : public Shop {
    DESCRIBE(BigShop, Shop)
public:
    int floors = 2;
};
DESCRIBE_MEMBERS(BigShop, floors)

struct Twin : Price {
    DESCRIBE_RECORD(Twin)
};
DESCRIBE_MEMBERS(Twin)
namespace other {
// The namespace isn't part of the registered name, so both structs are known as "Twin".
// Registering them is fine; looking the name up throws.
struct Twin : Price {
    DESCRIBE_RECORD(Twin)
};
DESCRIBE_MEMBERS(Twin)
}  // namespace other

TEST(Class, IsFoundByNameWithItsBases) {
    const Class* big = Class::Find("BigShop");
    ASSERT_NE(big, nullptr);
    EXPECT_TRUE(big->Is(Shop::StaticClass()));
    EXPECT_FALSE(Shop::StaticClass().Is(*big));
    EXPECT_EQ(big->Fields().front().name, "name");
    EXPECT_EQ(big->Fields().back().name, "floors");
    // The list includes the class that was asked about and is sorted by name, hence BigShop before
    // Shop.
    EXPECT_THAT(Class::DerivedFrom(Shop::StaticClass()), ElementsAre(big, &Shop::StaticClass()));

    // The caller owns what create() returns.
    const std::unique_ptr<Object> made(big->create());
    EXPECT_EQ(GetField(*made, "floors"), 2);
    EXPECT_EQ(made->GetLogName(), "shop (BigShop)");

    EXPECT_EQ(Class::Find("Nothing"), nullptr);
    EXPECT_THROW(Class::Find("Twin"), std::logic_error);
}

TEST(Class, SetsFieldsFromWhatDataHolds) {
    // The table leaves out amount, so the new Price keeps its default of 1, which gems has as
    // well.
    const Table price{{"currency", "gems"}, {"steps", List{1, 2}}};
    Price gems;
    gems.currency = "gems";
    gems.steps = {1, 2};
    Shop other;
    // Some cases rest on a rule. The first curve's keys come unordered and without tangents: they
    // get sorted and joined by straight lines, so 0.25 on the way from 0 to 10 gives 2.5. The
    // second has flat tangents and starts slowly: 0.0625 * 2.5 = 0.156 at 0.25. Three numbers make
    // an opaque colour. Gradient colours without times are spread evenly, and after the last key
    // its colour stays.
    const struct {
        std::string_view field;
        Value data;
        std::function<bool(const Shop&)> holds;
    } cases[] = {
        {"name", 5, [](auto& shop) { return shop.name == "5"; }},
        {"isOpen", "True", [](auto& shop) { return shop.isOpen; }},
        {"level", "7", [](auto& shop) { return shop.level == 7; }},
        {"level", 8.0, [](auto& shop) { return shop.level == 8; }},
        {"discount", "0.5", [](auto& shop) { return shop.discount == 0.5f; }},
        {"size", "large", [](auto& shop) { return shop.size == eSize::Large; }},
        {"size", 1, [](auto& shop) { return shop.size == eSize::Small; }},
        {"prices", List{price}, [&](auto& shop) { return shop.prices == std::vector{gems}; }},
        {"next", &other, [&](auto& shop) { return shop.next == &other; }},
        {"place", List{1, 2.5, 0}, [](auto& shop) { return shop.place == Vec3(1, 2.5f, 0); }},
        {"turn", List{0, 90, 0}, [](auto& shop) { return Angle(shop.turn, FromEuler(0, 90, 0)) < 0.01f; }},
        {"colour", "FF000000", [](auto& shop) { return shop.colour == Colour{1, 0, 0, 0}; }},
        {"colour", List{0, 1, 0}, [](auto& shop) { return shop.colour == Colour::green; }},
        {"area", List{1, 2, 3, 4}, [](auto& shop) { return shop.area == Rect{1, 2, 3, 4}; }},
        {"bounds", List{List{0, 0, 0}, List{2, 4, 6}}, [](auto& shop) { return shop.bounds.extents == Vec3(1, 2, 3); }},
        {"curve", List{List{1, 10}, List{0, 0}, List{2, 10}},
         [](auto& shop) { return shop.curve.Evaluate(0.25f) == 2.5f && shop.curve.Evaluate(1.5f) == 10; }},
        {"curve", List{List{0, 0, 0, 0}, List{1, 1, 0, 0}},
         [](auto& shop) { return shop.curve.Evaluate(0.25f) < 0.2f; }},
        {"gradient", List{"000000", "FFFFFF00"},
         [](auto& shop) { return shop.gradient.Evaluate(0.5f) == Colour{0.5f, 0.5f, 0.5f, 0.5f}; }},
        {"gradient", List{List{0, "FF0000"}, List{0.2, "00FF00"}},
         [](auto& shop) { return shop.gradient.Evaluate(0.5f) == Colour::green; }},
    };
    for (auto& [field, data, holds] : cases) {
        Shop shop;
        EXPECT_TRUE(SetField(shop, field, data) && holds(shop)) << field << " from " << data.ToText();
        // What GetField returns must be accepted by SetField again and give a field that passes
        // the same check.
        Shop copy;
        EXPECT_TRUE(SetField(copy, field, GetField(shop, field)) && holds(copy)) << field;
    }
}

TEST(Class, LeavesFieldsAsTheyWereWhenDataDoesNotFit) {
    Shop shop;
    // The list starts with an item, so that one which was emptied or half replaced would show.
    shop.prices = {Price{}};
    shop.shared = std::make_shared<Price>();
    // Among the limits: 256 is one more than level can hold, 1.5 isn't whole, and place needs
    // three numbers. In prices the first table fits and the second doesn't, which must refuse the
    // whole list.
    const std::pair<std::string_view, Value> cases[] = {
        {"nothing", 1},
        {"name", List{1}},
        {"isOpen", 2},
        {"level", 256},
        {"level", 1.5},
        {"discount", "much"},
        {"size", "huge"},
        {"prices", List{Table{{"amount", 5}}, Table{{"amount", "many"}}}},
        {"shared", 5},
        {"colour", "red"},
        {"place", List{1, 2}},
        {"curve", List{1, 2}},
        {"gradient", List{"FFFFFF", 5}},
    };
    for (auto& [field, data] : cases) {
        const Value before = GetField(shop, field);
        EXPECT_FALSE(SetField(shop, field, data)) << field;
        EXPECT_EQ(GetField(shop, field).ToText(), before.ToText()) << field;
    }
    EXPECT_EQ(shop.prices, std::vector{Price{}});

    Price price;
    // The amount fits, but Price has no field "colour". One unknown name refuses the whole table,
    // and amount stays 1.
    EXPECT_FALSE(TypeOf<Price>().set(&price, Table{{"amount", 5}, {"colour", "red"}}));
    EXPECT_EQ(price, Price{});
}

TEST(Class, CallsMethodsByName) {
    Shop shop;
    Value result;
    // The table becomes a Price of amount 3 with the default currency, "2" becomes the number 2
    // and the third argument is dropped: 3 * 2 = 6, then "gold".
    EXPECT_TRUE(CallMethod(shop, "Sell", std::vector<Value>{Table{{"amount", 3}}, "2", "unused"}, &result));
    EXPECT_EQ(result, "6gold");
    // Without arguments the price is a default one and times is 0: 1 * 0 = 0.
    EXPECT_TRUE(CallMethod(shop, "Sell", {}, &result));
    EXPECT_EQ(result, "0gold");
    // A method and a field of a base that doesn't lie at the object's start.
    EXPECT_TRUE(CallMethod(shop, "Count", std::vector<Value>{4}));
    EXPECT_EQ(GetField(shop, "count"), 4);
    // An unknown method is reported by the result, an unfit argument by an exception.
    EXPECT_FALSE(CallMethod(shop, "Steal", {}));
    EXPECT_THROW(CallMethod(shop, "Count", std::vector<Value>{"many"}), std::invalid_argument);

    EXPECT_TRUE(shop.GetClass().FindMethod("Count")->forPeers);
    EXPECT_FALSE(shop.GetClass().FindMethod("Sell")->forPeers);
}

TEST(Class, BindsMethodsToEvents) {
    Shop shop;
    const Field& event = *shop.GetClass().FindField("onSold");
    auto bind = [&](std::string_view method, std::vector<Value> arguments) {
        event.type->bind(&shop.onSold, &shop, *shop.GetClass().FindMethod(method), std::move(arguments));
    };
    shop.isOpen = true;
    // Count has an argument of its own and ignores the event's Price. Close takes no parameters,
    // so the Price is left out. Sell gets the Price, and its times falls back to 0.
    bind("Count", {3});
    bind("Close", {});
    bind("Sell", {});
    // This copy keeps the three calls when onSold is cleared below.
    const Delegate<void(const Price&)> bound = shop.onSold;
    shop.onSold(Price{});
    EXPECT_EQ(shop.count, 3);
    EXPECT_FALSE(shop.isOpen);

    // Binding the same calls again gives an equal delegate.
    shop.onSold.Clear();
    bind("Count", {3});
    bind("Close", {});
    bind("Sell", {});
    EXPECT_EQ(shop.onSold, bound);
}

/// Its frame hook isn't public, but the class description must still find it.
class Secretive : public Component {
    DESCRIBE(Secretive, Component)
protected:
    void OnFrame() override {}
};
DESCRIBE_MEMBERS(Secretive)

class Heir : public Secretive {
    DESCRIBE(Heir, Secretive)
private:
    void OnLateFrame() override {}
};
DESCRIBE_MEMBERS(Heir)

class Bell : public Object {
    DESCRIBE(Bell, Object)
public:
    const std::string& GetName() const override { return name; }
    void Ring() { onRing(); }

    std::string name = "bell";
    Delegate<void()> onRing;
};
DESCRIBE_MEMBERS(Bell, onRing, Ring)

TEST(Class, AMethodBoundToItsOwnEventFails) {
    Bell bell;
    // Ring raises onRing, which calls Ring again. BoundCall::Run stops this with an exception once
    // too many calls are nested.
    TypeOf<Delegate<void()>>().bind(&bell.onRing, &bell, *bell.GetClass().FindMethod("Ring"), {});
    EXPECT_THROW(bell.Ring(), std::logic_error);
    bell.onRing.Clear();
    bell.Ring();
}

TEST(Class, KnowsTheFrameStepsThatAComponentOverrides) {
    EXPECT_EQ(Component::StaticClass().hooks, 0u);
    // Heir overrides only OnLateFrame itself; the frame hook comes from Secretive, so inherited
    // overrides count, too.
    EXPECT_EQ(Heir::StaticClass().hooks, Component::kFrame | Component::kLateFrame);
}

}  // namespace
}  // namespace engine
