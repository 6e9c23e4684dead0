/*
 * Creates the one touch list at game start, and refills it from the input at the first request of
 * each frame.
 */
#include "characters/input/TouchController.h"

#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/base/system/Log.h"
#include "engine/scene/SceneObject.h"
#include "shell/boot/StateStep.h"

namespace game {

DESCRIBE_MEMBERS(TouchController)

static Global<Ref<TouchController>> instance;

static const StateStep start(eGameState::Start, "touches", [](const QZ::Action<bool>& done) {
    SceneObject::Create("TouchController").Add<TouchController>();
    done(true);
});

TouchController* TouchController::Instance() {
    return instance->Get();
}

void TouchController::OnCreated() {
    if (*instance) {
        LogError("Only one TouchController can be in a scene!  Destroying the gameObject with this component.");
        // Returns before the instance is set, so the first controller stays the registered one.
        return Destroy(&GetSceneObject());
    }
    *instance = this;
    GetSceneObject().KeepAcrossLevels();
}

const std::vector<TouchWrapper>& TouchController::ActiveTouches() {
    // The exchange stores the current frame and yields the one listed before. If both are equal
    // the list is already up to date, otherwise it is rebuilt.
    if (std::exchange(listedFrame, GetClock().frame) == GetClock().frame) return activeTouches;
    activeTouches.clear();
    for (const Touch& touch : GetInput().GetTouches()) activeTouches.emplace_back(touch);
    return activeTouches;
}

}  // namespace game
