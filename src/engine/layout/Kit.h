#pragma once

#include "engine/base/Value.h"
#include "engine/layout/LayoutFile.h"

#include <map>

namespace engine {

/// What all packaged ".kit" files define: parts for layouts, constants such as "$gold", and rules for stand-in sprites.
class Kit {
public:
    static const Kit& Get();
    Kit();

    /// The line that defines a part, or null.
    const LayoutLine* FindPart(std::string_view name) const;
    /// The lines below each "sprites:" of a feature, then those below "defaultSprites:".
    const std::vector<LayoutLine>& GetSpriteRules() const { return spriteRules; }

    /// The value of a word: JSON, a constant, or else the word as text. None after an error.
    Value Evaluate(const std::string& word, const LayoutLine& line) const;

private:
    void Add(const LayoutLine& line);

    std::map<std::string, LayoutLine, std::less<>> parts;
    Table constants;
    std::vector<LayoutLine> spriteRules;
};

}  // namespace engine
