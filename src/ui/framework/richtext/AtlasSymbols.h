#pragma once

#include "core/Names.h"
#include "engine/ui/text/BitmapFont.h"

#include <memory>
#include <string_view>
#include <vector>

namespace game {

/// What texts can show of an atlas. "${star}" stands for its picture "star", and "#7" for an emoji: the pictures "7_0",
/// "7_1" and so on in turn.
class AtlasSymbols {
public:
    explicit AtlasSymbols(const Atlas& atlas);
    /// The symbols of an atlas, which stay until the program ends; those with the same name share them.
    static std::shared_ptr<const AtlasSymbols> Of(const Atlas& atlas);

    /// The longest symbol that begins at this place of the text, or null.
    const FontSymbol* Match(std::u16string_view text, int index) const;

    static bool IsEmoji(const FontSymbol& symbol) { return symbol.sequence.starts_with(u'#'); }

private:
    void Add(const Atlas& atlas, const std::string& sequence, const std::string& spriteName);

    std::vector<FontSymbol> symbols;
};

}  // namespace game
