#pragma once

#include "platform/ServiceAPI.h"
#include "service/Manager.h"

#include <memory>
#include <string>

namespace QZ::Lumox {

struct PerformanceConfig {
    /// Called with the quality profile that the server has for this device.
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

/// Fetches the quality profile for this device: how much rendering work it can do.
class PerformanceManager : public SubSystem {
    MANAGER(PerformanceManager, SubSystem)
public:
    /// Fetches the quality profile for this device, or for the model named in forceDevice.
    void Fetch(const Action<>& callback = {}, const std::string& forceDevice = "");
    /// True until the request is answered or dropped.
    bool IsFetching() const { return !request.expired(); }

    void Initialize(const Config& config) override;
    void Connect() override;

private:
    void Deliver(const Value& profile) const;

    std::unique_ptr<PerformanceAPI> api;
    PerformanceConfig config;
    /// Held by the callback of the last request.
    std::weak_ptr<int> request;
};

}  // namespace QZ::Lumox
