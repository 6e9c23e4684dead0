#include "engine/scene/World.h"

#include "engine/base/Global.h"
#include "engine/base/Log.h"
#include "engine/frame/Frame.h"

#include <algorithm>

namespace engine {

static Global<World> world;

World& World::Get() {
    return *world;
}

World::~World() {
    // What was destroyed in this frame has left its parent already. No hooks run: the state that they use may be gone.
    for (const Ref<Object>& object : doomed) delete dynamic_cast<SceneObject*>(object.Get());
    for (SceneObject* root : roots) delete root;
}

void World::Refresh(SceneObject& tree) {
    if (!tree.inScene) return;
    if (tree.IsActiveInTree()) CreateAll(tree);
    SwitchAll(tree);
}

// Hooks may add and remove components and children, so these walks count instead of holding iterators.

void World::CreateAll(SceneObject& tree) {
    for (size_t i = 0; i < tree.components.size(); ++i) Create(*tree.components[i]);
    for (size_t i = 0; i < tree.children.size(); ++i) {
        if (tree.children[i]->active) CreateAll(*tree.children[i]);
    }
}

void World::SwitchAll(SceneObject& tree) {
    for (size_t i = 0; i < tree.components.size(); ++i) Switch(*tree.components[i]);
    for (size_t i = 0; i < tree.children.size(); ++i) SwitchAll(*tree.children[i]);
}

void World::Create(Component& component) {
    if (component.wasCreated) return;
    component.wasCreated = true;
    const unsigned hooks = component.GetClass().hooks;
    if (hooks & Component::kFrame) frameSteps.push_back(&component);
    if (hooks & Component::kLateFrame) lateSteps.push_back(&component);
    if (hooks & Component::kFixedStep) fixedSteps.push_back(&component);
    Guarded(component.ToText(), [&] { component.OnCreated(); });
}

void World::Switch(Component& component) {
    if (!component.wasCreated) return;
    const bool isShown = component.sceneObject->IsActiveInTree();
    const bool on = isShown && component.enabled;
    if (!isShown) component.StopTasks();
    if (component.isOn == on) return;
    component.isOn = on;
    if (on && !component.wasStarted) notStarted.push_back(&component);
    Guarded(component.ToText(), [&] { on ? component.OnEnabled() : component.OnDisabled(); });
}

void World::StartPending() {
    // Hooks may show further components; those start in the same frame.
    for (size_t i = 0; i < notStarted.size(); ++i) {
        const Ref<Component> component = notStarted[i];
        if (!component || !component->isOn || component->wasStarted) continue;
        component->wasStarted = true;
        Guarded(component->ToText(), [&] { component->OnStarted(); });
    }
    notStarted.clear();
}

void World::Doom(Object& object) {
    if (auto* tree = dynamic_cast<SceneObject*>(&object)) {
        if (std::exchange(tree->isDoomed, true)) return;
        tree->Detach();
    } else if (auto* component = dynamic_cast<Component*>(&object)) {
        if (std::exchange(component->isDoomed, true)) return;
    }
    doomed.push_back(&object);
}

void World::FinishDoomed() {
    // Last hooks may destroy more.
    for (size_t i = 0; i < doomed.size(); ++i) {
        if (Object* object = doomed[i].Get()) End(*object);
    }
    doomed.clear();
    for (Steps* steps : {&frameSteps, &lateSteps, &fixedSteps}) std::erase(*steps, nullptr);
    auto freed = std::move(ended);
    ended.clear();
}

void World::End(Object& object) {
    if (auto* tree = dynamic_cast<SceneObject*>(&object)) {
        tree->active = false;
        SwitchAll(*tree);
        EndTree(*tree);
    } else if (auto* component = dynamic_cast<Component*>(&object)) {
        component->SetEnabled(false);
        EndComponent(*component);
        auto& components = component->sceneObject->components;
        auto place = std::ranges::find(components, component, &std::unique_ptr<Component>::get);
        ended.push_back(std::move(*place));
        components.erase(place);
    } else {
        object.EndLife();
        ended.push_back(object.Release());
    }
}

void World::EndTree(SceneObject& tree) {
    for (size_t i = 0; i < tree.components.size(); ++i) EndComponent(*tree.components[i]);
    auto children = std::exchange(tree.children, {});
    for (SceneObject* child : children) EndTree(*child);
    tree.EndLife();
    ended.emplace_back(&tree);
}

void World::EndComponent(Component& component) {
    if (component.wasCreated) Guarded(component.ToText(), [&] { component.OnDestroyed(); });
    component.StopTasks();
    if (component.GetClass().hooks != 0) {
        for (Steps* steps : {&frameSteps, &lateSteps, &fixedSteps}) std::ranges::replace(*steps, &component, nullptr);
    }
    component.EndLife();
}

void World::Broadcast(std::string_view method, const Value& argument) {
    const std::vector<SceneObject*> all = roots;
    for (const Ref<SceneObject> root : std::vector<Ref<SceneObject>>(all.begin(), all.end())) {
        if (root && root->IsActive()) root->Broadcast(method, argument);
    }
}

void World::Clear() {
    const std::vector<SceneObject*> all = roots;
    for (SceneObject* root : all) {
        if (!root->keptAcrossLevels) DestroyNow(root);
    }
}

namespace {

template <class Hook>
void ForAllComponents(std::span<SceneObject* const> roots, Hook hook) {
    std::vector<Ref<Component>> all;
    for (SceneObject* root : roots) {
        for (Component* component : root->GetAllBelow<Component>()) all.push_back(component);
    }
    for (auto& component : all) {
        if (component) Guarded(component->ToText(), [&] { hook(*component); });
    }
}

}  // namespace

void World::Pause(bool paused) {
    ForAllComponents(roots, [&](Component& component) { component.OnPause(paused); });
}

void World::Focus(bool focused) {
    ForAllComponents(roots, [&](Component& component) { component.OnFocusChanged(focused); });
}

void World::Quit() {
    quitting = true;
    ForAllComponents(roots, [](Component& component) { component.OnQuit(); });
}

void Destroy(Object* object) {
    if (object) World::Get().Doom(*object);
}

static Task DestroyLater(Ref<Object> object, float seconds) {
    co_await Seconds(seconds);
    Destroy(object.Get());
}

void Destroy(Object* object, float seconds) {
    StartTask(DestroyLater(object, seconds));
}

void DestroyNow(Object* object) {
    if (!object) return;
    World::Get().Doom(*object);
    World::Get().End(*object);
}

/// The world's places in the frame.
struct FrameSteps {
    /// One loop for all, so that a step which fails costs only itself and the others pay nothing for the guard.
    template <void (Component::*step)()>
    static void Run(World::Steps& steps) {
        const size_t count = steps.size();
        for (size_t i = 0; i < count; ++i) {
            try {
                for (; i < count; ++i) {
                    Component* component = steps[i];
                    if (component && component->isOn && component->wasStarted) (component->*step)();
                }
            } catch (...) {
                LogCaught(steps[i] ? steps[i]->ToText() : "a destroyed component");
            }
        }
    }

    static inline const FramePart fixedStep{Phase::FixedStep, "components",
                                            [] { Run<&Component::OnFixedStep>(world->fixedSteps); }};
    static inline const FramePart start{Phase::Start, "components", [] { world->StartPending(); }};
    static inline const FramePart step{Phase::Step, "components", [] { Run<&Component::OnFrame>(world->frameSteps); }};
    static inline const FramePart lateStep{Phase::LateStep, "components",
                                           [] { Run<&Component::OnLateFrame>(world->lateSteps); }};
    static inline const FramePart destroy{Phase::Destroy, "objects", [] { world->FinishDoomed(); }};
};

}  // namespace engine
