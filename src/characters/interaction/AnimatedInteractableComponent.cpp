/*
 * Lets a character use an object while both play their animations in step. Interact places the
 * player on the nearest point, enters the Interact state and starts the character's animation.
 * OnFrame then waits until the character's controller reports that state before it triggers the
 * object's own animation. _waitingController links these steps: it is set while the object's
 * animation is still due and cleared once that is triggered or cancelled. FinishInteract or
 * CancelInteract ends the interaction.
 */
#include "characters/interaction/AnimatedInteractableComponent.h"

#include "characters/control/CharacterComponent.h"
#include "characters/control/CurrentCharacter.h"
#include "characters/moves/animation/CampaignMoveController.h"
#include "content/assets/Assets.h"
#include "engine/base/Describe.h"
#include "shell/audio/CorvaneAudio.h"
#include "shell/audio/SoundEvents.h"
#include "shell/util/geometry/GeometryUtils.h"

namespace game {

DESCRIBE_MEMBERS(AnimatedInteractableComponent, interactAnimation, rotationType)

namespace {

/// The character has no moves for interactions, so its animator wouldn't play these animations by itself.
Task PlayCharacterAnimation(CampaignMoveController& character) {
    using enum eCampaignCharacterAnimationState;
    constexpr float kBlend = 0.1f;
    if (!character.HasAnimator()) co_return;
    character.CrossFade(Interact, 0);
    // Until then the animator reports the previous state.
    co_await NextFrame();
    co_await NextFrame();
    const auto isPlaying = [&] { return character.IsInCharacterState({Interact}); };
    while (isPlaying() && !character.HasAnimationFinished()) co_await NextFrame();
    // If the character has already left the Interact state for another reason, the new state isn't
    // overridden with Idle.
    if (isPlaying()) character.CrossFade(Idle, kBlend);
}

}  // namespace

void AnimatedInteractableComponent::OnCreated() {
    Super::OnCreated();
    _animator = GetSceneObject().GetBelow<Animator>();
    _triggerString = ToText(interactAnimation);
    interactionRange = 1;
    // Needs the scene object only, but must run before the first Interact, which looks for the
    // closest of these points.
    LoadInteractionPoints();
}

std::string AnimatedInteractableComponent::GetInteractionPointsPrefab() const {
    return interactAnimation == eInteractVariety::OpenChest ? "CampaignBoxInteractPoints" : "";
}

void AnimatedInteractableComponent::LoadInteractionPoints() {
    // Points of an earlier load go first, so that loading again doesn't leave two sets to choose
    // from.
    for (const Ref<SceneObject>& point : interactionPoints) Destroy(point.Get());
    interactionPoints.clear();

    const std::string path = "InteractPoints/" + GetInteractionPointsPrefab();
    const auto* prefab = QZ::Assets::Load<SceneObject>(path);
    if (!prefab) return LogError("AnimatedInteractableComponent.Awake: " + path + " not exists");
    // The copy is a child of this object, so the points follow it when it moves or turns. The list
    // holds the copy's children, not the copy itself.
    for (SceneObject* point : Clone(*prefab, &GetSceneObject()).GetChildren()) interactionPoints.emplace_back(point);
}

void AnimatedInteractableComponent::Interact(SceneObject* player) {
    if (!player) return;
    if (interactAnimation == eInteractVariety::OpenChest) {
        CorvaneAudio::PostEvent(eSoundEvent::SFX_Interact_ChestOpen, true, player);
        PostCharacterSound(*player, "ChestOpen");
    }
    const SceneObject& point = GetClosestInteractionPointTransform(player->GetPosition());
    // Comes before the rotation, because facing the object is worked out from the new position.
    // With the object at (0, 0, 0) and the point at (0, 0, -1), the player looks along (0, 0, 1).
    player->SetPosition(point.GetPosition());
    if (rotationType == eRotationType::UseLocatorRotation) player->SetRotation(point.GetRotation());
    else player->SetRotation(LookRotation(GetSceneObject().GetPosition() - player->GetPosition()));
    // Sets _waitingController, which the next step needs. It stays as it was if the player has no
    // CharacterComponent.
    EnterInteractState(*player);
    // A task of the character, since the object may disappear when it is used.
    if (_waitingController) _waitingController->StartTask(PlayCharacterAnimation(*_waitingController));
}

void AnimatedInteractableComponent::EnterInteractState(SceneObject& player) {
    auto* character = player.Get<CharacterComponent>();
    if (!character) return;
    character->Interact(*this);
    _currentPlayer = &player;
    // An object can be used more than once, and each use must be open to cancelling again.
    _hasFinishedInteract = false;
    _waitingController = character->MoveController();
}

void AnimatedInteractableComponent::PostCharacterSound(SceneObject& player, const std::string& action) {
    const ICharacterRecord* record = CurrentCharacterRecord().Get();
    if (!record) return;
    const eClass heroClass = record->GetCharacterClass();
    // Other classes stay silent. A Barbarian opening a chest posts "SFX_Barbarian_", the gender
    // and "_Interact_ChestOpen".
    if (heroClass != eClass::Sorcerer && heroClass != eClass::Barbarian) return;
    const std::string name = "SFX_" + ToText(heroClass) + "_" + ToText(record->GetGender()) + "_Interact_" + action;
    CorvaneAudio::PostEvent(name, true, &player);
}

void AnimatedInteractableComponent::OnFrame() {
    if (!_waitingController || !_waitingController->IsInCharacterState({eCampaignCharacterAnimationState::Interact}))
        return;
    PlayOwnAnimation();
}

void AnimatedInteractableComponent::PlayOwnAnimation() {
    if (_animator) _animator->SetTrigger(_triggerString);
    // Makes the trigger fire once for each interaction, as OnFrame and FinishInteract both check
    // this reference first.
    _waitingController = nullptr;
}

void AnimatedInteractableComponent::FinishInteract() {
    // The character's frame step may come before this component's.
    if (_waitingController) PlayOwnAnimation();
    _hasFinishedInteract = true;
    // Names the base class to get its effect of a use. A plain call would reach the override above
    // and start the interaction over.
    InteractableComponent::Interact(_currentPlayer.Get());
}

void AnimatedInteractableComponent::CancelInteract() {
    if (_hasFinishedInteract) return;
    // Without this, OnFrame could still trigger the object's animation after the cancel.
    _waitingController = nullptr;
    if (_animator) _animator->SetTrigger("Cancel");
}

}  // namespace game
