/*
 * Plays small fights frame by frame and checks what can be seen from outside: the order of
 * animation states, positions, HP, effects and the events the driver is told have ended. One hero
 * faces two enemies, and a scripted driver supplies the damage and buff states. A test usually
 * starts a skill or a blow, runs frames until a condition holds, and then compares. Errors that a
 * test provokes are taken out of the log and compared too.
 */
#include "characters/looks/CharacterColorScale.h"
#include "characters/looks/CombinedMesh.h"
#include "combat/events/CombatGameEvents.h"
#include "combat/fighter/CombatantEmbeddedProjectileHandler.h"
#include "combat/fighter/ICombatCamera.h"
#include "combat/states/DeathStates.h"
#include "combat/states/SkillEventState.h"
#include "combat/testing/StageTest.h"
#include "engine/base/Describe.h"
#include "engine/stage/cameras/Camera.h"
#include "engine/stage/looks/Material.h"
#include "shell/events/EventManager.h"

namespace game {

// Notes only the targets of blends and ignores the other calls. It allows every motion, so
// whatever is held back was held back by the fighter.
class NotingCamera : public Component, public ICombatCamera {
    DESCRIBE(NotingCamera, Component)
public:
    std::vector<CameraTargets> blends;

    bool AllowsMotion(bool) const override { return true; }
    void PlayMotion(const CameraTargets&, GameCameraParams*, CameraLerp*) override {}
    void BlendCurrentCamera(const CameraTargets& targets, float, float, float, float, CameraLerp*) override {
        blends.push_back(targets);
    }
    void OnIdleCamera() override {}
    void CheckUnregisterTarget(const SceneObject*) override {}
};

DESCRIBE_MEMBERS(NotingCamera)
DESCRIBE_MEMBERS(ScriptedDriver)

namespace {

using namespace testing;

// The hero is on team 0 and both enemies are on team 1, in places 0 and 2. Damage and HP in the
// tests build on fighters that start with 100.
class Fighters : public StageTest {
protected:
    Combatant& hero = Spawn(0, 0);
    Combatant& enemy = Spawn(1, 0);
    Combatant& other = Spawn(1, 2);

    static Material& SkinOf(const Combatant& fighter) {
        return *fighter.GetSceneObject().GetBelow<SkinnedMeshRenderer>()->GetMaterial();
    }
    // 120 is more than the fighter has, so this also checks that HP stops at 0 and doesn't go to
    // -20. The wait ends once the body has been moved more than 1000 away from its slot, which is
    // how a finished death shows.
    void Kill(Combatant& fighter) {
        Strike(fighter, eReactionType::Hit, 120);
        EXPECT_EQ(fighter.GetHP(), 0);
        PlayUntil([&] { return DistanceFromSlot(fighter) > 1000; });
    }
};

// Runs the same check for both actions. The 90 frames before the start let the ready pose run for
// a while. After 30 more frames the action must still be playing, and then it must come to an end
// by itself.
TEST_F(Fighters, EntryAndVictoryPlayOnceAfterALongReadyPose) {
    for (const auto start : {&Combatant::TryEntryAction, &Combatant::TryVictoryDance}) {
        RunFrames(90, kFrame);
        (hero.*start)();
        RunFrames(30, kFrame);
        EXPECT_FALSE(hero.IsIdle());
        PlayUntil([&] { return hero.IsIdle(); });
    }
}

TEST_F(Fighters, WalkUpStrikeAndReturnBeforeTheSkillEnds) {
    driver.damage[enemy.Index()] = {30};
    Use(hero, kStrike, {enemy.Index()});
    // 100 less the 30 of the scripted hit. At this moment the hero must stand 1.5 in front of the
    // enemy, facing forward, with the skill not yet ended.
    PlayUntil([&] { return enemy.GetHP() == 70; });
    EXPECT_LT(glm::distance(hero.GetSceneObject().GetPosition(), enemy.OriginPosition() + Vec3(0, 0, -1.5f)), 0.01);
    EXPECT_LT(Angle(hero.GetSceneObject().GetForward(), worldForward), 3);
    EXPECT_EQ(driver.endedSkills, 0);

    // The walk forward is already over here, so the list starts with the skill.
    EXPECT_THAT(PlayOut(hero), ElementsAre("Skill", "Backward", "Ready"));
    EXPECT_EQ(driver.endedSkills, 1);
    EXPECT_LT(DistanceFromSlot(hero), 0.01);
}

TEST_F(Fighters, EveryHitLandsInOrderAtAnyFrameRate) {
    std::vector<int> numbers;
    EventManager::AddListener<CombatHitDamageEvent>({&driver, [&](auto& event) { numbers.push_back(event.Damage); }});
    // The numbers come hit by hit and, within a hit, target by target: 1 and 4, then 2, then 3 and
    // 6. The 0 raises no number, so five are expected and not six.
    driver.damage = {{enemy.Index(), {1, 2, 3}}, {other.Index(), {4, 0, 6}}};
    // At 0.3 seconds a frame, several hits can fall into one frame. None may be lost or change
    // places.
    for (const float frameTime : {kFrame, 0.05f, 0.1f, 0.3f}) {
        numbers.clear();
        Use(hero, kTriple, {enemy.Index(), other.Index()});
        RunFrames(int(5 / frameTime), frameTime);
        EXPECT_THAT(numbers, ElementsAre(1, 4, 2, 3, 6)) << frameTime;
        EXPECT_FALSE(hero.EventState);
    }
    // Each of the four runs costs this enemy 1 + 2 + 3 = 6, so 100 - 24 = 76 are left.
    EXPECT_EQ(enemy.GetHP(), 76);
}

// A skill that can't start must still be ended, or the driver would wait for it without end. The
// count would also show a skill that is ended twice.
TEST_F(Fighters, SkillsThatCannotBePlayedEndExactlyOnce) {
    Use(hero, 999, {enemy.Index()});
    Use(hero, kBroken, {enemy.Index()});
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("skill data not found"), HasSubstr("skill move not found")));
    EXPECT_EQ(driver.endedSkills, 2);

