#pragma once

#include "characters/effects/EffectContext.h"

namespace engine {
class Collider;
}

namespace game {

class EffectModel;
class EffectReceiver;
class LinkedEffectValueModel;

/// One cast of an EffectModel. An instant effect is applied and done; any other is kept by a receiver, which starts it,
/// updates it every frame and stops it. It goes back to its pool, and lets go of its context, with the last handle.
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
    /// Who has cast it; null once that is gone.
    SceneObject* Owner() const { return owner.Get(); }
    SceneObject* Target() const { return target.Get(); }

    bool IsInstant() const { return Duration == 0; }
    bool IsTemporary() const { return Duration > 0; }
    bool IsPermanent() const { return Duration < 0; }
    float RunningTime() const;
    void ResetTime();
    virtual bool IsFinished() const;
    /// Also true once an instant effect was applied, and for one that found no receiver.
    bool HasBeenStopped() const { return hasBeenStopped; }

    /// A disabled effect skips its updates but still runs out.
    bool IsEnabled() const { return isEnabled; }
    void Enable() { isEnabled = true; }
    void Disable() { isEnabled = false; }

    /// The component that keeps the effect, or would keep it if it lasted; null if there is none.
    Component* GetReceiverComponent() const;
    EffectReceiver* GetEffectReceiver() const;
    bool IsTargetImmune() const;

    /// What a debug display shows.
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
    /// Comes only after Start.
    virtual void Stop() {}
    /// Makes the instance like a new one, for its pool.
    virtual void Reset();

    bool IsRunning() const { return hasStarted && !hasBeenStopped; }
    /// ApplyToTarget while the target exists, else ApplyAtPosition where the context aims.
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
    /// The source for a model that is owned by it, else the target.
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
