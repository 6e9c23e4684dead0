/*
 * Looks up the first entry with a key and returns a pointer into the caller's list, which holds
 * only while that list is unchanged, or null where the alpha is 0.
 */
#include "playerdata/widgets/ColorLibEntry.h"

#include "engine/base/Describe.h"

#include <algorithm>

namespace game {

DESCRIBE_MEMBERS(ColorLibEntry, ColorKey, ColorValue)

const Colour* ColorLibEntry::Find(const std::vector<ColorLibEntry>& entries, const std::string& key) {
    const auto entry = std::ranges::find(entries, key, &ColorLibEntry::ColorKey);
    return entry == entries.end() || entry->ColorValue.a == 0 ? nullptr : &entry->ColorValue;
}

}  // namespace game
