#pragma once

#include "playerdata/widgets/UIServerRequest.h"
#include "ui/framework/stack/UIController.h"

namespace game {

class GoldBuyResult;
class UIGoldBuyLogic;
class UIVigorBuyLogic;

/// Base of the screens that sell gold and vigor. When they get the focus, they fetch the number of today's purchases.
class PurchaseScreen : public UIController {
    DESCRIBE(PurchaseScreen, UIController)
public:
    Ref<UIServerRequest> m_GetDataRequest;
    bool m_NeedRefresh = false;
    /// The minimum time between two fetches, in seconds.
    int32_t m_GetDataDeltaTime = 2;

    /// Fetches the data if necessary, otherwise just updates the screen.
    virtual void UpdateData() = 0;
    virtual void UpdateUI() = 0;
    void RequestData() { m_GetDataRequest->SendWith({}); }
    void OnRequestData(const QZ::Lumox::Response& response);

    bool ShowUIBlocker() const override { return true; }
    void OnFocus() override;
    Task OnRemoveFromStack() override;
    void OnCreated() override;

protected:
    /// The parameter is the server time of the last fetch; 0 if there was none.
    void FetchIfDue(int64_t& lastGetDataTime);
};

/// "GoldNormalBuy": sells gold.
class GoldBuyUI : public PurchaseScreen {
    DESCRIBE(GoldBuyUI, PurchaseScreen)
public:
    Ref<UIGoldBuyLogic> m_UIGoldBuyLogic;
    Ref<GoldBuyResult> m_GoldBuyResult;

    /// Null if the screen doesn't exist.
    static GoldBuyUI* Instance();

    void UpdateData() override;
    void UpdateUI() override;
    Task OnRemoveFromStack() override;
    void OnCreated() override;
};

/// "VigorBuy": sells vigor.
class PhysicalBuyUI : public PurchaseScreen {
    DESCRIBE(PhysicalBuyUI, PurchaseScreen)
public:
    Ref<UIVigorBuyLogic> m_UIVigorBuyLogic;

    void UpdateData() override;
    void UpdateUI() override;
};

}  // namespace game
