#pragma once

#include "core/Names.h"
#include "engine/scene/SceneObject.h"

namespace game {

class LocomotionComponentAPP;
class LocomotionComponentPixie;
class ShowChatBubble;
struct LevelStartEvent;

/// The guide pixie: says what the player is to do next, and leads there when asked.
class PixieLogicComponent : public Component {
    DESCRIBE(PixieLogicComponent, Component)
public:
    /// A pixie that follows the creator; null if its template is missing.
    static SceneObject* CreatePixie(SceneObject* creator, const std::string& newPixieName);
    static void DestroyPixie(Ref<SceneObject>& pixie);

    /// Nothing once the level is completed.
    void SayObjective();
    /// Flies ahead, and sends the player after it when it is far enough.
    void DoLeadingMode(SceneObject* destination);
    void DetermineNonLeadingLocomotion();
    /// Listens for where the followed character goes. Each callback is held once.
    void AddCallbacks();
    void RemoveCallbacks();
    /// The state machines know the pixie by a global variable that is named like its object.
    void AssignStateMachineGlobal(PixieLogicComponent* value);

    void OnEnabled() override;
    void OnFrame() override;
    void OnDisabled() override;

private:
    void OnLevelStart(const LevelStartEvent& event);
    void OnClosingSequenceBegin();
    /// As soon as it is far enough ahead, or has arrived.
    void TrySendPlayerAfterIt();
    void NewDestinationSet();
    void StopCalled();
    ShowChatBubble* GetBubble();
    LocomotionComponentAPP* GetFollowedLocomotion() const;

    Ref<LocomotionComponentPixie> pixieLocomotion;
    Ref<ShowChatBubble> bubble;
    /// It leads, and the player hasn't been sent after it yet.
    bool waitingToTriggerPlayer = false;
    bool hasLevelBeenCompleted = false;
};

}  // namespace game
