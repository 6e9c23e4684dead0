/*
 * Drives the progress widgets with stored data and simulated time, and checks what they show or
 * store. Each case writes values through the data cache, which updates the bound widgets, and then
 * reads the sprite, bar, label or stored path. The timer cases also need frames, as a countdown
 * moves only in OnFrame. Several cases build on the state that their earlier steps left, so the
 * order of the steps matters.
 */
#include "engine/ui/controls/ProgressBar.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/Sprite.h"
#include "playerdata/testing/DataTest.h"
#include "playerdata/widgets/WidgetHooks.h"
#include "playerdata/widgets/progress/CombineExpBarDataLookup.h"
#include "playerdata/widgets/progress/ExpBarComponent.h"
#include "playerdata/widgets/progress/ItemUseDataLookup.h"
#include "playerdata/widgets/progress/UIAttributesDataLookup.h"
#include "playerdata/widgets/progress/UIPercentageDataLookup.h"
#include "playerdata/widgets/progress/UIProgressBarTimerDataLookup.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::Pair;

using ProgressTest = DataTest;

TEST_F(ProgressTest, EmptiesASpriteWhileTimePasses) {
    data.CacheData("wait", 10);
    auto& object = SceneObject::Create("clock");
    auto& sprite = object.Add<Sprite>();
    auto& timer = AddTo<UITimerSpriteDataLookup>(object, {"wait"});
    int finished = 0;
    timer.OnTimerFinished.Add([&] { ++finished; });
    // No frame has run yet, so the sprite is still full.
    EXPECT_FLOAT_EQ(sprite.GetFillAmount(), 1);
    RunFrames(1, 5);
    EXPECT_FLOAT_EQ(sprite.GetFillAmount(), 0.5f);
    RunFrames(1, 5);
    EXPECT_FLOAT_EQ(sprite.GetFillAmount(), 0);
    // With 0 seconds left, this frame only empties the sprite. The handler has to wait for a later
    // frame, which finds it empty.
    EXPECT_EQ(finished, 0);
    RunFrames(3);
    EXPECT_EQ(finished, 1);

    // Disabling fills the sprite again. Enabling clears the finished flag and starts another 10
    // seconds, so the handler can run a second time.
    object.SetActive(false);
    EXPECT_FLOAT_EQ(sprite.GetFillAmount(), 1);
    object.SetActive(true);
    RunFrames(1, 9);
    EXPECT_EQ(finished, 1);
    // One second was left. The first of these frames empties the sprite, the second runs the
    // handler, and the third finds the flag set and does nothing.
    RunFrames(3, 1);
    EXPECT_EQ(finished, 2);
}

TEST_F(ProgressTest, EmptiesABarWhileTimePasses) {
    data.CacheData("wait", 10);
    auto& object = SceneObject::Create("clock");
    auto& bar = object.Add<ProgressBar>();
    AddTo<UIProgressBarTimerDataLookup>(object, {"wait"});
    RunFrames(1, 5);
    EXPECT_FLOAT_EQ(bar.GetValue(), 0.5f);
    // Losing the value must not disturb the countdown: after 6 of the 10 seconds, 4 / 10 = 0.4 is
    // left.
    data.CacheData("wait", nullptr);
    RunFrames(1, 1);
    EXPECT_FLOAT_EQ(bar.GetValue(), 0.4f);
}

TEST_F(ProgressTest, DividesTwoValues) {
    auto& widget = Add<UIPercentageDataLookup>({"a", "b"});
    const auto divide = [&](const Value& a, const Value& b) {
        data.CacheData({{"a", a}, {"b", b}});
        return widget.PercentageResult();
    };
    // The order matters at the end: "x" and null can't be parsed, so the widget keeps the 0.25 of
    // the case before them. 5/4 and 1/0 count as full, and so does 1/-4 while IS_negative is off.
    // -1/4 is raised to 0.
    const std::tuple<Value, Value, float> cases[] = {{"3", "4", 0.75f}, {5, 4, 1},       {0, 4, 0},
                                                     {-1, 4, 0},        {1, 0, 1},       {1, -4, 1},
                                                     {1, 4.0, 0.25f},   {"x", 4, 0.25f}, {nullptr, 4, 0.25f}};
    for (const auto& [a, b, part] : cases) EXPECT_FLOAT_EQ(divide(a, b), part) << a.ToText() << "/" << b.ToText();
    widget.Is_invert = true;
    EXPECT_FLOAT_EQ(divide(3, 4), 0.25f);
    // Is_invert is still on: -4 is turned into 4, and 1 - 3/4 gives 0.25.
    widget.IS_negative = true;
    EXPECT_FLOAT_EQ(divide(3, -4), 0.25f);
}

