#pragma once

#include <array>
#include <cstdint>

namespace game {

/// The route of the miners on one road, as names of the level's locators.
struct MineRoute {
    int32_t roadNum;
    /// The position of new miners.
    const char* start;
    /// The waypoints on the way to the dig spot, and on the way back.
    const char* outward;
    const char* homeward;
    /// If false, a miner only idles once.
    bool slacksInEachRound;

    /// Null if the road doesn't exist.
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
