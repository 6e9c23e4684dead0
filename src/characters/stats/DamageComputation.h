#pragma once

#include "characters/stats/CombatTypes.h"
#include "engine/scene/SceneObject.h"

namespace QZ {
class BitStream;
}

namespace game {

class StatsComponent;

/// One hit: calculates the damage from a raw amount, and stores the results of the random rolls.
class DamageComputation {
public:
    enum eDamageFlags : int32_t { Crit = 1, Deflect = 4 };

    void Initialize(float amount, eDamageType type, eEffectChainType chainType);
    /// Uses random numbers for the spread, the critical roll and the deflection roll, in this order. The source may be
    /// null or have no stats. Mitigation above 100 % gives a negative result, which heals.
    float Execute(SceneObject* source, const StatsComponent& target);
    void Reset() { *this = {}; }

    eDamageType DamageType() const { return damageType; }
    float InitialAmount() const { return initialAmount; }
    float FinalAmount() const { return finalAmount; }
    SceneObject* Attacker() const { return attacker.Get(); }
    bool DidCrit() const { return didCrit; }
    bool DidDeflect() const { return didDeflect; }
    bool WasWeak() const { return wasWeak; }
    bool WasStrong() const { return wasStrong; }
    eEffectChainType SourceChainType() const { return sourceChainType; }
    /// Compares the types' numbers as bit flags.
    bool IsOfType(eDamageType type) const { return (int(damageType) & int(type)) == int(type); }

    int32_t GetFlags() const { return (didCrit ? Crit : 0) | (didDeflect ? Deflect : 0); }
    void ReadFlags(int32_t flags);
    /// Only the final amount, the attacker and the flags are sent.
    void Serialize(QZ::BitStream& stream);

private:
    eDamageType damageType = eDamageType::Neutral;
    float initialAmount = 0;
    float finalAmount = 0;
    Ref<SceneObject> attacker;
    bool didCrit = false;
    bool didDeflect = false;
    bool wasWeak = false;
    bool wasStrong = false;
    eEffectChainType sourceChainType = eEffectChainType::Ability;
};

}  // namespace game
