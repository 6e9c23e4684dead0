/*
 * Turns the login's worlds and the account's characters into rows, and groups the rows into
 * regions for the server list. The rows copy what they show, so they stay valid when the login's
 * data change. A missing account or character isn't an error: it gives level 0 and creation time
 * 0.
 */
#include "account/worlds/ServerData.h"

#include "account/worlds/Worlds.h"
#include "content/texts/Localizer.h"
#include "engine/base/text/Format.h"

#include <algorithm>
#include <map>

namespace game {

using namespace QZ;
using Lumox::GameWorld;

static ServerData MakeRow(const GameWorld& world, const Lumox::User* character) {
    return {.WID = world.Id,
            .WName = world.Name,
            .State = world.State,
            .CreateTime = character ? character->CreateTime : 0,
            .Level = character ? character->Level : 0};
}

std::vector<ServerData> GetLastlyLoginData(const GameWorlds& worlds, const Lumox::Account* account) {
    constexpr size_t kMostRecent = 4;
    std::vector<ServerData> rows;
    for (const GameWorld& world : worlds) {
        if (const auto character = FindCharacter(account, world.Id)) rows.push_back(MakeRow(world, character.get()));
    }
    // Characters with equal creation times keep the order of the worlds.
    std::ranges::stable_sort(rows, std::ranges::greater(), &ServerData::CreateTime);
    rows.resize(std::min(rows.size(), kMostRecent));
    return rows;
}

std::vector<ServerData> GetRecommendData(const GameWorlds& worlds) {
    std::vector<ServerData> rows;
    for (const GameWorld& world : worlds) {
        if (world.State == GameWorld::eState::New) rows.push_back(MakeRow(world, nullptr));
    }
    return rows;
}

std::vector<RegionCollection> PrepareRegionData(const GameWorlds& worlds, const Lumox::Account* account,
                                                int32_t idsPerRegion) {
    std::vector<RegionCollection> regions{
        {.Name = Localizer::GetString("ID_LOGIN_RECENT_REGION"), .List = GetLastlyLoginData(worlds, account)},
        {.Name = Localizer::GetString("ID_LOGIN_RECOMEND_NAME"), .List = GetRecommendData(worlds)}};
    // At least 1, since the ids are divided by it; 64 bits keep the upper bound in the title from
    // overflowing.
    const int64_t size = std::max(idsPerRegion, 1);
    std::map<int64_t, std::vector<ServerData>, std::greater<>> blocks;
    for (const GameWorld& world : worlds) {
        // With 10 ids per region, ids 1 to 10 give block 0, and id 11 gives block 1 with the title
        // "11--20" and the server word. A block without worlds gets no region.
        if (world.Id > 0)
            blocks[(world.Id - 1) / size].push_back(MakeRow(world, FindCharacter(account, world.Id).get()));
    }
    const std::string serverWord = Localizer::GetString("ID_LOGIN_SERVER_NAME");
    for (auto& [block, rows] : blocks)
        regions.push_back(
            {.Name = Format("{0}--{1}{2}", block * size + 1, (block + 1) * size, serverWord), .List = std::move(rows)});
    return regions;
}

}  // namespace game
