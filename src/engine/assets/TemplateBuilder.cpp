/*
 * Turns a description into scene objects and sets the described members of their components. SetUp
 * makes the component and hands over to Describe, which sends each member through SetMember and
 * SetField to the setter for its kind; references and lists lead back to Make and SetField. A Spot
 * carries the path for errors and the group that new parts go into. Paths to other objects are
 * merely collected on the way, so Finish has to run after BuildTree or Fill. A value that doesn't
 * fit is refused with its path, and building goes on.
 */
#include "engine/assets/TemplateBuilder.h"

#include "engine/assets/Asset.h"
#include "engine/assets/Scaffold.h"
#include "engine/base/Describe.h"
#include "engine/base/Json.h"
#include "engine/base/maths/Curve.h"
#include "engine/base/maths/Gradient.h"
#include "engine/scene/Layers.h"

#include <algorithm>

namespace engine {

namespace {

/// What a description says about the object itself, with an "@" before each name.
struct ObjectSettings {
    DESCRIBE_RECORD(ObjectSettings)
    bool active = true;
    std::string tag;
    Vec3 position{0};
    Vec3 angles{0};
    Vec3 scale{1};
};
DESCRIBE_MEMBERS(ObjectSettings, active, tag, position, angles, scale)

template <class Members>
std::string Names(const Members& members) {
    constexpr size_t kMost = 20;
    std::string names;
    for (size_t i = 0; i < members.size() && i < kMost; ++i) {
        if (i > 0) names += ", ";
        names += members[i].name;
    }
    return members.size() > kMost ? names + " …" : names;
}

// Names the expected kind by the value that the field holds now: a float gives "a number", an int
// "a whole number". Enumerations come first, as their values can be read as numbers too. The
// number test relies on Value::Kind listing the whole-number kinds up to Long.
std::string WhatFits(const FieldType& type, const Value& present) {
    if (type.names) return "one of " + Names(type.names()->Members());
    if (present.IsNumber()) return present.GetKind() <= Value::Kind::Long ? "a whole number" : "a number";
    if (present.As<bool>()) return "true or false";
    if (present.As<std::string>()) return "a text";
    if (present.As<Colour>()) return "a colour like \"FFCC00\"";
    if (present.As<Vec2>()) return "a list of two numbers";
    if (present.As<Vec3>()) return "a list of three numbers";
    if (present.As<Quat>()) return "a list of three angles";
    if (present.As<Vec4>() || present.As<Rect>()) return "a list of four numbers";
    if (present.As<Curve>()) return "a curve like [[0, 1], [0.5, 2]]";
    if (present.As<Gradient>()) return "colours like [[0, \"FFCC00\"], [0.5, \"000000\"]]";
    return "another kind of value";
}

void AddLabel(SceneObject& object, const std::string& label) {
    if (GetScaffoldParts().addLabel) GetScaffoldParts().addLabel(object, label);
}

/// A class's own members come before those of its bases: they are the likeliest to be meant.
std::string MembersOf(const Class& type) {
    std::string names;
    for (const Class* level = &type; level; level = level->base) {
        for (const std::string& more : {Names(level->fields), Names(level->methods)}) {
            names += (names.empty() || more.empty() ? "" : ", ") + more;
        }
    }
    return names;
}

}  // namespace

SceneObject& TemplateBuilder::BuildTree(const Table& description, std::string name) {
    root = &SceneObject::CreateTemplate(std::move(name));
    SetUp(*root, description, nullptr, "");
    return *root;
}

void TemplateBuilder::Fill(Object& object, const Table& description, SceneObject* owner) {
    // Without an owner there is no group to put objects into, so a reference then takes a path or
    // null but no {…}.
    Group group{owner, false};
    SetMembers(object, description, {.group = owner ? &group : nullptr});
}

void TemplateBuilder::Finish() {
    // The order matters: links bring in the copies of other templates, which must be there to be
    // laid out, and the described positions come last, so that they win over the layout.
    links.Resolve(root);
    for (auto& [object, first] : pages) {
        const ObjectList children = object->GetChildren();
        // Skips the children that were there before the described parts, such as a widget's
        // caption.
        const auto parts = std::span(children).subspan(first);
        if (GetScaffoldParts().layOut && !parts.empty()) GetScaffoldParts().layOut(*object, parts);
    }
    for (auto& [object, position] : placed) object->SetLocalPosition(position);
}

TemplateBuilder::Spot TemplateBuilder::Spot::Inside(std::string_view part) const {
    // "letters" and "row" give "letters/row". Group and member stay those of the surrounding spot.
    return {path.empty() ? std::string(part) : path + "/" + std::string(part), std::string(part), group, member};
}

// Makes the objects for lists and records on demand, from the outside in: the first part of a
// reward makes "rewards", then "0" in it. A list that holds nothing but paths thus leaves no empty
// object behind. The outermost group has its object from the start, which ends the recursion.
SceneObject& TemplateBuilder::ObjectOf(Group& group) {
    if (!group.object) {
        group.object = &SceneObject::Create(group.name, &ObjectOf(*group.outer));
        if (group.isScaffolded) AddLabel(*group.object, group.name);
        // Counted after the label was added, so that a label made as a child isn't laid out as a
        // part.
        group.firstPart = group.object->GetChildren().size();
    }
    return *group.object;
}

void TemplateBuilder::LayOutLater(const Group& group) {
    if (group.object && group.isScaffolded) pages.emplace_back(group.object, group.firstPart);
}

Object& TemplateBuilder::Make(const Table& description, const Class* wanted, const Spot& spot) {
    // Renames just the object; errors still name the path in the description.
    const Value& name = description["@name"];
    SceneObject& object = SceneObject::Create(name ? name.ToText() : spot.name, &ObjectOf(*spot.group));
    return SetUp(object, description, wanted, spot.path);
}

Object& TemplateBuilder::SetUp(SceneObject& object, const Table& description, const Class* wanted,
                               const std::string& path) {
    const Value& label = description["@label"];
    const Class* type = FindComponentClass(description["@class"], wanted, path);
    Component* component = type ? &AddComponent(object, *type, label) : nullptr;
    // The label is shown once: by the component's rule in AddComponent, or here if there is no
    // such rule.
    if (label && !(type && ScaffoldRule::Find(*type))) AddLabel(object, label.ToText());
    Describe(object, component, description, path);
    return component ? static_cast<Object&>(*component) : object;
}

const Class* TemplateBuilder::FindComponentClass(const Value& name, const Class* wanted,
                                                 const std::string& path) const {
    // A plain object needs no component, so this null is no error.
    if (!name && (!wanted || wanted == &SceneObject::StaticClass())) return nullptr;
    const Class* type = name ? Class::Find(name.ToText()) : wanted;
    if (type && type->create && type->Is(Component::StaticClass())) return type;
    links.Refuse(path, name ? "there is no component class \"" + name.ToText() + "\""
                            : "say with \"@class\" which kind of " + std::string(wanted->name) + " this is");
    return nullptr;
}

// The rule runs when there is a label, so a component described by hand without one gets no parts
// from it.
Component& TemplateBuilder::AddComponent(SceneObject& object, const Class& type, const Value& label) {
    Component& component = object.Add(type);
    const ScaffoldRule* rule = label ? ScaffoldRule::Find(type) : nullptr;
    if (rule) rule->Apply(component, label.ToText());
    return component;
}

void TemplateBuilder::Describe(SceneObject& object, Component* component, const Table& description,
                               const std::string& path) {
    Group group{&object, description.Contains("@label")};
    // Children that the component's rule has made come before this index and keep their places.
    group.firstPart = object.GetChildren().size();
    const Spot spot{path, "", &group};
    // Starts from the object's present values, so settings that the description leaves out stay as
    // they are when all are written back below.
    ObjectSettings settings{object.IsActive(), object.GetTag(), object.GetLocalPosition(), object.GetLocalAngles(),
                            object.GetLocalScale()};
    // Set before the parts are made, since they inherit it.
    if (const Value& layer = description["@layer"]) SetLayer(object, layer, spot.Inside("@layer").path);
    for (const auto& [name, data] : description) {
        if (!name.starts_with('@')) {
            if (component) SetMember(*component, name, data, spot);
            else links.Refuse(spot.Inside(name).path, "an object without \"@class\" has no members");
        } else if (const Field* field = ObjectSettings::StaticClass().FindField(name.substr(1))) {
            // The settings are a described record, so they go through the same checks and error
            // texts as members.
            SetField(field->address(&settings), *field->type, data, spot.Inside(name));
        } else if (name == "@components") {
            AddComponents(object, data, spot.Inside(name));
        } else if (name == "@children") {
            AddChildren(data, spot.Inside(name));
        } else if (name != "@class" && name != "@name" && name != "@label" && name != "@layer" && name != "@scaffold") {
            links.Refuse(spot.Inside(name).path, "an object has no such setting");
        }
    }
    object.SetActive(settings.active);
    object.SetTag(settings.tag);
    object.SetLocalPosition(settings.position);
    object.SetLocalAngles(settings.angles);
    object.SetLocalScale(settings.scale);
    // The layout in Finish may move this object, so the described position is kept to be set again
    // after it.
    if (description.Contains("@position")) placed.emplace_back(&object, settings.position);
    LayOutLater(group);
}

// Covers what already lies below, such as the parts that a rule has made.
static void MoveToLayer(SceneObject& tree, int layer) {
    tree.SetLayer(layer);
    for (SceneObject* child : tree.GetChildren()) MoveToLayer(*child, layer);
}

void TemplateBuilder::SetLayer(SceneObject& object, const Value& data, const std::string& path) {
    // Stays -1 if the data is neither a text nor a number, and the range check below then reports
    // it.
    int layer = -1;
    if (auto* name = data.As<std::string>()) layer = FindLayer(*name);
    else Convert<int>::FromValue(data, layer);
    if (layer >= 0 && layer < 32) MoveToLayer(object, layer);
    else Expect("a layer's name or number", data, path);
}

void TemplateBuilder::AddComponents(SceneObject& object, const Value& descriptions, const Spot& spot) {
    for (const auto& [name, data] : TableOf(descriptions, spot.path)) {
        const Spot inner = spot.Inside(name);
        const Class* type = FindComponentClass(name, nullptr, inner.path);
        if (!type) continue;
        // Several components of one class are given as a list.
        for (const Value& one : data.As<List>() ? *data.As<List>() : List{data}) {
            const Table description = TableOf(one, inner.path);
            SetMembers(AddComponent(object, *type, description["@label"]), description, inner);
        }
    }
}

void TemplateBuilder::AddChildren(const Value& descriptions, const Spot& spot) {
    SceneObject& parent = *spot.group->object;
    // Counts along for the copies, which are made as late as Finish and need to know their place
    // by then. With Rows, Look and Camera in an empty parent, the copy Look is noted for index 1.
    int siblingIndex = static_cast<int>(parent.GetChildren().size());
    for (const auto& [name, data] : TableOf(descriptions, spot.path)) {
        const Spot inner = spot.Inside(name);
        if (auto* original = data.As<std::string>()) {
            links.Add(TemplateLinks::Copy{&parent, siblingIndex++, name, *original, inner.path});
            continue;
        }
        const Table description = TableOf(data, inner.path);
        // A widget's rule may have made the child already.
        if (SceneObject* child = parent.FindPath(name)) {
            // Adds to a child that exists, so a member's object can be described a second time;
            // what this one doesn't mention stays.
            Describe(*child, child->Get<Component>(), description, inner.path);
        } else {
            Make(description, nullptr, inner);
            ++siblingIndex;
        }
    }
}

void TemplateBuilder::SetMembers(Object& object, const Table& description, const Spot& spot) {
    for (const auto& [name, data] : description) {
        if (!name.starts_with('@')) SetMember(object, name, data, spot);
    }
}

void TemplateBuilder::SetMember(Object& object, std::string_view name, const Value& data, const Spot& spot) {
    const Class& type = object.GetClass();
    if (const Field* field = type.FindField(name)) {
        Spot inner = spot.Inside(name);
        inner.member = field->address(&object);
        // The new description replaces the old one. An open link of the old one would overwrite
        // the new value or, in a list, write to an item that no longer exists.
        links.Forget(inner.member);
        SetField(field->address(&object), *field->type, data, inner);
    } else if (const Method* method = type.FindMethod(name)) {
        AddButton(object, *method, data, spot.Inside(name));
    } else {
        links.Refuse(spot.Inside(name).path, std::string(type.name) + " has no such member; it has " + MembersOf(type));
    }
}

void TemplateBuilder::SetField(void* field, const FieldType& type, const Value& data, const Spot& spot) {
    switch (type.kind) {
        case FieldType::Kind::Plain: return SetPlain(field, type, data, spot);
        case FieldType::Kind::Reference: return SetReference(field, type, data, spot);
        case FieldType::Kind::Record: return SetRecord(field, type, data, spot);
        case FieldType::Kind::Sequence: return SetSequence(field, type, data, spot);
        case FieldType::Kind::Handlers: return Link(field, type, data, spot);
    }
}

void TemplateBuilder::SetPlain(void* field, const FieldType& type, const Value& data, const Spot& spot) {
    // Kept to restore the field and to tell in the error what would fit.
    const Value present = type.get(field);
    // Lists and tables have a text form too, but nobody means that.
    const bool isTree = data.As<List>() || data.As<Table>();
    bool fits = !(isTree && present.As<std::string>()) && type.set(field, data);
    // An enumeration takes any number, but whoever works with the field expects a member.
    if (fits && type.names && !type.names()->Has(*type.get(field).As<int32_t>())) {
        // Undoes the change: a kind of 3 is taken by set at first, but has no name, so the field
        // goes back to Normal.
        type.set(field, present);
        fits = false;
    }
    if (!fits) Expect(WhatFits(type, present), data, spot.path);
}

/// Without a name, any class will do.
static bool IsOfClass(const Object& object, const Value& name) {
    return !name || name.ToText() == object.GetClass().name;
}

void TemplateBuilder::SetReference(void* field, const FieldType& type, const Value& data, const Spot& spot) {
    const Class& wanted = type.target ? *type.target() : Object::StaticClass();
    auto* description = data.As<Table>();
    // None, or a form of data that this kind of field knows itself.
    if (type.set(field, data)) return;
    if (data.As<std::string>()) {
        // The target may be described further down, so the path is looked up in Finish.
        Link(field, type, data, spot);
    } else if (!description || !spot.group || wanted.Is(Asset::StaticClass())) {
        // Assets can't be described in place, and without a group there is nowhere to put a new
        // object.
        Expect(spot.group ? "a path, {…} or null" : "a path or null", data, spot.path);
    } else if (auto part = type.get(field).AsRef<Object>(); part && IsOfClass(*part, (*description)["@class"])) {
        // The component's rule has made it already.
        Describe(*part->Find<SceneObject>(), dynamic_cast<Component*>(part.Get()), *description, spot.path);
    } else {
        // A part of another class than "@class" asks for gives way to a new object; a field
        // without a part gets its first one.
        Object& made = part ? MakeInPlaceOf(*part->Find<SceneObject>(), *description, wanted, spot)
                            : Make(*description, &wanted, spot);
        // If no component could be made, made is the bare object and FindComponentClass has
        // reported why. The cast keeps that from giving a second error.
        if (!type.set(field, &made) && dynamic_cast<Component*>(&made))
            links.Refuse(spot.path, made.GetLogName() + " is no " + std::string(wanted.name));
    }
}

Object& TemplateBuilder::MakeInPlaceOf(SceneObject& part, const Table& description, const Class& wanted,
                                       const Spot& spot) {
    // Name, parent, position and active state have to be read before the old part is destroyed.
    SceneObject& object = SceneObject::Create(part.GetName(), part.GetParent());
    object.SetLocalPosition(part.GetLocalPosition());
    object.SetActive(part.IsActive());
    DestroyNow(&part);
    // With a label, its class's rule makes parts for it as well.
    Table complete{{"@label", ""}};
    // Fills a table of its own, so the caller's description isn't changed. A label given there
    // replaces the empty one.
    for (const auto& [name, value] : description) complete.Set(name, value);
    return SetUp(object, complete, &wanted, spot.path);
}

void TemplateBuilder::SetRecord(void* field, const FieldType& type, const Value& data, const Spot& spot) {
    const Class& record = *type.target();
    // Has no object yet: ObjectOf makes it once a field of the record needs a part.
    Group group{nullptr, spot.group && spot.group->isScaffolded, spot.group, spot.name};
    // Keeps the address of the outer member, so links from inside the record are forgotten
    // together with that member.
    const Spot inner{spot.path, "", spot.group ? &group : nullptr, spot.member};
    for (const auto& [name, value] : TableOf(data, spot.path)) {
        const Field* member = record.FindField(name);
        if (member) SetField(member->address(field), *member->type, value, inner.Inside(name));
        else links.Refuse(inner.Inside(name).path, "there is no such field; there are " + Names(record.fields));
    }
    LayOutLater(group);
}

void TemplateBuilder::SetSequence(void* field, const FieldType& type, const Value& data, const Spot& spot) {
    auto* list = data.As<List>();
    if (!list) return Expect("a list", data, spot.path);
    Group group{nullptr, spot.group && spot.group->isScaffolded, spot.group, spot.name};
    const Spot inner{spot.path, "", spot.group ? &group : nullptr, spot.member};
    // Empties the list first, so that no items of an earlier value remain when the new one is
    // shorter.
    type.set(field, List());
    // Grows the sequence to its full size first, since links keep pointers to the items.
    if (!list->Empty()) type.itemAt(field, list->Size() - 1);
    for (size_t i = 0; i < list->Size(); ++i) {
        SetField(type.itemAt(field, i), *type.item(), (*list)[i], inner.Inside(std::to_string(i)));
    }
    LayOutLater(group);
}

void TemplateBuilder::AddButton(Object& component, const Method& method, const Value& data, const Spot& spot) {
    const ScaffoldParts& parts = GetScaffoldParts();
    // Null is how a description leaves out the button of a method.
    if (data.IsNone() || !parts.button) return;
    const Table description = data.As<std::string>() ? Table{{"@label", data}} : TableOf(data, spot.path);
    Object& button = Make(description, &parts.button(), spot);
    const Field* event = button.GetClass().FindField(parts.clicked);
    if (event) event->type->bind(event->address(&button), &component, method, {});
    else links.Refuse(spot.path, button.GetLogName() + " can't be clicked");
}

void TemplateBuilder::Link(void* field, const FieldType& type, const Value& data, const Spot& spot) {
    // Groups of lists and records may have no object, so paths start at the outermost one, the
    // object being described. A path in a reward is thus seen from its LetterRow and not from
    // "rewards/0".
    const Group* group = spot.group;
    while (group && group->outer) group = group->outer;
    links.Add(TemplateLinks::Link{field, &type, data, group ? group->object : nullptr, spot.path, spot.member});
}

Table TemplateBuilder::TableOf(const Value& data, const std::string& path) const {
    if (auto* table = data.As<Table>()) return *table;
    Expect("{…}", data, path);
    // After the error, callers go on with an empty table and so set nothing.
    return {};
}

void TemplateBuilder::Expect(const std::string& what, const Value& given, const std::string& path) const {
    links.Refuse(path, "expected " + what + ", not " + WriteJson(given).value_or("this"));
}

}  // namespace engine
