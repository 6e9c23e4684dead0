/*
 * Shows one pool's prices and free draws and starts draws from it. Init merges a table into the
 * pool, then fills the widgets and works out whether a single draw is free. Draw relies on that
 * stored result to decide whether funds are checked, so RefreshFree has to run again when the free
 * draws change. DoLottery then passes the pool and the number of draws to the result screen, which
 * may already be open around this panel.
 */
#include "features/lottery/screens/UILotteryLogic.h"

#include "content/texts/Localizer.h"
#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "core/runtime/Time.h"
#include "engine/base/Describe.h"
#include "engine/base/text/Format.h"
#include "features/common/Funds.h"
#include "features/lottery/LotteryPools.h"
#include "features/lottery/screens/UILotteryResultController.h"
#include "features/tooltips/UITooltipManager.h"
#include "playerdata/tree/DataLookupsCache.h"
#include "playerdata/widgets/WidgetHooks.h"
#include "shell/events/CorvaneTelemetry.h"
#include "ui/common/util/OpenGuarded.h"
#include "ui/framework/menus/GlobalMenuManager.h"
#include "ui/framework/stack/InputBlockerManager.h"

#include <algorithm>
#include <string>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(UILotteryLogic, oneBlock, tenBlock, oneCostLabel, tenCostLabel, costIcons, freeTipLabel, countdown,
                 redPoint, titleLabel, descLabel, oneDescLabel, icon, background, preview, RefreshFree, OnOneClick,
                 OnTenClick, OnPreviewButtonClick)

static std::string DescribeNextPartner() {
    constexpr int32_t kDrawsPerPartner = 10;
    int32_t total = 0;
    if (!DataLookupsCache::Instance().SearchDataByID("lottery.hc.total_times", total))
        Debug::LogError("search lottery.hc.total_times fail");
    // After 23 draws, 23 % 10 is 3 and the text says 7. After 20 it says 10, so the number never
    // reaches 0. A total of 0 also gives 10.
    const std::string draws = ToText(kDrawsPerPartner - total % kDrawsPerPartner) + Localizer::GetString("ID_NUM_LATE");
    return Format("[F9F400]{0}[-]", draws) + Localizer::GetString("ID_LOTTERY_DESC_TEN_HC");
}

void UILotteryLogic::Init(const Table& data) {
    // Each field is its own default, so a key that the table lacks keeps the value from the
    // previous Init.
    pool.type = Dot::String("type", data, pool.type);
    pool.lottery_num = Dot::Enum("lottery_num", data, pool.lottery_num);
    pool.one_cost = Dot::Integer("one_cost", data, pool.one_cost);
    pool.ten_cost = Dot::Integer("ten_cost", data, pool.ten_cost);
    pool.free_times = Dot::Integer("free_times", data, pool.free_times);
    pool.is_gold = Dot::Bool("is_gold", data, pool.is_gold);
    ShowPool();
    RefreshFree();
}

void UILotteryLogic::ShowPool() {
    // Each block is hidden only by the opposite value, so a pool that is neither One nor Ten shows
    // both.
    oneBlock->SetActive(pool.lottery_num != eLotteryNum::Ten);
    tenBlock->SetActive(pool.lottery_num != eLotteryNum::One);
    for (const auto& costIcon : costIcons) costIcon->SetSpriteName(pool.is_gold ? "Ty_Icon_Gold" : "Ty_Icon_Diamonds");
    if (titleLabel) titleLabel->SetText(LotteryPools::GetLotteryTitle(pool.type));
    if (descLabel)
        descLabel->SetText(Localizer::GetString(pool.is_gold ? "ID_LOTTERY_DESC_GOLD" : "ID_LOTTERY_DESC_HC"));
    if (oneDescLabel) oneDescLabel->SetText(pool.is_gold ? "" : DescribeNextPartner());
    if (icon) icon->SetSpriteName(LotteryPools::GetLotteryIcon(pool.type));
    if (background) background->SetColour(LotteryPools::GetProfessionColor(pool.type));
    if (preview) preview->SetActive(!pool.is_gold && pool.type != "hc");
}

void UILotteryLogic::RefreshFree() {
    const int64_t freeLeft = int64_t(pool.free_times) - LotteryPools::GetUsedFreeDraws(pool.type);
    const int64_t nextFree = LotteryPools::GetNextFreeTime(pool.type);
    // The number of free draws is only limited for gold pools.
    const bool isUsedUp = pool.is_gold && freeLeft <= 0;
    // A pool without free draws left isn't waiting, even if its next free time is still to come,
    // so no countdown runs towards a draw that isn't free. A gold pool with 5 free draws and 5
    // used is used up. With 3 used, it waits until nextFree and is then free.
    const bool isWaiting = !isUsedUp && Time::Now() < nextFree;
    m_IsFree = !isUsedUp && !isWaiting;

    redPoint->SetActive(m_IsFree);
    countdown->GetSceneObject().SetActive(isWaiting);
    if (isWaiting) countdown->SetEndTime(nextFree);
    freeTipLabel->GetSceneObject().SetActive(pool.is_gold && !isWaiting);
    // More used draws than free_times would make the number negative, so it stops at 0: 6 used of
    // 5 shows 0/5.
    freeTipLabel->SetText(Format("{0}{1}/{2}", Localizer::GetString("ID_FREE_TODAY_TIMES"),
                                 std::max<int64_t>(freeLeft, 0), pool.free_times));

    Funds::ShowPrice(*oneCostLabel, GetCurrency(), m_IsFree ? 0 : pool.one_cost);
    // Has to follow ShowPrice, which fills the same label with a price of 0.
    if (m_IsFree) oneCostLabel->SetText(Localizer::GetString("ID_FREE"));
    Funds::ShowPrice(*tenCostLabel, GetCurrency(), pool.ten_cost);
}

void UILotteryLogic::Draw(int32_t count) {
    auto& input = InputBlockerManager::Instance();
    if (input.isBlocking()) return;
    // Ignores further taps for 0.2 seconds. As this comes before the funds check, it also holds
    // after a draw that the player can't pay for.
    input.Block(InputBlockReason::CONVERT_FLY_ANIM, 0.2f);

    // Only a single draw can be free. Ten draws cost ten_cost even while m_IsFree is set.
    const bool isPaid = count != 1 || !m_IsFree;
    const int32_t price = count == 1 ? pool.one_cost : pool.ten_cost;
    if (isPaid && !Funds::Check(GetCurrency(), price)) return;
    DoLottery(count);
    // Posted without waiting for the draw's result. Free draws and gold pools are left out.
    if (isPaid && !pool.is_gold) CorvaneTelemetry::PostBuy(count == 1 ? "Lottery" : "MultiLottery", 1, price);
}

void UILotteryLogic::DoLottery(int32_t count) {
    Table parameters = pool.ToTable();
    parameters.Set("lottery_time", count);
    // Inside the result screen the draw is repeated in place, instead of opening that screen a
    // second time.
    auto* result = GetSceneObject().GetInParents<UILotteryResultController>();
    if (result) result->DrawAgain(parameters);
    else GlobalMenuManager::Instance()->Open("UILotteryResult", parameters);
}

void UILotteryLogic::OnPreviewButtonClick() {
    IgnoreSecondTap();
    UITooltipManager::Instance()->DisplayResSrcTooltip(pool.type, "LotteryPreview", "default", preview->GetPosition(),
                                                       ePressTipAnchorType::LeftDown);
}

}  // namespace game
