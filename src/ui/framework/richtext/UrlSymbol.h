#pragma once

#include "core/Names.h"
#include "engine/base/Value.h"

#include <optional>
#include <string>
#include <string_view>

namespace game {

/// A link to something in the game, such as a hero or an item that somebody shows in the chat. Its address is like
/// "chat:///hero?id=7&name=Ann".
struct UrlSymbol {
    /// What it leads to: "hero".
    std::string Type;
    /// What the address says about it; "name" is the text that is shown.
    Table Args;

    /// None for other addresses.
    static std::optional<UrlSymbol> Parse(std::string_view address);
    /// The markup that stands for it in a text.
    std::string Sequence() const;
};

}  // namespace game
