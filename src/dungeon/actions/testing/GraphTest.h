#pragma once

#include "characters/testing/WorldTest.h"
#include "core/json/JSON.h"
#include "engine/assets/TemplateBuilder.h"
#include "engine/graph/StateMachine.h"

namespace game {

/// A test that runs graphs of actions on the objects of a small world.
class GraphTest : public WorldTest {
protected:
    GraphTest() {
        AddAssetFolder(TESTDATA);
        AddAssetFolder("src/dungeon/testdata");
    }

    using Variables = std::initializer_list<std::pair<std::string_view, Value>>;

    /// Starts a graph, given as in its file. The values are for the variables that the graph declares.
    static StateMachine& Run(SceneObject& owner, const std::string& text, Variables values = {}) {
        auto& graph = NewAsset<Graph>("test");
        TemplateBuilder builder("test", nullptr);
        builder.Fill(graph, *QZ::JSON::Parse(text).As<Table>());
        builder.Finish();
        return Begin(owner, graph, values);
    }
    static StateMachine& RunFile(SceneObject& owner, const char* path, Variables values = {}) {
        return Begin(owner, *LoadAsset<Graph>(path), values);
    }

    /// Runs a graph with one state that has these actions, and one state for each event that they may fire.
    static StateMachine& RunState(SceneObject& owner, const std::string& actions, Variables values = {}) {
        Table variables;
        for (const auto& [name, value] : values) variables.Set(name, Value());
        return Run(owner,
                   R"({"variables": )" + QZ::JSON::Stringify(variables).value() +
                       R"(, "states": [{"name": "Busy", "actions": [)" + actions +
                       R"(], "on": {"YES": "Yes", "NO": "No", "FINISHED": "Done"}},
                       {"name": "Yes"}, {"name": "No"}, {"name": "Done"}]})",
                   values);
    }

    template <class T>
    static T Read(StateMachine& machine, std::string_view name) {
        return machine.GetVariable<T>(name).Get();
    }

private:
    static StateMachine& Begin(SceneObject& owner, Graph& graph, Variables values) {
        auto& machine = owner.Add<StateMachine>();
        machine.graph = &graph;
        for (const auto& [name, value] : values) machine.GetVariable<Value>(name).Set(value);
        RunFrame(kFrame);
        return machine;
    }
};

}  // namespace game
