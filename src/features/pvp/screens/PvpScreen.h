#pragma once

#include "ui/framework/menus/GlobalMenuManager.h"
#include "ui/framework/stack/UIController.h"

namespace game {

/// Base of the screens that are destroyed when they close.
class PvpScreen : public UIController {
    DESCRIBE(PvpScreen, UIController)
public:
    bool ShowUIBlocker() const override { return !IsFullscreen(); }
    Task OnRemoveFromStack() override;

protected:
    static void OpenRules(const std::string& textId);
    static void ShowComingSoon();
};

}  // namespace game
