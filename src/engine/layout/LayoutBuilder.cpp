/*
 * Builds a tree of scene objects from the nodes of a layout and connects the fields of its
 * components to them. Build goes down recursively and keeps a stack of scopes: the components and
 * records around a node, in which its member names are looked up from the inside out. A name found
 * there gets the node's object, or the items made from its children, while a method is bound to a
 * button. Once the whole tree stands, Run gives hidden parts to the references that are still
 * empty, then lays out the boxes.
 */
#include "engine/layout/LayoutBuilder.h"

#include "engine/assets/Asset.h"
#include "engine/assets/Resources.h"
#include "engine/assets/Scaffold.h"
#include "engine/assets/TemplateBuilder.h"
#include "engine/base/Describe.h"
#include "engine/base/text/Numbers.h"
#include "engine/layout/Caption.h"
#include "engine/layout/Kit.h"
#include "engine/layout/LayoutBox.h"
#include "engine/scene/Layers.h"
#include "engine/stage/contacts/Collider.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/DragScrollView.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/controls/TextInput.h"
#include "engine/ui/controls/Toggle.h"
#include "engine/ui/events/EventTrigger.h"
#include "engine/ui/widgets/NamedSprites.h"
#include "engine/ui/widgets/TextWidget.h"
#include "engine/ui/widgets/TextureWidget.h"

#include <algorithm>
#include <optional>
#include <ranges>
#include <set>

namespace engine {

namespace {

using Kind = FieldType::Kind;

/// A field of a component or record, or an item of a sequence.
struct Slot {
    void* address;
    const FieldType* type;

    // Null for types that point to no class, so callers must check it or use Is, which accepts
    // null.
    const Class* Target() const { return type->target ? type->target() : nullptr; }
    // Valid just for a sequence, whose value must be a list.
    size_t Count() const { return type->get(address).As<List>()->Size(); }
    // Callers also pass Count() as the index, to address the item after the last.
    Slot Item(size_t index) const { return {type->itemAt(address, index), type->item()}; }
};

/// A component or record whose members the lines below can name.
struct Scope {
    const Class* type;
    // The component itself, or the address of the record inside its owner. Builder::components
    // tells the two apart.
    void* self;
};

/// "tabs" of "tabs[2]", "OnTab" of "OnTab(2)".
std::string Stem(const std::string& member) {
    return member.substr(0, member.find_first_of("[(."));
}

/// The slot that a name such as "title", "stars[]", "stars[2]" or "prize.icon" means.
std::optional<Slot> FindSlot(const Scope& scope, const std::string& member) {
    const Field* field = scope.type->FindField(Stem(member));
    // Plain values and handlers can't take an object, so they count as not found.
    if (!field || field->type->kind == Kind::Plain || field->type->kind == Kind::Handlers) return {};
    Slot slot{field->address(scope.self), field->type};
    std::string rest = member.substr(field->name.size());
    while (rest.starts_with('[') && rest.find(']') != rest.npos && slot.type->kind == Kind::Sequence) {
        constexpr size_t kHighestIndex = 999;
        // Empty brackets mean the item after the last one: with two stars present, "stars[]" is
        // "stars[2]". The cap turns "stars[5000]" into item 999, so a mistyped number can't ask
        // for a huge list.
        const size_t index = rest[1] == ']' ? slot.Count() : std::strtoul(&rest[1], nullptr, 10);
        slot = slot.Item(std::min(index, kHighestIndex));
        rest.erase(0, rest.find(']') + 1);
    }
    // For "prize.icon" the search goes on for "icon" with the record as its scope.
    if (rest.starts_with('.') && slot.type->kind == Kind::Record)
        return FindSlot({slot.Target(), slot.address}, rest.substr(1));
    // Text that is left over, such as a dot after a reference, means that the name doesn't fit
    // this scope.
    return rest.empty() ? std::optional(slot) : std::nullopt;
}

template <class T>
bool Is(const Class* type) {
    return type && type->Is(T::StaticClass());
}

bool HasText(const LayoutNode& node) {
    // Looks at the classes from the kit, here and in the nodes below, and not at the node's own
    // classes.
    return std::ranges::any_of(node.kitClasses, Is<TextWidget>) || std::ranges::any_of(node.children, HasText);
}

/// An object has one widget, and a derived class takes the place of its base.
void Merge(std::vector<const Class*>& classes, const Class* type) {
    for (const Class*& present : classes) {
        // The list already holds this class or one derived from it, which also serves a request
        // for the base.
        if (present->Is(*type)) return;
        // A class that can't be created doesn't replace anything. A widget replaces an unrelated
        // widget too: after TextWidget, a TextureWidget takes its place.
        if (!type->create || !(type->Is(*present) || (Is<Widget>(type) && Is<Widget>(present)))) continue;
        present = type;
        return;
    }
    // The widget goes to the front and so is added to the object before the other components.
    if (type->create) classes.insert(Is<Widget>(type) ? classes.begin() : classes.end(), type);
}

void MakeTouchable(SceneObject& object) {
    const bool isControl = object.Get<Button>() || object.Get<Toggle>() || object.Get<TextInput>() ||
                           object.Get<Slider>() || object.Get<EventTrigger>() || object.Get<BoxCollider>();
    auto* widget = object.Get<Widget>();
    // Without a widget there is no size that the collider could follow.
    if (!isControl || !widget) return;
    object.GetOrAdd<BoxCollider>();
    widget->autoResizeBoxCollider = true;
    widget->ResizeCollider();
    // Lets a drag that starts on a control move the view around it. A slider needs the drag for
    // itself.
    if (!object.Get<Slider>()) object.GetOrAdd<DragScrollView>();
}

class Builder {
public:
    Builder(const std::string& file, AssetSource* source) : file(file), fields(file, source) {}

