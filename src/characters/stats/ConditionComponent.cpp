/*
 * Turns the effects running on a character into condition flags, stack counters and one visible
 * condition effect. OnFrame advances the effects, then OnLateFrame rebuilds the flags and picks
 * the visual from them, in that order. Buff counters change by the stacks passed to StartBuff,
 * while damage-over-time counters are set to a number counted afresh from the effects.
 */
#include "characters/stats/ConditionComponent.h"

#include "characters/data/GlobalBuffData.h"
#include "characters/effects/kinds/EffectCondition.h"
#include "characters/effects/kinds/EffectDoT.h"
#include "characters/stats/StatsComponent.h"
#include "engine/base/Describe.h"
#include "engine/stage/animation/Animator.h"

namespace game {

DESCRIBE_MEMBERS(ConditionComponent)

void ConditionComponent::CreateCounters() {
    auto* stats = GetSceneObject().Get<StatsComponent>();
    // The two maps are filled together, so a filled buffs map stands for both. Without stats
    // nothing is created, and the next StartBuff or UpdateDoTStacks tries again.
    if (!stats || HasBuffs()) return;
    for (const auto& member : NamesOf(eManagedBuffType()).Members()) {
        const auto type = static_cast<eManagedBuffType>(member.value);
        // The first type is the map's key, the second goes to the counter's constructor.
        buffs.try_emplace(type, type, *stats);
    }
    for (const auto& member : NamesOf(eDoTType()).Members()) {
        const auto type = static_cast<eDoTType>(member.value);
        dots.try_emplace(type, type, *stats);
    }
}

void ConditionComponent::OnLateFrame() {
    UpdateFlags();
    UpdateVFX();
}

void ConditionComponent::UpdateFlags() {
    hasFlags = true;
    // Starting from zero lets a condition caused by two effects last until both have finished.
    // Stun (bit 0) and Root (bit 1) together give 1 | 2 = 3.
    conditions = 0;
    for (const EffectHandle& effect : effectReceiver.Effects()) {
        const auto* running = dynamic_cast<const EffectCondition*>(effect.Get());
        if (running && !running->IsFinished()) conditions |= Bit(running->Condition());
    }
}

void ConditionComponent::Clear() {
    effectReceiver.Clear();
    // Refreshes the flags at once, so that CanMove and the like don't report ended conditions
    // until the next late frame.
    UpdateFlags();
}

void ConditionComponent::UpdateVFX() {
    using enum eCondition;
    // The order is the priority: a character both afraid and frozen shows Fear. Immune and
    // Interrupt have no visual here.
    for (const eCondition condition : {Fear, Stun, Root, Silence, Frozen}) {
        if (!Has(condition)) continue;
        // The handle is tested too because currentVFXCondition starts as Stun and keeps its value
        // after a removal. By itself it would suppress the first stun's visual.
        if (!conditionVFX || currentVFXCondition != condition) SwitchVFX(condition);
        return;
    }
    RemoveVFX();
}

void ConditionComponent::SwitchVFX(eCondition condition) {
    currentVFXCondition = condition;
    RemoveVFX();
    if (const EffectModel* model = GlobalBuffData::Instance().GetVFXModelForCondition(condition))
        conditionVFX = model->CastOnSelf(GetSceneObject());
}

void ConditionComponent::RemoveVFX() {
    // The member is emptied before Remove runs, so a repeated call finds nothing left to remove.
    if (const EffectHandle shown = std::exchange(conditionVFX, nullptr)) shown->Remove();
}

void ConditionComponent::SetAnimator(Animator* animator) {
    rootLayerIndex = -1;
    for (int layer = 0; animator && layer < animator->GetLayerCount(); ++layer) {
        if (animator->GetLayerName(layer) != "Root") continue;
        rootLayerIndex = layer;
        return;
    }
}

void ConditionComponent::StartBuff(eManagedBuffType type, int stacks) {
    CreateCounters();
    // StopBuff arrives here with negative stacks.
    if (const auto found = buffs.find(type); found != buffs.end()) found->second.StartBuff(stacks);
}

int ConditionComponent::GetStacksOfBuff(eManagedBuffType type) const {
    const auto found = buffs.find(type);
    return found == buffs.end() ? 0 : found->second.EffectiveStacks();
}

void ConditionComponent::UpdateDoTStacks(eDoTType type) {
    CreateCounters();
    if (const auto found = dots.find(type); found != dots.end()) found->second.SetStacks(GetDoTStacksOfType(type));
}

int ConditionComponent::GetDoTStacksOfType(eDoTType type) const {
    int most = 0;
    for (const EffectHandle& effect : effectReceiver.Effects()) {
        const auto* dot = dynamic_cast<const EffectDoT*>(effect.Get());
        // Stacks of separate effects aren't added up: two burns with 2 and 3 stacks count as 3.
        if (dot && dot->IsDoTActive() && dot->Type() == type) most = std::max(most, dot->Stacks());
    }
    return most;
}

EffectDoT* ConditionComponent::FindDot(const SceneObject* owner, eDoTType type, const EffectDoT* ignore) const {
    for (const EffectHandle& effect : effectReceiver.Effects()) {
        auto* dot = dynamic_cast<EffectDoT*>(effect.Get());
        // Gives the first match in the receiver's order. A null ignore skips nothing.
        if (dot && dot != ignore && dot->Owner() == owner && dot->Type() == type) return dot;
    }
    return nullptr;
}

}  // namespace game
