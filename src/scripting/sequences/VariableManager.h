#pragma once

#include "scripting/sequences/Node.h"

#include <map>
#include <string>

namespace QZ::Sequence {

/// The values that all sequences of a scene share by their names. A scene has one such component.
class VariableManager : public engine::Component {
    DESCRIBE(VariableManager, engine::Component)
public:
    /// The one that was created last, or null.
    static VariableManager* Instance();

    virtual Value GetVariable(const std::string& name) const { return values[name]; }
    /// Tells the nodes that were added under the name.
    void SetVariable(const std::string& name, const Value& value);
    void RemoveVariable(const std::string& name) { values.Remove(name); }
    /// A value that is missing, or no number, is set to the default.
    double GetNumber(const std::string& name, double defaultValue);
    std::string GetString(const std::string& name, const std::string& defaultValue);

    /// A node is told once, however often it was added.
    void AddNode(Node& node, const std::string& name);
    void RmvNode(Node& node, const std::string& name);

    /// Adds all values to the table.
    void Save(Table& table) const;
    /// Takes the place of all values; nobody is told.
    void Load(const Table& table);

    void OnCreated() override;
    void OnDestroyed() override;

private:
    Table values;
    std::map<std::string, std::vector<Ref<Node>>> listeners;
};

}  // namespace QZ::Sequence
