/*
 * Drives the stats of a hero and a monster through modifiers, hits, deaths, passives, buffs and
 * replicated calls, and checks the formulas and data records beside them. Dealt damage waits in
 * the victim until it is applied, so a test usually deals a hit, lets a frame pass with Wait or
 * OnFrame and only then reads the health. A hit is spread by up to a tenth either way, hence the
 * tolerances and bounds on health. Network tests call Join first and, where they instantiate a
 * prefab, drop the packets of that setup with TakePackets before looking at what a call sends.
 */
#include "characters/data/Catalogs.h"
#include "characters/data/DifficultyRatings.h"
#include "characters/data/GlobalBalanceData.h"
#include "characters/effects/kinds/EffectStatModifier.h"
#include "characters/effects/testing/EffectTest.h"
#include "characters/interaction/InteractableComponent.h"
#include "characters/stats/BuffsController.h"
#include "characters/stats/GenericFormulaValue.h"
#include "characters/stats/InteractableStatsComponent.h"
#include "characters/stats/LeveledAttribute.h"
#include "characters/stats/NPCStatsComponent.h"
#include "core/bytes/BitStream.h"
#include "shell/events/CharacterEvents.h"
#include "shell/events/EventManager.h"

namespace game {
namespace {

using testing::AllOf;
using testing::ElementsAre;
using testing::EndsWith;
using testing::FloatEq;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Pair;
using testing::SizeIs;
using StatsTest = EffectTest;

// Returns the modifier that the stat now shares, so that a test can change its value later or
// remove it by the same pointer.
std::shared_ptr<StatModifier> Modify(Stat& stat, eCombinationType type, float value) {
    auto modifier = std::make_shared<StatModifier>(StatModifier{.Value = value, .CombinationType = type});
    stat.AddModifier(modifier);
    return modifier;
}

// Added amounts come before percentages, whatever the order of the calls, and percentages are
// summed rather than multiplied: (100 + 20) * (1 + 0.5 - 0.25) = 150. With the curse at -2 the
// factor would be -0.5, and the result stops at 0.
TEST_F(StatsTest, ModifiersCombineInAFixedWay) {
    Stat stat(100);
    Modify(stat, eCombinationType::PlusPercent, 0.5f);
    Modify(stat, eCombinationType::Add, 20);
    const auto curse = Modify(stat, eCombinationType::PlusPercent, -0.25f);
    EXPECT_EQ(stat.Value(), 150);
    curse->Value = -2;
    EXPECT_EQ(stat.Value(), 0);

    // A forced value overrides the whole calculation, and the one added last wins. Removing it
    // brings back the earlier one, while a second removal changes nothing and logs an error.
    Modify(stat, eCombinationType::ForceSet, 10);
    const auto last = Modify(stat, eCombinationType::ForceSet, 20);
    EXPECT_EQ(stat.Value(), 20);
    stat.RemoveModifier(last);
    EXPECT_EQ(stat.Value(), 10);
    stat.RemoveModifier(last);
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("Failed to remove modifier")));
}

TEST_F(StatsTest, ScoresSumUpTheRatings) {
    StatsComponent& stats = Stats(hero);
    stats.Level = 2;
    stats.Damage.SetBaseValue(10);
    stats.CritRating.SetBaseValue(900);
    stats.CritMagnitude.SetBaseValue(50);
    // Both results fit rating / (rating + 450 * level): 900 / 1800 at level 2 and 900 / 2700 at
    // level 4. The same rating is thus worth less at a higher level.
    EXPECT_EQ(stats.GetRatingValue(eStatType::CritRating), 0.5f);
    EXPECT_FLOAT_EQ(stats.GetRatingValue(eStatType::CritRating, 4), 1 / 3.0f);
    EXPECT_EQ(stats.GetCurrentDefense(), 10);

    const auto sword = std::make_shared<StatModifier>(StatModifier{"Sword", eStatType::Damage, 10});
    // Half of the hits are critical and add 50%, so the damage counts 1.25 times: 20 with the
    // sword gives 25, and 10 without it gives 12.5, reported as 12. The second check also proves
    // that the sword was only tried on and didn't stay on the stat.
    EXPECT_EQ(stats.GetReplacedOffense(nullptr, {sword}), 25);
    EXPECT_EQ(stats.GetCurrentOffense(), 12);

    // Level 0 is an edge case of the rating's divisor. Without armor the score must stay at 10,
    // and with any armor it must stop at the largest int32_t instead of overflowing.
    stats.Level = 0;
    EXPECT_EQ(stats.GetCurrentDefense(), 10);
    stats.ArmorRating.SetBaseValue(1);
    EXPECT_EQ(stats.GetCurrentDefense(), INT32_MAX);
}

