/*
 * Graph actions that start or steer cinematics, dialogues, scrolling texts, chat bubbles and
 * sounds when a level graph enters their state. Those that wait for an end hand a callback to the
 * system they started, and finish and fire their event when it calls back. The others do their
 * work in OnEnter and finish there. An action that lacks its object or component goes through
 * Refuse, which finishes it without an event, so the graph isn't left waiting.
 */
#include "dungeon/actions/StoryActions.h"

#include "characters/cinematics/Cinematic.h"
#include "core/runtime/Debug.h"
#include "dungeon/cinematics/Dialogue.h"
#include "dungeon/cinematics/ShowChatBubble.h"
#include "dungeon/hud/story/ScrollingTextHUDLogic.h"
#include "engine/base/Describe.h"
#include "shell/audio/SoundEvents.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(CORVANE_StartCinematic, cinematicGameObject, callOnStart, callOnEnd)
DESCRIBE_MEMBERS(CORVANE_SearchCinematic, doPauseAction, searchTo)
DESCRIBE_MEMBERS(CORVANE_StartDialogue, dialogue, dialogueGameObject, callOnStart, callOnEnd)
DESCRIBE_MEMBERS(CORVANE_StartTextScroll, textKey, textScrollTime, callOnEndPerCent, endPerCent)
DESCRIBE_MEMBERS(CORVANE_EndTextScroll, fadeOutTime)
DESCRIBE_MEMBERS(CORVANE_ShowChatBubble, chatText, target)
DESCRIBE_MEMBERS(CORVANE_PostAudioEvent, eventType, gameObject, shouldPlay)
DESCRIBE_MEMBERS(CORVANE_StopAudioEvent, eventType, gameObject)
DESCRIBE_MEMBERS(CORVANE_SetMusicLevel, level, doPlay)

static void Refuse(GraphAction& action, std::string_view reason) {
    Debug::LogWarning("{0}.OnEnter() : {1}", action.GetClass().name, reason);
    action.Finish();
}

// Cinematics

void CORVANE_StartCinematic::OnEnter() {
    const SceneObject* object = cinematicGameObject.Get();
    if (!object) return Refuse(*this, "cinematicGameObject has not been set");
    auto* cinematic = object->Get<Cinematic>();
    if (!cinematic) return Refuse(*this, "cinematicGameObject does not have a Cinematic component");
    if (!Cinematic::Play(cinematic)) return Refuse(*this, "Cinematic.Play failed");
    Cinematic::AddProgressPointCallback({this, &CORVANE_StartCinematic::OnProgressPoint});
    Fire(callOnStart);
}

// The event goes out after Finish and still decides the way: with callOnEnd "YES" the graph goes
// on to the state for YES, not to the one for a plain finish.
void CORVANE_StartCinematic::OnProgressPoint() {
    Finish();
    Fire(callOnEnd);
}

// The state may be left while the cinematic still plays. A callback left behind would then finish
// and fire on behalf of a state that is no longer active.
void CORVANE_StartCinematic::OnExit() {
    Cinematic::RemoveProgressPointCallback({this, &CORVANE_StartCinematic::OnProgressPoint});
}

void CORVANE_SearchCinematic::OnEnter() {
    switch (doPauseAction) {
        case PauseAction::pause: Cinematic::PauseActiveCinematic(); break;
        case PauseAction::unPause: Cinematic::UnpauseActiveCinematic(); break;
        case PauseAction::noAction: break;
        default: Debug::LogError("CORVANE_SearchCinematic.Search() : New enum value in PauseAction");
    }
    // Works together with the switch above: pause with searchTo 3 leaves the cinematic standing at
    // 3 s. Zero is a valid target, the start, so only negative values mean "don't jump".
    if (searchTo >= 0) Cinematic::SearchActiveCinematic(searchTo);
    Finish();
}

// Dialogues and texts

