#include "combat/story/ConversationView.h"
#include "combat/story/StoryDrivers.h"
#include "engine/stage/Conversation.h"
#include "engine/ui/Label.h"
#include "engine/ui/UIRoot.h"
#include "ui/testing/Tour.h"

namespace game {
namespace {

using testing::ElementsAre;

class StoryTest : public GameTest {
protected:
    Delegate<void()> Note(const std::string& name) {
        return [this, name] { ended.push_back(name); };
    }

    StartFirstStory& first = SceneObject::Create("first").Add<StartFirstStory>();
    MainPlot& plot = SceneObject::Create("plot").Add<MainPlot>();
    std::vector<std::string> ended;
};

TEST_F(StoryTest, AConversationGoesOnAtEachTapAndARefusedOneCallsBackAtOnce) {
    first.Enter(Note("opening"));
    first.Exit(Note("closing"));
    plot.Enter(Note("plot"), "Story2Test");
    EXPECT_THAT(ended, ElementsAre("closing", "plot"));
    RunFramesUntil([] { return GlobalMenuManager::Instance()->GetMenu("ConversationView"); });
    const auto& view = *GlobalMenuManager::Instance()->GetMenu<ConversationView>("ConversationView");
    for (const char* speaker : {"Toran", "Mira"}) {
        user.Wait(1);
        EXPECT_TRUE(StartFirstStory::FirstStoryEnterIsShowing());
        EXPECT_EQ(view.speaker->GetText(), speaker);
        // Also on the text itself.
        GetInput().PressFinger(0, UIRoot::ToPixels(view.line->GetSceneObject().GetPosition()));
        user.Wait(0.1f);
        GetInput().Release(0);
    }
    user.Wait(1);
    EXPECT_THAT(ended, ElementsAre("closing", "plot", "opening"));
}

TEST_F(StoryTest, AConversationWithoutAScriptHoldsNobodyUp) {
    plot.Enter(Note("plot"), "Unwritten");
    RunFrames(2);
    EXPECT_THAT(ended, ElementsAre("plot"));
}

TOUR(ConversationView) {
    StartConversation({.name = "Story1Test"});
}

}  // namespace
}  // namespace game
