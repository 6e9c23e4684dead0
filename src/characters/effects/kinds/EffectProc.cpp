/*
 * Listens for an event on its receiver and casts a sub-effect when it fires, until the charges are
 * used up. Start subscribes Fire to the receiver's ProcManager, and Stop unsubscribes it with the
 * same event and handler pair. Fire picks the target, counts the charge and casts through CastOn,
 * which gives each cast a context of its own.
 */
#include "characters/effects/kinds/EffectProc.h"

#include "characters/stats/StatsComponent.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"

namespace game {

DESCRIBE_MEMBERS(EffectProcModel, procEvent, charges, effectTarget, effect)

class EffectProc : public EffectOf<EffectProcModel> {
    void Start() override {
        stats = Receiver<StatsComponent>();
        chargesUsed = 0;
        if (stats) stats->GetProcManager().Subscribe(Parameters().procEvent, {this, &EffectProc::Fire});
    }

    void Stop() override {
        if (stats) stats->GetProcManager().Unsubscribe(Parameters().procEvent, {this, &EffectProc::Fire});
    }

    bool HasCharges() const { return Parameters().charges != EffectProcModel::kUnlimited; }
    // A charge count of 0 works like 1: max(0, 1) = 1, so the first cast uses it up. With 3, the
    // third cast does.
    bool IsUsedUp() const { return HasCharges() && chargesUsed >= std::max(Parameters().charges, 1); }

    void Fire(SceneObject* source, SceneObject* target, float amount) {
        // An earlier handler may have ended it, or its removal may be waiting in the receiver's queue.
        if (!IsRunning() || IsUsedUp()) return;
        if (!Parameters().effect) {
            return QZ::Debug::LogWarning(
                "Effect proc has no sub effect in it. Remove the proc effect rather than setting its child to none.");
        }
        SceneObject* victim = ChooseTarget(source, target);
        // No charge is spent if the event lacks the chosen character.
        if (!victim) return;

        // The cast may kill the character, which stops this effect.
        const EffectHandle keepAlive = this;
        // Counted before the cast: if the cast raises the same event, the nested Fire must already
        // see this charge as spent, or a single charge could cast again and again.
        if (HasCharges()) ++chargesUsed;
        CastOn(*victim, amount);
        if (IsUsedUp()) Remove();
    }

    SceneObject* ChooseTarget(SceneObject* source, SceneObject* target) const {
        switch (Parameters().effectTarget) {
            case eProcTargetType::ProcSource: return source;
            case eProcTargetType::ProcTarget: return target;
            default: return Context().Source.Get();
        }
    }

    void CastOn(SceneObject& victim, float amount) {
        SceneObject* caster = Context().Source.Get();
        if (!caster)
            return QZ::Debug::LogWarning("The caster of the proc {0} is gone; nothing is cast", Model().GetName());
        const ContextHandle chain = EffectContext::Create();
        chain->Initialize(caster, &victim);
        // Copied before ProcAmount is set, so that the amount of this event replaces one that an
        // outer proc may have left in the context.
        chain->DeepCopyContextValues(Context());
        chain->SetValue("ProcAmount", amount);
        Parameters().effect->CreateAndCast(caster, &victim, *chain);
    }

    EditorInfo GetEditorInfo() const override {
        EditorInfo info = Effect::GetEditorInfo();
        info["Event"] = ToText(Parameters().procEvent);
        if (HasCharges()) info["Charges"] = Format("{0}/{1}", Parameters().charges - chargesUsed, Parameters().charges);
        return info;
    }

    Ref<StatsComponent> stats;
    int chargesUsed = 0;
};

EffectModelAttribute EffectProcModel::GetAttribute() const {
    return EffectModelAttribute::Of<EffectProc, StatsComponent>(
        "Proc Effect", "Casts its effects after an event is received.", "9A4EAE");
}

}  // namespace game
