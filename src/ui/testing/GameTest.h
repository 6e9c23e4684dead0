#pragma once

#include "content/texts/Localizer.h"
#include "core/json/JSON.h"
#include "gamedata/testing/DeliverTables.h"
#include "practice/GameServer.h"
#include "shell/boot/GameComponents.h"
#include "shell/boot/StateStep.h"
#include "ui/testing/ScreenTest.h"

#include <algorithm>
#include <string>
#include <vector>

namespace game {

/// A test of a feature, with a player who has just logged in: the practice server's texts, tables and data are there,
/// and a `user` presses the buttons:
///
///     class MailTest : public GameTest {
///     protected:
///         MailTest() : GameTest({"MailBoxManager"}) {}
///     };
class GameTest : public ScreenTest {
protected:
    /// All of the game's managers that this test program has: MailTest() : GameTest(AllManagers()) {}
    static std::vector<std::string> AllManagers() {
        std::vector<std::string> linked = kGameComponents;
        std::erase_if(linked, [](const std::string& name) { return !Class::Find(name); });
        return linked;
    }

    /// With these managers besides those of all lower folders. The hub makes them in the game's order.
    explicit GameTest(std::vector<std::string> managers = {}) : game(LogIn(std::move(managers))) {
        RunSteps(eGameState::Start);
        RunSteps(eGameState::Login);
        game.TakeRequests();
    }

    /// Runs frames until all requests are answered, including those that the replies cause.
    static void AwaitReplies() {
        for (int round = 0; round < 5; ++round) {
            RunFrames(2, 0.1f);
            RunFramesUntil(practice::GameServer::IsIdle);
        }
    }

    /// The fields of each request that was sent to this path since the last call.
    std::vector<Table> TakeFields(std::string_view path) {
        std::vector<Table> found;
        for (const auto& request : game.TakeRequests()) {
            if (request.path == path) found.push_back(request.data);
        }
        return found;
    }
    /// Waits for the replies, and returns only the named fields of each request, as a JSON list.
    std::vector<std::string> TakeFields(std::string_view path, std::initializer_list<const char*> names) {
        AwaitReplies();
        std::vector<std::string> found;
        for (const Table& request : TakeFields(path)) {
            List fields;
            for (const char* name : names) fields.Add(request[name]);
            found.push_back(QZ::JSON::Stringify(fields).value());
        }
        return found;
    }

    practice::GameServer game;

private:
    static practice::GameServer LogIn(std::vector<std::string> managers) {
        QZ::Localizer::LoadAllFromResources(QZ::Language::English, true);
        DeliverTables();
        for (const char* always : {"GameDataLumoxManager", "DataLookupLumoxManager"}) {
            if (std::ranges::find(managers, always) == managers.end()) managers.push_back(always);
        }
        std::ranges::stable_sort(managers, {}, [](auto& name) { return std::ranges::find(kGameComponents, name); });
        return practice::GameServer(std::move(managers));
    }
    static void RunSteps(eGameState state) {
        const TaskHandle steps = engine::StartTask(StateStep::RunAll(state));
        RunFramesUntil([&] { return !steps.IsRunning(); });
    }
};

}  // namespace game
