/*
 * Completes a description with parts for the members it leaves out. Scaffolder keeps a queue of
 * tables: completing one fills in its missing fields and methods and queues the tables of the
 * parts below it. Each node carries the classes around it, which is how circular references are
 * noticed and turned into "@above" or left out. The rules and parts consulted here are shared by
 * the whole process and must be registered before the first scaffold.
 */
#include "engine/assets/Scaffold.h"

#include "engine/base/system/Log.h"
#include "engine/scene/SceneObject.h"

#include <algorithm>
#include <deque>

namespace engine {

// Parts and rules are registered before main() by the widgets' source files; they never change after that.

static ScaffoldParts& Parts() {
    // Created on first use, so constants in other source files can register before main() in
    // whatever order those files are initialised.
    static ScaffoldParts parts;
    return parts;
}

static std::vector<const ScaffoldRule*>& Rules() {
    // Never freed, so the list outlasts the static objects that are destroyed at exit.
    static auto* rules = new std::vector<const ScaffoldRule*>;
    return *rules;
}

const ScaffoldParts& GetScaffoldParts() {
    return Parts();
}

bool SetScaffoldParts(const ScaffoldParts& parts) {
    Parts() = parts;
    return true;
}

void ScaffoldRule::Register() const {
    Rules().push_back(this);
}

const ScaffoldRule* ScaffoldRule::Of(const Class& type) {
    auto rule = std::ranges::find_if(Rules(), [&](auto* rule) { return &rule->getClass() == &type; });
    return rule == Rules().end() ? nullptr : *rule;
}

const ScaffoldRule* ScaffoldRule::Find(const Class& type) {
    const ScaffoldRule* rule = Of(type);
    return rule || !type.base ? rule : Find(*type.base);
}

namespace {

// How many entries a list gets when the description doesn't mention it.
constexpr int kEntries = 3;
/// Classes that refer to each other in many ways would make more parts than anybody wants to see.
constexpr size_t kMostParts = 3000;

class Scaffolder {
public:
    /// Level by level, so that the limit cuts off the deepest parts and not the last members.
    void Run(const Table& description, std::string label) {
        // A node's table shares its entries with the table it was taken from. That is how the
        // additions reach the caller, since nothing is returned.
        nodes.push_back({description, nullptr, std::move(label), {}});
        // Nodes that are added meanwhile don't move those that are there.
        for (size_t i = 0; i < nodes.size(); ++i) Complete(nodes[i]);
        if (nodes.size() > kMostParts)
            LogWarning(nodes[0].label +
                       " has too many parts: not all were scaffolded. Its template can leave some out.");
    }

private:
    /// The classes of the components and records around a part.
    using Above = std::vector<const Class*>;

    struct Node {
        Table data;
        const Class* component;
        std::string label;
        Above above;
    };

    void Complete(Node& node) {
        // Returns before anything below is queued, so the whole branch stays as it is written.
        if (node.data["@scaffold"] == Value(false)) return;
        if (const Value& name = node.data["@class"]) node.component = Class::Find(name.ToText());
        if (node.component) {
            // A label from the template wins over the member's name.
            if (!node.data.Contains("@label")) node.data.Set("@label", node.label);
            node.above.push_back(node.component);
            CompleteFields(node.data, *node.component, node.above);
            CompleteMethods(node.data, *node.component, node.above);
        }
        if (auto* components = node.data["@components"].As<Table>()) {
            for (const auto& [name, data] : *components) Add(data, Class::Find(name), name, node.above);
        }
        if (auto* children = node.data["@children"].As<Table>()) {
            for (const auto& [name, data] : *children) Add(data, nullptr, name, node.above);
        }
    }

    void Add(const Value& data, const Class* component, const std::string& label, const Above& above) {
        if (auto* table = data.As<Table>()) nodes.push_back({*table, component, label, above});
        if (auto* list = data.As<List>()) {
            for (const Value& item : *list) Add(item, component, label, above);
        }
    }

    void CompleteFields(Table& data, const Class& type, const Above& above) {
        // A rule covers its class and the bases, so the walk up ends here. Fields of derived
        // classes are still completed by the calls that led here.
        if (ScaffoldRule::Of(type)) return;
        if (type.base) CompleteFields(data, *type.base, above);
        for (const Field& field : type.fields) {
            // A member given as null counts as mentioned, so a template can leave a part out that
            // way.
            if (!data.Contains(field.name)) {
                const Value part = NewPart(*field.type, above);
                if (part.IsNone()) continue;
                data.Set(field.name, part);
            }
            CompleteValue(*data.Find(field.name), *field.type, std::string(field.name), above);
        }
    }

