#pragma once

#include "engine/base/Delegate.h"
#include "engine/navigation/RecastGraph.h"
#include "engine/scene/Component.h"

namespace engine {

/// Searches paths for its object, one at a time, and delivers each in its next frame step.
class PathRequester : public Component {
    DESCRIBE(PathRequester, Component)
public:
    /// How far paths swing out at corners.
    float obstaclePadding = 0.5f;
    /// Gets every path; one without waypoints when there is no mesh.
    Delegate<void(const NavPath&)> onPathComplete;

    /// Replaces a request that is still pending.
    void StartPath(const Vec3& from, const Vec3& to) { pending = {from, to}; }
    /// Searches and delivers the pending path now.
    void Finish();

    void OnFrame() override { Finish(); }

private:
    std::optional<std::pair<Vec3, Vec3>> pending;
};

}  // namespace engine