void CORVANE_StartDialogue::OnEnter() {
    // The model takes precedence; dialogueGameObject is only looked up, and only has to exist, if
    // there is none.
    const Dialogue::DialogueData* data = dialogue ? &dialogue->dialogueData : nullptr;
    if (!data) {
        const SceneObject* object = dialogueGameObject.Get();
        if (!object) return Refuse(*this, "null == dialogue and dialogueGameObject does not exist");
        const auto* component = object->Get<Dialogue>();
        if (!component) return Refuse(*this, "dialogueGameObject does not have a Dialogue component");
        data = &component->dialogueData;
    }
    Dialogue::Play(*data);
    Dialogue::AddEndCallback({this, &CORVANE_StartDialogue::OnDialogueEnd});
    // Fired before the check below, so that the start event precedes the end event even if the
    // dialogue is already over.
    Fire(callOnStart);
    // While the game loads, a dialogue ends as soon as it begins.
    if (!Dialogue::GetActiveDialogue()) OnDialogueEnd();
}

// Reached from the dialogue's callback or directly from OnEnter. The callback goes first, so a
// later end can't finish the action again.
void CORVANE_StartDialogue::OnDialogueEnd() {
    Dialogue::RemoveEndCallback({this, &CORVANE_StartDialogue::OnDialogueEnd});
    Finish();
    Fire(callOnEnd);
}

void CORVANE_StartDialogue::OnExit() {
    Dialogue::RemoveEndCallback({this, &CORVANE_StartDialogue::OnDialogueEnd});
}

void CORVANE_StartTextScroll::OnEnter() {
    auto* hud = ScrollingTextHUDLogic::Instance();
    const bool hasStarted =
        hud && hud->StartScroll(textKey, textScrollTime, {this, &CORVANE_StartTextScroll::OnScrollEnd});
    // With no event to wait for, the action is done while the text scrolls on.
    if (!hasStarted || callOnEndPerCent.empty()) return Finish();
    _perCentCompleteTracker = hud->CalculateCompletionPerCent();
}

void CORVANE_StartTextScroll::OnUpdate() {
    if (!IsWaiting()) return;
    const auto* hud = ScrollingTextHUDLogic::Instance();
    const float perCent = hud ? hud->CalculateCompletionPerCent() : 0;
    // The text has ended, or was replaced by another one.
    if (!hud || !hud->IsActive() || perCent < _perCentCompleteTracker) return Finish();
    // Remembered for the next update: completion grows within one scroll, so a fall, say from 40
    // to 5, means that another text has taken over.
    _perCentCompleteTracker = perCent;
    if (perCent <= endPerCent) return;
    FireEnd();
    Finish();
}

// The completion is a fraction here, but endPerCent is a percentage: 0.5 counts as 50 and
// satisfies an endPerCent of 50. An endPerCent of 100 can only be met here, as OnUpdate needs a
// value above it.
void CORVANE_StartTextScroll::OnScrollEnd(float completion) {
    Finish();
    if (IsWaiting() && endPerCent <= completion * 100) FireEnd();
}

void CORVANE_StartTextScroll::FireEnd() {
    // Set before the event goes out, so that a scroll which ends because of the event doesn't fire
    // it again.
    _hasEndCallbackBeenCalled = true;
    Fire(callOnEndPerCent);
}

void CORVANE_EndTextScroll::OnEnter() {
    if (auto* hud = ScrollingTextHUDLogic::Instance()) hud->EndScroll(fadeOutTime);
    Finish();
}

void CORVANE_ShowChatBubble::OnEnter() {
    const SceneObject* speaker = target.Get();
    if (!speaker) return Refuse(*this, "target has not been set");
    auto* bubble = speaker->Get<ShowChatBubble>();
    if (!bubble) return Refuse(*this, "target does not have a ShowChatBubble component");
    bubble->Show(chatText);
    Finish();
}

// Sounds

void CORVANE_PostAudioEvent::OnEnter() {
    // A number without a name in the enum isn't posted, but the action still finishes.
    if (NamesOf(eventType).Has(static_cast<int32_t>(eventType))) {
        CorvaneAudio::PostEvent(eventType, shouldPlay, gameObject.Get());
    } else {
        Debug::LogWarning("CORVANE_PostAudioEvent.OnEnter() : eventType has undefined value: {0}", eventType);
    }
    Finish();
}

void CORVANE_StopAudioEvent::OnEnter() {
    // The same call as CORVANE_PostAudioEvent makes with shouldPlay false.
    CorvaneAudio::PostEvent(eventType, false, gameObject.Get());
    Finish();
}

void CORVANE_SetMusicLevel::OnEnter() {
    CorvaneAudio::PostDungeonMusicSoundEvent(level, doPlay);
    Finish();
}

}  // namespace game
