#pragma once

#include "core/Names.h"
#include "ui/framework/stack/UIController.h"

namespace engine {
class TextWidget;
}

namespace game {

/// The developers' cheat panel, "ZVTestVQView". No button of a player's build leads here.
class TestVQController : public UIController {
    DESCRIBE(TestVQController, UIController)
public:
    /// Both show the user id.
    Ref<TextWidget> Name;
    Ref<TextWidget> NameShadow;

    /// Null while there is none.
    static TestVQController* Instance();
    /// None, with an error, for a hero that the player doesn't own.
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
