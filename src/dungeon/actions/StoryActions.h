#pragma once

#include "engine/graph/GraphAction.h"
#include "shell/audio/CorvaneAudio.h"

// Cinematics, dialogues, texts and sounds of level graphs.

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

/// Holds the active cinematic or lets it go on, and jumps within it.
class CORVANE_SearchCinematic : public GraphAction {
    DESCRIBE(CORVANE_SearchCinematic, GraphAction)
public:
    PauseAction doPauseAction = PauseAction::noAction;
    /// In seconds; a negative time stays where it is.
    float searchTo = -1;

    void OnEnter() override;
};

/// Plays a dialogue, and finishes when it ends.
class CORVANE_StartDialogue : public GraphAction {
    DESCRIBE(CORVANE_StartDialogue, GraphAction)
public:
    Ref<DialogueModel> dialogue;
    /// Has the dialogue if there is no model.
    GraphValue<SceneObject*> dialogueGameObject;
    std::string callOnStart;
    std::string callOnEnd;

    void OnEnter() override;
    void OnExit() override;

private:
    void OnDialogueEnd();
};

/// Lets a text move up the screen, and waits until it has come to a point if somebody wants to know.
class CORVANE_StartTextScroll : public GraphAction {
    DESCRIBE(CORVANE_StartTextScroll, GraphAction)
public:
    /// Of the general string table.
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
    /// Carries the sound. Without one it comes from nowhere in particular, not from the owner.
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
