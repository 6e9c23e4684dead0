#pragma once

#include "core/Names.h"
#include "engine/base/Object.h"

#include <cstdint>
#include <string>

namespace game {

/// An action that the server can schedule by its class name. Only classes derived from this one can be named.
class DeltaAction : public Object {
    DESCRIBE(DeltaAction, Object)
public:
    virtual void Excute(const Value& data) = 0;

    const std::string& GetName() const override;
};

/// Runs an action at even intervals within a window of time, such as a tip that is shown every few minutes of an event.
class DeltaActionExcuter {
public:
    /// Start and end are seconds since 1970, by the server's clock, and delta those between two runs. The action is the
    /// name of a DeltaAction, which gets the data each time.
    DeltaActionExcuter(std::string id, int32_t start, int32_t end, int32_t delta, std::string action, Value data);

    /// Not unique: several actions may have the same id.
    const std::string id;
    const int32_t start;
    const int32_t end;
    const int32_t delta;

    /// Hands a copy to the manager that runs it.
    void Register() const;

    /// To be called once a second.
    void Process();
    /// True after the end of the time window, or if the action has failed.
    bool NeedsDispose() const { return need_dispose; }

private:
    void RunAction() const;

    std::string action;
    Value data;
    int64_t next_action_time;
    bool need_dispose = false;
};

}  // namespace game
