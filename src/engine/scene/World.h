#pragma once

#include "engine/scene/SceneObject.h"

#include <span>

namespace engine {

/// All scene objects, and the lists of components that the frame steps through.
class World {
public:
    static World& Get();
    ~World();

    /// The objects at the top of the scene, in their order.
    ObjectList GetRoots() const { return roots; }

    /// All components of a class in the scene, in the order of the tree.
    template <class T>
    std::vector<T*> GetAll(Search search = Search::Active) const {
        std::vector<T*> found;
        for (const SceneObject* root : roots) {
            if (search == Search::All || root->active) root->AppendAllBelow(found, search);
        }
        return found;
    }

    /// Calls a described method on every component of every active object.
    void Broadcast(std::string_view method, const Value& argument = {});

    /// Destroys everything at once that isn't kept across levels.
    void Clear();

    /// The program goes to the background or comes back, gets or loses the input, ends.
    void Pause(bool paused);
    void Focus(bool focused);
    void Quit();
    /// True while the program ends: don't create singletons any more.
    bool IsQuitting() const { return quitting; }

private:
    friend class Component;
    friend class SceneObject;
    friend SceneObject& Clone(const SceneObject&, SceneObject*);
    friend void Destroy(Object*);
    friend void DestroyNow(Object*);
    friend struct FrameSteps;

    /// Components that have one of the frame's steps, in the order of their creation. Destroyed ones leave at the end
    /// of the frame.
    using Steps = std::vector<Component*>;

    /// Brings the components of a tree in line with what is active: created, enabled and disabled hooks.
    void Refresh(SceneObject& tree);
    void Create(Component& component);
    void Switch(Component& component);

    void StartPending();
    void Doom(Object& object);
    void FinishDoomed();
    void End(Object& object);
    void EndTree(SceneObject& tree);
    void EndComponent(Component& component);
    void RunLastHooks(std::span<Component* const> components);
    static void MarkEnding(SceneObject& tree, std::vector<Component*>& components);
    static void EndLives(SceneObject& tree);

    ObjectList roots;
    Steps frameSteps;
    Steps lateSteps;
    Steps fixedSteps;
    std::vector<Ref<Component>> notStarted;
    std::vector<Ref<Object>> doomed;
    /// Their last hooks have run; the memory stays to the end of the frame, since one of their methods may be running.
    std::vector<std::unique_ptr<Object>> ended;
    bool quitting = false;
};

}  // namespace engine
