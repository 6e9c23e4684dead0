#pragma once

#include "core/Names.h"
#include "core/bytes/Digest.h"
#include "engine/base/system/Files.h"

#include <atomic>
#include <cstdint>
#include <filesystem>
#include <optional>
#include <string>

namespace QZ::Net {
class WebRequest;
}

namespace QZ::Lumox {

/// Writes a download to a file as it arrives, on the network's thread, and keeps it only if its MD5 digest equals the
/// server's "etag" header.
class ArchiveDownload {
public:
    explicit ArchiveDownload(std::filesystem::path path) : path(std::move(path)) {}

    /// Begins anew with each attempt.
    void OnHeaders(Net::WebRequest& reply);
    void OnData(std::string_view piece);
    /// Once the reply is there. False when it isn't whole, or can't be written.
    bool Finish();

    int64_t GetReceived() const { return received; }
    /// True if the file can't be written, as on a full disk.
    bool IsStuck() const { return isStuck; }

private:
    void GiveUp();

    const std::filesystem::path path;
    std::atomic<int64_t> received = 0;
    std::atomic<bool> isStuck = false;
    std::optional<FileReplacement> file;
    Digest digest = Digest::MD5();
    std::string tag;
};

}  // namespace QZ::Lumox
