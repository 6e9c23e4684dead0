#include "content/packs/ArchiveDownload.h"

#include "core/bytes/Encoding.h"
#include "core/runtime/Debug.h"
#include "engine/base/Text.h"
#include "service/net/WebRequest.h"

namespace QZ::Lumox {

void ArchiveDownload::OnHeaders(Net::WebRequest& reply) {
    received = 0;
    file.reset();
    if (reply.statusCode() != 200) return Debug::LogError("NON-200 {0}", reply.statusCode());
    tag = ToUpper(Replace(reply.GetResponseHeader("etag"), "\"", ""));
    digest.Reset();
    file.emplace(path);
}

void ArchiveDownload::OnData(std::string_view piece) {
    if (!file) return;
    received += static_cast<int64_t>(piece.size());
    digest.Update(piece);
    if (file->Write(piece)) return;
    Debug::LogError("Write Failed!! {0}", path.string());
    isStuck = true;
    file.reset();
}

bool ArchiveDownload::Finish() {
    if (!file) return false;
    const std::string found = Encoding::ToHexString(digest.Final());
    if (found == tag) return file->Finish();
    Debug::LogError("md5 failure {0}!={1}", found, tag);
    return false;
}

}  // namespace QZ::Lumox
