#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <vector>

namespace game {

/// A step of a route: in this land, walk to this transfer point.
struct WorldPathNode {
    std::string scene;
    std::string locator;
    bool operator==(const WorldPathNode&) const = default;
};

/// Finds the route with the fewest transfers between two lands.
class WorldMapPathFinder {
public:
    using Weights = std::vector<std::vector<int32_t>>;
    /// Weights of 0, and from this value on, mean that there is no link.
    static constexpr int32_t kNoLink = 10000;

    /// Builds the graph from the table of lands.
    void InitMap();
    /// One node for each transfer; empty if there is no route.
    std::optional<std::vector<WorldPathNode>> GetPath(const std::string& s, const std::string& e) const;
    /// The shortest chain of indices from v to e, both included. Of equal ones, the last that is found.
    static std::optional<std::vector<size_t>> shortpan(const Weights& t, size_t v, size_t e);

private:
    Weights t;
    /// Keyed by the indices of the lands that a transfer point leads from and to.
    std::map<std::pair<size_t, size_t>, WorldPathNode> map;
    std::map<std::string, size_t> indexmap;
};

}  // namespace game
