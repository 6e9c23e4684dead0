#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

/// Reads a whole file; nothing if it can't be read.
std::optional<std::string> ReadFile(const std::filesystem::path& path);

/// Replaces a file and makes missing folders. A crash leaves the old content or the new one, never a part.
bool WriteFile(const std::filesystem::path& path, std::string_view bytes);

/// The same piece by piece: the old file stays until Finish(), and for good when that isn't called.
class FileReplacement {
public:
    explicit FileReplacement(std::filesystem::path path);
    FileReplacement(const FileReplacement&) = delete;
    ~FileReplacement();

    // False when the file can't be written; further calls would fail, too.

    bool Write(std::string_view bytes);
    bool Finish();

private:
    bool GiveName();

    const std::filesystem::path path;
    /// Where the new content lies until then; empty while that has no name.
    std::string temporary;
    int file = -1;
};

/// Removes what killed programs were about to write, in a folder and below it. Nobody may be writing there.
void RemoveUnfinishedFiles(const std::filesystem::path& folder);

/// True if a path from outside stays below the folder that it is put behind: it is relative and has no "..".
bool StaysBelow(const std::filesystem::path& path);

}  // namespace engine
