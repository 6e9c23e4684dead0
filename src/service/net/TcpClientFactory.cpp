/*
 * Creates clients behind the ITcpClient interface, and turns packaged certificate texts into the
 * binary form that the store takes.
 */
#include "service/net/TcpClientFactory.h"

#include "core/bytes/Encoding.h"
#include "engine/assets/Resources.h"
#include "engine/assets/TextAsset.h"
#include "engine/base/system/Log.h"
#include "engine/base/text/Text.h"
#include "service/net/Stream.h"
#include "service/net/TcpClientTls.h"

namespace QZ::Net::TcpClientFactory {

std::unique_ptr<ITcpClient> Create(bool secure) {
    return std::make_unique<TcpClientTls>(secure);
}

void AddCertificate(std::string_view data) {
    TrustCertificate(data);
}

static std::string DecodeCertificates(const std::string& text) {
    std::string data;
    // Lines are decoded one by one, which works because full PEM lines hold 64 characters, a
    // multiple of four. A "\r\n" only yields an additional empty line.
    for (const std::string& line : Split(Replace(text, "\r", "\n"), '\n')) {
        if (!line.starts_with("-----")) data += Encoding::FromBase64String(Trim(line));
    }
    return data;
}

void LoadCertStore(std::string_view path) {
    for (TextAsset* asset : LoadAssets<TextAsset>(path)) {
        // A text that can't be used is logged, and the loop goes on with the next one.
        Guarded("Failed to load certificate " + asset->GetPath(),
                [&] { AddCertificate(DecodeCertificates(asset->text)); });
        asset->GiveUp();
    }
}

}  // namespace QZ::Net::TcpClientFactory
