/*
 * Composes the screen in two layers: first what the stage's cameras see, directly or through a
 * smaller picture that is stretched, then the panels' widgets mixed with the scene objects that
 * stand among them. DrawScreen runs both on whatever the Gpu is drawing on, so that a window and a
 * screenshot share one path. The stage has to come first, since it clears the target.
 */
#include "engine/window/Screen.h"

#include "engine/base/Global.h"
#include "engine/draw/Gpu.h"
#include "engine/stage/cameras/Camera.h"
#include "engine/stage/cameras/RenderTexture.h"
#include "engine/ui/events/Input.h"
#include "engine/ui/widgets/DrawCall.h"
#include "engine/ui/widgets/Panel.h"
#include "engine/ui/widgets/UIRoot.h"
#include "engine/ui/widgets/Widget.h"
#include "engine/window/Painter.h"
#include "engine/window/Placeholder.h"

#include <algorithm>

namespace engine {

namespace {

constexpr Colour kBackground{0.09f, 0.1f, 0.13f, 1};

std::vector<Vec2> ToPixels(const std::vector<Vec3>& world) {
    std::vector<Vec2> pixels;
    pixels.reserve(world.size());
    for (const Vec3& point : world) pixels.push_back(UIRoot::ToPixels(point));
    return pixels;
}

// No clip stays no clip. Otherwise both corners are converted, and the size is their difference in
// pixels.
std::optional<Rect> ToPixels(const std::optional<Rect>& world) {
    if (!world) return {};
    const Vec2 low = UIRoot::ToPixels(Vec3(world->Min(), 0));
    const Vec2 high = UIRoot::ToPixels(Vec3(world->Max(), 0));
    return Rect{low.x, low.y, high.x - low.x, high.y - low.y};
}

void DrawStretched(Gpu& gpu, const std::vector<Camera*>& cameras, const Resolution& resolution) {
    // A side of 0 or less is raised to 1, so that there is a picture to draw on.
    RenderTexture& picture = RenderTexture::Borrow(std::max(resolution.width, 1), std::max(resolution.height, 1));
    picture.Fill(kBackground);
    for (const Camera* camera : cameras) {
        const Colour& background = camera->background;
        if (camera->clearMode != ClearMode::Nothing) picture.Fill({background.r, background.g, background.b, 1});
        picture.AddShot(std::make_shared<Shot>(Shot::Take(*camera)));
    }
    // The painter's screen is 1 x 1 here, so the same four corners serve as places, covering the
    // full target, and as texture coordinates.
    const Vec2 corners[] = {{0, 0}, {0, 1}, {1, 1}, {1, 0}};
    const std::vector<Colour> colours(std::size(corners), Colour::white);
    Painter(gpu, Vec2(1)).DrawQuads(corners, colours, corners, &picture);
    // The borrowed picture goes back only after it has been drawn.
    picture.GiveBack();
}

void DrawStage(Gpu& gpu) {
    // This vector is our own, so erasing from it takes no camera out of the scene. Cameras with a
    // target of their own are left out as well.
    std::vector<Camera*> cameras = Camera::GetAll();
    // What stands below a UIRoot is drawn among the panels, whatever camera a screen has brought along.
    std::erase_if(cameras,
                  [](Camera* camera) { return camera->target || camera->GetSceneObject().GetInParents<ScreenTree>(); });
    gpu.Clear(kBackground);
    if (const auto& resolution = GetStageResolution()) return DrawStretched(gpu, cameras, *resolution);
    for (const Camera* camera : cameras) {
        const Colour& background = camera->background;
        // A camera that clears nothing keeps what the cameras before it drew. The alpha is set to
        // 1 whatever the background's own is, so the stage stays opaque.
        if (camera->clearMode != ClearMode::Nothing) gpu.Clear({background.r, background.g, background.b, 1});
        gpu.Draw(Shot::Take(*camera));
    }
}

void DrawWidgets(Painter& painter, const DrawCall& call) {
    painter.SetClip(ToPixels(call.clip));
    if (call.texture) {
        const Geometry& geometry = call.geometry;
        painter.DrawQuads(ToPixels(geometry.vertices), geometry.colours, geometry.uvs, call.texture, call.isGrey);
    } else {
        for (Widget* widget : call.widgets) DrawPlaceholder(painter, *widget);
    }
    // The clip belongs to this call alone.
    painter.SetClip({});
}

// Merges two lists, the panels' draw calls and the scene's drawings, by sortingOrder and then
// renderQueue; both must already be sorted that way. With equal keys the widgets come first:
// before a call at (5, 3000) a drawing at (5, 2999) is drawn, while one at (5, 3000) waits until
// after it.
void DrawScreenTrees(Gpu& gpu) {
    const Vec2 size(GetInput().GetScreenWidth(), GetInput().GetScreenHeight());
    Painter painter(gpu, size);
    const Shot shot = Shot::TakeOfScreenTrees(size.x / size.y);
    auto next = shot.drawings.begin();
    std::optional<int> shownOrder;
    // shownOrder starts empty, so the first drawing clears the depth too, and with it what the
    // stage left there. Later ones do so only when the sortingOrder changes.
    const auto drawNext = [&] {
        // What stands on a lower screen, even a covered one, must not hide parts of this.
        if (std::exchange(shownOrder, next->sortingOrder) != next->sortingOrder) gpu.ClearDepth();
        gpu.Draw(*next++, shot.worldToClip);
    };
    for (const DrawCall& call : GetDrawCalls()) {
        const std::pair order(call.panel->sortingOrder, call.renderQueue);
        while (next != shot.drawings.end() && std::pair(next->sortingOrder, next->renderQueue) < order) drawNext();
        DrawWidgets(painter, call);
    }
    while (next != shot.drawings.end()) drawNext();
}

}  // namespace

std::optional<Resolution>& GetStageResolution() {
    static Global<std::optional<Resolution>> resolution;
    return *resolution;
}

void DrawScreen(Gpu& gpu) {
    DrawStage(gpu);
    DrawScreenTrees(gpu);
}

std::unique_ptr<Texture> TakeScreenshot() {
    auto picture = std::make_unique<Texture>(GetInput().GetScreenWidth(), GetInput().GetScreenHeight());
    Gpu& gpu = Gpu::Get();
    gpu.DrawOn(*picture);
    DrawScreen(gpu);
    // The pixels are read back from the Gpu and copied into the texture's own, where GetPixel and
    // EncodePng can use them. Both sides must have the same count, which follows from the
    // picture's size.
    const std::vector<Texture::Pixel> pixels = gpu.Read(*picture);
    std::ranges::copy(pixels, picture->EditPixels().begin());
    return picture;
}

}  // namespace engine
