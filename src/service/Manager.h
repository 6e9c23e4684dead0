#pragma once

#include "core/Names.h"
#include "engine/base/Enum.h"
#include "engine/base/Object.h"
#include "engine/frame/Task.h"

#include <string>

namespace QZ::Lumox {

struct Config;

/// A service of the game that lives as long as the hub: friends, mail, the shop. The hub makes it from its class and
/// tells it about the stages of a session; override what you need.
class Manager : public Object {
public:
    static const Class& StaticClass();
    /// The hub's name, just as a component has the name of its object.
    const std::string& GetName() const override;

    /// Called once, after the hub has created the manager. Managers earlier in the hub's list are already initialized.
    virtual void Initialize(const Config&) {}
    /// A player is signed in and all managers are connected.
    virtual void OnLoggedIn() {}
    /// The program goes to the background in the middle of a session, and comes back.
    virtual void OnEnteredBackground() {}
    virtual void OnEnteredForeground() {}
    /// Handles a push message of the server, which is addressed to this manager by its class name. The login's reply
    /// can already contain messages; they arrive before Connect.
    virtual void Async(const std::string& /*message*/, const Value& /*payload*/) {}
    /// The program ends.
    virtual void Dispose() {}

    /// Starts a task that ends with the manager at the latest.
    TaskHandle StartTask(Task task);
};

ENUM(SubSystemState, Disconnected, Connecting, Connected, Error)

/// A manager that must have its data before a session begins. The session ends when one of them fails.
class SubSystem : public Manager {
public:
    static const Class& StaticClass();

    SubSystemState State = SubSystemState::Disconnected;

    /// Called at each login. A manager that must wait for data sets State when it has it; there is no time limit.
    virtual void Connect() { State = SubSystemState::Connected; }
    /// The session has ended, maybe because the player logged out. The next one begins with another Connect; it can be
    /// another player's in any case.
    virtual void Disconnect(bool /*isLogout*/) {}

protected:
    /// Ends the session. The player is shown the text, which may be the id of one.
    void FatalError(const std::string& error);
};

/// Second base class of managers that need a call in every frame of a session.
class Updatable {
public:
    virtual ~Updatable() = default;
    virtual void Update() = 0;
    /// True to be called when nobody is signed in, too.
    virtual bool UpdateOffline() const { return false; }
};

/// The hub's manager of a class; throws when it has none.
Manager& GetManager(const Class& type);

}  // namespace QZ::Lumox

/// In the class of a manager: makes it known by its name, and gives the one that the hub has with
/// MailBoxManager::Instance(). Its source file says DESCRIBE_MEMBERS(MailBoxManager).
#define MANAGER(Type, Base)                                                    \
    DESCRIBE(Type, Base)                                                       \
public:                                                                        \
    static Type& Instance() {                                                  \
        return static_cast<Type&>(QZ::Lumox::GetManager(Type::StaticClass())); \
    }                                                                          \
                                                                               \
private:
