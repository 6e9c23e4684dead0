/*
 * Halts the character, puts it into the interaction and then lets a derived class run the progress
 * bar. The bar's end comes back through OnProgressFinish, while a cancel before that stops the
 * bar.
 */
#include "characters/interaction/ActionProgressComponent.h"

#include "characters/control/CharacterComponent.h"
#include "characters/control/CharacterTargetingComponent.h"
#include "characters/locomotion/LocomotionComponentAPP.h"
#include "engine/base/Describe.h"
#include "engine/stage/animation/Animator.h"
#include "ui/common/progress/UIActionProgressBarManager.h"

namespace game {

DESCRIBE_MEMBERS(ActionProgressComponent, OnProgressFinish)

void ActionProgressComponent::Interact(SceneObject* player) {
    auto* character = player ? player->Get<CharacterComponent>() : nullptr;
    if (!character) return;
    character->TargetingComponent()->SetMovementTarget(std::nullopt);
    character->TargetingComponent()->SetAttackTarget(nullptr);
    if (auto* locomotion = player->Get<LocomotionComponentAPP>()) locomotion->HardStop();
    else character->Stop();
    // Must come before StartProgress, since it resets _hasFinishedInteract. A bar that finished at
    // once would otherwise be marked as unfinished again.
    EnterInteractState(*player);
    StartProgress();
}

void ActionProgressComponent::FinishInteract() {
    // From here on CancelInteract leaves the bar alone.
    _hasFinishedInteract = true;
    ProgressFinish();
}

void ActionProgressComponent::ProgressFinish() {
    if (_animator) _animator->SetInteger("State", 0);
}

void ActionProgressComponent::CancelInteract() {
    if (!_hasFinishedInteract) UIActionProgressBarManager::StopActionProgress();
}

}  // namespace game
