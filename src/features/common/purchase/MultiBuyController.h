#pragma once

#include "playerdata/widgets/UIServerRequest.h"
#include "ui/framework/stack/UIController.h"

namespace engine {
class Label;
}

namespace game {

/// Adds up several purchases of gold and makes them with one request.
class UIGoldMultiBuyLogic : public Component {
    DESCRIBE(UIGoldMultiBuyLogic, Component)
public:
    Ref<Label> m_BlueNumLabel;
    Ref<Label> m_GoldNumLabel;
    Ref<Label> m_TimesLabel;
    /// Its object has the request, whose first parameter takes the number of purchases.
    Ref<Button> MultiBuyBtn;

    /// From the day's purchase number startindex on.
    void InitData(int32_t startindex, int32_t usetimes);
    void SetResidueBuyNum(int32_t continuousNum);
    void OnMultiClick();
    void OnMultiResponse(const QZ::Lumox::Response& response);

    void OnCreated() override;

private:
    UIServerRequest& GetRequest() const;

    int32_t m_wouldusetimes = 0;
    int64_t m_BlueCost = 0;
    /// The cost of the batch that was sent.
    int64_t blueCostCache = 0;
};

/// The view "GoldMultiBuy". Its parameter is a table of "usedTimes", the first purchase's number, and "listTimes".
class MultiBuyController : public UIController {
    DESCRIBE(MultiBuyController, UIController)
public:
    Ref<UIGoldMultiBuyLogic> m_UIGoldMultiBuyLoigc;

    bool ShowUIBlocker() const override { return true; }
    void SetMenuData(const Value& param) override;
    Task OnRemoveFromStack() override;
};

}  // namespace game
