/*
 * Keeps lasting effects from their start to their end. While an update or a clear runs, AddEffect
 * and RemoveEffect only fill queues, which the next Update empties before it runs the effects.
 */
#include "characters/effects/EffectReceiver.h"

#include "engine/base/system/Log.h"
#include "shell/util/objects/GameUtils.h"

namespace game {

void EffectReceiver::AddEffect(EffectHandle effect) {
    if (!effect || effect->HasBeenStopped()) return;
    if (isIterating) return queuedAdditions.push_back(std::move(effect));
    // Listed before it starts, so that a failed start can be undone by StopAndForget.
    effects.push_back(effect);
    try {
        effect->StartEffect();
    } catch (...) {
        LogCaught("the start of an effect");
        StopAndForget(effect);
    }
}

void EffectReceiver::RemoveEffect(EffectHandle effect) {
    if (isIterating) RemoveQueued(std::move(effect));
    else if (effect) StopAndForget(effect);
}

void EffectReceiver::RemoveQueued(EffectHandle effect) {
    if (effect) queuedRemovals.push_back(std::move(effect));
}

void EffectReceiver::StopAndForget(const EffectHandle& effect) {
    Guarded("the end of an effect", [&] { effect->StopEffect(); });
    // Reached even if the stop throws. The handle passed in must not be an element of this list,
    // which changes here.
    GameUtils::FastRemove(effects, effect);
}

void EffectReceiver::Clear() {
    // An effect may kill its own character, which clears the receiver in the middle of an update.
    const bool wasIterating = std::exchange(isIterating, true);
    // Walks a copy, because a nested Clear may empty the list meanwhile.
    for (const EffectHandle& effect : std::vector(effects))
        Guarded("the end of an effect", [&] { effect->StopEffect(); });
    effects.clear();
    isIterating = wasIterating;
}

void EffectReceiver::Reset() {
    Clear();
    for (const EffectHandle& effect : std::exchange(queuedAdditions, {})) effect->StopEffect();
    queuedRemovals.clear();
}

void EffectReceiver::Update() {
    // The queue is swapped out first, as starting an effect may queue more. An effect both added
    // and removed during the last update is started here and stopped by the next line.
    for (EffectHandle& effect : std::exchange(queuedAdditions, {})) AddEffect(std::move(effect));
    for (EffectHandle& effect : std::exchange(queuedRemovals, {})) RemoveEffect(std::move(effect));

    isIterating = true;
    for (size_t i = 0; i < effects.size();) {
        const EffectHandle effect = effects[i];
        // Stays true if the update throws, so the effect is stopped.
        bool isFinished = true;
        Guarded("the update of an effect", [&] { isFinished = effect->Update(); });
        // The index stays, as another effect may now be in this place.
        if (isFinished) StopAndForget(effect);
        else ++i;
    }
    isIterating = false;
}

}  // namespace game
