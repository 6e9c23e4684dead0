/*
 * Tests the loading, splash, warning, download, waiting and mask screens by running frames and
 * reading what then stands in the scene. The fixture loads the English texts because several
 * checks compare labels word for word. Frames stand in for time at about a tenth of a second each,
 * so a change to a fade or a time limit shifts the counts here.
 */
#include "content/assets/DownloadProgress.h"
#include "content/bundles/BundleDownloads.h"
#include "content/texts/Localizer.h"
#include "core/json/JSON.h"
#include "engine/base/Describe.h"
#include "engine/ui/controls/ProgressBar.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/Panel.h"
#include "engine/ui/widgets/TextureWidget.h"
#include "engine/ui/widgets/Widget.h"
#include "shell/events/EventManager.h"
#include "ui/framework/screens/DownloadText.h"
#include "ui/framework/screens/FadeScreenUIController.h"
#include "ui/framework/screens/LoadingLogic.h"
#include "ui/framework/screens/ScreenTransitionMask.h"
#include "ui/framework/screens/WaittingLogic.h"
#include "ui/framework/stack/InputBlockerManager.h"
#include "ui/framework/stack/UIController.h"
#include "ui/testing/ScreenTest.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

class NewsView : public UIController {
    DESCRIBE(NewsView, UIController)
};
DESCRIBE_MEMBERS(NewsView)

class ScreensTest : public ScreenTest {
protected:
    ScreensTest() { QZ::Localizer::LoadAllFromResources(QZ::Language::English, true); }

    UIController& AddView(const char* name) {
        // The final true lets the view load while a loading screen is up, when the same call
        // without it gives null.
        SceneObject& view = *ui.LoadAndPlace("NewsView", eUIType::Dynamic, {}, true);
        view.SetName(name);
        return *view.Get<UIController>();
    }
    void ShowLoading() {
        stack.ShowLoadingScreen([this] { ++ready; }, false, false, false);
    }
    static bool IsFading() { return SceneObject::FindInScene("FadeScreen(Clone)"); }

    int ready = 0;
};

TEST_F(ScreensTest, TheLoadingScreenStaysForASecondAndThenLetsTheOthersIn) {
    AddView("before").Open();
    ShowLoading();
    EXPECT_EQ(ready, 0);
    RunFrames(4);
    EXPECT_EQ(ready, 1);
    EXPECT_EQ(ui.LoadAndPlace("NewsView", eUIType::Dynamic), nullptr) << "nothing opens now";
    UIController& first = AddView("first");
    UIController& second = AddView("second");
    first.Queue();
    second.Queue();

    stack.HideLoadingScreen(false);
    RunFrames(4);
    EXPECT_TRUE(stack.IsLoadingScreenUp());
    bool isFinished = false;
    // Added after the first four frames, yet in time, because the event comes only when the screen
    // goes.
    EventManager::AddListener<HideLoadingFinishedEvent>([&](auto&) { isFinished = true; });
    RunFrames(4);
    EXPECT_FALSE(stack.IsLoadingScreenUp());
    EXPECT_TRUE(isFinished && first.IsOpen() && stack.IsTop(second));
    EXPECT_FALSE(IsFading()) << "the screens that come cover it";
}

TEST_F(ScreensTest, ShowingTheLoadingScreenAgainKeepsIt) {
    ShowLoading();
    RunFrames(4);
    stack.HideLoadingScreen(true);
    ShowLoading();
    // The screen is up already, so this callback has run before ShowLoading returns, while the
    // first one took some frames.
    EXPECT_EQ(ready, 2);
    RunFrames(8);
    EXPECT_TRUE(stack.IsLoadingScreenUp());
    RunFrames(5);

    // The loading screen can also be shown again during the fade that hides it.
    stack.HideLoadingScreen(true);
    RunFrames(5);
    EXPECT_TRUE(IsFading());
    ShowLoading();
    // Thirty frames outlast the fade, which in the next test is gone 25 frames after the hide. A
    // hide that still went on would have removed the screen by now.
    RunFrames(30);
    EXPECT_TRUE(stack.IsLoadingScreenUp());
    EXPECT_TRUE(SceneObject::FindInScene("LoadingScreen(Clone)"));
}

TEST_F(ScreensTest, TheMainViewComesInBehindAFade) {
    ShowLoading();
    RunFrames(11);
    UIController& menu = AddView("MainMenu");
    // The queued menu must stay closed while the fade comes in and open only behind it, so that
    // the player doesn't see the change.
    menu.Queue();
    stack.HideLoadingScreen(true);
    RunFrames(3);
    EXPECT_TRUE(IsFading());
    EXPECT_FALSE(menu.IsOpen());
    RunFrames(10);
    EXPECT_TRUE(menu.IsOpen());
    RunFrames(12);
    EXPECT_FALSE(IsFading());
}

