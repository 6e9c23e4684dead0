/*
 * Finds the colliders that a ray, a moving ball or capsule, or a resting ball meets. FindAll
 * brings the collision space up to date, limits the way and lets Bullet search; the callbacks pass
 * what they find to Hits, which filters by collider or layer and keeps one hit for each collider.
 * The hits then leave sorted by distance. FindColliders asks the space directly for what touches a
 * ball.
 */
#include "engine/stage/contacts/Cast.h"

#include "engine/stage/contacts/CollisionSpace.h"

#include <algorithm>
#include <map>

namespace engine {

namespace {

using Entry = CollisionSpace::Entry;

/// Keeps the first hit of each collider. A mesh reports one for each of its triangles.
struct Hits {
    const Cast& cast;
    std::map<unsigned, CastHit> byNumber;

    bool IsMeant(const Entry& entry) const {
        if (cast.only) return entry.collider == cast.only;
        return cast.layers >> entry.collider->GetSceneObject().GetLayer() & 1;
    }

    void Add(const Entry& entry, const Vec3& point, const Vec3& normal, float distance) {
        CastHit& hit = byNumber[entry.number];
        if (!hit.collider || distance < hit.distance) hit = {entry.collider, point, normal, distance};
    }
};

/// Where a point comes in, and the surface that it meets there.
struct Entrance {
    float way = 0;
    Vec3 normal{0};
};

/// Into a box around the origin.
std::optional<Entrance> EnterBox(const Vec3& half, const Ray& ray) {
    Entrance in;
    float out = std::numeric_limits<float>::infinity();
    for (int axis = 0; axis < 3; ++axis) {
        const float side = ray.direction[axis] > 0 ? 1 : -1;
        const float speed = std::abs(ray.direction[axis]);
        // A speed of 0 gives infinities: they set no limit if the origin is between the faces, and
        // rule out a hit if it is beside them.
        const float reached = (-half[axis] - ray.origin[axis] * side) / speed;
        if (reached > in.way) {
            in = {reached};
            in.normal[axis] = -side;
        }
        out = std::min(out, (half[axis] - ray.origin[axis] * side) / speed);
    }
    // The way stays 0 when the ray starts inside or has the box behind it; neither is an entrance.
    return in.way > 0 && in.way <= out ? std::optional(in) : std::nullopt;
}

/// Into a ball around the origin.
std::optional<Entrance> EnterBall(float radius, const Ray& ray) {
    // Half of the chord lies before the point nearest to the centre: from 5 away towards a ball of
    // radius 1, 5 - 1 = 4. The direction must have a length of 1.
    const float nearest = -glm::dot(ray.origin, ray.direction);
    const Vec3 side = ray.GetPoint(nearest);
    const float way = nearest - std::sqrt(radius * radius - glm::dot(side, side));
    // NaN if the ray misses the ball, which makes the comparison false.
    return way > 0 ? std::optional(Entrance{way, ray.GetPoint(way) / radius}) : std::nullopt;
}

/// What Bullet's callbacks for points and shapes have in common.
template <class Callback>
struct Collector : Callback {
    Hits& hits;
    float distance;

    Collector(Hits& hits, float distance) : hits(hits), distance(distance) {}

    bool needsCollision(btBroadphaseProxy* proxy) const override {
        return hits.IsMeant(CollisionSpace::EntryOf(proxy));
    }
};

struct RayHits : Collector<btCollisionWorld::RayResultCallback> {
    using Collector::Collector;

    btScalar addSingleResult(btCollisionWorld::LocalRayResult& result, bool) override {
        const Entry& entry = CollisionSpace::EntryOf(result.m_collisionObject);
        const auto in = FindEntrance(entry, {distance * result.m_hitFraction, FromBullet(result.m_hitNormalLocal)});
        if (in && in->way <= distance) hits.Add(entry, hits.cast.ray.GetPoint(in->way), in->normal, in->way);
        // Keeps the whole length of the ray open, so that Bullet goes on to report colliders
        // further away.
        return 1;
    }

    /// Bullet's answer is only near the truth and, for one in some hundred hits, beside the shape.
    std::optional<Entrance> FindEntrance(const Entry& entry, const Entrance& guess) const {
        const btTransform& place = entry.object.getWorldTransform();
        // A vector times the basis is turned back by it, so the ray is in the shape's own space.
        // Turning and moving keep lengths, so the way found there holds in the world too.
        const Ray local{FromBullet(place.invXform(ToBullet(hits.cast.ray.origin))),
                        FromBullet(ToBullet(hits.cast.ray.direction) * place.getBasis())};
        std::optional<Entrance> in;
        switch (entry.shape.kind) {
            case Collider::Shape::Kind::Box: in = EnterBox(entry.size * 0.5f, local); break;
            case Collider::Shape::Kind::Ball: in = EnterBall(entry.size.x, local); break;
            default: return guess;
        }
        if (in) in->normal = FromBullet(place.getBasis() * ToBullet(in->normal));
        return in;
    }
};

struct SweepHits : Collector<btCollisionWorld::ConvexResultCallback> {
    using Collector::Collector;

