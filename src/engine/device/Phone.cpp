/*
 * Stands in for a phone's services on a machine that has none. Calls store their arguments in the
 * public fields, where tests can look at them, and most log what won't happen. GetPhone() gives
 * access to the one shared set of services.
 */
#include "engine/device/Phone.h"

#include "engine/base/Global.h"
#include "engine/base/system/Log.h"

namespace engine {

static void LogMissing(const std::string& service, const std::string& request) {
    LogInfo("This system has no " + service + ": " + request);
}

void Notifications::Schedule(const Reminder& reminder) {
    scheduled.push_back(reminder);
    LogMissing("reminders", "\"" + reminder.text + "\" will not appear");
}

bool WebView::ShowFullscreen(const std::string& address, const std::string& tabsAround) {
    // The fields are set even if there is no web view, so a test can see what was asked for.
    page = address;
    tabs = tabsAround;
    return Answer();
}

bool WebView::ShowPopup(const std::string& address, int32_t popupOption, const Rect& where) {
    page = address;
    option = popupOption;
    place = where;
    return Answer();
}

bool WebView::ClosePopup() {
    page = "";
    return Answer();
}

// Gives the common result of the calls above, which store their arguments before they come here.
bool WebView::Answer() const {
    // Not the address, which carries the player's session.
    if (!isThere) LogMissing("web view", "no page opens or closes");
    return isThere;
}

void CrashHelper::Alert(const std::string& text) {
    alerts.push_back(text);
    LogMissing("alerts", text);
}

void Attribution::Report(const std::string& event) {
    events.push_back(event);
    LogMissing("attribution service", "\"" + event + "\" is not reported");
}

void Permissions::Request(const std::string& permission) {
    requested.push_back(permission);
    LogMissing("permissions", "\"" + permission + "\" needs none");
}

// Only keeps the delegate and doesn't call it: the answer comes from whoever invokes
// `onAuthenticated` later, as a test may do.
void GameCentre::Authenticate(const Delegate<void(bool)>& done) {
    onAuthenticated = done;
}

void GameCentre::ShowLeaderboards() {
    LogMissing("game centre", "the leaderboards stay closed");
}

void GameCentre::ShowAchievements() {
    LogMissing("game centre", "the achievements stay closed");
}

Phone& GetPhone() {
    static Global<Phone> phone;
    return *phone;
}

}  // namespace engine
