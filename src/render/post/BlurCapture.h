#pragma once

#include "engine/stage/cameras/Camera.h"
#include "render/post/ImagePass.h"

namespace game {

/// Takes one blurred, downsampled copy of the image of the camera beside it when asked, and is disabled otherwise. The
/// kinds of it tell the cameras apart.
class BlurCapture : public Component, public ImageEffect {
    DESCRIBE(BlurCapture, Component)
public:
    /// The receiver owns the texture, and gives it back when done with it.
    using Callback = Delegate<void(RenderTexture&)>;

    /// Its passes 0 and 1 blur in the two directions.
    Ref<Material> Mat;
    /// The number of iterations, and the blur size of the first.
    float Size = 0;
    /// Divides the width and the height.
    int Sample = 1;

    void OnCreated() override;
    void OnImage(RenderTexture& source, RenderTexture& destination) override;

protected:
    /// Calls back after the camera's next image. It takes the place of a request that still waits.
    void Request(const Callback& func);

private:
    Callback callback;
};

}  // namespace game
