/*
 * Runs a named action repeatedly while the clock is within a time window. When a run is due,
 * Process calls RunAction, which creates a new object of the named class, hands it the stored data
 * and destroys it. Failures and the end of the window only raise a flag; the holder does the
 * removal.
 */
#include "shell/refresh/DeltaActionExcuter.h"

#include "core/runtime/Debug.h"
#include "core/runtime/Time.h"
#include "engine/base/Describe.h"
#include "shell/refresh/AutoRefreshingManager.h"

#include <memory>
#include <stdexcept>

namespace game {

DESCRIBE_MEMBERS(DeltaAction)

const std::string& DeltaAction::GetName() const {
    static const std::string name = "DeltaAction";
    return name;
}

DeltaActionExcuter::DeltaActionExcuter(std::string id, int32_t start, int32_t end, int32_t delta, std::string action,
                                       Value data)
    : id(std::move(id)),
      start(start),
      end(end),
      delta(delta),
      action(std::move(action)),
      data(std::move(data)),
      next_action_time(int64_t{QZ::Time::Now()} + delta) {}

void DeltaActionExcuter::Register() const {
    AutoRefreshingManager::Instance().AddDeltaActionExcute(*this);
}

void DeltaActionExcuter::Process() {
    const int32_t now = QZ::Time::Now();
    if (end < now) need_dispose = true;
    if (now < start || now < next_action_time) return;
    // Counting from now rather than from the previous due time means that missed runs are not made
    // up.
    next_action_time = int64_t{now} + delta;
    try {
        RunAction();
    } catch (const std::exception& error) {
        QZ::Debug::LogWarning("DeltaAction {0} is removed, since {1} failed: {2}", id, action, error.what());
        need_dispose = true;
    }
}

void DeltaActionExcuter::RunAction() const {
    const Class* type = Class::Find(action);
    // The check against DeltaAction is what makes the static_cast below valid.
    if (!type || !type->create || !type->Is(DeltaAction::StaticClass())) {
        throw std::invalid_argument("there is no such action");
    }
    const std::unique_ptr<Object> made(type->create());
    static_cast<DeltaAction&>(*made).Excute(data);
}

}  // namespace game
