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

    /// Overrides start the bar, which must call OnProgressFinish.
    virtual void StartProgress() {}
    virtual void ProgressFinish();
    void OnProgressFinish() { FinishInteract(); }

    /// Does nothing, so that the character's animation doesn't trigger the object's.
    void OnFrame() override {}
};

}  // namespace game
