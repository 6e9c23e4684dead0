/*
 * Remembers the component created last and passes capture requests on to it; when there is none,
 * the request is dropped with an error in the log.
 */
#include "render/post/GaussianBlurRT.h"

#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"

namespace game {

DESCRIBE_MEMBERS(GaussianBlurRT)

static Global<Ref<GaussianBlurRT>> instance;

void GaussianBlurRT::OnCreated() {
    Super::OnCreated();
    *instance = this;
}

void GaussianBlurRT::Capture(const Callback& func) {
    if (*instance) (*instance)->Request(func);
    else QZ::Debug::LogError("GaussianBlurRT.Capture: error caused by nil instance.");
}

}  // namespace game
