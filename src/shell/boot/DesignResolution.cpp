/*
 * Works out a render size with the screen's shape and keeps it in the shared stage resolution,
 * which later calls reuse instead of computing it again.
 */
#include "shell/boot/DesignResolution.h"

#include "core/runtime/Debug.h"
#include "engine/device/ScreenSize.h"
#include "engine/window/Screen.h"

namespace game {

using namespace engine;

static std::optional<Resolution> FitToScreen(int32_t width, int32_t height) {
    const ScreenSize& screen = GetScreenSize();
    if (width < 1 || height < 1 || screen.width < 1 || screen.height < 1) return {};
    const float designAspect = float(width) / float(height);
    const float screenAspect = float(screen.width) / float(screen.height);
    // One side grows and the other stays: a 960x640 design on a 1920x1080 screen gives 1137x640,
    // with the fraction cut off.
    if (designAspect < screenAspect) width = int32_t(screenAspect * float(height));
    if (designAspect > screenAspect) height = int32_t(float(width) / screenAspect);
    if (width >= screen.width) return {};
    return Resolution{width, height};
}

void setDesignContentScale(int32_t designWidth, int32_t designHeight) {
    std::optional<Resolution>& scale = GetStageResolution();
    // An empty result isn't kept, so the next call tries again with its own arguments.
    if (!scale) scale = FitToScreen(designWidth, designHeight);
    if (!scale) return;
    // 1137 becomes 1136, and the next call makes it 1137 again.
    scale->width += scale->width % 2 == 0 ? 1 : -1;
    QZ::Debug::Log("setDesignContentScale scaleWidth={0} scaleHeight={1}", scale->width, scale->height);
}

}  // namespace game
