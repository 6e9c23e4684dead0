/*
 * Runs a lever that has two sides. OnCreated finds the two points by name, and GetSideOf later
 * compares them with the player's position. Interact picks the sound, the animator trigger and the
 * character's animation from currentSide, and FinishInteract flips that side, so the next use goes
 * the other way.
 */
#include "characters/interaction/SwitchComponent.h"

#include "engine/base/Describe.h"
#include "engine/stage/animation/Animator.h"
#include "shell/audio/CorvaneAudio.h"
#include "shell/audio/SoundEvents.h"
#include "shell/util/geometry/GeometryUtils.h"

namespace game {

DESCRIBE_MEMBERS(SwitchComponent, currentSide, switchType)

void SwitchComponent::OnCreated() {
    Super::OnCreated();
    if (_animator && currentSide == eSide::RightUp) _animator->Play("Base Layer.Idle Right");
    for (const Ref<SceneObject>& point : interactionPoints) {
        if (point->GetName() == "Left") leftPoint = point;
        if (point->GetName() == "Right") rightPoint = point;
    }
}

std::string SwitchComponent::GetInteractionPointsPrefab() const {
    return switchType == eSwitchType::Floor ? "Prop_GroundSwitch_Locators" : "Prop_WallSwitch_Locators";
}

void SwitchComponent::Interact(SceneObject* player) {
    if (!player) return;
    const bool isRight = currentSide == eSide::RightUp;
    PostCharacterSound(*player, "Lever" + ToText(switchType) + (isRight ? "Push" : "Pull"));
    CorvaneAudio::PostEvent(eSoundEvent::SFX_Interact_Switch, true, player);
    // Both values are chosen before the base class takes over and while currentSide still holds
    // the old side: at LeftDown the trigger is LeftToRight.
    _triggerString = isRight ? "RightToLeft" : "LeftToRight";
    interactAnimation = ChooseAnimation(*player);
    Super::Interact(player);
}

eInteractVariety SwitchComponent::ChooseAnimation(const SceneObject& player) const {
    using enum eInteractVariety;
    if (switchType == eSwitchType::Wall) return currentSide == eSide::RightUp ? SwitchWallPull : SwitchWallPush;
    // A floor lever at LeftDown is pushed by a player nearer to the left point and pulled by one
    // nearer to the right.
    return GetSideOf(player.GetPosition()) == currentSide ? SwitchFloorPush : SwitchFloorPull;
}

SwitchComponent::eSide SwitchComponent::GetSideOf(const Vec3& position) const {
    if (!leftPoint) return eSide::RightUp;
    if (!rightPoint) return eSide::LeftDown;
    const float toLeft = GameUtils::GetDistSqXZ(position, leftPoint->GetPosition());
    return toLeft < GameUtils::GetDistSqXZ(position, rightPoint->GetPosition()) ? eSide::LeftDown : eSide::RightUp;
}

void SwitchComponent::FinishInteract() {
    Super::FinishInteract();
    currentSide = currentSide == eSide::RightUp ? eSide::LeftDown : eSide::RightUp;
}

}  // namespace game
