#pragma once

#include "practice/Server.h"

#include <memory>

namespace practice {

/// A practice server with a player who has just logged in, for tests:
///
///     class MailTest : public SceneTest {
///     protected:
///         practice::GameServer game{{"MailBoxManager"}};
///     };
///
/// Creates the managers of all lower folders and those in the list. The destructor resets all global state.
class GameServer : public Server {
public:
    explicit GameServer(std::vector<std::string> managers = {}, Options options = {});
    ~GameServer();

    /// Ends the session and starts another one. Throws an error with the reason if the login fails.
    void LogInAgain();

    /// True if no request is waiting for its reply. Use: RunFramesUntil(practice::GameServer::IsIdle)
    static bool IsIdle();

private:
    void LogIn();

    const std::shared_ptr<class Player> player;
};

/// English, or what GALLERY_LANGUAGE names for pictures, such as "zh-CN".
QZ::Language GetTestLanguage();

/// Gives a test program the files that are delivered with the client: texts, pictures, the version and the keys.
void DeliverProgram();

}  // namespace practice
