/*
 * Sends a node's request once it is marked dirty and its path has a listener. Marks come from
 * callers or from an expired lifetime, and Update turns them into requests. Until a path has a
 * listener, its mark stays set.
 */
#include "playerdata/typed/NodeRefresher.h"

#include "core/runtime/Time.h"
#include "playerdata/typed/GameDataLumoxManager.h"

#include <algorithm>
#include <stdexcept>
#include <utility>

namespace game {

using namespace QZ;

NodeRefresher::NodeRefresher(std::vector<Node> nodes) {
    for (Node& node : nodes) entries.push_back({std::move(node)});
}

NodeRefresher::Entry& NodeRefresher::Find(std::string_view path) {
    const auto found = std::ranges::find(entries, path, [](const Entry& entry) { return entry.node.path; });
    if (found == entries.end()) throw std::invalid_argument("nothing requests " + std::string(path) + " again");
    return *found;
}

void NodeRefresher::MarkDirty(std::string_view path) {
    Entry& entry = Find(path);
    entry.isDirty = true;
    entry.expiry = 0;
}

void NodeRefresher::ClearDirty(std::string_view path) {
    Entry& entry = Find(path);
    entry.isDirty = false;
    // With lifeSeconds 60 and a call at 100, the data expires after 160. Update calls this as it
    // sends, so the time counts from the request, not from its reply.
    if (entry.node.lifeSeconds > 0) entry.expiry = Time::realtimeSinceStartup() + entry.node.lifeSeconds;
}

void NodeRefresher::MarkAllDirty() {
    for (const Entry& entry : entries) MarkDirty(entry.node.path);
}

void NodeRefresher::ClearAllDirty() {
    for (Entry& entry : entries) {
        entry.isDirty = false;
        entry.expiry = 0;
    }
}

void NodeRefresher::Update() {
    for (const Entry& entry : entries) {
        const std::string& path = entry.node.path;
        if (entry.expiry > 0 && Time::realtimeSinceStartup() > entry.expiry) MarkDirty(path);
        if (!entry.isDirty || !GameDataLumoxManager::Instance().HasListener(path)) continue;
        // Cleared first, so that a mark set while request() runs isn't lost.
        ClearDirty(path);
        entry.node.request();
    }
}

}  // namespace game
