#pragma once

#include "platform/ServiceAPI.h"
#include "platform/rewards/ObjectiveItem.h"
#include "service/Manager.h"

#include <memory>
#include <string>
#include <vector>

namespace QZ::Lumox {

class ObjectivesAPI : public ServiceAPI {
public:
    void FetchObjectives(const Callback& callback) { Get("/objectives/fetch", {{"api", 1}}, callback); }
    /// The last valid report of each category counts.
    void ReportObjectives(const std::vector<ObjectiveReport>& updates, const Callback& callback);
    void ResetObjectives(const Callback& callback) { Get("/objectives/reset", {{"api", 1}}, callback); }
};

/// What the player can do for rewards, as the server counts it. No screen shows it yet.
class ObjectivesManager : public SubSystem {
    MANAGER(ObjectivesManager, SubSystem)
public:
    using Items = std::vector<ObjectiveItem>;

    /// Empty after a failed request, until the next one succeeds.
    const Items& Objectives() const { return objectives; }
    Action<const Items&> OnFetchedObjectivesComplete;

    void Sync(const Action<const Items&>& callback);
    void Report(const std::vector<ObjectiveReport>& updates, const Action<const Items&>& callback);
    void ResetObjectives();

    void Initialize(const Config& config) override;
    void Connect() override;
    void Disconnect(bool isLogout) override;

private:
    void OnFetchedObjectives(const std::string& error, const Value& data);
    ServiceAPI::Callback TakeAndTell(const Action<const Items&>& callback);

    std::unique_ptr<ObjectivesAPI> api;
    Items objectives;
};

}  // namespace QZ::Lumox
