/*
 * Plays whole effects in a small scene and checks whom they hit, where things end up and that
 * nothing stays behind. Two asset rules build a visual and an arrow under fixed names, which the
 * casts refer to in their tables. A test casts, lets simulated time run and then reads positions,
 * sizes or stats, with energy counting the hits of Mark(). Tests that need walking characters call
 * UseWalkers() first, since it replaces both the hero and the monster.
 */
#include "characters/control/CharacterComponent.h"
#include "characters/control/CombatController.h"
#include "characters/effects/FXLib.h"
#include "characters/effects/ReceiverComponents.h"
#include "characters/effects/kinds/CasterMovement.h"
#include "characters/effects/kinds/CompositeEffects.h"
#include "characters/effects/kinds/EffectAOE.h"
#include "characters/effects/kinds/EffectBeam.h"
#include "characters/effects/kinds/EffectPrefab.h"
#include "characters/effects/kinds/EffectProjectile.h"
#include "characters/effects/kinds/EffectRaycastRangeLimiter.h"
#include "characters/effects/kinds/EffectStatModifier.h"
#include "characters/effects/kinds/ForcedMovement.h"
#include "characters/effects/kinds/ModifierEffects.h"
#include "characters/effects/kinds/StateEffects.h"
#include "characters/effects/testing/EffectTest.h"
#include "characters/locomotion/LocomotionComponentAPP.h"
#include "characters/navigation/testing/TestLevel.h"
#include "characters/props/TracksDecals.h"
#include "engine/assets/AssetRule.h"
#include "engine/assets/ObjectTemplate.h"
#include "engine/stage/animation/Animator.h"
#include "engine/stage/cameras/Projector.h"
#include "engine/stage/contacts/Body.h"
#include "engine/stage/looks/Material.h"
#include "engine/stage/looks/ParticleSystem.h"
#include "render/particles/PSPoolManager.h"

#include <list>

namespace game {
namespace {

using testing::ElementsAre;
using testing::Pair;

// The tests rely on these values: a start size of 2 for the sparks, a red "_RedA" on the ring, and
// the ring's default size. The VFXComponent lets modifiers act on the visual, and FXPoolable lets
// it be used again.
const AssetRule visuals("TestVisual", [](const std::string& path) {
    auto& object = SceneObject::CreateTemplate(path);
    object.Add<FXPoolable>();
    object.Add<VFXComponent>();
    SceneObject::Create("Sparks", &object).Add<ParticleSystem>().startSize = 2;
    auto& ring = NewAsset<Material>("Ring");
    ring.Set("_RedA", Colour::red);
    SceneObject::Create("Ring", &object).Add<Projector>().material = &ring;
    return std::make_unique<ObjectTemplate>(object);
});

// Arrows are pooled too, so a later shot can get an arrow that has flown before.
const AssetRule arrows("TestArrow", [](const std::string& path) {
    auto& object = SceneObject::CreateTemplate(path);
    object.Add<ProjectileComponent>();
    object.Add<FXPoolable>();
    object.Add<SphereCollider>().isTrigger = true;
    return std::make_unique<ObjectTemplate>(object);
});

// The object must not be null. A tolerance of 0 asks for the exact position, and a failure prints
// the real one.
MATCHER_P2(IsAt, position, tolerance, "") {
    *result_listener << ToText(arg->GetPosition());
    return glm::distance(arg->GetPosition(), position) <= tolerance;
}

class WorldEffectTest : public EffectTest {
protected:
    static SceneObject* AddMonster(const Vec3& position) { return &CountHits(Spawn(eTeamId::Enemy, position)); }
    // Null when no such visual is in the scene, which the tests use as the sign that it has ended.
    static SceneObject* Visual() { return SceneObject::FindInScene("TestVisual"); }
    // Steps of 1/64 second are exact in binary, so the frames add up without drift. 0.125 seconds
    // are 8 frames, and a part of a frame is dropped.
    static void Play(float seconds) { RunFrames(static_cast<int>(seconds * 64), 1 / 64.0f); }

