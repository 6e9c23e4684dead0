#pragma once

#include "core/Names.h"
#include "ui/framework/stack/UIController.h"

namespace engine {
class TextWidget;
}

namespace game {

/// "ZVTestVQView": the cheat panel for developers. No button opens it; use `./run --view ZVTestVQView`.
class TestVQController : public UIController {
    DESCRIBE(TestVQController, UIController)
public:
    /// Both show the player's user id.
    Ref<TextWidget> Name;
    Ref<TextWidget> NameShadow;

    /// Null if the panel doesn't exist.
    static TestVQController* Instance();
    /// Logs an error and returns null if the player doesn't own the hero.
    static Value GetHeroStats(int32_t heroId);

    void OnUpgradeClick();
    void OnAddHcClick();
    void OnAddGoldClick();
    void OnPartnerUpgradeClick();
    void OnGiftClick();
    void OnFirstCombatClick();

    bool ShowUIBlocker() const override { return true; }
    Task OnAddToStack() override;
    Task OnRemoveFromStack() override;
    void OnCreated() override;
};

}  // namespace game
