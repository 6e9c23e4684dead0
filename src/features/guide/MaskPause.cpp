/*
 * Remembers in hasLifted that Begin lifted the block, so that End restores it once at most, and
 * only if GuideState still holds.
 */
#include "features/guide/MaskPause.h"

#include "features/guide/GuideManager.h"
#include "features/guide/MengBanController.h"

#include <utility>

namespace game {

void MaskPause::Begin() {
    if (!MengBanController::IsForbidding()) return;
    hasLifted = true;
    MengBanController::Instance().UnFobiddenUI();
}

void MaskPause::End() {
    if (std::exchange(hasLifted, false) && GuideManager::Instance().GuideState())
        MengBanController::Instance().FobiddenUI();
}

}  // namespace game
