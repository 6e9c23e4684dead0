/*
 * Plays tweens on one object in frames of fixed length and compares what shows after each frame
 * with worked-out values. The fixture adds a tween, steps the frames and keeps in finished the
 * tweens that report their end. The first frame of a play shows its start without moving on, so a
 * second in steps of 0.25 takes five frames: 0, 2.5, 5, 7.5, 10.
 */
#include "engine/testing/SceneTest.h"
#include "engine/ui/motion/PlayTween.h"
#include "engine/ui/motion/TweenKinds.h"

namespace engine {
namespace {

using testing::ElementsAre;

class TweenTest : public SceneTest {
protected:
    SceneObject& object = SceneObject::Create("badge");

    /// From 0 to 10 in a second, shown by the object's x.
    TweenPosition& Add(float delay = 0) {
        auto& tween = object.Add<TweenPosition>();
        tween.to = {10, 0, 0};
        tween.delay = delay;
        tween.onFinished.Add([this] { finished.push_back(Tween::Current()); });
        return tween;
    }
    /// x after each of some frames.
    std::vector<float> Watch(int frames, float seconds = 0.25f) {
        std::vector<float> seen;
        for (int i = 0; i < frames; ++i) {
            RunFrame(seconds);
            // Rounded to hundredths, so that small float errors don't break the exact comparisons.
            seen.push_back(std::round(object.GetLocalPosition().x * 100) / 100);
        }
        return seen;
    }

