#pragma once

#include "engine/graph/GraphAction.h"
#include "shell/audio/CorvaneAudio.h"

// Actions for cinematics, dialogues, texts and sounds in level graphs.

namespace game {

class DialogueModel;
enum class eSoundEvent : int32_t;

/// Plays a cinematic, and finishes when it stops.
class CORVANE_StartCinematic : public GraphAction {
    DESCRIBE(CORVANE_StartCinematic, GraphAction)
public:
    GraphValue<SceneObject*> cinematicGameObject;
    std::string callOnStart;
    std::string callOnEnd;

    void OnEnter() override;
    void OnExit() override;

private:
    void OnProgressPoint();
};

ENUM(PauseAction, pause = 0, unPause, noAction)

/// Pauses or resumes the active cinematic, and jumps to a time in it.
class CORVANE_SearchCinematic : public GraphAction {
    DESCRIBE(CORVANE_SearchCinematic, GraphAction)
public:
    PauseAction doPauseAction = PauseAction::noAction;
    /// In seconds; a negative value doesn't jump.
    float searchTo = -1;

    void OnEnter() override;
};

/// Plays a dialogue, and finishes when it ends.
class CORVANE_StartDialogue : public GraphAction {
    DESCRIBE(CORVANE_StartDialogue, GraphAction)
public:
    Ref<DialogueModel> dialogue;
    /// The object with the dialogue, if there is no model.
    GraphValue<SceneObject*> dialogueGameObject;
    std::string callOnStart;
    std::string callOnEnd;

    void OnEnter() override;
    void OnExit() override;

private:
    void OnDialogueEnd();
};

/// Scrolls a text up the screen. Waits until it has reached a certain point if callOnEndPerCent is set.
class CORVANE_StartTextScroll : public GraphAction {
    DESCRIBE(CORVANE_StartTextScroll, GraphAction)
public:
    /// The key in the general string table.
    std::string textKey;
    /// In seconds.
    float textScrollTime = 20;
    /// Fired once at most, also if the state is entered again.
    std::string callOnEndPerCent;
    float endPerCent = 0;

    void OnEnter() override;
    void OnUpdate() override;

private:
    void OnScrollEnd(float completion);
    bool IsWaiting() const { return !callOnEndPerCent.empty() && !_hasEndCallbackBeenCalled; }
    void FireEnd();

    bool _hasEndCallbackBeenCalled = false;
    float _perCentCompleteTracker = 0;
};

class CORVANE_EndTextScroll : public GraphAction {
    DESCRIBE(CORVANE_EndTextScroll, GraphAction)
public:
    float fadeOutTime = 0;

    void OnEnter() override;
};

class CORVANE_ShowChatBubble : public GraphAction {
    DESCRIBE(CORVANE_ShowChatBubble, GraphAction)
public:
    std::string chatText;
    GraphValue<SceneObject*> target;

    void OnEnter() override;
};

class CORVANE_PostAudioEvent : public GraphAction {
    DESCRIBE(CORVANE_PostAudioEvent, GraphAction)
public:
    eSoundEvent eventType{};
    /// The object at which the sound plays. If null, the sound has no position; the owner isn't used.
    GraphValue<SceneObject*> gameObject;
    /// False stops the sound.
    bool shouldPlay = true;

    void OnEnter() override;
};

class CORVANE_StopAudioEvent : public GraphAction {
    DESCRIBE(CORVANE_StopAudioEvent, GraphAction)
public:
    eSoundEvent eventType{};
    GraphValue<SceneObject*> gameObject;

    void OnEnter() override;
};

/// Changes the music of the dungeon.
class CORVANE_SetMusicLevel : public GraphAction {
    DESCRIBE(CORVANE_SetMusicLevel, GraphAction)
public:
    eDungeonMusicLevel level = eDungeonMusicLevel::Low;
    bool doPlay = true;

    void OnEnter() override;
};

}  // namespace game
