#pragma once

#include "core/Names.h"
#include "engine/scene/SceneObject.h"

namespace game {

class InteractableComponent;

/// The stats of something that a player uses instead of attacking it.
class IInteractable {
public:
    virtual ~IInteractable() = default;

    /// It gets an outline when it is selected.
    bool ShouldOutline = true;

    virtual InteractableComponent* Interactable() const = 0;
    virtual float InteractionRangeSq() const = 0;
    /// Measured on the ground plane, from the nearest interaction point.
    virtual bool IsInRange(const SceneObject* character) const = 0;
    virtual void Interact(SceneObject* player) = 0;
};

}  // namespace game
