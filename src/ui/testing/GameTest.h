#pragma once

#include "content/texts/Localizer.h"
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
