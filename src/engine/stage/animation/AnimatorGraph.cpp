/*
 * Checks a graph once it is loaded and logs states of one layer that share a name or a number. The
 * graph is kept as it is.
 */
#include "engine/stage/animation/AnimatorGraph.h"

#include "engine/assets/AssetReader.h"
#include "engine/base/Describe.h"
#include "engine/base/system/Log.h"

namespace engine {

DESCRIBE_MEMBERS(AnimatorGraph::State, name, clip, speed, number, blend)
DESCRIBE_MEMBERS(AnimatorGraph::Layer, name, weight, states)
DESCRIBE_MEMBERS(AnimatorGraph, layers, parameters, clipFolder)

void AnimatorGraph::OnLoaded(AssetFile& file) {
    Super::OnLoaded(file);
    for (const Layer& layer : layers) {
        for (size_t i = 0; i < layer.states.size(); ++i) {
            // Compares each pair once, the earlier state as the other. Equal names hide equal
            // numbers, and any number of states may have -1.
            for (size_t j = 0; j < i; ++j) {
                const State& state = layer.states[i];
                const State& other = layer.states[j];
                if (state.name == other.name)
                    LogError(file.path + ": " + layer.name + ": there are two states \"" + state.name + "\"");
                else if (state.number == other.number && state.number != -1)
                    LogError(file.path + ": " + layer.name + ": " + other.name + " and " + state.name +
                             " have the same number");
            }
        }
    }
}

}  // namespace engine
