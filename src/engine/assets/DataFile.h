#pragma once

#include "engine/base/Value.h"

#include <optional>
#include <string_view>

namespace engine {

/// The table in a JSON file that people write. It may have comments and a comma behind the last item; anything else
/// that is wrong is logged with its line, and gives nothing. What servers send is for ParseJson, which is lenient.
std::optional<Table> ParseDataFile(std::string_view path, std::string_view text);

}  // namespace engine
