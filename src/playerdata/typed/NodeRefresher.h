#pragma once

#include "core/Names.h"
#include "core/runtime/Action.h"

#include <string>
#include <string_view>
#include <vector>

namespace game {

/// Requests data that is out of date, but only once a screen listens to its path in the GameDataLumoxManager.
class NodeRefresher {
public:
    struct Node {
        std::string path;
        QZ::Action<> request;
        /// The seconds for which the data stays up to date after a request; 0 for no limit.
        double lifeSeconds = 0;
    };

    NodeRefresher() = default;
    explicit NodeRefresher(std::vector<Node> nodes);

    // These throw for other paths than those of the nodes.
    void MarkDirty(std::string_view path);
    void ClearDirty(std::string_view path);
    bool IsDirty(std::string_view path) { return Find(path).isDirty; }

    void MarkAllDirty();
    void ClearAllDirty();

    /// Sends the requests. Must be called in each frame.
    void Update();

private:
    struct Entry {
        Node node;
        bool isDirty = false;
        /// In real time; 0 if the data doesn't expire.
        double expiry = 0;
    };

    Entry& Find(std::string_view path);

    std::vector<Entry> entries;
};

}  // namespace game
