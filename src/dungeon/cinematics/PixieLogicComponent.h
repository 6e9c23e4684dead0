#pragma once

#include "core/Names.h"
#include "engine/scene/SceneObject.h"

namespace game {

class LocomotionComponentAPP;
class LocomotionComponentPixie;
class ShowChatBubble;
struct LevelStartEvent;

/// The guide pixie: tells the player what to do next, and leads there on request.
class PixieLogicComponent : public Component {
    DESCRIBE(PixieLogicComponent, Component)
public:
    /// A pixie that follows the creator; null if its template is missing.
    static SceneObject* CreatePixie(SceneObject* creator, const std::string& newPixieName);
    static void DestroyPixie(Ref<SceneObject>& pixie);

    /// Does nothing when the level is completed.
    void SayObjective();
    /// Flies ahead, and makes the player follow when it is far enough away.
    void DoLeadingMode(SceneObject* destination);
    void DetermineNonLeadingLocomotion();
    /// Adds listeners for the movement of the followed character. Further calls have no effect.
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
    /// Makes the player follow if the pixie is far enough ahead, or has arrived.
    void TrySendPlayerAfterIt();
    void NewDestinationSet();
    void StopCalled();
    ShowChatBubble* GetBubble();
    LocomotionComponentAPP* GetFollowedLocomotion() const;

    Ref<LocomotionComponentPixie> pixieLocomotion;
    Ref<ShowChatBubble> bubble;
    /// True while the pixie leads and the player doesn't follow yet.
    bool waitingToTriggerPlayer = false;
    bool hasLevelBeenCompleted = false;
};

}  // namespace game