    // Nobody stands on this index. The skill plays on the spot, without the walks forward and
    // back, and ends as usual.
    Use(hero, kStrike, {{1, 7}});
    EXPECT_THAT(PlayOut(hero), ElementsAre("Skill", "Ready"));
    EXPECT_EQ(driver.endedSkills, 3);
}

TEST_F(Fighters, SkillEndsWhenTheAnimatorNeverPlaysIt) {
    Use(hero, kShot, {enemy.Index()});
    // Pulls the animator out of the skill's state from outside. The skill has to notice this,
    // report it and end, instead of waiting for an animation that never comes.
    hero.GetAnimator().Play("Base Layer.Idle");
    PlayOut(hero);
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("doesn't play Base Layer.Moves.SKILL_Shot")));
    EXPECT_EQ(driver.endedSkills, 1);
}

TEST_F(Fighters, BlowsDuringASkillAreDroppedAndDoNotLeaveItFrozen) {
    Strike(hero, eReactionType::Hit);
    PlayOut(hero);
    Use(hero, kShot, {enemy.Index()});
    hero.PauseAnimation(0.2f);
    Strike(hero, eReactionType::Down, 50);
    EXPECT_THAT(PlayOut(hero), ElementsAre("Skill", "Ready"));
    // The first blow cost 1. The blow of 50 came during the skill and left no trace, neither in HP
    // nor in the states played.
    EXPECT_EQ(hero.GetHP(), 99);
}

// Covers what a skill changes outside its own fighter: the dimming of those not involved and the
// speed of the clock. Both must be undone when another skill interrupts it.
TEST_F(Fighters, BystandersAreDimmedUntilTheSkillIsInterrupted) {
    Use(hero, kQuake, {enemy.Index()});
    EXPECT_TRUE(other.colorScale->IsIrrelevance);
    EXPECT_FALSE(hero.colorScale->IsIrrelevance || enemy.colorScale->IsIrrelevance);
    PlayUntil([&] { return hero.IsAttacking(); });
    // This skill is performed at the centre of the stage and not in front of the target.
    EXPECT_LT(glm::length(hero.GetSceneObject().GetPosition()), 0.01);
    hero.TimeScale = Curve::Linear(0, 0.5f, 1, 0.5f);
    RunFrame(kFrame);
    EXPECT_EQ(GetClock().scale, 0.5f);

    // Checked without running a frame, so the interruption itself must undo the dimming and the
    // time scale. The count of 1 is the interrupted skill, since the new one has only begun.
    Use(hero, kHeal, {});
    EXPECT_FALSE(other.colorScale->IsIrrelevance);
    EXPECT_EQ(GetClock().scale, 1);
    EXPECT_EQ(driver.endedSkills, 1);
    PlayOut(hero);
    EXPECT_LT(DistanceFromSlot(hero), 0.01);
}

