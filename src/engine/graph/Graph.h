#pragma once

#include "engine/assets/DataAsset.h"

#include <string>
#include <vector>

namespace engine {

/// What a StateMachine runs, as a ".data.json" file. It begins in the first state; "on" says which event leads to which
/// state, in one state or, below them, in all that don't say otherwise:
///
///     {
///         "@class": "Graph",
///         "variables": {"prey": null, "patience": 2.5},
///         "states": [
///             {"name": "Wait", "actions": ["Idle", {"@class": "Watch", "storeSeen": "$prey", "onSeen": "SEEN"}],
///              "on": {"SEEN": "Hunt"}},
///             {"name": "Hunt", "actions": [{"@class": "Chase", "target": "$prey", "seconds": "$patience"}],
///              "on": {"FINISHED": "Wait"}},
///         ],
///         "on": {"DIED": "Lie"},
///     }
///
/// The members of an action are those of its class, and follow the rules of templates. Paths start at the object that
/// the machine runs on.
class Graph : public DataAsset {
    DESCRIBE(Graph, DataAsset)
public:
    struct State {
        DESCRIBE_RECORD(State)
        std::string name;
        /// Class names, or tables with the inputs behind the class.
        List actions;
        Table on;
    };

    std::vector<State> states;
    Table on;
    /// Names and first values. Each machine has its own variables.
    Table variables;
    /// All machines share these. The first graph that names one gives it its value.
    Table globals;
    /// The assets that actions name by their paths. They are loaded and kept with the graph, since its bundle may be
    /// closed before a machine begins.
    List assets;

protected:
    void OnLoaded(AssetFile& file) override;
};

}  // namespace engine
