/*
 * Mirrors the enabled colliders as Bullet objects and brings them up to date only when a query
 * asks for it. Adding and removing keep the books; Update then places each collider on the wanted
 * layers whose place or shape has changed, and builds a new form only if shape or size differ. A
 * search for touching colliders works on the world as the last Update left it. Bullet's user
 * pointers and the flat list both hold addresses of entries, which stay valid because a map
 * doesn't move its elements.
 */
#include "engine/stage/contacts/CollisionSpace.h"

#include "engine/base/Global.h"
#include "engine/stage/contacts/Body.h"
#include "engine/stage/looks/Mesh.h"

#include <algorithm>

namespace engine {

CollisionSpace& CollisionSpace::Get() {
    static Global<CollisionSpace> space;
    return *space;
}

// The dispatcher and the world keep pointers to the members given here, so the class must declare
// those before them.
CollisionSpace::CollisionSpace() : dispatcher(&configuration), world(&dispatcher, &broadphase, &configuration) {
    // We ask for the neighbours of single colliders and never for all pairs.
    broadphase.m_deferedcollide = true;
}

void CollisionSpace::Add(Collider& collider) {
    // Counting starts at 1, so 0 marks a collider that was never enabled. The entry enters
    // Bullet's world only when it is first placed.
    collider.number = ++enabledSoFar;
    Entry& entry = entries[collider.number];
    entry.collider = &collider;
    entry.number = collider.number;
    entry.object.setUserPointer(&entry);
    flatEntries.emplace_back(&collider.GetSceneObject(), &entry);
}

void CollisionSpace::Remove(Collider& collider) {
    const auto found = entries.find(collider.number);
    if (found == entries.end()) return;
    // Bullet holds a bare pointer to the object, so it has to let go before the entry is erased.
    if (found->second.isInWorld) world.removeCollisionObject(&found->second.object);
    std::erase(flatEntries, std::pair<const SceneObject*, Entry*>(&collider.GetSceneObject(), &found->second));
    entries.erase(found);
}

void CollisionSpace::CountBody(int change) {
    bodyCount += change;
    // Colliders look for the body above them again when they are placed anew.
    for (auto& [number, entry] : entries) entry.isPlaced = false;
}

btCollisionWorld& CollisionSpace::Update(uint32_t layers) {
    for (const auto& [object, entry] : flatEntries) {
        // The shift binds tighter than the &: layer 8 with the mask 256 gives 1.
        if (layers >> object->GetLayer() & 1) Place(*entry);
    }
    return world;
}

void CollisionSpace::Place(Entry& entry) {
    const SceneObject& object = entry.collider->GetSceneObject();
    const Collider::Shape shape = entry.collider->GetShape();
    // Most calls should end here. A mesh is compared by reference, so edited vertices don't count
    // as a change.
    if (entry.isPlaced && entry.place == object.GetPlaceVersion() && entry.shape == shape) return;
    const Vec3 centre = object.ToWorld(shape.centre);
    entry.place = object.GetPlaceVersion();
    entry.isPlaced = true;

    // Bullet works out an object's bounding box as it is added, so even a mere move takes it out
    // and adds it again.
    if (entry.isInWorld) world.removeCollisionObject(&entry.object);
    entry.isInWorld = !object.GetInParents<ScreenTree>();
    if (!entry.isInWorld) return;
    Body* body = object.GetInParents<Body>();
    // If the body found is switched off, the collider counts as standing still.
    entry.body = body && body->IsEnabled() ? body : nullptr;
    const Vec3 size = entry.collider->GetWorldSize();
    // A move or a turn keeps the form, which matters for meshes, whose search tree is costly to
    // build.
    if (!entry.form || entry.shape != shape || entry.size != size) {
        entry.shape = shape;
        entry.size = size;
        MakeForm(entry);
    }
    // Bullet's forms are centred on their own origin, so the shape's centre goes into the
    // transform. The scale isn't in it, as the form already contains it.
    entry.object.setWorldTransform(btTransform(ToBullet(object.GetRotation()), ToBullet(centre)));
    // No group and no mask: they would only serve Bullet's own search for pairs.
    world.addCollisionObject(&entry.object, 0, 0);
}

// Expects the object to be out of the world, since the old form is freed before the object gets
// the new one.
void CollisionSpace::MakeForm(Entry& entry) {
    const Vec3& size = entry.size;
    switch (entry.shape.kind) {
        case Collider::Shape::Kind::Box: entry.form = std::make_unique<btBoxShape>(ToBullet(size * 0.5f)); break;
        case Collider::Shape::Kind::Ball: entry.form = std::make_unique<btSphereShape>(size.x); break;
        case Collider::Shape::Kind::Capsule:
            // Bullet wants the radius and the distance between the ends' centres, just what
            // GetWorldSize gives for a capsule.
            if (entry.shape.axis == Axis::X) entry.form = std::make_unique<btCapsuleShapeX>(size.x, size.y);
            else if (entry.shape.axis == Axis::Z) entry.form = std::make_unique<btCapsuleShapeZ>(size.x, size.y);
            else entry.form = std::make_unique<btCapsuleShape>(size.x, size.y);
            break;
        case Collider::Shape::Kind::Mesh: {
            const Mesh* mesh = entry.shape.mesh.Get();
            const std::vector<int> corners = mesh ? mesh->GetTriangles() : std::vector<int>();
            const auto corner = [&](size_t i) { return ToBullet(mesh->vertices.at(corners[i]) * size); };
            auto triangles = std::make_unique<btTriangleMesh>();
            // One or two corners left over at the end make no triangle and are dropped.
            for (size_t i = 0; i + 2 < corners.size(); i += 3) {
                triangles->addTriangle(corner(i), corner(i + 1), corner(i + 2));
            }
            if (corners.empty()) entry.form = std::make_unique<btEmptyShape>();
            else entry.form = std::make_unique<btBvhTriangleMeshShape>(triangles.get(), true);
            // The form only points to the triangles, so the entry keeps them. They are replaced
            // after the old form is gone, and their member stands before the form's so that they
            // also outlive it at the end.
            entry.triangles = std::move(triangles);
            break;
        }
    }
    entry.object.setCollisionShape(entry.form.get());
}

const CollisionSpace::Entry& CollisionSpace::EntryOf(const btCollisionObject* object) {
    return *static_cast<const Entry*>(object->getUserPointer());
}

const CollisionSpace::Entry& CollisionSpace::EntryOf(const btBroadphaseProxy* proxy) {
    return EntryOf(static_cast<const btCollisionObject*>(proxy->m_clientObject));
}

namespace {

struct TouchCollector : btCollisionWorld::ContactResultCallback {
    const btCollisionObject& object;
    const CollisionSpace::Filter& filter;
    std::vector<const CollisionSpace::Entry*> found;

