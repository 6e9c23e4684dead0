/*
 * Passes rules on to four schedulers and ties them to the session. Connect() prepares them and
 * sets the daily resets anew, and Update() drives all but these, which are looked at only when
 * GetRefreshed() asks.
 */
#include "shell/refresh/AutoRefreshingManager.h"

#include "core/runtime/Time.h"
#include "engine/base/Describe.h"
#include "service/login/LoginManager.h"

namespace game {

DESCRIBE_MEMBERS(AutoRefreshingManager)

void AutoRefreshingManager::AddCronRefreshExcuter(const std::string& name, const Table& rule) {
    AddCronRefreshExcuter(CronRefreshExcuter(name, rule));
}
void AutoRefreshingManager::AddCronRefreshExcuter(CronRefreshExcuter excuter) {
    crons.AddCronRefreshExcuter(std::move(excuter));
}
void AutoRefreshingManager::RemoveCronRefreshExcuter(std::string_view name) {
    crons.RemoveCronRefreshExcuter(name);
}

void AutoRefreshingManager::Initialize(const QZ::Lumox::Config&) {
    // Scheduled actions belong to the player, not to the connection, so Disconnect() leaves them
    // alone and they end here.
    QZ::Lumox::LoginManager::Instance().OnPlayerLeft.Add({this, [this] { deltaActions.End(); }});
}

void AutoRefreshingManager::Connect() {
    crons.InitRefresher();
    deltaTimes.InitRefresher();
    // Without this, connecting again would add the three resets below a second time.
    dailyResets.End();
    const DateTime now = QZ::Time::LocalNow();
    // Counting starts at the moment of connection: a 05:00 that has already passed today isn't
    // reported.
    dailyResets.AddRefreshExcuter({"changeUser", now, 5, 0});
    dailyResets.AddRefreshExcuter({"allianceDonate", now, 5, 0});
    dailyResets.AddRefreshExcuter({"signin", now, 0, 0});
    SubSystem::Connect();
}

void AutoRefreshingManager::Disconnect(bool) {
    crons.End();
    deltaTimes.End();
    dailyResets.End();
}

void AutoRefreshingManager::Update() {
    crons.Update();
    deltaTimes.Update();
    deltaActions.Update();
}

}  // namespace game
