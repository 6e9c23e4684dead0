#include "engine/base/Log.h"
#include "engine/scene/World.h"

namespace engine {

namespace {

void CopyFields(const Component& original, Component& copy, const CopyMap& copies) {
    for (const Class* type = &original.GetClass(); type; type = type->base) {
        for (const Field& field : type->fields) {
            field.type->copy(field.address(&copy), field.address(const_cast<Component*>(&original)), copies);
        }
    }
}

}  // namespace

/// Copies the objects first and the fields afterwards, when every object has its copy.
SceneObject& Clone(const SceneObject& original, SceneObject* parent) {
    CopyMap copies;
    std::vector<std::pair<const Component*, Component*>> pairs;

    auto copyTree = [&](auto& self, const SceneObject& from) -> SceneObject* {
        auto* to = new SceneObject(from.name);
        copies.Add(&from, to);
        to->tag = from.tag;
        to->layer = from.layer;
        to->active = from.active;
        to->SetLocalPosition(from.GetLocalPosition());
        to->SetLocalRotation(from.GetLocalRotation());
        to->SetLocalScale(from.GetLocalScale());
        for (const Component* component : from.GetAll<Component>()) {
            // An inactive object runs no hooks yet, and `to` is no part of the scene.
            Component& copy = to->Add(component->GetClass());
            copy.enabled = component->enabled;
            copies.Add(component, &copy);
            pairs.emplace_back(component, &copy);
        }
        for (const SceneObject* child : from.children) {
            SceneObject* childCopy = self(self, *child);
            childCopy->parent = to;
            to->children.push_back(childCopy);
        }
        return to;
    };

    SceneObject* copy = copyTree(copyTree, original);
    for (auto& [from, to] : pairs) CopyFields(*from, *to, copies);
    copy->name += "(Clone)";
    copy->Attach(parent);
    World::Get().Refresh(*copy);
    return *copy;
}

}  // namespace engine