TEST_F(StatsTest, DamageMultipliesItsFactorsAndDrawsInOrder) {
    StatsComponent& attacker = Stats(hero);
    StatsComponent& victim = Stats(monster);
    attacker.PowerRating.SetBaseValue(950);
    attacker.FirePowerRating.SetBaseValue(100);
    attacker.CritRating.SetBaseValue(450);
    attacker.CritMagnitude.SetBaseValue(100);
    victim.ArmorRating.SetBaseValue(300);
    victim.ProtectionRating.SetBaseValue(450);
    victim.DeflectionRating.SetBaseValue(450);
    victim.DamageReduction.SetBaseValue(50);
    victim.ElementalType = eDamageType::Nature;

    std::set<int> outcomes;
    for (int i = 0; i < 40; ++i) {
        // A copy of the shared generator foretells the draws of the hit without using them up. It
        // works only while Execute draws the spread, the critical hit and the deflection in this
        // order, so an added or moved draw breaks the test.
        Random dice = GetRandom();
        const float spread = dice.Range(0.9f, 1.1f);
        const float crit = dice.Range(0.0f, 1.0f) <= 0.5f ? 2 : 1;
        const float deflection = dice.Range(0.0f, 1.0f) <= 0.5f ? 0.5f : 1;
        DamageComputation hit;
        hit.Initialize(16, eDamageType::Fire, eEffectChainType::Ability);
        // The comparison is exact, so even the order of the multiplications can matter through
        // float rounding.
        EXPECT_EQ(hit.Execute(hero.Get(), victim), 16 * 0.25f * 0.5f * 1.5f * 2.5f * 1.5f * deflection * crit * spread);
        EXPECT_TRUE(hit.WasStrong());
        outcomes.insert(hit.GetFlags());
    }
    // The flags hold two independent bits, 1 and 4, and 40 hits are enough to see all four
    // combinations. WasStrong holds for the hits with flags 0 too, so it isn't one of these bits.
    EXPECT_THAT(outcomes, ElementsAre(0, 1, 4, 5));
}

TEST_F(StatsTest, ElementsBeatEachOther) {
    using enum eDamageType;
    // The table isn't symmetric: Ice and Nature give 0.5 one way and 1.5 the other, while Void and
    // Arcane are strong against each other in both directions. Unrelated elements give 1.
    const std::tuple<eDamageType, eDamageType, float> cases[] = {
        {Fire, Nature, 1.5f}, {Fire, Ice, 0.5f},    {Ice, Nature, 0.5f}, {Nature, Ice, 1.5f},
        {Void, Arcane, 1.5f}, {Arcane, Void, 1.5f}, {Arcane, Fire, 1},   {Neutral, Neutral, 1}};
    for (const auto& [attack, defender, factor] : cases)
        EXPECT_EQ(DamageTypeEnumExtensions::GetAttackMultiplier(attack, defender), factor);
}

TEST_F(StatsTest, ATrapWithoutStatsDealsOrdinaryDamage) {
    Stats(monster).DealDamage(10, &SceneObject::Create("Trap"), eDamageType::Neutral, eEffectChainType::Other);
    // The damage is still waiting here; the health changes only with the frame below.
    EXPECT_EQ(Health(monster), 100);
    Wait(kFrame);
    EXPECT_NEAR(Health(monster), 90, 1);

    Stats(monster).ResetHealth();
    Stats(monster).ArmorRating.SetBaseValue(300);
    Stats(monster).DealDamage(50, nullptr, eDamageType::Neutral, eEffectChainType::Other);
    Wait(kFrame);
    EXPECT_LT(Health(monster), 100);
    // Without armor, even the weakest hit would take 50 * 0.9 = 45 and leave at most 55. More than
    // 55 proves that the armor also works against a hit without a source.
    EXPECT_GT(Health(monster), 55);
}

