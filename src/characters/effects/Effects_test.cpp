/*
 * Casts effects by hero on monster through the fixture and checks what is left in stats,
 * conditions and contexts as time passes. CastOn puts the context of its cast in the fixture, and
 * HasChainEnded then looks at that latest chain. Many tests read results from Energy, which Mark
 * raises by a known amount, so a sum tells which effects were cast. Time moves only with Wait, so
 * checks before it see what a cast does at once.
 */
#include "characters/data/GlobalBuffData.h"
#include "characters/effects/ReceiverComponents.h"
#include "characters/effects/kinds/CompositeEffects.h"
#include "characters/effects/kinds/EffectBuff.h"
#include "characters/effects/kinds/EffectDoT.h"
#include "characters/effects/kinds/EffectProc.h"
#include "characters/effects/kinds/EffectStatModifier.h"
#include "characters/effects/kinds/StateEffects.h"
#include "characters/effects/testing/EffectTest.h"

namespace game {
namespace {

using testing::AllOf;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;
using testing::SizeIs;

TEST_F(EffectTest, ASequenceFromDataRunsItsStepsAndLetsGoOfTheContext) {
    AddAssetFolder(TESTDATA);
    auto& firebolt = *LoadAsset<EffectModel>("Effects/Firebolt");
    Stats(hero).Damage.SetBaseValue(20);
    // The target filter of the data rejects the caster itself, so the handle is empty.
    EXPECT_FALSE(CastOn(firebolt, hero.Get()));

    CastOn(firebolt);
    Wait(1);
    EXPECT_EQ(Health(monster), 100);
    Wait(0.75f);
    // Checked 1.75 seconds after the cast; the tolerance allows a loss of 27 to 33.
    EXPECT_NEAR(Health(monster), 70, 3);
    EXPECT_TRUE(HasChainEnded());

    const EffectModel& copy = firebolt.DeepCopy();
    // Two descendants as in the original, but the last child is a different object, so it was
    // copied and not shared.
    EXPECT_THAT(copy.GetAllChildEffects(), AllOf(SizeIs(2), Not(Contains(firebolt.GetSubEffects().back()))));
}

TEST_F(EffectTest, OnlyItsEndEventsEndAnEffect) {
    AddAssetFolder(TESTDATA);
    TestAbility ability;
    CastOn(*LoadAsset<EffectModel>("Effects/Firebolt"), nullptr, &ability);
    // Not among the end events of this model, so the chain goes on.
    ability.onEffectEvent(eEffectEvent::AbilityHitEvent);
    EXPECT_FALSE(HasChainEnded());

    // Keeps the first context within reach, as the next cast replaces the one in the fixture.
    const ContextHandle first = context;
    CastOn(Model<EffectEndAbilityModel>(), nullptr, &ability);
    // Only the handle of this test is left, so the effects of the first cast have let go.
    EXPECT_EQ(first->RefCount(), 1);
    EXPECT_FALSE(ability.onEffectEvent);
}

TEST_F(EffectTest, ACastThatNobodyTakesGoesBackToThePool) {
    const auto& wait = Model<EffectWaitModel>({{"duration", 5}});
    // Keeps a bare pointer. A handle would hold the effect and stop it from going back to the
    // pool.
    const Effect* refused = CastOn(wait, &SceneObject::Create("Rock")).Get();
    EXPECT_TRUE(HasChainEnded());
    // The same address shows that the refused effect was reused.
    EXPECT_EQ(CastOn(wait).Get(), refused);

    // Immunity lasts for a second and no time passes, so the next cast is refused although the
    // monster has a receiver.
    CastOn(Model<EffectConditionModel>({{"condition", "Immune"}, {"durationFormula", 1}}));
    CastOn(wait);
    EXPECT_TRUE(HasChainEnded());
}

TEST_F(EffectTest, TheOwnerChoosesTheReceiver) {
    const auto keeper = [&](const char* owner) {
        return CastOn(Model<EffectWaitModel>({{"duration", 5}, {"owner", owner}}))->GetReceiverComponent();
    };
    EXPECT_EQ(keeper("Target"), &Stats(monster));
    EXPECT_EQ(keeper("Source"), &Stats(hero));
    // No dungeon has begun yet, so there is no global receiver.
    EXPECT_EQ(keeper("Global"), nullptr);
    GlobalEffectReceiver::BeginDungeon();
    EXPECT_EQ(keeper("Global"), GlobalEffectReceiver::Instance());
    GlobalEffectReceiver::EndDungeon();
    // The wait would last 5 seconds, so only the end of the dungeon can have ended it within a
    // frame.
    Wait(kFrame);
    EXPECT_TRUE(HasChainEnded());
}

TEST_F(EffectTest, AGroupEndsItsEffects) {
    auto* shield =
        &Model<EffectStatModifierModel>({{"duration", 10}, {"affectedStat", "ArmorRating"}, {"modifierFormula", 30}});
    CastOn(Model<EffectGroupModel>({{"duration", 3}, {"effects", List{shield, nullptr, shield, Mark()}}}));
    // The handle of the test, the group and the two shields make 4. The mark is instant and has
    // already let go, and the empty entry is skipped.
    EXPECT_EQ(context->RefCount(), 4);
    // The same model is listed twice and counts twice: 30 + 30.
    EXPECT_EQ(Stats(monster).ArmorRating.Value(), 60);
    EXPECT_EQ(Energy(monster), 1);
    Wait(3.25f);
    // The shields alone would last 10 seconds; the group takes them along when it ends after 3.
    EXPECT_EQ(Stats(monster).ArmorRating.Value(), 0);
    EXPECT_TRUE(HasChainEnded());
}

TEST_F(EffectTest, AnEffectMayKillTheCharacterThatRunsIt) {
    auto* pause = &Model<EffectWaitModel>({{"duration", 0.25f}});
    // Endless, so that the receiver holds a second effect when the kill clears it in the middle of
    // an update.
    CastOn(Model<EffectWaitModel>({{"duration", -1}}));
    CastOn(Model<EffectSequenceModel>({{"effects", List{pause, &Model<EffectForceKillModel>(), Mark()}}}));
    Wait(1);
    EXPECT_FALSE(Stats(monster).IsAlive());
    // The mark after the kill is never cast, because the death ends the sequence.
    EXPECT_EQ(Energy(monster), 0);
    EXPECT_THAT(Stats(monster).GetEffectReceiver()->Effects(), IsEmpty());
    EXPECT_TRUE(HasChainEnded());
}

TEST_F(EffectTest, FormulasReadTheCasterAndTheContext) {
    Stats(hero).Damage.SetBaseValue(20);
    Stats(hero).FirePowerRating.SetBaseValue(100);
    const EffectHandle effect = CastOn(Model<EffectWaitModel>({{"duration", 1}}));
    // The values must be set after the cast, which brings the context that the formulas read.
    context->SetValue("ChargeTime", 2);
    context->SetValue("DungeonLevel", 9);
    // With a damage of 20 the first gives 20 * 1.5 = 30, and the fourth adds a health of 100 to
    // the charge of 2. In the last one the three names add up to 0 in spite of the 9 set above,
    // yet they count as existing.
    const std::pair<const char*, float> cases[] = {{"Stat_Damage * 1.5", 30},
                                                   {"ElementalBonus_Fire * 100", 150},
                                                   {"ElementalBonus_Neutral", 0},
                                                   {"Resource_Health + ChargeTime", 102},
                                                   {"DungeonLevel + ProcAmount + Stat_ManaRegen + 1", 1}};
    for (const auto& [text, value] : cases) {
        const LinkedEffectValueModel formula(text);
        EXPECT_TRUE(formula.DoVariablesExist()) << text;
        EXPECT_EQ(formula.CreateValue(hero.Get(), context.Get(), effect.Get()).GetValue(), value) << text;
    }
}

TEST_F(EffectTest, AMisspeltStatEndsOnlyItsOwnEffect) {
    // The name is spelt with a capital in Stat_Damage. The effect would last 9 seconds, but it
    // reports its error only once.
    CastOn(Model<EffectResourceChangeModel>({{"duration", 9}, {"amount", "Stat_damage"}}));
    CastOn(Model<EffectResourceChangeModel>(
        {{"duration", 3.5f}, {"interval", 1}, {"resourceType", "Energy"}, {"amount", 1}}));
    Wait(5);
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("Stat_damage")));
    // One tick a second for 3.5 seconds makes 3, so the failed effect has not disturbed its
    // neighbour.
    EXPECT_EQ(Energy(monster), 3);
}

