#pragma once

#include "engine/base/Delegate.h"
#include "engine/scene/SceneObject.h"

#include <string>

namespace engine {

/// A scene of a story that characters speak.
struct Conversation {
    std::string name;
    Ref<SceneObject> actor;
    Ref<SceneObject> conversant;
    /// The line that it begins with; -1 for the first.
    int entry = -1;
};

/// Starts a conversation in place of the one that is running.
void StartConversation(Conversation conversation);
void EndConversation();
bool IsConversationRunning();

/// Who shows conversations, and ends each when it has been read. Without anybody a conversation is over in the next
/// frame, since the game waits for it.
Delegate<void(const Conversation&)>& ConversationStage();

}  // namespace engine