TEST_F(Fighters, AMoveThatStopsTheTimeStillEnds) {
    Use(hero, kShot, {enemy.Index()});
    // The curve climbs from -1 to 1 and passes 0 halfway, so its first half gives no forward time
    // at all. A skill that waited on scaled time alone would never leave it.
    hero.TimeScale = Curve::Linear(0, -1, 1, 1);
    // The limit on frames turns a skill that hangs into a failed test instead of an endless loop.
    for (int frames = 0; hero.EventState && frames < 10000; ++frames) RunFrame(kFrame);
    EXPECT_FALSE(hero.EventState);
    EXPECT_EQ(GetClock().scale, 1);
}

TEST_F(Fighters, EachReactionPlaysItsSectionsAndEndsOnTheSlot) {
    using enum eReactionType;
    // Each row holds the reaction, the states it plays, and how high and how far back the body
    // gets. The large flow goes twice as high as the little one, 2.6 against 1.3.
    const std::tuple<eReactionType, std::vector<std::string>, float, float> cases[] = {
        {Hit, {"Hit", "Ready"}, 0, 0},
        {Block, {"Block", "Ready"}, 0, 0},
        {Back, {"BackStart", "FallBack", "Collide", "Return", "Ready"}, 0, 2},
        {Down, {"FallDown", "Lie", "StandUp", "Ready"}, 0, 0},
        {LittleFlow, {"FlowStart", "FlowUp", "FlowDown", "Land", "Ready"}, 1.3f, 0},
        {LargeFlow, {"FlowStart", "FlowUp", "FlowDown", "Land", "Ready"}, 2.6f, 0}};
    for (Combatant* fighter : {&hero, &enemy}) {
        for (const auto& [kind, states, height, depth] : cases) {
            Strike(*fighter, kind);
            EXPECT_EQ(PlayOut(*fighter), states);
            EXPECT_LT(DistanceFromSlot(*fighter), 0.01);

            Vec2 farthest(0);
            // The blow is repeated because PlayOut has already played the first one to its end.
            // This round only measures the farthest point.
            Strike(*fighter, kind);
            PlayUntil([&] {
                const Vec3 place = fighter->GetSceneObject().GetLocalPosition();
                // Local positions let one table serve both teams, which face each other. Backward
                // is negative z, so its sign is turned to make the maximum work.
                farthest = glm::max(farthest, Vec2(place.y, -place.z));
                return !fighter->EventState;
            });
            EXPECT_LT(glm::distance(farthest, Vec2(height, depth)), 0.02) << ToText(kind);
        }
    }
}

// Each row holds the first blow, the state in which the second one lands, the second blow, and the
// states that follow. The same Hit gives a plain flinch on the way up but FlowHit on the way down.
TEST_F(Fighters, ASecondBlowDependsOnWhereItFindsTheFighter) {
    using enum eReactionType;
    const std::tuple<eReactionType, std::string, eReactionType, std::vector<std::string>> cases[] = {
        {LargeFlow, "FlowUp", Hit, {"Hit", "Ready"}},
        {LargeFlow, "FlowDown", Hit, {"FlowHit", "Land", "Ready"}},
        {LargeFlow, "FlowDown", Down, {"Fall", "Lie", "StandUp", "Ready"}},
        {LargeFlow, "FlowDown", Back, {"FallBack", "Collide", "Return", "Ready"}},
        {Down, "Lie", Down, {"LieHit", "StandUp", "Ready"}},
        {Down, "Lie", Block, {"Block", "Ready"}},
        {Down, "Lie", LittleFlow, {"FlowStart", "FlowUp", "FlowDown", "Land", "Ready"}}};
    for (const auto& [first, state, second, states] : cases) {
        Strike(enemy, first);
        PlayUntil([&] { return StateOf(enemy) == state; });
        Strike(enemy, second);
        EXPECT_EQ(PlayOut(enemy), states);
    }
}

