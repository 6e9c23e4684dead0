/*
 * Drives abilities through their input handlers, one input mode at a time, and checks the
 * ability's state, its casts and hits, and whether the player gets the controls back. A test calls
 * Use to build the model, the ability and the handler. It then feeds gestures straight to the
 * handler with Send, Press and Release, or through the simulated mouse and keys, and lets frames
 * run so that the ability advances. Where a mode waits for an animation, the test reports the
 * animation's event itself.
 */
#include "characters/abilities/Requirements.h"
#include "characters/abilities/input/LocationAbilityInputHandler.h"
#include "characters/control/CombatController.h"
#include "characters/effects/kinds/EffectCondition.h"
#include "characters/effects/kinds/EffectResourceChange.h"
#include "characters/moves/animation/AnimationController.h"
#include "characters/stats/StatsComponent.h"
#include "characters/testing/WorldTest.h"
#include "dungeon/abilities/AbilityComponent.h"

namespace game {
namespace {

using enum eAbilityState;

constexpr Vec3 kGround(0, 0, 3);

/// The player uses an ability in slot 0, on a monster that stands three units ahead.
class AbilityInputTest : public WorldTest {
protected:
    // May be called several times in a test: each call replaces the model, ability and handler and
    // restarts the counters. The fields are set before the ability is created. A failed ASSERT
    // returns only from this method, so the test goes on with whatever ability and handler it had
    // before.
    void Use(const Table& fields) {
        model = &NewAsset<AbilityModel>("ability");
        // The monster is three units away, so a tap on it is within range unless a test passes its
        // own range.
        model->range = 5;
        for (const auto& [name, value] : fields) ASSERT_TRUE(SetField(*model, name, value)) << name;
        abilities.CreateAbility(model.Get(), 0);
        ability = abilities.GetAbility(0);
        // Each comparison adds 0 or 1, so other events leave both counters alone.
        ability->onEffectEvent.Add([this](eEffectEvent event) {
            casts += event == eEffectEvent::AbilityCastingStart;
            hits += event == eEffectEvent::AbilityHitEvent;
        });
        // Zeroed before the player gets the handler, so that anything cast from then on is
        // counted.
        casts = hits = 0;
        handler = ability->GetInputHandler();
        // Some modes have no handler; the player's current one then stays as it is.
        if (handler) player.SetInputHandler(handler);
    }
    /// True if the controller has released the handler.
    bool IsHandlerGone() const { return handler.use_count() == 1; }
    // Goes past the player, so it still reaches a handler that the player has already released.
    // The handler must not be null.
    bool Send(const InputEvent& event) { return handler->HandleInputEvent(event); }
    void Press() { Send(AbilityButtonEvent{}); }
    void Release() { Send(AbilityButtonEvent{.Type = AbilityButtonEvent::eType::Release}); }
    static TapEvent TapOn(SceneObject* target, const Vec3& ground = kGround) {
        return TapEvent(Vec3(0), target, ground);
    }
    static DoubleTapEvent DoubleTap() {
        DoubleTapEvent tap(Vec3(0), nullptr, kGround);
        tap.direction = worldForward;
        return tap;
    }
    /// Reports the hit of the casting animation.
    void HitOfAnimation() {
        // The cast needs frames to get under way before a hit can belong to it.
        RunFrames(2, kFrame);
        character.CastingHitEvent();
    }

