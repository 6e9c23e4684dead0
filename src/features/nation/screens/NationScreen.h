#pragma once

#include "features/alliance/AllianceScreen.h"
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

/// Sets the sprites "RoofFlag", "RoofFlagSmall" and "LingFlag" of a territory to those of its owner.
void ShowOwnerFlags(SceneObject& territory, const std::string& owner);

}  // namespace game
