#pragma once

#include "engine/base/Delegate.h"
#include "shell/util/objects/BaseComponent.h"

namespace game {

/// Marks an object that a tap can select.
class Selectable : public Component {
    DESCRIBE(Selectable, Component)
public:
};

/// Base of all objects that players use by walking up to them or tapping them: NPCs, chests, switches, loot. The object
/// needs a collider.
class InteractableComponent : public BaseComponent {
    DESCRIBE(InteractableComponent, BaseComponent)
public:
    static constexpr std::string_view InteractableLayerName = "Interactable";

    /// On the ground plane, from the nearest interaction point.
    float interactionRange = 3;
    /// The positions from which a character uses it.
    std::vector<Ref<SceneObject>> interactionPoints;
    /// Clears the character's target when the interaction starts.
    bool deselectOnInteract = true;
    /// Interactions aren't sent to other clients.
    bool localOnly = false;
    bool disableInteraction = false;
    /// If on, a tap uses the object from any distance.
    bool interactOnTap = false;
    /// Called with the player's object.
    Delegate<void(SceneObject*)> onInteract;

    static int GetInteractableLayer();
    static bool IsGameObjectInteractable(const SceneObject& obj) { return obj.GetLayer() == GetInteractableLayer(); }

    /// The nearest interaction point on the ground plane, or this object if there are none.
    SceneObject& GetClosestInteractionPointTransform(const Vec3& origin) const;
    Vec3 GetClosestInteractionPoint(const Vec3& origin) const;
    bool IsInRange(const SceneObject& character) const;
    /// Ends automatic walking. Unless a screen blocks the world, raises OnInteractEvent and calls onInteract.
    virtual void Interact(SceneObject* player);
    virtual bool IsAlive() const { return !disableInteraction; }

    /// Overrides call this first.
    void OnCreated() override;
};

}  // namespace game
