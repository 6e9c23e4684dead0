#pragma once

#include "features/alliance/screens/AllianceScreen.h"
#include "features/nation/NationManager.h"
#include "features/nation/NationUtil.h"

namespace game {

inline NationManager& Nation() {
    return NationManager::Instance();
}

/// Base of the nation war's screens, which are destroyed when they close.
class NationScreen : public UIController {
    DESCRIBE(NationScreen, UIController)
public:
    void OnRuleBtnClick();

    bool ShowUIBlocker() const override { return !IsFullscreen(); }
    Task OnRemoveFromStack() override;

protected:
    /// Removed when the screen closes.
    NodeListeners listeners;
};

/// Gives the sprites "RoofFlag", "RoofFlagSmall" and "LingFlag" below a territory's picture the owner's look.
void ShowOwnerFlags(SceneObject& territory, const std::string& owner);

}  // namespace game