TEST_F(EffectTest, LinkedContextsShareValuesAndCopiedOnesDoNot) {
    const ContextHandle parent = EffectContext::Create(), linked = EffectContext::Create(),
                        copied = EffectContext::Create();
    // Has to come before the link, since a context without values has no map to share.
    parent->SetValue("Range", 1);
    linked->LinkContextValues(*parent);
    copied->DeepCopyContextValues(*parent);
    linked->SetValue("Range", 2);
    // Gives up only its own hold on the map, so the parent still reads the 2 written through the
    // link.
    linked->Reset();
    EXPECT_EQ(parent->GetValue("Range"), 2);
    EXPECT_EQ(copied->GetValue("Range"), 1);
}

TEST_F(EffectTest, BuffsAndDebuffsShareACappedCounter) {
    const auto buff = [&](const char* type, int stacks, float seconds) {
        CastOn(Model<EffectBuffModel>({{"buffType", type}, {"stacksFormula", stacks}, {"durationFormula", seconds}}));
    };
    StatsComponent& stats = Stats(monster);
    buff("Haste", 5, 1);
    buff("Haste", 1, 2);
    buff("Sunder", 2, 1);
    // This formula has no numeric result and must add no stacks. The two valid ones account for
    // the whole -10.
    CastOn(Model<EffectBuffModel>({{"buffType", "Sunder"}, {"stacksFormula", "0 / 0"}, {"durationFormula", 1}}));
    EXPECT_FLOAT_EQ(stats.MovementSpeed.Value(), 4 * 1.45f);
    EXPECT_EQ(stats.DamageReduction.Value(), -10);

    // Switching the character off and on must not lose its buffs.
    monster->SetActive(false);
    monster->SetActive(true);
    Wait(1);
    // The five stacks have run out after their second; the one cast for 2 seconds remains.
    EXPECT_EQ(Conditions(monster).GetStacksOfBuff(eManagedBuffType::Speed), 1);
    Wait(1);
    EXPECT_EQ(stats.MovementSpeed.Value(), 4);
    EXPECT_EQ(stats.AttackSpeed.Value(), 1);
}

