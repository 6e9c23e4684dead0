/*
 * Adds to or takes from a resource of the receiver. An instant cast comes in through ApplyToTarget
 * or ApplyAtPosition, a lasting one through Start and UpdateEffect, and both end in Change, which
 * evaluates the amount and picks the call for the resource type.
 */
#include "characters/effects/kinds/EffectResourceChange.h"

#include "characters/stats/StatsComponent.h"
#include "engine/base/Describe.h"
#include "engine/base/text/Format.h"
#include "engine/frame/Clock.h"

namespace game {

DESCRIBE_MEMBERS(EffectResourceChangeModel, resourceType, amount, elementalType, interval)

class EffectResourceChange : public EffectOf<EffectResourceChangeModel> {
    void ApplyToTarget(SceneObject&) override { Change(); }
    void ApplyAtPosition(const Vec3&) override { Change(); }
    void Start() override { nextTick = GetClock().time + Parameters().interval; }

    void UpdateEffect() override {
        if (GetClock().time < nextTick) return;
        Change();
        // Added to the planned time, not to the current one, so late frames don't shift the
        // rhythm: with an interval of 0.5 from time 10, a tick at 10.53 is still followed by one
        // due at 11. At most one change is made per update.
        nextTick += Parameters().interval;
    }

    void Change() {
        const float amount = Evaluate(Parameters().amount);
        // Handled first because it needs only BaseStatsComponent; a receiver without
        // StatsComponent can still be hurt or healed.
        if (Parameters().resourceType == eResourceType::Health) return ChangeHealth(amount);
        auto* stats = Receiver<StatsComponent>();
        if (!stats) return;
        switch (Parameters().resourceType) {
            case eResourceType::Mana: return stats->ChangeManaBy(amount, Owner());
            case eResourceType::TempHealth: return stats->ChangeTempHealthBy(amount, Owner());
            case eResourceType::Energy: return stats->ChangeEnergyBy(amount, Owner());
            default: return;
        }
    }

    void ChangeHealth(float amount) {
        auto* stats = Receiver<BaseStatsComponent>();
        if (!stats) return;
        // An amount of -5 becomes 5 damage, while 0 goes to Heal.
        if (amount < 0) stats->DealDamage(-amount, Owner(), Parameters().elementalType, Context().ChainType);
        else stats->Heal(amount, Owner());
    }

    EditorInfo GetEditorInfo() const override {
        EditorInfo info = Effect::GetEditorInfo();
        info["Resource Type"] = ToText(Parameters().resourceType);
        info["Amount"] = ToText(Evaluate(Parameters().amount));
        info["Interval"] = ToText(Parameters().interval);
        info["Next Tick"] = ToText(RoundToEven((nextTick - GetClock().time) * 100) / 100) + "s";
        return info;
    }

    double nextTick = 0;
};

EffectModelAttribute EffectResourceChangeModel::GetAttribute() const {
    return EffectModelAttribute::Of<EffectResourceChange, BaseStatsComponent>(
        "Resource Change Effect", "Changes a resource (health, mana, etc.) instantly or over time.", "F54E4E");
}

}  // namespace game
