/*
 * Ties a screen to its history list: the controller passes the orders to dynamicScroll, whose
 * cells are JQExchangeItem and take one order each through Fill. A row remembers just the order's
 * id, which its button and its event handler need later. The public Ref members and the click
 * handlers are also named in DESCRIBE_MEMBERS in the source file, so a renamed member has to be
 * changed there, too.
 */
#pragma once

#include "engine/frame/Task.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/TextInput.h"
#include "engine/ui/widgets/Label.h"
#include "mining/account/TradePassword.h"
#include "mining/exchange/JQExchangeManager.h"
#include "mining/screens/MineScreen.h"
#include "ui/framework/lists/DynamicGridScroll.h"

#include <string>

namespace game {

/// An export in the list of past exports.
class JQExchangeItem : public DynamicCellController<JQExchangeData> {
    DESCRIBE(JQExchangeItem, DynamicCellController<JQExchangeData>)
public:
    Ref<Label> TimeLabel;
    Ref<Label> CountLabel;
    Ref<Label> AddressLabel;
    Ref<Label> StateLabel;
    Ref<Label> CommentLabel;
    /// Always hidden, since the operator doesn't offer cancellations at present.
    Ref<SceneObject> RejectBtn;

    void Fill(const JQExchangeData& order) override;
    void Clean() override {}
    void OnRejectBtnClick() { TradePassword::AskToCancelExport(orderId); }

    void OnEnabled() override;
    void OnDisabled() override;

private:
    void ShowState(const std::string& state, const std::string& comment = "");
    void OnCancelled(const CancelExchangeEven& event);

    std::string orderId;
};

class ExchangeItemDynamicScroll : public DynamicGridScroll<JQExchangeItem> {
    DESCRIBE(ExchangeItemDynamicScroll, DynamicGridScroll<JQExchangeItem>)
};

/// Exports coins to the player's bank card ("JQExchangeUI").
class JQExchangeViewController : public MineScreen {
    DESCRIBE(JQExchangeViewController, MineScreen)
public:
    Ref<Label> ApplyCountLabel;
    Ref<Label> RuleLabel;
    Ref<TextInput> NumInput;
    Ref<Button> SendBtn;
    Ref<MinePanel> RecordView;
    Ref<ExchangeItemDynamicScroll> dynamicScroll;

    Ref<SceneObject> BindingBtn;
    /// Shows the bank, the holder and the number of the card.
    Ref<SceneObject> GoAccount;
    // Gets the bank's name in spite of its own name; the wallet address goes to CardStr.
    Ref<Label> AddressStr;
    Ref<Label> AccountStr;
    Ref<Label> CardStr;

    void OnapplyBtnClick();
    void OnapplyRecordBtnClick();
    void OnapplyRecordClose() { RecordView->Close(); }
    void OnBindWalletAddressBtnClick();
    void OnWalletAddressClick();

    Task OnAddToStack() override;
    void OnFocus() override;

private:
    // Sends no request and only shows stored values, so it can run before the count arrives and
    // again on each focus.
    void SetViewState();
};

}  // namespace game
