#pragma once

#include "dungeon/cinematics/DialogueActions.h"

namespace game {

/// The kind of balloon that shows a line.
ENUM(ConversationBubble, speech = 0, thought)

/// How a dialogue goes on to its next line.
ENUM(DialogueProgression, tap = 0, time)

/// A line of a dialogue, and how it is staged.
struct DialoguePoint {
    DESCRIBE_RECORD(DialoguePoint)
    using CameraTargets = DialogueCameraTargets;

    bool isExpanded = false;
    /// May contain tokens, see StringUtils::ReplaceTokens.
    std::string call = "What is your call out?";
    /// The speaker.
    Ref<CharacterModel> caller;
    /// The camera of this point; DialoguePointCamera explains the four fields.
    Ref<CameraLerp> cameraLerpOverride;
    Ref<CameraParams> camera;
    CameraTargets targets = CameraTargets::caller;
    Ref<SceneObject> cinematic;
    /// The editor's copy of these four.
    DialoguePointCamera dialoguePointCamera;
    ConversationBubble bubbleType = ConversationBubble::speech;
    AnimationSequence animationSequence;
    DialogueActionContainer actions;
    /// Reported when the player taps past the point.
    std::string BiID;
};

/// All lines of a dialogue, and the actions that restore the scene after the last one.
struct DialogueScript {
    DESCRIBE_RECORD(DialogueScript)
    using DialoguePoint = game::DialoguePoint;
    using DialoguePointCamera = game::DialoguePointCamera;
    using Progression = DialogueProgression;
    using ConversationBubble = game::ConversationBubble;

    bool isExpanded = false;
    /// Shows the lines in chat bubbles while the game continues. Otherwise the dialogue has a screen of its own.
    bool isDuringGameplay = false;
    /// In a quest, the player starts the dialogue by talking to this character.
    Ref<CharacterModel> trigger;
    Progression progressionMethod = Progression::tap;
    /// The seconds for which a line is shown, with Progression::time.
    float progressionTime = -1;
    DialoguePointCamera exitCamera;
    bool exitCameraShouldBeUsed = true;
    /// Closes the dialogue's screen at the end.
    bool removeDialogueHUDOnExit = true;
    AnimationSequence exitAnimationSequence;
    DialogueActionContainer exitActions;
    std::vector<DialoguePoint> dialoguePoints;

    /// Null if there are no parameters, or the exit camera is switched off.
    const DialoguePointCamera* GetExitCamera() const;
};

}  // namespace game
