/*
 * Runs the market screen, which sells food and ore on one tab and buys them on the other. The
 * inputs hold the amounts; Refresh reads them together with fresh terms, and stores the deal that
 * the labels show. OnSureBtnClick checks and sends this stored deal through the open tab's
 * request, and OnTradeResponse handles the answers of both. Code that changes an input therefore
 * has to call Refresh before it relies on m_foodNum, m_oreNum or deal.
 */
#include "scenes/city/screens/MarketController.h"

#include "content/texts/Localizer.h"
#include "core/json/Dot.h"
#include "engine/base/Describe.h"
#include "engine/base/Ref.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/Numbers.h"
#include "engine/ui/controls/TextInput.h"
#include "engine/ui/widgets/TextWidget.h"
#include "gamedata/templates/constants/GameColorValue.h"
#include "gamedata/templates/economy/BalanceResourceUtil.h"
#include "playerdata/widgets/UIServerRequest.h"
#include "scenes/city/CityBuildingData.h"
#include "scenes/city/MarketDeal.h"
#include "service/Response.h"
#include "ui/common/messages/MessageTemplate.h"
#include "ui/framework/screens/eResponseCodeUIExtensions.h"

#include <algorithm>
#include <ranges>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(MarketController, m_input1, m_input2, m_taxLabel, m_getNumLabel, m_taxFreeLimitLabel, m_goldFontLabel,
                 m_level, m_resToGoldReq, m_goldToResReq, OnToGoldTabPress, OnToResTabPress, OnReduceBtnClick1,
                 OnAddBtnClick1, OnReduceBtnClick2, OnAddBtnClick2, OnFoodInputSubmit, OnOreInputSubmit, OnAmountTyped,
                 OnSureBtnClick)

/// Amounts are multiples of this many units of a rate.
constexpr int64_t m_multiple = 100;

// Empty, unreadable and negative input all count as 0, so callers needn't handle a sign.
static int32_t ReadAmount(const TextInput& input) {
    return std::max(ParseInt32(input.GetValue()).value_or(0), 0);
}

// Tells apart what ReadAmount merges into 0: an empty input is fine, but a negative or unreadable
// one is not. The fallback of -1 puts unreadable text among the negative numbers.
static bool HasInvalidAmount(const TextInput& input) {
    return !input.GetValue().empty() && ParseInt32(input.GetValue()).value_or(-1) < 0;
}

void MarketController::OnStarted() {
    Super::OnStarted();
    m_resToGoldReq->onResponse.Add(this, &MarketController::OnTradeResponse);
    m_goldToResReq->onResponse.Add(this, &MarketController::OnTradeResponse);
}

Task MarketController::OnAddToStack() {
    m_level->SetText(Localizer::Format("ID_CITY_MARKET_LEVEL", Dot::Integer("market.level", GetCityData(), 0)));
    OnToGoldTabPress();
    co_await Super::OnAddToStack();
}

Task MarketController::OnRemoveFromStack() {
    DestroySelf();
    // Nothing is awaited here; co_return is what makes this function a coroutine.
    co_return;
}

void MarketController::ShowTab(bool isSelling) {
    // Set first, because GetStep, GetLimit and Refresh depend on the tab. The inputs are emptied
    // below since the other tab's amounts follow different steps.
    m_isExchangeGold = isSelling;
    const std::string change = Localizer::GetString(isSelling ? "ID_CITY_GOLD_RISES" : "ID_CITY_GOLD_FALLS");
    m_goldFontLabel->SetText(
        GameColorValue::GetFormatColorStr(isSelling ? GameColorValue::Green_Str : GameColorValue::Red_Str, change));
    m_input1->SetValue("");
    m_input2->SetValue("");
    m_input1->SetDefaultText(Localizer::GetString(isSelling ? "ID_CITY_SELL_FOOD_NUM" : "ID_CITY_BUY_FOOD_NUM"));
    m_input2->SetDefaultText(Localizer::GetString(isSelling ? "ID_CITY_SELL_ORE_NUM" : "ID_CITY_BUY_ORE_NUM"));
    Refresh();
}

bool MarketController::IsFood(const TextInput& input) const {
    return &input == m_input1.Get();
}

// The result is at least 100, because rates are at least 1, so it can serve as a divisor. When
// buying, a multiple of the rate's right number makes the price come out even: at 2 to 3, the step
// is 300, which costs 300 * 2 / 3 = 200 gold before tax.
int64_t MarketController::GetStep(const TextInput& input) const {
    const ExchangeData& rates = terms.rates;
    if (m_isExchangeGold) return m_multiple * (IsFood(input) ? rates.foodToGold : rates.oreToGold).left;
    return m_multiple * (IsFood(input) ? rates.goldToFood : rates.goldToOre).right;
}

