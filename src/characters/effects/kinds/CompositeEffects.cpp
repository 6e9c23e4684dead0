/*
 * Combines other effects into a group that casts them together or a sequence that casts them in
 * turn, with a wait to put between steps. Group and sequence pass their own context on to their
 * entries and hold handles to what they cast, so stopping them also removes entries that are still
 * running. Both check after casting whether they were stopped meanwhile, as an entry can end its
 * own parent. Reset clears the handles for the next use.
 */
#include "characters/effects/kinds/CompositeEffects.h"

#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/maths/Random.h"

namespace game {

DESCRIBE_MEMBERS(EffectGroupModel, effects)
DESCRIBE_MEMBERS(EffectSequenceModel, effects)
DESCRIBE_MEMBERS(EffectWaitModel, isRandomDuration)

class EffectGroup : public EffectOf<EffectGroupModel> {
    void Start() override { ApplyNow(); }
    void ApplyToTarget(SceneObject& target) override { CastAll(&target); }
    // The copy gives all entries the same position, even if one of them changes the value behind
    // the reference.
    void ApplyAtPosition(const Vec3& position) override { CastAll(Vec3(position)); }

    template <class Where>
    void CastAll(const Where& where) {
        for (const Ref<EffectModel>& entry : Parameters().effects) {
            if (!entry) {
                WarnOfEmptyEntry();
                continue;
            }
            EffectHandle effect = entry->CreateAndCast(Owner(), where, Context());
            // Effects that are already over need no removal later, so only running ones are kept.
            if (effect && !effect->HasBeenStopped()) createdEffects.push_back(std::move(effect));
        }
        // An entry may have killed the character, and so stopped the group before the later ones were cast.
        if (HasBeenStopped()) Stop();
    }

    void WarnOfEmptyEntry() const {
        const std::string place = Context().Ability ? " in " + Context().Ability->AbilityName() : "";
        QZ::Debug::LogWarning("There is a null effect in effect group {0}{1}", Model().GetName(), place);
    }

    void Stop() override {
        for (const EffectHandle& effect : createdEffects) effect->Remove();
    }

    void Reset() override {
        Effect::Reset();
        createdEffects.clear();
    }

    std::vector<EffectHandle> createdEffects;
};

// Keeps one step active at a time. For the entries A, null, B, Start casts A; once A has stopped,
// an update skips the null and casts B. After B, CastNext finds no entry and leaves activeEffect
// null, and the following update removes the sequence.
class EffectSequence : public EffectOf<EffectSequenceModel> {
    void Start() override { CastNext(); }

    void UpdateEffect() override {
        const bool isOnSource = Model().owner == eEffectOwner::Source;
        // The sequence pauses while its character is missing: it neither advances nor removes
        // itself.
        if (!(isOnSource ? Context().Source.Get() : Target())) return;
        // Null means that the entries have run out or that the last cast created no effect. Both
        // end the sequence.
        if (!activeEffect) Remove();
        else if (activeEffect->HasBeenStopped()) CastNext();
    }

    void CastNext() {
        const auto& entries = Parameters().effects;
        while (nextIndex < entries.size() && !entries[nextIndex]) ++nextIndex;
        // Has to be cleared before the return below, since UpdateEffect recognises the end by it.
        activeEffect = nullptr;
        if (nextIndex >= entries.size()) return;

        // The index moves on before the cast, so the same entry isn't cast again.
        const EffectModel& entry = *entries[nextIndex++];
        EffectContext& context = Context();
        activeEffect = context.Target ? entry.CreateAndCast(Owner(), context.Target.Get(), context)
                                      : entry.CreateAndCast(Owner(), context.TargetPosition, context);
        // The step may have ended the ability or killed the character, and so stopped the sequence.
        if (HasBeenStopped()) Stop();
    }

    void Stop() override {
        // Later entries aren't cast; only the current step has to be ended.
        if (activeEffect) activeEffect->Remove();
    }

    void Reset() override {
        Effect::Reset();
        nextIndex = 0;
        activeEffect = nullptr;
    }

    size_t nextIndex = 0;
    EffectHandle activeEffect;
};

// Does nothing while it runs; its Duration alone holds up the sequence.
class EffectWait : public EffectOf<EffectWaitModel> {
    void Initialize(SceneObject* owner, const EffectModel& model, EffectContext& context) override {
        Effect::Initialize(owner, model, context);
        // Changes only this instance. The model's duration stays the upper limit, so a value of 4
        // gives a new wait between 0 and 4 seconds each time.
        if (Parameters().isRandomDuration) Duration = GetRandom().Range(0.0f, model.duration);
    }

    void ApplyToTarget(SceneObject&) override { WarnOfInstantUse(); }
    void ApplyAtPosition(const Vec3&) override { WarnOfInstantUse(); }

    void WarnOfInstantUse() const {
        QZ::Debug::LogWarning("EffectWait should be used with a duration, not as an instant effect. Owner is = {0}",
                              Owner() ? Owner()->GetName() : "");
    }
};

EffectModelAttribute EffectGroupModel::GetAttribute() const {
    return EffectModelAttribute::Of<EffectGroup, IEffectReceiverComponent>("Effect Group",
                                                                           "Casts several effects at once.", "CCCCCC");
}

EffectModelAttribute EffectSequenceModel::GetAttribute() const {
    return EffectModelAttribute::Of<EffectSequence, IEffectReceiverComponent>(
        "Effect Sequence", "Casts effects one after another.", "CCCCCC");
}

EffectModelAttribute EffectWaitModel::GetAttribute() const {
    return EffectModelAttribute::Of<EffectWait, IEffectReceiverComponent>("Wait", "Pauses a sequence.", "CCCCCC");
}

}  // namespace game
