#pragma once

#include "characters/interaction/InteractableComponent.h"
#include "engine/base/Enum.h"

namespace engine {
class Animator;
}

namespace game {

class CampaignMoveController;

/// The animation with which a character uses an object.
ENUM(eInteractVariety, OpenChest = 0, SwitchFloorPush, SwitchFloorPull, SwitchWallPush, SwitchWallPull)
ENUM(eInteractRotationType, UseLocatorRotation = 0, PointTowardsObject, None)

/// An object that a character uses with an animation, such as a chest. The interaction counts once that animation
/// plays.
class AnimatedInteractableComponent : public InteractableComponent {
    DESCRIBE(AnimatedInteractableComponent, InteractableComponent)
public:
    using eRotationType = eInteractRotationType;

    eInteractVariety interactAnimation = eInteractVariety::OpenChest;
    eRotationType rotationType = eRotationType::UseLocatorRotation;

    /// Puts the player on the nearest interaction point, and into the Interact state.
    void Interact(SceneObject* player) override;
    virtual void FinishInteract();
    /// Does nothing once the interaction has finished.
    virtual void CancelInteract();
    virtual float GetInteractVariety() const { return float(interactAnimation); }
    /// The template below "InteractPoints/" whose children are the interaction points.
    virtual std::string GetInteractionPointsPrefab() const;

    void OnCreated() override;
    void OnFrame() override;

protected:
    SceneObject* currentPlayer() const { return _currentPlayer.Get(); }
    void EnterInteractState(SceneObject& player);
    /// Posts the current character's own sound for an action, such as "ChestOpen", if its class has one.
    static void PostCharacterSound(SceneObject& player, const std::string& action);

    Ref<Animator> _animator;
    Ref<SceneObject> _currentPlayer;
    Ref<CampaignMoveController> _waitingController;
    bool _hasFinishedInteract = false;
    /// The trigger of the object's own animation.
    std::string _triggerString;

private:
    void LoadInteractionPoints();
    void PlayOwnAnimation();
};

}  // namespace game
