#pragma once

#include "core/runtime/Action.h"
#include "service/Config.h"
#include "service/Manager.h"
#include "service/login/LoginState.h"

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace QZ::Lumox {

class EndPoint;

ENUM(HubState, Idle, LogginIn, Connecting, Connected)

/// Owns the endpoint to the game server and all managers, updates them in each frame, and connects and disconnects them
/// with each session.
class Hub : public Tracked {
public:
    /// Makes the one hub. When there is one already it is kept, and the new configuration ignored.
    static Hub& Create(Config config);
    static bool Exists();
    /// Throws when there is none.
    static Hub& Instance();
    ~Hub() override;

    const Lumox::Config& Config() const { return config; }
    /// The language in which the server writes to the player, from the next login on.
    void SetLocale(Language locale) { config.Locale = locale; }
    HubState State() const { return state; }
    EndPoint& ApiEndPoint() const { return *apiEndPoint; }

    /// Makes a manager of this class and takes it in.
    Manager& AddManager(const Class& type);
    /// Takes in a manager that is initialized already.
    Manager& AddManager(std::unique_ptr<Manager> manager);

    /// The first manager that is of this class, derives from it or implements it; null when there is none.
    template <class T>
    T* GetManager() const {
        for (auto& manager : managers) {
            if (auto* found = dynamic_cast<T*>(manager.get())) return found;
        }
        return nullptr;
    }
    Manager* GetManager(const Class& type) const;
    /// By the name of its class.
    Manager* GetManager(std::string_view name) const;

    /// Ends the session with an error, which the player is shown. The login is kept unless the player is logged out,
    /// too.
    void FatalError(const std::string& error, bool isLogout = false);
    /// Ends the session without one.
    void Disconnect(bool isLogout);

    /// Called by the LoginManager when its state has changed.
    void OnLoginStateChanged(LoginState value);

    /// To be called when the program goes to the background and when it comes back.
    void OnPause(bool paused);
    /// Keeps the session as it is while the program is in the background.
    bool RunInBackground = false;

    /// Raised in each frame, after the managers' updates.
    Action<> OnUpdate;

private:
    friend struct HubSteps;
    explicit Hub(Lumox::Config config);

    void Initialize();
    void AddManagers(const std::vector<std::string>& names);
    void Update();
    void Connect();
    void CheckConnections();
    void EndSession(bool isLogout, bool wasConnected);
    void Tell(const Action<LoginListener&>& event) const;
    void EnterBackground();
    void EnterForeground();
    void Resume();

    Lumox::Config config;
    HubState state = HubState::Idle;
    LoginState loginState = LoginState::Disconnected;
    std::unique_ptr<EndPoint> apiEndPoint;
    std::vector<std::unique_ptr<Manager>> managers;
    std::vector<SubSystem*> subSystems;
    std::vector<Updatable*> updatables;
    /// Set while a session ends: a callback whose request is dropped could otherwise end it again.
    bool isEnding = false;

    bool wasLoggedIn = false;
    bool wasServiceActive = false;
    /// The server's time; 0 while the program is in the foreground.
    int32_t enteredBackground = 0;
};

}  // namespace QZ::Lumox
