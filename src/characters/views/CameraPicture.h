#pragma once

#include "core/Names.h"
#include "engine/base/Ref.h"
#include "engine/base/maths/Maths.h"

namespace engine {
class Camera;
class RenderTexture;
class TextureWidget;
}  // namespace engine

namespace game {

/// Shows in a widget what a camera sees. The camera is only enabled meanwhile: without a target it would draw over the
/// screen.
class CameraPicture {
public:
    /// The size is in pixels. To be called again when it has changed.
    void Connect(Camera& camera, TextureWidget& widget, const Vec2& size);
    void Disconnect();

private:
    Ref<Camera> camera;
    Ref<TextureWidget> widget;
    Ref<RenderTexture> texture;
};

}  // namespace game
