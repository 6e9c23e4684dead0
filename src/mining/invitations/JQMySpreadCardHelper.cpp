#include "mining/invitations/JQMySpreadCardHelper.h"

#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"

#include <algorithm>
#include <memory>
#include <qrencode.h>

namespace game {

DESCRIBE_MEMBERS(JQMySpreadCardHelper, iTexture)

constexpr int kQuietModules = 1;

void JQMySpreadCardHelper::CreateQRCode(const std::string& content, int width, int height) {
    const std::unique_ptr<QRcode, void (*)(QRcode*)> code(QRcode_encodeString8bit(content.c_str(), 0, QR_ECLEVEL_H),
                                                          &QRcode_free);
    if (!code)
        return QZ::Debug::LogError("{0} shows no QR code: {1} bytes can't be encoded", GetName(), content.size());

    const int modules = code->width + 2 * kQuietModules;
    if (!picture) picture = &NewAsset<Texture>("QRCode");
    picture->Resize(std::max(width, modules), std::max(height, modules));
    picture->Fill(Colour::white);
    // A whole number of pixels per module keeps the edges sharp.
    const int scale = std::min(picture->GetWidth(), picture->GetHeight()) / modules;
    const int side = code->width * scale;
    const int left = (picture->GetWidth() - side) / 2;
    const int bottom = (picture->GetHeight() - side) / 2;
    for (int y = 0; y < side; ++y) {
        for (int x = 0; x < side; ++x) {
            // The rows of the code start at the top, but those of the texture at the bottom. Swapping the axes rotates
            // the code by 90 degrees; without that it would be mirrored.
            const bool isDark = code->data[x / scale * code->width + y / scale] & 1;
            if (isDark) picture->SetPixel(left + x, bottom + y, Colour::black);
        }
    }
    iTexture->SetTexture(picture.Get());
}

void JQMySpreadCardHelper::OnDestroyed() {
    Destroy(picture.Get());
}

}  // namespace game
