#pragma once

#include "engine/base/maths/Colour.h"
#include "service/login/Account.h"
#include "service/login/GameWorld.h"

#include <vector>

namespace game {

/// A world as a row of the server list.
struct ServerData {
    int32_t WID = 0;
    std::string WName;
    QZ::Lumox::GameWorld::eState State = QZ::Lumox::GameWorld::eState::Smooth;
    /// The creation time of the account's character in this world; 0 if there is none.
    int32_t CreateTime = 0;
    int32_t Level = 0;
};

struct RegionCollection {
    std::string Name;
    std::vector<ServerData> List;
    bool Selected = false;
};

using GameWorlds = std::vector<QZ::Lumox::GameWorld>;

/// The worlds of the account's four newest characters, newest first.
std::vector<ServerData> GetLastlyLoginData(const GameWorlds& worlds, const QZ::Lumox::Account* account);
/// The new worlds.
std::vector<ServerData> GetRecommendData(const GameWorlds& worlds);
/// The recent and the recommended worlds, followed by a region for every idsPerRegion world ids, highest first.
std::vector<RegionCollection> PrepareRegionData(const GameWorlds& worlds, const QZ::Lumox::Account* account,
                                                int32_t idsPerRegion);

}  // namespace game
