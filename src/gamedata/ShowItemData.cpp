/*
 * Reads a reward entry by its long or its short names. The kind decides for the whole entry:
 * without a "type", or with an empty one, "data" and "quantity" aren't looked at either.
 */
#include "gamedata/ShowItemData.h"

#include "core/json/Dot.h"

namespace game {

namespace Dot = QZ::Dot;

void ShowItemData::SetData(const Value& entry) {
    type = Dot::String("type", entry, "");
    const bool isShort = type.empty();
    if (isShort) type = Dot::String("t", entry, "");
    id = Dot::String(isShort ? "n" : "data", entry, "");
    count = static_cast<double>(Dot::Integer(isShort ? "q" : "quantity", entry, 0));
}

}  // namespace game