    std::vector<Tween*> finished;
};

TEST_F(TweenTest, PlaysByItsRules) {
    struct Case {
        const char* rule;
        void (*prepare)(TweenPosition&);
        std::vector<float> seen;
        int reports;
        bool playsOn;
    };
    // Each prepare runs after Add() and before the first frame. In the delay case two frames of
    // 0.25 leave the object at its own 0, the third shows from, and each later one adds 6 * 0.25 =
    // 1.5. The loop never shows 10, since the end of one round is the start of the next.
    const Case cases[] = {
        {"once, then it is switched off", [](auto&) {}, {0, 2.5f, 5, 7.5f, 10, 10}, 1, false},
        {"changes nothing during its delay",
         [](auto& tween) {
             tween.from = {4, 0, 0};
             tween.delay = 0.5f;
         },
         {0, 0, 4, 5.5f, 7, 8.5f},
         0,
         true},
        {"begins anew", [](auto& tween) { tween.replay = Replay::Loop; }, {0, 2.5f, 5, 7.5f, 0, 2.5f}, 0, true},
        {"goes there and back",
         [](auto& tween) {
             tween.replay = Replay::PingPong;
             tween.duration = 0.5f;
         },
         {0, 5, 10, 5, 0, 5},
         0,
         true},
        {"reports the end of a reversed play",
         [](auto& tween) {
             tween.SetFactor(1);
             tween.PlayReverse();
         },
         {10, 7.5f, 5, 2.5f, 0, 0},
         1,
         false},
        {"without a duration it is there at once", [](auto& tween) { tween.duration = 0; }, {10, 10}, 1, false},
        {"follows its curve, also back to the start",
         [](auto& tween) { tween.curve = Curve{{0, 0, 2, 2}, {0.5f, 1, 2, -2}, {1, 0, -2, -2}}; },
         {0, 5, 10, 5, 0},
         1,
         false},
        {"stands still with game time when told so",
         [](auto& tween) {
             tween.inRealTime = false;
             GetClock().scale = 0;
         },
         {0, 0, 0},
         0,
         true},
    };
    for (const Case& rule : cases) {
        SCOPED_TRACE(rule.rule);
        // The delay case needs x to be 0 beforehand, and the last case leaves the clock stopped.
        object.SetLocalPosition(Vec3(0));
        finished.clear();
        GetClock().scale = 1;
        auto& tween = Add();
        rule.prepare(tween);
        EXPECT_EQ(Watch(static_cast<int>(rule.seen.size())), rule.seen);
        EXPECT_EQ(finished, std::vector<Tween*>(rule.reports, &tween));
        EXPECT_EQ(tween.IsEnabled(), rule.playsOn);
        // The cases share the object, and a tween that plays on would move x in the next one.
        DestroyNow(&tween);
    }
}

TEST_F(TweenTest, ResettingAndJumpingShowAtOnce) {
    auto& tween = Add();
    Watch(3);
    tween.ResetToBeginning();
    EXPECT_EQ(object.GetLocalPosition().x, 0);
    EXPECT_THAT(Watch(2), ElementsAre(0, 2.5f));
    tween.JumpToEnd();
    EXPECT_EQ(object.GetLocalPosition().x, 10);
    EXPECT_THAT(finished, testing::IsEmpty());
    // Jumping only shows the end; the report comes with the next frame.
    Watch(1);
    EXPECT_EQ(finished.size(), 1u);
}

TEST_F(TweenTest, TurnsBackOnTheWay) {
    auto& tween = Add();
    EXPECT_THAT(Watch(3), ElementsAre(0, 2.5f, 5));
    tween.PlayReverse();
    // The play is under way, so no frame is spent on showing its start: 5 goes to 2.5 at once.
    EXPECT_THAT(Watch(2), ElementsAre(2.5f, 0));
}

TEST_F(TweenTest, AHiddenObjectPlaysWhenItIsShown) {
    object.SetActive(false);
    auto& tween = Add(0.25f);
    tween.PlayForward();
    Watch(4);
    object.SetActive(true);
    // Nothing ran while the object was hidden, so the delay takes the first of these frames and
    // the start the second.
    EXPECT_THAT(Watch(3), ElementsAre(0, 0, 2.5f));
    // Hidden on its way and shown again, it waits again and goes on from where it was.
    object.SetActive(false);
    object.SetActive(true);
    EXPECT_THAT(Watch(3), ElementsAre(2.5f, 2.5f, 5));
}

struct Screen : Tracked {
    int ends = 0;
    void OnEnd() { ++ends; }
};

TEST_F(TweenTest, AHandlerIsHeldOnceAndSurvivesPlays) {
    Screen screen;
    auto& tween = Add();
    // Assigning drops the handler that Add() put in, hence finished stays empty below.
    tween.onFinished = {&screen, &Screen::OnEnd};
    tween.onFinished.Add(&screen, &Screen::OnEnd);
    Watch(5);
    tween.PlayReverse();
    Watch(5);
    EXPECT_EQ(screen.ends, 2);
    EXPECT_THAT(finished, testing::IsEmpty());
}

TEST_F(TweenTest, TurnsRoundAsOftenAsALongFrameTakes) {
    auto& tween = Add();
    tween.replay = Replay::PingPong;
    // 3.25 s are three whole passes and a quarter of the fourth, which runs back: 10 - 2.5 = 7.5.
    // After 6.5 s the tween is half way through a forward pass, at 5.
    EXPECT_THAT(Watch(3, 3.25f), ElementsAre(0, 7.5f, 5));
    tween.duration = 1e-8f;
    Watch(2);
}

TEST_F(TweenTest, AHandlerMayPlayItAgain) {
    auto& tween = Add();
    tween.onFinished.Add([&] {
        if (tween.GetFactor() == 1) tween.PlayReverse();
    });
    EXPECT_THAT(Watch(7), ElementsAre(0, 2.5f, 5, 7.5f, 10, 10, 7.5f));
}

TEST_F(TweenTest, BeginLeadsFromThePresentValue) {
    object.SetLocalScale(Vec3(3));
    TweenScale::Begin(object, 0.5f, Vec3(1));
    RunFrames(2, 0.25f);
    // The first frame shows 3, the second is half way to 1.
    EXPECT_EQ(object.GetLocalScale(), Vec3(2));
    EXPECT_EQ(&TweenScale::Begin(object, 0.5f, Vec3(2)), object.Get<TweenScale>());
    EXPECT_EQ(object.GetAll<Tween>().size(), 1u);
}

TEST_F(TweenTest, APlayerPlaysItsGroupAsItsDirectionSays) {
    struct Case {
        PlayDirection direction;
        bool forward;
        float factor;
        float end;
    };
    auto& player = object.Add<PlayTween>();
    player.group = 2;
    auto& other = Add();
    auto& tween = Add();
    tween.group = 2;
    // Switched off, it can leave 0 only if the player plays it along with the group.
    other.SetEnabled(false);
    // Reverse turns the meaning of forward round, and Toggle goes by the factor: from 0 to 1, from
    // 1 to 0.
    for (const auto& [direction, forward, factor, end] : {
             Case{PlayDirection::Forward, true, 0, 1},
             Case{PlayDirection::Forward, false, 1, 0},
             Case{PlayDirection::Reverse, true, 1, 0},
             Case{PlayDirection::Toggle, true, 0, 1},
             Case{PlayDirection::Toggle, true, 1, 0},
         }) {
        SCOPED_TRACE(ToText(direction) + " from " + std::to_string(factor));
        tween.SetFactor(factor);
        player.direction = direction;
        player.Play(forward);
        Watch(6);
        EXPECT_EQ(tween.GetFactor(), end);
    }
    EXPECT_EQ(other.GetFactor(), 0);
}

}  // namespace
}  // namespace engine
