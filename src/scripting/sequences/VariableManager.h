#pragma once

#include "scripting/sequences/Node.h"

#include <map>
#include <string>

namespace QZ::Sequence {

/// The values that all sequences of a scene share by their names. A scene has one such component.
class VariableManager : public engine::Component {
    DESCRIBE(VariableManager, engine::Component)
public:
    /// The component that was created last, or null.
    static VariableManager* Instance();

    virtual Value GetVariable(const std::string& name) const { return values[name]; }
    /// Sets the value and notifies the nodes that were added for this name.
    void SetVariable(const std::string& name, const Value& value);
    void RemoveVariable(const std::string& name) { values.Remove(name); }
    /// If the value is missing or isn't a number, it is set to the default first.
    double GetNumber(const std::string& name, double defaultValue);
    std::string GetString(const std::string& name, const std::string& defaultValue);

    /// A node is notified once for each change, even if it was added twice.
    void AddNode(Node& node, const std::string& name);
    void RmvNode(Node& node, const std::string& name);

    /// Adds all values to the table.
    void Save(Table& table) const;
    /// Replaces all values without notifying nodes.
    void Load(const Table& table);

    void OnCreated() override;
    void OnDestroyed() override;

private:
    Table values;
    std::map<std::string, std::vector<Ref<Node>>> listeners;
};

}  // namespace QZ::Sequence