    btScalar addSingleResult(btCollisionWorld::LocalConvexResult& result, bool) override {
        const Entry& entry = CollisionSpace::EntryOf(result.m_hitCollisionObject);
        hits.Add(entry, FromBullet(result.m_hitPointLocal), FromBullet(result.m_hitNormalLocal),
                 distance * result.m_hitFraction);
        return 1;
    }
};

/// Bullet measures a way as parts of its length, so an endless one ends behind the last collider.
float LimitDistance(const Cast& cast, btCollisionWorld& world) {
    btVector3 low, high;
    world.getBroadphase()->getBroadphaseAabb(low, high);
    const Bounds all = Bounds::FromMinMax(FromBullet(low), FromBullet(high));
    // From 10 away from the centre of a space whose extents are 5 long, at most 16.
    return std::min(cast.distance, glm::distance(cast.ray.origin, all.centre) + glm::length(all.extents) + 1);
}

void Sweep(Hits& hits, btCollisionWorld& world, float distance) {
    const Cast& cast = hits.cast;
    const btCapsuleShape shape(cast.radius, glm::length(cast.length));
    // Bullet's capsules stand along y. Without a length it is a ball, which has no direction to
    // turn to.
    const Quat turn = FromToRotation(worldUp, cast.length == Vec3(0) ? worldUp : cast.length);
    const Vec3 start = cast.ray.origin + cast.length * 0.5f;

    btCollisionObject object;
    object.setCollisionShape(const_cast<btCapsuleShape*>(&shape));
    object.setWorldTransform(btTransform(ToBullet(turn), ToBullet(start)));
    const auto isMeant = [&](const Entry& entry) { return hits.IsMeant(entry); };
    // What touches the shape at the start comes first with a distance of 0; Add takes nearer hits
    // only, so the sweep can't replace it.
    for (const Entry* entry : CollisionSpace::Get().FindTouching(object, isMeant)) {
        hits.Add(*entry, cast.ray.origin, -cast.ray.direction, 0);
    }
    SweepHits sweep(hits, distance);
    const btTransform end(ToBullet(turn), ToBullet(start + cast.ray.direction * distance));
    world.convexSweepTest(&shape, object.getWorldTransform(), end, sweep);
}

}  // namespace

Cast Cast::Between(const Vec3& start, const Vec3& end, uint32_t layers) {
    return {.ray = {start, Normalize(end - start)}, .distance = glm::distance(start, end), .layers = layers};
}

std::optional<CastHit> Cast::FindFirst() const {
    const std::vector<CastHit> hits = FindAll();
    return hits.empty() ? std::nullopt : std::optional(hits.front());
}

std::vector<CastHit> Cast::FindAll() const {
    std::vector<CastHit> hits;
    FindAll(hits);
    return hits;
}

void Cast::FindAll(std::vector<CastHit>& hits) const {
    // The one collider may be on a layer outside of `layers`, so all are asked for.
    btCollisionWorld& world = CollisionSpace::Get().Update(only ? kAllLayers : layers);
    const float way = LimitDistance(*this, world);
    Hits found{*this, {}};
    if (radius > 0) {
        Sweep(found, world, way);
    } else {
        RayHits callback(found, way);
        world.rayTest(ToBullet(ray.origin), ToBullet(ray.GetPoint(way)), callback);
    }
    hits.clear();
    for (auto& [number, hit] : found.byNumber) hits.push_back(hit);
    // They come in the order of their numbers, and a stable sort keeps it among equal distances.
    std::ranges::stable_sort(hits, {}, &CastHit::distance);
}

// The ball rests, so colliders come without a point or a distance, in the order in which the space
// finds them.
std::vector<Collider*> FindColliders(const Vec3& centre, float radius, uint32_t layers) {
    CollisionSpace::Get().Update();
    btSphereShape ball(radius);
    btCollisionObject object;
    object.setCollisionShape(&ball);
    object.setWorldTransform(btTransform(btQuaternion::getIdentity(), ToBullet(centre)));
    const auto isMeant = [&](const Entry& entry) { return layers >> entry.collider->GetSceneObject().GetLayer() & 1; };
    std::vector<Collider*> found;
    for (const Entry* entry : CollisionSpace::Get().FindTouching(object, isMeant)) {
        found.push_back(entry->collider.Get());
    }
    return found;
}

}  // namespace engine
