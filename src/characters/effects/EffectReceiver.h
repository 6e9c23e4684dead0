#pragma once

#include "characters/effects/Effect.h"

#include <vector>

namespace game {

/// Runs the lasting effects of one component. What is added or removed while it updates waits for the next update.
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

    /// Its component calls this once a frame. An effect that throws is logged and stopped.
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
    /// Null if it keeps none at present.
    virtual EffectReceiver* GetEffectReceiver() = 0;
};

}  // namespace game
