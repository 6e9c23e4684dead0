#pragma once

#include "characters/effects/EffectContext.h"

namespace engine {
class Collider;
}

namespace game {

class EffectModel;
class EffectReceiver;
class LinkedEffectValueModel;

/// One cast of an EffectModel. An instant effect is applied and ends at once; any other is kept by a receiver, which
/// starts it, updates it every frame and stops it. When the last handle is released, it returns to its pool and
/// releases its context.
class Effect : public Tracked, public CountedPoolable {
public:
    using EditorInfo = std::map<std::string, std::string>;

    /// The model's, unless the kind changes it.
    float Duration = 0;
    std::string Label;

    virtual void Initialize(SceneObject* owner, const EffectModel& model, EffectContext& context);
    void Cast(SceneObject& target);
    void Cast(const Vec3& targetPosition);

    /// Ends the effect early: at once, or at the next update if its receiver is updating now.
    void Remove();
    /// Ends it at its receiver's next update.
    void RemoveQueued();

    const EffectModel& Model() const;
    EffectContext& Context() const { return *context; }
    /// The caster; null after its destruction.
    SceneObject* Owner() const { return owner.Get(); }
    SceneObject* Target() const { return target.Get(); }

    bool IsInstant() const { return Duration == 0; }
    bool IsTemporary() const { return Duration > 0; }
    bool IsPermanent() const { return Duration < 0; }
    float RunningTime() const;
    void ResetTime();
    virtual bool IsFinished() const;
    /// Also true after an instant effect was applied, and if there was no receiver.
    bool HasBeenStopped() const { return hasBeenStopped; }

    /// A disabled effect isn't updated, but its time still runs out.
    bool IsEnabled() const { return isEnabled; }
    void Enable() { isEnabled = true; }
    void Disable() { isEnabled = false; }

    /// The component that keeps the effect, or would if the effect weren't instant. Null if there is none.
    Component* GetReceiverComponent() const;
    EffectReceiver* GetEffectReceiver() const;
    bool IsTargetImmune() const;

    /// The values for a debug display.
    virtual EditorInfo GetEditorInfo() const;
    std::string ToString() const;

    /// True if area effects take the first collider's object before the second's.
    static bool SortTargetCollider(const Collider* a, const Collider* b);

    void OnPoolDeactivate() override { Reset(); }

protected:
    virtual void ApplyToTarget(SceneObject&) {}
    virtual void ApplyAtPosition(const Vec3&) {}
    virtual void Start() {}
    virtual void UpdateEffect() {}
    /// Only called after Start.
    virtual void Stop() {}
    /// Resets the instance, for its reuse from the pool.
    virtual void Reset();

    bool IsRunning() const { return hasStarted && !hasBeenStopped; }
    /// Calls ApplyToTarget if the target exists, otherwise ApplyAtPosition with the context's aim.
    void ApplyNow();
    /// The formula's value now, for this effect's owner and context.
    float Evaluate(const LinkedEffectValueModel& formula) const;
    template <class T>
    T* Receiver() const {
        return dynamic_cast<T*>(GetReceiverComponent());
    }

private:
    friend class EffectReceiver;

    void StartEffect();
    /// True if it has finished.
    bool Update();
    void StopEffect();

    void HandToReceiver();
    void OnEffectEvent(eEffectEvent event);
    void UnsubscribeFromEndEvents();
    /// The source if the model's owner is Source, otherwise the target.
    SceneObject* Subject() const;

    Ref<const EffectModel> model;
    ContextHandle context;
    Ref<SceneObject> owner;
    Ref<SceneObject> target;
    Ref<EffectReceiver> receiver;
    /// The ability and the combat controller that can end it.
    Ref<EffectEventSource> endEventSources[2];
    double startTime = 0;
    bool isEnabled = false;
    bool hasStarted = false;
    bool hasBeenStopped = false;
};

using EffectHandle = Counted<Effect>;

}  // namespace game
