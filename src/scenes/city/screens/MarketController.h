#pragma once

#include "core/Names.h"
#include "engine/base/Ref.h"
#include "scenes/city/MarketDeal.h"
#include "service/Response.h"
#include "ui/framework/stack/UIController.h"

#include <string>

namespace engine {
class TextInput;
class TextWidget;
}  // namespace engine

namespace game {

class UIServerRequest;

/// Sells food and ore for gold, and buys them: the view "MarketView".
class MarketController : public UIController {
    DESCRIBE(MarketController, UIController)
public:
    /// Food and ore.
    Ref<TextInput> m_input1, m_input2;
    Ref<TextWidget> m_taxLabel;
    Ref<TextWidget> m_getNumLabel;
    Ref<TextWidget> m_taxFreeLimitLabel;
    /// A label that says whether the player gets or pays the gold.
    Ref<TextWidget> m_goldFontLabel;
    Ref<TextWidget> m_level;
    Ref<UIServerRequest> m_resToGoldReq;
    Ref<UIServerRequest> m_goldToResReq;

    void OnToGoldTabPress() { ShowTab(true); }
    void OnToResTabPress() { ShowTab(false); }
    void OnReduceBtnClick1() { Step(*m_input1, -1); }
    void OnAddBtnClick1() { Step(*m_input1, 1); }
    void OnReduceBtnClick2() { Step(*m_input2, -1); }
    void OnAddBtnClick2() { Step(*m_input2, 1); }
    void OnFoodInputSubmit() { Submit(*m_input1); }
    void OnOreInputSubmit() { Submit(*m_input2); }
    /// Updates the preview of the deal while the player types.
    void OnAmountTyped() { Refresh(); }
    void OnSureBtnClick();

    bool IsFullscreen() const override { return true; }
    Task OnAddToStack() override;
    Task OnRemoveFromStack() override;
    void OnStarted() override;

private:
    void ShowTab(bool isSelling);
    bool IsFood(const TextInput& input) const;
    int64_t GetStep(const TextInput& input) const;
    /// The largest amount that the player can sell, or can afford.
    int64_t GetLimit(const TextInput& input) const;
    void Step(TextInput& input, int direction);
    /// Cuts a typed amount to what the player can trade.
    void Submit(TextInput& input);
    /// Rounds a typed amount down to what the market trades; true if that changes it.
    bool RoundToStep(TextInput& input);
    void Refresh();
    /// The id of the text that says what is missing; empty if nothing is.
    std::string FindObstacle() const;
    void OnTradeResponse(QZ::Lumox::Response& result);

    MarketTerms terms;
    MarketDeal deal;
    int32_t m_foodNum = 0;
    int32_t m_oreNum = 0;
    /// True on the tab for selling.
    bool m_isExchangeGold = true;
};

}  // namespace game
