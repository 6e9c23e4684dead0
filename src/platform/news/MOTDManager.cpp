/*
 * Keeps the status of the MOTD, taken from the login data or, if it isn't there, fetched from the
 * server.
 */
#include "platform/news/MOTDManager.h"

#include "engine/base/Describe.h"
#include "service/Config.h"
#include "service/login/LoginManager.h"

namespace QZ::Lumox {

DESCRIBE_MEMBERS(MOTDManager)

void MOTDManager::Initialize(const Config& all) {
    config = all.GetConfig<MOTDConfig>();
    api = std::make_unique<MOTDAPI>();
}

void MOTDManager::Connect() {
    // Without a table here, the manager is connected only once Sync's reply has come, whatever it
    // says.
    const Value& data = LoginManager::Instance().LoginData()["motd"];
    // The game can do without it.
    if (!data.As<Table>()) return Sync([this](bool, const std::string&) { State = SubSystemState::Connected; });
    status = MOTDStatus(data);
    State = SubSystemState::Connected;
}

void MOTDManager::Sync(const Action<bool, std::string>& callback) {
    const auto onReply = [this, callback](const std::string&, const Value& data) {
        // The status is replaced first, since IsActive and Url are to tell the callback of the new
        // one.
        status = MOTDStatus(data);
        callback(IsActive(), Url());
    };
    api->FetchStatus(config.TemplatesWithStatus, {this, onReply});
}

}  // namespace QZ::Lumox
