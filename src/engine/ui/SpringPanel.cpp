/*
 * Glides a panel to a target position and reports its arrival. Begin reuses the object's spring,
 * so a second call redirects a glide that is under way and drops its handler.
 */
#include "engine/ui/SpringPanel.h"

#include "engine/base/Describe.h"
#include "engine/frame/Clock.h"
#include "engine/ui/ScrollView.h"

#include <utility>

namespace engine {

DESCRIBE_MEMBERS(SpringPanel, target, strength)

SpringPanel& SpringPanel::Begin(SceneObject& panel, const Vec3& target, float strength) {
    auto& spring = panel.GetOrAdd<SpringPanel>();
    spring.target = target;
    spring.strength = strength;
    spring.onFinished = nullptr;
    spring.SetEnabled(true);
    return spring;
}

void SpringPanel::OnFrame() {
    constexpr float kNearEnough = 0.5f;
    SceneObject& object = GetSceneObject();
    const Vec3 way = target - object.GetLocalPosition();
    const bool isThere = glm::length(way) < kNearEnough;
    if (auto* panel = object.Get<Panel>())
        panel->Scroll(isThere ? way : way * (1 - std::exp(-strength * GetClock().realDelta)));
    if (!isThere) return;

    // The spring is disabled and its handler taken out before the call, so that the handler may
    // begin the next glide without losing it here.
    SetEnabled(false);
    std::exchange(onFinished, nullptr)();
    if (auto* view = object.Get<ScrollView>()) view->onStoppedMoving();
}

}  // namespace engine
