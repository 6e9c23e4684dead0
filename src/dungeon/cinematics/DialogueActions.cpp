/*
 * Runs the staging of a dialogue: animations, sounds, facing and camera moves. The data names
 * characters only by their models, so the animation, sound and facing actions look up the scene
 * object through QuestObjectiveMonitor when they execute. The camera action gets its speaker from
 * the active Interaction instead, and a facing action hands the turned character to that
 * Interaction. DialogueActionContainer drives them all, one list after another.
 */
#include "dungeon/cinematics/DialogueActions.h"

#include "characters/locomotion/LocomotionComponentAPP.h"
#include "dungeon/cinematics/Dialogue.h"
#include "dungeon/quests/Interaction.h"
#include "dungeon/quests/QuestObjectiveMonitor.h"
#include "engine/base/Describe.h"
#include "shell/audio/CorvaneAudio.h"

#include <algorithm>

namespace game {

DESCRIBE_MEMBERS(AnimationTrack, IsExpanded, characterToUse, animationToPlay, idleToPlay, doLoop)
DESCRIBE_MEMBERS(AnimationSequence, IsExpanded, animations)
DESCRIBE_MEMBERS(DialoguePointCamera, cameraLerpOverride, camera, targets, cinematic)
DESCRIBE_MEMBERS(FacingAction, IsExpanded, characterToOrient, characterToLookAt)
DESCRIBE_MEMBERS(UtteranceSequence, IsExpanded, characterToUse, soundToPlay)
DESCRIBE_MEMBERS(DialogueActionContainer, isExpanded, animationSequenceActions, utteranceSequenceActions, facingActions,
                 cameraActions)

void AnimationSequence::Execute() const {
    for (const AnimationTrack& track : animations) {
        // The lookup is repeated for each track; a character that isn't found loses only its own
        // track, and the others continue.
        SceneObject* character = QuestObjectiveMonitor::FindCharacter(track.characterToUse.Get());
        if (character) SetAnimationState(track.animationToPlay, *character, track.doLoop);
    }
}

void DialoguePointCamera::Execute() const {
    const Interaction* interaction = Dialogue::GetActiveInteraction();
    if (!interaction) return;
    const DialoguePoint* point = interaction->GetCurrentDialoguePoint();
    // Without a current point the caller is null, but the camera is still set up with all points
    // of the dialogue.
    Interaction::SetUpNewCamera(*this, point ? point->caller.Get() : nullptr, interaction->GetAllDialoguePoints());
}

void FacingAction::OrientFacing(const CharacterModel* orient, const CharacterModel* lookAt) {
    OrientFacing(QuestObjectiveMonitor::FindCharacter(orient), QuestObjectiveMonitor::FindCharacter(lookAt));
}

void FacingAction::OrientFacing(SceneObject* orient, const SceneObject* lookAt) {
    // Both characters must be found, and the one to turn needs a locomotion component; otherwise
    // nothing turns.
    auto* locomotion = orient && lookAt ? orient->Get<LocomotionComponentAPP>() : nullptr;
    if (!locomotion) return;
    locomotion->LookAtPosition(lookAt->GetPosition(), true);
    // The turn itself works without an active dialogue; only the lock on the rotation needs one.
    if (Interaction* interaction = Dialogue::GetActiveInteraction()) interaction->LockCharacterRotation(locomotion);
}

void UtteranceSequence::Execute() const {
    CorvaneAudio::PostEvent(soundToPlay, true, QuestObjectiveMonitor::FindCharacter(characterToUse.Get()));
}

void DialogueActionContainer::Execute() const {
    // Actions run grouped by kind, so the data can't place a camera action before a sound, for
    // example.
    for (const auto& action : animationSequenceActions) action.Execute();
    for (const auto& action : utteranceSequenceActions) action.Execute();
    for (const auto& action : facingActions) action.Execute();
    for (const auto& action : cameraActions) action.Execute();
}

bool DialogueActionContainer::ContainsAnmationTracks() const {
    // A sequence without tracks doesn't count: two empty sequences give false, as does an empty
    // list.
    return std::ranges::any_of(animationSequenceActions, &AnimationSequence::ContainsTracks);
}

}  // namespace game
