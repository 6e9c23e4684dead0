/*
 * Finds out which part of a node class a name in a graph stands for, and decides which of these
 * parts may be linked. Pin::Find looks the name up among a class's fields and methods and derives
 * the kind of pin from what it finds; FindProperty and ValidateLink build on its answer. Menu
 * items add themselves to one shared list when they are constructed, and that list supplies the
 * value types of variables and the labels for editors.
 */
#include "scripting/sequences/Pins.h"

#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/text/Numbers.h"
#include "scripting/sequences/GraphModel.h"
#include "scripting/sequences/Node.h"

#include <algorithm>
#include <stdexcept>

namespace QZ::Sequence {

/// A list of pins in data can't be longer than this.
constexpr int32_t kMostPins = 1000;

// "Triggers[2]" gives the name "Triggers" and the index 2, while "Out" gives a name without an
// index. An index from 0 to 999 is accepted; a larger one gives no result at all, which callers
// can tell from a missing index.
std::optional<LinkEnd> LinkEnd::Parse(std::string_view text) {
    const size_t bracket = text.find('[');
    if (bracket == std::string_view::npos) return LinkEnd{std::string(text), {}};
    const std::string_view digits = text.substr(bracket + 1, text.find(']', bracket) - bracket - 1);
    const auto index = ParseInt32(digits);
    if (!index || *index < 0 || *index >= kMostPins) return {};
    return LinkEnd{std::string(text.substr(0, bracket)), size_t(*index)};
}

namespace {

struct SlotKind {
    const FieldType* type;
    Direction direction;
    ValueType valueType;
};

/// The slot that fields of the type are; null for other fields.
const SlotKind* FindSlotKind(const FieldType& type) {
    // ObjectOutput derives from ObjectSlot but needs its own row, since the search compares the
    // addresses of types and knows nothing of base classes. The table is static because callers
    // get a pointer into it.
    static const SlotKind kinds[] = {{&TypeOf<AnySlot>(), Direction::In, ValueType::Any},
                                     {&TypeOf<NumberSlot>(), Direction::In, ValueType::Number},
                                     {&TypeOf<ObjectSlot>(), Direction::In, ValueType::GameObject},
                                     {&TypeOf<ObjectOutput>(), Direction::Out, ValueType::GameObject}};
    const auto found = std::ranges::find(kinds, &type, &SlotKind::type);
    return found == std::end(kinds) ? nullptr : found;
}

// A static inside a function is built at the first call, so menu items that are globals of other
// files can register in any order.
std::vector<const MenuItem*>& MenuItems() {
    static std::vector<const MenuItem*> items;
    return items;
}

std::string_view FieldName(std::string_view end) {
    return end.substr(0, end.find('['));
}

}  // namespace

Pin Pin::Find(const Class& nodeClass, std::string_view name) {
    // A variable node is itself a pin, named "Value" or by an empty name. It keeps the default
    // direction, InOut.
    if (nodeClass.Is(Variable::StaticClass()) && (name.empty() || name == "Value")) {
        const MenuItem* item = MenuItem::Find(nodeClass);
        return {.type = LinkType::Variable, .valueType = item ? item->variableType : ValueType::Any};
    }
    if (const Field* field = nodeClass.FindField(FieldName(name))) {
        const bool isList = field->type->kind == FieldType::Kind::Sequence;
        // For a list the item type decides: a vector of Trigger is a trigger pin with isList set.
        const FieldType& type = isList ? *field->type->item() : *field->type;
        if (type.kind == FieldType::Kind::Handlers)
            return {.type = LinkType::Trigger, .direction = Direction::Out, .field = field, .isList = isList};
        if (const SlotKind* slot = FindSlotKind(type)) {
            return {.type = LinkType::Variable,
                    .direction = slot->direction,
                    .valueType = slot->valueType,
                    .field = field,
                    .isList = isList};
        }
        // A property ends the search, so a method of the same name isn't considered.
        return {};
    }
    const Method* method = nodeClass.FindMethod(name);
    // Triggers call without arguments, so a method with parameters can't be an entry.
    if (!method || method->parameters > 0) return {};
    return {.type = LinkType::Entry, .direction = Direction::In, .entry = method};
}

const Field* FindProperty(const Class& nodeClass, std::string_view name) {
    const Field* field = nodeClass.FindField(name);
    return field && Pin::Find(nodeClass, name).type == LinkType::None ? field : nullptr;
}

NodeType GetNodeType(const Class& nodeClass) {
    if (nodeClass.Is(Event::StaticClass())) return NodeType::Event;
    if (nodeClass.Is(Action::StaticClass())) return NodeType::Action;
    if (nodeClass.Is(Condition::StaticClass())) return NodeType::Condition;
    if (nodeClass.Is(Variable::StaticClass())) return NodeType::Variable;
    throw std::invalid_argument("Invalid node type of type: " + std::string(nodeClass.name));
}

const Class* GetTypeFromName(std::string_view name) {
    const Class* found = name.empty() ? nullptr : Class::Find(name);
    return found && found->create && found->Is(Node::StaticClass()) ? found : nullptr;
}

MenuItem::MenuItem(const Class& nodeClass, std::string_view path, std::vector<FieldLabel> labels)
    : MenuItem(nodeClass, path, ValueType::Any, std::move(labels)) {}

MenuItem::MenuItem(const Class& nodeClass, std::string_view path, ValueType variableType,
                   std::vector<FieldLabel> labels)
    : nodeClass(nodeClass), path(path), variableType(variableType), labels(std::move(labels)) {
    // The list keeps the address, so an item must stay where it was constructed for as long as the
    // list is searched.
    MenuItems().push_back(this);
}

const FieldLabel* MenuItem::FindLabel(std::string_view field) const {
    const auto found = std::ranges::find(labels, field, &FieldLabel::field);
    return found == labels.end() ? nullptr : &*found;
}

const MenuItem* MenuItem::Find(const Class& nodeClass) {
    for (const MenuItem* item : MenuItems()) {
        if (&item->nodeClass == &nodeClass) return item;
    }
    return nullptr;
}

std::vector<const Class*> MenuItem::GetAllTypes() {
    std::vector<const Class*> classes;
    for (const MenuItem* item : MenuItems()) classes.push_back(&item->nodeClass);
    return classes;
}

std::string EditorName(std::string_view field, const Class& nodeClass) {
    const MenuItem* item = MenuItem::Find(nodeClass);
    const FieldLabel* label = item ? item->FindLabel(field) : nullptr;
    // An entry may hold just a hint and leave its label empty; the name is then split into words
    // as if there were no entry.
    return label && !label->label.empty() ? std::string(label->label) : NiceName(field);
}

std::string NiceName(std::string_view name) {
    // Without an underscore rfind gives npos, and npos + 1 wraps to 0, so nothing is removed.
    name.remove_prefix(name.rfind('_') + 1);
    std::string spaced;
    for (const char letter : name) {
        // Each capital but a leading one gets a space, so "OnlyXZ" becomes "Only X Z".
        if (letter >= 'A' && letter <= 'Z' && !spaced.empty()) spaced += ' ';
        spaced += letter;
    }
    return spaced;
}

ValidateLinkResult ValidateLink(const NodeData& outNode, std::string_view outName, const NodeData& inNode,
                                std::string_view inName) {
    const Class* from = outNode.RuntimeType();
    const Class* to = inNode.RuntimeType();
    if (!from || !to) return ValidateLinkResult::InvalidLink;
    const Pin out = Pin::Find(*from, outName);
    const Pin in = Pin::Find(*to, inName);
    Debug::Log("ValidateLink: ({0}:{1} => {2}:{3})", ToText(out.type), std::string(outName), ToText(in.type),
               std::string(inName));
    if (out.type == LinkType::Trigger && in.type == LinkType::Entry) return ValidateLinkResult::Ok;
    if (out.type != LinkType::Variable || in.type != LinkType::Variable) return ValidateLinkResult::InvalidLink;

    // Any on either side fits; a number linked to an ObjectSlot gives InvalidType.
    const bool fits =
        out.valueType == in.valueType || out.valueType == ValueType::Any || in.valueType == ValueType::Any;
    if (fits) return ValidateLinkResult::Ok;
    Debug::LogWarning("Invalid Variable Type: {0}", std::string(inName));
    return ValidateLinkResult::InvalidType;
}

}  // namespace QZ::Sequence
