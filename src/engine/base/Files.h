#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

/// Reads a whole file; nothing if it can't be read.
std::optional<std::string> ReadFile(const std::filesystem::path& path);

/// Replaces a file and makes missing folders. A crash leaves the old content or the new one, never a part
/// (and perhaps a temporary file beside it, "name.XXXXXX").
bool WriteFile(const std::filesystem::path& path, std::string_view bytes);

}  // namespace engine