TEST_F(StatsTest, HealingCountsTogetherWithTheHitsOfItsFrame) {
    StatsComponent& stats = Stats(monster);
    // No frame passes after the reset, so the waiting damage and the healing must be applied by
    // the reset itself, in the order of the calls.
    const auto hit = [&](float damage) {
        stats.DealDamage(damage, hero.Get(), eDamageType::Neutral, eEffectChainType::Ability);
        stats.ResetHealth();
    };
    hit(150);
    // 100 - 150 + 100 = 50, so the health may pass below zero within a batch. The spread of 150 is
    // 15 either way, which the tolerance of 16 covers.
    EXPECT_NEAR(Health(monster), 50, 16);
    EXPECT_GT(stats.DamageReceived, 0);
    hit(500);
    EXPECT_FALSE(stats.IsAlive()) << "a potion doesn't undo a deadly hit";
}

TEST_F(StatsTest, TheChangesOfAFrameComeAsOneAndHitTheShieldFirst) {
    TempHealthResource shield(15);
    Stat maximum(100);
    HealthResource health(&shield, maximum);
    std::vector<std::pair<float, size_t>> events;
    health.onValueChanged.Add(
        [&](float value, CappedResource::Changes changes) { events.emplace_back(value, changes.size()); });

    // The shield takes all of the 10 and 5 of the 25, which leaves 80 health; then 75, then 95
    // after the healing. The listener gets one call with all four changes, including the one that
    // the shield absorbed entirely, and the second flush has nothing to report.
    for (const float amount : {-10, -25, -5, 20}) health.ChangeValue({amount});
    health.FlushUpdate();
    health.FlushUpdate();
    EXPECT_THAT(events, ElementsAre(Pair(95, 4)));
    EXPECT_EQ(shield.Value(), 0);

    // The resource follows its maximum downwards at once, but a raised maximum doesn't refill it.
    // The text drops the fraction, while the value keeps it.
    maximum.SetBaseValue(57.9f);
    EXPECT_EQ(health.ToString(), "57 / 57");
    maximum.SetBaseValue(100);
    EXPECT_EQ(health.Value(), 57.9f);
}

TEST_F(StatsTest, InfiniteDamageAndHealingLeaveANumber) {
    constexpr float kInfinite = std::numeric_limits<float>::infinity();
    HealthResource health(nullptr, 100);
    // The first frame is the hard one, since adding both infinities would give NaN. The frames
    // share one resource, so the last heals from whatever the infinite damage has left.
    const std::vector<std::vector<float>> frames = {{-kInfinite, kInfinite}, {-kInfinite}, {kInfinite}};
    for (const auto& frame : frames) {
        for (const float amount : frame) health.ChangeValue({amount});
        health.FlushUpdate();
        EXPECT_FALSE(std::isnan(health.Value()));
    }
}

TEST_F(StatsTest, DeathIsReportedOnceUntilTheCharacterIsReset) {
    StatsComponent& stats = Stats(monster);
    std::vector<std::pair<SceneObject*, bool>> deaths;
    stats.onDeath.Add([&](SceneObject*, SceneObject* killer, bool forced) { deaths.emplace_back(killer, forced); });
    const auto hit = [&](float damage, SceneObject* source) {
        stats.DealDamage(damage, source, eDamageType::Neutral, eEffectChainType::Ability);
    };

    // Two attackers hit in the same frame, and the kill must go to the hero, whose hit is the
    // deadly one. The hit of 50 in the next frame strikes a dead character and must not report a
    // second death.
    hit(10, &Spawn(eTeamId::Player, {9, 0, 0}));
    hit(200, hero.Get());
    Wait(kFrame);
    hit(50, hero.Get());
    Wait(kFrame);
    EXPECT_LT(Health(monster), 0);
    // The reset fills the health and lets the next death be reported again. Of the two forced
    // kills and the hit that follow, only the first kill counts, and it names no killer although
    // the hero has hit before.
    stats.ResetResources();
    EXPECT_EQ(Health(monster), 100);

    stats.ForceKill();
    stats.ForceKill();
    hit(50, hero.Get());
    Wait(kFrame);
    EXPECT_THAT(deaths, ElementsAre(Pair(hero.Get(), false), Pair(nullptr, true)));
}

