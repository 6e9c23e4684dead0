/*
 * Checks how skill, impact and effect entries are read, how a queued reaction is split into single
 * hits, and how attribute sets merge. The fixture's helpers build small entries, and each test
 * adds or spoils the part that it is about. Where a refusal should also be logged, the test takes
 * the errors and compares them.
 */
#include "combat/events/CombatUtil.h"
#include "combat/events/TurnEvents.h"
#include "combat/states/SkillQueues.h"
#include "engine/testing/SceneTest.h"

namespace game {
namespace {

using namespace testing;
using enum eCombatEventTiming;

class CombatEventParsing : public SceneTest {
protected:
    static Table At(int team, int slot) { return CombatantIndex{team, slot}.ToHash(); }
    // Aimed at slot 0 of team 1 unless `fields` names another target.
    static Table Effect(const char* type, Table fields = {}) {
        fields.Set("type", type);
        if (!fields.Contains("target")) fields.Set("target", At(1, 0));
        return fields;
    }
    // The sender is also the second target, so that a test can see GetInvolved list a fighter
    // once.
    static Table Skill(List effects = {}) {
        return {{"type", "skill"},
                {"sender", At(0, 1)},
                {"skill_id", 7},
                {"targets", List{At(1, 0), At(0, 1)}},
                {"effects", effects}};
    }
};

TEST_F(CombatEventParsing, SkillCompletesItsEffects) {
    CombatSkillEvent skill;
    // The first effect names neither timing nor sender and takes both from the skill's defaults.
    // The second names both and must keep them.
    ASSERT_TRUE(skill.Parse(Skill({Effect("revive"), Effect("shield", {{"timing", "on_end"}, {"sender", At(1, 2)}})})));
    EXPECT_THAT(skill.GetInvolved(), ElementsAre(CombatantIndex{0, 1}, CombatantIndex{1, 0}));
    EXPECT_EQ(skill.Children[0]->Timing, RUNTIME);
    EXPECT_EQ(skill.Children[0]->Sender, skill.Sender);
    EXPECT_EQ(skill.Children[1]->Sender, (CombatantIndex{1, 2}));
    EXPECT_EQ(skill.Children[1]->GetLogId(), "SHIELD_ON_END_EFFECT_2");
}

TEST_F(CombatEventParsing, MalformedSkillsAreRefused) {
    // Each row spoils one field of a valid entry. `on_hit` has no row in GetTiming, the sender
    // lacks its slot, and the single bad target 5 voids the whole list.
    const Table::Entry faults[] = {{"type", "Skill"}, {"timing", "on_hit"},           {"sender", Table{{"team", 1}}},
                                   {"skill_id", -1},  {"targets", List{At(1, 0), 5}}, {"targets", List{}}};
    for (const auto& [key, value] : faults) {
        Table entry = Skill();
        entry.Set(key, value);
        EXPECT_FALSE(CombatSkillEvent().Parse(entry)) << key;
    }
    // Allowed only because the entry is skipped and names no main `target` either.
    Table skipped = Skill();
    skipped.Remove("targets");
    skipped.Set("skip", true);
    EXPECT_TRUE(CombatSkillEvent().Parse(skipped));
}

TEST_F(CombatEventParsing, EffectsNeedTheirFields) {
    const std::pair<Table, bool> cases[] = {
        {Effect("damage", {{"damage", 3}, {"show", 3}, {"damageType", "ice"}}), true},
        {Effect("damage", {{"damage", 3}}), false},
        {Effect("heal", {{"heal", -1}, {"show", 1}}), false},
        {Effect("tips", {{"tips", "immune_magic_attack"}}), true},
        {Effect("tips", {{"tips", "immune_debuff"}}), false},
        {Effect("add_combatant", {{"data", Table{}}, {"status", 1}}), false},
        {Effect("remove_combatant", {{"removeIndex", Table{{"team", 1}}}}), true},
        {Effect("remove_combatant", {{"removeIndex", Table{{"team", -1}}}}), false},
        {Effect("miss"), false}};
    for (const auto& [entry, isValid] : cases) {
        EXPECT_EQ(CombatUtil::ParseEffect(entry) != nullptr, isValid) << entry["type"].ToText();
        // Taking the errors in each round keeps one case's count out of the next.
        EXPECT_EQ(TakeErrors().size(), isValid ? 0u : 1u);
    }
}

TEST_F(CombatEventParsing, ImpactWithABadEffectKeepsNone) {
    CombatImpactEvent impact;
    // The string has no type, so ParseEffect logs first and ParseEffects second. The valid exile
    // is dropped with it, yet the impact itself still parses.
    EXPECT_TRUE(impact.Parse(Table{{"sender", At(0, 0)}, {"effects", List{Effect("exile"), "nonsense"}}}));
    EXPECT_THAT(impact.Children, IsEmpty());
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("type is empty"), HasSubstr("Parse effect failed")));
}

