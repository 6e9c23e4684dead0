/*
 * Plays short conversations through the real menu and the story drivers, and checks who is called
 * back and when. Note makes callbacks that write a name into a shared list, so the order of the
 * list shows the order of the calls. The fixture creates both drivers anew for each test, as
 * components of objects in the scene.
 */
#include "characters/cameras/CameraBase.h"
#include "characters/cinematics/Cinematic.h"
#include "combat/story/ConversationView.h"
#include "combat/story/StoryDrivers.h"
#include "engine/assets/Resources.h"
#include "engine/stage/Conversation.h"
#include "engine/stage/cameras/Camera.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/UIRoot.h"
#include "ui/testing/Tour.h"

namespace game {
namespace {

using testing::ElementsAre;

class StoryTest : public GameTest {
protected:
    // The callback holds the fixture by pointer and the name by copy, so it must not outlive the
    // test.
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
    // Only the opening got to start. The other two were refused while it ran, and called back
    // inside their own calls, before any frame passed.
    EXPECT_THAT(ended, ElementsAre("closing", "plot"));
    RunFramesUntil([] { return GlobalMenuManager::Instance()->GetMenu("ConversationView"); });
    const auto& view = *GlobalMenuManager::Instance()->GetMenu<ConversationView>("ConversationView");
    // One round for each line of the script. The tap of the first round brings up the second line;
    // the tap of the second goes past the end and closes the view.
    for (const char* speaker : {"Toran", "Mira"}) {
        user.Wait(1);
        EXPECT_TRUE(StartFirstStory::FirstStoryEnterIsShowing());
        EXPECT_EQ(view.speaker->GetText(), speaker);
        // Also on the text itself.
        GetInput().PressFinger(0, UIRoot::ToPixels(view.line->GetSceneObject().GetPosition()));
        user.Wait(0.1f);
        GetInput().Release(0);
    }
    // Leaves time for the view to close and for OnFrame to notice that the conversation is over.
    user.Wait(1);
    EXPECT_THAT(ended, ElementsAre("closing", "plot", "opening"));
}

TEST_F(StoryTest, AConversationWithoutAScriptHoldsNobodyUp) {
    plot.Enter(Note("plot"), "Unwritten");
    // The conversation ends as soon as it starts, but the callback comes from OnFrame, so frames
    // have to run first.
    RunFrames(2);
    EXPECT_THAT(ended, ElementsAre("plot"));
}

TEST_F(StoryTest, ALineStartsItsCinematic) {
    auto& eye = SceneObject::Create("eye");
    eye.SetTag("MainCamera");
    eye.Add<Camera>();
    eye.Add<CameraBase>();
    auto& flight = SceneObject::Create("Flight").Add<Cinematic>();
    flight.switches.HideUI = false;
    // The long hold keeps the cinematic from finishing before the last check.
    flight.cameraWayPoints = {{.holdTime = 100}};
    // Changes the loaded script itself, and must come before the start, because the view copies
    // the lines when it opens. Index 1 is the second line.
    LoadAsset<ConversationScript>("Conversations/Story1Test")->lines[1].cinematic = "Flight";

    StartConversation({.name = "Story1Test"});
    RunFramesUntil([] { return GlobalMenuManager::Instance()->GetMenu("ConversationView"); });
    RunFrames(2);
    // The first line names no cinematic, so nothing plays until the click. After it no frame is
    // needed, as TellLine starts the cinematic within the call.
    EXPECT_FALSE(Cinematic::IsCinematicActive());
    GlobalMenuManager::Instance()->GetMenu<ConversationView>("ConversationView")->OnNextClick();
    EXPECT_EQ(Cinematic::GetActiveCinematic(), &flight);
}

TOUR(ConversationView) {
    StartConversation({.name = "Story1Test"});
}

}  // namespace
}  // namespace game
