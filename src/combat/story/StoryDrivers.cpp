/*
 * Starts conversations for the game flow and tells the callers when they are over. MainPlot and
 * StartFirstStory work alike: a request made while a conversation runs is called back at once,
 * otherwise the callback is stored and OnFrame polls until no conversation runs. Each marks its
 * own story as showing, so neither reports the end of one it didn't start. The instances are
 * reached through globals that OnCreated fills.
 */
#include "combat/story/StoryDrivers.h"

#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/scene/SceneObject.h"
#include "engine/stage/Conversation.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(MainPlot)
DESCRIBE_MEMBERS(StartFirstStory)
DESCRIBE_MEMBERS(PlayStoryComponent, _ConversationName, _EntryId, StoryDataBaseName, StoryStateDataBase,
                 StartConversation, SaveState, RecoverState)
DESCRIBE_MEMBERS(PlayVideoUtil)

static Global<Ref<MainPlot>> mainPlot;
static Global<Ref<StartFirstStory>> firstStory;
static Global<Ref<PlayVideoUtil>> videoUtil;

static void CallOnce(Delegate<void()>& callback) {
    // Empties the field before the call, so a callback can start the next story and store a new
    // callback there. Clearing it afterwards would lose that one.
    const Delegate<void()> call = std::exchange(callback, {});
    call();
}

MainPlot* MainPlot::Instance() {
    if (!*mainPlot) Debug::LogError("MainPlot didnt Init");
    return mainPlot->Get();
}

void MainPlot::OnCreated() {
    if (*mainPlot) Debug::LogError("MainPlot has Init");
    *mainPlot = this;
}

void MainPlot::Enter(const Delegate<void()>& callback, const std::string& StoryData) {
    // A refused request leaves isShowing and the stored callbacks of the running story alone.
    if (IsConversationRunning()) return callback();
    isShowing = true;
    // Added, not replaced: the last story may have ended in this frame, and its caller still waits.
    CombatCallback.Add(callback);
    engine::StartConversation({.name = StoryData});
}

void MainPlot::OnFrame() {
    if (!isShowing || IsConversationRunning()) return;
    // Cleared before the callbacks run, since one of them may call Enter and set it again.
    isShowing = false;
    CallOnce(CombatCallback);
}

StartFirstStory* StartFirstStory::Instance() {
    if (!*firstStory) Debug::LogError("StartFirstStory didnt Init");
    return firstStory->Get();
}

bool StartFirstStory::FirstStoryEnterIsShowing() {
    // Unlike Instance, asking before the component exists is no error: the answer is false.
    return *firstStory && (*firstStory)->showing == Story::Opening;
}

bool StartFirstStory::FirstStoryExitIsShowing() {
    return *firstStory && (*firstStory)->showing == Story::Closing;
}

void StartFirstStory::OnCreated() {
    if (*firstStory) Debug::LogError("StartFirstStory has Init");
    *firstStory = this;
}

void StartFirstStory::Play(Story story, const Delegate<void()>& callback) {
    if (IsConversationRunning()) return callback();
    // Set before the start, which may end at once for want of a script; the next OnFrame then
    // still calls back.
    showing = story;
    CombatCallback.Add(callback);
    engine::StartConversation({.name = story == Story::Opening ? "Story1Test" : "Story2Test"});
}

void StartFirstStory::OnFrame() {
    if (showing == Story::None || IsConversationRunning()) return;
    showing = Story::None;
    CallOnce(CombatCallback);
}

void PlayStoryComponent::StartConversation() {
    SceneObject* self = &GetSceneObject();
    // The prefix is needed: inside this class, the plain name finds the member function, which
    // takes no arguments. Nobody is called back here.
    engine::StartConversation({.name = _ConversationName, .actor = self, .conversant = self, .entry = _EntryId});
}

PlayVideoUtil* PlayVideoUtil::Instance() {
    if (!*videoUtil) Debug::LogError("PlayVideoUtil  didnt Init");
    return videoUtil->Get();
}

void PlayVideoUtil::OnCreated() {
    *videoUtil = this;
}

Task PlayVideoUtil::PlayVideo(Delegate<void()> callback) {
    // The callback is a parameter by value, so the coroutine keeps its own copy across this wait.
    co_await EndOfFrame();
    callback();
}

}  // namespace game
