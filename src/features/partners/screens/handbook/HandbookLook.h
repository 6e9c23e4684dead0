#pragma once

#include "core/Names.h"
#include "engine/base/maths/Colour.h"

#include <string>

namespace engine {
class Label;
}  // namespace engine

namespace game {

/// The sprites, texts and material of a handbook.
struct HandbookLook {
    const char* icon = "";
    const char* background = "";
    Colour nameBorder = Colour::black;
    Colour nameGradient = Colour::white;
    Colour nameShadow = Colour::black;
    /// The id of the item that a break-through shows as its cost.
    const char* material = "";

    /// Returns an empty look for an unknown id. The ids 1 to 3 are the same as the elements'.
    static HandbookLook Of(int32_t handbookId);
    /// These return texts like "Fire" and "Fire Handbook".
    static std::string GetKindName(int32_t handbookId);
    static std::string GetTitle(int32_t handbookId);

    /// Shows the text in both labels. Its colour changes from white at the top to this one.
    void ShowName(Label& label, Label& shadow, const std::string& text, const Colour& lowerColour) const;
};

}  // namespace game
