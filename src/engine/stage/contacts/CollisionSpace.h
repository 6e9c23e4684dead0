#pragma once

#include "engine/stage/contacts/Collider.h"

#include <btBulletCollisionCommon.h>
#include <functional>
#include <map>
#include <memory>
#include <vector>

namespace engine {

class Body;

/// The enabled colliders as objects of Bullet, the collision library. Call Update before each query.
class CollisionSpace {
public:
    /// A collider and its object in Bullet.
    struct Entry {
        Ref<Collider> collider;
        unsigned number = 0;
        /// The one above that moves it, if any.
        Ref<Body> body;

        Collider::Shape shape;
        Vec3 size{0};
        unsigned place = 0;
        bool isPlaced = false;
        bool isInWorld = false;
        std::unique_ptr<btTriangleMesh> triangles;
        std::unique_ptr<btCollisionShape> form;
        btCollisionObject object;
    };
    using Filter = std::function<bool(const Entry&)>;

    CollisionSpace();

    static CollisionSpace& Get();

    void Add(Collider& collider);
    void Remove(Collider& collider);
    /// To be called when a body was switched on (1) or off (-1).
    void CountBody(int change);
    bool HasBodies() const { return bodyCount > 0; }

    /// Colliders on other layers may stay where they were.
    btCollisionWorld& Update(uint32_t layers = ~0u);
    std::map<unsigned, Entry>& GetEntries() { return entries; }

    static const Entry& EntryOf(const btCollisionObject* object);
    static const Entry& EntryOf(const btBroadphaseProxy* proxy);

    /// The colliders that an object touches now, in the order of their numbers.
    std::vector<const Entry*> FindTouching(btCollisionObject& object, const Filter& filter);

private:
    void Place(Entry& entry);
    static void MakeForm(Entry& entry);

    // By numbers that grow with every enabling: they tell equals apart in the same way every time.
    std::map<unsigned, Entry> entries;
    /// The entries with their objects, in the same order: every cast walks through all of them.
    std::vector<std::pair<const SceneObject*, Entry*>> flatEntries;
    btDefaultCollisionConfiguration configuration;
    btCollisionDispatcher dispatcher;
    btDbvtBroadphase broadphase;
    btCollisionWorld world;
    unsigned enabledSoFar = 0;
    int bodyCount = 0;
};

inline btVector3 ToBullet(const Vec3& vector) {
    return {vector.x, vector.y, vector.z};
}
inline btQuaternion ToBullet(const Quat& turn) {
    return {turn.x, turn.y, turn.z, turn.w};
}
inline Vec3 FromBullet(const btVector3& vector) {
    return {vector.x(), vector.y(), vector.z()};
}

}  // namespace engine