TEST_F(StatsTest, ACharacterAlsoDiesOfABurnWhoseCasterIsGone) {
    int deaths = 0;
    // Only deaths without a killer are counted, so a death that still named the destroyed hero
    // would leave 0.
    Stats(monster).onDeath.Add([&](SceneObject*, SceneObject* killer, bool) { deaths += killer == nullptr; });
    CastOn(Model<EffectResourceChangeModel>({{"duration", 9}, {"interval", 1}, {"amount", -200}}));
    DestroyNow(hero.Get());
    // Longer than the interval of one second, so a burn of 200 is due, twice the monster's health.
    Wait(1.25f);
    EXPECT_EQ(deaths, 1);
}

// The hit takes at least 450 of 100 health, yet the result stops at MinHealth instead of going
// below zero.
TEST_F(StatsTest, MinHealthKeepsACharacterAlive) {
    Stats(monster).MinHealth.SetBaseValue(1);
    Stats(monster).DealDamage(500, hero.Get(), eDamageType::Neutral, eEffectChainType::Ability);
    Wait(kFrame);
    EXPECT_EQ(Health(monster), 1);
}

TEST_F(StatsTest, ACriticalAutoAttackFiresItsProcsInOrder) {
    std::vector<std::string> fired;
    // Subscribes to each proc type on both characters, so an unexpected event would also show up
    // in the list. The member is captured by value because the handlers outlive the loop.
    for (const auto& member : NamesOf(eProcType()).Members()) {
        for (const auto& character : {hero, monster}) {
            Stats(character).GetProcManager().Subscribe(
                eProcType(member.value), [&, member](SceneObject* source, SceneObject*, float) {
                    fired.push_back(source->GetName() + " " + std::string(member.name));
                });
        }
    }
    // So large a rating brings the critical chance to 1, which makes the random draw irrelevant.
    Stats(hero).CritRating.SetBaseValue(1e30f);
    Stats(monster).DealDamage(10, hero.Get(), eDamageType::Neutral, eEffectChainType::AutoAttack);
    Wait(kFrame);
    EXPECT_THAT(fired, ElementsAre("Player Crit", "Player DealDamage", "Enemy TakeDamage", "Player AttackHit"));
    EXPECT_EQ(Stats(hero).DamageDealt, Stats(monster).DamageReceived);
}

TEST_F(StatsTest, PassivesDoNotAddUpWhenAPooledCharacterIsInitializedAgain) {
    auto& model = NewAsset<CharacterModel>("knight");
    model.characterClass = &NewAsset<ClassModel>("class");
    model.characterClass->passives = {
        &Model<EffectStatModifierModel>({{"duration", -1}, {"affectedStat", "Damage"}, {"modifierFormula", 7}})};
    // Far above the balance table, so that Initialize has to clamp it to the last index of
    // levelAffinityValues, one less than its size.
    Stats(hero).Level = 500;
    Stats(hero).Initialize(model);
    // If the passive of the first call survived the second, the damage would be 14 instead of 7.
    Stats(hero).Initialize(model);
    EXPECT_EQ(Stats(hero).Damage.Value(), 7);
    EXPECT_EQ(Stats(hero).Level + 1, std::ssize(GlobalBalanceData::Instance().levelAffinityValues));
}

TEST_F(StatsTest, AClientThatIsNotTheOwnerOnlyTakesValuesOver) {
    // With this roster the local peer doesn't own the monster, so the damage and the forced kill
    // below must have no effect.
    Join({7, kLocalId});
    StatsComponent& stats = Stats(monster);
    stats.DealDamage(10, hero.Get(), eDamageType::Neutral, eEffectChainType::Ability);
    stats.ForceKill();
    Wait(kFrame);
    EXPECT_EQ(Health(monster), 100);

    float reported = 0;
    EventManager::AddListener<OnDamageEvent>(
        {&stats, [&](const OnDamageEvent& event) { reported = event.damageAmount; }});
    // The owner's call carries a health of 60 but no hits, so the damage event has to report the
    // difference, 100 - 60 = 40. The NaN sent after it must be refused and leave both values
    // alone.
    const Value arguments[] = {60.0f, Value::Of(ViewId()), Value::Of(StatsComponent::DamageEvents())};
    CallMethod(stats, "SetHitPointsRPC", arguments);
    stats.SetHitPointsRPC(NAN, {}, {});
    EXPECT_EQ(Health(monster), 60);
    EXPECT_EQ(reported, 40);
}

