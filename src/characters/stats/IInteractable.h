#pragma once

#include "core/Names.h"
#include "engine/scene/SceneObject.h"
#include "realtime/replication/ViewId.h"

#include <optional>

namespace game {

class BaseStatsComponent;
class InteractableComponent;

/// The stats of something that players use instead of attacking it. Interactions are sent to the other players by
/// InteractRPC.
class IInteractable {
public:
    virtual ~IInteractable() = default;

    /// True if the selected object should have an outline. Nothing draws one yet.
    bool ShouldOutline = true;

    /// Null for a character that is only an enemy.
    InteractableComponent* Interactable() const;
    float InteractionRangeSq() const;
    /// Measured on the ground plane, from the nearest interaction point.
    virtual bool IsInRange(const SceneObject* character) const;
    /// Ignored within half a second after the last interaction.
    void Interact(SceneObject* player);
    void InteractFromRPC(SceneObject* player);
    void InteractRPC(QZ::Replication::ViewId playerViewId);

protected:
    /// This object as a component.
    virtual const BaseStatsComponent& AsStats() const = 0;

private:
    std::optional<double> lastInteractTimestamp;
};

}  // namespace game
