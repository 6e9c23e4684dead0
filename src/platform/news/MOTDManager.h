#pragma once

#include "platform/ServiceAPI.h"
#include "platform/news/MOTDStatus.h"
#include "service/Manager.h"

#include <memory>
#include <string>
#include <vector>

namespace QZ::Lumox {

struct MOTDConfig {
    /// Asks for the templates, too.
    bool TemplatesWithStatus = false;
};

class MOTDAPI : public ServiceAPI {
public:
    void FetchStatus(bool templates, const Callback& callback) {
        Get("/motd/status", {{"api", 1}, {"templates", templates}}, callback);
    }
};

/// The message of the day. No screen shows it yet.
class MOTDManager : public SubSystem {
    MANAGER(MOTDManager, SubSystem)
public:
    /// There is a page to show.
    bool IsActive() const { return status.Active(); }
    const std::string& Url() const { return status.Url; }
    const std::vector<MOTDTemplate>& Templates() const { return status.Templates; }

    /// Asks the server anew. Answers whether there is a page, and which.
    void Sync(const Action<bool, std::string>& callback);

    void Initialize(const Config& config) override;
    void Connect() override;
    void Disconnect(bool) override { status = {}; }

private:
    std::unique_ptr<MOTDAPI> api;
    MOTDConfig config;
    MOTDStatus status;
};

}  // namespace QZ::Lumox