TEST_F(CombatEventParsing, HitQueueIsSplitWithItsChildren) {
    const auto skill = std::make_shared<CombatSkillEvent>();
    ASSERT_TRUE(
        skill->Parse(Skill({Effect("reaction", {{"timing", "hit_queue"}, {"damage", 101}, {"action", "beat_down"}}),
                            Effect("exile", {{"timing", "on_end"}, {"parent", 0}})})));
    // Has to precede the splitting, since it tells the reaction that its damage is shared among 3
    // hits.
    skill->SetHitTimes(3);
    const auto tree = CombatEventTree::Parse(skill);

    std::vector<std::pair<int, eReactionType>> hits;
    for (const float share : {0.25f, 0.25f, 0.5f}) {
        const auto hit = SkillQueues::CalculateHitReaction(*tree, share, false, eReactionType::Hit).at(0);
        hits.emplace_back(hit->Damage, hit->Reaction);
    }
    // A quarter of 101 is 25.25, raised to 26 for the first two hits. The last gets the remaining
    // 49, so the sum stays 101, and it alone takes the queue's own `beat_down`.
    EXPECT_THAT(hits,
                ElementsAre(Pair(26, eReactionType::Hit), Pair(26, eReactionType::Hit), Pair(49, eReactionType::Down)));
    // The exile starts at the end of the reaction, so it moves from the queue's node to that of
    // the last hit.
    EXPECT_TRUE(tree->GetChildren(ON_HIT).at(2)->HasChildren(ON_END));
    EXPECT_FALSE(tree->GetChildren(HIT_QUEUE).at(0)->HasChildren(ON_END));
}

TEST_F(CombatEventParsing, SplitHitsOfASmallTotalNeverHeal) {
    ReactionEffectEvent queue;
    ASSERT_TRUE(queue.Parse(Effect("reaction", {{"timing", "hit_queue"}, {"damage", 1}, {"action", "hit"}})));
    queue.SetTotalTimes(3);
    queue.Times = 0;
    // The first share, 0.33, is raised to 1 and uses up the total. Raising the second as well
    // would leave -1 for the third.
    for (const int damage : {1, 0, 0}) EXPECT_EQ(queue.Split(0.33f)->Damage, damage);
    EXPECT_EQ(queue.Split(0.33f), nullptr);
}

TEST_F(CombatEventParsing, MergedAttributesGiveTheirChanges) {
    using enum eCombatantAttribute;
    auto attributes = CombatUtil::ParseCombatantAttributes(Table{{"hp", 100}, {"PATK", 5}});
    const auto delta = attributes.Merge(
        CombatUtil::ParseCombatantAttributes(Table{{"hp", "80"}, {"PATK", 5}, {"speed", 0}, {"slow", false}}));
    // PATK is equal on both sides and drops out. Speed and Slow are new to the set, so they count
    // as changes even at 0 and false.
    EXPECT_THAT(delta.IntAttrs(), ElementsAre(Pair(Hp, -20), Pair(Speed, 0)));
    EXPECT_THAT(delta.BoolAttrs(), ElementsAre(Pair(Slow, false)));
    EXPECT_EQ(attributes.getHp(), 80);
}

}  // namespace
}  // namespace game
