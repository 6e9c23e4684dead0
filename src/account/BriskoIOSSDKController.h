#pragma once

#include "core/Names.h"
#include "engine/device/WebPageView.h"

namespace game {

/// Logs in through the second publisher's web page. The page ends by navigating to an address that carries the result,
/// which goes to the parent object's method "OnBriskoIOSSDKCallBack". A component serves for one login.
class BriskoIOSSDKController : public Component {
    DESCRIBE(BriskoIOSSDKController, Component)
public:
    void LoginBriskoSDK();

    void OnCreated() override;

private:
    void OnLoadComplete(WebPageView& webView, bool success, const std::string& errorMessage);
    void OnReceivedMessage(WebPageView& webView, const WebMessage& message);
    void OnEvalJavaScriptFinished(WebPageView& webView, const std::string& result);
    bool OnWebViewShouldClose(WebPageView& webView);
    WebPageView::Insets InsetsForScreenOreitation(WebPageView&, bool) { return {}; }

    Ref<WebPageView> _webView;
};

}  // namespace game