    SceneObject& Run(const LayoutNode& node, const std::string& name) {
        SceneObject& root = fields.BuildTree({}, name);
        // Falls back to layer 0 if the lookup gives a negative number.
        root.SetLayer(std::max(FindLayer("UI"), 0));
        Build(node, root, {});
        fields.Finish();
        // Has to wait for the complete tree, because a node further down may still bind a field of
        // a component above it.
        for (Component* component : owners) CompleteFields({&component->GetClass(), component}, *component);
        // The root has a box for certain, since AddComponents gives one to the object of any node.
        root.Get<LayoutBox>()->LayOut();
        return root;
    }

private:
    /// What an object of the layout was given to.
    struct Binding {
        // Fields that will refer to this object or to a component of it.
        std::vector<Slot> references;
        // The field whose items are made from the children of this object.
        std::optional<Slot> sequence;
        /// Methods, and members of the object's own components.
        std::vector<LayoutNode::Member> others;
    };

    void Build(const LayoutNode& node, SceneObject& object, const std::optional<Slot>& item) {
        const size_t outerScopes = scopes.size();
        // Comes before the components are added, because the types of the bound fields decide
        // which ones are needed.
        Binding binding = Bind(node, item);
        AddComponents(node, object, binding);
        // These names are tried now, when the object's own components are in scope. A method may
        // add a Button here, so MakeTouchable has to follow.
        for (const auto& member : binding.others) BindOther(member, node, object, binding);
        MakeTouchable(object);
        // Settings precede the text, as WriteText keeps a texture that a setting has chosen.
        ApplySettings(node, object);
        WriteText(node, object);

        for (const LayoutNode& child : node.children) BuildChild(child, object, binding.sequence);
        // Waits for the children, because a label that a field asks for may lie among them.
        for (const Slot& slot : binding.references) SetReference(slot, node, object);
        // Drops the records and components of this node, so that its siblings can't name their
        // members.
        scopes.resize(outerScopes);
    }

    void BuildChild(const LayoutNode& node, SceneObject& parent, const std::optional<Slot>& sequence) {
        // Children that a kit part brings along, such as a frame, are no items of the sequence.
        if (!sequence || node.isFromKit) return Build(node, SceneObject::Create(NameOf(node), &parent), {});
        // The count is the next free index: after two items the child is named "2", unless it has
        // a name, and is bound to item 2.
        const size_t index = sequence->Count();
        const std::string name = node.objectName.empty() ? ToText(index) : node.objectName;
        Build(node, SceneObject::Create(name, &parent), sequence->Item(index));
    }

    /// Paths leave out the objects whose names stand in parentheses.
    static std::string NameOf(const LayoutNode& node) {
        if (!node.objectName.empty()) return node.objectName;
        if (!node.members.empty()) return Stem(node.members[0].name);
        const std::string word = node.line->words.empty() ? "column" : node.line->words[0];
        // A line "row" makes "(row)", whereas a line that begins with the name of the node's own
        // class keeps that name without parentheses.
        return !node.ownClasses.empty() && node.ownClasses[0]->name == word ? word : "(" + word + ")";
    }