TEST_F(StatsTest, TheOwnerSendsItsHitsToThePeers) {
    Join();
    auto& prefab = SceneObject::CreateTemplate("Dummy");
    prefab.Add<StatsComponent>();
    Replication::RegisterPrefab(&prefab);
    SceneObject* dummy = Replication::Instantiate(&prefab, Vec3(0), Quat());
    Stats(dummy).Initialize(NewAsset<CharacterModel>("dummy"));
    TakePackets();

    // Only the dummy takes its frame step, which keeps other objects from adding packets. The
    // amount is random, so the expected bytes are taken from what the dummy has recorded.
    Stats(dummy).DealDamage(10, hero.Get(), eDamageType::Neutral, eEffectChainType::Ability);
    Stats(dummy).OnFrame();
    const float health = Health(dummy);
    const float amount = Stats(dummy).DamageReceived;
    const auto bytes = [](const float& value) {
        return std::string(reinterpret_cast<const char*>(&value), sizeof value);
    };
    EXPECT_THAT(TakePackets(),
                ElementsAre(AllOf(HasSubstr(bytes(health)), EndsWith(bytes(amount) + std::string(11, '\0')))));
}

// Being in a room isn't enough to send: without a copy of the monster on the peers, its new energy
// must not produce a packet.
TEST_F(StatsTest, ACharacterWithoutCopiesTellsNobody) {
    Join();
    Stats(monster).ChangeEnergyBy(5, hero.Get());
    EXPECT_THAT(TakePackets(), IsEmpty());
}

TEST_F(StatsTest, PeersMayTalkToACharacterButOnlyItsOwnerMayHurtIt) {
    Join();
    auto& prefab = SceneObject::CreateTemplate("Villager");
    prefab.Add<BoxCollider>();
    prefab.Add<NPCStatsComponent>();
    prefab.Add<InteractableComponent>();
    Replication::RegisterPrefab(&prefab);
    SceneObject* villager = Replication::Instantiate(&prefab, Vec3(0), Quat());
    Stats(villager).Initialize(NewAsset<CharacterModel>("villager"));
    SceneObject* guest = Replication::InstantiateAs(7, &prefab, Vec3(0), Quat());
    int talks = 0;
    villager->Get<InteractableComponent>()->onInteract.Add([&](SceneObject*) { ++talks; });
    TakePackets();

    villager->Get<NPCStatsComponent>()->Interact(guest);
    const auto talk = TakePackets();
    Stats(villager).ForceKill();
    const auto kill = TakePackets();
    // Brings the villager back to full health, so that the replayed kill below can be seen to fail
    // or work. Both packets were taken before this, which keeps the reset's own traffic out of
    // them.
    Stats(villager).ResetResources();
    ASSERT_THAT(talk, SizeIs(1));
    ASSERT_THAT(kill, SizeIs(1));

    // The recorded packet is replayed as if peer 7 had sent it. It names the guest, which belongs
    // to 7, so it counts as a second talk after the local one; from peer 9 the same bytes are
    // refused.
    Receive(7, talk[0]);
    EXPECT_EQ(talks, 2);
    Network().SayRoster({kLocalId, 7, 9});
    Receive(9, talk[0]);
    EXPECT_EQ(talks, 2);
    EXPECT_THAT(TakeErrors(), ElementsAre(EndsWith("in another's name")));
    Receive(7, kill[0]);
    EXPECT_EQ(Health(villager), 100);
    EXPECT_THAT(TakeErrors(), ElementsAre(EndsWith("only the host raises events for all players")));
    Receive(kLocalId, kill[0]);
    EXPECT_EQ(Health(villager), 0);
}

TEST_F(StatsTest, AnInteractableHasAFlatRangeAndACooldown) {
    auto& chest = SceneObject::Create("Chest");
    chest.Add<BoxCollider>();
    int uses = 0;
    chest.Add<InteractableComponent>().onInteract.Add([&](SceneObject*) { ++uses; });
    // The chest never added this component itself; it comes with InteractableComponent.
    auto& stats = *chest.Get<InteractableStatsComponent>();
    chest.SetPosition({0, 50, 2});
    EXPECT_TRUE(stats.IsInRange(hero.Get()));
    EXPECT_FALSE(stats.IsInRange(monster.Get()));

    // Taps fall at 0, 0.375 and 0.75 seconds. Two uses mean that the second tap is refused and the
    // third accepted, so a refused tap doesn't start the cooldown again.
    for (int tap = 0; tap < 3; ++tap) {
        stats.Interact(hero.Get());
        Wait(0.375f);
    }
    EXPECT_EQ(uses, 2);
}

