/*
 * Sells one of two grow plans and then lists the rebates of the purchased one. The purchased
 * plan's id in the player data decides which half of the page ShowUI displays. A purchase goes
 * from the selection through a confirmation and a diamond check to the server request; its reply
 * stores the id and shows the page again. A claim starts in a row, leaves through the hooks, and
 * is recorded in the player data when it succeeds. Both raise the event that updates the red
 * point.
 */
#include "features/activities/limited/GrowPlanController.h"

#include "content/texts/Formats.h"
#include "content/texts/Localizer.h"
#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/Numbers.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/placement/Grid.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/Sprite.h"
#include "features/activities/ActivityEvents.h"
#include "features/activities/ActivityRules.h"
#include "gamedata/PlayerData.h"
#include "gamedata/ShowItemData.h"
#include "gamedata/templates/economy/BalanceResourceUtil.h"
#include "gamedata/templates/progress/EventTemplateManager.h"
#include "playerdata/tree/DataLookupsCache.h"
#include "playerdata/widgets/UIServerRequest.h"
#include "shell/util/values/Awards.h"
#include "ui/common/messages/Notices.h"
#include "ui/common/messages/OfferTopUp.h"
#include "ui/common/util/Copies.h"
#include "ui/framework/menus/GlobalMenuManager.h"
#include "ui/framework/screens/eResponseCodeUIExtensions.h"

#include <algorithm>
#include <string>
#include <string_view>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(GrowPlanAwardItem, TitleLabel, Icon, CountLabel, ReceiveBtn, BtnLabel, OnReceiveBtnClick)
DESCRIBE_MEMBERS(InvestmentItem, CostLabel, GetLabel, SelecetFrame)
DESCRIBE_MEMBERS(GrowPlanController, ActivityLeftId, ActivityRightId, InvestRoot, InvestedRoot, AwardObject, AwardsGrid,
                 AwardsScrollView, InvestServerReq, InvestmentItemDatas, OnInvestItemSelect, OnInvestBtnClick,
                 OnGoChargeBtnClick)

namespace {

using PageState = OnActivityPageEvent::eActivityPageState;

constexpr char kPlanPath[] = "user_prize_data.daily_login.grow_plan_id";

// Used for reading and for writing, so that a claim recorded by a row is the one IsReceived looks
// up. Stage 12 gives user_prize_data.grow_plan_reward.12.
std::string GetReceivedPath(int32_t stageId) {
    return Format("user_prize_data.grow_plan_reward.{0}", stageId);
}

bool IsReceived(int32_t stageId) {
    return Dot::Bool(GetReceivedPath(stageId), GetPlayerData(), false);
}

auto GetBoughtStages() {
    return EventTemplateManager::Instance().GetTimeLimitActivityStages(GrowPlanController::InvestedActivityId());
}

// A missing value is logged and shown as 0, so an offer without configuration appears with a cost
// of 0.
int32_t ReadPlanValue(int32_t planId, std::string_view member) {
    const Value& value = Dot::Find(Format("grow_plan.configs.items.{0}.{1}", planId, member), GetPlayerData());
    if (!value) Debug::LogError("search grow_plan.configs.items.{{0}}.{0} fail id={1}", member, planId);
    return Dot::Integer("", value, 0);
}

void ShowOffer(InvestmentItem& offer, int32_t planId) {
    offer.ActivityId = planId;
    offer.Cost = ReadPlanValue(planId, "cost");
    offer.CostLabel->SetText(offer.Cost);
    offer.GetLabel->SetText(ReadPlanValue(planId, "get"));
}

}  // namespace

// The object is created at the first call, so the hooks can be set before any page exists.
GrowPlanHooks& GetGrowPlanHooks() {
    static Global<GrowPlanHooks> hooks;
    return *hooks;
}

void GrowPlanAwardItem::SetUI(int32_t id, int32_t level, int32_t diamond, eReceiveState state) {
    Id = id;
    Diamond = diamond;
    TitleLabel->SetText(Localizer::AddTail(ToText(level), "ID_LEVEL_GROW_REBATE"));
    Icon->SetSpriteName(BalanceResourceUtil::GetResIcon(BalanceResourceUtil::HcName));
    CountLabel->SetText(diamond);
    ShowState(state);
}

void GrowPlanAwardItem::ShowState(eReceiveState state) {
    ActivityRules::SetReceiveBtnState(*ReceiveBtn, *BtnLabel, state);
}

void GrowPlanAwardItem::OnReceiveBtnClick() {
    // The row shows the rebate as claimed before the server has answered; a refused claim puts the
    // button back to claimable.
    ShowState(eReceiveState::have);
    // The rebate must be recorded even if the player has closed the screen before the reply.
    const auto onReply = [row = Ref(this), id = Id, diamonds = Diamond](bool isReceived) {
        if (!isReceived) {
            if (row) row->ShowState(eReceiveState::can);
            return;
        }
        // Works only with the captured id and amount, because the row may be gone by now. The data
        // is written before the event, so that whoever recalculates the red point finds this stage
        // claimed.
        DataLookupsCache::Instance().CacheData(GetReceivedPath(id), true);
        GameUtils::ShowAwardMsg(ShowItemData{"res", "hc", double(diamonds)});
        OnActivityPageEvent::Raise(PageState::UpdateGlowPlanRedPoint);
    };
    GetGrowPlanHooks().claimRebate(Id, onReply);
}

