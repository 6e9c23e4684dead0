/*
 * Turns an atlas into a list of character sequences with their pictures and finds the one that
 * begins at a place in a text. Of builds the list once for each atlas name; the constructor sorts
 * it, and Match relies on that order.
 */
#include "ui/framework/richtext/AtlasSymbols.h"

#include "engine/base/Global.h"
#include "engine/base/text/Numbers.h"
#include "engine/base/text/Text.h"
#include "engine/base/text/Utf16.h"
#include "engine/ui/widgets/Atlas.h"

#include <algorithm>
#include <functional>
#include <map>
#include <string>

namespace game {

std::shared_ptr<const AtlasSymbols> AtlasSymbols::Of(const Atlas& atlas) {
    static Global<std::map<std::string, std::shared_ptr<const AtlasSymbols>>> known;
    // A new name gets an empty pointer here, which the next line fills through the reference.
    auto& symbols = (*known)[atlas.GetName()];
    if (!symbols) symbols = std::make_shared<const AtlasSymbols>(atlas);
    return symbols;
}

AtlasSymbols::AtlasSymbols(const Atlas& atlas) {
    std::map<int32_t, int32_t> firstFrames;
    for (const SpriteData& sprite : atlas.sprites) {
        Add(atlas, "${" + sprite.name + "}", sprite.name);
        const std::vector<std::string> parts = Split(sprite.name, '_');
        // "7_0" gives number 7 and frame 0. "star" has one part and "7_0_1" three, so they get no
        // emoji.
        const auto number = parts.size() == 2 ? ParseInt32(parts[0]) : std::nullopt;
        const auto frame = number ? ParseInt32(parts[1]) : std::nullopt;
        if (!frame) continue;
        const auto [first, isNew] = firstFrames.try_emplace(*number, *frame);
        // Keeps the lowest frame whatever the order of the sprites: "7_2" followed by "7_0" ends
        // with 0.
        first->second = std::min(first->second, *frame);
    }
    for (const auto& [number, frame] : firstFrames)
        Add(atlas, "#" + ToText(number), ToText(number) + "_" + ToText(frame));
    // "#12" must be found before "#1".
    std::ranges::sort(symbols, std::greater(), &FontSymbol::sequence);
}

void AtlasSymbols::Add(const Atlas& atlas, const std::string& sequence, const std::string& spriteName) {
    if (auto symbol = FontSymbol::FromAtlas(atlas, ToUtf16(sequence), spriteName)) symbols.push_back(*symbol);
}

const FontSymbol* AtlasSymbols::Match(std::u16string_view text, int index) const {
    const std::u16string_view rest = text.substr(index);
    // This is asked for every character of every text.
    if (!rest.starts_with(u'$') && !rest.starts_with(u'#')) return nullptr;
    const auto isHere = [&](const FontSymbol& symbol) { return rest.starts_with(symbol.sequence); };
    // The first hit is the longest, as a sequence sorts before its own beginnings.
    const auto found = std::ranges::find_if(symbols, isHere);
    return found == symbols.end() ? nullptr : &*found;
}

}  // namespace game
