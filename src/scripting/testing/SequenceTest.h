#pragma once

#include "engine/testing/Calls.h"
#include "engine/testing/SceneTest.h"
#include "scripting/sequences/Component.h"

namespace QZ::Sequence {

/// Builds a graph and runs it. Nodes of the class "Note" record their text when their entry "Take" is called.
class SequenceTest : public SceneTest {
protected:
    GraphModel graph;

    /// Adds a node and returns its id.
    int32_t Add(std::string type, const Table& properties = {}) {
        return graph.AddNode({.runtimeTypeName = std::move(type), .properties = properties}).id;
    }
    void Link(int32_t outId, std::string outName, int32_t inId, std::string inName) {
        graph.Links.push_back({outId, std::move(outName), inId, std::move(inName)});
    }
    /// Records the calls of these triggers, by their names.
    void Note(int32_t node, const std::vector<std::string>& triggers) {
        for (const std::string& trigger : triggers) Link(node, trigger, Add("Note", {{"text", trigger}}), "Take");
    }
    /// Links a slot to a new number variable, and returns its id.
    int32_t FillNumber(int32_t node, const std::string& slot, float value) {
        const int32_t number = Add("SequenceVariable_Number", {{"IntialValue", value}});
        Link(number, "Value", node, slot);
        return number;
    }
    /// The same for an object of the scene.
    int32_t FillObject(int32_t node, const std::string& slot, const std::string& name) {
        const int32_t object = Add("SequenceVariable_SceneObject", {{"Name", name}});
        Link(object, "Value", node, slot);
        return object;
    }

    /// Creates a sequence with the graph built so far.
    Component& Make(std::string name = "sequence") {
        auto& component = SceneObject::Create(std::move(name)).Add<Component>();
        component.graph = graph;
        return component;
    }
    Component& Start(std::string name = "sequence") {
        Component& component = Make(std::move(name));
        component.StartSequence();
        return component;
    }

    static Value Get(const Component& sequence, int32_t variable) {
        return dynamic_cast<Variable&>(*sequence.GetNode(variable)).GetValue();
    }
    static void Set(const Component& sequence, int32_t variable, const Value& value) {
        dynamic_cast<Variable&>(*sequence.GetNode(variable)).SetValue(value);
    }
    /// Calls an entry, as a link would.
    static void Call(const Component& sequence, int32_t node, std::string_view entry) {
        EXPECT_TRUE(CallMethod(*sequence.GetNode(node), entry, {})) << entry;
    }
};

}  // namespace QZ::Sequence