// The fighter has to turn to the sender within the flinch and be almost back when it ends. With
// two blows the second comes 15 frames after the first, so the turn starts again from a body that
// is already turned.
TEST_F(Fighters, TurnToTheAttackerAndBackWhileTheyFlinch) {
    const SceneObject& body = enemy.GetSceneObject();
    const Vec3 ahead = body.GetForward();
    const Vec3 towardHero = hero.OriginPosition() - enemy.OriginPosition();
    for (const int blows : {1, 2}) {
        for (int i = 0; i < blows; ++i) {
            const auto blow = std::make_shared<ReactionEffectEvent>();
            blow->Sender = hero.Index();
            RunFrames(15, kFrame);
            enemy.StartEffect(blow);
        }
        float leftToHero = 180, leftToAhead = 180;
        PlayUntil([&] {
            if (StateOf(enemy) != "Hit") return true;
            // Keeps the closest approach to the hero, while the angle to the old direction is
            // overwritten each frame. After the loop it holds the value of the last frame of the
            // flinch.
            leftToHero = std::min(leftToHero, Angle(body.GetForward(), towardHero));
            leftToAhead = Angle(body.GetForward(), ahead);
            return false;
        });
        EXPECT_LT(leftToHero, 3) << blows;
        EXPECT_LT(leftToAhead, 6) << blows;
    }
}

TEST_F(Fighters, LieUntilTheAnnouncedComboArrives) {
    const auto reaction = Strike(enemy, eReactionType::Down);
    // Set after the blow has started, on the same event object that the running reaction holds, so
    // the reaction must read the flags later and not only at its start.
    reaction->PlayEffect = reaction->WillBeCombo = true;
    RunFrames(200, kFrame);
    EXPECT_EQ(StateOf(enemy), "Lie");
    Strike(enemy, eReactionType::Hit);
    EXPECT_THAT(PlayOut(enemy), ElementsAre("LieHit", "StandUp", "Ready"));
}

// The follow-up should land while the target still lies. With the times given below, it has to be
// triggered after about 0.98 - 0.5 = 0.48 seconds.
TEST_F(Fighters, ComboIsTimedForTheEndOfTheTargetsLying) {
    const auto next = std::make_shared<CombatSkillEvent>();
    next->Sender = other.Index();
    next->SkillId = kHeal;
    Use(hero, kTriple, {enemy.Index()});
    SkillEventState& skill = *hero.GetSkillState();
    skill.SetComboList({CombatEventTree::Parse(next)});
    PlayUntil([&] { return skill.IsAttacked(); });

    Strike(enemy, eReactionType::Down);
    skill.CalculateComboTime();
    const double start = GetClock().time;
    PlayUntil([&] { return skill.IsComboTriggered(); });
    // The stand-in begins to get up after 0.98 s, and the spell takes about half a second to land.
    EXPECT_NEAR(GetClock().time - start, 0.5, 0.1);
}

// Covers two ways back: a revive marked in the death state, which takes the HP from Data, and HP
// that simply rises above 0 while the fighter is down. Both must end exactly on the slot.
TEST_F(Fighters, FallenOnesAreRevivedOnTheirSlot) {
    Kill(enemy);
    enemy.Data->Hp = 40;
    enemy.GetActionState<DeathActionState>().Revive = true;
    PlayUntil([&] { return driver.endedSkills == 1; });
    EXPECT_EQ(enemy.GetHP(), 40);
    EXPECT_TRUE(enemy.IsIdle());
    EXPECT_EQ(DistanceFromSlot(enemy), 0);

    Kill(other);
    other.SetHP(10);
    PlayUntil([&] { return other.IsIdle(); });
    EXPECT_EQ(DistanceFromSlot(other), 0);
}

