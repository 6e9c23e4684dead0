#pragma once

#include "engine/base/Random.h"
#include "engine/base/Value.h"

#include <cstdint>

namespace practice {

using namespace engine;

/// Whether the data is an address of a machine, or has one in it.
bool HoldsAddress(const Value& data);

/// Damages data as a faulty server would: fields are missing, empty, of another type, negative or huge.
///
///     game.Spoil([damage = Damage(7, 0.1f)](const std::string& path, Table& reply) mutable { damage.Apply(reply); });
///
/// Fields that hold an address stay as they are, so that no client ever calls another machine.
class Damage {
public:
    /// Each field is damaged with this probability, 0 to 1. The same seed damages the same fields in the same way.
    Damage(uint64_t seed, float probability) : random(seed), probability(probability) {}

    void Apply(Table& data);

private:
    void Apply(List& items);
    void Apply(Value& field);

    Random random;
    const float probability;
};

}  // namespace practice