TEST_F(ProgressTest, ShowsWhatMaterialsWouldAdd) {
    auto& bar = SceneObject::Create("experience").Add<ExpBarComponent>();
    auto& label = SceneObject::Create("label").Add<Label>();
    auto& now = SceneObject::Create("now").Add<ProgressBar>();
    auto& will = SceneObject::Create("will").Add<ProgressBar>();
    bar.m_ExpLabel = &label;
    bar.m_NowBar = &now;
    bar.m_WillBar = &will;
    // Item 1 has 40 of the 100 it needs. Slot a holds the path of item 2, which offers 50, so the
    // label says 40 + 50 = 90. The other slots are empty.
    Merge(R"({"bag": {"1": {"combine": {"need_exp": 100, "exp": 40}}, "2": {"combine": {"offer_exp": 50}},
              "3": {"combine": {"offer_exp": 30}}}, "slots": {"a": "bag.2"}})");
    Add<CombineExpBarDataLookup>({"bag.1", "slots.a", "slots.b", "slots.c", "slots.d", "slots.e", "slots.f"},
                                 {{"m_ExpBarComponent", &bar}});
    EXPECT_EQ(label.GetText(), "90/100");
    // The last slot counts too: 40 + 50 + 30 = 120. The label may exceed the need, while the bar
    // stops at 1.
    data.CacheData("slots.f", "bag.3");
    EXPECT_EQ(label.GetText(), "120/100");
    EXPECT_FLOAT_EQ(now.GetValue(), 0.4f);
    EXPECT_FLOAT_EQ(will.GetValue(), 1);
    data.CacheData("bag.2.combine.offer_exp", INT32_MAX);
    // Two slots now name item 2, yet the expected text is INT32_MAX + 40. The offers together
    // count for no more than INT32_MAX, and adding the 40 needs more than 32 bits.
    data.CacheData("slots.b", "bag.2");
    EXPECT_EQ(label.GetText(), "2147483687/100") << "a damaged number";
    bar.SetExpBarData(0, 7, 7);
    EXPECT_EQ(label.GetText(), "0/0");
    EXPECT_FLOAT_EQ(will.GetValue(), 0);
}

TEST_F(ProgressTest, AddsBonusesToAttributes) {
    auto& widget = Add<UIAttributesDataLookup>({"base", "bonus"}, {{"StorePath", "sum"}});
    // The expected sum tells three outcomes apart: a new value, "old" if the stored one is kept,
    // and "missing" if it is removed. In the first case "b" is dropped because the base has no
    // such entry.
    const std::tuple<std::string_view, std::string_view, std::string_view> cases[] = {
        {R"({"a": 10})", R"({"a": 5, "b": 3})", R"([{"name":"a","value":15}])"},
        {R"({"a": "10"})", "null", R"([{"name":"a","value":10}])"},
        {"1.5", "2", "3.5"},
        {"1.5", "\"many\"", "\"old\""},
        {R"({"a": "many"})", "2", "\"old\""},
        {"\"none\"", "2", "missing"},
        {"null", "2", "missing"},
    };
    for (const auto& [base, bonus, sum] : cases) {
        // Both inputs are emptied before "old" is stored. Done afterwards, the missing base would
        // remove "old" before the case begins.
        data.CacheData({{"base", nullptr}, {"bonus", nullptr}});
        data.CacheData("sum", "old");
        data.CacheData({{"base", QZ::JSON::Parse(base)}, {"bonus", QZ::JSON::Parse(bonus)}});
        EXPECT_EQ(Read("sum"), sum) << base << " + " << bonus;
    }
    widget.Clamp01 = true;
    Merge(R"({"base": 1.5, "bonus": 2})");
    EXPECT_EQ(Read("sum"), "1");
    widget.NullWhenAdditionNull = true;
    // The base of 1.5 is still there, so it is the missing bonus alone that removes the sum.
    Merge(R"({"bonus": null})");
    EXPECT_EQ(Read("sum"), "missing");
}

TEST_F(ProgressTest, TellsWhatAnItemHasBrought) {
    std::vector<std::pair<std::string, int64_t>> awards;
    GetWidgetHooks().showAward = [&](const std::string& resource, int64_t gain) {
        awards.emplace_back(resource, gain);
    };
    Merge(R"({"res": {"gold": {"v": 90}, "hc": {"v": 7}}})");
    auto& widget = Add<ItemUseDataLookup>({"res.gold.v", "res.hc.v"});
    const auto setGold = [&](int64_t gold) { data.CacheData("res.gold.v", gold); };
    // This gain of 10 comes before ClearShowCache() and must not be reported. The later gains are
    // added up: 50 + 30 = 80. "hc" never changes and gets no entry.
    setGold(100);
    widget.ClearShowCache();
    setGold(150);
    setGold(180);
    widget.ShowAward();
    EXPECT_THAT(awards, ElementsAre(Pair("gold", 80)));
    widget.ShowAward();
    EXPECT_EQ(awards.size(), 1);
}

}  // namespace
}  // namespace game
