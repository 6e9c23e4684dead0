#pragma once

#include "core/Names.h"
#include "engine/device/WebPageView.h"

namespace game {

/// Logs in on the second publisher's web page. At the end, the page navigates to an address that contains the result.
/// Sends the result to the method "OnBriskoIOSSDKCallBack" of the parent object. Can only be used for one login.
/// No screen has it yet: a product has to add the parent that receives the result.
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
