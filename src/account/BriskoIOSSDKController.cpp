/*
 * Runs a login in a web page view and hands the outcome to the parent object as a table. OnCreated
 * adds the view and connects its callbacks, LoginBriskoSDK loads the login page, and the page is
 * shown once it has loaded. The result comes back as a message whose path holds keys and values,
 * which OnReceivedMessage checks, forwards and answers by destroying the view. _webView is the
 * shared state: once it is null, further logins and messages are ignored.
 */
#include "account/BriskoIOSSDKController.h"

#include "core/BuildConfig.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/text/Numbers.h"
#include "engine/base/text/Text.h"
#include "engine/scene/SceneObject.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(BriskoIOSSDKController, LoginBriskoSDK)

namespace {

constexpr int kAppId = 60209;
constexpr float kFadeSeconds = 0.4f;

std::string GetLoginServer() {
    return RequireBuildConfig("webLoginServer");
}

/// The path must begin with the publisher's host, since the path of any other page may contain that name.
bool IsResultPath(const std::string& path) {
    const std::string server = GetLoginServer();
    // Cuts the address down to its host. With the scheme "http", "://" is found at 4, so the host
    // starts at 7 and ends before the next slash. An address without a scheme is split from its
    // start.
    const size_t schemeEnd = server.find("://");
    const std::string host = Split(server.substr(schemeEnd == server.npos ? 0 : schemeEnd + 3), '/').front();
    // The added slash lets a path that ends in "outparams" match as well.
    return (path + "/").starts_with(host + "/User/Game/outparams/");
}

std::string WithoutToken(const std::string& path) {
    std::string masked, previous;
    for (const std::string& part : Split(path, '/')) {
        masked += (previous == "token" ? "***" : part) + "/";
        previous = part;
    }
    return masked;
}

// Tries each part as a key for the part after it: "userId/7/username/Bo" sets mem_id to 7 and
// username to "Bo". Absent keys keep their defaults, and a number that can't be parsed becomes 0.
Table ReadResult(const std::string& path) {
    Table data{{"mem_id", 0}, {"access_token", ""}, {"username", ""}, {"logintime", int64_t(0)}, {"type", "ios"}};
    const std::vector<std::string> parts = Split(path, '/');
    for (size_t i = 0; i + 1 < parts.size(); ++i) {
        const std::string& value = parts[i + 1];
        if (parts[i] == "userId") data.Set("mem_id", ParseInt32(value).value_or(0));
        else if (parts[i] == "username") data.Set("username", value);
        else if (parts[i] == "logintime") data.Set("logintime", ParseInt64(value).value_or(0));
        else if (parts[i] == "token") data.Set("access_token", value);
    }
    return {{"callbackType", "Login"}, {"code", 0}, {"data", data}};
}

}  // namespace

void BriskoIOSSDKController::OnCreated() {
    _webView = &GetSceneObject().Add<WebPageView>();
    _webView->onReceivedMessage = {this, &Self::OnReceivedMessage};
    _webView->onLoadComplete = {this, &Self::OnLoadComplete};
    _webView->onShouldClose = {this, &Self::OnWebViewShouldClose};
    _webView->onEvalJavaScriptFinished = {this, &Self::OnEvalJavaScriptFinished};
    _webView->insetsForOrientation = {this, &Self::InsetsForScreenOreitation};
    _webView->AddUrlScheme("http");
}

void BriskoIOSSDKController::LoginBriskoSDK() {
    if (!_webView) return;
    _webView->url = GetLoginServer() + Format("/user/game/index/appid/{0}/versions/iosapp/screens/landscape", kAppId);
    _webView->Load();
}

void BriskoIOSSDKController::OnLoadComplete(WebPageView& webView, bool success, const std::string& errorMessage) {
    Debug::Log("OnLoadComplete: {0}  {1}", success, errorMessage);
    if (success) webView.Show(kFadeSeconds);
    else Debug::Log("Something wrong in webview loading: {0}", errorMessage);
}

void BriskoIOSSDKController::OnReceivedMessage(WebPageView& webView, const WebMessage& message) {
    Debug::Log("OnReceivedMessage: {0}://{1}", message.scheme, WithoutToken(message.path));
    // Messages from other pages are only logged, and the view stays open for the rest of the
    // login.
    if (!_webView || !IsResultPath(message.path)) return;
    if (SceneObject* parent = GetSceneObject().GetParent())
        parent->Send("OnBriskoIOSSDKCallBack", ReadResult(message.path));
    else Debug::LogError("OnReceivedMessage transform.parent is null");
    webView.Hide(kFadeSeconds);
    Destroy(&webView);
    _webView = nullptr;
}

void BriskoIOSSDKController::OnEvalJavaScriptFinished(WebPageView&, const std::string& result) {
    Debug::Log("js result: {0}", result);
}

bool BriskoIOSSDKController::OnWebViewShouldClose(WebPageView& webView) {
    Debug::Log("OnWebViewShouldClose");
    // Only the view that is still held may close. Its reference is dropped first, so
    // LoginBriskoSDK does nothing afterwards.
    if (_webView != &webView) {
        Debug::Log("OnWebViewShouldClose webView!= _webView");
        return false;
    }
    _webView = nullptr;
    return true;
}

}  // namespace game
