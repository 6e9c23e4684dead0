#pragma once

#include "engine/base/Class.h"
#include "engine/layout/LayoutFile.h"

#include <list>

namespace engine {

/// One object of a layout, after the parts and other layouts that its line names were put in.
struct LayoutNode {
    /// A member of a class that the object is given to, as the line writes it: "title", "stars[]", "OnTab(2)".
    struct Member {
        std::string name;
        /// The kit offers its parts to members that a class may not have.
        bool isOptional;
    };
    struct Setting {
        std::string name;
        Value value;
        /// The kit's settings are skipped where a member's class has replaced the kit's.
        bool isOptional;
    };

    const LayoutLine* line = nullptr;
    bool isFromKit = false;
    /// The name after a "#".
    std::string objectName;
    std::vector<Member> members;
    std::vector<const Class*> kitClasses;
    /// The classes that the layout itself names; the lines below may give objects to their members.
    std::vector<const Class*> ownClasses;
    std::vector<Setting> settings;
    /// A label's text or text id, or a sprite's name.
    std::string text;
    bool isTextId = false;
    std::list<LayoutNode> children;

    /// Marks inside a part: where the text, the lines below, and the names of the line that uses the part go.
    bool takesText = false;
    bool takesChildren = false;
    bool takesNames = false;
};

/// Expands the first line of a layout file; viewName is the file's name.
LayoutNode ExpandLayout(const LayoutLine& root, const std::string& viewName);

}  // namespace engine
