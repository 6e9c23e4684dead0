#pragma once

#include "practice/Server.h"

#include <memory>

namespace practice {

/// A player who has just logged in to a server of this machine, for tests of what comes then:
///
///     class MailTest : public SceneTest {
///     protected:
///         practice::Game game{{"MailBoxManager"}};
///     };
///
/// There are the managers of all lower folders, and those that are named here. At its end the game resets the program.
class Game : public Server {
public:
    explicit Game(std::vector<std::string> managers = {}, Options options = {});
    ~Game();

    /// Ends the session and begins another one. Throws with the reason when the login fails.
    void LogInAgain();

    /// Nothing is on its way to the server or back: RunFramesUntil(practice::Game::IsIdle)
    static bool IsIdle();

private:
    void LogIn();

    const std::shared_ptr<class Player> player;
};

/// Gives a test program what the client is delivered with: texts, pictures, its version and its keys.
void DeliverProgram();

}  // namespace practice
