#pragma once

#include "core/Names.h"
#include "engine/base/Enum.h"
#include "engine/base/Value.h"

#include <string>

namespace QZ::Lumox {

ENUM(GameWorldState, Smooth, Busy, Hot, Down, New)

/// One of the worlds that a player can choose.
struct GameWorld {
    using eState = GameWorldState;
    /// In P1: the server advises new players to begin here.
    static constexpr int32_t RECOMMEND = 1;

    GameWorld() = default;
    /// From the login reply.
    explicit GameWorld(const Value& data);

    int32_t Id = 0;
    eState State = eState::Smooth;
    std::string Name;
    /// The one for players who don't choose.
    bool Default = false;
    int32_t P1 = 0;
};

}  // namespace QZ::Lumox
