#pragma once

#include "platform/ServiceAPI.h"
#include "service/Manager.h"

#include <memory>
#include <string>

namespace QZ::Lumox {

struct PerformanceConfig {
    /// Gets how well the game should look on this device.
    Action<Value> DataLoadedHandler;
    /// The platform's number for the server.
    Function<int32_t> GetPlatformHandler;
};

class PerformanceAPI : public ServiceAPI {
public:
    void Fetch(const std::string& device, const std::string& CPU, const std::string& GPU, int32_t platform,
               int32_t memorySize, const Callback& callback) {
        Get("/performance/profile",
            {{"device", device}, {"cpu", CPU}, {"gpu", GPU}, {"platform", platform}, {"memory", memorySize}}, callback);
    }
};

/// Lets the server decide how well the game should look on this device.
class PerformanceManager : public SubSystem {
    MANAGER(PerformanceManager, SubSystem)
public:
    /// Asks as this device, or as another one.
    void Fetch(const Action<>& callback = {}, const std::string& forceDevice = "");

    void Initialize(const Config& config) override;
    void Connect() override;

private:
    void Deliver(const Value& profile) const;

    std::unique_ptr<PerformanceAPI> api;
    PerformanceConfig config;
};

}  // namespace QZ::Lumox
