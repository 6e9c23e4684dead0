#include "render/post/GaussianBlurRT.h"

#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"

namespace game {

DESCRIBE_MEMBERS(GaussianBlurRT, Mat, Size, Sample)

static Global<Ref<GaussianBlurRT>> instance;

void GaussianBlurRT::OnCreated() {
    if (!Mat) QZ::Debug::LogError("GaussianBlurRT: {0} has no blur material and captures nothing", GetName());
    *instance = this;
    SetEnabled(false);
}

void GaussianBlurRT::Capture(const Callback& func) {
    if (!*instance) return QZ::Debug::LogError("GaussianBlurRT.Capture: error caused by nil instance.");
    (*instance)->callback = func;
    (*instance)->SetEnabled(true);
}

void GaussianBlurRT::OnImage(RenderTexture& source, RenderTexture& destination) {
    destination.Draw(source);
    // Before the callback, which may ask for the next capture.
    SetEnabled(false);
    const Callback receiver = std::exchange(callback, {});
    if (!Mat || !receiver) return;

    const glm::ivec2 size = glm::max(glm::ivec2(source.GetWidth(), source.GetHeight()) / std::max(Sample, 1), 1);
    RenderTexture& capture = RenderTexture::Borrow(size.x, size.y);
    RenderTexture& halfBlurred = RenderTexture::Borrow(size.x, size.y);
    capture.Draw(source);
    for (int i = 0; float(i) < Size; ++i) {
        Mat->Set("_blurSize", Size + float(i));
        ImagePass{capture, halfBlurred, *Mat, 0}.Run();
        ImagePass{halfBlurred, capture, *Mat, 1}.Run();
    }
    halfBlurred.GiveBack();
    receiver(capture);
}

}  // namespace game
