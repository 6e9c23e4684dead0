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
    /// Takes what the server says of the version.
    ContentPack(std::filesystem::path folder, const Value& info);
    /// The one in a folder; nothing when the server's words were never written down there.
    static std::optional<ContentPack> Open(const std::filesystem::path& folder);

    std::filesystem::path GetFolder(const std::string& pack) const { return folder / pack; }
    std::filesystem::path GetArchive(const std::string& pack) const { return folder / (pack + ".tar.gz"); }

    /// Unpacks the archives. This takes long, so it is for another thread.
    bool Extract() const;
    /// Whether all that was unpacked is still there, and as long as it was.
    bool Verify() const;
    /// Nothing was unpacked yet: the download broke off, and can go on with the archives that are there.
    bool HasOnlyArchives() const;
    void Delete() const;

    std::filesystem::path folder;
    /// The number of the build that the content belongs to.
    int32_t version;
    std::vector<std::string> packs;
};

/// Whether there is a file of exactly this size.
bool CheckFile(const std::filesystem::path& path, int64_t size);

}  // namespace QZ::Lumox
