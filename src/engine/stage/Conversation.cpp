/*
 * Keeps the one conversation state of the game and passes each new conversation to whatever shows
 * it. The stage ends it through EndConversation; without a stage it counts as running only in the
 * frame in which it started.
 */
#include "engine/stage/Conversation.h"

#include "engine/base/Global.h"
#include "engine/base/system/Log.h"
#include "engine/frame/Clock.h"

namespace engine {

namespace {

struct Conversations {
    Delegate<void(const Conversation&)> stage;
    bool isRunning = false;
    int startedIn = 0;
};
Global<Conversations> conversations;

}  // namespace

void StartConversation(Conversation conversation) {
    // Set before the stage is called, so that a stage may end the conversation at once.
    conversations->isRunning = true;
    conversations->startedIn = GetClock().frame;
    if (!conversations->stage) LogWarning("No screen shows the conversation " + conversation.name + ": it is skipped");
    conversations->stage(conversation);
}

void EndConversation() {
    conversations->isRunning = false;
}

bool IsConversationRunning() {
    // Without a stage, one started in frame 7 is running in frame 7 and over in frame 8.
    const bool isShown = conversations->stage || GetClock().frame == conversations->startedIn;
    return conversations->isRunning && isShown;
}

Delegate<void(const Conversation&)>& ConversationStage() {
    return conversations->stage;
}

}  // namespace engine
