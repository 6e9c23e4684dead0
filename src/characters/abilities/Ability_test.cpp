/*
 * Tests the life of an ability from the aim to the cooldown, the reasons with which requirements
 * refuse, and the damage text of descriptions. The fixture gives the hero the components that a
 * caster needs and one model, which each test adjusts before or after it calls Make. Play then
 * advances the world and the ability together, while hits and interruptions are sent by hand
 * through the character's events. Since each phase adds a different power of ten to the target's
 * energy, one number tells which phases ran and how often.
 */
#include "characters/abilities/Requirements.h"
#include "characters/control/CharacterComponent.h"
#include "characters/control/CharacterTargetingComponent.h"
#include "characters/control/CombatController.h"
#include "characters/effects/kinds/StateEffects.h"
#include "characters/effects/testing/EffectTest.h"
#include "characters/locomotion/LocomotionComponentAPP.h"
#include "characters/navigation/testing/TestLevel.h"
#include "shell/events/CharacterEvents.h"

namespace game {
namespace {

using enum eAbilityState;
using testing::ElementsAre;

/// Abilities of the hero. The monster's energy counts their effects: 1 for the cast, 10 for a hit and 100 for the end.
class AbilityTest : public EffectTest {
protected:
    AbilityTest() {
        character = &hero->Add<CharacterComponent>();
        hero->Add<CharacterTargetingComponent>();
        hero->Add<CombatController>();
        model.cooldown = 5;
        model.range = 8;
        model.castingEffectModel = Mark("1");
        model.hitEffectModel = Mark("10");
        model.endEffectModel = Mark("100");
    }

    template <class T>
    static T& Need(const Table& fields = {}) {
        T& requirement = NewAsset<T>("requirement");
        for (const auto& [name, value] : fields) EXPECT_TRUE(SetField(requirement, name, value)) << name;
        return requirement;
    }
    // Replaces the previous ability, so a test can start afresh with a changed model. References
    // to the old one become invalid.
    Ability& Make() {
        ability = std::make_unique<Ability>(model, *hero, 0);
        return *ability;
    }
    void Play(float seconds) {
        for (float time = 0; time < seconds; time += kFrame) {
            // Nothing else updates the ability here, so the test has to do it after each frame, as
            // an owner would.
            RunFrame(kFrame);
            ability->Update();
        }
    }

