#pragma once

#include "engine/base/Delegate.h"
#include "engine/base/maths/Maths.h"
#include "engine/base/maths/Rect.h"

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

/// Services of a phone's operating system. On other machines they only record their calls and log that nothing happens;
/// tests can answer in the phone's place.
namespace engine {

/// Reminders that appear while the game isn't running.
struct Notifications {
    struct Reminder {
        std::string title;
        std::string text;
        /// In seconds since 1970, universal time.
        int64_t time = 0;
        bool repeatsDaily = false;
    };
    std::vector<Reminder> scheduled;

    void Schedule(const Reminder& reminder);
    void Clear() { scheduled.clear(); }
};

/// Web pages inside the game. The calls give false when there is no web view.
struct WebView {
    bool isThere = false;
    /// The address of the last page, or "" once it was closed.
    std::string page;
    /// The tabs around a full-screen page, as JSON, or the area of a popup.
    std::string tabs;
    Rect place;
    int32_t option = 0;

    bool ShowFullscreen(const std::string& address, const std::string& tabsAround);
    /// The option is a number that the phone's own web view knows.
    bool ShowPopup(const std::string& address, int32_t popupOption, const Rect& where);
    bool ClosePopup();

private:
    bool Answer() const;
};

/// Catches crashes that end the program.
struct CrashHelper {
    /// The report of the last crash, or "".
    std::string lastCrash;
    std::vector<std::string> alerts;

    /// Shows a text that the person has to confirm.
    void Alert(const std::string& text);
};

/// Reports installations and their success to an advertising partner.
struct Attribution {
    std::vector<std::string> events;

    void Report(const std::string& event);
};

/// Permissions that the user must grant, by the system's own names.
struct Permissions {
    std::vector<std::string> requested;

    void Request(const std::string& permission);
};

/// The phone's own game service, with friends, scores and achievements.
struct GameCentre {
    struct User {
        std::string id;
        std::string name;
        bool isAuthenticated = false;
    };
    std::optional<User> user;
    /// Gets the answer to the last Authenticate(), whether it worked.
    Delegate<void(bool)> onAuthenticated;

    void Authenticate(const Delegate<void(bool)>& done);
    void ShowLeaderboards();
    void ShowAchievements();
};

/// How the person holds the phone. Without such a sensor it lies still, and `isOn` stays false.
struct Gyroscope {
    bool isOn = false;
    Quat attitude;
    Vec3 gravity = -worldUp;
};

struct Phone {
    Notifications notifications;
    WebView webView;
    CrashHelper crashHelper;
    Attribution attribution;
    Permissions permissions;
    GameCentre gameCentre;
    Gyroscope gyroscope;
};
Phone& GetPhone();

}  // namespace engine
