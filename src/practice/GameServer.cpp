/*
 * Runs the client inside a test and logs a player in to the practice server. The constructor
 * creates the Hub with a Player as its login listener, and LogIn starts the login and then runs
 * frames until the Hub is connected. Meanwhile the listener's callbacks choose an authenticator
 * and a world, or leave an error text that LogIn polls.
 */
#include "practice/GameServer.h"

#include "core/util/Symbols.h"
#include "engine/assets/Resources.h"
#include "engine/base/Global.h"
#include "engine/device/Folders.h"
#include "engine/frame/Frame.h"
#include "service/Hub.h"
#include "service/login/Authenticator.h"
#include "service/login/DefaultLoginListener.h"
#include "service/login/LoginManager.h"

#include <algorithm>
#include <cstdlib>
#include <thread>

namespace practice {

using namespace QZ::Lumox;

/// Logs in with the first authenticator, and enters the default world.
class Player : public DefaultLoginListener {
public:
    void OnEnumerate(const std::vector<std::shared_ptr<Authenticator>>& authenticators) override {
        // There must be at least one authenticator, since front() needs an element.
        LoginManager::Instance().Login(*authenticators.front());
    }
    void OnAuthorized(Authenticator&, Account&) override {
        const auto& worlds = LoginManager::Instance().GameWorlds();
        const auto usual = std::ranges::find(worlds, true, &GameWorld::Default);
        // If no world is marked as default, the id 0 is sent.
        LoginManager::Instance().EnterGame({{"worldId", usual == worlds.end() ? 0 : usual->Id}});
    }
    void OnLoginFailed(const std::string& text) override { error = text; }

    // Empty unless a login has failed. LogIn clears it before each attempt, or an old failure
    // would end the new one at once.
    std::string error;
};

QZ::Language GetTestLanguage() {
    const char* variable = std::getenv("GALLERY_LANGUAGE");
    for (const auto& [language, name] : QZ::Symbols::LanguageStr) {
        // An unset variable or an unknown code falls through to English.
        if (variable && QZ::Symbols::GetLumoxCode(language) == variable) return language;
    }
    return QZ::Language::English;
}

void DeliverProgram() {
    AddAssetFolder(GetFolders().packaged);
}

GameServer::GameServer(std::vector<std::string> managers, Options options)
    : Server(std::move(options)), player(std::make_shared<Player>()) {
    DeliverProgram();
    Config config = GetConfig();
    config.LoginConfig.Listener = player;
    config.Locale = GetTestLanguage();
    config.GameComponents = std::move(managers);
    Hub::Create(std::move(config));
    LogIn();
    // Waits for the requests that managers send after a login, so that they aren't among those of the test.
    for (int milliseconds = 0; milliseconds < 10'000 && !IsIdle(); ++milliseconds) {
        RunFrame(0.001f);
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    TakeRequests();
}

// Keeps the same Hub and Player. Unlike the constructor, it neither waits for the managers'
// requests nor takes them away.
void GameServer::LogInAgain() {
    Hub::Instance().Disconnect(false);
    LogIn();
}

// Also true without a Hub, so a wait for it ends after the globals are reset.
bool GameServer::IsIdle() {
    return !Hub::Exists() || !Hub::Instance().ApiEndPoint().ServiceActive();
}

void GameServer::LogIn() {
    player->error.clear();
    LoginManager::Instance().Enumerate();
    for (int milliseconds = 0; Hub::Instance().State() != HubState::Connected; ++milliseconds) {
        // Gives up after about 10,000 rounds of at least a millisecond each. After such a timeout
        // the message has no reason at its end.
        if (milliseconds > 10'000 || !player->error.empty())
            throw std::runtime_error("the practice game can't begin: " + player->error);
        RunFrame(0.001f);
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
}

// The body runs before the Server base is destroyed.
GameServer::~GameServer() {
    // Otherwise the client would log errors about the missing server.
    ResetGlobals();
}

}  // namespace practice