int64_t MarketController::GetLimit(const TextInput& input) const {
    if (m_isExchangeGold) return IsFood(input) ? BalanceResourceUtil::GetUserFood() : BalanceResourceUtil::GetUserOre();
    // The player's stock is no limit for buying: whoever has no food is the one who needs some.
    const int64_t step = GetStep(input);
    const auto isAffordable = [&](int64_t steps) {
        // Fits into int32_t, since the steps tried never exceed the typed amount.
        const auto amount = static_cast<int32_t>(steps * step);
        // The other input counts with its amount from the last Refresh, because both are paid from
        // the same gold.
        const int32_t food = IsFood(input) ? amount : m_foodNum;
        const int32_t ore = IsFood(input) ? m_oreNum : amount;
        return terms.ExchangeGold(false, food, ore).goldRealNum <= BalanceResourceUtil::GetUserGold();
    };
    // The price grows with the amount, so the affordable steps come first and a binary search
    // finds where they end. With 1000 typed and a step of 300, the candidates are 1 to 3; if 3 is
    // the first that is too dear, the limit is 600. If even 1 is too dear, it is 0.
    const auto steps = std::views::iota(int64_t(1), ReadAmount(input) / step + 1);
    return (*std::ranges::partition_point(steps, isAffordable) - 1) * step;
}

void MarketController::Step(TextInput& input, int direction) {
    const int64_t amount = ReadAmount(input) + direction * GetStep(input);
    // A result below 0 or beyond int32_t leaves the input as it is: 200 less a step of 300 stays
    // 200. The limit isn't applied here; FindObstacle catches an excess later.
    if (std::in_range<int32_t>(amount) && amount >= 0) input.SetValue(ToText(amount));
    Refresh();
}

void MarketController::Submit(TextInput& input) {
    const int64_t amount = std::min<int64_t>(ReadAmount(input), GetLimit(input));
    // Rounded down after the limit is applied, so the result stays within it. When selling with a
    // stock of 950 and a step of 200, a typed 1000 becomes 950 and then 800.
    input.SetValue(ToText(amount - amount % GetStep(input)));
    Refresh();
}

// Returns true if the input was changed. An empty one counts as 0 and stays empty.
bool MarketController::RoundToStep(TextInput& input) {
    const int64_t excess = ReadAmount(input) % GetStep(input);
    if (excess != 0) input.SetValue(ToText(ReadAmount(input) - excess));
    return excess != 0;
}

void MarketController::Refresh() {
    // The terms come first, since the deal is computed from them. Reading them each time picks up
    // a quota that a trade has used.
    terms = MarketTerms::Read();
    m_foodNum = ReadAmount(*m_input1);
    m_oreNum = ReadAmount(*m_input2);
    deal = terms.ExchangeGold(m_isExchangeGold, m_foodNum, m_oreNum);

    const int64_t quota = terms.GetShownQuota();
    const std::string left = GameColorValue::GetFormatColorStr(
        quota > 0 ? GameColorValue::Green_Str : GameColorValue::Red_Str, ToText(quota));
    m_taxFreeLimitLabel->SetText(Format("{0}/{1}", left, terms.tradeLimit));
    m_taxLabel->SetText(ToText(deal.taxRealPayNum));
    m_getNumLabel->SetText(ToText(deal.goldRealNum));
    const bool lacksGold = !m_isExchangeGold && BalanceResourceUtil::GetUserGold() < deal.goldRealNum;
    m_getNumLabel->SetColour(lacksGold ? GameColorValue::Red_Color : Colour::white);
}

static void ShowMarketMessage(const std::string& textId) {
    PresentMessage(eMessageUIType::MessageDialogue_3, Localizer::GetString(textId), {}, true);
}

std::string MarketController::FindObstacle() const {
    // Checked before the amounts, because Refresh has stored invalid input as 0, which would
    // otherwise be reported as missing.
    if (HasInvalidAmount(*m_input1) || HasInvalidAmount(*m_input2)) return "ID_INPUT_INVALID_NUMBER";
    if (m_foodNum == 0 && m_oreNum == 0) return "ID_CITY_PLEASE_INPUT_EXCHANGE_NUM";
    if (!m_isExchangeGold)
        return BalanceResourceUtil::GetUserGold() < deal.goldRealNum ? "ID_CITY_GOLD_NOT_ENOUGH" : "";
    if (BalanceResourceUtil::GetUserFood() < m_foodNum) return "ID_CITY_FOOD_NOT_ENOUGH";
    return BalanceResourceUtil::GetUserOre() < m_oreNum ? "ID_CITY_ORE_NOT_ENOUGH" : "";
}

void MarketController::OnSureBtnClick() {
    UIServerRequest& request = m_isExchangeGold ? *m_resToGoldReq : *m_goldToResReq;
    if (request.IsWaiting()) return;
    const std::string obstacle = FindObstacle();
    if (!obstacle.empty()) return ShowMarketMessage(obstacle);
    // Both calls are made before the results are combined; inside the condition, || would skip the
    // second input once the first was rounded.
    const bool isFoodRounded = RoundToStep(*m_input1);
    const bool isOreRounded = RoundToStep(*m_input2);
    // The player agrees to the deal that is shown: a changed one needs another press.
    if (isFoodRounded || isOreRounded) return Refresh();
    request.SendWith({m_foodNum, m_oreNum, deal.goldNum, deal.goldRealNum, deal.taxNum});
}

void MarketController::OnTradeResponse(Lumox::Response& result) {
    if (!eResponseCodeUIExtensions::CheckAndShowModal(result)) return;
    ShowMarketMessage(m_isExchangeGold ? "ID_CITY_SOLD" : "ID_CITY_BOUGHT");
    // The inputs keep their amounts, so the deal is worked out again for the quota and stocks left
    // after the trade.
    Refresh();
}

}  // namespace game
