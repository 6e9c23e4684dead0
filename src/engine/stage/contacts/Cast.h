#pragma once

#include "engine/base/maths/Ray.h"
#include "engine/scene/Layers.h"
#include "engine/stage/contacts/Collider.h"

#include <limits>
#include <optional>
#include <vector>

namespace engine {

/// A collider that a cast has hit.
struct CastHit {
    Ref<Collider> collider;
    Vec3 point{0};
    /// Away from the surface.
    Vec3 normal{0};
    float distance = 0;
};

/// A ray, sphere or capsule cast, which finds the enabled colliders in its way, also triggers.
///
///     auto ground = Cast{.ray = camera.GetScreenRay(tap), .distance = 200, .layers =
///     GetLayerMask({"Ground"})}.FindFirst();
///
/// A point passes out of a collider that it starts in, while a ball or a capsule meets it at the distance 0.
struct Cast {
    Ray ray;
    float distance = std::numeric_limits<float>::infinity();
    uint32_t layers = kAllLayers;
    /// The ball's radius; 0 for a ray.
    float radius = 0;
    /// From the centre of the ball to that of the capsule's other end.
    Vec3 length{0};
    /// Looks at this collider alone.
    Ref<Collider> only = nullptr;

    static Cast Between(const Vec3& start, const Vec3& end, uint32_t layers = kAllLayers);

    std::optional<CastHit> FindFirst() const;
    /// Each collider once, the nearest first; of equals, the one that was enabled first.
    std::vector<CastHit> FindAll() const;
    /// The same, but reuses a list.
    void FindAll(std::vector<CastHit>& hits) const;
};

/// The enabled colliders that a ball touches, in the order in which they were enabled.
std::vector<Collider*> FindColliders(const Vec3& centre, float radius, uint32_t layers = kAllLayers);

}  // namespace engine
