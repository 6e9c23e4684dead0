/*
 * Ages the points each late frame, drops those older than the lifetime and adds the object's place
 * if it has moved. Disabling forgets them, so no ribbon spans the gap.
 */
#include "engine/stage/looks/Trail.h"

#include "engine/base/Describe.h"
#include "engine/frame/Clock.h"

namespace engine {

DESCRIBE_MEMBERS(Trail, lifetime, width, colour)

void Trail::OnLateFrame() {
    for (Point& point : points) point.age += GetClock().delta;
    std::erase_if(points, [&](const Point& point) { return point.age > lifetime; });
    const Vec3 place = GetSceneObject().GetPosition();
    if (points.empty() || points.back().place != place) points.push_back({place});
}

void Trail::OnDisabled() {
    Super::OnDisabled();
    points.clear();
}

}  // namespace engine
