/*
 * Fills effect events from event-tree tables and deals a skill's reaction out as single hits. The
 * Parse methods let the base class read the common part first, then read their own fields, and
 * return false to refuse the entry. Required numbers default to -1, so that a missing one can be
 * told from 0. A reaction with the timing HIT_QUEUE is given its number of hits, after which Split
 * takes one hit at a time from what is left.
 */
#include "combat/events/ReactionEvents.h"

#include "combat/events/CombatUtil.h"
#include "core/json/Dot.h"
#include "engine/base/maths/Clamp.h"

namespace game {

namespace Dot = QZ::Dot;
using CombatUtil::Lookup;
using CombatUtil::Reject;
using CombatUtil::WireName;

bool ReactionEffectEvent::Parse(const Value& entry) {
    using enum eReactionType;
    // Inside this function Hit means the enumerator, which hides the method of the same name.
    static constexpr WireName<eReactionType> kActions[] = {{"hit", Hit},
                                                           {"beat_back", Back},
                                                           {"beat_down", Down},
                                                           {"little_flow", LittleFlow},
                                                           {"large_flow", LargeFlow},
                                                           {"block", Block}};

    if (!CombatEffectEvent::Parse(entry)) return false;
    TotalDamage = Damage = Dot::Integer("damage", entry, 0);
    const int32_t show = Dot::Integer("show", entry, -1);
    // Without a number to show, the damage is shown: damage 120 and no show gives 120, whereas a
    // show of 0 stays 0.
    TotalShow = Show = show < 0 ? Damage : show;
    Shield = Dot::Integer("shield", entry, 0);
    IsCritical = Dot::Bool("critical", entry, false);
    ImmuneReactionEffect = Dot::Bool("immuneReactionEffect", entry, false);

    const std::string action = Dot::String("action", entry, "");
    const auto reaction = Lookup(kActions, action);
    // An unknown action doesn't refuse the entry, so its damage still counts.
    if (!reaction) QZ::Debug::LogWarning("ReactionEffectEvent.Parse: invalid action = {0}", action);
    Reaction = reaction.value_or(Hit);
    // A blocked blow with no damage but a shield sets both flags. SetTotalTimes reads IsMiss, so
    // it has to be called after this.
    IsMiss = Damage == 0 && Reaction == Block;
    IsAbsorb = Damage == 0 && Shield > 0;
    return true;
}

// The clamp matters at the top end: float(2147483647) rounds up to 2147483648, which int32_t can't
// hold.
static int32_t ShareOf(int32_t total, float rating) {
    return ClampToInt32(std::ceil(float(total) * Clamp01(rating)));
}

// With TotalDamage 10 and hits rated 0.25, 0.25 and 0.5, the first takes ceil(2.5) = 3 and leaves
// 7, the second takes 3 and leaves 4, and the last takes those 4 whatever its rating. The sum is
// therefore right even if the ratings don't add up to 1. Times must stand at 0 before the first
// split, or IsFirst won't hold for that hit.
std::shared_ptr<ReactionEffectEvent> ReactionEffectEvent::Split(float rating) {
    if (Timing != eCombatEventTiming::HIT_QUEUE || Times >= totalTimes) return nullptr;
    ++Times;

    // The new hit starts from default values, so a field added to the struct has to be copied here
    // too. Its timing ON_HIT keeps it from being split again.
    auto hit = std::make_shared<ReactionEffectEvent>();
    hit->Timing = eCombatEventTiming::ON_HIT;
    hit->Sender = Sender;
    hit->Target = Target;
    hit->totalTimes = totalTimes;
    hit->Times = Times;
    hit->TotalDamage = TotalDamage;
    hit->TotalShow = TotalShow;
    hit->Shield = Shield;
    hit->IsCritical = IsCritical;
    hit->IsMiss = IsMiss;
    // Only the first hit counts as absorbed. Later hits without damage answer true to IsBlocked.
    hit->IsAbsorb = IsAbsorb && IsFirst();
    hit->Reaction = Reaction;
    hit->ImmuneReactionEffect = ImmuneReactionEffect;
    hit->WillBeCombo = WillBeCombo;
    // Tells the new hit whether an earlier one has played the reaction, which Hit takes as its
    // input.
    hit->PlayEffect = PlayEffect;

    // Shares are rounded up, so the first hits of a small total could add up to more than the total.
    hit->Damage = IsLast() ? Damage : std::min(ShareOf(TotalDamage, rating), std::max(Damage, 0));
    hit->Show = IsLast() ? Show : std::min(ShareOf(TotalShow, rating), std::max(Show, 0));
    Damage = ClampToInt32(int64_t(Damage) - hit->Damage);
    Show = ClampToInt32(int64_t(Show) - hit->Show);
    return hit;
}

// PlayEffect goes in as "already played" and comes out as "plays now", so a second call on the
// same hit can reverse the result. If none of three hits asks for the server's reaction, the first
// two get the default and the third keeps the server's.
void ReactionEffectEvent::Hit(bool use_effect_action, eReactionType default_reaction) {
    PlayEffect = (use_effect_action || IsLast()) && !PlayEffect;
    if (!use_effect_action && !PlayEffect) Reaction = default_reaction;
}

// A single hit is first and last at once and takes the timings of both. Reaction is read as it
// stands now, so a Hit call beforehand can change whether COLLIDE_QUEUE is included.
std::vector<eCombatEventTiming> ReactionEffectEvent::TransferChildren() const {
    using enum eCombatEventTiming;
    std::vector<eCombatEventTiming> timings;
    if (IsFirst()) timings = {ON_START, ON_REACTION_START, ON_REACTION_END};
    if (IsLast()) timings.push_back(ON_END);
    if (Reaction == eReactionType::Back) timings.push_back(COLLIDE_QUEUE);
    return timings;
}

bool DamageEffectEvent::Parse(const Value& entry) {
    using enum eDamageEffectType;
    static constexpr WireName<eDamageEffectType> kTypes[] = {
        {"poisoning", Poisoning}, {"bleeding", Bleeding}, {"fire", Fire}};

    if (!CombatEffectEvent::Parse(entry)) return false;
    Damage = Dot::Integer("damage", entry, -1);
    if (Damage < 0) return Reject("DamageEffectEvent.Parse: damage is empty {0}", entry);
    Show = Dot::Integer("show", entry, -1);
    // Unlike in a reaction, the damage doesn't stand in for a missing show.
    if (Show < 0) return Reject("DamageEffectEvent.Parse: show is empty {0}", entry);
    Critical = Dot::Bool("critical", entry, false);
    DamageType = Lookup(kTypes, Dot::String("damageType", entry, "")).value_or(None);
    return true;
}

bool HealEffectEvent::Parse(const Value& entry) {
    using enum eHealEffectType;
    static constexpr WireName<eHealEffectType> kTypes[] = {{"hp_recover", HpRecover}, {"absorb", Absorb}};

    if (!CombatEffectEvent::Parse(entry)) return false;
    Heal = Dot::Integer("heal", entry, -1);
    if (Heal < 0) return Reject("HealEffectEvent.Parse: heal is empty {0}", entry);
    Show = Dot::Integer("show", entry, -1);
    if (Show < 0) return Reject("HealEffectEvent.Parse: show is empty {0}", entry);
    // An unknown type becomes None without a warning, and the entry stays valid.
    HealType = Lookup(kTypes, Dot::String("healType", entry, "")).value_or(None);
    return true;
}

bool ShieldEffectEvent::Parse(const Value& entry) {
    if (!CombatEffectEvent::Parse(entry)) return false;
    Shield = Dot::Integer("shield", entry, 0);
    return true;
}

bool TipsEffectEvent::Parse(const Value& entry) {
    using enum eTipsEffectType;
    static constexpr WireName<eTipsEffectType> kTips[] = {{"immune_debuff", ImmuneDebuff},
                                                          {"immune_control", ImmuneControl},
                                                          {"immune_physical_attack", ImmunePhysicalAttack},
                                                          {"immune_magic_attack", ImmuneMagicAttack},
                                                          {"immune_impact", ImmuneImpact},
                                                          {"reflect_debuff", ReflectDebuff},
                                                          {"control_failed", ControlFailed}};

    if (!CombatEffectEvent::Parse(entry)) return false;
    const std::string tips = Dot::String("tips", entry, "");
    TipsType = Lookup(kTips, tips).value_or(None);
    if (TipsType == None) return Reject("TipsEffectEvent.Parse: invalid tips {0}", tips);

    SourceImpactId = Dot::Integer("sourceImpactId", entry, -1);
    // A missing source is only logged, whereas a missing target below can refuse the entry.
    if (SourceImpactId < 0) QZ::Debug::Log("TipsEffectEvent.Parse: invalid source impact id {0}", SourceImpactId);
    TargetImpactId = Dot::Integer("targetImpactId", entry, -1);
    // The two attack immunities are accepted without a target impact; the other tips need its id.
    const bool isAboutImpact = TipsType != ImmunePhysicalAttack && TipsType != ImmuneMagicAttack;
    if (isAboutImpact && TargetImpactId < 0)
        return Reject("TipsEffectEvent.Parse: invalid target impact id {0}", TargetImpactId);
    return true;
}

bool AttributesEffectEvent::Parse(const Value& entry) {
    if (!CombatEffectEvent::Parse(entry)) return false;
    Attributes = CombatUtil::ParseCombatantAttributes(entry);
    return true;
}

bool ImpactEffectEvent::Parse(const Value& entry) {
    if (!CombatEffectEvent::Parse(entry)) return false;
    ImpactData = CombatUtil::ParseImpactData(entry);
    return true;
}

bool AddCombatantEffectEvent::Parse(const Value& entry) {
    if (!CombatEffectEvent::Parse(entry)) return false;
    const Value& data = Dot::Find("data", entry);
    const Value& status = Dot::Find("status", entry);
    // Both tables are checked before either field is written, so a refused entry leaves Data and
    // Attributes as they were.
    if (!data.As<Table>() || !status.As<Table>()) return false;
    Data = CombatUtil::ParseCombatantData(data);
    Attributes = CombatUtil::ParseCombatantAttributes(status);
    return true;
}

bool RemoveCombatantEffectEvent::Parse(const Value& entry) {
    if (!CombatEffectEvent::Parse(entry)) return false;
    const auto index = CombatantIndex::Parse(Dot::Find("removeIndex", entry));
    if (!index) return Reject("RemoveCombatantEffectEvent.Parse: removeIndex is empty {0}", entry);
    RemoveIndex = *index;
    return true;
}

}  // namespace game
