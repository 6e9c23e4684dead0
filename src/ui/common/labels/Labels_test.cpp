/*
 * Checks three label helpers on bare scene objects: the filler that writes once, the typewriter,
 * and the relay that reports data changes. The fields are set before the first frame runs, because
 * the components act on them from then on.
 */
#include "engine/base/text/Numbers.h"
#include "engine/testing/SceneTest.h"
#include "engine/ui/widgets/Label.h"
#include "ui/common/labels/MiddleWareDataLookup.h"
#include "ui/common/labels/UILabelLocalization.h"
#include "ui/common/labels/UILazyLabel.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

using CommonLabelsTest = SceneTest;

TEST_F(CommonLabelsTest, ValuesAreConvertedAndPutIntoTheTemplate) {
    // The pointer to member lets each case turn on a single option. The text "before" shows
    // afterwards whether the label was written at all.
    const auto show = [](const char* pattern, std::vector<std::string> values, bool UILabelLocalization::* option) {
        auto& label = SceneObject::Create("label").Add<Label>();
        label.SetText("before");
        auto& filler = label.GetSceneObject().Add<UILabelLocalization>();
        filler.TextTemplate = pattern;
        filler.LocalIDList = std::move(values);
        filler.*option = true;
        RunFrames(1);
        return label.GetText();
    };
    // 100000 is not above the limit and stays whole, while 123456 / 1000 gives 123. The third
    // placeholder has no value and becomes empty without an error.
    EXPECT_EQ(show("{0}/{1}{2}", {"100000", "123456"}, &UILabelLocalization::UseNumFormat), "100000/123K");
    // An empty pattern stands for "{0}".
    EXPECT_EQ(show("", {"0.125"}, &UILabelLocalization::isPercentage), "12.5%");
    EXPECT_EQ(show("", {"ID_UNKNOWN"}, &UILabelLocalization::isLocalizedText), "ID_UNKNOWN");
    // A value that cannot be converted must leave the label untouched and log one error.
    EXPECT_EQ(show("", {"much"}, &UILabelLocalization::isPercentage), "before");
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("needs a number")));
}

TEST_F(CommonLabelsTest, TheTypewriterRevealsWholeCharacters) {
    auto& typewriter = SceneObject::Create("label").Add<UILazyLabel>();
    typewriter.m_Label = &typewriter.GetSceneObject().Add<Label>();
    typewriter.step = 3;
    typewriter.SetText("replaced at once");
    // Replaces the first text before its reveal has written anything, since a reveal first waits
    // for the end of the frame.
    typewriter.SetText("你来得太晚了。");
    std::vector<std::string> shown;
    for (int i = 0; i < 8; ++i) {
        // A frame of 0.1 seconds is longer than the default delay of 0.01, so the text can advance
        // in each one.
        RunFrames(1, 0.1f);
        if (shown.empty() || shown.back() != typewriter.m_Label->GetText())
            shown.push_back(typewriter.m_Label->GetText());
    }
    // Seven characters in steps of three give 3, 6 and then the whole text.
    EXPECT_THAT(shown, ElementsAre("你来得", "你来得太晚了", "你来得太晚了。"));
}

TEST_F(CommonLabelsTest, TheRelayTellsChangesFromRepeats) {
    auto& relay = SceneObject::Create("relay").Add<MiddleWareDataLookup>();
    relay.dataIDList = {"rank"};
    // An update without a value would otherwise add to the events.
    relay.IgnoreNull = true;
    std::string events;
    relay.OnChangedEvent = [&](auto* sender, auto&) { events += ToText(sender->template GetValue<int32_t>()); };
    relay.OnUpdateEvent = [&](auto*, auto&) { events += "."; };
    RunFrames(1);
    for (const int rank : {4, 4, 5}) DataLookupsCache::Instance().CacheData("rank", rank);
    // The first 4 is a change and an update, the second only an update, and 5 is both again.
    EXPECT_EQ(events, "4..5.");
}

}  // namespace
}  // namespace game
