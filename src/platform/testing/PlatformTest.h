#pragma once

#include "engine/testing/SceneTest.h"
#include "practice/GameServer.h"
#include "service/EndPoint.h"
#include "service/Hub.h"
#include "service/login/LoginManager.h"

namespace QZ::Lumox {

/// A player who has just logged in, and can do so again with other data.
class PlatformTest : public SceneTest {
protected:
    /// Begins a new session whose login data has these entries, too. None stands for an entry that is missing.
    void LogIn(const Table& entries) {
        Begin(entries);
        RunFramesUntil([&] { return hub.State() == HubState::Connected; });
    }
    /// The same where a manager ends the session before it has begun. Gives the error lines.
    std::vector<std::string> FailToLogIn(const Table& entries) {
        Begin(entries);
        std::vector<std::string> lines;
        RunFramesUntil([&] {
            for (std::string& line : TakeErrors()) lines.push_back(std::move(line));
            return std::ranges::any_of(lines, [](auto& line) { return line.starts_with("Lumox Fatal Error"); });
        });
        return lines;
    }

    /// What was asked since the last call, apart from the login itself and the websockets.
    std::vector<practice::ApiRequest> TakeRequests() {
        auto requests = game.TakeRequests();
        std::erase_if(requests, [](const practice::ApiRequest& request) {
            return request.path.starts_with("/auth/") || request.path.starts_with("/miner/") ||
                   request.method == "CALL";
        });
        return requests;
    }
    std::vector<std::string> TakePaths() {
        std::vector<std::string> paths;
        for (const auto& request : TakeRequests()) paths.push_back(request.path);
        return paths;
    }

    practice::GameServer game;
    Hub& hub = Hub::Instance();

private:
    void Begin(const Table& entries) {
        Table data{{"user", Table{{"uid", 1}, {"name", "Mira"}, {"wid", 1}, {"level", 1}}},
                   {"push", Table{{"websocket", "${socket}/push"}}},
                   {"chat", Table{{"url", "${socket}/chat"}}}};
        for (const auto& [name, value] : entries) data.Set(name, value);
        game.Answer("/auth/accountData", data);
        hub.Disconnect(false);
        game.TakeRequests();
        LoginManager::Instance().Enumerate();
    }
};

}  // namespace QZ::Lumox