TEST_F(ScreensTest, LoadingShowsThatItGoesOnButNotForever) {
    ShowLoading();
    auto& screen = *SceneObject::FindInScene("LoadingScreen(Clone)")->Get<LoadingLogic>();
    RunFrames(100);
    EXPECT_GT(screen.UIBar->GetValue(), 0.5f);
    EXPECT_THAT(screen.UIBarLabel->GetText(), HasSubstr("%"));
    RunFrames(250);
    // 350 frames have passed, about 35 seconds, and the list holds a single error: the timeout
    // isn't reported again in each frame that follows.
    EXPECT_THAT(TakeErrors(), ElementsAre("LoadingLogic.Update: loading timedout"));

    stack.ShowSplashScreen();
    RunFrames(1);
    // Both texts are eleven characters long. The dot changes places with a space, so the label
    // keeps its length as it moves.
    EXPECT_EQ(screen.SplashLabel->GetText(), "Loading .  ");
    RunFrames(5);
    EXPECT_EQ(screen.SplashLabel->GetText(), "Loading  . ");
    RunFrames(400);
}

TEST_F(ScreensTest, LoadingEndsWithAFullBarAndNoEmptyPicture) {
    ShowLoading();
    RunFrames(20);
    // A Ref, because the wait below ends when the screen is destroyed and this turns false. The
    // label has to be read in the event, while it still exists.
    const Ref screen = SceneObject::FindInScene("LoadingScreen(Clone)")->Get<LoadingLogic>();
    std::string progress;
    const auto onHidden = [&](const HideLoadingFinishedEvent&) {
        progress = screen->UIBarLabel->GetText();
        for (const TextureWidget* picture : screen->GetSceneObject().GetAllBelow<TextureWidget>())
            EXPECT_TRUE(picture->GetTexture() || !picture->IsEnabled()) << picture->GetSceneObject().GetName();
    };
    EventManager::AddListener<HideLoadingFinishedEvent>({&stack, onHidden});
    stack.HideLoadingScreen(false);
    RunFramesUntil([&] { return !screen; });
    EXPECT_EQ(progress, "100%");
}

TEST_F(ScreensTest, ShowsOneOfTheTipsThatThereAre) {
    std::set<std::string> tips;
    // The tips are drawn by chance; with anything like even odds, 200 draws miss none of the three
    // results. The set sorts them by text, so the expected list has to be in that order, the empty
    // one first.
    for (int i = 0; i < 200; ++i) tips.insert(GetLoadingTips());
    EXPECT_THAT(tips, ElementsAre("", QZ::Localizer::GetString("ID_LOADING_TIPS_0"),
                                  QZ::Localizer::GetString("ID_LOADING_TIPS_1")));
}

