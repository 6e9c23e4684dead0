#pragma once

#include "engine/base/Delegate.h"
#include "engine/scene/SceneObject.h"

#include <string>

namespace engine {

/// A dialogue between characters of the story.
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

/// Shows a conversation and ends it when it has been read. While this is empty, conversations end in the next frame,
/// since the game waits for their end.
Delegate<void(const Conversation&)>& ConversationStage();

}  // namespace engine
