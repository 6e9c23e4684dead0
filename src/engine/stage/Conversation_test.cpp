/*
 * Checks how long a conversation counts as running, first without a stage and then with one.
 */
#include "engine/stage/Conversation.h"

#include "engine/testing/SceneTest.h"

namespace engine {
namespace {

using ConversationTest = SceneTest;

TEST_F(ConversationTest, LastsUntilItWasReadOrIsSkippedWithoutAReader) {
    EXPECT_FALSE(IsConversationRunning());
    StartConversation({.name = "Prologue"});
    EXPECT_TRUE(IsConversationRunning());
    // The next frame is enough to end it, since nothing is on the stage yet.
    RunFrame(0.1f);
    EXPECT_FALSE(IsConversationRunning());

    std::string shown;
    ConversationStage().Add([&](const Conversation& conversation) { shown = conversation.name; });
    StartConversation({.name = "Epilogue"});
    // With a stage, frames alone don't end it; only EndConversation does.
    RunFrames(10);
    EXPECT_EQ(shown, "Epilogue");
    EXPECT_TRUE(IsConversationRunning());
    EndConversation();
    EXPECT_FALSE(IsConversationRunning());
}

}  // namespace
}  // namespace engine
