#pragma once

#include <cstdint>

namespace game {

/// The team of the challenge camp, which carries its wounds from battle to battle.
namespace ChallengeTeam {

inline constexpr char kName[] = "zv_challenge_camp";

struct Health {
    double current = 0;
    double maximum = 0;
};

/// Of all members together. A member without a stored value is unhurt.
Health GetHpSum();

}  // namespace ChallengeTeam

}  // namespace game
