#pragma once

#include "engine/scene/Component.h"
#include "engine/stage/looks/Texture.h"
#include "engine/ui/widgets/TextureWidget.h"

#include <string>

namespace game {

/// Shows a text as a QR code.
class JQMySpreadCardHelper : public Component {
    DESCRIBE(JQMySpreadCardHelper, Component)
public:
    Ref<TextureWidget> iTexture;

    /// The size is in pixels. The texture is larger if the code has more modules than that.
    void CreateQRCode(const std::string& content, int width, int height);

    void OnDestroyed() override;

private:
    Ref<Texture> picture;
};

}  // namespace game
