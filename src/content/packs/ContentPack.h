#pragma once

#include "core/Names.h"
#include "engine/base/Value.h"

#include <cstdint>
#include <filesystem>
#include <optional>
#include <string>
#include <vector>

namespace QZ::Lumox {

/// A version of the downloadable content on the device. Its folder has the archive of each pack, "icons.tar.gz", and
/// what was in it, in the folder "icons".
struct ContentPack {
    /// The info is the server's description of the version.
    ContentPack(std::filesystem::path folder, const Value& info);
    /// Reads the pack in a folder; nothing if the folder lacks the pack's description.
    static std::optional<ContentPack> Open(const std::filesystem::path& folder);

    std::filesystem::path GetFolder(const std::string& pack) const { return folder / pack; }
    std::filesystem::path GetArchive(const std::string& pack) const { return folder / (pack + ".tar.gz"); }

    /// Unpacks the archives. This takes long, so it is for another thread.
    bool Extract() const;
    /// True if every extracted file still exists with its recorded size.
    bool Verify() const;
    /// True if the archives aren't extracted yet: the download was interrupted, and can go on with them.
    bool HasOnlyArchives() const;
    void Delete() const;

    std::filesystem::path folder;
    /// The number of the build that the content belongs to.
    int32_t version;
    std::vector<std::string> packs;
};

/// True if there is a file of exactly this size.
bool CheckFile(const std::filesystem::path& path, int64_t size);

}  // namespace QZ::Lumox
