/*
 * Switches the guide pixie between drifting relative to the camera and leading along a path
 * borrowed from the character it follows. DoLeadingMode starts the leading and sets
 * waitingToTriggerPlayer; OnFrame then polls until the pixie is far enough ahead or has arrived,
 * and sends the player to the current objective. Listeners on the followed character's locomotion
 * end the leading when that character gets another destination or stops. Apart from that,
 * objective changes and level starts put the objective's text into the chat bubble, until the
 * closing sequence begins.
 */
#include "dungeon/cinematics/PixieLogicComponent.h"

#include "characters/control/PlayerController.h"
#include "characters/interaction/InteractableComponent.h"
#include "characters/locomotion/LocomotionComponentAPP.h"
#include "content/assets/Assets.h"
#include "core/runtime/Debug.h"
#include "dungeon/cinematics/LocomotionComponentPixie.h"
#include "dungeon/cinematics/OpeningAndClosingSequence.h"
#include "dungeon/cinematics/ShowChatBubble.h"
#include "dungeon/quests/QuestManager.h"
#include "engine/base/Describe.h"
#include "engine/graph/StateMachine.h"
#include "engine/stage/animation/Animator.h"
#include "shell/events/EventManager.h"
#include "shell/events/LevelEvents.h"
#include "shell/util/geometry/GeometryUtils.h"

