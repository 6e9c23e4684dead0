#pragma once

#include "playerdata/widgets/UIServerRequest.h"
#include "ui/framework/stack/UIController.h"

namespace engine {
class Label;
}

namespace game {

/// Calculates the total price of several purchases of gold, and makes them with one request.
class UIGoldMultiBuyLogic : public Component {
    DESCRIBE(UIGoldMultiBuyLogic, Component)
public:
    Ref<Label> m_BlueNumLabel;
    Ref<Label> m_GoldNumLabel;
    Ref<Label> m_TimesLabel;
    /// The UIServerRequest is on the same object. Its first parameter is the number of purchases.
    Ref<Button> MultiBuyBtn;

    /// The parameters are the number of the first purchase today, and the number of purchases.
    void InitData(int32_t startindex, int32_t usetimes);
    void SetResidueBuyNum(int32_t continuousNum);
    void OnMultiClick();
    void OnMultiResponse(const QZ::Lumox::Response& response);

    void OnCreated() override;

private:
    UIServerRequest& GetRequest() const;

    int32_t m_wouldusetimes = 0;
    int64_t m_BlueCost = 0;
    /// The price of the purchases in the last request.
    int64_t blueCostCache = 0;
};

/// "GoldMultiBuy": buys gold several times. The parameter is a table with "usedTimes", the number of the first
/// purchase, and "listTimes", the number of purchases.
class MultiBuyController : public UIController {
    DESCRIBE(MultiBuyController, UIController)
public:
    Ref<UIGoldMultiBuyLogic> m_UIGoldMultiBuyLoigc;

    bool ShowUIBlocker() const override { return true; }
    void SetMenuData(const Value& param) override;
    Task OnRemoveFromStack() override;
};

}  // namespace game
