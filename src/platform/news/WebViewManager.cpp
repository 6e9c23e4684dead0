/*
 * Opens the game's web pages through the phone's web view and keeps the tab configuration that
 * they are built from. The configuration comes with the login or from a request, and both ways
 * lead through TakeTabs, which stores it and starts to fetch its pictures. OpenTabbedWebView then
 * adds a full address to each tab that has a page and hands the whole configuration over as JSON.
 * Tables share their entries when they are copied, and the code relies on this to change the
 * stored configuration through local copies.
 */
#include "platform/news/WebViewManager.h"

#include "core/bytes/Cache.h"
#include "core/json/Dot.h"
#include "core/json/JSON.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/device/Phone.h"
#include "engine/scene/SceneObject.h"
#include "engine/stage/cameras/Camera.h"
#include "service/Hub.h"
#include "service/login/LoginManager.h"

DESCRIBE_MEMBERS(WebViewCallbacks, WebViewDidShow, WebViewWillHide, OnPopupUrl)

static void TellCamera(std::initializer_list<std::string_view> messages) {
    auto* camera = engine::Camera::GetMain();
    if (!camera) return;
    for (const std::string_view message : messages) {
        // All parts get one message before any gets the next. A part needn't have a method for
        // each of them.
        for (engine::Object* part : camera->Together()) engine::CallMethod(*part, message, {});
    }
}

void WebViewCallbacks::OnCreated() {
    // The web view looks for this object by name, so it has to outlast the level in which it was
    // made.
    GetSceneObject().KeepAcrossLevels();
}
void WebViewCallbacks::WebViewDidShow() {
    TellCamera({"DisableInput", "DisableRender"});
}
void WebViewCallbacks::WebViewWillHide() {
    // The reverse of the order in WebViewDidShow: what was turned off last comes back first.
    TellCamera({"EnableRender", "EnableInput"});
}

namespace QZ::Lumox {

DESCRIBE_MEMBERS(WebViewManager)

void WebViewManager::Initialize(const Config&) {
    api = std::make_unique<WebViewAPI>();
    // The object stays across levels, so one that is there already is used again instead of adding
    // a second of the same name.
    if (!SceneObject::FindInScene("WebViewCallbacks")) SceneObject::Create("WebViewCallbacks").Add<WebViewCallbacks>();
}

// Tabs from the login are taken at once. Otherwise the state becomes Connected when the reply
// comes, even if that is an error, so the login doesn't fail for want of web pages.
void WebViewManager::Connect() {
    const Value& config = LoginManager::Instance().LoginData()["webview_configure"];
    // The game can do without them.
    if (!config.As<Table>())
        return SyncTabConfiguration([this](const std::string&, const Value&) { State = SubSystemState::Connected; });
    TakeTabs(config);
    State = SubSystemState::Connected;
}

void WebViewManager::SyncTabConfiguration(const ServiceAPI::Callback& callback) {
    const auto onReply = [this, callback](const std::string& error, const Value& config) {
        // A reply that isn't a table clears the earlier tabs, too. The callback then gets the null
        // configuration along with the error.
        TakeTabs(config.As<Table>() ? config : Value());
        callback(error, tabConfig);
    };
    api->FetchTabConfiguration({this, onReply});
}

/// Replaces the address of a picture by that of a copy on this device, as soon as there is one.
static void Precache(Table container, const std::string& name) {
    const std::string address = Dot::String(name, container, "");
    if (address.empty()) return;
    // The copy may be ready long after this returns. The captured table shares its entries with
    // the stored configuration, so the new address shows up there. A captured value is const,
    // hence the temporary Table for Set.
    Cache::Precache(address, [container, name](const std::string& copy) { Table(container).Set(name, copy); });
}

void WebViewManager::TakeTabs(const Value& config) {
    tabConfig = config;
    const Table title = Dot::Object("title", config);
    for (const auto* image : {"close_image", "badge_image", "background_image"}) Precache(title, image);
    for (const Value& tab : Dot::Array("tabs", config)) {
        for (const auto* image : {"selected_image", "unselected_image"}) Precache(Dot::Object("", tab), image);
    }
}

/// Doesn't log the address, since it holds the player's session token.
static void LogOutcome(const std::string& request, bool success) {
    if (success) Debug::Log("{0}: Success", request);
    else Debug::LogError("{0} Failed: this device has shown no page", request);
}

void WebViewManager::OpenTabbedWebView(const std::string& activeTag) {
    const EndPoint& endPoint = Hub::Instance().ApiEndPoint();
    std::string selected;
    for (const Value& entry : Dot::Array("tabs", tabConfig)) {
        Table tab = Dot::Object("", entry);
        const std::string page = Dot::String("baseurl", tab, "");
        // A tab without a page gets no address and can't be selected, even if its tag is the one
        // asked for.
        if (page.empty()) continue;
        const std::string address = Debug::Format("{0}/{1}?stoken={2}", endPoint.Url, page, endPoint.GetData("stoken"));
        // Written through to tabConfig, so the JSON below contains it. It is made anew at each
        // opening, with the token of that moment.
        tab.Set("url", address);
        const bool isMeant = Dot::String("tag", tab, "") == activeTag;
        // The first page is the fallback, and a later one with the right tag replaces it. With the
        // pages "news" and "help", the tag "help" selects first news, then help; an unknown tag
        // leaves news.
        if (selected.empty() || isMeant) selected = address;
    }
    if (selected.empty()) return;
    LogOutcome("OpenWebView", GetPhone().webView.ShowFullscreen(selected, JSON::Stringify(tabConfig).value()));
}

void WebViewManager::OpenWebPopup(const std::string& address, float x, float y, float width, float height) {
    constexpr int32_t kPopupOption = 1024;
    LogOutcome("WebViewPopup", GetPhone().webView.ShowPopup(address, kPopupOption, {x, y, width, height}));
}

void WebViewManager::CloseWebPopup() {
    LogOutcome("WebViewClose", GetPhone().webView.ClosePopup());
}

}  // namespace QZ::Lumox
