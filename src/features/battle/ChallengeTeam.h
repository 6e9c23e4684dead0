#pragma once

#include <cstdint>

namespace game {

/// The team of the challenge camp, whose members keep their damage between battles.
namespace ChallengeTeam {

inline constexpr char kName[] = "zv_challenge_camp";

struct Health {
    double current = 0;
    double maximum = 0;
};

/// The sum over all members. A member without a stored value has full health.
Health GetHpSum();

}  // namespace ChallengeTeam

}  // namespace game
