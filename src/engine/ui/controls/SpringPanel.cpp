/*
 * Moves an object by a share of the remaining way in each frame; within half a unit it takes the
 * rest at once and turns itself off.
 */
#include "engine/ui/controls/SpringPanel.h"

#include "engine/base/Describe.h"
#include "engine/frame/Clock.h"
#include "engine/ui/controls/ScrollView.h"

#include <utility>

namespace engine {

DESCRIBE_MEMBERS(SpringPanel, target, strength)

SpringPanel& SpringPanel::Begin(SceneObject& panel, const Vec3& target, float strength) {
    auto& spring = panel.GetOrAdd<SpringPanel>();
    spring.target = target;
    spring.strength = strength;
    // A spring used again must not call the handler of its former run.
    spring.onFinished = nullptr;
    spring.SetEnabled(true);
    return spring;
}

void SpringPanel::OnFrame() {
    constexpr float kNearEnough = 0.5f;
    SceneObject& object = GetSceneObject();
    const Vec3 way = target - object.GetLocalPosition();
    const bool isThere = glm::length(way) < kNearEnough;
    // The exponential makes the pace independent of the frame rate.
    const Vec3 step = isThere ? way : way * (1 - std::exp(-strength * GetClock().realDelta));
    auto* view = object.Get<ScrollView>();
    if (view) {
        view->MoveRelative(step);
    } else if (auto* panel = object.Get<Panel>()) {
        panel->Scroll(step);
    }
    if (!isThere) return;

    // Turned off and emptied before the call, so that the handler can Begin anew.
    SetEnabled(false);
    std::exchange(onFinished, nullptr)();
    if (view) view->onStoppedMoving();
}

}  // namespace engine
