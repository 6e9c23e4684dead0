#pragma once

#include "playerdata/widgets/UIServerRequest.h"
#include "ui/framework/stack/UIController.h"

namespace game {

class GoldBuyResult;
class UIGoldBuyLogic;
class UIVigorBuyLogic;

/// Base of the screens that sell gold and vigor: they fetch the day's counts when they get the focus.
class PurchaseScreen : public UIController {
    DESCRIBE(PurchaseScreen, UIController)
public:
    Ref<UIServerRequest> m_GetDataRequest;
    bool m_NeedRefresh = false;
    /// The least number of seconds between two fetches.
    int32_t m_GetDataDeltaTime = 2;

    /// Fetches if that is due, and else shows what is known.
    virtual void UpdateData() = 0;
    virtual void UpdateUI() = 0;
    void RequestData() { m_GetDataRequest->SendWith({}); }
    void OnRequestData(const QZ::Lumox::Response& response);

    bool ShowUIBlocker() const override { return true; }
    void OnFocus() override;
    Task OnRemoveFromStack() override;
    void OnCreated() override;

protected:
    /// The server time of the last fetch is 0 before the first.
    void FetchIfDue(int64_t& lastGetDataTime);
};

/// The view "GoldNormalBuy".
class GoldBuyUI : public PurchaseScreen {
    DESCRIBE(GoldBuyUI, PurchaseScreen)
public:
    Ref<UIGoldBuyLogic> m_UIGoldBuyLogic;
    Ref<GoldBuyResult> m_GoldBuyResult;

    /// Null while the screen doesn't exist.
    static GoldBuyUI* Instance();

    void UpdateData() override;
    void UpdateUI() override;
    Task OnRemoveFromStack() override;
    void OnCreated() override;
};

/// The view "VigorBuy".
class PhysicalBuyUI : public PurchaseScreen {
    DESCRIBE(PhysicalBuyUI, PurchaseScreen)
public:
    Ref<UIVigorBuyLogic> m_UIVigorBuyLogic;

    void UpdateData() override;
    void UpdateUI() override;
};

}  // namespace game
