/*
 * Keeps a buff's clock and runs its callbacks when it is started, stopped or aged. A buff doesn't
 * stop itself when its duration is over; its owner has to.
 */
#include "characters/stats/Buff.h"

#include "engine/base/maths/Maths.h"
#include "engine/base/text/Format.h"

namespace game {

constexpr float kTickInterval = 0.5f;

Buff::Buff(StatModifierTypes type, StatModifierAttributes attribute, float amount, float duration, Callback onStart,
           Callback onStop, Callback onUpdate)
    : BuffType(type),
      Attribute(attribute),
      Amount(amount),
      Duration(duration),
      startCallback(onStart),
      stopCallback(onStop),
      updateCallback(onUpdate) {}

float Buff::GetPercentageComplete() const {
    return Duration > 0 ? Clamp01(time / Duration) : 1;
}

std::string Buff::ToString() const {
    return Format("{0}: {1:N2} ({2:N2})", BuffType, Amount, Duration - time);
}

void Buff::Start() {
    time = 0;
    hasStopped = false;
    startCallback();
}

void Buff::Stop() {
    // Set before the callback, so that code reached from there already sees the buff as stopped.
    hasStopped = true;
    stopCallback();
}

void Buff::Update(float seconds) {
    time += seconds;
    updateCallback();
}

EffectOverTimeBuff::EffectOverTimeBuff(StatModifierTypes type, StatModifierAttributes attribute, float amount,
                                       float duration, Callback onStart, Callback onStop, Delegate<void(float)> onTick)
    : Buff(type, attribute, amount, duration, onStart, onStop), tickCallback(onTick) {}

void EffectOverTimeBuff::Update(float seconds) {
    Buff::Update(seconds);
    if (TimeElapsed() - lastTick > kTickInterval) {
        tickCallback(kTickInterval);
        // Advances by the interval instead of to the present, so a late tick doesn't delay the
        // next.
        lastTick += kTickInterval;
    } else if (TimeElapsed() > Duration) {
        // With a duration of 1.2, ticks for 0.5 and 1.0 leave 0.2 for this last one.
        tickCallback(Duration - lastTick);
    }
}

}  // namespace game
