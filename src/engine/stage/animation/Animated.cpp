/*
 * Keeps a list of the enabled animated components and advances them in each frame's animation
 * phase, in the order in which they were enabled.
 */
#include "engine/stage/animation/Animated.h"

#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/base/system/Log.h"
#include "engine/frame/Clock.h"
#include "engine/frame/Frame.h"

namespace engine {

DESCRIBE_MEMBERS(Animated)

static Global<std::vector<Ref<Animated>>> running;

struct AnimationSteps {
    static void Run() {
        // What they call may enable and disable others.
        const auto components = *running;
        for (auto& component : components) {
            // An earlier component in this same run may have destroyed or disabled this one. One
            // enabled meanwhile isn't in the copy and waits for the next frame.
            if (!component || !component->IsActiveAndEnabled()) continue;
            Guarded(component->GetLogName(), [&] { component->Advance(GetClock().delta); });
        }
    }
    static inline const FramePart part{Phase::Animation, "animation", Run};
};

void Animated::OnEnabled() {
    running->push_back(this);
}

void Animated::OnDisabled() {
    std::erase(*running, Ref<Animated>(this));
}

}  // namespace engine