namespace game {

DESCRIBE_MEMBERS(PixieLogicComponent)

SceneObject* PixieLogicComponent::CreatePixie(SceneObject* creator, const std::string& newPixieName) {
    auto* prefab = QZ::Assets::Load<SceneObject>("Bundles/Pixie/Pixie");
    if (!prefab) return nullptr;
    SceneObject& pixie = Clone(*prefab);
    pixie.SetName(newPixieName);
    // The global variable is looked up by the object's name, so this has to come after SetName;
    // before it, the pointer would be stored under the clone's former name.
    if (auto* logic = pixie.Get<PixieLogicComponent>()) logic->AssignStateMachineGlobal(logic);
    if (auto* locomotion = pixie.Get<LocomotionComponentPixie>()) locomotion->SetObjectTofollow(creator);
    return &pixie;
}

void PixieLogicComponent::DestroyPixie(Ref<SceneObject>& pixie) {
    // The caller's reference is emptied before the object is destroyed, so code that runs during
    // the destruction no longer finds the pixie through it.
    Destroy(std::exchange(pixie, nullptr).Get());
}

void PixieLogicComponent::AssignStateMachineGlobal(PixieLogicComponent* value) {
    StateMachine::GetGlobalVariable<PixieLogicComponent*>(GetName()).Set(value);
}

ShowChatBubble* PixieLogicComponent::GetBubble() {
    // Searched again as long as none was found, so a bubble that is added later still works.
    if (!bubble) bubble = GetSceneObject().Get<ShowChatBubble>();
    return bubble.Get();
}

void PixieLogicComponent::SayObjective() {
    if (hasLevelBeenCompleted) return;
    const std::string objective = QuestManager::Instance().GetCurrentObjectiveText();
    ShowChatBubble* balloon = GetBubble();
    // An empty objective doesn't hide a text that is still shown; that one runs out by its own
    // time.
    if (balloon && !objective.empty()) balloon->Show(objective);
}

LocomotionComponentAPP* PixieLogicComponent::GetFollowedLocomotion() const {
    const SceneObject* followed = pixieLocomotion ? pixieLocomotion->Follow() : nullptr;
    return followed ? followed->Get<LocomotionComponentAPP>() : nullptr;
}

// A request that comes while the pixie already leads is ignored, even if it names another
// destination.
void PixieLogicComponent::DoLeadingMode(SceneObject* destination) {
    if (!destination || !pixieLocomotion || pixieLocomotion->IsLocomotionStyle(PixieLocomotionStyle::leading)) return;
    LocomotionComponentAPP* followed = GetFollowedLocomotion();
    if (!followed) return;

    // The path is found as if the player had tapped there.
    followed->TouchTap();
    const auto* interactable = destination->Get<InteractableComponent>();
    followed->SetDestinationImediately(
        interactable ? interactable->GetClosestInteractionPoint(followed->GetSceneObject().GetPosition())
                     : destination->GetPosition());
    // The followed character serves as the path finder: it gets the destination, the pixie takes
    // over its path, and then it is stopped, also when the pixie has refused the path. Listening
    // begins after these steps, because a new destination set while listening would end the
    // leading at once.
    const bool isLeading = pixieLocomotion->SetFollowPathLocomotion(followed->GetPathRef());
    if (isLeading) {
        pixieLocomotion->SetLerpSpeed(followed->MaxSpeed());
        waitingToTriggerPlayer = true;
    }
    followed->Stop();
    if (isLeading) AddCallbacks();
}

void PixieLogicComponent::DetermineNonLeadingLocomotion() {
    if (pixieLocomotion) pixieLocomotion->SetCameraRelativeLocomotion();
}

void PixieLogicComponent::AddCallbacks() {
    // DoLeadingMode and TrySendPlayerAfterIt both come here, so the handlers are removed first to
    // keep them from being registered twice.
    RemoveCallbacks();
    LocomotionComponentAPP* followed = GetFollowedLocomotion();
    if (!followed) return;
    followed->onNewDestination.Add(this, &PixieLogicComponent::NewDestinationSet);
    followed->onStop.Add(this, &PixieLogicComponent::StopCalled);
}

void PixieLogicComponent::RemoveCallbacks() {
    // Works on the character that is followed at this moment, so call it before the pixie gets
    // another one to follow.
    LocomotionComponentAPP* followed = GetFollowedLocomotion();
    if (!followed) return;
    followed->onNewDestination.Remove(this, &PixieLogicComponent::NewDestinationSet);
    followed->onStop.Remove(this, &PixieLogicComponent::StopCalled);
}

void PixieLogicComponent::NewDestinationSet() {
    waitingToTriggerPlayer = false;
    DetermineNonLeadingLocomotion();
    RemoveCallbacks();
}

void PixieLogicComponent::StopCalled() {
    // While the pixie still gains its lead, the character is meant to stand, so a stop means
    // nothing. Once the player has been sent, a stop ends the leading.
    if (!waitingToTriggerPlayer) NewDestinationSet();
}

void PixieLogicComponent::OnEnabled() {
    pixieLocomotion = GetSceneObject().Get<LocomotionComponentPixie>();
    EventManager::AddListener(this, &PixieLogicComponent::OnLevelStart);
    QuestManager::Instance().onObjectiveChange.Remove(this, &PixieLogicComponent::SayObjective);
    QuestManager::Instance().onObjectiveChange.Add(this, &PixieLogicComponent::SayObjective);
    // The objective may have been set before this component began to listen, so it is asked for
    // once here.
    SayObjective();
    if (auto* animator = GetSceneObject().GetBelow<Animator>()) animator->SetFloat("Pixie_Motion", 0);
    else QZ::Debug::LogWarning("PixieLogicComponent. {0} has no animator", GetName());
    AssignStateMachineGlobal(this);
    auto* sequence = OpeningAndClosingSequence::instance();
    if (sequence) sequence->AddClosingSequenceBeginCallback({this, &PixieLogicComponent::OnClosingSequenceBegin});
}

void PixieLogicComponent::OnDisabled() {
    QuestManager::Instance().onObjectiveChange.Remove(this, &PixieLogicComponent::SayObjective);
    EventManager::RemoveListener(this, &PixieLogicComponent::OnLevelStart);
    // Cleared so that state machines don't keep a pointer to a disabled pixie.
    AssignStateMachineGlobal(nullptr);
    RemoveCallbacks();
    auto* sequence = OpeningAndClosingSequence::instance();
    if (sequence) sequence->RemoveClosingSequenceBeginCallback({this, &PixieLogicComponent::OnClosingSequenceBegin});
}

void PixieLogicComponent::OnFrame() {
    if (waitingToTriggerPlayer) TrySendPlayerAfterIt();
    if (pixieLocomotion && !pixieLocomotion->IsLocomotionStyle(PixieLocomotionStyle::leading))
        DetermineNonLeadingLocomotion();
}

// Compares squared distances on the ground: with a lead of 6, the pixie must be more than 36 away,
// so 6.5 (42.25) is enough. Arrival counts as well, since a short path may end before that
// distance is reached.
void PixieLogicComponent::TrySendPlayerAfterIt() {
    const SceneObject* followed = pixieLocomotion ? pixieLocomotion->Follow() : nullptr;
    if (followed) {
        const float distance = GameUtils::GetDistSqXZ(GetSceneObject().GetPosition(), followed->GetPosition());
        const bool isFarAhead = distance > GameUtils::Square(pixieLocomotion->groundPlaneDistanceLeading);
        if (!isFarAhead && !pixieLocomotion->HasArrivedOnPath()) return;
    }
    // The handlers must be off while LocalPlayerWalkTo runs: the destination it sets would
    // otherwise reach NewDestinationSet and end the leading. They are added again afterwards to
    // notice the player's next change of plan.
    RemoveCallbacks();
    waitingToTriggerPlayer = false;
    if (!followed) return;
    SceneObject* destination = QuestManager::Instance().GetCurrentObjectiveLocation();
    if (!destination) return DetermineNonLeadingLocomotion();
    PlayerController::LocalPlayerWalkTo(destination);
    AddCallbacks();
}

void PixieLogicComponent::OnLevelStart(const LevelStartEvent&) {
    SayObjective();
    if (pixieLocomotion) pixieLocomotion->ResetLocomotion();
}

void PixieLogicComponent::OnClosingSequenceBegin() {
    // Nothing here resets this, so later objective changes and level starts stay silent for this
    // component.
    hasLevelBeenCompleted = true;
    if (ShowChatBubble* balloon = GetBubble()) balloon->Hide();
}

}  // namespace game
