/*
 * Runs the three slider components on the same three buttons and checks which are active, or where
 * they stand, after waiting for the tweens. Each tween takes 0.2 seconds, so the waits leave room
 * for a whole chain.
 */
#include "engine/testing/UITest.h"
#include "engine/ui/motion/PlayTween.h"
#include "engine/ui/motion/TweenKinds.h"
#include "features/common/sliders/SliderBarV1.h"
#include "features/common/sliders/SliderControllerAd.h"
#include "features/common/sliders/ZVSliderBtnList.h"

namespace game {
namespace {

class SlidersTest : public UITest {
protected:
    SlidersTest() {
        for (const char* name : {"a", "b", "c"}) {
            SceneObject& button = SceneObject::Create(name, &root);
            // Buttons start hidden and their tweens disabled, so that only the component under
            // test sets them going.
            button.SetActive(false);
            auto& tween = button.Add<TweenPosition>();
            tween.to = {100, 0, 0};
            tween.duration = 0.2f;
            tween.SetEnabled(false);
            tweens.push_back(&tween);
        }
    }

    SceneObject& ButtonAt(int i) const { return tweens[i]->GetSceneObject(); }
    std::string Shown() const {
        std::string names;
        for (const auto& tween : tweens) names += tween->GetSceneObject().IsActive() ? tween->GetName() : "";
        return names;
    }

    std::vector<Ref<TweenPosition>> tweens;
};

TEST_F(SlidersTest, AListUnfoldsItsEnabledButtonsInTurn) {
    auto& list = root.Add<ZVSliderBtnList>();
    list.TweenList = tweens;
    list.enableList = {true, false, true};
    int unfolds = 0;
    list.OnStateChange(true, [&] { ++unfolds; });
    // Only the first button shows at once, since the next one waits for its tween to finish. "b"
    // is disabled and never appears.
    EXPECT_EQ(Shown(), "a");
    user.Wait(1);
    EXPECT_EQ(Shown(), "ac");
    list.OnStateChange(false, [&] { ++unfolds; });
    user.Wait(1);
    EXPECT_EQ(Shown(), "");
    // Still 1 after folding, because only unfolding calls the callback.
    EXPECT_EQ(unfolds, 1);
}

TEST_F(SlidersTest, AChainUnfoldsAndFolds) {
    auto& chain = root.Add<SliderControllerAd>();
    chain.m_Hfirst = &ButtonAt(0);
    chain.m_Hlast = &ButtonAt(2);
    for (int i = 0; i < 3; ++i) {
        auto& link = ButtonAt(i).Add<SliderButton>();
        link.m_controller = &chain;
        if (i < 2) link.m_next = &ButtonAt(i + 1);
        if (i > 0) link.m_before = &ButtonAt(i - 1);
        // The chain moves on only through this event; without it, just the first button would
        // appear.
        tweens[i]->onFinished.Add(&link, &SliderButton::OnTweenFinish);
    }
    // The third press proves that a folded chain can unfold again. Three tweens need about 0.6 of
    // the 1.5 seconds.
    for (const char* shown : {"abc", "", "abc"}) {
        chain.OnValueChange();
        user.Wait(1.5f);
        EXPECT_EQ(Shown(), shown);
    }
}

TEST_F(SlidersTest, TheBarSlidesOutAndBack) {
    auto& bar = root.Add<SliderBarV1>();
    bar.m_H = {&ButtonAt(0)};
    for (const float place : {100.0f, 0.0f}) {
        bar.OnValueChange();
        user.Wait(0.5f);
        // Checks the position rather than Shown, as the bar keeps its menus active when it
        // collapses.
        EXPECT_EQ(ButtonAt(0).GetLocalPosition().x, place);
    }
}

}  // namespace
}  // namespace game
