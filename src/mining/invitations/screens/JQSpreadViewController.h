/*
 * Declares the invitation screen, along with a cell and a scrolling grid for a list of invited
 * players. The screen itself doesn't refer to the list types; it works with labels for the figures
 * and two panels, one for the rules and one for the card.
 */
#pragma once

#include "engine/frame/Task.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/Sprite.h"
#include "mining/invitations/JQMySpreadCardHelper.h"
#include "mining/screens/MineScreen.h"
#include "ui/framework/lists/DynamicGridScroll.h"

#include <string>

namespace game {

// The data for one cell of the list; SpreadItem::Fill copies it into the widgets.
struct JQSpreadItemData {
    int32_t inviteCount = 0;
    /// A photo id.
    int32_t headIcon = 0;
    std::string Name;
    int32_t Level = 0;
    int32_t Charge = 0;
};

/// An invited player. Not used at present, since the server doesn't send a list.
class SpreadItem : public DynamicCellController<JQSpreadItemData> {
    DESCRIBE(SpreadItem, DynamicCellController<JQSpreadItemData>)
public:
    Ref<Sprite> IconSprite;
    Ref<Label> LevelLabel;
    Ref<Label> NameLabel;
    Ref<Label> InviteCountLabel;
    Ref<Label> ChargeLabel;

    void Fill(const JQSpreadItemData& invitee) override;
    // Nothing needs resetting, since Fill sets all five widgets each time.
    void Clean() override {}
};

// Adds nothing to the generic grid but the cell type and a description under its own name.
class SpreadItemDynamicScroll : public DynamicGridScroll<SpreadItem> {
    DESCRIBE(SpreadItemDynamicScroll, DynamicGridScroll<SpreadItem>)
};

/// Shows the rewards for the player's invitations, and the card for inviting others ("JQInviteView").
class JQSpreadViewController : public MineScreen {
    DESCRIBE(JQSpreadViewController, MineScreen)
public:
    Ref<Label> MyinviteNumLabel;
    Ref<Label> InvLevelLabel;
    Ref<Label> RechargeNumLabel;
    Ref<Label> InvAddPowerLabel;
    Ref<MinePanel> rulesPanel;

    // OnMyCardBtnClick fills the card's widgets below right after it opens this panel.
    Ref<MinePanel> cardPanel;
    Ref<JQMySpreadCardHelper> cardHelper;
    Ref<Sprite> MinIcon;
    Ref<Label> MyInviteCardLabel;
    Ref<Label> MyCardPathLabel;

    void OnInviteRuleBtnClick() { rulesPanel->Open(); }
    void OnMyCardBtnClick();
    void GoSpreadBtnClick();
    void OnP1ReturnBtnClick() { rulesPanel->Close(); }
    void OnP2ReturnBtnClick() { cardPanel->Close(); }
    void OnCopyStrBtnClick();

    Task OnAddToStack() override;

private:
    // Can run repeatedly; it only reads the manager's current values.
    void ShowFigures();
};

}  // namespace game