TEST_F(StatsTest, LeveledAttributesAndGenericFormulas) {
    LeveledAttribute<int> ranks("5,10,15", 0);
    // Levels count from 1, and a level outside the list, 0 included, gives the last value. The
    // extra parentheses keep the macro from splitting the braces at their commas.
    EXPECT_THAT((std::vector{ranks[1], ranks[2], ranks[7], ranks[0]}), ElementsAre(5, 10, 15, 15));
    // Parsing stops at the first bad entry: the values before it stay, the 15 after it is lost.
    ranks.SetValues("5,x,15");
    EXPECT_EQ(ranks.ToString(), "5");
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("\"x\"")));

    const GenericFormulaValueModel formula("2 * Level + Rarity");
    const FormulaVariables item{{"Level", 3}, {"Rarity", 2}};
    EXPECT_EQ(formula.CreateValue(&item).GetValue(), 8);
    // Without variables, Level and Rarity count as 0 instead of failing.
    EXPECT_EQ(formula.CreateValue().GetValue(), 0);
    EXPECT_EQ(GenericFormulaValueModel::FromValue(-0.00005)->CreateValue().GetValue(), -0.00005f);
}

TEST_F(StatsTest, AnOverTimeBuffTicksItsRemainderAndIsReplacedByItsLike) {
    auto& controller = hero->Add<BuffsController>();
    std::vector<float> ticks;
    int removed = 0;
    controller.BuffRemoved.Add([&](BuffsController&, Buff&) { ++removed; });
    for (int i = 0; i < 2; ++i) {
        controller.AddBuff(std::make_shared<EffectOverTimeBuff>(StatModifierTypes::regen, StatModifierAttributes::HP, 1,
                                                                0.7f, nullptr, nullptr,
                                                                [&](float seconds) { ticks.push_back(seconds); }));
    }
    // The second buff replaces the first before any frame, so only one ticks. At 0.6 seconds it
    // reports 0.5, and when it ends at 0.7 it reports the remaining 0.2. The replacement and the
    // end make two removals.
    RunFrames(3, 0.3f);
    EXPECT_THAT(ticks, ElementsAre(0.5f, FloatEq(0.2f)));
    EXPECT_EQ(removed, 2);

    int updates = 0;
    const auto add = [&](StatModifierTypes type, Buff::Callback onUpdate) {
        controller.AddBuff(std::make_shared<Buff>(type, StatModifierAttributes::HP, 1, 9, nullptr, nullptr, onUpdate));
    };
    // The buff is still on the list when its end is announced.
    controller.BuffRemoved.Add([&](BuffsController& sender, Buff& buff) { sender.RemoveBuffs(buff.BuffType); });
    add(StatModifierTypes::heal, [&] { ++updates; });
    // Removes both buffs in the middle of the controller's own update, which must survive that. If
    // heal were updated before bleed, the count would be 1.
    add(StatModifierTypes::bleed, [&] { controller.RemoveAllBuffs(); });
    RunFrames(1, 0.3f);
    EXPECT_EQ(updates, 0) << "a buff that the other has removed goes on";
}

TEST_F(StatsTest, CharacterDataNamesTemplatesAndServerFields) {
    auto& model = NewAsset<CharacterModel>("file");
    model.name = "Knight";
    model.resourceDirectory = eResourceDirectory::Player;
    model.prefabName = "Knight_{Gender}";
    model.difficultyRating = 4;
    // The gender fills the placeholder, and the directory comes from resourceDirectory. The server
    // data uses the name field, not the asset's name "file".
    EXPECT_EQ(model.PrefabNameFromGenderMain(eGender::Female), "Bundles/Player/Variants/Knight_F-M");
    EXPECT_EQ(QZ::JSON::Stringify(model.GetServerData()), R"({"name":"Knight","isNPC":false,"difficultyRating":4})");
    EXPECT_EQ(DifficultyRatings::Instance().GetModel("Boss")->value, 25);
}

}  // namespace
}  // namespace game
