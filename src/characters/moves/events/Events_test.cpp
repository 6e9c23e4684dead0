/*
 * Pins down the text form of move events and what a move builds from them. The first tests cover
 * parsing, the exact text written, absent keys and a round trip through a string. The later ones
 * cover event times, the compiling of a whole move, and the random choice of a camera motion.
 */
#include "characters/moves/Move.h"
#include "engine/testing/SceneTest.h"

namespace MoveEditor {
namespace {

using testing::ElementsAre;
using testing::Pair;
using MoveEventsTest = SceneTest;

TEST_F(MoveEventsTest, ParsingDropsMalformedEntriesAndReadsUnreadableValuesAsZero) {
    // The empty piece, c with its two equals signs and tail with none are dropped. An empty value
    // is valid, so b stays.
    const auto parsed = MoveUtils::ParseEventProperties("a=1;;b=;c=1=2;d=x;tail");
    EXPECT_THAT(parsed, ElementsAre(Pair("a", "1"), Pair("b", ""), Pair("d", "x")));
    // The fallback is for absent keys only: d is present but unreadable and gives 0, while c was
    // dropped and gives 7.
    EXPECT_EQ(MoveUtils::ParseFloatParam(parsed, "d", 1), 0);
    EXPECT_EQ(MoveUtils::ParseFloatParam(parsed, "c", 7), 7);
    EXPECT_FALSE(MoveUtils::ParseBoolParam(parsed, "d", true));

    // Deserialize is stricter than the parser. It rejects a repeated key, an enum name in the
    // wrong case, and a vector with too few numbers, no parentheses or reversed ones.
    for (const char* broken : {"p=True;p=True;", "bp=root;", "o=(1, 2);", "o=1,2,3;", "o=)1,2,3(;"})
        EXPECT_THROW(ParticleEventProperties::Deserialize(broken), PropertyError) << broken;
    EXPECT_THROW(MoveUtils::ParseGradient("RGBA(1, 1, 1, 1)&soon"), PropertyError);
}

TEST_F(MoveEventsTest, WritesKeysInTheirOrderAndTextForms) {
    // Comparing the whole string fixes the order of the keys as well as the form of numbers, enums
    // and curves.
    EXPECT_EQ(CombatEventInfo().ToAnimationEvent(30)->stringParameter,
              "_endFrame=-1;framesToPlay=-1;startAngle=0;endAngle=0;defaultReaction=Hit;playPriority=UseDefault;"
              "weight=1;_lastFrame=0;timeScaleCurve=0,1,0,0|1,1,0,0;fPauseTime=1;type=PAUSE_TYPE_SELF;");
    EXPECT_EQ(PostBloomEventInfo().Serialize(),
              "ac=0,0,0,0|1,0,0,0;sp=1;bpc=RGBA(1.000, 1.000, 1.000, 1.000);bpr=2;bpbl=2;bpm=0;bpi=1;");
}

TEST_F(MoveEventsTest, AbsentKeysDifferFromBuiltValues) {
    const CombatEventInfo combat("");
    // A new combat event writes weight=1 and fPauseTime=1, yet both read as 0 when their keys are
    // absent.
    EXPECT_EQ(combat.hitRxnProps.weight, 0);
    EXPECT_EQ(combat.pauseProps.fPauseTime, 0);
    EXPECT_EQ(combat.timeScaleProps.timeScaleCurve.Evaluate(0.5f), 1);
    const auto trail = TrailRendererEventProperties::Deserialize("");
    EXPECT_TRUE(trail._isInterruptible);
    EXPECT_EQ(trail._fps, 0);
    EXPECT_EQ(DamageEventProperties::Deserialize("")._attackLevel, AttackLevel::kAttackLight);
}

TEST_F(MoveEventsTest, HitEventSurvivesItsStringAndNamesItsEffect) {
    HitEventInfo hit;
    hit._particleProperties._particleReference.fileName = "VFX/Sparks.template";
    hit._particleProperties._offset = {0.26f, -0.04f, 12.34f};
    hit._audioProperties._event = "SFX/Clang";
    hit._audioProperties._applyOnTargetList = false;
    hit._hitRxnProps.weight = 3;

    const HitEventInfo copy(hit.ToAnimationEvent(30)->stringParameter);
    EXPECT_EQ(copy._particleProperties.ParticleName, "Sparks");
    EXPECT_EQ(copy._particleProperties._offset, Vec3(0.3f, 0, 12.3f));
    // Nothing above sets this flag for the particle, so it must come from the hit event's own
    // defaults. The sound's flag was turned off, which shows that the two are stored separately.
    EXPECT_TRUE(copy._particleProperties._applyOnTargetList);
    EXPECT_FALSE(copy._audioProperties._applyOnTargetList);
    EXPECT_EQ(copy._audioProperties._event, "SFX/Clang");
    EXPECT_EQ(copy._hitRxnProps.weight, 3);
}

TEST_F(MoveEventsTest, TimesAreCutToThousandthsOfTheClip) {
    // Frames before the start and past the end are clamped to 0.001 and 1.
    for (const auto& [frame, time] : {std::pair{-3.f, 0.001f}, {0, 0.001f}, {10, 0.333f}, {15, 0.5f}, {45, 1}}) {
        AudioEventInfo event;
        event._frame = frame;
        EXPECT_FLOAT_EQ(event.ToAnimationEvent(30)->time, time) << frame;
    }
}

TEST_F(MoveEventsTest, CompilingSharesWeightsAndSplitsRequiredFromRegularEvents) {
    auto& move = SceneObject::Create("Slash").Add<Move>();
    move._animationClip = &NewAsset<AnimationClip>("Slash");
    // Added out of order on purpose: the hit at frame 20 must end up last. The weights sum to 4,
    // so its share is 2 / 4 = 0.5.
    for (const auto& [frame, weight] : {std::pair{20, 2}, {5, 1}, {10, 1}}) {
        move._hitEvents.emplace_back()._frame = float(frame);
        move._hitEvents.back()._hitRxnProps.weight = weight;
    }
    move._combatEvents.emplace_back().eventType = CombatEventType::ReturnEnd;
    const auto all = move.CompileEvents();

    std::vector<std::string> names;
    for (const MoveEvent& event : move.CompileMoveEvents(false)) names.push_back(event.myAnimEvent->functionName);
    EXPECT_THAT(names, ElementsAre("OnMoveEvent", "OnInflictHit", "OnInflictHit", "OnInflictHit"));
    ASSERT_EQ(move.CompileMoveEvents(true).size(), 1);
    const MoveMessage last = move.CompileMoveEvents(false).back().myAnimEvent;
    // Compares pointers: compiling again must return the cached message, not an equal new one.
    EXPECT_EQ(last, all.back());
    EXPECT_EQ(last->As<HitEventInfo>()->_hitRxnProps.GetShare(), 0.5f);
    EXPECT_EQ(last->As<HitEventInfo>()->_hitRxnProps.hitNum, 3);

    // A clone's events must not point back into the original.
    auto& clone = *Clone(move.GetSceneObject()).Get<Move>();
    EXPECT_EQ(clone.CompileEvents().back()->EventRef, &clone._hitEvents.back());
}

TEST_F(MoveEventsTest, CameraLotteryFillsUpFromTheSmallestProbability) {
    CameraMotionEventProperties motion;
    motion._motionOptions = R"([{"_motionName": "A", "_probability": 0.5}, {"_motionName": "B", "_probability": 0.2},
        {"_motionName": "C", "_probability": 0.5}, {"_motionName": "D", "_probability": 0.6, "_isCritical": true}])";
    const auto options = motion.GetMotionOptions();
    std::map<std::string, int> drawn;
    for (int i = 0; i < 2000; ++i) {
        // Odd draws are critical and even ones are not, so each group gets 1000 draws.
        const auto* option = MoveUtils::GetCamermotionLottery(options, i % 2);
        ++drawn[option ? option->_motionName : "none"];
    }
    // The normal options sum to 1.2. Filling up from the smallest gives B 0.2 and A 0.5, which
    // leaves 0.3 for C. D is alone among the critical ones, so the remaining 0.4 draws nothing.
    // The tolerance of 60 is almost four standard deviations.
    for (const auto& [name, count] : {std::pair{"A", 500}, {"B", 200}, {"C", 300}, {"D", 600}, {"none", 400}})
        EXPECT_NEAR(drawn[name], count, 60) << name;
}

}  // namespace
}  // namespace MoveEditor
