/*
 * Builds a directed graph of the lands from their transfer points and searches it for the shortest
 * chain. InitMap must run first: it gives each land an index, which the weights and the stored
 * nodes share. GetPath turns names into indices, lets shortpan search on these alone, and turns
 * each link of the result back into a place to walk to.
 */
#include "scenes/paths/WorldMapPathFinder.h"

#include "core/runtime/Debug.h"
#include "gamedata/templates/world/SceneTemplateManager.h"

#include <algorithm>

namespace game {

using namespace QZ;

void WorldMapPathFinder::InitMap() {
    *this = {};
    std::vector<std::string> lands;
    for (const auto& [name, land] : SceneTemplateManager::Instance().GetMainLands()) {
        // The size before the push is the index that the land gets in the list.
        indexmap[name] = lands.size();
        lands.push_back(name);
    }
    t.assign(lands.size(), std::vector<int32_t>(lands.size(), 0));
    for (size_t from = 0; from < lands.size(); ++from) {
        const auto points = SceneTemplateManager::GetSceneTransferPoints(lands[from], "mainlands");
        if (points.empty()) Debug::LogWarning("WorldMapPathFinder.InitMap: triggers = null!");
        for (const TransferTriggerEntry& point : points) {
            const auto to = indexmap.find(point.name);
            if (to == indexmap.end()) continue;
            // The link is one-way; the way back needs a transfer point of its own. If two points
            // lead to the same land, the later one replaces the earlier in the map.
            t[from][to->second] = 1;
            map[{from, to->second}] = {lands[from], point.locator};
        }
    }
}

std::optional<std::vector<size_t>> WorldMapPathFinder::shortpan(const Weights& t, size_t v, size_t e) {
    std::vector<int32_t> distances(t.size(), kNoLink);
    std::vector<std::optional<size_t>> predecessors(t.size());
    std::vector<bool> isSettled(t.size(), false);
    distances.at(v) = 0;
    // Dijkstra's algorithm: each round settles one land and picks the nearest reached one as the
    // next. The exchange clears `current`, so the loop ends when no reached land is left
    // unsettled.
    for (std::optional<size_t> current = v; current;) {
        const size_t from = *std::exchange(current, std::nullopt);
        isSettled[from] = true;
        for (size_t to = 0; to < t.size(); ++to) {
            if (isSettled[to]) continue;
            const int32_t weight = t[from][to];
            // kNoLink is also the initial distance, so longer totals are never accepted: 9999 + 2
            // fails against 10000. With <= a later predecessor wins a tie.
            if (weight > 0 && weight < kNoLink && distances[from] + weight <= distances[to]) {
                distances[to] = distances[from] + weight;
                predecessors[to] = from;
            }
            if (predecessors[to] && (!current || distances[to] <= distances[*current])) current = to;
        }
    }
    // The start is settled first and never gets a predecessor, so a search from a land to itself
    // ends here too.
    if (!predecessors.at(e)) {
        Debug::Log("No Path");
        return {};
    }
    // Collected backwards: for the way 0, 3, 5 this yields 5, 3, 0 before the reversal.
    std::vector<size_t> route{e};
    while (route.back() != v) route.push_back(*predecessors[route.back()]);
    std::ranges::reverse(route);
    return route;
}

std::optional<std::vector<WorldPathNode>> WorldMapPathFinder::GetPath(const std::string& s,
                                                                      const std::string& e) const {
    if (!indexmap.contains(s) || !indexmap.contains(e)) return {};
    const auto route = shortpan(t, indexmap.at(s), indexmap.at(e));
    if (!route) return {};
    std::vector<WorldPathNode> path;
    // InitMap writes each weight together with its node, so at() finds every link of the route.
    // Three lands give two nodes.
    for (size_t i = 1; i < route->size(); ++i) path.push_back(map.at({(*route)[i - 1], (*route)[i]}));
    return path;
}

}  // namespace game
