#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Transform.h"

#include <concepts>
#include <memory>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

namespace engine {

/// Whether a search also looks at inactive objects.
enum class Search { Active, All };

/// A named node of the scene tree, with a transform, child objects, and components that give it its behaviour.
class SceneObject final : public Object, public Transform {
public:
    static const Class& StaticClass();
    const Class& GetClass() const override { return StaticClass(); }

    /// A new active object in the scene, at its parent's place and on its layer.
    static SceneObject& Create(std::string name, SceneObject* parent = nullptr);
    /// The root of a template: it and what is added below it stay outside the scene and get no hooks, until cloned.
    static SceneObject& CreateTemplate(std::string name);

    ~SceneObject() override;

    const std::string& GetName() const override { return name; }
    void SetName(std::string value) { name = std::move(value); }
    int GetLayer() const { return layer; }
    void SetLayer(int value) { layer = value; }
    const std::string& GetTag() const { return tag; }
    void SetTag(std::string value) { tag = std::move(value); }

    /// The object's own switch; it shows only when all above it are on, too.
    bool IsActive() const { return active; }
    bool IsActiveInTree() const;
    void SetActive(bool value);

    /// Moves the object below another one, or to the top, as its last child. It keeps its place in the world, or else
    /// its place relative to the parent.
    void SetParent(SceneObject* value, bool keepWorldPlace = true);
    int GetSiblingIndex() const;
    void SetSiblingIndex(int index);

    /// The object below this one at a path like "List/Row/Icon", inactive ones included; null when there is none.
    SceneObject* FindPath(std::string_view path) const;
    /// The first object of this name, itself first, then below it.
    SceneObject* FindName(std::string_view name);
    /// An active object anywhere in the scene by name or, with a "/", by its path.
    static SceneObject* FindInScene(std::string_view nameOrPath);

    template <std::derived_from<Component> T>
    T& Add() {
        static_assert(std::same_as<typename T::Self, T>, "the class needs a line DESCRIBE(Class, Base) of its own");
        return static_cast<T&>(Add(T::StaticClass()));
    }
    Component& Add(const Class& type);
    const std::vector<std::unique_ptr<Component>>& GetComponents() const { return components; }

    /// The first component that has type T or implements it; null if there is none.
    template <class T>
    T* Get() const {
        for (auto& component : components) {
            if (component->isDoomed) continue;
            if (T* found = As<T>(*component)) return found;
        }
        return nullptr;
    }
    template <std::derived_from<Component> T>
    T& GetOrAdd() {
        T* present = Get<T>();
        return present ? *present : Add<T>();
    }
    template <class T>
    std::vector<T*> GetAll() const {
        std::vector<T*> found;
        AppendAll(found);
        return found;
    }
    /// On this object or the nearest one above.
    template <class T>
    T* GetInParents() const {
        for (const SceneObject* object = this; object; object = object->GetParent()) {
            if (T* found = object->Get<T>()) return found;
        }
        return nullptr;
    }
    /// On this object or below it, in the order of the tree.
    template <class T>
    T* GetBelow(Search search = Search::Active) const {
        if (search == Search::Active && !IsActiveInTree()) return nullptr;
        if (T* found = Get<T>()) return found;
        for (const SceneObject* child : children) {
            if (search == Search::Active && !child->active) continue;
            if (T* found = child->GetBelow<T>(search)) return found;
        }
        return nullptr;
    }
    template <class T>
    std::vector<T*> GetAllBelow(Search search = Search::Active) const {
        std::vector<T*> found;
        if (search == Search::All || IsActiveInTree()) AppendAllBelow(found, search);
        return found;
    }

    /// Calls a described method on every component of this object; false when none has it.
    bool Send(std::string_view method, const Value& argument = {});
    /// The same for this object and all active ones below it.
    bool Broadcast(std::string_view method, const Value& argument = {});

    /// Loading another level doesn't destroy this object.
    void KeepAcrossLevels();

    /// False for templates.
    bool IsInScene() const { return inScene; }
    /// Destroy was called for this object or one above it: it only lives to the end of the frame.
    bool IsDoomed() const;

    std::vector<Object*> Together() override;

private:
    friend class Component;
    friend class World;
    friend SceneObject& Clone(const SceneObject& original, SceneObject* parent);

    explicit SceneObject(std::string name);

    /// Casts a component to T, or gives null. For described classes this is many times faster than dynamic_cast.
    template <class T>
    static T* As(Component& component) {
        if constexpr (requires { requires std::same_as<typename T::Self, T>; }) {
            return component.GetClass().Is(T::StaticClass()) ? static_cast<T*>(&component) : nullptr;
        } else {
            return dynamic_cast<T*>(&component);
        }
    }
    template <class T>
    void AppendAll(std::vector<T*>& found) const {
        for (auto& component : components) {
            if (component->isDoomed) continue;
            if (T* match = As<T>(*component)) found.push_back(match);
        }
    }
    template <class T>
    void AppendAllBelow(std::vector<T*>& found, Search search) const {
        AppendAll(found);
        for (const SceneObject* child : children) {
            if (search == Search::All || child->active) child->AppendAllBelow(found, search);
        }
    }
    /// Joins the children of a parent or the roots; the parent also decides whether the tree is in the scene.
    void Attach(SceneObject* newParent);
    void Detach();
    void SetInScene(bool value);
    /// Its components live and run.
    bool IsShown() const { return inScene && IsActiveInTree(); }
    ObjectList& Siblings() const;

    std::string name;
    std::string tag;
    int layer = 0;
    bool active = true;
    bool inScene = false;
    bool keptAcrossLevels = false;
    bool isDoomed = false;
    /// The last hooks of its components run, or have run.
    bool isEnding = false;
    std::vector<std::unique_ptr<Component>> components;
};

/// A deep copy of a template or a live object, with "(Clone)" behind its name: described fields and handlers bound by
/// templates are copied, references inside the tree turn to the copy. Handlers added by code stay behind.
SceneObject& Clone(const SceneObject& original, SceneObject* parent = nullptr);

/// Takes an object or component out at once: it no longer counts among its parent's children or in searches. Until the
/// end of the frame it can still be used, then its last hooks run and every reference to it becomes null.
void Destroy(Object* object);
/// The same after a while of game time.
void Destroy(Object* object, float seconds);
/// Runs the last hooks now.
void DestroyNow(Object* object);

}  // namespace engine
