#pragma once

#include "content/texts/Localizer.h"
#include "gamedata/testing/DeliverTables.h"
#include "practice/Game.h"
#include "shell/boot/StateStep.h"
#include "ui/testing/ScreenTest.h"

#include <string>
#include <vector>

namespace game {

/// A test of a feature as the player meets it. He has just logged in: the practice server's texts, tables and data are
/// there, and a `user` in front of the screens presses what he wants:
///
///     class MailTest : public GameTest {
///     protected:
///         MailTest() : GameTest({"MailBoxManager"}) {}
///     };
class GameTest : public ScreenTest {
protected:
    /// With these managers besides those of all lower folders.
    explicit GameTest(std::vector<std::string> managers = {}) : game(LogIn(std::move(managers))) {
        RunSteps(eGameState::Start);
        RunSteps(eGameState::Login);
        game.TakeRequests();
    }

    practice::Game game;

private:
    static practice::Game LogIn(std::vector<std::string> managers) {
        QZ::Localizer::LoadAllFromResources(QZ::Language::English, true);
        DeliverTables();
        managers.insert(managers.begin(), {"GameDataLumoxManager", "DataLookupLumoxManager"});
        return practice::Game(std::move(managers));
    }
    static void RunSteps(eGameState state) {
        const TaskHandle steps = engine::StartTask(StateStep::RunAll(state));
        RunFramesUntil([&] { return !steps.IsRunning(); });
    }
};

}  // namespace game