TEST_F(Fighters, RemovalWaitsForTheExile) {
    const auto exile = std::make_shared<ExileEffectEvent>();
    const auto removal = std::make_shared<RemoveCombatantEffectEvent>();
    removal->RemoveIndex = enemy.Index();
    Strike(enemy, eReactionType::Hit, 100);
    // The exile is started first and holds the removal back. The order of the ended events shows
    // the wait, and the empty index shows that the removal took place.
    enemy.StartEffect(exile);
    enemy.StartEffect(removal);
    PlayUntil([&] { return driver.endedEvents.size() == 2; });
    EXPECT_THAT(driver.endedEvents, ElementsAre(exile.get(), removal.get()));
    EXPECT_EQ(driver.GetCombatant({1, 0}), nullptr);
}

TEST_F(Fighters, StoneHoldsTheFlinchUntilTheBuffEndsOrTheFighterDies) {
    // Read before the stone arrives, to compare with what is given back later.
    const std::string shader = SkinOf(enemy).shaderName;
    driver.buffState = eSpecialBuffState::Stone;
    Strike(enemy, eReactionType::Hit);
    // The second blow hits a body that is already stone. The shader checked at the end must still
    // be the first one, so this blow mustn't record the stone shader as the original.
    Strike(enemy, eReactionType::Hit);
    RunFrames(100, kFrame);
    EXPECT_EQ(StateOf(enemy), "Hit");
    EXPECT_EQ(SkinOf(enemy).shaderName, "Unlit/Character Stone");

    // A fighter that dies under the same buff gets its own shader back, though the buff hasn't
    // ended.
    Kill(other);
    EXPECT_EQ(SkinOf(other).shaderName, shader);

    driver.buffState = eSpecialBuffState::None;
    // The update must release the flinch at once, as no frame runs before the checks. The
    // animator's speed has to return to 1 too, or the fighter would stay frozen.
    enemy.UpdateBuff({});
    EXPECT_TRUE(enemy.IsIdle());
    EXPECT_EQ(SkinOf(enemy).shaderName, shader);
    EXPECT_EQ(enemy.GetAnimator().speed, 1);
}

TEST_F(Fighters, BuffLoopsFollowTheServersList) {
    // The list names impact 1 twice and stack value 2 several times, but one entry with a stack of
    // 2 is expected. The impacts 2 and 404 leave no entry.
    hero.UpdateBuff({{1, {2, 2, 2}}, {1, {2}}, {2, {1}}, {404, {1}}});
    EXPECT_THAT(hero.GetImpacts().GetDataList(), ElementsAre(ImpactData{.ImpactId = 1, .CurStack = 2}));
    // A blow played to its end must not take the loop away. Only the empty list does.
    Strike(hero, eReactionType::Hit);
    PlayOut(hero);
    EXPECT_TRUE(hero.GetFXHelper().IsPlaying("_ImpactLoopFlag_fx_burn_loop1"));
    hero.UpdateBuff({});
    EXPECT_FALSE(hero.GetFXHelper().IsPlaying("_ImpactLoopFlag_fx_burn_loop1"));
}

TEST_F(Fighters, EffectsForAllTargetsShowOnThoseOfTheSkill) {
    Use(hero, kStrike, {enemy.Index()});
    auto effect = Combatant::NamedEffect("fx_burn_loop", false);
    // The effect is played on the hero but must appear on the targets of the running skill. The
    // enemy that isn't a target stays without it.
    effect._applyOnTargetList = true;
    hero.PlayEffect(effect);
    EXPECT_TRUE(enemy.GetFXHelper().IsPlaying("fx_burn_loop"));
    EXPECT_FALSE(other.GetFXHelper().IsPlaying("fx_burn_loop"));
}

// Launch is a pose that lasts, so after a blow the fighter returns to it instead of the ready
// pose. The ring must be there while it lasts and gone soon after it stops.
TEST_F(Fighters, LaunchPoseComesBackAfterABlow) {
    hero.StartLaunch(kStrike);
    Strike(hero, eReactionType::Hit);
    EXPECT_THAT(PlayOut(hero), ElementsAre("Hit", "Launch"));
    RunFrames(120, kFrame);
    EXPECT_TRUE(SceneObject::FindInScene("Ring"));
    hero.StopLaunch();
    EXPECT_TRUE(hero.IsIdle());
    RunFrames(3, kFrame);
    EXPECT_FALSE(SceneObject::FindInScene("Ring"));

    hero.StartLaunch(kStrike);
    // Death must clear the wish to launch, or a revived fighter would fall back into the pose.
    Kill(hero);
    EXPECT_FALSE(hero.NeedLaunch);
}

