/*
 * Collects the steps of each state and runs them as coroutines. Constructors fill the map, RunAll
 * picks a state's entries, and RunStep repeats each until it succeeds.
 */
#include "shell/boot/StateStep.h"

#include "core/runtime/Debug.h"
#include "shell/boot/GameState.h"

#include <map>
#include <stdexcept>
#include <utility>

namespace game {

// The steps are constants of the program, so they outlive every reset of its state.
static std::map<std::pair<eGameState, std::string_view>, StateStep::Run>& Steps() {
    // Created at first use, because constants of other source files register here in no fixed
    // order.
    static auto* steps = new std::map<std::pair<eGameState, std::string_view>, StateStep::Run>;
    return *steps;
}

StateStep::StateStep(eGameState state, std::string_view name, Run run) {
    if (state < eGameState::Download || state > eGameState::LoadGame)
        throw std::logic_error("the state of the step " + std::string(name) + " runs no steps");
    // The key only views the name, so that must outlive the map. A second step with the same state
    // and name is ignored.
    Steps().emplace(std::pair(state, name), run);
}

static Task RunStep(std::string name, StateStep::Run run) {
    while (true) {
        Answer<bool> hasWorked;
        try {
            run(hasWorked.Callback());
        } catch (...) {
            // A handler can't contain co_await, so an error becomes the answer false and is dealt
            // with below.
            LogCaught(name);
            hasWorked.Callback()(false);
        }
        if (co_await hasWorked) co_return;
        QZ::Debug::LogWarning("{0} has failed: the player is asked to try again", name);
        co_await GameState::ShowNetworkRetryDialog();
    }
}

Task StateStep::RunAll(eGameState state) {
    for (const auto& [key, run] : Steps()) {
        if (key.first == state) co_await RunStep(std::string(key.second), run);
    }
}

}  // namespace game