    void CompleteMethods(Table& data, const Class& type, const Above& above) {
        if (ScaffoldRule::Of(type) || !GetScaffoldParts().button) return;
        if (type.base) CompleteMethods(data, *type.base, above);
        for (const Method& method : type.methods) {
            const std::string name(method.name);
            // The last class above is the component's own. If it finds another method under this
            // name, a nearer class describes the name again, and one button is enough.
            if (above.back()->FindMethod(name) != &method) continue;
            if (!data.Contains(name)) data.Set(name, Table());
            // A plain text for a method is the label of its button: "Close": "Back" becomes
            // "Close": {"@label": "Back"}.
            if (data[name].As<std::string>()) data.Set(name, Table{{"@label", data[name]}});
            Add(data[name], &GetScaffoldParts().button(), name, above);
        }
    }

    /// What a field gets that the description doesn't mention: none when it needs nothing.
    Value NewPart(const FieldType& type, const Above& above) const {
        const Class* target = type.target ? type.target() : nullptr;
        // Past the limit no new parts are asked for, so the queue runs empty and Run comes to an
        // end.
        if (nodes.size() > kMostParts) return {};
        switch (type.kind) {
            case FieldType::Kind::Reference:
                if (!target) return {};
                if (target == &SceneObject::StaticClass()) return Table();
                if (!target->Is(Component::StaticClass())) return {};
                if (HasMembers(*target) && IsAmong(above, *target)) {
                    // A component that refers to its own kind means a parent or neighbour, never itself.
                    const Above outer(above.begin(), above.end() - 1);
                    // For LetterRow::list below a LetterList, the outer classes hold LetterList,
                    // which gives "@above". For Rope::next in a topmost Rope they are empty, which
                    // gives nothing.
                    return IsAmong(outer, *target) ? Value("@above") : Value();
                }
                return target->create ? Value(Table()) : Value();
            case FieldType::Kind::Record: {
                // A record is worth an entry if at least one field would get a part. One that
                // already stands above is refused first, or a record with a list of its own kind
                // would recurse without end.
                const bool isOpen = !IsAmong(above, *target) && std::ranges::any_of(target->fields, [&](auto& field) {
                    return !NewPart(*field.type, Inside(above, *target)).IsNone();
                });
                return isOpen ? Value(Table()) : Value();
            }
            case FieldType::Kind::Sequence:
                // A list whose entries all refer to the same ancestor is useless.
                return NewPart(*type.item(), above).As<Table>() ? Value(kEntries) : Value();
            default: return {};
        }
    }

    void CompleteValue(Value& value, const FieldType& type, const std::string& label, const Above& above) {
        if (type.kind == FieldType::Kind::Reference) {
            Add(value, type.target ? type.target() : nullptr, label, above);
        } else if (type.kind == FieldType::Kind::Record) {
            auto* table = value.As<Table>();
            if (table) CompleteFields(*table, *type.target(), Inside(above, *type.target()));
        } else if (type.kind == FieldType::Kind::Sequence) {
            const FieldType& item = *type.item();
            const bool hasParts = item.kind == FieldType::Kind::Reference || item.kind == FieldType::Kind::Record;
            // Turns a count into that many empty entries. For items of plain data the number
            // stays, and the builder then refuses it as no list.
            if (value.IsNumber() && hasParts) value = NewEntries(value.ToNumber());
            auto* list = value.As<List>();
            for (size_t i = 0; list && i < list->Size(); ++i) {
                CompleteValue(list->Items()[i], item, label + " " + std::to_string(i), above);
            }
        }
    }

    /// Only types with parts of their own can recurse endlessly.
    static bool HasMembers(const Class& type) {
        if (ScaffoldRule::Of(type)) return false;
        const bool hasParts = std::ranges::any_of(type.fields, [](auto& field) {
            return field.type->kind != FieldType::Kind::Plain && field.type->kind != FieldType::Kind::Handlers;
        });
        return hasParts || !type.methods.empty() || (type.base && HasMembers(*type.base));
    }

    // Compares as double, so 1e30 is cut to kMostParts without a conversion that would overflow,
    // and a negative count gives an empty list. Each entry is a new Table, since copies of one
    // would share their parts.
    static Value NewEntries(double count) {
        List entries;
        while (entries.Size() < std::min(count, double(kMostParts))) entries.Add(Table());
        return entries;
    }

    static Above Inside(Above above, const Class& record) {
        above.push_back(&record);
        return above;
    }

    static bool IsAmong(const Above& above, const Class& type) {
        // A class above also counts for its bases: PriceButton is a match for PaperButton.
        return std::ranges::any_of(above, [&](const Class* other) { return other->Is(type); });
    }

    std::deque<Node> nodes;
};

}  // namespace

void Scaffold(const Table& description, std::string label) {
    Scaffolder().Run(description, std::move(label));
}

}  // namespace engine