TEST_F(Fighters, StoneEffectSlowsTheAnimationAndGivesItBack) {
    BuffEffect::BuffEventProperties blend;
    blend._lastFrame = 1;
    hero.GetBuffContainer().AddBuff(eBuffEffectType::Stone, hero, blend);
    // Five frames of 0.1 are half of the blend time of 1, so the speed has gone half the way from
    // 1 to 0. Eleven frames after the removal are 1.1, just enough to finish the way back.
    RunFrames(5, 0.1f);
    EXPECT_NEAR(hero.GetAnimator().speed, 0.5, 0.01);
    hero.GetBuffContainer().RemoveBuff(eBuffEffectType::Stone, hero);
    RunFrames(11, 0.1f);
    EXPECT_EQ(hero.GetAnimator().speed, 1);
    // The default of -1 tells a missing property from one that has been set back to 0.
    EXPECT_EQ(SkinOf(hero).Get("_GrayScale", -1.f), 0);
}

// The hero and an enemy send the same motion, and only the hero's may reach the camera. One entry
// is expected, with the hero first and the target of the skill after it.
TEST_F(Fighters, OnlyThePlayersMovesTurnTheCameraByDefault) {
    SceneObject& eye = SceneObject::Create("Camera");
    eye.SetTag("MainCamera");
    eye.Add<Camera>();
    auto& camera = eye.Add<NotingCamera>();
    MoveEditor::CameraMotionEventInfo motion;
    motion._cameraMotionProperties._blendCurrentCamera = true;
    motion._cameraMotionProperties._motionTarget = MoveEditor::CameraMotionTarget::All;

    Use(hero, kShot, {other.Index()});
    for (const Combatant* fighter : {&hero, &enemy})
        fighter->GetSceneObject().Send("OnCameraMotion", motion.ToAnimationEvent(30));
    EXPECT_THAT(camera.blends, ElementsAre(CameraTargets{&hero.GetSceneObject(), &other.GetSceneObject()}));
}

TEST_F(Fighters, HeldProjectileGrowsBackAfterTheShot) {
    SceneObject& archer = SceneObject::Create("Archer");
    SceneObject& arrow = SceneObject::Create("Arrow", &archer);
    arrow.Add<SkinnedMeshRenderer>().rootBone = &arrow;
    // The handler looks for the part by this name, so the hand-made body has to list the arrow
    // under it.
    archer.Add<CombinedMesh>()._toCombine = {{.Name = "EmbeddedProjectile", .CombinedMesh = &arrow}};
    archer.Add<CombatantEmbeddedProjectileHandler>();
    RunFrame(0.1f);
    EXPECT_FALSE(arrow.IsActive());

    archer.Send("IgniteEmbeddedProjectile");
    // After the shot the arrow starts again at 0, grows by half its size per frame of 0.1, and
    // stays at 1 once it is full.
    for (const float scale : {0.f, 0.5f, 1.f, 1.f}) {
        RunFrame(0.1f);
        EXPECT_FLOAT_EQ(arrow.GetLocalScale().x, scale);
    }
    EXPECT_TRUE(arrow.IsActive());
}

TEST_F(Fighters, CanBeSetUpAgainAfterACleanUpInMidSkill) {
    // Taken before the clean-up, as the second setup needs the same record.
    const auto record = hero.Data;
    Use(hero, kStrike, {enemy.Index()});
    PlayUntil([&] { return hero.IsAttacking(); });
    hero.CleanCombat();
    EXPECT_EQ(DistanceFromSlot(hero), 0);
    // Frames run between the clean-up and the new setup, so anything left over from the broken
    // skill would show itself here.
    RunFrames(10, kFrame);

    hero.SetupCombat(record);
    hero.OnReady();
    Use(hero, kStrike, {enemy.Index()});
    // The full list, including the walk forward, shows that the second skill starts from the slot
    // like a first one.
    EXPECT_THAT(PlayOut(hero), ElementsAre("Forward", "Skill", "Backward", "Ready"));
}

}  // namespace
}  // namespace game
