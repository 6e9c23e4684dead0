#pragma once

#include "core/Names.h"
#include "engine/base/Colour.h"

#include <string>

namespace engine {
class Label;
}  // namespace engine

namespace game {

/// How the handbook of a kind of partner is drawn.
struct HandbookLook {
    const char* icon = "";
    const char* background = "";
    Colour nameBorder = Colour::black;
    Colour nameGradient = Colour::white;
    /// The item that a break-through shows.
    const char* material = "";

    /// A blank one for an unknown id. The ids 1 to 3 are also the elements.
    static HandbookLook Of(int32_t handbookId);
    /// "Fire", and "Fire Handbook".
    static std::string GetKindName(int32_t handbookId);
    static std::string GetTitle(int32_t handbookId);

    void ShowName(Label& label, const std::string& text) const;
};

}  // namespace game
