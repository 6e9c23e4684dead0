/*
 * Checks which page opens for a tab, how the game does without a configuration, and what the
 * camera's object is told when a page shows and hides. The pages come from a login against the
 * test game server, and the phone's web view records what it was given to show.
 */
#include "platform/news/WebViewManager.h"

#include "core/json/Dot.h"
#include "core/json/JSON.h"
#include "engine/base/Describe.h"
#include "engine/device/Phone.h"
#include "engine/scene/SceneObject.h"
#include "engine/stage/cameras/Camera.h"
#include "engine/testing/HttpServer.h"
#include "platform/testing/PlatformTest.h"

namespace QZ::Lumox {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::EndsWith;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;
using testing::StartsWith;

class WebViewTest : public PlatformTest {
protected:
    /// The address of the page that is shown for a tab.
    std::string Open(const std::string& tag) {
        manager.OpenTabbedWebView(tag);
        return view.page;
    }

    WebViewManager& manager = WebViewManager::Instance();
    WebView& view = GetPhone().webView;
};

TEST_F(WebViewTest, ShowsThePagesThatTheLoginTellsOf) {
    // Serves the picture that TakeTabs fetches. It has to live until the copy is on the device,
    // which the test awaits below.
    const HttpServer images([](const HttpServer::Request&) { return HttpServer::Reply{.body = "picture"}; });
    // The first tab has no page on purpose: it must be neither the fallback nor selected by its
    // own tag.
    LogIn({{"webview_configure", Table{{"title", Table{{"close_image", images.GetAddress() + "/close.png"}}},
                                       {"tabs", JSON::Parse(R"([{"tag": "none"}, {"tag": "news", "baseurl": "news"},
                                                                {"tag": "help", "baseurl": "help"}])")}}}});
    EXPECT_THAT(TakePaths(), Not(Contains("/webview/configure")));
    view.isThere = true;
    EXPECT_THAT(Open("help"), StartsWith(game.GetAddress() + "/help?stoken="));
    // "none" matches a tab without a page, so the first tab that has one is shown.
    EXPECT_THAT(Open("none"), HasSubstr("/news?stoken="));
    // Index 1 is "news", after the tab without a page. The address must be in the JSON that the
    // view got, not only in the one opened.
    EXPECT_EQ(Dot::String("tabs.1.url", JSON::Parse(view.tabs), ""), view.page);
    // The picture is copied in the meantime, so frames have to run until its address has been
    // replaced.
    RunFramesUntil(
        [&] { return Dot::String("title.close_image", manager.GetWebviewTabConfig(), "").starts_with("file://"); });
    // From here on the view refuses to show pages, which has to end in a logged error.
    view.isThere = false;
    manager.OpenWebPopup("http://page", 0, 0, 10, 10);
    EXPECT_THAT(TakeErrors(), ElementsAre(StartsWith("WebViewPopup Failed")));
}

TEST_F(WebViewTest, DoesWithoutPages) {
    game.Fail("/webview/configure", "^no");
    // The login brings no tabs, so they are asked for. It has to succeed although that request
    // fails.
    LogIn({});
    EXPECT_FALSE(manager.GetWebviewTabConfig());
    EXPECT_EQ(Open("news"), "");
}

/// Notes what the camera is told.
class Curtain : public Component {
    DESCRIBE(Curtain, Component)
public:
    void DisableRender() { isDown = true; }
    void EnableRender() { isDown = false; }
    bool isDown = false;
};
// The methods for input are left out, so the test also shows that a part may lack some of the
// messages.
DESCRIBE_MEMBERS(Curtain, DisableRender, EnableRender)

TEST_F(WebViewTest, LetsTheGameRestBehindAPage) {
    SceneObject& camera = SceneObject::Create("camera");
    camera.SetTag("MainCamera");
    camera.Add<Camera>();
    const Curtain& curtain = camera.Add<Curtain>();
    // WebViewManager made this object when it was initialized, under the name that the web view
    // looks for.
    auto& callbacks = *SceneObject::FindInScene("WebViewCallbacks")->Get<WebViewCallbacks>();
    callbacks.WebViewDidShow();
    EXPECT_TRUE(curtain.isDown);
    callbacks.WebViewWillHide();
    EXPECT_FALSE(curtain.isDown);
}

}  // namespace
}  // namespace QZ::Lumox