    /// Makes hero and monster characters that can walk, on 20 by 20 units of ground.
    void UseWalkers() {
        AddTestLevel(20);
        for (Ref<SceneObject>* character : {&hero, &monster}) {
            // The walker takes over the position and the character model, so the old character can
            // be destroyed only after both are read. Pointers to the old one, taken before this
            // call, are no longer valid.
            auto& walker = Clone(*LoadAsset<SceneObject>("EnemyCharacter"));
            walker.SetPosition((*character)->GetPosition());
            walker.GetOrAdd<StatsComponent>().Initialize(*Stats(*character).GetCharacterModel());
            DestroyNow(character->Get());
            *character = &CountHits(walker);
        }
        // Gives the new characters time to settle before a test begins.
        Play(0.25f);
    }
};

// Creates every effect model that can be created, fills it from one table and casts it both ways
// between two walkers. In the end the effects and contexts must have no holder but the test, and
// the spawned objects must be gone.
TEST_F(WorldEffectTest, TwoCharactersHitEachOtherWithEveryKindOfEffect) {
    UseWalkers();
    for (const Ref<SceneObject>& character : {hero, monster}) Stats(character).Damage.SetBaseValue(10);
    auto* hit = &Model<EffectResourceChangeModel>({{"amount", -1}});
    // One table serves all kinds, and each takes from it the fields that it has.
    const Table parameters = {{"duration", 0.5f},
                              {"durationFormula", 1.25f},
                              {"endEvents", "AbilityEnd"},
                              {"amount", -1},
                              {"interval", 0.125f},
                              {"stacksFormula", 1},
                              {"modifierFormula", 1},
                              {"radiusFormula", 2},
                              {"range", 9},
                              {"procEvent", "TakeDamage"},
                              {"charges", 3},
                              {"_prefabRef", "TestVisual"},
                              {"_beamPrefabRef", "TestVisual"},
                              {"_projectileRef", "TestArrow"},
                              {"projectileSpeed", 20},
                              {"projectileCount", 3},
                              {"lifeTime", 0.5f},
                              {"effect", hit},
                              {"effectModel", hit},
                              {"effects", List{hit, &Model<EffectWaitModel>({{"duration", 0.25f}}), hit}},
                              {"effectModifier", &Model<EffectScaleModifierModel>({{"duration", -1}, {"scale", 2}})}};
    struct Cast {
        std::string kind;
        TestAbility ability;
        ContextHandle context;
        EffectHandle effect;
    };
    // A list, because the contexts keep pointers to the abilities in it, and a growing vector
    // would move those.
    std::list<Cast> casts;
    for (const Class* kind : Class::DerivedFrom(EffectModel::StaticClass())) {
        // Classes that can't be created are skipped. The kill is left out because it would end the
        // fight early, and it gets its turn at the end.
        if (!kind->create || kind == &EffectForceKillModel::StaticClass()) continue;
        auto& model = static_cast<EffectModel&>(KeepAsset(std::unique_ptr<Asset>(static_cast<Asset*>(kind->create()))));
        for (const auto& [name, value] : parameters) SetField(model, name, value);
        model.Preload();
        // Both directions, so that each character is caster and victim of each kind.
        for (const auto& [caster, victim] : {std::pair(hero, monster), std::pair(monster, hero)}) {
            Cast& cast = casts.emplace_back(std::string(kind->name));
            cast.context = EffectContext::Create();
            cast.context->Initialize(caster.Get(), victim.Get(), &cast.ability);
            cast.effect = model.CreateAndCast(caster.Get(), victim.Get(), *cast.context);
        }
        Play(0.125f);
    }
    // Two casts per kind, so more than 30 kinds. This guards against an empty class list, with
    // which the loops would pass without testing anything.
    EXPECT_GT(casts.size(), 60u);
    Play(1);
    // Ends the effects that have no time limit of their own but wait for the ability's end.
    for (Cast& cast : casts) cast.ability.EndFinish();
    for (const Ref<SceneObject>& character : {hero, monster}) {
        EXPECT_LT(Health(character), 90);
        // The characters must have survived so far, or the kill that follows would prove nothing.
        EXPECT_TRUE(Stats(character).IsAlive());
        CastOn(Model<EffectForceKillModel>(), character.Get());
        EXPECT_FALSE(Stats(character).IsAlive());
    }
    Play(0.125f);

    for (Cast& cast : casts) {
        // Some casts give no effect to hold. For the others, the test's own handle must be the
        // last one.
        if (cast.effect) EXPECT_EQ(cast.effect->RefCount(), 1) << cast.kind;
        // Let go before the context is counted, since an effect can hold on to its context.
        cast.effect = nullptr;
        EXPECT_EQ(cast.context->RefCount(), 1) << cast.kind;
    }
    EXPECT_EQ(Visual(), nullptr);
    EXPECT_EQ(SceneObject::FindInScene("TestArrow"), nullptr);
}

TEST_F(WorldEffectTest, AreasChooseTheirVictims) {
    // The hero is at the origin and the monster at (0, 0, 5). Around the monster, a radius of 4
    // takes in (3, 0, 3), which is about 3.6 away, but not the hero at 5 or (3, 0, 0) at about
    // 5.8.
    const std::vector<SceneObject*> crowd = {hero.Get(), monster.Get(), AddMonster({3, 0, 3}), AddMonster({3, 0, 0}),
                                             AddMonster({0, 0, 12})};
    // The hits are listed in the order of the crowd. In the cone case, 90 degrees means 45 to each
    // side of the hero's view, so (3, 0, 3) is just inside and (3, 0, 0) is out. The sphere cast
    // finds the monster and the one at 12 units, but not those 3 units to the side.
    const std::pair<Table, std::vector<float>> cases[] = {
        {{{"radiusFormula", 4}}, {0, 1, 1, 0, 0}},
        {{{"radiusFormula", 4}, {"ignoreTarget", true}}, {0, 0, 1, 0, 0}},
        {{{"radiusFormula", 4}, {"maxVictims", 1}}, {0, 1, 0, 0, 0}},
        {{{"radiusFormula", 6}, {"centerOnCaster", true}, {"ignoreOwner", true}}, {0, 1, 1, 1, 0}},
        {{{"radiusFormula", 6}, {"centerOnCaster", true}, {"ignoreOwner", true}, {"coneAngle", 90}}, {0, 1, 1, 0, 0}},
        {{{"radiusFormula", 1}, {"sphereCastLength", 10}}, {0, 1, 0, 0, 1}}};
    for (const auto& [fields, expected] : cases) {
        auto& area = Model<EffectAOEModel>(fields);
        area.effect = Mark();
        CastOn(area);
        std::vector<float> hits;
        for (SceneObject* character : crowd) {
            hits.push_back(Energy(character));
            // Takes off more than a case can give. Energy stops at 0, so the next case starts from
            // there.
            Stats(character).ChangeEnergyBy(-9, nullptr);
        }
        EXPECT_EQ(hits, expected) << Value(fields).ToText();
    }
}

TEST_F(WorldEffectTest, ARepeatingAreaCyclesEvenlyThroughItsTargets) {
    // All four stand within 3 units of the monster, while the hero is 5 away and out of reach.
    const std::vector<SceneObject*> crowd = {monster.Get(), AddMonster({1, 0, 5}), AddMonster({2, 0, 5}),
                                             AddMonster({-1, 0, 5})};
    CastOn(Model<EffectAOEModel>({{"duration", 1.5f},
                                  {"repeatTick", 0.5f},
                                  {"radiusFormula", 3},
                                  {"maxVictims", 2},
                                  {"cycleTargets", true},
                                  {"effect", Mark()}}));
    Wait(3);
    // Ticks at 0, 0.5, 1 and 1.5 seconds with two victims each make 8 hits, so each of the four
    // gets 2. Without the cycling, the same two could take them all.
    for (SceneObject* character : crowd) EXPECT_EQ(Energy(character), 2);
    EXPECT_TRUE(HasChainEnded());
}

// The aura has no time limit, so it can end only because its carrier leaves the area or the area
// itself ends.
TEST_F(WorldEffectTest, ASensorKeepsItsEffectOnThoseInside) {
    UseWalkers();
    auto* aura =
        &Model<EffectStatModifierModel>({{"duration", -1}, {"affectedStat", "Control"}, {"modifierFormula", 1}});
    // The hero's value comes first, then the monster's.
    const auto auras = [&] { return std::pair(Stats(hero).Control.Value(), Stats(monster).Control.Value()); };
    CastOn(Model<EffectAOEModel>({{"duration", 2}, {"radiusFormula", 2}, {"maxVictims", 1}, {"effect", aura}}));
    EXPECT_THAT(auras(), Pair(0, 1));
    Play(0.25f);
    // The area stays where it was cast, so the monster walks out of it at 8 units. That frees the
    // only place, which the hero then takes.
    monster->SetPosition({8, 0, 5});
    Play(0.25f);
    hero->SetPosition({0, 0, 5});
    Play(0.25f);
    EXPECT_THAT(auras(), Pair(1, 0));
    // 2.25 seconds have passed by now, and the area lasts 2, so the hero loses the aura without
    // having moved.
    Play(1.5f);
    EXPECT_THAT(auras(), Pair(0, 0));
    EXPECT_EQ(SceneObject::FindInScene("AOESensor"), nullptr);
}

// The steps must run separately for each victim. A radius of 6 around the monster also covers the
// hero, and the mark comes only after the wait of 0.25 seconds.
TEST_F(WorldEffectTest, EachVictimOfASensorGetsItsWholeSequence) {
    UseWalkers();
    auto* steps =
        &Model<EffectSequenceModel>({{"effects", List{&Model<EffectWaitModel>({{"duration", 0.25f}}), Mark()}}});
    CastOn(Model<EffectAOEModel>({{"duration", 2}, {"radiusFormula", 6}, {"effect", steps}}));
    Play(1);
    // Just one mark each, although the area is still active: staying inside doesn't start the
    // sequence again.
    EXPECT_THAT(std::pair(Energy(hero), Energy(monster)), Pair(1, 1));
}

TEST_F(WorldEffectTest, WhatEndsItsOwnAbilityLeavesNothingBehind) {
    UseWalkers();
    auto* aura =
        &Model<EffectStatModifierModel>({{"duration", -1}, {"affectedStat", "Control"}, {"modifierFormula", 1}});
    // The order matters: the first step ends the ability, which stops the parent while the group
    // is still casting. An aura cast after that would have nothing to remove it, since it has no
    // time limit.
    auto* step = &Model<EffectGroupModel>({{"duration", -1}, {"effects", List{&Model<EffectEndAbilityModel>(), aura}}});
    const EffectModel* parents[] = {
        &Model<EffectSequenceModel>({{"endEvents", "AbilityEnd"}, {"effects", List{step}}}),
        &Model<EffectAOEModel>({{"duration", 9}, {"endEvents", "AbilityEnd"}, {"radiusFormula", 2}, {"effect", step}})};
    for (const EffectModel* parent : parents) {
        // A new ability for each parent, since the one before has been ended.
        TestAbility ability;
        CastOn(*parent, nullptr, &ability);
        Play(0.125f);
        EXPECT_EQ(Stats(monster).Control.Value(), 0) << parent->GetClass().name;
    }
}

TEST_F(WorldEffectTest, TheRangeLimiterStopsAtWalls) {
    const auto& limiter =
        Model<EffectRaycastRangeLimiterModel>({{"range", 10}, {"endOffset", 1}, {"effect", Mark("Range")}});
    CastOn(limiter);
    // Nothing is in the way, so the mark is worth the full range of 10.
    EXPECT_EQ(Energy(monster), 10);
    // The block is 1 unit thick around 6.5, so its near face is at 6. Less the end offset of 1,
    // this leaves 5, and the energy grows from 10 to 15.
    AddBlock("Obstacle", {0, 0, 6.5f}, {9, 9, 1});
    CastOn(limiter);
    EXPECT_FLOAT_EQ(Energy(monster), 15);
}

TEST_F(WorldEffectTest, ProjectilesFanOutAndEndAtTheirRange) {
    CastOn(Model<EffectProjectileModel>({{"_projectileRef", "TestArrow"},
                                         {"projectileSpeed", 8},
                                         {"projectileCount", 5},
                                         {"degreesBetweenProjectiles", 10},
                                         {"maxRangeFormula", 2}}));
    // The angle is taken relative to 0 so that 350 reads as -10, and rounded to drop small errors.
    // The middle arrow comes first, then the others in pairs, outwards.
    std::vector<float> yaws;
    for (auto* arrow : SceneObject::FindInScene("TestArrow")->GetParent()->GetAllBelow<ProjectileComponent>())
        yaws.push_back(std::round(DeltaAngle(0, arrow->GetSceneObject().GetAngles().y)));
    EXPECT_THAT(yaws, ElementsAre(0, 10, -10, 20, -20));
    // At a speed of 8, the range of 2 is flown in 0.25 seconds.
    Play(0.375f);
    EXPECT_TRUE(HasChainEnded());
}

TEST_F(WorldEffectTest, AProjectileFliesOverTheGroundAndHitsTheFirstUnlessItPierces) {
    // Characters stand a little above the ground.
    AddBlock("Ground", {0, -0.6f, 0}, {40, 1, 40});
    SceneObject* behind = AddMonster({0, 0, 9});
    // A speed of 12 for 1 second reaches 12 units, enough for the second monster at 9.
    auto& shot = Model<EffectProjectileModel>({{"_projectileRef", "TestArrow"},
                                               {"projectileSpeed", 12},
                                               {"projectileCount", 1},
                                               {"lifeTime", 1},
                                               {"effectModel", Mark()}});
    const auto shoot = [&] {
        CastOn(shot, behind);
        Play(1.25f);
        EXPECT_TRUE(HasChainEnded());
        // Energy isn't reset between shots, so the results below add up.
        return std::vector{Energy(hero), Energy(monster), Energy(behind)};
    };
    EXPECT_THAT(shoot(), ElementsAre(0, 1, 0));
    shot.piercing = true;
    // The piercing arrow hits the monster for the second time and goes on to the one behind.
    EXPECT_THAT(shoot(), ElementsAre(0, 2, 1));
    shot.onlyHitTargets = true;
    // Now the monster stays at 2, since the arrow passes it on the way to its real target.
    EXPECT_THAT(shoot(), ElementsAre(0, 2, 2));

    // The pooled arrow must not keep its previous target.
    shot.CreateAndCast(hero.Get(), behind->GetPosition() + worldUp, *context);
    // Time enough for the whole flight, and a hit would have raised the energy to 3.
    Play(1.25f);
    EXPECT_EQ(Energy(behind), 2);
}

TEST_F(WorldEffectTest, ASeekingProjectileFollowsItsTargetWhileThatLives) {
    const auto& shot = Model<EffectProjectileModel>({{"_projectileRef", "TestArrow"},
                                                     {"projectileSpeed", 12},
                                                     {"projectileCount", 1},
                                                     {"shotType", "Seeking"},
                                                     {"effectModel", Mark()}});
    CastOn(shot);
    // The target leaves the line of the shot, so only an arrow that turns can hit it.
    monster->SetPosition({8, 0, 0});
    Play(1);
    EXPECT_EQ(Energy(monster), 1);
    CastOn(shot);
    Stats(monster).ForceKill();
    // Flying the 8 units would take about 0.67 seconds, so the chain has ended because of the
    // death and not by a hit.
    Play(0.125f);
    EXPECT_TRUE(HasChainEnded());
}

TEST_F(WorldEffectTest, ABeamStretchesBetweenItsEndsUntilItIsTooShort) {
    CastOn(Model<EffectBeamModel>({{"duration", -1},
                                   {"_beamPrefabRef", "TestVisual"},
                                   {"particleName", "Sparks"},
                                   {"minLength", 2},
                                   {"startLocation", "Center"},
                                   {"endAttachment", "Attached"},
                                   {"endOffsetType", "Relative"},
                                   {"endOffset", List{0, 1, 0}}}));
    // The beam starts at a height of 1, and the end offset lifts the other end as high, so it
    // stays level and its length is just the distance on the ground.
    EXPECT_THAT(Visual(), IsAt(Vec3(0, 1, 0), 0));
    monster->SetPosition({10, 0, 0});
    Wait(kFrame);
    // The beam is 10 long and the sparks have a size of 2, so they are stretched 5 times.
    EXPECT_FLOAT_EQ(Visual()->GetBelow<ParticleRenderer>()->lengthScale, 5);
    EXPECT_NEAR(Visual()->GetForward().x, 1, 1e-5);
    // Just under the minimum length of 2, which ends a beam that has no time limit.
    monster->SetPosition({1.9f, 0, 0});
    Wait(2 * kFrame);
    EXPECT_EQ(Visual(), nullptr);
}

TEST_F(WorldEffectTest, AVisualFollowsItsCarrierAndIsRestoredForItsNextUse) {
    // Only the scale is evaluated again each frame, so both ways of applying values are covered.
    const List modifiers = {
        &Model<EffectScaleModifierModel>({{"duration", -1}, {"scale", 3}, {"updateEveryFrame", true}}),
        &Model<EffectShurikenModifierModel>(
            {{"duration", -1}, {"targetTransform", "Sparks"}, {"startSize", 4}, {"length", 8}}),
        &Model<EffectProjectorModifierModel>(
            {{"duration", -1}, {"targetTransform", "Ring"}, {"orthographicSize", 9}, {"fill", 0.25f}})};
    CastOn(Model<EffectPrefabModel>({{"duration", 1},
                                     {"_prefabRef", "TestVisual"},
                                     {"location", "TargetHead"},
                                     {"attachment", "Target"},
                                     {"effectModifier", &Model<EffectGroupModel>({{"effects", modifiers}})}}));
    // These pointers are used again after the effect has ended, which works because the visual
    // goes back to its pool and isn't destroyed.
    SceneObject* visual = Visual();
    const auto& ring = *visual->GetBelow<Projector>();
    const auto& sparks = *visual->GetBelow<ParticleSystem>();
    const auto sizes = [&] { return std::vector{visual->GetLocalScale().x, sparks.startSize, ring.orthographicSize}; };
    monster->Move({1, 0, 0});
    // Checked without a frame in between, so the visual must move together with its carrier. Its
    // height of 2 is that of the head.
    EXPECT_THAT(visual, IsAt(Vec3(1, 2, 5), 0));
    EXPECT_THAT(sizes(), ElementsAre(3, 4, 9));
    // The change of opacity went to a copy, which leaves the shared material "Ring" as it was.
    EXPECT_EQ(ring.material->GetName(), "Ring-Instance");
    EXPECT_EQ(ring.material->Get<Colour>("_RedA").a, 0.25f);

    Wait(1);
    EXPECT_EQ(Visual(), nullptr);
    // The values from before the cast: a scale of 1, the start size of 2 from the template and the
    // ring's default of 5.
    EXPECT_THAT(sizes(), ElementsAre(1, 2, 5));
}

TEST_F(WorldEffectTest, AMarkerTracksTheAimAndGoesWithItsCaster) {
    TestAbility ability;
    CastOn(
        Model<EffectPrefabModel>({{"duration", -1},
                                  {"owner", "Source"},
                                  {"_prefabRef", "TestVisual"},
                                  {"orientation", "AimDirection"},
                                  {"effectModifier", &Model<EffectTrackTargetPosModifierModel>({{"duration", -1}})}}),
        nullptr, &ability);
    // The ability has no aim yet, so the marker waits far above the scene.
    EXPECT_GT(Visual()->GetPosition().y, 1000);
    EXPECT_NEAR(Visual()->GetForward().x, 1, 1e-5);
    ability.aim = {4, 0, 4};
    Wait(kFrame);
    EXPECT_THAT(Visual(), IsAt(ability.aim, 0));
    // The marker is owned by its source and has no time limit, so it must go in the same moment as
    // the hero, without waiting for a frame.
    DestroyNow(hero.Get());
    EXPECT_EQ(Visual(), nullptr);
}

TEST_F(WorldEffectTest, AMissingPartIsReportedWithThoseThatExist) {
    CastOn(Model<EffectBeamModel>({{"duration", 1}, {"_beamPrefabRef", "TestVisual"}, {"particleName", "Smoke"}}));
    EXPECT_THAT(TakeErrors(), ElementsAre("Shuriken modifier could not find Smoke! Did you mean: Sparks, Ring?"));
}

TEST_F(WorldEffectTest, AShoveReplacesAPullAndEndsAtTheEdgeOfTheGround) {
    UseWalkers();
    const auto& locomotion = *monster->Get<LocomotionComponentAPP>();
    const float speed = locomotion.MaxSpeed();
    const EffectHandle pull = CastOn(Model<EffectPullModel>({{"duration", 9}, {"pullSpeed", 2}}));
    Play(1);
    // One second at a speed of 2 brings the monster from 5 to 3.
    EXPECT_THAT(monster, IsAt(Vec3(0, 0, 3), 0.5f));

    const EffectHandle shove = CastOn(Model<EffectShoveModel>({{"duration", 9}}));
    // Checked right after the cast: the new effect must stop the old one at once, before it saves
    // the speed.
    EXPECT_TRUE(pull->HasBeenStopped());
    Play(2);
    // The shove would last 9 seconds, so after 2 it can only have ended by reaching the edge.
    EXPECT_TRUE(shove->HasBeenStopped());
    EXPECT_THAT(monster, IsAt(Vec3(0, 0, 9.3f), 0.7f));
    // The speed from before the pull. If the shove had saved its values too early, the pull's
    // speed of 2 would be left here.
    EXPECT_EQ(locomotion.MaxSpeed(), speed);
    EXPECT_TRUE(monster->Get<CharacterComponent>()->UpdateSpeedEachFrame);
}

TEST_F(WorldEffectTest, ALeapWaitsAndLandsJustBeforeItsTarget) {
    UseWalkers();
    // Holds the only mark in this test, so the hits at the end come from the dash and not from the
    // leap.
    const EffectHandle dash = CastOn(Model<EffectDashModel>({{"effect", Mark()}}));
    SceneObject* bystander = AddMonster({1, 0, 2});
    CastOn(Model<EffectLeapModel>({{"duration", 1}, {"waitTime", 0.5f}}));
    // This is just the waiting time, so the hero must still be at the start.
    Play(0.5f);
    EXPECT_THAT(hero, IsAt(Vec3(0), 0.15f));
    Play(0.5f);
    EXPECT_THAT(hero, IsAt(Vec3(0, 0, 4.5f), 0.15f));
    // The bystander, 1 unit beside the path, and the monster are marked once each, and the hero
    // not at all.
    EXPECT_THAT((std::vector{Energy(hero), Energy(bystander), Energy(monster)}), ElementsAre(0, 1, 1));
}

TEST_F(WorldEffectTest, ATeleportHitsThoseAtTheLandingPoint) {
    UseWalkers();
    CastOn(Model<EffectTeleportModel>({{"effect", Mark()}}));
    // No time has passed since the cast, so the teleport must be complete when the cast returns.
    EXPECT_THAT(hero, IsAt(Vec3(0, 0, 5), 0.15f));
    EXPECT_THAT(std::pair(Energy(hero), Energy(monster)), Pair(0, 1));
}

TEST_F(WorldEffectTest, MutingAndFacingLastAsLongAsTheirEffects) {
    UseWalkers();
    TestAbility ability;
    // To the side of the hero, so that the hero must turn for the facing to show.
    monster->SetPosition({5, 0, 0});
    const List effects = {&Model<EffectMuteModel>({{"duration", 1}, {"muteAutoAttacks", true}}),
                          &Model<EffectFaceTargetModel>({{"duration", 1}}),
                          &Model<EffectSetCharacterStateModel>({{"duration", 9}})};
    CastOn(Model<EffectGroupModel>({{"effects", effects}}), nullptr, &ability);
    EXPECT_EQ(hero->Get<CombatController>()->ShouldMuteAutoAttackSounds(), 1);
    EXPECT_NEAR(hero->GetForward().x, 1, 1e-3);
    Wait(1);
    EXPECT_EQ(hero->Get<CombatController>()->ShouldMuteAutoAttackSounds(), 0);
    // The state effect has a duration of 9 but ends at its first update, so it doesn't hold up the
    // group.
    EXPECT_TRUE(HasChainEnded());
}

TEST_F(WorldEffectTest, AnEffectLibraryRegistersItsTemplatesAndGoes) {
    auto& sparks = SceneObject::CreateTemplate("Sparks");
    sparks.Add<ParticleSystem>();
    const Ref library = &SceneObject::Create("Library").Add<FXLib>();
    // The empty entry must be skipped without harm.
    library->fxParticleList = {nullptr, &sparks};
    library->destroy = true;
    Wait(kFrame);
    // The particles can still be used, although the library has removed itself by now.
    EXPECT_NE(PSPoolManager::Instance()->Use("Sparks"), nullptr);
    EXPECT_FALSE(library);
}

TEST_F(WorldEffectTest, FootprintsAlternateWhileTheCharacterSetsOff) {
    auto& animator = hero->Add<Animator>();
    hero->Add<TracksDecals>();
    Wait(0.5f);
    // A fade this long isn't over when the test ends, so the prints are made during the change to
    // the new animation.
    animator.CrossFade("Base Layer.Locomotion", 100);
    Wait(0.5f);
    std::vector<float> sides;
    // The container holds the prints in the order they were made, and the sign of x tells the feet
    // apart.
    for (const SceneObject* print : SceneObject::FindInScene("DecalContainer")->GetChildren())
        sides.push_back(print->GetPosition().x);
    EXPECT_THAT(sides, ElementsAre(0.15f, -0.15f, 0.15f));
}

}  // namespace
}  // namespace game
