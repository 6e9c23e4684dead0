/*
 * Drives components through their lives: created, enabled, started, stepped, disabled and
 * destroyed. Refresh compares a tree with what is shown and runs the hooks that are due, while the
 * frame parts at the end start new components, step them and clean up. Destruction has three
 * stages: Doom takes a thing out and queues it, End runs its last hooks and turns references null,
 * and FinishDoomed frees the memory. Hooks can call back into all of this, so flags are set before
 * a hook runs and lists of raw pointers are emptied before memory is freed.
 */
#include "engine/scene/World.h"

#include "engine/base/Global.h"
#include "engine/base/system/Log.h"
#include "engine/base/system/Thread.h"
#include "engine/device/Settings.h"
#include "engine/frame/Frame.h"

#include <algorithm>

namespace engine {

static Global<World> world;

World& World::Get() {
    Thread::RequireMain();
    return *world;
}

// Hooks may change the scene at will. So a walk that runs them goes over a list of references, made before, and skips
// what is gone; what hooks add takes care of itself.
static void AppendComponents(const SceneObject& tree, std::vector<Ref<Component>>& found) {
    // An object comes before its children, and this is also the order in which Refresh runs the
    // hooks.
    for (auto& component : tree.GetComponents()) found.push_back(component.get());
    for (const SceneObject* child : tree.GetChildren()) AppendComponents(*child, found);
}

// Runs one hook and logs what it throws, so that the caller's walk goes on. The component may end
// itself in the hook: its memory then waits in `ended`, and its name can still be read for the
// log.
template <class Hook>
static void Run(Component& component, Hook hook) {
    const RunningCode running;
    try {
        hook();
    } catch (...) {
        LogCaught(component.GetLogName());
    }
}

World::~World() {
    // No hooks run: the state that they use may be gone. All references become null before the first destructor runs.
    std::vector<SceneObject*> trees(roots.begin(), roots.end());
    // Doomed trees have left the roots and would be missed. A doomed component still belongs to
    // its object and goes with it.
    for (const Ref<Object>& object : doomed) {
        if (auto* tree = dynamic_cast<SceneObject*>(object.Get())) trees.push_back(tree);
    }
    for (SceneObject* tree : trees) EndLives(*tree);
    StopOrphanedTasks();
    for (SceneObject* tree : trees) delete tree;
}

// Works in two passes: every component that is due gets OnCreated before the first one gets
// OnEnabled, so OnEnabled can use its neighbours. Outside the scene, as in templates, nothing
// runs.
void World::Refresh(SceneObject& tree) {
    if (!tree.inScene) return;
    std::vector<Ref<Component>> components;
    AppendComponents(tree, components);
    for (auto& component : components) {
        if (component) Create(*component);
    }
    for (auto& component : components) {
        if (component) Switch(*component);
    }
}

// Happens once in a life, when the object is first shown. `enabled` isn't asked: a disabled
// component on a shown object is created, too, but not enabled.
void World::Create(Component& component) {
    if (component.wasCreated || component.isEnding || !component.sceneObject->IsShown()) return;
    component.wasCreated = true;
    const unsigned hooks = component.GetClass().hooks;
    if (hooks & Component::kFrame) frameSteps.push_back(&component);
    if (hooks & Component::kLateFrame) lateSteps.push_back(&component);
    if (hooks & Component::kFixedStep) fixedSteps.push_back(&component);
    Run(component, [&] { component.OnCreated(); });
}

void World::Switch(Component& component) {
    if (!component.wasCreated) return;
    const bool isShown = component.sceneObject->IsShown();
    const bool on = isShown && component.enabled && !component.isEnding;
    // Stands before the early return, because a component that is switched off itself may still
    // have tasks when its object gets hidden. Switching off the component alone doesn't stop them
    // here.
    if (!isShown) component.StopTasks();
    if (component.isOn == on) return;
    // Set before the hook, so that a Switch from inside the hook sees the new state and doesn't
    // run the same hook again.
    component.isOn = on;
    // A component switched on, off and on again before the next start is listed twice;
    // `wasStarted` lets StartPending start it once.
    if (on && !component.wasStarted) notStarted.push_back(&component);
    Run(component, [&] { on ? component.OnEnabled() : component.OnDisabled(); });
}

void World::StartPending() {
    // Hooks may show further components; those start in the same frame.
    for (size_t i = 0; i < notStarted.size(); ++i) {
        // A copy, since a hook may add to the list and move its elements. Components that are off
        // are dropped here; Switch lists them again when they come on.
        const Ref<Component> component = notStarted[i];
        if (!component || !component->isOn || component->wasStarted) continue;
        component->wasStarted = true;
        Run(*component, [&] { component->OnStarted(); });
    }
    notStarted.clear();
}

// A second call for the same object or component does nothing. A tree leaves its parent at once,
// while a component stays in its object's list with a mark that searches skip.
void World::Doom(Object& object) {
    if (auto* tree = dynamic_cast<SceneObject*>(&object)) {
        if (tree->isEnding || std::exchange(tree->isDoomed, true)) return;
        tree->Detach();
    } else if (auto* component = dynamic_cast<Component*>(&object)) {
        if (component->isEnding || std::exchange(component->isDoomed, true)) return;
    }
    doomed.push_back(&object);
}

void World::FinishDoomed() {
    // Last hooks may destroy more.
    for (size_t i = 0; i < doomed.size(); ++i) {
        // Null for what DestroyNow has ended since it was queued.
        if (Object* object = doomed[i].Get()) End(*object);
    }
    doomed.clear();
    if (ended.empty()) return;
    // Holds the memory until the function returns: the step lists below still point to these
    // components, and erase_if reads their `isEnding`.
    const auto freed = std::exchange(ended, {});
    StopOrphanedTasks();
    for (Steps* steps : {&frameSteps, &lateSteps, &fixedSteps}) std::erase_if(*steps, &Component::isEnding);
}

void World::End(Object& object) {
    if (auto* tree = dynamic_cast<SceneObject*>(&object)) {
        EndTree(*tree);
    } else if (auto* component = dynamic_cast<Component*>(&object)) {
        EndComponent(*component);
    } else {
        object.EndLife();
        ended.push_back(object.Release());
    }
}

// The order matters: the whole tree is marked before a hook can interfere, and references stay
// valid until the last hook has run.
void World::EndTree(SceneObject& tree) {
    if (tree.isEnding) return;
    std::vector<Component*> components;
    MarkEnding(tree, components);
    tree.active = false;
    RunLastHooks(components);
    EndLives(tree);
    ended.emplace_back(&tree);
}

void World::EndComponent(Component& component) {
    if (std::exchange(component.isEnding, true)) return;
    Component* const alone = &component;
    RunLastHooks({&alone, 1});
    // Switch stops tasks just for hidden objects, and this object may well be shown.
    component.StopTasks();
    component.EndLife();
    auto& beside = component.sceneObject->components;
    // Looked up after the hooks, since they may have added components and so moved the list.
    auto place = std::ranges::find(beside, &component, &std::unique_ptr<Component>::get);
    ended.push_back(std::move(*place));
    beside.erase(place);
}

/// From here on nothing can leave the tree or be destroyed by itself, whatever its last hooks do.
void World::MarkEnding(SceneObject& tree, std::vector<Component*>& components) {
    tree.isEnding = true;
    tree.inScene = false;
    for (auto& component : tree.components) {
        // A component that is already ending by itself is left out, or its last hooks would run
        // twice.
        if (!std::exchange(component->isEnding, true)) components.push_back(component.get());
    }
    for (SceneObject* child : tree.children) MarkEnding(*child, components);
}

/// Components that end together can use each other until the last hook has run.
void World::RunLastHooks(std::span<Component* const> components) {
    // All are disabled before the first OnDestroyed. Components that were never created get
    // neither hook.
    for (Component* component : components) Switch(*component);
    for (Component* component : components) {
        if (component->wasCreated) Run(*component, [&] { component->OnDestroyed(); });
    }
}

void World::EndLives(SceneObject& tree) {
    tree.EndLife();
    for (auto& component : tree.components) component->EndLife();
    for (SceneObject* child : tree.children) EndLives(*child);
}

void World::Broadcast(std::string_view method, const Value& argument) {
    for (const Ref<SceneObject>& root : std::vector<Ref<SceneObject>>(roots.begin(), roots.end())) {
        if (root && root->IsActive()) root->Broadcast(method, argument);
    }
}

// Goes by the mark of the root alone. Roots that the last hooks add during the walk stay.
void World::Clear() {
    for (const Ref<SceneObject>& root : std::vector<Ref<SceneObject>>(roots.begin(), roots.end())) {
        if (root && !root->keptAcrossLevels) DestroyNow(root.Get());
    }
}

namespace {

template <class Hook>
void ForAllComponents(Hook hook) {
    // Finds components of active objects, even if they are disabled themselves. The copy into
    // references lets a hook destroy components that are still to come.
    const auto all = world->GetAll<Component>();
    for (const Ref<Component>& component : std::vector<Ref<Component>>(all.begin(), all.end())) {
        if (component) Run(*component, [&] { hook(*component); });
    }
}

}  // namespace

void World::Pause(bool paused) {
    // Runs before the save, so that settings changed by the hooks are stored as well.
    ForAllComponents([&](Component& component) { component.OnPause(paused); });
    // Phones end a paused program without a word.
    if (paused) GetSettings().Save();
}

void World::Focus(bool focused) {
    ForAllComponents([&](Component& component) { component.OnFocusChanged(focused); });
}

void World::Quit() {
    // Set first, so that OnQuit hooks already see IsQuitting as true.
    quitting = true;
    ForAllComponents([](Component& component) { component.OnQuit(); });
    GetSettings().Save();
}

void Destroy(Object* object) {
    if (object) World::Get().Doom(*object);
}

// Takes the reference by value, since it must outlast the wait. If the object is gone by then, it
// is null and Destroy does nothing.
static Task DestroyLater(Ref<Object> object, float seconds) {
    co_await Seconds(seconds);
    Destroy(object.Get());
}

void Destroy(Object* object, float seconds) {
    StartTask(DestroyLater(object, seconds));
}

void DestroyNow(Object* object) {
    // The object may have run its last hooks already, and only wait to be freed.
    if (!Ref(object)) return;
    // Also detaches the object. The entry that this leaves in `doomed` turns null in End, so
    // FinishDoomed passes over it.
    World::Get().Doom(*object);
    World::Get().End(*object);
}

/// Registers the steps of components with the frame.
struct FrameSteps {
    /// One loop for all, so that a step which fails costs only itself and the others pay nothing for the guard.
    template <void (Component::*step)()>
    static void Run(World::Steps& steps) {
        // Components created during the steps are added behind `count` and wait for the next
        // round. None are removed meanwhile, so the index stays valid even if the list moves in
        // memory.
        const size_t count = steps.size();
        // Both loops share `i`. If step 2 of 5 throws, it is logged, the outer loop goes on to 3
        // and the inner one takes over again.
        for (size_t i = 0; i < count; ++i) {
            try {
                for (; i < count; ++i) {
                    Component* component = steps[i];
                    if (component->isOn && component->wasStarted) (component->*step)();
                }
            } catch (...) {
                LogCaught(steps[i]->GetLogName());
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
