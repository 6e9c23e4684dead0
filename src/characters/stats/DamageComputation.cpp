/*
 * Works out the damage of one hit from a raw amount, the stats of both sides, random rolls and
 * global balance factors. Initialize stores the amount and element that Execute reads, so it has
 * to come first. Execute returns the result and also keeps it, with the attacker and the outcome
 * of the rolls. When reading, Serialize restores that outcome instead of calculating it again.
 */
#include "characters/stats/DamageComputation.h"

#include "characters/data/GlobalBalanceData.h"
#include "characters/stats/StatsComponent.h"
#include "core/runtime/Debug.h"
#include "engine/base/maths/Random.h"
#include "realtime/Replication.h"

namespace game {

static const RegisterSerializable<RPCList<DamageComputation>> wireType(TypeCode::DamageComputationList);

namespace {

constexpr float kDeflectedShare = 0.5f;

/// The attacker's values for a hit. The defaults are for a source without stats, such as a trap, which counts as of the
/// victim's level.
struct Attack {
    int level = 1;
    float power = 0;
    float penetration = 0;
    float elementalPower = 1;
    float critChance = 0;
    float critMagnitude = 0;
    eTeamId team = eTeamId::Enemy;
};

// The attacker's ratings are converted against the target's level, and Execute converts the
// target's ratings against the attacker's level. The results are used as fractions, except
// critMagnitude, which is a percentage.
Attack RateAttack(const StatsComponent& stats, eDamageType type, int targetLevel) {
    const Stat* element = stats.GetElementalPowerRating(type);
    // An element without a power rating leaves the factor at 1.
    return {.level = stats.Level,
            .power = stats.PowerRating.GetRatingValue(targetLevel),
            .penetration = stats.ArmorPenetrationRating.GetRatingValue(targetLevel),
            .elementalPower = 1 + (element ? element->GetRatingValue(targetLevel) : 0),
            .critChance = stats.CritRating.GetRatingValue(targetLevel),
            .critMagnitude = stats.CritMagnitude.Value(),
            .team = stats.Team()};
}

}  // namespace

void DamageComputation::Initialize(float amount, eDamageType type, eEffectChainType chainType) {
    initialAmount = amount;
    damageType = type;
    sourceChainType = chainType;
}

float DamageComputation::Execute(SceneObject* source, const StatsComponent& target) {
    const auto* stats = source ? source->Get<StatsComponent>() : nullptr;
    // At level 0, any armour would stop all damage, and much armour would heal.
    const Attack attack =
        stats ? RateAttack(*stats, damageType, target.Level) : Attack{.level = std::max(1, target.Level)};

    const float armor = target.ArmorRating.GetRatingValue(attack.level);
    const float protection = target.ProtectionRating.GetRatingValue(attack.level);
    // Protection scales the armour, then penetration is subtracted: armour 0.4, protection 0.25
    // and penetration 0.1 give 0.4 * 1.25 - 0.1 = 0.4. The lower limit of 0 keeps surplus
    // penetration from adding damage.
    const float mitigation = std::max(0.0f, armor * (1 + protection) - attack.penetration);
    // DamageReduction is a percentage: 20 leaves a factor of 0.8.
    const float reduction = 1 - target.DamageReduction.Value() / 100;
    const float vulnerability = DamageTypeEnumExtensions::GetAttackMultiplier(damageType, target.ElementalType);
    // Both flags follow the multiplier from the balance data, so a strong multiplier of exactly 1
    // would set neither.
    wasStrong = vulnerability > 1;
    wasWeak = vulnerability < 1;

    const float deflectionChance = target.DeflectionRating.GetRatingValue(attack.level);
    // Three numbers are drawn for every hit, whatever the chances are. Skipping or reordering a
    // draw would shift the later results of the same generator.
    const float spread = GetRandom().Range(0.9f, 1.1f);
    didCrit = GetRandom().Range(0.0f, 1.0f) <= attack.critChance;
    didDeflect = GetRandom().Range(0.0f, 1.0f) <= deflectionChance;
    // A magnitude of 50 multiplies a critical hit by 1.5.
    const float critBonus = didCrit ? 1 + attack.critMagnitude / 100 : 1;
    const float deflection = didDeflect ? kDeflectedShare : 1;

    const auto& balance = GlobalBalanceData::Instance();
    // Every team other than Player, and a source without stats, uses the monster factors. The
    // balance values are percentages, hence the division by 100.
    const bool byPlayer = attack.team == eTeamId::Player;
    const float party = (byPlayer ? balance.GetNumPlayersPlayerDamage() : balance.GetNumPlayersMonsterDamage()) / 100;
    const float difficulty =
        (byPlayer ? balance.GetDifficultyPlayerDamage() : balance.GetDifficultyMonsterDamage()) / 100;

    attacker = source;
    // All factors multiply, so their order doesn't matter. An amount of 100 with mitigation 0.4,
    // power 0.5, a deflection and all else at 1 gives 100 * 0.6 * 1.5 * 0.5 = 45.
    finalAmount = initialAmount * (1 - mitigation) * reduction * (1 + attack.power) * attack.elementalPower *
                  vulnerability * deflection * critBonus * party * difficulty * spread;

    if (stats && stats->shouldLogDamage) {
        QZ::Debug::Log("Crit Chance: {0}%, Deflection Chance: {1}%", attack.critChance * 100, deflectionChance * 100);
        QZ::Debug::Log("Base Damage: {0}, Mitigation: {1}, Dmg Reduction Mitigation: {2}, Power: {3}", initialAmount,
                       mitigation, reduction, attack.power);
        QZ::Debug::Log("Elemental Power: {0} ({1}), Elemental Vulnerability: {2} ({1} vs. {3})", attack.elementalPower,
                       damageType, vulnerability, target.ElementalType);
        QZ::Debug::Log(
            "Deflection Mitigation: {0}, Crit Bonus: {1}, Num Players Multiplier ({2}), Difficulty Multiplier ({3})",
            deflection, critBonus, party, difficulty);
        QZ::Debug::Log("Random Multiplier: {0}, Final Damage: {1}", spread, finalAmount);
    }
    return finalAmount;
}

void DamageComputation::ReadFlags(int32_t flags) {
    // Flags of 5 mean both, 1 for Crit and 4 for Deflect. Other bits are ignored.
    didCrit = flags & Crit;
    didDeflect = flags & Deflect;
}

void DamageComputation::Serialize(QZ::BitStream& stream) {
    // The same calls write and read, so the order of the three fields is the wire format. When
    // reading, the values set here are overwritten by the stream.
    ViewId attackerId = Replication::GetViewId(attacker.Get());
    int32_t flags = GetFlags();
    stream.Serialize(finalAmount);
    stream.Serialize(attackerId);
    stream.Serialize(flags);
    if (stream.isWriting()) return;

    // A NaN or infinity from the stream would spread through any sum it is added to, so it becomes
    // 0.
    if (!std::isfinite(finalAmount)) finalAmount = 0;
    attacker = Replication::GetObjectFromViewId(attackerId);
    ReadFlags(flags);
}

}  // namespace game
