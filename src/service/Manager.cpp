/*
 * Describes the two base classes of managers, passes a subsystem's failure on to the hub, and
 * looks up managers by class for Instance().
 */
#include "service/Manager.h"

#include "core/runtime/Debug.h"
#include "service/Hub.h"

namespace QZ::Lumox {

const Class& Manager::StaticClass() {
    static const Class description{.name = "Manager", .base = &Object::StaticClass()};
    return description;
}

const std::string& Manager::GetName() const {
    static const std::string name = "LumoxHub";
    return name;
}

TaskHandle Manager::StartTask(Task task) {
    return engine::StartTask(std::move(task), this);
}

const Class& SubSystem::StaticClass() {
    static const Class description{.name = "SubSystem", .base = &Manager::StaticClass()};
    return description;
}

void SubSystem::FatalError(const std::string& error) {
    Debug::LogError("SubSystem Error: {0}", error);
    // Must come before the call to the hub, which ends the session and leaves the state
    // Disconnected; set afterwards, Error would overwrite that.
    State = SubSystemState::Error;
    Hub::Instance().FatalError(error);
}

Manager& GetManager(const Class& type) {
    if (Manager* manager = Hub::Instance().GetManager(type)) return *manager;
    throw std::logic_error("the hub has no " + std::string(type.name) +
                           ", since Config::GameComponents doesn't name it");
}

}  // namespace QZ::Lumox