TEST_F(ScreensTest, WritesDownloadSpeeds) {
    // Each unit is 1024 of the one before. The number is cut toward zero and padded to four
    // places: 5000 / 1024 is 4.88 and gives 4, and -5000 gives -4. The sign doesn't affect which
    // unit is chosen.
    const std::pair<int64_t, const char*> speeds[] = {{1023, "1023 B/s"},          {1024, "   1 K/s"},
                                                      {5000, "   4 K/s"},          {1'048'576, "   1 M/s"},
                                                      {1'073'741'824, "   1 G/s"}, {-5000, "  -4 K/s"}};
    for (const auto& [speed, text] : speeds) EXPECT_EQ(FormatDownloadSpeed(speed), text);
}

TEST_F(ScreensTest, TheWarningPageCanBeReadForAMoment) {
    bool isRead = false;
    stack.StartTask([&]() -> Task {
        co_await stack.ShowWarningScreen();
        isRead = true;
    });
    RunFrames(10);
    EXPECT_EQ(TestUser::Find("WarningScreen").GetBelow<Label>()->GetText(), "Take a break now and then.");
    EXPECT_FALSE(isRead);
    // The page's task ends between the 11th and the 23rd frame, so after one to two seconds or so.
    RunFrames(13);
    EXPECT_TRUE(isRead);
}

TEST_F(ScreensTest, AsksBeforeALargeDownload) {
    ShowLoading();
    stack.StartTask(stack.ShowUpdateAskScreen());
    RunFrames(2);
    EXPECT_EQ(TestUser::Find("UpdateAskScreen/Size").Get<Label>()->GetText(), "Download size:0M");
    user.Click("UpdateAskScreen/Yes");
    EXPECT_FALSE(SceneObject::FindInScene("UpdateAskScreen"));
}

TEST_F(ScreensTest, TellsHowDownloadsComeAlong) {
    auto& progress = QZ::Assets::GetDownloadProgress();
    EXPECT_EQ(GetDownloadingText(), "");
    progress = {.IsDownloadingOnLoad = true, .ToDownloadBundles = 10, .DownloadedBundles = 3, .DownloadSpeed = 2048};
    // The kind of address decides the wording: http counts as a download and shows the speed, 2048
    // / 1024 = 2 K/s, while bundles from a file address are only being prepared and show none.
    VQ::AssetManager::SetRemoteBundleFileBaseUrl("http://localhost/bundles/");
    EXPECT_EQ(GetDownloadingText(), "Downloading   3/10     2 K/s");
    VQ::AssetManager::SetRemoteBundleFileBaseUrl("file:///bundles/");
    EXPECT_EQ(GetDownloadingText(), "Preparing   3/10 ");
    progress.DownloadedBundles = 10;
    EXPECT_EQ(GetDownloadingText(), "") << "nothing is left to unpack";
}

TEST_F(ScreensTest, WaitsForTheOtherPlayerAsLongAsIsFair) {
    const Value payload = QZ::JSON::Parse(R"({"combat": {"challengerTeams": [{"team": [{"name": "Ann"}]}],
                                                         "defenderBatches": [{"team": [{"name": "Bo"}, {}]}]}})");
    stack.ShowWaittingScreen(payload, {});
    auto& screen = *SceneObject::FindInScene("WaittingScreen(Clone)")->Get<WaittingLogic>();
    // Some 50 seconds, more than the 45 that the other player gets. No timeout may come of it,
    // since that clock starts only with OnCombatviewLoaded.
    RunFrames(500);
    EXPECT_EQ(screen.selfLabel->GetText() + screen.enemyLabel->GetText(), "AnnBo");
    EXPECT_EQ(screen.LoadLabel->GetText().substr(0, 7), "Loading") << "its own loading takes as long as it takes";

    stack.OnCombatviewLoaded();
    // 127 frames make about 12.7 seconds, and the label cuts that to 12. The 330 frames after it
    // bring the wait to about 45.7, just past the limit.
    RunFrames(127);
    EXPECT_EQ(screen.WaitLabel->GetText(), "Waiting for the other player: 12 s");
    RunFrames(330);
    EXPECT_THAT(TakeErrors(), ElementsAre("WaittingLogic.Update: waitting timedout"));
    stack.HideWaittingScreen();
    EXPECT_FALSE(stack.IsWaittingScreenUp());
    // The stack counts the screen as down at once, but its object takes a few frames to leave the
    // scene.
    RunFrames(3);
    EXPECT_FALSE(SceneObject::FindInScene("WaittingScreen(Clone)"));
}

TEST_F(ScreensTest, TheMaskHidesAChangeAndKeepsFingersOut) {
    // OnStarted has to run first, since it sets the instance and switches the object off.
    RunFrames(1);
    ScreenTransitionMask& mask = *ScreenTransitionMask::Instance();
    EXPECT_FALSE(mask.GetSceneObject().IsActive());
    int covered = 0;
    const auto count = [&] { ++covered; };
    mask.ShowMask(count, false);
    // The fade in is still playing after two frames, so the HideMask that follows is ignored, and
    // the mask stays up after the callback until the second HideMask.
    RunFrames(2);
    mask.HideMask();
    EXPECT_EQ(covered, 0);
    RunFrames(20);
    EXPECT_EQ(covered, 1);
    EXPECT_TRUE(mask.GetSceneObject().IsActive() && InputBlockerManager::Instance().isBlocking());
    mask.HideMask();
    RunFrames(10);
    EXPECT_FALSE(mask.GetSceneObject().IsActive() || InputBlockerManager::Instance().isBlocking());

    mask.ShowMask([&] { mask.HideMask(); }, false);
    RunFrames(20);
    EXPECT_FALSE(mask.GetSceneObject().IsActive()) << "the change was done at once";

    // The mask is hidden again even if the callback throws.
    mask.ShowMask([] { throw std::runtime_error("no such tab"); });
    RunFrames(20);
    EXPECT_FALSE(mask.GetSceneObject().IsActive() || InputBlockerManager::Instance().isBlocking());
    EXPECT_EQ(TakeErrors().size(), 1);
}

}  // namespace
}  // namespace game
