#pragma once

#include "ui/framework/stack/CorvaneScreenUI.h"

namespace game {

/// The busy spinner, which shows that the client waits for the server. All request classes use it by themselves; others
/// count themselves in before a request and out behind it.
namespace LoadingSpinner {

void Show();
void Hide();
/// Hides it, and forgets all requests that it counts.
void Destroy();

}  // namespace LoadingSpinner

/// The spinner's screen, which appears when the server takes a while. The tweens of group 1 fade it in and out.
class UILoadingSpinner : public CorvaneScreenUI {
    DESCRIBE(UILoadingSpinner, CorvaneScreenUI)
public:
    /// Seconds before the spinner becomes visible.
    float delayTime = 0.25f;

    float BackgroundUIFadeTime() const override { return 5; }
    bool CanAutoBackstack() const override { return false; }
    bool IsFullscreen() const override { return false; }
    Task OnAddToStack() override;
    Task OnRemoveFromStack() override;

private:
    Task FadeInWithDelay();

    TaskHandle fadeIn;
    bool hasStarted = false;
};

}  // namespace game
