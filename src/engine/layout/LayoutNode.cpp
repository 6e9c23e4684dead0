/*
 * Expands parsed lines into a tree of nodes, writing the kit's parts and included layouts into the
 * node of the line that names them. For each line the names come first, then the words from left
 * to right, then the lines below, so a part has to stand before the text that fills it. Parts
 * leave marks in their nodes; the line that uses a part finds them, and they are cleared when a
 * line outside the kit is finished. A fault is logged with its line and the expansion continues.
 */
#include "engine/layout/LayoutNode.h"

#include "engine/base/text/Numbers.h"
#include "engine/base/text/Text.h"
#include "engine/layout/Kit.h"
#include "engine/layout/LayoutBox.h"
#include "engine/layout/LayoutTemplate.h"

#include <algorithm>
#include <cctype>
#include <map>
#include <utility>

namespace engine {

namespace {

using Mark = bool LayoutNode::*;

// Searches depth first and tests the node before its children, so the first mark in the order of
// the outline wins.
LayoutNode* FindMarked(LayoutNode& node, Mark mark) {
    if (node.*mark) return &node;
    for (LayoutNode& child : node.children) {
        if (LayoutNode* found = FindMarked(child, mark)) return found;
    }
    return nullptr;
}

void ClearMarks(LayoutNode& node) {
    node.takesChildren = node.takesNames = node.takesText = false;
    for (LayoutNode& child : node.children) ClearMarks(child);
}

// Enters the children of a node before it goes deeper, and try_emplace keeps the first, so a
// direct child wins over a deeper object of the same name. The keys have the "#" because lines
// write their names with it.
void CollectNamed(LayoutNode& node, std::map<std::string, LayoutNode*>& named) {
    for (LayoutNode& child : node.children) {
        if (!child.objectName.empty()) named.try_emplace("#" + child.objectName, &child);
    }
    for (LayoutNode& child : node.children) CollectNamed(child, named);
}

/// The number behind "*".
int CountCopies(const LayoutLine& line) {
    constexpr int kMostCopies = 200;
    const auto word = std::ranges::find_if(line.words, [](auto& word) { return word.starts_with('*'); });
    if (word == line.words.end()) return 1;
    // Clamps before the conversion to int: "*0" makes no object, and "*500" makes 200.
    return int(std::clamp(Kit::Get().Evaluate(word->substr(1), line).ToNumber(), 0.0, double(kMostCopies)));
}

/// Toggles of one parent line form a group, whatever other screens are open.
int GroupOf(const LayoutLine& parent) {
    // The result lies between 1000 and 1,000,000,999, which fits an int.
    return 1000 + int(std::hash<std::string>()(parent.place) % 1'000'000'000);
}

bool HasField(const LayoutNode& node, const std::string& name) {
    const auto hasIt = [&](const Class* type) { return type->FindField(name) != nullptr; };
    return hasIt(&LayoutBox::StaticClass()) || std::ranges::any_of(node.kitClasses, hasIt);
}

/// A list is several objects; code and tests mean the one that holds the cells.
void PassNamesOn(LayoutNode& outer, LayoutNode& inner) {
    inner.line = outer.line;
    inner.objectName = std::exchange(outer.objectName, "");
    inner.members = std::exchange(outer.members, {});
    inner.ownClasses = std::exchange(outer.ownClasses, {});
    // The old settings are taken out first, since those that stay are pushed back into the same
    // list. The layout's own settings move inward when neither the box nor the outer kit classes
    // have such a field; the kit's stay outside, except for "active" and "gap".
    for (const LayoutNode::Setting& setting : std::exchange(outer.settings, {})) {
        const bool isInner = setting.name == "active" || setting.name == "gap" ||
                             (!setting.isOptional && !HasField(outer, setting.name));
        (isInner ? inner : outer).settings.push_back(setting);
    }
}

class Expander {
public:
    /// Where a line stands.
    struct Context {
        bool isKit = false;
        /// The number of the nearest repeated line, for "%".
        int copy = 0;
        int toggleGroup = 0;
    };

    // The view itself counts as open from the start, so its layout can't include itself.
    explicit Expander(const std::string& viewName) : open{viewName} {}

    void Apply(const LayoutLine& line, LayoutNode& node, const Context& context) {
        for (const std::string& name : line.names) AddName(Replace(name, "%", ToText(context.copy)), node, context);
        ApplyContent(line, node, context);
        // A kit line keeps its marks, because the names and text for them come from the line that
        // uses the part.
        if (context.isKit) return;
        // The lines below have already cleared their own marks, so one found here comes from the
        // part that this line used.
        if (LayoutNode* inner = FindMarked(node, &LayoutNode::takesNames)) PassNamesOn(node, *inner);
        ClearMarks(node);
    }

private:
    static void AddName(const std::string& name, LayoutNode& node, const Context& context) {
        if (name.starts_with('#')) node.objectName = name.substr(1);
        else node.members.push_back({name, context.isKit});
    }

    void ApplyContent(const LayoutLine& line, LayoutNode& node, const Context& context) {
        for (const std::string& word : line.words) ApplyWord(word, line, node, context);
        AddChildren(line, node, context);
    }

    void ApplyWord(const std::string& word, const LayoutLine& line, LayoutNode& node, const Context& context) {
        // CountCopies has read this word before the copies were made.
        if (word.starts_with('*')) return;
        if (word == "@text") node.takesText = true;
        else if (word == "@children") node.takesChildren = true;
        else if (word == "@names") node.takesNames = true;
        else if (word.starts_with('"') || word.starts_with("ID_")) GiveText(word, line, node, context);
        else if (word.find('=') != word.npos) AddSetting(word, line, node, context);
        else if (std::isupper(static_cast<unsigned char>(word.front()))) AddClass(word, line, node, context);
        else AddPart(word, line, node, context);
    }

    static void GiveText(const std::string& word, const LayoutLine& line, LayoutNode& node, const Context& context) {
        // Each text uses up one mark. A second text goes to the next mark, or to the node itself
        // when none is left.
        LayoutNode* marked = FindMarked(node, &LayoutNode::takesText);
        LayoutNode& target = marked ? *marked : node;
        target.isTextId = word.starts_with("ID_");
        target.text =
            target.isTextId ? Replace(word, "%", ToText(context.copy)) : Kit::Get().Evaluate(word, line).ToText();
        target.takesText = false;
    }

    static void AddSetting(const std::string& word, const LayoutLine& line, LayoutNode& node, const Context& context) {
        const std::string name = word.substr(0, word.find('='));
        const std::string written = word.substr(name.size() + 1);
        // The group is that of the line above the one being applied, so all copies of a repeated
        // line get the same number.
        const Value value = written == "@group" ? Value(context.toggleGroup) : Kit::Get().Evaluate(written, line);
        const auto add = [&](std::string field) { node.settings.push_back({std::move(field), value, context.isKit}); };
        if (name == "size") {
            add("width");
            add("height");
        } else if (name == "pad") {
            add("padX");
            add("padY");
        } else {
            add(name);
        }
    }

    void AddClass(const std::string& name, const LayoutLine& line, LayoutNode& node, const Context& context) {
        // An open name is looked up as a class instead. This lets the layout "Stall" name the
        // component class Stall in its own first line.
        const LayoutLine* other = context.isKit || IsOpen(name) ? nullptr : LayoutTemplate::FindRootLine(name);
        if (other) {
            open.push_back(name);
            // The included first line is applied to this same node, outside the kit and with copy
            // number 0, whatever the number of the line that includes it.
            Apply(*other, node, {.toggleGroup = context.toggleGroup});
            open.pop_back();
            return;
        }
        const Class* type = Class::Find(name);
        if (!type || !type->create || !type->Is(Component::StaticClass()))
            return line.Refuse("there is no layout or component class " + name);
        (context.isKit ? node.kitClasses : node.ownClasses).push_back(type);
    }

    void AddPart(const std::string& name, const LayoutLine& line, LayoutNode& node, Context context) {
        const LayoutLine* part = Kit::Get().FindPart(name);
        // Some component classes begin with a small letter.
        if (!part && Class::Find(name)) return AddClass(name, line, node, context);
        if (!part) return line.Refuse("the kit has no part \"" + name + "\"");
        if (IsOpen(name)) return line.Refuse("the part \"" + name + "\" contains itself");
        // The context is a copy, so later words of the using line still count as the layout's own.
        context.isKit = true;
        open.push_back(name);
        // Applies only the content: the part's own names stay out of the node, and its marks
        // remain for the using line.
        ApplyContent(*part, node, context);
        open.pop_back();
    }

    /// A line with the name of an object that the part has brought changes that object.
    void AddChildren(const LayoutLine& line, LayoutNode& node, Context context) {
        // Collected before any line is added, so two new lines with the same "#" name make two
        // objects. The pointers stay valid while children are added because the children are in a
        // std::list.
        std::map<std::string, LayoutNode*> present;
        CollectNamed(node, present);
        LayoutNode* marked = FindMarked(node, &LayoutNode::takesChildren);
        LayoutNode& parent = marked ? *marked : node;
        context.toggleGroup = GroupOf(line);
        for (const LayoutLine& child : line.children) {
            const auto name = std::ranges::find_if(child.names, [&](auto& name) { return present.contains(name); });
            if (name == child.names.end()) {
                AddCopies(child, parent, context);
            } else {
                // From here on the node reports the layout's line instead of the kit's. Nodes only
                // point to their lines, so the lines must outlive them.
                present[*name]->line = &child;
                Apply(child, *present[*name], context);
            }
        }
    }

    void AddCopies(const LayoutLine& line, LayoutNode& parent, Context context) {
        if (line.words.empty() && line.children.empty()) line.Refuse("say which part this is, such as \"text\"");
        const int count = CountCopies(line);
        for (int copy = 0; copy < count; ++copy) {
            // A line that isn't repeated keeps the number of the one around it: below "column *2"
            // its "%" becomes 0 in the first column and 1 in the second.
            if (count > 1) context.copy = copy;
            Apply(line, parent.children.emplace_back(LayoutNode{.line = &line, .isFromKit = context.isKit}), context);
        }
    }

    bool IsOpen(const std::string& name) const { return std::ranges::find(open, name) != open.end(); }

    /// The layouts and parts that are being expanded.
    std::vector<std::string> open;
};

}  // namespace

LayoutNode ExpandLayout(const LayoutLine& root, const std::string& viewName) {
    LayoutNode node{.line = &root};
    Expander(viewName).Apply(root, node, {});
    return node;
}

}  // namespace engine
