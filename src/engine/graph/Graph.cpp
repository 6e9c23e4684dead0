#include "engine/graph/Graph.h"

#include "engine/assets/AssetLoader.h"
#include "engine/base/Describe.h"
#include "engine/base/Log.h"

#include <algorithm>

namespace engine {

DESCRIBE_MEMBERS(Graph::State, name, actions, on)
DESCRIBE_MEMBERS(Graph, states, on, variables, globals)

void Graph::OnLoaded(AssetFile& file) {
    Super::OnLoaded(file);
    const auto check = [&](const Table& transitions, const std::string& place) {
        for (const auto& [event, target] : transitions) {
            if (std::ranges::find(states, target.ToText(), &State::name) == states.end())
                LogError(file.path + ": " + place + "on/" + event + ": there is no state \"" + target.ToText() + "\"");
        }
    };
    for (const State& state : states) check(state.on, state.name + "/");
    check(on, "");
}

}  // namespace engine