TEST_F(EffectTest, ConditionsHoldWhileAnyOfTheirEffectsRuns) {
    // The amounts differ, so the Energy tells which visuals were cast: 11 would mean both, and 20
    // the fear twice.
    GlobalBuffData::Instance().conditionData = {{eCondition::Stun, Mark("1")}, {eCondition::Fear, Mark("10")}};
    const auto inflict = [&](const char* condition, float seconds) {
        CastOn(Model<EffectConditionModel>({{"condition", condition}, {"durationFormula", seconds}}));
    };
    const ConditionComponent& conditions = Conditions(monster);
    const auto permissions = [&] {
        return std::vector{conditions.CanMove(), conditions.CanUseCombat(), conditions.CanUseAbilities()};
    };
    inflict("Stun", 1);
    inflict("Fear", 2);
    inflict("Silence", 3);
    EXPECT_THAT(permissions(), ElementsAre(false, false, false));
    Wait(1);
    // The stun alone kept the monster from moving. Fear still bars combat, and silence, which
    // lasts longest, bars only abilities.
    EXPECT_THAT(permissions(), ElementsAre(true, false, false));
    Wait(1);
    EXPECT_THAT(permissions(), ElementsAre(true, true, false));
    Wait(1);
    EXPECT_THAT(permissions(), ElementsAre(true, true, true));
    EXPECT_EQ(Energy(monster), 10) << "only the visual of the fear is cast, and once";
}

