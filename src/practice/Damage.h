#pragma once

#include "engine/base/Value.h"
#include "engine/base/maths/Random.h"

#include <cstdint>

namespace practice {

using namespace engine;

/// True if the data contains an address of a server.
bool HoldsAddress(const Value& data);

/// Damages data like a faulty server: fields are missing, empty, of another type, negative or huge.
///
///     game.Spoil([damage = Damage(7, 0.1f)](const std::string& path, Table& reply) mutable { damage.Apply(reply); });
///
/// Addresses aren't changed, so that clients never connect to another machine.
class Damage {
public:
    /// The probability for each field is from 0 to 1. The same seed always damages the same fields in the same way.
    Damage(uint64_t seed, float probability) : random(seed), probability(probability) {}

    void Apply(Table& data);

private:
    void Apply(List& items);
    void Apply(Value& field);

    Random random;
    const float probability;
};

}  // namespace practice
