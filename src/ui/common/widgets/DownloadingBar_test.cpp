/*
 * Tests what the downloading bar says while bundles are queued and finished: they go in by name
 * through static calls, and the text is read back from the label of the bar's object in the scene.
 */
#include "ui/common/widgets/DownloadingBar.h"

#include "content/bundles/BundleInfo.h"
#include "content/texts/Localizer.h"
#include "engine/ui/widgets/Label.h"
#include "ui/testing/ScreenTest.h"

namespace game {
namespace {

using testing::ElementsAre;

class DownloadingBarTest : public ScreenTest {
protected:
    DownloadingBarTest() { QZ::Localizer::LoadAllFromResources(QZ::Language::English, true); }

    static void Push(const char* name) { DownloadingBar::Push({.BundleName = name, .Size = 100}); }
    static std::string GetText() {
        RunFrames(2);
        // Looked up anew at each call; a missing bar reads as an empty text.
        SceneObject* bar = SceneObject::FindInScene("UI_DownloadingBar(Clone)");
        return bar ? bar->Get<UIDownloadingBar>()->contentLabel->GetText() : "";
    }
};

TEST_F(DownloadingBarTest, CountsTheBundlesThatThePlayerWaitsFor) {
    Push("heroes");
    EXPECT_EQ(GetText(), "Package 1 of 1");
    Push("mine");
    DownloadingBar::Finish("heroes");
    Push("city");
    EXPECT_EQ(GetText(), "Package 2 of 3");
    // One of three bundles was finished, so the bar stood at 2; pushing that one again takes it
    // back to 1 and leaves the total at 3.
    Push("heroes");
    EXPECT_EQ(GetText(), "Package 1 of 3") << "it has to be fetched again";
    for (const char* name : {"heroes", "mine", "city"}) DownloadingBar::Finish(name);
    EXPECT_EQ(GetText(), "");

    Push("sounds");
    EXPECT_EQ(GetText(), "Package 1 of 1");
    DownloadingBar::Finish("unknown");
    EXPECT_THAT(TakeErrors(), ElementsAre("DownloadingBar.Finish: unknown not int the queue"));
}

}  // namespace
}  // namespace game