TEST_F(EffectTest, BurnsOfOneCasterMergeAndTickForAllTheirStacks) {
    const auto burn = [&](int stacks, float seconds) {
        CastOn(Model<EffectDoTModel>({{"stacksFormula", stacks}, {"durationFormula", seconds}}));
    };
    std::vector<float> ticks;
    Stats(hero).Damage.SetBaseValue(10);
    Stats(monster).onTakeDamage.Add([&](const DamageComputation& hit) { ticks.push_back(hit.InitialAmount()); });

    burn(1, 2.5f);
    Wait(1.25f);
    burn(5, 1);
    // 1 + 5 stacks are capped at 3, and the second cast joins the running effect instead of adding
    // another.
    EXPECT_EQ(Conditions(monster).GetDoTStacksOfType(eDoTType::Burn), 3);
    EXPECT_THAT(Conditions(monster).GetEffectReceiver()->Effects(), SizeIs(1));
    Wait(5);
    // One stack deals 2. The first tick comes before the second burn, the others have three
    // stacks: 3 * 2 = 6.
    EXPECT_THAT(ticks, ElementsAre(2, 6, 6));
    EXPECT_THAT(Stats(monster).GetEffectReceiver()->Effects(), IsEmpty());
}

TEST_F(EffectTest, TheVictimsOfOneAreaBurnWithTheirOwnStacks) {
    const EffectDoTModel& burn = Model<EffectDoTModel>({{"stacksFormula", 1}, {"durationFormula", 9}});
    const ContextHandle area = EffectContext::Create(), second = EffectContext::Create();
    area->Initialize(hero.Get(), monster.Get());
    // Makes the map exist before the contexts are linked. Otherwise they would share nothing, and
    // the test would prove little.
    area->SetValue("Range", 1);
    second->Initialize(*area);
    SceneObject& other = Spawn(eTeamId::Enemy, {3, 0, 0});
    // Initialize has copied the monster as the target, so it is replaced here.
    second->Target = &other;
    const EffectHandle first = burn.CreateAndCast(hero.Get(), monster.Get(), *area);
    const EffectHandle same = burn.CreateAndCast(hero.Get(), &other, *second);
    CastOn(burn);
    // The burn cast through the fixture has a context of its own, but it merges into the first one
    // and raises the count there to 2. The other victim stays at 1.
    EXPECT_EQ(area->GetValue("DoTStacks"), 2);
    EXPECT_EQ(second->GetValue("DoTStacks"), 1);
}

TEST_F(EffectTest, AProcCastsUntilItsChargesAreUsed) {
    // Endless, so only its two charges can end it. The mark adds the amount spent to the Energy of
    // the hero, who cast the proc, although the monster does the spending.
    const EffectHandle proc = CastOn(Model<EffectProcModel>({{"duration", -1},
                                                             {"procEvent", "SpendResource"},
                                                             {"charges", 2},
                                                             {"effectTarget", "Self"},
                                                             {"effect", Mark("ProcAmount")}}));
    Stats(monster).UseResource(eResourceType::Mana, 5);
    EXPECT_EQ(proc->GetEditorInfo()["Charges"], "1/2");
    Stats(monster).UseResource(eResourceType::Mana, 7);
    Stats(monster).UseResource(eResourceType::Mana, 100);
    // 5 + 7 from the two charges; the third spending finds none left and adds nothing.
    EXPECT_EQ(Energy(hero), 12);
    EXPECT_TRUE(proc->HasBeenStopped());
}

}  // namespace
}  // namespace game