int32_t GrowPlanController::InvestedActivityId() {
    return Dot::Integer(kPlanPath, GetPlayerData(), 0);
}

// Reaching the exact level is enough: with need_level 20, a player at level 20 gets "can", or
// "have" after the claim. Below the level the result is "cannot" even if the data says the stage
// was claimed; that contradiction is only logged.
eReceiveState GrowPlanController::GetReceiveState(int32_t id, int32_t need_level) {
    if (BalanceResourceUtil::GetUserLevel() >= need_level)
        return IsReceived(id) ? eReceiveState::have : eReceiveState::can;
    if (IsReceived(id)) Debug::LogError("grow plan reward cannot receive,but have received");
    return eReceiveState::cannot;
}

bool GrowPlanController::GetRedpointEnabled() {
    const auto isClaimable = [](const auto& stage) {
        return GetReceiveState(stage->id, stage->stage) == eReceiveState::can;
    };
    // The stages are looked up only after a purchase, since without one there is no plan id to
    // look them up by.
    return !Invested() || std::ranges::any_of(GetBoughtStages(), isClaimable);
}

bool GrowPlanController::GetReceived(size_t num) {
    if (!Invested()) return false;
    const auto stages = GetBoughtStages();
    // The size is compared first because begin() + num must not pass the end: with 5 stages and
    // num 6 the result is false and no stage is read.
    return num <= stages.size() &&
           std::all_of(stages.begin(), stages.begin() + num, [](const auto& stage) { return IsReceived(stage->id); });
}

void GrowPlanController::ShowUI() {
    constexpr size_t kRowsInView = 6;
    InvestRoot->SetActive(!Invested());
    InvestedRoot->SetActive(Invested());
    if (Invested()) {
        CreateAwards();
        AwardsScrollView->ResetPosition();
        // Once the first six rebates are claimed, the list opens at its end, where the remaining
        // ones are.
        if (GetReceived(kRowsInView)) AwardsScrollView->SetDragAmount(1, 1);
        return;
    }
    ShowOffer(InvestmentItemDatas.at(0), ActivityLeftId);
    ShowOffer(InvestmentItemDatas.at(1), ActivityRightId);
    OnInvestItemSelect(0);
}

// Adds rows without removing earlier ones, so a second call on the same page would list each stage
// twice.
void GrowPlanController::CreateAwards() {
    int index = 0;
    for (const auto& stage : GetBoughtStages()) {
        // Only the first reward of a stage is shown as its rebate; a stage without rewards shows
        // 0.
        const int32_t rebate = stage->reward_items.empty() ? 0 : stage->reward_items[0].quantity;
        SceneObject& row = AddCopy(*AwardObject, AwardsGrid->GetSceneObject(), ToText(index++));
        row.Get<GrowPlanAwardItem>()->SetUI(stage->id, stage->stage, rebate, GetReceiveState(stage->id, stage->stage));
    }
    AwardsGrid->Reposition();
}

void GrowPlanController::OnInvestItemSelect(int index) {
    SelectIndex = index;
    for (size_t i = 0; i < InvestmentItemDatas.size(); ++i)
        InvestmentItemDatas[i].SelecetFrame->SetActive(i == SelectIndex);
}

void GrowPlanController::OnInvestBtnClick() {
    constexpr int32_t kConfirmPurchase = 902169;
    AskToConfirm(kConfirmPurchase, {{"0", InvestmentItemDatas.at(SelectIndex).Cost}},
                 {this, &GrowPlanController::Invest});
}

void GrowPlanController::Invest() {
    const InvestmentItem& plan = InvestmentItemDatas.at(SelectIndex);
    // A balance equal to the cost is enough. The check comes after the confirmation, so it uses
    // the balance at that moment.
    if (BalanceResourceUtil::GetUserDiamond() < plan.Cost) return OfferTopUp();
    InvestServerReq->onResponse = {this, &GrowPlanController::OnInvestResponse};
    // Remembered separately from SelectIndex, which can change while the request is under way; the
    // reply must record the plan that was sent.
    sentPlanId = plan.ActivityId;
    InvestServerReq->SendWith({sentPlanId});
}

void GrowPlanController::OnInvestResponse(Lumox::Response& response) {
    if (!eResponseCodeUIExtensions::CheckAndShowModal(response)) return;
    // Must come before ShowUI, which reads this path to choose between the offers and the rebates.
    DataLookupsCache::Instance().CacheData(kPlanPath, sentPlanId);
    ShowUI();
    OnActivityPageEvent::Raise(PageState::UpdateGlowPlanRedPoint);
}

void GrowPlanController::OnGoChargeBtnClick() {
    GlobalMenuManager::Instance()->Open("ChargeView");
}

}  // namespace game