    Binding Bind(const LayoutNode& node, const std::optional<Slot>& item) {
        std::vector<Slot> slots;
        Binding binding;
        if (item) slots.push_back(*item);
        for (const auto& member : node.members) {
            const auto slot = Find(member.name);
            // Not found in the scopes around the node; BindOther tries again with the object's own
            // components. An optional member that is found but taken is dropped for good.
            if (!slot) binding.others.push_back(member);
            else if (!member.isOptional || IsFree(*slot)) slots.push_back(*slot);
        }
        // Runs after the names are looked up, so a record bound here is in scope for the
        // components and children, not for the other members of this node. Of two sequences the
        // last one counts.
        for (const Slot& slot : slots) {
            if (slot.type->kind == Kind::Sequence) binding.sequence = slot;
            else if (slot.type->kind == Kind::Record) scopes.push_back({slot.Target(), slot.address});
            else binding.references.push_back(slot);
        }
        return binding;
    }

    /// A box inside a page doesn't take the page's back button.
    bool IsFree(const Slot& slot) const { return !written.contains(slot.address) && !slot.type->get(slot.address); }

    std::optional<Slot> Find(const std::string& member) const {
        // The innermost scope wins: a "title" of a cell hides the "title" of the screen around it.
        for (const Scope& scope : std::views::reverse(scopes)) {
            if (const auto slot = FindSlot(scope, member)) return slot;
        }
        return {};
    }

    void AddComponents(const LayoutNode& node, SceneObject& object, const Binding& binding) {
        std::vector<const Class*> wanted = node.ownClasses;
        for (const Slot& slot : binding.references) {
            // The label that a member wants of a button is the one inside it.
            const bool isBelow = Is<TextWidget>(slot.Target()) && std::ranges::any_of(node.children, HasText) &&
                                 std::ranges::none_of(node.kitClasses, Is<TextWidget>);
            // Fields for plain scene objects need no component.
            if (Is<Component>(slot.Target()) && !isBelow) wanted.push_back(slot.Target());
        }
        std::vector<const Class*> classes;
        // Scroll views measure their content by its widgets, so neither they nor their grids of cells have one.
        if (std::ranges::none_of(node.kitClasses, Is<ScrollView>) && !HoldsCells(node))
            classes.push_back(&Widget::StaticClass());
        // The kit's classes come first, so a wanted class that derives from one replaces it, and a
        // wanted base finds its derived class already there.
        for (const Class* type : node.kitClasses) Merge(classes, type);
        for (const Class* type : wanted) Merge(classes, type);

        for (const Class* type : classes) {
            Component& component = object.Add(*type);
            // A later panel lies over the earlier ones, as a later widget does.
            if (auto* panel = dynamic_cast<Panel*>(&component)) panel->depth = panelCount++;
            // Components that just the kit brought get no scope: their members can't be named, and
            // their empty references aren't filled.
            if (std::ranges::none_of(wanted, [&](const Class* base) { return type->Is(*base); })) continue;
            scopes.push_back({type, &component});
            owners.push_back(&component);
            components.insert(&component);
        }
        object.GetOrAdd<LayoutBox>();
    }

    static bool HoldsCells(const LayoutNode& node) {
        // Reads the setting itself, since the box doesn't exist yet when the components are
        // chosen.
        return std::ranges::any_of(node.settings,
                                   [](auto& setting) { return setting.name == "flow" && setting.value == "Cells"; });
    }

    void BindOther(const LayoutNode::Member& member, const LayoutNode& node, SceneObject& object, Binding& binding) {
        // Methods take precedence over fields of the same name.
        if (BindMethod(member.name, node, object)) return;
        const auto slot = Find(member.name);
        if (slot && slot->type->kind == Kind::Reference) binding.references.push_back(*slot);
        else if (slot && slot->type->kind == Kind::Sequence) binding.sequence = slot;
        else if (!member.isOptional) node.line->Refuse(ExplainMissing(member.name));
    }

    bool BindMethod(const std::string& member, const LayoutNode& node, SceneObject& object) {
        const std::string name = Stem(member);
        for (const Scope& scope : std::views::reverse(scopes)) {
            // Records are in scope too, but a handler can be bound to a component alone.
            const Method* method = components.contains(scope.self) ? scope.type->FindMethod(name) : nullptr;
            if (!method) continue;
            const bool hasArguments = member.ends_with(')');
            // For "OnTab(2)" the name has 5 of 8 characters, so one character is taken from
            // position 6: "2".
            const std::string written =
                hasArguments ? member.substr(name.size() + 1, member.size() - name.size() - 2) : "";
            // The brackets make the arguments a JSON list. Texts in it need quotes, and a constant
            // such as $gold isn't replaced inside. If parsing fails, the method is bound without
            // arguments.
            const Value arguments = Kit::Get().Evaluate("[" + written + "]", *node.line);
            // The click belongs to the node's object, which gets a Button if it has none, while
            // the method may belong to a component further up.
            const Field& event = *Button::StaticClass().FindField("onClick");
            event.type->bind(event.address(&object.GetOrAdd<Button>()), static_cast<Component*>(scope.self), *method,
                             arguments.As<List>() ? arguments.As<List>()->Items() : std::vector<Value>());
            return true;
        }
        return false;
    }

