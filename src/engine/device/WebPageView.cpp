/*
 * Records what a web page inside the game is asked to do and passes its events to the owner's
 * delegates. An address given to Navigate() becomes either a message or the next page to load,
 * depending on its scheme.
 */
#include "engine/device/WebPageView.h"

#include "engine/base/Describe.h"
#include "engine/device/Phone.h"
#include "engine/scene/SceneObject.h"

namespace engine {

DESCRIBE_MEMBERS(WebPageView)

void WebPageView::Load() {
    // Only failure is reported here. Success comes later, through a call of FinishLoading() from
    // outside.
    if (!GetPhone().webView.ShowFullscreen(url, "")) FinishLoading(false, "this machine has no web view");
}

void WebPageView::Fade(bool isShowing, float seconds) {
    isShown = isShowing;
    fadeSeconds = seconds;
}

void WebPageView::Navigate(const std::string& address) {
    const size_t schemeEnd = address.find("://");
    if (schemeEnd == address.npos || !schemes.contains(address.substr(0, schemeEnd))) {
        url = address;
        return Load();
    }
    const std::string rest = address.substr(schemeEnd + 3);
    const size_t query = rest.find('?');
    onReceivedMessage(*this, {.rawMessage = address,
                              .scheme = address.substr(0, schemeEnd),
                              .path = rest.substr(0, query),
                              .args = query == rest.npos ? "" : rest.substr(query + 1)});
}

void WebPageView::RequestClose() {
    // An owner that has set no delegate agrees.
    if (!onShouldClose || onShouldClose(*this)) Destroy(this);
}

}  // namespace engine
