/*
 * Streams one reply into a file and computes its MD5 on the way, so the archive needn't be held in
 * memory or read again for the check.
 */
#include "content/packs/ArchiveDownload.h"

#include "core/bytes/Encoding.h"
#include "core/runtime/Debug.h"
#include "engine/base/text/Text.h"
#include "service/net/WebRequest.h"

namespace QZ::Lumox {

void ArchiveDownload::OnHeaders(Net::WebRequest& reply) {
    received = 0;
    file.reset();
    // Without a file OnData drops its pieces and Finish fails, so the body of an error page is
    // never written.
    if (reply.statusCode() != 200) return Debug::LogError("NON-200 {0}", reply.statusCode());
    tag = ToUpper(Replace(reply.GetResponseHeader("etag"), "\"", ""));
    digest.Reset();
    Debug::Log("etag: {0}", tag);
    std::error_code error;
    std::filesystem::create_directories(path.parent_path(), error);
    if (error) Debug::LogError("Failed to create directory {0}", error.message());
    file.emplace(path);
}

void ArchiveDownload::OnData(std::string_view piece) {
    if (!file) return;
    received += static_cast<int64_t>(piece.size());
    digest.Update(piece);
    if (!file->Write(piece)) GiveUp();
}

void ArchiveDownload::GiveUp() {
    Debug::LogError("Write Failed!! {0}", path.string());
    isStuck = true;
    // Later pieces are dropped from here on, and Finish fails.
    file.reset();
}

bool ArchiveDownload::Finish() {
    if (!file) return false;
    const std::string found = Encoding::ToHexString(digest.Final());
    // A wrong digest doesn't count as a write failure, so isStuck stays false.
    if (found != tag) {
        Debug::LogError("md5 failure {0}!={1}", found, tag);
        return false;
    }
    if (file->Finish()) return true;
    Debug::LogError("Failed to create file {0}", path.string());
    GiveUp();
    return false;
}

}  // namespace QZ::Lumox
