/*
 * Shows one set of combo effects at a time: a new play destroys the former instances, adds its own
 * and starts a task that removes them after PlayTime.
 */
#include "combat/hud/overlays/ZVCombatComboController.h"

#include "engine/base/Describe.h"
#include "ui/framework/stack/UIStack.h"

namespace game {

DESCRIBE_MEMBERS(ZVCombatComboController, PlayTime, FXPos, ScreenFXPos, comboTemplates, screenTemplate)

void ZVCombatComboController::PlayComboFX(int32_t num) {
    DestroyFX();
    if (!comboTemplates.empty()) {
        // With three templates, a count of 2 gives index 0, and 5 gives 3, which is clamped to 2.
        const auto index = std::clamp<int64_t>(int64_t{num} - 2, 0, std::ssize(comboTemplates) - 1);
        comboFxIns = &UIStack::AddVFX(*FXPos, *comboTemplates[index]);
    }
    if (screenTemplate) screenFxIns = &UIStack::AddVFXEX(*screenTemplate, ScreenFXPos->GetPosition());
    StartTask(DestroyLater());
}

Task ZVCombatComboController::DestroyLater() {
    co_await Seconds(PlayTime);
    DestroyFX();
}

void ZVCombatComboController::DestroyFX() {
    // Ends a removal still pending from an earlier play, which would cut the next effect short.
    StopTasks();
    Destroy(std::exchange(comboFxIns, nullptr).Get());
    Destroy(std::exchange(screenFxIns, nullptr).Get());
}

}  // namespace game
