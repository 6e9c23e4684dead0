#pragma once

#include "characters/effects/Effect.h"

#include <vector>

namespace game {

/// Runs the lasting effects of one component. Effects that are added or removed during an update are handled in the
/// next one.
class EffectReceiver : public Tracked {
public:
    /// In no fixed order.
    const std::vector<EffectHandle>& Effects() const { return effects; }

    void AddEffect(EffectHandle effect);
    void RemoveEffect(EffectHandle effect);
    void RemoveQueued(EffectHandle effect);
    /// Stops all running effects.
    void Clear();
    /// Also ends the effects that wait for their start.
    void Reset();

    /// Called once a frame by its component. An effect that throws is logged and stopped.
    void Update();

private:
    void StopAndForget(const EffectHandle& effect);

    std::vector<EffectHandle> effects;
    std::vector<EffectHandle> queuedAdditions;
    std::vector<EffectHandle> queuedRemovals;
    bool isIterating = false;
};

/// A component that can keep effects.
class IEffectReceiverComponent {
public:
    virtual ~IEffectReceiverComponent() = default;
    /// Null if it can't keep effects at the moment.
    virtual EffectReceiver* GetEffectReceiver() = 0;
};

}  // namespace game