    AbilityComponent& abilities = hero.Add<AbilityComponent>();
    SceneObject& monster = SpawnNpc("M001-Variant", kGround).GetSceneObject();
    Ref<AbilityModel> model;
    Ref<Ability> ability;
    // Shared with the player: the use count is at least 2 while the player holds it too, and 1
    // when only this fixture does.
    std::shared_ptr<IPlayerInputHandler> handler;
    int casts = 0;
    int hits = 0;
};

// Maps each mode to the gesture that should end in exactly one hit. The map runs in the order of
// the enum values, not in the order written here, so no entry may count on the one above it.
TEST_F(AbilityInputTest, AbilitiesOfEveryInputModeFire) {
    const std::map<eInputMode, std::function<void()>> uses = {
        {eInputMode::Bolt,
         [&] {
             // A bolt is cast in two steps: the tap starts a preparing animation, and the cast
             // waits for its end.
             Send(TapOn(&monster));
             EXPECT_EQ(ability->State(), Inactive) << "the preparing animation plays";
             character.SendPreparingAnimationEnded();
             HitOfAnimation();
         }},
        {eInputMode::Singularity, [&] { Send(TapOn(nullptr)), HitOfAnimation(); }},
        {eInputMode::Location, [&] { Send(TapOn(nullptr)), HitOfAnimation(); }},
        {eInputMode::mobility, [&] { Send(DoubleTap()), HitOfAnimation(); }},
        {eInputMode::SelfTarget, [&] { RunFrame(kFrame), HitOfAnimation(); }},
        {eInputMode::SingleTarget, [&] { Send(TapOn(&monster)), HitOfAnimation(); }},
        {eInputMode::Channeled, [&] { Send(DoubleTap()), user.Wait(0.5f); }},
        {eInputMode::DirectionalChanneled, [&] { Send(DoubleTap()), user.Wait(0.5f); }},
        {eInputMode::Charged, [&] { Press(), user.Wait(0.7f), Release(); }},
        {eInputMode::RandomTargets,
         [&] {
             Send(TapOn(nullptr)), RunFrames(2, kFrame);
             // Fires directly instead of waiting for the handler to do so. The cast to a reference
             // throws if the mode yields another type of handler, which fails the test.
             dynamic_cast<RandomTargetsInputHandler&>(*handler).Fire();
         }},
        {eInputMode::RangedCharged,
         [&] {
             auto& animator = *player.SkinnedRigPrefab()->GetBelow<Animator>(Search::All);
             // Ties the controller to the animator of the visible rig, because the test writes the
             // hit value into that same animator below.
             hero.Get<AnimationController>()->Initialize(&animator);
             Press(), user.Wait(0.7f), Release();
             EXPECT_EQ(hits, 0) << "the released animation is still playing";
             // Plays the part of the animation reaching its hit; the frames after it let the
             // controller notice the value.
             animator.SetFloat(HashOf(eAnimationEvent::Hit), 1);
             RunFrames(2, kFrame);
         }},
    };
    // Added before the loop because the entry for RangedCharged fetches it with Get.
    hero.Add<AnimationController>();
    for (const auto& [mode, use] : uses) {
        SCOPED_TRACE(ToText(mode));
        // A target left over from one mode must not steer the next.
        targeting.SetAttackTarget(nullptr);
        Use({{"inputMode", ToText(mode)}, {"secondaryRange", 2}});
        ASSERT_TRUE(handler);
        RunFrame(kFrame);
        use();
        EXPECT_EQ(hits, 1);
        // Ends the ability and frees the controls, so that the next mode starts afresh.
        ability->EndFinish();
        player.SetInputHandler(nullptr);
    }
    for (const char* mode : {"None", "MobilityLocation"}) {
        Use({{"inputMode", mode}});
        EXPECT_EQ(handler, nullptr) << mode;
    }
}

TEST_F(AbilityInputTest, AnAbilityKillsTheMonsterThatThePlayerTaps) {
    std::vector<SceneObject*> dead;
    EventManager::AddListener<OnDeathEvent>([&](const OnDeathEvent& event) { dead.push_back(event.target.Get()); });
    auto& damage = NewAsset<EffectResourceChangeModel>("damage");
    damage.amount = LinkedEffectValueModel("-100000");
    damage.targetType.teamGroup = eTeamGroup::Enemy;
    Use({{"inputMode", "SingleTarget"}, {"hitEffectModel", &damage}});
    // Makes sure that the later death is the work of the cast.
    ASSERT_TRUE(monster.Get<BaseStatsComponent>()->IsAlive());
    Send(TapOn(&monster));
    HitOfAnimation();
    RunFrames(2, kFrame);
    EXPECT_FALSE(monster.Get<BaseStatsComponent>()->IsAlive());
    // Exactly one element: the death is announced once, for the monster alone.
    EXPECT_THAT(dead, testing::ElementsAre(&monster));
}

// No gesture starts a whirlwind: it begins as frames pass. The duration of -1 keeps it going until
// the release.
TEST_F(AbilityInputTest, AWhirlwindLastsUntilTheButtonIsReleased) {
    Use({{"inputMode", "Whirlwind"}, {"duration", -1}});
    user.Wait(3);
    EXPECT_EQ(ability->State(), InProgress);
    EXPECT_EQ(ability->RequestedTarget(), &hero);
    Release();
    EXPECT_EQ(ability->State(), Inactive);
    EXPECT_TRUE(handler->ShouldBeRemoved());

    Use({{"inputMode", "Whirlwind"}, {"duration", -1}});
    // A single update by hand readies the ability without running a frame, so the release below
    // comes before the cast has begun.
    handler->Update();
    EXPECT_EQ(ability->State(), ReadyToCast);
    Release();
    RunFrames(3, kFrame);
    EXPECT_EQ(ability->State(), Inactive) << "the button was let go within a frame";
    EXPECT_TRUE(IsHandlerGone());
}

TEST_F(AbilityInputTest, AChannelGoesOnAtTheAttackRateWhileTheButtonIsHeld) {
    // Must come before Use, whose tick time is computed from the attack rate.
    hero.Get<StatsComponent>()->AttackSpeed.SetBaseValue(1);
    Use({{"inputMode", "Channeled"},
         {"cooldown", 9},
         {"channeledEffectsTickTime", 0.5f * hero.Get<StatsComponent>()->GetAttackRate()}});
    targeting.SetAttackTarget(&monster);
    Press();
    // Hits come 0.5 s apart, so the fourth would be due at 1.7 s, after this wait.
    user.Wait(1.4f);
    EXPECT_EQ(hits, 3) << "after 0.2, 0.7 and 1.2 s";
    EXPECT_TRUE(Send(TapOn(nullptr, {9, 0, 9}))) << "a locked target keeps gestures out";
    Release();
    // If the channel went on, hits at 1.7 and 2.2 s would raise the count to 5.
    user.Wait(1);
    EXPECT_EQ(hits, 3);
    // The cooldown of 9 outlasts the wait, so it can still be seen here.
    EXPECT_EQ(ability->State(), OnCooldown);
}

// Released after 0.2 s, the ability goes on charging by itself and hits within the next 0.5 s, so
// the least charging time ends somewhere between 0.2 and 0.7 s.
TEST_F(AbilityInputTest, AShortPressStillChargesForItsLeastTime) {
    Use({{"inputMode", "Charged"}});
    Press();
    user.Wait(0.2f);
    Release();
    EXPECT_EQ(hits, 0);
    user.Wait(0.5f);
    EXPECT_EQ(hits, 1);
    EXPECT_TRUE(handler->ShouldBeRemoved());
}

TEST_F(AbilityInputTest, ACastThatGoesTooFarIsTriedNearer) {
    Use({{"inputMode", "Location"}, {"range", 4}});
    model->targetRequirements = {&NewAsset<RangeRequirement>("range")};
    // Nine units away with a range of 4: the range requirement refuses this point, yet the ability
    // becomes ready because a nearer one is tried.
    Send(TapOn(nullptr, {0, 0, 9}));
    EXPECT_EQ(ability->State(), ReadyToCast);
    EXPECT_TRUE(handler->ShouldBeRemoved());
}

TEST_F(AbilityInputTest, KeysAndDragsFromTheCharacterReachTheHandler) {
    Use({{"inputMode", "Charged"}});
    GetInput().PressKey(Key::Q);
    user.Wait(0.7f);
    // However long the key is held, the hit waits for its release.
    EXPECT_EQ(hits, 0);
    GetInput().ReleaseKey(Key::Q);
    RunFrames(2, kFrame);
    EXPECT_EQ(hits, 1);

    Use({{"inputMode", "Channeled"}, {"channeledEffectsTickTime", 0.1f}});
    GetInput().PressMouse(OnScreen(hero.GetPosition()));
    RunFrames(6, kFrame);
    GetInput().Move(Input::kMouse, OnScreen({-3, 0, 3}));
    // A third hit shows that the channel repeats while the mouse is held.
    user.WaitUntil([&] { return hits > 2; });
    // The drag went to (-3, 0, 3), so the hero must face forward and to the left.
    EXPECT_GT(hero.GetForward().z, 0);
    EXPECT_LT(hero.GetForward().x, 0);
    GetInput().Release(Input::kMouse);
    RunFrames(2, kFrame);
    EXPECT_TRUE(IsHandlerGone());
    EXPECT_TRUE(character.IsIdle()) << "aiming doesn't walk";
}

TEST_F(AbilityInputTest, OneTapOfTheFingerIsOneCast) {
    const Vec3 ground(-3, 0, 3);
    for (const char* mode : {"Bolt", "Singularity", "Location", "mobility", "RandomTargets", "SingleTarget"}) {
        SCOPED_TRACE(mode);
        Use({{"inputMode", mode}, {"secondaryRange", 2}});
        // Sent for every mode, though it is Bolt that waits for it.
        character.SendPreparingAnimationEnded();
        // SingleTarget needs an object under the finger, so the click goes to a point above the
        // monster's feet. The string_view makes this compare text rather than pointers.
        Click(mode == std::string_view("SingleTarget") ? monster.GetPosition() + worldUp : ground);
        RunFrame(kFrame);
        EXPECT_EQ(casts, 1);
        EXPECT_EQ(ability->State(), Casting);
        player.SetInputHandler(nullptr);
        user.Wait(0.5f);
    }

    targeting.SetAttackTarget(nullptr);
    // This click comes before the ability exists; together with the one after Use it makes the
    // double tap.
    Click(ground);
    Use({{"inputMode", "Channeled"}, {"channeledEffectsTickTime", 0.1f}});
    Click(ground);
    EXPECT_EQ(hits, 0);
    user.Wait(1);
    // One second has room for about ten ticks of 0.1 s, but nothing is held, so a single hit
    // follows.
    EXPECT_EQ(hits, 1) << "of a double tap";
    EXPECT_TRUE(IsHandlerGone());
}

// Runs each mode twice: first the cast is interrupted while in progress, then a requirement
// refuses it. Both times the player must have released the handler a few frames later.
TEST_F(AbilityInputTest, ARefusalOrAnInterruptionGivesTheControlsBack) {
    for (const char* mode : {"SelfTarget", "SingleTarget", "Singularity", "RandomTargets", "Whirlwind"}) {
        SCOPED_TRACE(mode);
        Use({{"inputMode", mode}, {"duration", -1}});
        Send(TapOn(&monster));
        RunFrames(2, kFrame);
        EXPECT_EQ(ability->State(), InProgress);
        character.CastingInterruptEvent();
        RunFrame(kFrame);
        EXPECT_TRUE(IsHandlerGone());

        targeting.SetAttackTarget(nullptr);
        Use({{"inputMode", mode}});
        // Added once the ability exists but before the tap, so the refusal comes when the cast is
        // tried.
        model->availabilityRequirements = {&NewAsset<AbilityRequirement>("never")};
        Send(TapOn(&monster));
        RunFrames(2, kFrame);
        EXPECT_EQ(ability->State(), Inactive);
        EXPECT_TRUE(IsHandlerGone());
    }
}

TEST_F(AbilityInputTest, AStunnedOrDeadHeroCastsNothing) {
    const auto castsOfATap = [&] {
        Use({{"inputMode", "SingleTarget"}});
        Send(TapOn(&monster));
        RunFrames(2, kFrame);
        // Compares two truths: the handler is gone exactly when nothing was cast.
        EXPECT_EQ(IsHandlerGone(), casts == 0) << "only a cast keeps the controls";
        return casts;
    };
    auto& stun = NewAsset<EffectConditionModel>("stun");
    ASSERT_TRUE(SetField(stun, "durationFormula", 1));
    stun.CastOnSelf(hero);
    RunFrame(kFrame);
    EXPECT_EQ(castsOfATap(), 0);
    // The stun lasts 1 s and some frames have already passed, so it is over after this wait.
    user.Wait(1);
    EXPECT_EQ(castsOfATap(), 1);

    // The successful cast above still keeps its handler, which would blur the check for the dead
    // hero.
    player.SetInputHandler(nullptr);
    hero.Get<StatsComponent>()->ForceKill();
    EXPECT_EQ(castsOfATap(), 0);
}

// The fixture's own reference keeps the handler alive after its ability is gone, so the test can
// show that it refuses a tap and is then released.
TEST_F(AbilityInputTest, AHandlerGoesWithItsAbility) {
    Use({{"inputMode", "Location"}});
    abilities.SwitchAbilityRPC(0, AbilityComponent::INVALID_ABILITY_ID);
    RunFrame(kFrame);
    EXPECT_FALSE(Send(TapOn(nullptr))) << "it aims no more";
    RunFrame(kFrame);
    EXPECT_TRUE(IsHandlerGone());
}

}  // namespace
}  // namespace game
