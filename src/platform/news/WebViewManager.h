#pragma once

#include "engine/scene/Component.h"
#include "platform/ServiceAPI.h"
#include "service/Manager.h"

#include <memory>
#include <string>

/// Takes the messages of a phone's web view, which finds it in the scene by name. The game goes on behind the page; the
/// camera's object is told when one opens and closes.
class WebViewCallbacks : public engine::Component {
    DESCRIBE(WebViewCallbacks, engine::Component)
public:
    void OnCreated() override;
    void WebViewDidShow();
    void WebViewWillHide();
    void OnPopupUrl(const std::string&) {}
};

namespace QZ::Lumox {

class WebViewAPI : public ServiceAPI {
public:
    void FetchTabConfiguration(const Callback& callback) { Get("/webview/configure", {{"api", 1}}, callback); }
};

/// The game's web pages, each behind a tab. The server says which there are, and how the tabs look.
class WebViewManager : public SubSystem {
    MANAGER(WebViewManager, SubSystem)
public:
    /// None when the server has told of no pages.
    const Value& GetWebviewTabConfig() const { return tabConfig; }
    /// Asks the server anew. Answers with an error or with the tabs.
    void SyncTabConfiguration(const ServiceAPI::Callback& callback);

    /// Shows the pages, beginning with this tab or else the first.
    void OpenTabbedWebView(const std::string& activeTag);
    /// Shows a page in a part of the screen.
    void OpenWebPopup(const std::string& address, float x, float y, float width, float height);
    void CloseWebPopup();

    void Initialize(const Config& config) override;
    void Connect() override;

private:
    void TakeTabs(const Value& config);

    std::unique_ptr<WebViewAPI> api;
    Value tabConfig;
};

}  // namespace QZ::Lumox
