#pragma once

#include "characters/interaction/AnimatedInteractableComponent.h"

namespace game {

/// An object in front of which the character stands still until a progress bar is full.
class ActionProgressComponent : public AnimatedInteractableComponent {
    DESCRIBE(ActionProgressComponent, AnimatedInteractableComponent)
public:
    void Interact(SceneObject* player) override;
    void FinishInteract() override;
    void CancelInteract() override;

    /// Overrides start the bar, and have it call OnProgressFinish.
    virtual void StartProgress() {}
    virtual void ProgressFinish();
    void OnProgressFinish() { FinishInteract(); }

    /// The object's animation isn't triggered by the character's.
    void OnFrame() override {}
};

}  // namespace game
