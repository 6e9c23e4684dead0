#pragma once

#include "core/Names.h"

#include <string>
#include <string_view>
#include <vector>

/// A data id is the path of a value in the player's data: "res.gold.v", "mails[3].title". A key may also stand in
/// brackets and quotes, as in buddies["7"].
///
/// A path in braces is a reference, which is replaced by the text at that path: while "hero.7" stands at ui.selected,
/// "{ui.selected}.level" means "hero.7.level".
namespace game {

/// A key or index, and the separator right behind it: "." or "[" when the key leads to a table or a list.
struct DataKey {
    std::string_view name;
    char separator = 0;
};

/// Takes the first key from the rest of a path; false when there is none left.
bool TakeKey(std::string_view& rest, DataKey& key);
std::vector<DataKey> SplitDataID(std::string_view dataID);

/// The path with every key in brackets and quotes written behind a dot.
std::string NormalizeDataID(std::string_view dataID);
/// True if the paths are the same, in either notation of their keys.
bool AreDataIDEqual(std::string_view dataIDA, std::string_view dataIDB);

/// A reference inside a path, and the position of its end.
struct InlinePart {
    std::string_view dataID;
    size_t start;
    size_t end;
};
std::vector<InlinePart> GetDataIDInlineParts(std::string_view dataID);

}  // namespace game
