#pragma once

#include "engine/base/Delegate.h"
#include "engine/scene/Component.h"

#include <set>
#include <string>

namespace engine {

/// A navigation that a web view reports instead of following it.
struct WebMessage {
    std::string rawMessage;
    std::string scheme;
    /// The host and the path: all between "://" and "?".
    std::string path;
    /// The query, without the "?".
    std::string args;
};

/// A web page inside the game that tells its owner where it goes. Like the other services of a phone it only records
/// what is asked of it; the platform, or a test in its place, calls FinishLoading, Navigate and RequestClose.
class WebPageView : public Component {
    DESCRIBE(WebPageView, Component)
public:
    struct Insets {
        int top = 0, left = 0, bottom = 0, right = 0;
    };

    std::string url;
    Delegate<void(WebPageView&, const WebMessage&)> onReceivedMessage;
    Delegate<void(WebPageView&, bool success, const std::string& error)> onLoadComplete;
    Delegate<void(WebPageView&, const std::string& result)> onEvalJavaScriptFinished;
    Delegate<bool(WebPageView&)> onShouldClose;
    Delegate<Insets(WebPageView&, bool isLandscape)> insetsForOrientation;

    /// Navigations to addresses of this scheme become messages.
    void AddUrlScheme(std::string scheme) { schemes.insert(std::move(scheme)); }
    /// Fails at once on a machine without a web view.
    void Load();
    void Show(float seconds) { Fade(true, seconds); }
    void Hide(float seconds) { Fade(false, seconds); }
    bool IsShown() const { return isShown; }
    float GetFadeSeconds() const { return fadeSeconds; }

    void FinishLoading(bool success, const std::string& error = "") { onLoadComplete(*this, success, error); }
    void Navigate(const std::string& address);
    /// Destroys the view if its owner agrees.
    void RequestClose();

private:
    void Fade(bool isShowing, float seconds);

    std::set<std::string> schemes;
    bool isShown = false;
    float fadeSeconds = 0;
};

}  // namespace engine
