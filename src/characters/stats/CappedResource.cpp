/*
 * Holds a value under a cap and reports changes through onValueChanged. ChangeValue applies a
 * change at once or queues it for FlushUpdate; both paths end in ApplyChanges, where health
 * differs by summing a whole batch and passing losses to its shield first. The cap is enforced
 * when Value is read, not when a value is stored.
 */
#include "characters/stats/CappedResource.h"

#include "engine/base/text/Format.h"
#include "engine/frame/Clock.h"

#include <algorithm>
#include <limits>

namespace game {

CappedResource::CappedResource(eResourceType type, Maximum cap, std::optional<float> current)
    : type(type), maximum(std::move(cap)) {
    // Assigned here because MaxValue reads maximum, which is declared, and so initialised, after
    // value.
    value = current.value_or(MaxValue().Value());
    previousValue = value;
}

float CappedResource::Value() const {
    // With 80 stored and the cap lowered to 50, a read stores 50, which remains when the cap
    // returns to 100.
    value = std::min(value, MaxValue().Value());
    return value;
}

float CappedResource::Normalized() const {
    const float cap = MaxValue().Value();
    return cap == 0 ? 0 : Value() / cap;
}

std::string CappedResource::ToString() const {
    return Format("{0:F0} / {1:F0}", std::floor(Value()), std::floor(MaxValue().Value()));
}

void CappedResource::ChangeValue(ResourceChange change) {
    if (isBuffered) bufferedChanges.push_back(std::move(change));
    else ApplyChange(change);
}

void CappedResource::ApplyChanges(Changes changes) {
    if (changes.empty()) return;
    if (changes.size() > 1) throw std::logic_error(ToText(type) + " changes cannot be buffered");
    if (type != eResourceType::TempHealth) previousValue = value;
    value = std::max(0.0f, value + changes.front().amount);
    // Listeners get the change as requested: spending 30 of 20 reports the value 0 along with -30.
    onValueChanged(Value(), changes);
}

void CappedResource::FlushUpdate() {
    if (bufferedChanges.empty()) return;
    // Listeners may queue and flush further changes while they read this batch.
    std::vector<ResourceChange> batch = std::exchange(bufferedChanges, std::move(spareChanges));
    ApplyChanges(batch);
    batch.clear();
    spareChanges = std::move(batch);
}

void CappedResource::ClearUpdate() {
    isBuffered = false;
    DropBufferedChanges();
}

bool CappedResource::ForceSetValue(float newValue) {
    previousValue = std::exchange(value, newValue);
    return previousValue < newValue;
}

HealthResource::HealthResource(TempHealthResource* shield, Maximum maximum, std::optional<float> current)
    : CappedResource(eResourceType::Health, std::move(maximum), current), tempHitPoints(shield) {
    isBuffered = true;
}

void HealthResource::ApplyChanges(Changes changes) {
    if (changes.empty()) return;
    // Infinite damage and infinite healing would add up to NaN, from which no later change would recover.
    constexpr float kMost = std::numeric_limits<float>::max();
    float sum = 0;
    for (const ResourceChange& change : changes) sum += std::clamp(change.amount, -kMost, kMost);
    previousValue = value;
    // The batch is netted before the shield sees it: damage of 30 and healing of 10 make -20, of
    // which a shield of 15 takes 15 and health loses 5.
    value += Absorb(sum);
    onValueChanged(Value(), changes);
}

float HealthResource::Absorb(float amount) {
    if (amount >= 0 || !tempHitPoints || tempHitPoints->Value() <= 0) return amount;
    const float absorbed = std::max(amount, -tempHitPoints->Value());
    // The shield isn't buffered, so its listeners hear of the loss before those of health do.
    tempHitPoints->ChangeValue({.amount = absorbed, .timestamp = GetClock().time});
    return amount - absorbed;
}

}  // namespace game
