/*
 * Registers the members of a dialogue's lines and script for description, and decides whether the
 * script has an exit camera to use.
 */
#include "dungeon/cinematics/DialogueScript.h"

#include "engine/base/Describe.h"

namespace game {

DESCRIBE_MEMBERS(DialoguePoint, isExpanded, call, caller, cameraLerpOverride, camera, targets, cinematic,
                 dialoguePointCamera, bubbleType, animationSequence, actions, BiID)
DESCRIBE_MEMBERS(DialogueScript, isExpanded, isDuringGameplay, trigger, progressionMethod, progressionTime, exitCamera,
                 exitCameraShouldBeUsed, removeDialogueHUDOnExit, exitAnimationSequence, exitActions, dialoguePoints)

const DialoguePointCamera* DialogueScript::GetExitCamera() const {
    // The pointer refers to a member of this script, so it is valid only as long as the script is.
    return exitCameraShouldBeUsed && exitCamera.camera ? &exitCamera : nullptr;
}

}  // namespace game
