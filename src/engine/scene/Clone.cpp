/*
 * Duplicates a scene object with its components and everything below it. copyTree builds a twin
 * outside the scene and notes each original with its copy in a CopyMap, which CopyFields then
 * hands to the copier of each field. Only the finished tree is attached to the parent, and the
 * World refreshes it last.
 */
#include "engine/base/CopyMap.h"
#include "engine/scene/World.h"

namespace engine {

namespace {

void CopyFields(const Object& original, Object& copy, const CopyMap& copies) {
    // Goes from the object's own class up through its bases, so inherited fields are copied too.
    for (const Class* type = &original.GetClass(); type; type = type->base) {
        for (const Field& field : type->fields) {
            field.type->copy(field.address(&copy), field.address(const_cast<Object*>(&original)), copies);
        }
    }
}

}  // namespace

/// Copies the objects first and the fields afterwards, when every object has its copy.
SceneObject& Clone(const SceneObject& original, SceneObject* parent) {
    CopyMap copies;
    std::vector<std::pair<const Component*, Component*>> pairs;

    auto copyTree = [&](auto& self, const SceneObject& from, SceneObject& to) -> void {
        copies.Add(&from, &to);
        to.tag = from.tag;
        to.layer = from.layer;
        to.active = from.active;
        to.SetLocalPosition(from.GetLocalPosition());
        to.SetLocalRotation(from.GetLocalRotation());
        to.SetLocalScale(from.GetLocalScale());
        for (const Component* component : from.GetAll<Component>()) {
            // The copy is no part of the scene yet, so no hooks run.
            Component& copy = to.Add(component->GetClass());
            copy.enabled = component->enabled;
            copies.Add(component, &copy);
            pairs.emplace_back(component, &copy);
        }
        for (const SceneObject* child : from.children) {
            auto* copy = new SceneObject(child->name);
            copy->Attach(&to);
            self(self, *child, *copy);
        }
    };

    // Held by a smart pointer until it is complete: if Add or a field's copier throws, the
    // half-built tree is freed.
    std::unique_ptr<SceneObject> unplaced(new SceneObject(original.name + "(Clone)"));
    copyTree(copyTree, original, *unplaced);
    for (auto& [from, to] : pairs) CopyFields(*from, *to, copies);

    SceneObject& copy = *unplaced.release();
    copy.Attach(parent);
    World::Get().Refresh(copy);
    return copy;
}

}  // namespace engine
