/*
 * Keeps the tree of scene objects and the components on them. Attach and Detach maintain the
 * sibling lists, with the World holding the one of the roots; SetParent builds on both and then
 * lets the World refresh the object. A parent owns its children and deletes them with itself.
 * Searches go depth-first, and messages reach components by method name.
 */
#include "engine/scene/SceneObject.h"

#include "engine/base/system/Log.h"
#include "engine/base/system/Thread.h"
#include "engine/scene/World.h"

#include <algorithm>

namespace engine {

const Class& SceneObject::StaticClass() {
    static const Class description{.name = "SceneObject", .base = &Object::StaticClass()};
    return description;
}
[[maybe_unused]] static const bool isRegistered = Class::Register("SceneObject", SceneObject::StaticClass);

SceneObject& SceneObject::Create(std::string name, SceneObject* parent) {
    auto* object = new SceneObject(std::move(name));
    if (parent) object->layer = parent->layer;
    object->Attach(parent);
    return *object;
}

SceneObject& SceneObject::CreateTemplate(std::string name) {
    return *new SceneObject(std::move(name));
}

SceneObject::SceneObject(std::string name) : name(std::move(name)) {
    Thread::RequireMain();
}

SceneObject::~SceneObject() {
    // The destructor doesn't take an object out of its parent's list, so the list holds still
    // during this loop. Deleting a child alone needs a Detach first.
    for (SceneObject* child : children) delete child;
}

bool SceneObject::IsActiveInTree() const {
    for (const SceneObject* object = this; object; object = object->parent) {
        if (!object->active) return false;
    }
    return true;
}

bool SceneObject::IsDoomed() const {
    return isDoomed || isEnding || (parent && parent->IsDoomed());
}

void SceneObject::SetActive(bool value) {
    if (active == value) return;
    active = value;
    World::Get().Refresh(*this);
}

void SceneObject::SetParent(SceneObject* value, bool keepWorldPlace) {
    if (value == parent || isDoomed || isEnding) return;
    if (value && (value == this || value->IsBelow(*this))) {
        LogError(GetLogName() + " can't be moved below itself");
        return;
    }
    if (value && inScene && !value->inScene) {
        LogError(GetLogName() + " can't be moved out of the scene, below " + value->GetLogName());
        return;
    }
    // Read before Detach, while the old parent still determines the place in the world.
    const Vec3 position = GetPosition();
    const Quat rotation = GetRotation();
    const Vec3 size = GetScale();
    Detach();
    Attach(value);
    Moved();
    if (keepWorldPlace) {
        SetPosition(position);
        SetRotation(rotation);
        const Vec3 above = value ? value->GetScale() : Vec3(1);
        // A size of 2 below a parent of scale 4 becomes 0.5. On an axis where the parent's scale
        // is 0 the divisor is 1, which avoids a division by zero.
        SetLocalScale(size / glm::mix(above, Vec3(1), glm::equal(above, Vec3(0))));
    }
    World::Get().Refresh(*this);
}

ObjectList& SceneObject::Siblings() const {
    return parent ? parent->children : World::Get().roots;
}

// Expects an object that stands in no list, as it doesn't leave an old one. Without a parent the
// object becomes a root and enters the scene.
void SceneObject::Attach(SceneObject* newParent) {
    parent = newParent;
    SetInScene(!parent || parent->inScene);
    Siblings().Add(this);
}

void SceneObject::Detach() {
    // An object without a parent and outside the scene, such as a template, is in no list.
    if (parent || inScene) Siblings().Remove(this);
}

void SceneObject::SetInScene(bool value) {
    // Objects below share the flag of the one above them, so an equal value needs no walk further
    // down.
    if (inScene == value) return;
    inScene = value;
    for (SceneObject* child : children) child->SetInScene(value);
}

int SceneObject::GetSiblingIndex() const {
    const ObjectList& siblings = Siblings();
    return static_cast<int>(std::ranges::find(siblings, this) - siblings.begin());
}

void SceneObject::SetSiblingIndex(int index) {
    ObjectList& siblings = Siblings();
    // The size is taken after the removal: of three siblings two are left, so the index is held
    // between 0 and 2, and 2 puts the object last.
    if (siblings.Remove(this)) siblings.Insert(std::clamp<int>(index, 0, static_cast<int>(siblings.size())), this);
}

// Takes one name off the path per level: "a/b/c" looks for a child "a" and then for "b/c" below
// it. If that fails, the next child of the same name is tried.
SceneObject* SceneObject::FindPath(std::string_view path) const {
    const std::string_view first = path.substr(0, path.find('/'));
    for (SceneObject* child : children) {
        if (child->name != first) continue;
        if (first.size() == path.size()) return child;
        if (SceneObject* found = child->FindPath(path.substr(first.size() + 1))) return found;
    }
    // The nameless rows and columns of layouts, such as "(row)", are no steps of a path.
    for (SceneObject* child : children) {
        if (SceneObject* found = child->name.starts_with('(') ? child->FindPath(path) : nullptr) return found;
    }
    return nullptr;
}

SceneObject* SceneObject::FindName(std::string_view wanted) {
    if (name == wanted) return this;
    for (SceneObject* child : children) {
        if (SceneObject* found = child->FindName(wanted)) return found;
    }
    return nullptr;
}

namespace {

SceneObject* FindActive(std::span<SceneObject* const> objects, std::string_view name) {
    for (SceneObject* object : objects) {
        // Leaves out the whole branch below an inactive object too.
        if (!object->IsActive()) continue;
        if (object->GetName() == name) return object;
        if (SceneObject* found = FindActive(object->GetChildren(), name)) return found;
    }
    return nullptr;
}

}  // namespace

SceneObject* SceneObject::FindInScene(std::string_view nameOrPath) {
    const auto roots = World::Get().GetRoots();
    if (nameOrPath.find('/') == std::string_view::npos) return FindActive(roots, nameOrPath);
    // "/Menu" is looked for among the roots alone, while "Menu" is looked for at any depth.
    if (nameOrPath.starts_with('/')) nameOrPath.remove_prefix(1);
    const std::string_view first = nameOrPath.substr(0, nameOrPath.find('/'));
    for (SceneObject* root : roots) {
        if (root->name != first) continue;
        SceneObject* found =
            first.size() == nameOrPath.size() ? root : root->FindPath(nameOrPath.substr(first.size() + 1));
        if (found && found->IsActiveInTree()) return found;
    }
    return nullptr;
}

Component& SceneObject::Add(const Class& type) {
    std::unique_ptr<Object> made(type.create ? type.create() : nullptr);
    auto* component = dynamic_cast<Component*>(made.get());
    if (!component) throw std::logic_error(std::string(type.name) + " can't be added to an object");
    component->sceneObject = this;
    made.release();
    components.emplace_back(component);
    // The owner and the list are set before this, because hooks that run from here on may use
    // them.
    World::Get().Create(*component);
    World::Get().Switch(*component);
    return *component;
}

static bool SendTo(const std::vector<Component*>& components, std::string_view name, const Value& argument) {
    bool received = false;
    // Looping over a copy lets a called method add or destroy components; those gone by their turn
    // are skipped. A method that fails still counts as received.
    for (const Ref<Component>& component : std::vector<Ref<Component>>(components.begin(), components.end())) {
        const Method* method = component ? component->GetClass().FindMethod(name) : nullptr;
        if (!method) continue;
        received = true;
        Guarded(component->GetLogName(), [&] { method->call(component.Get(), {&argument, 1}); });
    }
    return received;
}

bool SceneObject::Send(std::string_view method, const Value& argument) {
    return SendTo(GetAll<Component>(), method, argument);
}

bool SceneObject::Broadcast(std::string_view method, const Value& argument) {
    return SendTo(GetAllBelow<Component>(), method, argument);
}

void SceneObject::KeepAcrossLevels() {
    SceneObject* root = this;
    while (root->parent) root = root->parent;
    // Only the root carries the mark: called on c in a/b/c, this marks a.
    root->keptAcrossLevels = true;
}

std::vector<Object*> SceneObject::Together() {
    std::vector<Object*> all{this};
    for (Component* component : GetAll<Component>()) all.push_back(component);
    return all;
}

}  // namespace engine
