#include "dungeon/cinematics/PixieLogicComponent.h"

#include "characters/control/PlayerController.h"
#include "characters/interaction/InteractableComponent.h"
#include "characters/locomotion/LocomotionComponentAPP.h"
#include "content/assets/Assets.h"
#include "dungeon/cinematics/LocomotionComponentPixie.h"
#include "dungeon/cinematics/OpeningAndClosingSequence.h"
#include "dungeon/cinematics/ShowChatBubble.h"
#include "engine/base/Describe.h"
#include "engine/graph/StateMachine.h"
#include "engine/stage/Animator.h"
#include "shell/events/EventManager.h"
#include "shell/events/LevelEvents.h"
#include "shell/util/GeometryUtils.h"

namespace game {

DESCRIBE_MEMBERS(PixieLogicComponent)

SceneObject* PixieLogicComponent::CreatePixie(SceneObject* creator, const std::string& newPixieName) {
    auto* prefab = QZ::Assets::Load<SceneObject>("Bundles/Pixie/Pixie");
    if (!prefab) return nullptr;
    SceneObject& pixie = Clone(*prefab);
    pixie.SetName(newPixieName);
    if (auto* logic = pixie.Get<PixieLogicComponent>()) logic->AssignStateMachineGlobal(logic);
    if (auto* locomotion = pixie.Get<LocomotionComponentPixie>()) locomotion->SetObjectTofollow(creator);
    return &pixie;
}

void PixieLogicComponent::DestroyPixie(Ref<SceneObject>& pixie) {
    Destroy(std::exchange(pixie, nullptr).Get());
}

void PixieLogicComponent::AssignStateMachineGlobal(PixieLogicComponent* value) {
    StateMachine::GetGlobalVariable<PixieLogicComponent*>(GetName()).Set(value);
}

ShowChatBubble* PixieLogicComponent::GetBubble() {
    if (!bubble) bubble = GetSceneObject().Get<ShowChatBubble>();
    return bubble.Get();
}

void PixieLogicComponent::SayObjective() {
    throw std::logic_error("not written yet");
}

LocomotionComponentAPP* PixieLogicComponent::GetFollowedLocomotion() const {
    const SceneObject* followed = pixieLocomotion ? pixieLocomotion->Follow() : nullptr;
    return followed ? followed->Get<LocomotionComponentAPP>() : nullptr;
}

void PixieLogicComponent::DoLeadingMode(SceneObject* destination) {
    if (!destination || !pixieLocomotion || pixieLocomotion->IsLocomotionStyle(PixieLocomotionStyle::leading)) return;
    LocomotionComponentAPP* followed = GetFollowedLocomotion();
    if (!followed) return;

    // The path is found as if the player had tapped there.
    followed->TouchTap();
    const auto* interactable = destination->Get<InteractableComponent>();
    followed->SetDestinationImediately(interactable ? interactable->GetClosestInteractionPoint(followed->GetSceneObject().GetPosition())
                                                    : destination->GetPosition());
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
    RemoveCallbacks();
    LocomotionComponentAPP* followed = GetFollowedLocomotion();
    if (!followed) return;
    followed->onNewDestination.Add(this, &PixieLogicComponent::NewDestinationSet);
    followed->onStop.Add(this, &PixieLogicComponent::StopCalled);
}

void PixieLogicComponent::RemoveCallbacks() {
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
    if (!waitingToTriggerPlayer) NewDestinationSet();
}

void PixieLogicComponent::OnEnabled() {
    throw std::logic_error("not written yet");
}

void PixieLogicComponent::OnDisabled() {
    throw std::logic_error("not written yet");
}

void PixieLogicComponent::OnFrame() {
    throw std::logic_error("not written yet");
}

void PixieLogicComponent::OnLevelStart(const LevelStartEvent&) {
    SayObjective();
    if (pixieLocomotion) pixieLocomotion->ResetLocomotion();
}

void PixieLogicComponent::OnClosingSequenceBegin() {
    hasLevelBeenCompleted = true;
    if (ShowChatBubble* balloon = GetBubble()) balloon->Hide();
}

}  // namespace game
