/*
 * Checks the text, colour and visibility that label widgets derive from data: number formats,
 * templates, abbreviations, counting, countdowns, value lists and hiding rules. Most tests merge
 * data, add a label with template fields through the fixture and compare what it shows, often from
 * a table of cases. The counting and countdown tests keep one label and run frames, so their steps
 * build on each other and depend on their order.
 */
#include "core/runtime/Time.h"
#include "engine/ui/widgets/Label.h"
#include "playerdata/testing/DataTest.h"
#include "playerdata/widgets/labels/UILabelAdvancedDataLookup.h"
#include "playerdata/widgets/labels/UILabelDataLookupKM.h"
#include "playerdata/widgets/labels/UILabelDeltaTimeDataLookup.h"
#include "playerdata/widgets/labels/UILabelTimerDataLookup.h"

namespace game {
namespace {

using testing::ElementsAre;

class LabelTest : public DataTest {
protected:
    /// What a label with these settings shows.
    template <class T = UILabelDataLookup>
    std::string Show(const std::vector<std::string>& paths, const Table& fields = {}) {
        return std::string(Add<T>(paths, fields).LabelText());
    }
};

TEST_F(LabelTest, WritesValuesAsItsTemplateSays) {
    Merge(R"({"gold": 1234567, "debt": -5, "zero": 0, "name": "Mira", "item": "ID_SWORD", "list": [1]})");
    const Table grouped{{"UseNumFormat", true}};
    struct Case {
        std::vector<std::string> paths;
        Table fields;
        std::string text;
    };
    // Grouping puts spaces between thousands and leaves other text alone. A list or a missing
    // value gives an empty text. In a template one missing value empties the whole text unless the
    // ShowEmpty field is off; then it and an index without a path, such as {7}, are left out. A
    // "{" that is never closed stays as it is. Ids are translated both as the template and as
    // values put into one, so ID_LEVEL with ID_SWORD gives "Level Sword".
    const Case cases[] = {
        {{"gold"}, {}, "1234567"},
        {{"gold"}, grouped, "1 234 567"},
        {{"debt"}, grouped, "-5"},
        {{"zero"}, grouped, "0"},
        {{"name"}, grouped, "Mira"},
        {{"nothing"}, {}, ""},
        {{"list"}, {}, ""},
        {{}, {}, ""},
        {{"name", "gold"}, {{"TextTemplate", "{0}: {1}!"}}, "Mira: 1234567!"},
        {{"name", "nothing"}, {{"TextTemplate", "{0}/{1}"}}, ""},
        {{"name", "nothing"},
         {{"TextTemplate", "{0}/{1}{7}"}, {"ShowEmptyIfDataMissingInTextTemplateMode", false}},
         "Mira/"},
        {{"name"}, {{"TextTemplate", "{0} {"}}, "Mira {"},
        {{"zero"}, {{"TextTemplate", "ID_LEVEL"}}, "Level 0"},
        {{"item"}, {{"TextTemplate", "ID_LEVEL"}}, "Level Sword"},
        {{"zero"}, {{"TextTemplate", "ID_UNKNOWN"}}, "MS_ID_UNKNOWN"},
    };
    for (const Case& c : cases) EXPECT_EQ(Show(c.paths, c.fields), c.text) << QZ::JSON::Stringify(c.fields).value();

    // A name in braces isn't an index: the text stays empty and one error is logged.
    EXPECT_EQ(Show({"name"}, {{"TextTemplate", "{name}"}}), "");
    EXPECT_THAT(TakeErrors(), ElementsAre("widget (UILabelDataLookup): \"name\" in the text template is no number"));
}

TEST_F(LabelTest, ColoursVigor) {
    auto& label = Add<UILabelDataLookup>({"res.vigor.v"}, {{"TextTemplate", "{0}"}});
    // The maximum is read from beside the bound value, and while it is missing the label stays
    // empty.
    EXPECT_THAT(TakeErrors(), ElementsAre("res.vigor.max value get fail", "res.vigor.max value get fail"));
    EXPECT_EQ(label.LabelText(), "");
    // The merges add up: the second changes only v and keeps the maximum of 100, the third changes
    // only the maximum. 5 of 100 is red, 120 is above 100 and so green, and the same 120 of 150 is
    // white. The template "{0}" has no effect on this path.
    const std::pair<std::string_view, std::string_view> cases[] = {
        {R"({"res": {"vigor": {"v": 5, "max": 100}}})", "[f53838]5[-]/100"},
        {R"({"res": {"vigor": {"v": 120}}})", "[00ff00]120[-]/100"},
        {R"({"res": {"vigor": {"max": 150}}})", "[ffffff]120[-]/150"},
    };
    for (const auto& [merged, text] : cases) {
        Merge(merged);
        EXPECT_EQ(label.LabelText(), text);
    }
}

TEST_F(LabelTest, AbbreviatesLargeNumbers) {
    // The second value is the number of digits kept in all, and the rest is cut off, not rounded:
    // 1234567 with 6 digits is 1.23456M, with 3 it is 1.23M. Zeros at the end are dropped, so
    // 1200000 is 1.2M. Values below 1 are shown in thousandths, and 1e20 is too large for the
    // units and uses an exponent.
    const std::tuple<double, int, std::string_view> cases[] = {
        {1234567, 6, "1.23456M"}, {1234567, 3, "1.23M"}, {999999, 6, "999.999K"}, {999, 6, "999"},
        {1000, 6, "1K"},          {0.5, 6, "500fi"},     {0.3, 6, "300fi"},       {-2500, 6, "-2.5K"},
        {1200000, 6, "1.2M"},     {0, 6, "0"},           {1e20, 6, "1.00E+20"},   {0.001, 6, "1fi"},
    };
    for (const auto& [value, digits, text] : cases)
        EXPECT_EQ(UILabelDataLookupKM::FormatCashString(value, digits), text) << value;
    Merge(R"({"gold": 1234567})");
    EXPECT_EQ(Show<UILabelDataLookupKM>({"gold"}, {{"UseNumFormat", true}}), "1.23456M");
    // Without UseNumFormat the number isn't abbreviated.
    EXPECT_EQ(Show<UILabelDataLookupKM>({"gold"}), "1234567");
}

TEST_F(LabelTest, CountsToANewNumber) {
    Merge(R"({"gold": 1000})");
    auto& label = Add<UILabelDeltaTimeDataLookup>({"gold"}, {{"LabelUpdateDeltaSpeed", 500}});
    EXPECT_EQ(label.LabelText(), "1000");
    std::vector<std::string> shown;
    const auto watch = [&](int frames) {
        shown.clear();
        for (int i = 0; i < frames; ++i) {
            // The text is noted before the frame runs, so the first entry is what the label shows
            // right after the merge.
            shown.push_back(label.LabelText());
            RunFrames(1);
        }
        return shown;
    };
    Merge(R"({"gold": 2500})");
    // With a speed of 500 the first step is taken at the merge itself and one more in each frame,
    // until 2500 is reached and the text stays.
    EXPECT_THAT(watch(4), ElementsAre("1 500", "2 000", "2 500", "2 500"));
    // The way up ends when there is a way down.
    Merge(R"({"gold": 4000})");
    // The merge of 4000 has already moved the label to 3000, so the way down starts with 2500. The
    // last step covers only 100 and stops at 1900 instead of passing it.
    Merge(R"({"gold": 1900})");
    EXPECT_THAT(watch(4), ElementsAre("2 500", "2 000", "1 900", "1 900"));

    // Now the whole change takes a fixed time, whatever its size: the difference of 1000 is spread
    // over four frames of 250 each. The merge itself doesn't move the number yet.
    label.IsUseDeltaTime = true;
    label.LabelUpdateDeltaTime = 0.4f;
    Merge(R"({"gold": 2900})");
    EXPECT_THAT(watch(6), ElementsAre("1 900", "2 150", "2 400", "2 650", "2 900", "2 900"));
    label.ForceNumberToInteger = false;
    Merge(R"({"gold": 2901.5})");
    // The steps are 0.375 each. On the way they are rounded, so 2900.75 shows as 2901, and only
    // the final value keeps its fraction. The thousands aren't grouped in this mode.
    EXPECT_THAT(watch(6), ElementsAre("2900", "2900", "2901", "2901", "2901.5", "2901.5"));
    label.ForceNumberToInteger = true;
    Merge(R"({"gold": 1e300})");
    EXPECT_EQ(watch(6).back(), "1E+300") << "too large for a whole number";
    Merge(R"({"gold": 2900})");
    RunFrames(6);

    // From here on new data doesn't change the label until TriggerDataText is called.
    label.TriggerByEvent = true;
    Merge(R"({"gold": 5})");
    EXPECT_EQ(watch(2).back(), "2 900");
    label.IsUseDeltaTime = false;
    // With neither a duration nor a speed the label jumps straight to the new number.
    label.LabelUpdateDeltaSpeed = 0;
    label.TriggerDataText();
    EXPECT_EQ(label.LabelText(), "5");
}

TEST_F(LabelTest, ShowsTheTimeThatIsLeft) {
    QZ::Time::SetNow(1'000'000);
    // 90061 seconds are 86400 + 3600 + 60 + 1, that is one day, one hour, one minute and one
    // second. The day is written only if there is at least one.
    data.CacheData("end", 1'000'000 + 90061);
    auto& label = Add<UILabelTimerDataLookup>({"end"});
    EXPECT_EQ(label.LabelText(), "1.01:01:01");
    data.CacheData("end", 1'000'000 + 59);
    EXPECT_EQ(label.LabelText(), "00:00:59");
    // A single frame that lasts 10 seconds takes 10 off the time left.
    RunFrames(1, 10);
    EXPECT_EQ(label.LabelText(), "00:00:49");
    // At zero the text becomes empty instead of "00:00:00".
    RunFrames(1, 49);
    EXPECT_EQ(label.LabelText(), "");
    EXPECT_EQ(label.RemainingSeconds, 0);
}

TEST_F(LabelTest, WordsValuesAsTheTemplateSays) {
    Merge(R"({"kind": 2, "rate": 0.25, "price": 3, "factor": "1.5", "item": "ID_SWORD",
              "news": {"id": "ID_GOT", "params": ["ID_SWORD", 3]}, "unknown": {"id": "ID_OTHER"}})");
    // The values of this list are text ids, so kind 2 finds ID_SWORD and is shown as "Sword".
    const List texts{Table{{"TextKey", "1"}, {"TextValue", "ID_LEVEL"}},
                     Table{{"TextKey", "2"}, {"TextValue", "ID_SWORD"}}};
    const Table mapped{{"IsValueTriggered", true}, {"TextLib", texts}};
    const Table mappedElse{{"IsValueTriggered", true}, {"TextLib", texts}, {"DefaultStringData", "other"}};
    struct Case {
        std::string path;
        Table fields;
        std::string text;
    };
    // A value that isn't in the list is shown as it is, or as DefaultStringData if that is set.
    // 0.25 becomes 25%, and 3 times the factor "1.5" gives 4.5, although the factor is text; text
    // that is no number ignores isPercentage. A table with an id and params is translated together
    // with its parameters. Unlike in the plain label, a missing value leaves the rest of the
    // template in place unless HideTemplateWhenNull is set.
    const Case cases[] = {
        {"kind", mapped, "Sword"},
        {"price", mapped, "3"},
        {"price", mappedElse, "other"},
        {"rate", {{"isPercentage", true}}, "25%"},
        {"price", {{"isMultiplied", true}, {"MultipliedDataPath", "factor"}}, "4.5"},
        {"item", {{"isPercentage", true}}, "ID_SWORD"},
        {"nothing", {{"DefaultValueWhenNull", true}, {"DefaultValue", "-"}}, "-"},
        {"news", {{"isLocalizedText", true}}, "Got Sword x 3"},
        {"item", {{"isLocalizedText", true}}, "Sword"},
        {"unknown", {{"isLocalizedText", true}}, "unknown"},
        {"rate", {{"isPercentage", true}, {"TextTemplate", "up to {0}{1}"}}, "up to 25%"},
        {"nothing", {{"TextTemplate", "of {0}"}}, "of "},
        {"nothing", {{"TextTemplate", "of {0}"}, {"HideTemplateWhenNull", true}}, ""},
    };
    for (const Case& c : cases) {
        EXPECT_EQ(Show<UILabelAdvancedDataLookup>({c.path}, c.fields), c.text)
            << c.path << QZ::JSON::Stringify(c.fields).value();
    }
}

TEST_F(LabelTest, HidesByValue) {
    Merge(R"({"zero": 0, "five": 5})");
    struct Case {
        std::string path;
        Table fields;
        bool isSeen;
    };
    const Table byValue{{"DisableByValue", true}, {"DisableValue", "0"}};
    // DisableByNotEqual turns the comparison round: only "0" is seen and 5 is hidden.
    const Table byOther{{"DisableByValue", true}, {"DisableValue", "0"}, {"DisableByNotEqual", true}};
    // EnableWhenNull also hides the label as soon as there is a value. With DisableDataPath the
    // rules look at the value there, so a label that has 5 is hidden because "nothing" is empty.
    const Case cases[] = {
        {"zero", byValue, false},
        {"five", byValue, true},
        {"zero", byOther, true},
        {"five", byOther, false},
        {"nothing", {{"DisableWhenNull", true}}, false},
        {"five", {{"DisableWhenNull", true}}, true},
        {"five", {{"DisableWhenNull", true}, {"DisableDataPath", "nothing"}}, false},
        {"five", {{"EnableWhenNull", true}}, false},
        {"nothing", {{"EnableWhenNull", true}}, true},
    };
    for (const Case& c : cases) {
        EXPECT_EQ(Add<UILabelAdvancedDataLookup>({c.path}, c.fields).UILabel().IsEnabled(), c.isSeen)
            << c.path << QZ::JSON::Stringify(c.fields).value();
    }
}

TEST_F(LabelTest, TakesItsColourFromAnotherValue) {
    // "common" has an entry without a colour, and "epic" below has no entry; both are expected to
    // give DefaultColor.
    const List colours{Table{{"ColorKey", "rare"}, {"ColorValue", "0000ff"}}, Table{{"ColorKey", "common"}}};
    auto& label = Add<UILabelAdvancedDataLookup>({"name"}, {{"IsColorChange", true},
                                                            {"ColorDataPath", "rarity"},
                                                            {"ColorLib", colours},
                                                            {"DefaultColor", "ff0000"},
                                                            {"NullColor", Value::Of(Colour{0, 1, 0, 0.4f})}});
    // Before there is data the label is still white, not in its NullColor.
    EXPECT_EQ(label.UILabel().GetColour(), Colour::white);
    const std::pair<std::string_view, Colour> cases[] = {
        {"rare", Colour::blue}, {"common", Colour::red}, {"epic", Colour::red}};
    for (const auto& [rarity, colour] : cases) {
        data.CacheData({{"rarity", rarity}, {"name", "Mira"}});
        EXPECT_EQ(label.UILabel().GetColour(), colour) << rarity;
    }
}

}  // namespace
}  // namespace game
