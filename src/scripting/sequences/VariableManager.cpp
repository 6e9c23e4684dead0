/*
 * Keeps named values and tells the nodes listening to a name when SetVariable changes its value.
 * Reading can write too: a getter that finds no usable value stores the default through
 * SetVariable, so listeners are notified as well.
 */
#include "scripting/sequences/VariableManager.h"

#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/base/text/Numbers.h"

namespace QZ {

DESCRIBE_MEMBERS(Sequence::VariableManager)

}  // namespace QZ

namespace QZ::Sequence {

static Global<Ref<VariableManager>> current;

VariableManager* VariableManager::Instance() {
    return current->Get();
}

void VariableManager::OnCreated() {
    *current = this;
}

void VariableManager::OnDestroyed() {
    // A newer manager may have taken over, and destroying an older one must not clear it.
    if (*current == this) *current = nullptr;
}

void VariableManager::SetVariable(const std::string& name, const Value& value) {
    values.Set(name, value);
    // A copy, because a notified node may add or remove listeners.
    const auto nodes = listeners[name];
    for (const Ref<Node>& node : nodes) {
        if (node) node->GlobalValueChanged();
    }
}

double VariableManager::GetNumber(const std::string& name, double defaultValue) {
    // Parsed from text, so the string "2.5" counts as a number.
    const auto number = ParseDouble(values[name].ToText());
    if (!number) SetVariable(name, defaultValue);
    return number.value_or(defaultValue);
}

std::string VariableManager::GetString(const std::string& name, const std::string& defaultValue) {
    if (!values[name]) SetVariable(name, defaultValue);
    return values[name].ToText();
}

void VariableManager::AddNode(Node& node, const std::string& name) {
    // Removing first keeps the node from being listed twice.
    RmvNode(node, name);
    listeners[name].push_back(&node);
}

void VariableManager::RmvNode(Node& node, const std::string& name) {
    std::erase(listeners[name], &node);
}

void VariableManager::Save(Table& table) const {
    for (const auto& [name, value] : values) table.Set(name, value);
}

void VariableManager::Load(const Table& table) {
    values = Table();
    for (const auto& [name, value] : table) values.Set(name, value);
}

}  // namespace QZ::Sequence
