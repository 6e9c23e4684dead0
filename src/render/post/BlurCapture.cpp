/*
 * Copies the camera's image through and, for a waiting request, blurs a smaller copy of it for the
 * receiver. A request enables the component for one image, after which it disables itself.
 */
#include "render/post/BlurCapture.h"

#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"

namespace game {

DESCRIBE_MEMBERS(BlurCapture, Mat, Size, Sample)

void BlurCapture::OnCreated() {
    if (!Mat) QZ::Debug::LogError("{0} has no blur material and captures nothing", GetLogName());
    SetEnabled(false);
}

void BlurCapture::Request(const Callback& func) {
    callback = func;
    SetEnabled(true);
}

void BlurCapture::OnImage(RenderTexture& source, RenderTexture& destination) {
    destination.Draw(source);
    // Before the callback, which may ask for the next capture.
    SetEnabled(false);
    const Callback receiver = std::exchange(callback, {});
    if (!Mat || !receiver) return;

    // A Sample below 1 counts as 1, and no side shrinks below one pixel. 1920 x 1080 with Sample 4
    // gives 480 x 270.
    const glm::ivec2 size = glm::max(glm::ivec2(source.GetWidth(), source.GetHeight()) / std::max(Sample, 1), 1);
    RenderTexture& capture = RenderTexture::Borrow(size.x, size.y);
    RenderTexture& halfBlurred = RenderTexture::Borrow(size.x, size.y);
    capture.Draw(source);
    // A Size of 2.5 gives three rounds, with blur sizes 2.5, 3.5 and 4.5.
    for (int i = 0; float(i) < Size; ++i) {
        Mat->Set("_blurSize", Size + float(i));
        ImagePass{capture, halfBlurred, *Mat, 0}.Run();
        ImagePass{halfBlurred, capture, *Mat, 1}.Run();
    }
    halfBlurred.GiveBack();
    receiver(capture);
}

}  // namespace game