    std::string ExplainMissing(const std::string& member) const {
        std::string classes;
        for (const Scope& scope : scopes) classes += " " + std::string(scope.type->name);
        return member + " is no described reference or method of the classes here:" + classes +
               ". An object's plain name is written #" + member;
    }

    static void SetReference(const Slot& slot, const LayoutNode& node, SceneObject& object) {
        if (slot.type->kind != Kind::Reference) return node.line->Refuse("this member takes no objects");
        // The field takes what fits from the object itself. If nothing does, the labels below are
        // tried in turn.
        if (slot.type->set(slot.address, &object)) return;
        for (TextWidget* label : object.GetAllBelow<TextWidget>(Search::All)) {
            if (slot.type->set(slot.address, label)) return;
        }
        node.line->Refuse("this part has no " + std::string(slot.Target() ? slot.Target()->name : "fitting component"));
    }

    void ApplySettings(const LayoutNode& node, SceneObject& object) {
        for (const LayoutNode::Setting& setting : node.settings) {
            if (SetOnObject(setting, node, object)) continue;
            // Without a dot find gives npos, and adding 1 wraps it to 0, so the whole name is
            // used.
            const std::string name = setting.name.substr(setting.name.find('.') + 1);
            Component* component = FindOwner(object, setting.name, name);
            if (!component && !setting.isOptional) node.line->Refuse("no component here has a field " + setting.name);
            if (!component) continue;
            fields.Fill(*component, {{name, setting.value}}, &object);
            // Marks the field as decided: an optional member won't claim it any more, and Complete
            // leaves it alone even if the value is null.
            written.insert(component->GetClass().FindField(name)->address(component));
        }
    }

    // These names belong to the object and are taken before a component's field of the same name
    // is looked for.
    static bool SetOnObject(const LayoutNode::Setting& setting, const LayoutNode& node, SceneObject& object) {
        const float number = float(setting.value.ToNumber());
        // Values other than true hide the object.
        if (setting.name == "active") object.SetActive(setting.value == Value(true));
        else if (setting.name == "scale") object.SetLocalScale({number, number, 1});
        else if (setting.name == "angle") object.SetLocalAngles({0, 0, number});
        else if (setting.name == "copy") AddCopy(setting.value.ToText(), node, object);
        else return false;
        return true;
    }

    static void AddCopy(const std::string& path, const LayoutNode& node, SceneObject& parent) {
        const auto* original = LoadAsset<SceneObject>(path);
        if (!original) return node.line->Refuse("there is no template " + path);
        // The copy takes the name of its original in place of whatever name cloning gives it.
        Clone(*original, &parent).SetName(original->GetName());
    }

    /// The component of the class in "Class.field", else the box, else the last one that has the field.
    static Component* FindOwner(const SceneObject& object, const std::string& setting, const std::string& field) {
        const Class* named = setting == field ? nullptr : Class::Find(setting.substr(0, setting.find('.')));
        // A prefix that names no known class must not fall back to another component with that
        // field.
        if (setting != field && !named) return nullptr;
        // The box goes first, so "width" sets the box; a widget's field of that name needs the
        // class in front.
        if (!named && LayoutBox::StaticClass().FindField(field)) return object.Get<LayoutBox>();
        for (const auto& component : std::views::reverse(object.GetComponents())) {
            const Class& type = component->GetClass();
            if (type.FindField(field) && (!named || type.Is(*named))) return component.get();
        }
        return nullptr;
    }

    static void WriteText(const LayoutNode& node, SceneObject& object) {
        auto* widget = object.Get<Widget>();
        if (auto* picture = dynamic_cast<TextureWidget*>(widget)) {
            // A texture from the settings stays. Without one and without a text the picture shows
            // the sprite "clear".
            if (!picture->GetTexture()) picture->SetTexture(FindSpriteTexture(node.text.empty() ? "clear" : node.text));
        } else if (node.text.empty()) {
            return;
        } else if (auto* label = dynamic_cast<TextWidget*>(widget)) {
            // A text id is left to a Caption, which is added for it; other text goes straight into
            // the label.
            if (node.isTextId) object.Add<Caption>().Show(node.text);
            else label->SetText(node.text);
        } else if (!widget || !SetField(*widget, "spriteName", node.text)) {
            node.line->Refuse("this part shows no text or picture");
        }
    }

