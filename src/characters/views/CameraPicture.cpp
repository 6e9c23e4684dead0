/*
 * Routes a camera's output through a render texture into a widget. Connect may be repeated: it
 * keeps the texture while its size in whole pixels is unchanged and otherwise replaces it.
 * Disconnect clears the camera's target and the widget before it destroys the texture.
 */
#include "characters/views/CameraPicture.h"

#include "engine/assets/Resources.h"
#include "engine/stage/cameras/Camera.h"
#include "engine/stage/cameras/RenderTexture.h"
#include "engine/ui/widgets/TextureWidget.h"

#include <algorithm>

namespace game {

void CameraPicture::Connect(Camera& newCamera, TextureWidget& newWidget, const Vec2& size) {
    // The cast truncates and the minimum is 1: 400.7 becomes 400, and a widget without an area
    // still gets a texture.
    const int width = std::max(1, static_cast<int>(size.x));
    const int height = std::max(1, static_cast<int>(size.y));
    const bool isSameSize = texture && texture->GetWidth() == width && texture->GetHeight() == height;
    if (!isSameSize) {
        DestroyNow(texture.Get());
        texture = &NewAsset<RenderTexture>(newCamera.GetName(), width, height);
    }
    camera = &newCamera;
    camera->target = texture;
    camera->SetEnabled(true);
    widget = &newWidget;
    widget->SetTexture(texture.Get());
}

void CameraPicture::Disconnect() {
    if (camera) {
        camera->target = nullptr;
        camera->SetEnabled(false);
    }
    if (widget) widget->SetTexture(nullptr);
    DestroyNow(texture.Get());
}

}  // namespace game
