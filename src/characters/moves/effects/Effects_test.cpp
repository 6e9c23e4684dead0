#include "characters/moves/Move.h"
#include "characters/moves/PropsController.h"
#include "characters/moves/effects/FXHelper.h"
#include "characters/moves/effects/HitMono.h"
#include "characters/moves/effects/MoveUtils.h"
#include "characters/moves/effects/ProjectileController.h"
#include "characters/moves/effects/ProjectileMono.h"
#include "characters/testing/Characters.h"
#include "engine/assets/ObjectTemplate.h"
#include "engine/base/Describe.h"
#include "engine/stage/cameras/CameraShake.h"
#include "render/particles/PSPoolManager.h"
#include "render/settings/RenderGlobals.h"
#include "render/trails/TrailRendererInstance.h"

namespace game {
namespace {

using namespace MoveEditor;

/// Handles hits and projectiles as a battle's fighter does.
class SparringFighter : public Component, public IFighter {
    DESCRIBE(SparringFighter, Component)
public:
    int turn = 1;
    bool isCritical = false;
    std::vector<SceneObject*> targets;
    std::vector<float> shares;

    int GetTurn() const override { return turn; }
    // A fixed point away from the object itself, so that a position taken from here differs
    // plainly from one taken from HitPoint or from the object.
    Vec3 OriginPosition() const override { return {7, 0, 7}; }
    Vec3 HitPoint() const override { return GetSceneObject().GetPosition() + worldUp; }
    bool IsCurrentAttackCritical() const override { return isCritical; }
    // Needs at least one target, as does GetAttackTarget. The enemy's own list stays empty, so
    // both are meant for the hero.
    Vec3 GetTargetPosition() const override { return targets.front()->GetPosition(); }
    float GetTargetRadius() const override { return 0; }
    IFighter* GetAttackTarget() const override { return targets.front()->Get<IFighter>(); }
    std::vector<SceneObject*> GetCurrentTargetObjects() const override { return targets; }
    std::vector<SceneObject*> GetZVTargetObjects() const override { return targets; }

    void OnInflictHit(const MoveMessage& event) {
        // The share is recorded before HitMono handles the hit, so the tests can count hits and
        // check how the damage is split.
        shares.push_back(event->As<HitEventInfo>()->_hitRxnProps.GetShare());
        GetSceneObject().GetOrAdd<HitMono>().OnInflictHit(event);
    }
    void OnSpawnProjectile(const MoveMessage& event) {
        const auto& launch = event->As<ProjectileEventInfo>()->_projectileProperties;
        // The prefab must carry a ProjectileMono. Spawn hands over the fighter and the launch
        // settings, and Init comes after it.
        auto& projectile = *Clone(*launch._prefab).Get<ProjectileMono>();
        projectile.Spawn(GetSceneObject(), launch);
        projectile.Init();
    }
};
DESCRIBE_MEMBERS(SparringFighter, OnInflictHit, OnSpawnProjectile)

class MoveEffectsTest : public SceneTest {
protected:
    // The members below are already set here, in the order of their declaration, so hero must stay
    // above the references taken from it. The enemy gets a fighter too, because GetAttackTarget
    // looks for an IFighter on the target. Only the hero's FXHelper is bound to a fighter.
    MoveEffectsTest() {
        fighter.targets = {&enemy};
        enemy.Add<SparringFighter>();
        effects.Init(&fighter);
        SceneObject& glow = SceneObject::CreateTemplate("glow");
        glow.Add<ParticleSystem>();
        PSPoolManager::Instance()->Register(NewAsset<ObjectTemplate>("glow", glow).GetRoot(), 1, Persistence::Always);
    }

