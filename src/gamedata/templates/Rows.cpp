#include "gamedata/templates/Rows.h"

#include "core/runtime/Debug.h"

namespace game {

std::optional<int32_t> GetId(const flatbuffers::String* id, std::string_view kind) {
    const std::string text = GetString(id);
    const auto number = engine::ParseInt32(text);
    if (!number) QZ::Debug::LogError("The {0} with the id \"{1}\" is left out: that is no number", kind, text);
    return number;
}

}  // namespace game
