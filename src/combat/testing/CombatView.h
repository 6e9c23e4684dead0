#pragma once

#include "engine/assets/Resources.h"
#include "engine/graph/Graph.h"
#include "engine/graph/StateMachine.h"
#include "shell/events/GameStateEvents.h"

namespace game {

/// Pretends that the running game shows the combat view. Returns the object with its flow.
inline SceneObject& EnterCombatView() {
    Graph& graph = NewAsset<Graph>("Flow");
    graph.states.emplace_back().name = "CombatView";
    graph.globals.Set("StartFTE", false);
    SceneObject& flow = SceneObject::Create("Flow");
    flow.SetActive(false);
    flow.Add<StateMachine>().graph = &graph;
    flow.SetActive(true);
    // Creates the graph's variables.
    flow.Get<StateMachine>()->GetVariable<bool>("");
    GetGameStateHooks().getState = [] { return std::optional(eGameState::LoadGame); };
    GetGameStateHooks().getFlow = [flow = Ref(&flow)] { return flow ? flow->Get<StateMachine>() : nullptr; };
    return flow;
}

}  // namespace game
