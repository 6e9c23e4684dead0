/*
 * Ties a component's name, switch and tasks to the scene object that holds it, so sceneObject must
 * be set before these are used. Tasks start with the component as their owner, by which StopTasks
 * ends them.
 */
#include "engine/scene/Component.h"

#include "engine/base/Describe.h"
#include "engine/base/system/Log.h"
#include "engine/scene/World.h"

namespace engine {

const Class& Component::StaticClass() {
    static const Class description{.name = "Component", .base = &Object::StaticClass()};
    return description;
}

const std::string& Component::GetName() const {
    return sceneObject->GetName();
}

std::vector<Object*> Component::Together() {
    std::vector<Object*> all = sceneObject->Together();
    all.insert(all.begin(), this);
    return all;
}

void Component::SetEnabled(bool value) {
    enabled = value;
    World::Get().Switch(*this);
}

bool Component::IsActiveAndEnabled() const {
    return enabled && sceneObject->IsShown();
}

TaskHandle Component::StartTask(Task task) {
    if (!sceneObject->IsShown()) {
        LogWarning(GetLogName() + " is inactive: its task doesn't start");
        return {};
    }
    hasTasks = true;
    return engine::StartTask(std::move(task), this);
}

void Component::StopTasks() {
    // The flag is cleared first, so a call made while the tasks are being stopped does nothing
    // unless a new one has started.
    if (std::exchange(hasTasks, false)) StopTasksOf(this);
}

}  // namespace engine
