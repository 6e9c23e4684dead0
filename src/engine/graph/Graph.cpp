/*
 * Checks a graph when it is loaded and looks up the assets that its actions name. Transitions to
 * unknown states are only logged, and loading goes on. The inputs of an action are walked side by
 * side with the fields of its class, since only the field tells whether a text is a path or plain
 * text.
 */
#include "engine/graph/Graph.h"

#include "engine/assets/AssetReader.h"
#include "engine/assets/ObjectTemplate.h"
#include "engine/assets/Resources.h"
#include "engine/base/Describe.h"
#include "engine/base/system/Log.h"

#include <algorithm>

namespace engine {

DESCRIBE_MEMBERS(Graph::State, name, actions, on)
DESCRIBE_MEMBERS(Graph, states, on, variables, globals, assets)

namespace {

/// Collects the assets that data names, by the types of the fields that it is for.
class AssetNames {
public:
    AssetNames(AssetSource& source, List assets) : source(source), assets(std::move(assets)) {}

    // Names that the class has no field for are passed over.
    void FindInMembers(const Table& data, const Class& type) {
        for (const auto& [name, value] : data) {
            if (const Field* field = type.FindField(name)) Find(value, *field->type);
        }
    }

private:
    void Find(const Value& data, const FieldType& type) {
        if (auto* path = data.As<std::string>(); path && type.kind == FieldType::Kind::Reference) {
            // A reference without a class of its own is looked up as an ObjectTemplate.
            const Class& wanted = type.target ? *type.target() : ObjectTemplate::StaticClass();
            if (Object* asset = FindAsset(*path, wanted, &source)) assets.Add(asset);
        } else if (auto* items = data.As<List>(); items && type.kind == FieldType::Kind::Sequence) {
            // Goes down into lists and records, so a path in a list of records is found too.
            for (const Value& item : *items) Find(item, *type.item());
        } else if (auto* members = data.As<Table>(); members && type.kind == FieldType::Kind::Record) {
            FindInMembers(*members, *type.target());
        }
    }

    AssetSource& source;
    List assets;
};

}  // namespace

void Graph::OnLoaded(AssetFile& file) {
    Super::OnLoaded(file);
    const auto check = [&](const Table& transitions, const std::string& place) {
        for (const auto& [event, target] : transitions) {
            if (std::ranges::find(states, target.ToText(), &State::name) == states.end())
                LogError(file.path + ": " + place + "on/" + event + ": there is no state \"" + target.ToText() + "\"");
        }
    };
    for (const State& state : states) check(state.on, state.name + "/");
    // The empty place stands for the whole graph: with "DIED" leading to a missing "Lie", the
    // message names "on/DIED", while a state's would begin with "Wait/on/".
    check(on, "");

    AssetNames names(file.source, assets);
    for (const State& state : states) {
        for (const Value& action : state.actions) {
            // An action given as a bare class name has no inputs and is skipped, as is an unknown
            // class.
            auto* inputs = action.As<Table>();
            const Class* type = inputs ? Class::Find((*inputs)["@class"].ToText()) : nullptr;
            if (type) names.FindInMembers(*inputs, *type);
        }
    }
}

}  // namespace engine
