#include "gamedata/ShowItemData.h"

#include "core/json/Dot.h"

namespace game {

namespace Dot = QZ::Dot;

/// The text under the long name or, when that says nothing, under the short one.
static std::string GetText(const Value& entry, std::string_view name, std::string_view shortName) {
    const std::string text = Dot::String(name, entry, "");
    return text.empty() ? Dot::String(shortName, entry, "") : text;
}

void ShowItemData::SetData(const Value& entry) {
    const int32_t quantity = Dot::Integer("quantity", entry, 0);
    type = GetText(entry, "type", "t");
    id = GetText(entry, "data", "n");
    count = static_cast<float>(quantity < 1 ? Dot::Integer("q", entry, 0) : quantity);
}

}  // namespace game