    CharacterComponent* character;
    AbilityModel& model = NewAsset<AbilityModel>("Ability");
    std::unique_ptr<Ability> ability;
};

TEST_F(AbilityTest, AnInstantAbilityWaitsForItsHitAndThenCoolsDown) {
    Make();
    std::vector<eEffectEvent> events;
    ability->onEffectEvent.Add([&](eEffectEvent event) { events.push_back(event); });
    EXPECT_EQ(ability->Cast(monster.Get(), {}), eCastResult::ReadyToCast);
    Play(2);
    // Two seconds pass without a hit, and the ability neither hits nor ends by itself.
    EXPECT_EQ(ability->State(), Casting);
    EXPECT_EQ(Energy(monster), 1);
    EXPECT_EQ(ability->Cast(monster.Get(), {}), eCastResult::NotReady);

    character->CastingHitEvent();
    // 1 + 10 + 100: with a duration of 0, the hit also ends the ability within the same event.
    EXPECT_EQ(Energy(monster), 111);
    EXPECT_EQ(ability->Cast(monster.Get(), {}), eCastResult::OnCooldown);
    character->CastingHitEvent();
    // A second hit event after the end must change nothing.
    EXPECT_EQ(Energy(monster), 111);
    EXPECT_THAT(events, ElementsAre(eEffectEvent::AbilityCastingStart, eEffectEvent::AbilityHitEvent,
                                    eEffectEvent::AbilityEnd));
    // It counts from the start of the cast.
    Play(2.5f);
    // 2 + 2.5 = 4.5 seconds have passed since the cast, less than the cooldown of 5. One more
    // second makes it 5.5.
    EXPECT_EQ(ability->State(), OnCooldown);
    Play(1);
    EXPECT_EQ(ability->State(), Inactive);
}

TEST_F(AbilityTest, AnInterruptedAbilityHasNoCooldown) {
    for (const bool castsEnd : {false, true}) {
        // Both rounds use the same monster, so its energy has to start at 0 again.
        Stats(monster).GetResource(eResourceType::Energy)->ForceSetValue(0);
        model.castEndEffectsOnInterrupt = castsEnd;
        Make().Cast(monster.Get(), {});
        // The cast only begins in this update; without it there would be nothing to interrupt and
        // no 1 for the cast.
        Play(kFrame);
        character->CastingInterruptEvent();
        EXPECT_EQ(ability->State(), Inactive);
        // The hit's 10 is missing in both cases. The end's 100 comes only if the model asks for
        // end effects on an interruption.
        EXPECT_EQ(Energy(monster), castsEnd ? 101 : 1);
    }
}

TEST_F(AbilityTest, ALastingAbilityEndsWithItsTimeOrWhenItCantBeSustained) {
    model.duration = 2;
    Make().Cast(monster.Get(), {});
    Play(1);
    // A lasting ability isn't ended by its hit. This call adds the 10 in the total of 111 below.
    EXPECT_EQ(ability->ApplyHitEffects(monster.Get(), {}), eCastResult::ReadyToCast);
    EXPECT_EQ(ability->State(), InProgress);
    Play(1.5f);
    // 1 + 1.5 = 2.5 seconds exceed the duration of 2 but not the cooldown of 5.
    EXPECT_EQ(ability->State(), OnCooldown);
    EXPECT_EQ(Energy(monster), 111);

    // With a negative duration no time limit applies, so just the sustain requirement can end this
    // ability.
    model.duration = -1;
    model.sustainRequirements = {
        &Need<ResourceRequirement>({{"type", "Mana"}, {"direction", "GreaterThanOrEqual"}, {"amount", 10}})};
    Stats(hero).MaxMana.SetBaseValue(100);
    // Exactly the required amount still sustains the ability; 9 is the first value that doesn't.
    Stats(hero).GetResource(eResourceType::Mana)->ForceSetValue(10);
    Make().Cast(monster.Get(), {});
    Play(20);
    EXPECT_EQ(ability->State(), InProgress);
    Stats(hero).GetResource(eResourceType::Mana)->ForceSetValue(9);
    Play(kFrame);
    // The cast began over 20 seconds ago, longer than the cooldown of 5, yet the state right after
    // the end is still OnCooldown.
    EXPECT_EQ(ability->State(), OnCooldown);
}

TEST_F(AbilityTest, EffectsMayEndTheAbilityThatCastsThem) {
    model.duration = 10;
    // The hit effect ends the ability while the hit is being processed, and the end effect asks
    // for the end once more. Neither may lead to endless recursion or a wrong final state.
    model.hitEffectModel = model.endEffectModel = &Model<EffectEndAbilityModel>();
    Make().Cast(monster.Get(), {});
    Play(kFrame);
    character->CastingHitEvent();
    EXPECT_EQ(ability->State(), OnCooldown);
}

TEST_F(AbilityTest, AimingShowsItsEffectUntilTheCastOrItsEnd) {
    model.preparingEffectModel = Mark("1000");
    Make().UpdatePreparingTarget({1, 0, 1});
    // A target is only accepted while the ability is being prepared.
    EXPECT_EQ(ability->GetPreparingTarget(), Vec3(0));
    ability->StartPreparingToCast();
    // The preparing effect goes to the caster, hence the hero's energy and not the monster's.
    EXPECT_EQ(Energy(hero), 1000);
    ability->UpdatePreparingTarget({1, 0, 1});
    EXPECT_EQ(ability->GetPreparingTarget(), Vec3(1, 0, 1));
    ability->CancelPreparingToCast();
    EXPECT_EQ(ability->State(), Inactive);

    ability->StartPreparingToCast();
    // Without requirements in the model, a cast needs neither a target nor a position. It may also
    // start directly from the aim.
    EXPECT_EQ(ability->Cast(nullptr, {}), eCastResult::ReadyToCast);
    // Cast only records the request. Casting starts with the next Update, which this test doesn't
    // run.
    EXPECT_EQ(ability->State(), ReadyToCast);
}

TEST_F(AbilityTest, RequirementsRefuseWithTheirReasons) {
    hero->Add<LocomotionComponentAPP>();
    // This wall stands between the hero and (8, 0, 0) but leaves the way to (0, 0, 8) free. The
    // path requirements below depend on that.
    AddBlock("Obstacle", {4, 1, 0}, {1, 4, 6});
    AddTestLevel();
    model.range = 5;
    Make();

    const auto check = [&](AbilityRequirement& requirement, SceneObject* target, std::optional<Vec3> position) {
        // The ability reads its model at each check, so exchanging the list here is enough, and
        // exactly one requirement decides the result.
        model.targetRequirements = {&requirement};
        return ability->IsValidTarget(target, position);
    };
    auto& range = Need<RangeRequirement>();
    EXPECT_EQ(check(range, nullptr, {}), eCastResult::TargetInvalid);
    EXPECT_EQ(check(range, nullptr, Vec3(0, 0, 5)), eCastResult::TargetOutOfRange) << "exactly the range";
    // The height of 9 doesn't count, since only the horizontal distance is compared.
    EXPECT_EQ(check(range, nullptr, Vec3(0, 9, 4.9f)), eCastResult::ReadyToCast);
    EXPECT_EQ(check(range, monster.Get(), Vec3(0)), eCastResult::TargetOutOfRange) << "the target counts";

    auto& team = Need<TargetTeamRequirement>({{"targetType", Table{{"teamGroup", "Ally"}}}});
    // The team is only checked if there is a target.
    EXPECT_EQ(check(team, nullptr, {}), eCastResult::ReadyToCast);
    EXPECT_EQ(check(team, monster.Get(), {}), eCastResult::TargetInvalid);
    EXPECT_EQ(check(Need<CharacterTargetRequirement>(), nullptr, Vec3(0)), eCastResult::TargetInvalid);

    auto& straight = Need<PathToTargetRequirement>();
    EXPECT_EQ(check(straight, nullptr, Vec3(8, 0, 0)), eCastResult::NoPathToTarget);
    EXPECT_EQ(check(straight, nullptr, Vec3(0, 0, 8)), eCastResult::ReadyToCast);
    auto& anyPath = Need<AnyPathToTargetRequirement>();
    EXPECT_EQ(check(anyPath, nullptr, Vec3(8, 0, 0)), eCastResult::ReadyToCast) << "around the wall";
    // This point gives another code than a blocked way does: TargetInvalid and not NoPathToTarget.
    EXPECT_EQ(check(anyPath, nullptr, Vec3(80, 0, 0)), eCastResult::TargetInvalid);
    auto& jump = Need<JumpingPathRequirement>();
    EXPECT_EQ(check(jump, nullptr, Vec3(8, 0, 0)), eCastResult::NoPathToTarget);
    EXPECT_EQ(check(jump, nullptr, Vec3(0, 0, 8)), eCastResult::ReadyToCast);
    // A jump of no length is allowed.
    EXPECT_EQ(check(jump, nullptr, hero->GetPosition()), eCastResult::ReadyToCast);

    auto& proc = Need<TimeSinceProcRequirement>({{"eventType", "Crit"}});
    Stats(hero).GetProcManager().Subscribe(eProcType::Crit, [](SceneObject*, SceneObject*, float) {});
    Stats(hero).GetProcManager().FireEvent(eProcType::Crit, hero.Get(), monster.Get(), 0);
    EXPECT_EQ(check(proc, nullptr, {}), eCastResult::ReadyToCast);
    Wait(1);
    // Cleared so that the refusal can only come from the availability requirements.
    model.targetRequirements.clear();
    model.availabilityRequirements = {&proc};
    EXPECT_EQ(ability->IsAvailable(), eCastResult::NotReady);
}

TEST_F(AbilityTest, DescriptionsTellTheDamage) {
    StatsComponent& stats = Stats(hero);
    stats.Damage.SetBaseValue(200);
    // Only two of these are tags. "100% " and "5%d" have no digits after the %, and the last "%d"
    // also lacks a letter at the end. With 200 Damage, 150 % gives 300 and 50 % gives 100.
    model.description = "100% hits for %150dx, burns for %50df, then 5%d or %d";
    const float bonus = stats.GetElementalPowerRating(eDamageType::Fire)->GetRatingValue(stats.Level);
    const std::string fire = DamageTypeEnumExtensions::GetColorTag(eDamageType::Fire);
    EXPECT_EQ(model.GetTaggedDescription(stats), "100% hits for 300, burns for 100" + fire + " (+" +
                                                     ToText(std::lround(100 * bonus)) + ")[FFFFFF], then 5%d or %d");
}

TEST_F(AbilityTest, AnAbilityTellsTheWorldThatItHasEnded) {
    std::vector<std::string> ended;
    EventManager::AddListener<OnAbilityEvent>([&](const OnAbilityEvent& event) { ended.push_back(event.abilityName); });
    Make().Cast(monster.Get(), {});
    Play(kFrame);
    // Ends the instant ability without an animation event. The list must hold one entry, so the
    // end is announced once.
    ability->FinishCastingHitEffects(3);
    EXPECT_THAT(ended, ElementsAre("Ability"));
}

}  // namespace
}  // namespace game
