/*
 * Animates the camera's zoom at the start and end of a level. OnFrame advances both sequences, but
 * each does something only in its autoPinch stage; they share autoPinchStartTime. The opening
 * zooms from 0 to 1, then shows the HUD, raises IntroCompleteEvent, enables navigation and lets
 * the player walk. The closing zooms from its start value to 0, plays the hero's sound, and after
 * a second enables navigation and calls the end callbacks.
 */
#include "dungeon/cinematics/OpeningAndClosingSequence.h"

#include "characters/cameras/CameraBase.h"
#include "characters/cinematics/Cinematic.h"
#include "characters/control/CharacterComponent.h"
#include "characters/control/CharacterTargetingComponent.h"
#include "characters/control/CurrentCharacter.h"
#include "characters/control/PlayerController.h"
#include "characters/control/PlayerManager.h"
#include "characters/locomotion/LocomotionComponentAPP.h"
#include "engine/base/Describe.h"
#include "engine/frame/Clock.h"
#include "shell/audio/CorvaneAudio.h"
#include "shell/audio/SoundEvents.h"
#include "shell/events/EventManager.h"
#include "shell/hierarchy/UIHierarchyHelper.h"

namespace game {

DESCRIBE_MEMBERS(OpeningAndClosingSequence, debugStart, debugEnd, OpeningAutoPinchTime, ClosingAutoPinchTime, player)

static Global<Ref<OpeningAndClosingSequence>> current;

OpeningAndClosingSequence* OpeningAndClosingSequence::instance() {
    return current->Get();
}

void OpeningAndClosingSequence::PlayOpeningSequenceAutoPinchOut() {
    // Only the close-up leads to the zoom. A repeated call during the zoom thus doesn't restart
    // its time, and one after the end does nothing.
    if (openingStage != eOpeningSequenceStage::cutToCloseUp) return;
    openingStage = eOpeningSequenceStage::autoPinch;
    autoPinchStartTime = GetClock().time;
}

void OpeningAndClosingSequence::AddClosingSequenceBeginCallback(const ClosingSequenceBeginDelegate& callback) {
    // Removing the callback first keeps it registered only once, however often it is added; the
    // end callbacks work the same way.
    onClosingSequenceBegin.Remove(callback);
    onClosingSequenceBegin.Add(callback);
}

void OpeningAndClosingSequence::RemoveClosingSequenceBeginCallback(const ClosingSequenceBeginDelegate& callback) {
    onClosingSequenceBegin.Remove(callback);
}

void OpeningAndClosingSequence::AddClosingSequenceEndCallback(const ClosingSequenceEndDelegate& callback) {
    onClosingSequenceEnd.Remove(callback);
    onClosingSequenceEnd.Add(callback);
}

void OpeningAndClosingSequence::RemoveClosingSequenceEndCallback(const ClosingSequenceEndDelegate& callback) {
    onClosingSequenceEnd.Remove(callback);
}

void OpeningAndClosingSequence::StartSwivel(const Vec3& direction) {
    auto* locomotion = player ? player->Get<LocomotionComponentAPP>() : nullptr;
    // LookAtPosition takes a point and not a direction, hence the sum with the player's position.
    if (locomotion) locomotion->LookAtPosition(player->GetPosition() + direction, true);
}

void OpeningAndClosingSequence::StartWalk(const Vec3& direction) {
    auto* targeting = player ? player->Get<CharacterTargetingComponent>() : nullptr;
    // With a direction of length 1, the target is 2 units ahead of the player.
    if (targeting) targeting->SetMovementTarget(player->GetPosition() + 2.0f * direction, true, true);
}

// Chooses by class, then gender, then start or end. A class without a case gives None, and a
// gender other than Female gets the male sound.
static eSoundEvent ChooseSound(const ICharacterRecord& hero, bool isStart) {
    const bool isFemale = hero.GetGender() == eGender::Female;
    switch (hero.GetCharacterClass()) {
        case eClass::Barbarian:
            if (isFemale)
                return isStart ? eSoundEvent::SFX_Barbarian_Female_Dungeon_Start
                               : eSoundEvent::SFX_Barbarian_Female_Dungeon_End;
            return isStart ? eSoundEvent::SFX_Barbarian_Male_Dungeon_Start
                           : eSoundEvent::SFX_Barbarian_Male_Dungeon_End;
        case eClass::Sorcerer:
            if (isFemale)
                return isStart ? eSoundEvent::SFX_Sorcerer_Female_Dungeon_Start
                               : eSoundEvent::SFX_Sorcerer_Female_Dungeon_End;
            return isStart ? eSoundEvent::SFX_Sorcerer_Male_Dungeon_Start : eSoundEvent::SFX_Sorcerer_Male_Dungeon_End;
        default: return eSoundEvent::None;
    }
}

void OpeningAndClosingSequence::PlayStartOrEndAnimationSound(bool isStart) {
    const ICharacterRecord* hero = CurrentCharacterRecord().Get();
    // Without a current character record there is no class to choose by, so nothing is posted.
    if (hero) CorvaneAudio::PostEvent(ChooseSound(*hero, isStart), true, PlayerManager::LocalPlayerGameObject());
}

void OpeningAndClosingSequence::OnEnabled() {
    *current = this;
    // A camera that is already set is kept; otherwise this object must have a CameraBase, since
    // both zooms move it.
    if (!camera) camera = GetSceneObject().Get<CameraBase>();
}

void OpeningAndClosingSequence::OnDisabled() {
    // Leaves current alone if another instance has taken over since.
    if (*current == this) *current = nullptr;
}

void OpeningAndClosingSequence::OnFrame() {
    debugEnd = false;
    // The exchange resets the switch as it reads it, so that setting it once starts the zoom at
    // most once.
    if (std::exchange(debugStart, false)) PlayOpeningSequenceAutoPinchOut();
    UpdateOpening();
    UpdateClosing();
}

/// The progress of a zoom, from 0 to 1. Without a duration it is 1 at once.
static float GetProgress(double startTime, float seconds) {
    // Half a second after the start of a 2-second zoom this gives 0.25. It can exceed 1 after a
    // long frame, so callers treat anything from 1 up as finished.
    return seconds > 0 ? float((GetClock().time - startTime) / seconds) : 1;
}

void OpeningAndClosingSequence::UpdateOpening() {
    if (openingStage != eOpeningSequenceStage::autoPinch) return;
    const float progress = GetProgress(autoPinchStartTime, OpeningAutoPinchTime);
    if (progress < 1) return camera->SetZoomDistance(Cinematic::Smooth(progress, LerpSmoothing::slowFastSlow));

    // Sets the exact end value, since the last eased frame was still below the full duration.
    camera->SetZoomDistance(1);
    // The stage is left before the event is raised, so the steps below run once for each opening.
    openingStage = eOpeningSequenceStage::none;
    if (auto* ui = UIHierarchyHelper::Instance()) ui->ShowRegularHUD(true, 1);
    EventManager::Raise(IntroCompleteEvent());
    PlayerController::LocalPlayerEnableNavigation();
    StartWalk(spawnerFacingDirection);
}

void OpeningAndClosingSequence::UpdateClosing() {
    if (closingStage != eClosingSequenceStage::autoPinch) return;
    const float progress = GetProgress(autoPinchStartTime, ClosingAutoPinchTime);
    if (progress < 1) {
        const float eased = Cinematic::Smooth(progress, LerpSmoothing::slowFastSlow);
        // Scales the start value down, so that the zoom begins without a jump wherever the camera
        // was: from 0.8, an eased progress of 0.25 gives 0.6.
        return camera->SetZoomDistance(autoPinchStartZoom - eased * autoPinchStartZoom);
    }

    camera->SetZoomDistance(0);
    const SceneObject* hero = PlayerManager::LocalPlayerGameObject();
    // The sound belongs to a hero in the scene; without a character component the sequence ends
    // silently, but it still ends.
    if (hero && hero->Get<CharacterComponent>()) PlayStartOrEndAnimationSound(false);
    StartTask(WaitForClosingSequenceEnd());
}

Task OpeningAndClosingSequence::WaitForClosingSequenceEnd() {
    // The stage is left before the wait; if it lasted through that second, UpdateClosing would
    // start another task in every frame.
    closingStage = eClosingSequenceStage::none;
    co_await Seconds(1);
    // The player can move again before the end callbacks run, so a callback that needs the player
    // to stand still must disable navigation itself.
    PlayerController::LocalPlayerEnableNavigation();
    onClosingSequenceEnd();
}

}  // namespace game
