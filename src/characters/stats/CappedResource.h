#pragma once

#include "characters/stats/DamageComputation.h"
#include "characters/stats/Stat.h"

#include <optional>
#include <span>

namespace game {

struct ResourceChange {
    /// Negative for damage and spending.
    float amount = 0;
    /// The object that has caused the change.
    Ref<SceneObject> owner;
    /// In seconds of game time.
    double timestamp = 0;
    /// The hit that has caused a loss of health.
    std::optional<DamageComputation> metadata;
};

/// A value such as health or mana, which never exceeds a stat.
class CappedResource {
public:
    using Changes = std::span<const ResourceChange>;

    /// The cap of a resource: a number, or a stat that outlives the resource.
    struct Maximum {
        Maximum(float value) : own(value) {}
        Maximum(const Stat& stat) : shared(&stat) {}
        Stat own;
        const Stat* shared = nullptr;
    };

    /// Starts full unless a value is given.
    CappedResource(eResourceType type, Maximum maximum, std::optional<float> current = {});
    virtual ~CappedResource() = default;

    /// The new value, and the changes that led to it.
    Delegate<void(float, Changes)> onValueChanged;

    eResourceType Type() const { return type; }
    const Stat& MaxValue() const { return maximum.shared ? *maximum.shared : maximum.own; }
    /// If the maximum was lowered, the value is cut permanently.
    float Value() const;
    float PreviousValue() const { return previousValue; }
    bool IsFull() const { return Value() == MaxValue().Value(); }
    /// 0 if the maximum is 0.
    float Normalized() const;
    /// "57 / 100"
    std::string ToString() const;

    /// Applies the change now or, for a buffered resource, at the next FlushUpdate.
    void ChangeValue(ResourceChange change);
    void ApplyChange(const ResourceChange& change) { ApplyChanges({&change, 1}); }
    /// Throws for more than one change, and keeps the value at 0 or above. HealthResource has neither restriction.
    virtual void ApplyChanges(Changes changes);
    void FlushUpdate();
    void DropBufferedChanges() { bufferedChanges.clear(); }
    /// Also ends the buffering.
    void ClearUpdate();

    /// Sets the value without limiting it or raising the event. True if it has increased.
    bool ForceSetValue(float newValue);

protected:
    mutable float value;
    float previousValue;
    bool isBuffered = false;

private:
    eResourceType type;
    Maximum maximum;
    std::vector<ResourceChange> bufferedChanges;
    /// An empty list whose memory is reused by the next flush.
    std::vector<ResourceChange> spareChanges;
};

template <eResourceType kType>
class InstantResource : public CappedResource {
public:
    explicit InstantResource(Maximum maximum, std::optional<float> current = {})
        : CappedResource(kType, std::move(maximum), current) {}
};
using ManaResource = InstantResource<eResourceType::Mana>;
using EnergyResource = InstantResource<eResourceType::Energy>;
/// A shield that takes damage before health does.
using TempHealthResource = InstantResource<eResourceType::TempHealth>;

/// Collects the changes of a frame and applies their sum. Its value can be negative.
class HealthResource : public CappedResource {
public:
    /// The shield may be null.
    HealthResource(TempHealthResource* shield, Maximum maximum, std::optional<float> current = {});

    void ApplyChanges(Changes changes) override;

private:
    /// Lets the shield absorb damage, and returns the remaining change.
    float Absorb(float amount);

    TempHealthResource* tempHitPoints;
};

}  // namespace game
