#pragma once

#include "engine/base/Object.h"
#include "engine/base/maths/Maths.h"
#include "engine/frame/Task.h"

#include <concepts>

namespace engine {

class Collider;
class SceneObject;
enum class Key : int32_t;

/// A part of a scene object that gives it a behaviour. Override what you need of the hooks; they come in this order:
/// created, enabled, started, then each frame a frame step and a late step, at last disabled and destroyed.
///
/// Enabled and disabled come at every showing and hiding, the others once. A component of an inactive object is created
/// when that is first activated.
class Component : public Object {
public:
    static const Class& StaticClass();

    /// Not available in the constructor: use OnCreated instead.
    SceneObject& GetSceneObject() const { return *sceneObject; }
    const std::string& GetName() const override;
    std::vector<Object*> Together() override;

    /// The component's own switch.
    bool IsEnabled() const { return enabled; }
    void SetEnabled(bool value);
    /// Switched on, and so are its object and all above it.
    bool IsActiveAndEnabled() const;

    /// Starts a task that ends when the object is deactivated or destroyed. On an inactive object it doesn't start.
    TaskHandle StartTask(Task task);
    void StopTasks();

    virtual void OnCreated() {}
    virtual void OnEnabled() {}
    virtual void OnStarted() {}
    virtual void OnFrame() {}
    virtual void OnLateFrame() {}
    virtual void OnFixedStep() {}
    virtual void OnDisabled() {}
    virtual void OnDestroyed() {}

    /// The program goes to the background or comes back, gets or loses the input, ends.
    virtual void OnPause(bool) {}
    virtual void OnFocusChanged(bool) {}
    virtual void OnQuit() {}

    /// Input that falls on the object, see engine/ui.
    virtual void OnPress(bool) {}
    virtual void OnClick() {}
    virtual void OnDoubleClick() {}
    virtual void OnHover(bool) {}
    virtual void OnSelect(bool) {}
    virtual void OnDragStart() {}
    virtual void OnDrag(Vec2) {}
    virtual void OnDragEnd() {}
    virtual void OnDragOver(SceneObject&) {}
    virtual void OnDragOut(SceneObject&) {}
    virtual void OnDrop(SceneObject&) {}
    virtual void OnScroll(float) {}
    virtual void OnPan(Vec2) {}
    virtual void OnKey(Key) {}
    virtual void OnTooltip(bool) {}

    /// Contacts of the object's colliders, see engine/stage.
    virtual void OnTriggerEnter(Collider&) {}
    virtual void OnTriggerStay(Collider&) {}
    virtual void OnTriggerExit(Collider&) {}
    virtual void OnCollisionEnter(Collider&) {}
    virtual void OnCollisionStay(Collider&) {}
    virtual void OnCollisionExit(Collider&) {}

    /// Which of the frame's steps a class overrides: only those are called, so an idle component costs nothing.
    enum Hook : unsigned { kFrame = 1, kLateFrame = 2, kFixedStep = 4 };
    template <class A, class B, class C>
    static constexpr unsigned HooksOf(void (A::*)(), void (B::*)(), void (C::*)()) {
        return (std::same_as<A, Component> ? 0 : kFrame) | (std::same_as<B, Component> ? 0 : kLateFrame) |
               (std::same_as<C, Component> ? 0 : kFixedStep);
    }

private:
    friend class SceneObject;
    friend class World;
    friend struct FrameSteps;
    friend SceneObject& Clone(const SceneObject&, SceneObject*);

    SceneObject* sceneObject = nullptr;
    bool enabled = true;
    bool wasCreated = false;
    bool wasStarted = false;
    /// Between its enabled and its disabled hook.
    bool isOn = false;
    bool isDoomed = false;
    /// Its last hooks run, or have run.
    bool isEnding = false;
    bool hasTasks = false;
};

}  // namespace engine