    TouchCollector(const btCollisionObject& object, const CollisionSpace::Filter& filter)
        : object(object), filter(filter) {}

    // Replaces Bullet's test of groups and masks, which would refuse every object here, as they
    // are added with 0 for both. It runs before the exact test, so refused pairs cost little.
    bool needsCollision(btBroadphaseProxy* proxy) const override { return filter(CollisionSpace::EntryOf(proxy)); }

    btScalar addSingleResult(btManifoldPoint& point, const btCollisionObjectWrapper* first, int, int,
                             const btCollisionObjectWrapper* second, int, int) override {
        // Bullet may pass the two in either order.
        const bool isFirst = first->getCollisionObject() == &object;
        const auto* other = &CollisionSpace::EntryOf((isFirst ? second : first)->getCollisionObject());
        // Bullet can also report points that are close but apart, with a distance above 0, and
        // several points for one pair.
        if (point.getDistance() <= 0 && std::ranges::find(found, other) == found.end()) found.push_back(other);
        return 0;
    }
};

}  // namespace

std::vector<const CollisionSpace::Entry*> CollisionSpace::FindTouching(btCollisionObject& object,
                                                                       const Filter& filter) {
    TouchCollector collector(object, filter);
    world.contactTest(&object, collector);
    // Bullet's own order depends on its tree, so the numbers make the result repeatable.
    std::ranges::sort(collector.found, {}, &Entry::number);
    return std::move(collector.found);
}

}  // namespace engine
