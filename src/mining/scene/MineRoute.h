#pragma once

#include <array>
#include <cstdint>

namespace game {

/// The way that the miners of one road take, by the names of the level's locators.
struct MineRoute {
    int32_t roadNum;
    /// Where a new miner appears.
    const char* start;
    /// What it passes on the way to its dig spot, and on the way back.
    const char* outward;
    const char* homeward;
    /// Otherwise a miner slacks only once in its life.
    bool slacksInEachRound;

    /// Null for a number that is no road.
    static const MineRoute* Find(int32_t roadNum);
};

inline const MineRoute* MineRoute::Find(int32_t roadNum) {
    static constexpr std::array routes{
        MineRoute{0, "MidWareHouse_A", "NPCSpawns_A", "NPCSpawns_B", true},
        MineRoute{1, "WestWareHouse_A", "NPCSpawns_C", "NPCSpawns_C", false},
        MineRoute{2, "EastWareHouse_A", "NPCSpawns_D", "NPCSpawns_D", false},
    };
    return roadNum >= 0 && roadNum < std::ssize(routes) ? &routes[roadNum] : nullptr;
}

}  // namespace game