    /// Code may use every member of its class, so those that the layout leaves out get hidden parts.
    void CompleteFields(const Scope& scope, Component& owner) {
        // The walk up the base classes ends at the first one with a scaffold rule; its fields and
        // those of its bases aren't completed here.
        for (const Class* type = scope.type; type && !ScaffoldRule::Of(*type); type = type->base) {
            for (const Field& field : type->fields) {
                Complete({field.address(scope.self), field.type}, std::string(field.name), owner);
            }
        }
    }

    void Complete(const Slot& slot, const std::string& name, Component& owner) {
        if (written.contains(slot.address)) return;
        if (slot.type->kind == Kind::Record) {
            CompleteFields({slot.Target(), slot.address}, owner);
        } else if (slot.type->kind == Kind::Sequence) {
            // Nobody knows how many items code expects. An empty object tells the gallery that there are none.
            if (slot.Count() == 0 && slot.type->item()->kind == Kind::Reference)
                SceneObject::Create(name, &GetLeftOut(owner.GetSceneObject()));
            // The count is read once, before the items are completed. Existing items that are
            // empty get parts like any other field.
            for (size_t i = 0, count = slot.Count(); i < count; ++i) Complete(slot.Item(i), name, owner);
        } else if (slot.type->kind == Kind::Reference && !slot.type->get(slot.address)) {
            if (SceneObject* part = FindOrMakePart(slot.Target(), name, owner.GetSceneObject()))
                slot.type->set(slot.address, part);
        }
    }

    SceneObject* FindOrMakePart(const Class* type, const std::string& name, SceneObject& object) {
        // Any object will do for such a field, so an empty one is enough.
        if (type == &SceneObject::StaticClass()) return &SceneObject::Create(name, &GetLeftOut(object));
        if (!Is<Component>(type)) return nullptr;
        // A cell that refers to its screen means the one that it stands in.
        for (Component* other : std::views::reverse(owners)) {
            // Owners are listed from the root down, so going backwards meets the nearest one above
            // first. The object itself doesn't count.
            const bool isAbove = &other->GetSceneObject() != &object && object.IsBelow(other->GetSceneObject());
            // Classes with a scaffold rule and rectangles aren't taken from above; such a field
            // gets a part of its own.
            if (isAbove && other->GetClass().Is(*type) && !ScaffoldRule::Of(*type) && !Is<Rectangle>(type))
                return &other->GetSceneObject();
        }
        // A class that can't be created leaves the field empty.
        if (!type->create) return nullptr;
        const Table description{{"@class", type->name}};
        Scaffold(description, name);
        // A builder of its own, because Run has already finished the one for the layout.
        TemplateBuilder builder(file, nullptr);
        SceneObject& part = builder.BuildTree(description, name);
        builder.Finish();
        part.SetParent(&GetLeftOut(object), false);
        return &part;
    }

    static SceneObject& GetLeftOut(SceneObject& object) {
        const ObjectList children = object.GetChildren();
        // Just the last child is checked, so the holder is reused as long as nothing is added
        // after it.
        if (!children.empty() && children[children.size() - 1]->GetName() == kLeftOut)
            return *children[children.size() - 1];
        SceneObject& holder = SceneObject::Create(std::string(kLeftOut), &object);
        // Being inactive, the holder hides its parts and doesn't count when a box checks whether
        // it places its children.
        holder.SetActive(false);
        return holder;
    }

    // A reference, so the string must outlive the builder. BuildLayout keeps to that by using the
    // builder within a single call.
    const std::string& file;
    /// Sets fields as JSON templates do, with their paths and handlers.
    TemplateBuilder fields;
    // A stack with the innermost scope last. Build cuts it back to its earlier length when a node
    // is done.
    std::vector<Scope> scopes;
    /// The components that the layout or a member asked for, as a list and as the addresses that scopes have.
    std::vector<Component*> owners;
    std::set<const void*> components;
    /// Fields that a setting has written, also with null.
    std::set<const void*> written;
    int panelCount = 0;
};

}  // namespace

SceneObject& BuildLayout(const LayoutNode& root, const std::string& name, const std::string& file,
                         AssetSource* source) {
    // The scopes, owners and written fields belong to one tree, so a builder is made for each call
    // and used once.
    return Builder(file, source).Run(root, name);
}

}  // namespace engine
