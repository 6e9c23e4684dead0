/*
 * Runs a damage over time whose stacks merge. Start looks for a running effect of the same owner
 * and type on the receiver. If there is one, it absorbs the new effect, which then removes itself;
 * otherwise the new one stores its stacks in the context and casts a second effect that does the
 * ticking. Stop ends that second effect, too.
 */
#include "characters/effects/kinds/EffectDoT.h"

#include "characters/data/GlobalBuffData.h"
#include "characters/stats/ConditionComponent.h"
#include "engine/base/Describe.h"
#include "engine/base/text/Numbers.h"

namespace game {

DESCRIBE_MEMBERS(EffectDoTModel, dotType, stacksFormula)

EffectModelAttribute EffectDoTModel::GetAttribute() const {
    return EffectModelAttribute::Of<EffectDoT, ConditionComponent>("DoT Effect", "Applies a managed DoT.", "76FF7A");
}

const EffectModel* EffectDoTModel::GetTickModel() const {
    const GlobalDoTDataElement* data = GlobalBuffData::Instance().GetDoTData(dotType);
    if (!data) return nullptr;
    // The model is a member that each call fills again, so the returned pointer stays owned by
    // this object and shows the latest data.
    tickModel.targetType = targetType;
    tickModel.duration = -1;
    tickModel.interval = data->interval;
    tickModel.elementalType = data->elementalType;
    // Replaced only if the formula differs, so repeated casts leave an unchanged amount as it is.
    if (tickModel.amount.Formula() != data->hpAmount.Formula()) tickModel.amount = data->hpAmount;
    return &tickModel;
}

void EffectDoT::Start() {
    auto* conditions = Receiver<ConditionComponent>();
    if (!conditions) return;
    stacks = EvaluateStacks(Parameters().stacksFormula, GlobalBuffData::Instance().maxDoTStacks);
    if (EffectDoT* running = conditions->FindDot(Owner(), Type(), this)) {
        running->Absorb(*this);
        return Remove();
    }

    // The victims of an area effect share their values, but each has stacks of its own.
    Context().DeepCopyContextValues(Context());
    // Must precede the cast below, which passes on this context with the stacks in it.
    SetStacks(stacks);
    if (const EffectModel* ticks = Parameters().GetTickModel())
        underlyingResourceEffect = ticks->CreateAndCast(Owner(), Context().Target.Get(), Context());
    if (underlyingResourceEffect) underlyingResourceEffect->Label = ToText(Type()) + " Damage";
    isDoTActive = true;
    conditions->UpdateDoTStacks(Type());
}

void EffectDoT::Absorb(const EffectDoT& newer) {
    // With a maximum of 10, 7 running and 5 new stacks make 10. The longer duration wins, and its
    // time starts anew.
    SetStacks(std::min(stacks + newer.stacks, GlobalBuffData::Instance().maxDoTStacks));
    Duration = std::max(Duration, newer.Duration);
    ResetTime();
}

void EffectDoT::SetStacks(int count) {
    stacks = count;
    Context().SetValue("DoTStacks", static_cast<float>(count));
}

void EffectDoT::Stop() {
    // An effect that was absorbed has never cast one.
    if (underlyingResourceEffect) underlyingResourceEffect->Remove();
    // Cleared before the component is told, so that its update meets the new state.
    isDoTActive = false;
    if (auto* conditions = Receiver<ConditionComponent>()) conditions->UpdateDoTStacks(Type());
}

void EffectDoT::Reset() {
    Effect::Reset();
    stacks = 0;
    isDoTActive = false;
    underlyingResourceEffect = nullptr;
}

Effect::EditorInfo EffectDoT::GetEditorInfo() const {
    EditorInfo info = Effect::GetEditorInfo();
    info["DoT Type"] = ToText(Type());
    info["Stacks"] = ToText(stacks);
    return info;
}

}  // namespace game
