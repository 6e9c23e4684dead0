/*
 * Runs one cast of an effect from its setup to its return to the pool. A cast either applies the
 * effect at once or hands it to a receiver found on the subject, which then drives StartEffect,
 * Update and StopEffect. Initialize must come before a cast, because the model and context decide
 * the subject, the duration and the events that end the effect early. All ways to end share the
 * stopped flag, so an effect stops only once.
 */
#include "characters/effects/Effect.h"

#include "characters/effects/EffectModel.h"
#include "characters/effects/ReceiverComponents.h"
#include "characters/stats/BaseStatsComponent.h"
#include "characters/stats/ConditionComponent.h"
#include "core/runtime/Debug.h"
#include "engine/frame/Clock.h"
#include "engine/stage/contacts/Collider.h"
#include "shell/util/objects/GameUtils.h"

namespace game {

/// "EffectGroup" for an EffectGroupModel.
static std::string_view KindName(const EffectModel& model) {
    const std::string_view name = model.GetClass().name;
    // Without "Model" in the name, rfind returns npos and the whole name is kept.
    return name.substr(0, name.rfind("Model"));
}

// A null component also gives null, since dynamic_cast passes null through.
static EffectReceiver* ReceiverOf(Component* component) {
    auto* host = dynamic_cast<IEffectReceiverComponent*>(component);
    return host ? host->GetEffectReceiver() : nullptr;
}

void Effect::Initialize(SceneObject* caster, const EffectModel& castModel, EffectContext& chain) {
    model = &castModel;
    owner = caster;
    context = &chain;
    isEnabled = true;
    Duration = castModel.duration;

    // Effects without end events don't subscribe, so their sources stay null and unsubscribing
    // later does nothing.
    if (castModel.endEvents == eEffectEvent{}) return;
    endEventSources[0] = chain.Ability;
    endEventSources[1] = chain.Combat;
    for (const auto& source : endEventSources) {
        if (source) source->onEffectEvent.Add(this, &Effect::OnEffectEvent);
    }
}

const EffectModel& Effect::Model() const {
    return *model;
}

void Effect::Reset() {
    // The instance will be reused, so no subscription of the old cast may survive into the next
    // one.
    UnsubscribeFromEndEvents();
    model = nullptr;
    context = nullptr;
    owner = nullptr;
    target = nullptr;
    receiver = nullptr;
    startTime = 0;
    isEnabled = false;
    hasStarted = false;
    hasBeenStopped = false;
    Duration = 0;
    Label.clear();
}

void Effect::Cast(SceneObject& newTarget) {
    if (target)
        QZ::Debug::LogWarning("Can only cast an effect on one target. Go back to the effect model to create a copy.");
    // The target must be set before the immunity check, which looks it up through Subject.
    target = &newTarget;
    if (IsTargetImmune()) return StopEffect();
    if (!IsInstant()) return HandToReceiver();
    // An instant effect never passes through StartEffect, so StopEffect only marks it as stopped
    // and doesn't call Stop.
    ApplyToTarget(newTarget);
    StopEffect();
}

void Effect::Cast(const Vec3& targetPosition) {
    if (!IsInstant() && !IsTargetImmune()) return HandToReceiver();
    // Immunity only holds back lasting effects here; an instant one is applied at the position
    // regardless.
    if (IsInstant()) ApplyAtPosition(targetPosition);
    StopEffect();
}

void Effect::HandToReceiver() {
    receiver = GetEffectReceiver();
    if (!receiver) return StopEffect();
    // The running time counts from the handover to the receiver, not from Initialize.
    ResetTime();
    receiver->AddEffect(this);
}

void Effect::ApplyNow() {
    if (target) ApplyToTarget(*target);
    else ApplyAtPosition(context->TargetPosition);
}

void Effect::StartEffect() {
    // The flag is set before Start, so that an effect which is stopped during its own Start still
    // gets its Stop.
    hasStarted = true;
    Start();
}

bool Effect::Update() {
    if (isEnabled) UpdateEffect();
    return hasBeenStopped || IsFinished();
}

void Effect::StopEffect() {
    // Repeated calls end here, and the flag is set before Stop runs, so a nested call from Stop
    // can't run it twice.
    if (hasBeenStopped) return;
    UnsubscribeFromEndEvents();
    hasBeenStopped = true;
    if (hasStarted) Stop();
}

void Effect::Remove() {
    // The receiver is null for instant effects and before a cast, so removal does nothing then.
    if (receiver && !hasBeenStopped) receiver->RemoveEffect(this);
}

void Effect::RemoveQueued() {
    if (receiver && !hasBeenStopped) receiver->RemoveQueued(this);
}

void Effect::OnEffectEvent(eEffectEvent event) {
    // An earlier listener of the same event may have ended this effect.
    if (!model) return;
    // Each bit of the event must be among the end events. With end events 6, event 2 gives 2 and
    // ends the effect, while event 1 gives 0 and doesn't.
    if ((int(model->endEvents) & int(event)) == int(event)) Remove();
}

void Effect::UnsubscribeFromEndEvents() {
    for (auto& source : endEventSources) {
        if (source) source->onEffectEvent.Remove(this, &Effect::OnEffectEvent);
        source = nullptr;
    }
}

float Effect::RunningTime() const {
    // The subtraction is done in double and only the difference is narrowed, which keeps short
    // times exact even when the clock's value is large.
    return static_cast<float>(GetClock().time - startTime);
}

void Effect::ResetTime() {
    startTime = GetClock().time;
}

bool Effect::IsFinished() const {
    if (hasBeenStopped) return true;
    // A positive duration ends by time, a negative one never does, and 0 counts as finished
    // immediately.
    return IsTemporary() ? RunningTime() >= Duration : !IsPermanent();
}

float Effect::Evaluate(const LinkedEffectValueModel& formula) const {
    return formula.CreateValue(Owner(), context.Get(), this).GetValue();
}

SceneObject* Effect::Subject() const {
    // If the source no longer exists, the target takes its place even for effects owned by the
    // source.
    return model->owner == eEffectOwner::Source && context->Source ? context->Source.Get() : Target();
}

bool Effect::IsTargetImmune() const {
    const SceneObject* subject = Subject();
    const auto* conditions = subject ? subject->Get<ConditionComponent>() : nullptr;
    return conditions && conditions->IsImmune();
}

Component* Effect::GetReceiverComponent() const {
    const EffectModelAttribute attribute = model->GetAttribute();
    if (!attribute.isReceiver) {
        QZ::Debug::LogWarning("Effect model {0} does not define a receiver component type.", KindName(*model));
        return nullptr;
    }
    // The global receiver needs no subject, so it is chosen before the subject is tested for null.
    if (model->owner == eEffectOwner::Global && attribute.takesAnyReceiver) return GlobalEffectReceiver::Instance();
    const SceneObject* subject = Subject();
    if (!subject) return nullptr;

    const bool isOnSource = model->owner == eEffectOwner::Source && context->Source;
    Component* first = nullptr;
    for (const auto& component : subject->GetComponents()) {
        if (!attribute.isReceiver(*component)) continue;
        // On a target the first matching component is taken, even if it has no receiver. On the
        // source the search goes on for one that has a receiver, and falls back to the first match
        // if there is none.
        if (!isOnSource || ReceiverOf(component.get())) return component.get();
        if (!first) first = component.get();
    }
    return first;
}

EffectReceiver* Effect::GetEffectReceiver() const {
    return ReceiverOf(GetReceiverComponent());
}

Effect::EditorInfo Effect::GetEditorInfo() const {
    if (IsInstant()) return {};
    if (IsPermanent()) return {{"Duration", "Permanent"}};
    // Rounds to hundredths: with a duration of 5 and 1.234 seconds gone, 376.6 becomes 377 and
    // then 3.77.
    const float left = RoundToEven((Duration - RunningTime()) * 100) / 100;
    return {{"Duration", Format("{0}s ({1}s Left)", Duration, left)}};
}

std::string Effect::ToString() const {
    return GameUtils::ConvertToFriendlyName(KindName(*model)) + " (" + Label + ")";
}

bool Effect::SortTargetCollider(const Collider* a, const Collider* b) {
    // Outside a session all views have the number 0, so the second value decides there.
    const auto rank = [](const Collider* collider) {
        const auto* stats = collider->GetSceneObject().Get<BaseStatsComponent>();
        // Pairs compare by their first value and use the second only on a tie. Objects without
        // stats get the lowest rank and so come last.
        return std::pair(stats ? stats->TargetSortValue() : INT64_MIN, stats && stats->IsCountedAsTarget());
    };
    // Equal ranks give false both ways, as a comparison function for sorting requires.
    return rank(a) > rank(b);
}

}  // namespace game