    static ParticleEventProperties Glow(std::string name) {
        return {._eventName = std::move(name), .ParticleName = "glow"};
    }
    // Enters the attack state first, then selects the move and fades to the clip of the same name
    // without any delay.
    void PlaySkill(const std::string& name) {
        moves.TransitionTo(CombatantMoveState::kAttackTarget);
        moves.SetMove(name);
        moves.m_attack_hash = "Base Layer.Moves." + name;
        moves.CrossFade(moves.m_attack_hash, 0, 0, 0);
    }

    SceneObject& hero = SpawnCharacter("P001-Variant");
    SceneObject& enemy = SpawnCharacter("M001-Variant", {0, 0, 6});
    SparringFighter& fighter = hero.Add<SparringFighter>();
    MoveController& moves = *hero.Get<MoveController>();
    FXHelper& effects = *hero.Get<FXHelper>();
};

TEST_F(MoveEffectsTest, AStandInSkillSwingsATrailAndLandsItsHitsOnTheTarget) {
    PlaySkill("SKILL_DoubleSlash");
    // 14 frames of 0.04 s are 0.56 s: the swing is still under way and the first hit has just left
    // its sparks at the enemy.
    RunFrames(14, 0.04f);
    const auto* trail = hero.GetBelow<TrailRendererInstance>();
    ASSERT_TRUE(trail && trail->IsPlaying());
    const SceneObject* sparks = SceneObject::FindInScene("fx_standin_hit");
    ASSERT_TRUE(sparks);
    EXPECT_NEAR(sparks->GetPosition().z, 6, 0.5);

    RunFrames(60, 0.04f);
    // Two hits of half a share each add up to one whole attack.
    EXPECT_THAT(fighter.shares, testing::ElementsAre(0.5f, 0.5f));
    EXPECT_EQ(hero.GetBelow<TrailRendererInstance>(), nullptr);
    EXPECT_EQ(SceneObject::FindInScene("fx_standin_hit"), nullptr);
}

TEST_F(MoveEffectsTest, AStandInShotFliesToTheTargetAndCleansUp) {
    PlaySkill("SKILL_Fireball");
    // After 33 * 0.02 = 0.66 s the missile is still on its way to the enemy at z = 6, so no hit is
    // recorded yet. Another 0.2 s brings the hit and removes both the missile and its carrier.
    RunFrames(33, 0.02f);
    const SceneObject* missile = SceneObject::FindInScene("Missile(Clone)");
    ASSERT_TRUE(missile);
    EXPECT_NEAR(missile->GetPosition().z, 3.7, 1);
    EXPECT_TRUE(fighter.shares.empty());
    RunFrames(10, 0.02f);
    EXPECT_EQ(fighter.shares.size(), 1);
    EXPECT_EQ(SceneObject::FindInScene("Missile(Clone)"), nullptr);
    EXPECT_EQ(SceneObject::FindInScene("Projectile(Clone)"), nullptr);
}

TEST_F(MoveEffectsTest, ARunningNameIsReusedOrBlocksANewEffect) {
    ParticleSystem* first = effects.PlayParticle(Glow("aura"), false);
    // The running effect loops and may be overridden, so it is kept and returned instead of a
    // second one.
    EXPECT_EQ(effects.PlayParticle(Glow("aura"), false), first);

    auto steady = Glow("steady");
    steady._stopOnOverride = false;
    ParticleSystem* second = effects.PlayParticle(steady, false);
    EXPECT_EQ(effects.PlayParticle(steady, false), nullptr);
    // With forcePlay the running name no longer blocks. The first effect forbids overriding, so it
    // is neither reused nor stopped, and a second one starts beside it.
    EXPECT_THAT(effects.PlayParticle(steady, true), testing::AllOf(testing::NotNull(), testing::Ne(second)));
}

TEST_F(MoveEffectsTest, EachStopRuleEndsOnlyItsOwnEffect) {
    // Switches off the rules that could end the effect early, then turns on just the one under
    // test. The duration and the number of turns are set for all, but count only with their own
    // flag.
    const auto play = [&](const std::string& name, bool ParticleEventProperties::* rule) {
        auto properties = Glow(name);
        properties._stopOnExit = properties._interruptable = false;
        properties._duration = 0.5f;
        properties._turns = 2;
        properties.*rule = true;
        effects.PlayParticle(properties, false);
    };
    const auto playing = [&] {
        // A frame must pass first, since OnFrame and OnLateFrame are what apply the rules.
        RunFrame(0.1f);
        std::string names;
        for (const char* name : {"t", "e", "a", "i", "x"}) names += effects.IsPlaying(name) ? name : "";
        return names;
    };
    play("t", &ParticleEventProperties::_stopOnDuration);
    play("e", &ParticleEventProperties::_stopOnEndTurn);
    play("a", &ParticleEventProperties::_stopAfterTurns);
    play("i", &ParticleEventProperties::_interruptable);
    play("x", &ParticleEventProperties::_stopOnExit);
    EXPECT_EQ(playing(), "teaix");
    // Slow motion doesn't prolong "t": its 0.5 s are measured in real time, of which more than 0.5
    // s has now passed.
    GetClock().scale = 0.01f;
    RunFrame(0.5f);
    EXPECT_EQ(playing(), "eaix");
    // All effects began in turn 1. Turn 2 ends "e", while "a" has seen 2 - 1 = 1 of its 2 turns
    // and goes on until turn 3.
    fighter.turn = 2;
    EXPECT_EQ(playing(), "aix");
    fighter.turn = 3;
    EXPECT_EQ(playing(), "ix");
    effects.InterruptFX();
    EXPECT_EQ(playing(), "x");
    // A new state changes the current clip, which ends "x".
    moves.TransitionTo(CombatantMoveState::kReady);
    EXPECT_EQ(playing(), "");
}

TEST_F(MoveEffectsTest, EffectsWaitForTheOutcomeAndFindTheTarget) {
    auto onHit = Glow("onHit");
    onHit._cancelIfMissed = true;
    effects.PlayParticle(onHit, false);
    // The miss drops the waiting effect for good, so the hit reported next finds nothing to play.
    effects.ReportAttackResult(AttackResult::Missed);
    effects.ReportAttackResult(AttackResult::Hit);
    EXPECT_FALSE(effects.IsPlaying("onHit"));
    effects.PlayParticle(onHit, false);
    effects.ReportAttackResult(AttackResult::Hit);
    EXPECT_TRUE(effects.IsPlaying("onHit"));

    auto curse = Glow("curse");
    curse._applyOnTargetList = true;
    effects.PlayParticle(curse, false);
    // An effect for the target list runs in the enemy's FXHelper and leaves no entry in the
    // hero's.
    EXPECT_FALSE(effects.IsPlaying("curse"));
    EXPECT_TRUE(enemy.Get<FXHelper>()->IsPlaying("curse"));

    auto impact = Glow("");
    impact._spawnAtOpponent = impact._spawnAtHitPoint = true;
    impact._offset = {1, 0, 0};
    effects.Flip(true);
    // The enemy's hit point is (0, 0, 6) plus one unit up, or (0, 1, 6). The flip turns the offset
    // of 1 along x into -1.
    EXPECT_EQ(effects.PlayParticle(impact, false)->GetSceneObject().GetPosition(), Vec3(-1, 1, 6));
}

TEST_F(MoveEffectsTest, APostEffectPlaysFromItsStartEveryTime) {
    PostVignetteEventInfo vignette;
    // The curve falls from 1 at time 0 to 0 at time 1, so 0.25 s gives 0.75, and 1.5 s lies past
    // the end. The second round would fail if the first had used up the event's own time.
    vignette._animationCurve = Curve::Linear(0, 1, 1, 0);
    vignette._mix = 1;
    for (int round = 0; round < 2; ++round) {
        effects.OnPostFxVignetteEvent(vignette.ToAnimationEvent(30));
        RunFrame(0.25f);
        EXPECT_NEAR(RenderGlobals::Get().PostFXVignetteMix, 0.75f, 0.001);
        RunFrames(5, 0.25f);
        EXPECT_EQ(RenderGlobals::Get().PostFXVignetteMix, 0);
    }
}

TEST_F(MoveEffectsTest, ACriticalAttackShakesTheCameraWithItsOwnValues) {
    auto& camera = SceneObject::Create("camera").Add<CameraShake>();
    CameraShakeEventInfo shake("ns=2;nsc=5;");
    fighter.isCritical = true;
    effects.OnPlayCameraShake(shake.ToAnimationEvent(30));
    ASSERT_EQ(camera.GetShakes().size(), 1);
    // The critical attack takes 5 from "nsc", not 2 from "ns".
    EXPECT_EQ(camera.GetShakes()[0].numberOfShakes, 5);
}

TEST_F(MoveEffectsTest, MirrorsRotationsInTheXYPlane) {
    // One formula doesn't cover the pairs: 0 and 30 change their sign, while 60 and 90 become 180
    // minus the yaw.
    for (const auto& [yaw, mirrored] : {std::pair{0.f, 0.f}, {90, 90}, {30, -30}, {60, 120}})
        EXPECT_LT(Angle(MoveUtils::FlipRotation(FromEuler(0, yaw, 0)), FromEuler(0, mirrored, 0)), 0.1f) << yaw;
}

TEST_F(MoveEffectsTest, APooledProjectileLandsWithTheNextHitOrElseFliesAtItsOwnSpeedAndReturns) {
    auto& projectile = SceneObject::Create("axe").Add<ProjectileController>();
    int endings = 0;
    ProjectileEventInfo launch;
    launch._projectileProperties._autoVelocity = true;
    launch._projectileProperties._initialVelocity = 5;
    moves.TransitionTo(CombatantMoveState::kAttackTarget);

    projectile.Activate(&fighter, launch, [&] { ++endings; });
    // Four frames are 0.48 s and the fifth makes 0.6 s, by which the projectile has landed with
    // the move's hit.
    RunFrames(4, 0.12f);
    EXPECT_EQ(endings, 0);
    RunFrame(0.12f);
    EXPECT_EQ(endings, 1);

    // A launch at frame 29 has no later hit to meet, so automatic velocity is off and the set
    // speeds count: 5 on the way out and 10 on the way back.
    launch._frame = 29;
    launch._projectileProperties._isBoomerang = true;
    launch._projectileProperties._reattachmentVelocity = 10;
    projectile.Activate(&fighter, launch, [&] { ++endings; });
    EXPECT_FALSE(projectile.IsAutoVelocity());
    RunFrames(9, 0.1f);
    EXPECT_EQ(projectile.GetState(), ProjectileController::ProjectileState::kReturn);
    RunFrames(20, 0.1f);
    // The callback runs once for each activation, and for a boomerang only after its return.
    EXPECT_EQ(endings, 2);
}

TEST_F(MoveEffectsTest, APropFollowsItsBoneAndIsSwitchedByName) {
    auto& shield = SceneObject::Create("shield", &hero).Add<MeshRenderer>();
    auto& props = hero.Add<PropsController>();
    props._props = {{._name = "shield",
                     ._propRoot = &shield.GetSceneObject(),
                     ._attachToBone = true,
                     ._attachment = BodyPart::LeftHand}};
    props.Init();
    // Init hides the prop until it is enabled by name.
    EXPECT_FALSE(shield.IsEnabled());
    hero.Send("EnableProp", "shield");
    PlaySkill("SKILL_Default");
    RunFrames(3, 0.1f);
    EXPECT_TRUE(shield.IsEnabled());
    // The shield is a child of the hero and not of the hand, so PropsController has to move it
    // along with the bone.
    EXPECT_LT(glm::distance(shield.GetSceneObject().GetPosition(), hero.FindName("LeftHand")->GetPosition()), 0.001f);
}

}  // namespace
}  // namespace game
