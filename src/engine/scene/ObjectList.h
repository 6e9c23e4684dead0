#pragma once

#include <cstddef>
#include <memory>
#include <vector>

namespace engine {

class SceneObject;

/// The children of an object, or the objects at the top of the scene, in their order. A list that was handed out stays
/// as it is: a loop over it may change the tree, and so may the hooks that it runs.
class ObjectList {
public:
    using value_type = SceneObject*;
    using const_iterator = SceneObject* const*;
    using iterator = const_iterator;

    size_t size() const { return objects ? objects->size() : 0; }
    bool empty() const { return size() == 0; }
    const_iterator begin() const { return objects ? objects->data() : nullptr; }
    const_iterator end() const { return begin() + size(); }
    SceneObject* operator[](size_t index) const { return (*objects)[index]; }
    SceneObject* front() const { return objects->front(); }
    SceneObject* back() const { return objects->back(); }

private:
    friend class SceneObject;

    void Add(SceneObject* object) { Edit().push_back(object); }
    void Insert(size_t index, SceneObject* object) { Edit().insert(Edit().begin() + index, object); }
    /// False when it wasn't there.
    bool Remove(SceneObject* object) { return std::erase(Edit(), object) > 0; }

    std::vector<SceneObject*>& Edit() {
        if (!objects) objects = std::make_shared<std::vector<SceneObject*>>();
        if (objects.use_count() > 1) objects = std::make_shared<std::vector<SceneObject*>>(*objects);
        return *objects;
    }

    std::shared_ptr<std::vector<SceneObject*>> objects;
};

}  // namespace engine
