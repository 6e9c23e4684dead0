/*
 * Refines a piece step by step or, with the VIP privilege, up to the next level in one go. Changes
 * of the bound progress and level choose `row`, the table entry that supplies the material and its
 * amount; while it is null, refining is off. A click leads to Refine, which splits the price into
 * stones and diamonds, and then to Send, directly or through a dialog. Both responses refresh the
 * page and report costs from RefineCostCache, which is why only one request may be pending at a
 * time.
 */
#include "features/equipment/refine/UIRefineController.h"

#include "content/texts/Localizer.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/text/Format.h"
#include "engine/scene/SetShown.h"
#include "features/common/GameItemUtil.h"
#include "features/common/items/UIGameItem.h"
#include "features/equipment/Blacksmith.h"
#include "features/equipment/EquipmentEffects.h"
#include "gamedata/Messages.h"
#include "gamedata/templates/economy/BalanceResourceUtil.h"
#include "gamedata/templates/economy/EconemyTemplateManager.h"
#include "playerdata/vip/VIPPrivilege.h"
#include "playerdata/vip/VIPTemplateManager.h"
#include "shell/events/CorvaneTelemetry.h"
#include "ui/common/messages/Notices.h"
#include "ui/common/util/OpenGuarded.h"
#include "ui/framework/screens/eResponseCodeUIExtensions.h"

#include <algorithm>
#include <cmath>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(UIRefineController, m_RefineCost, m_RefineFreeNumLabel, VipOpenLevelLabel, m_AutoRefineButton,
                 m_RefineButton, m_EquipFx, successEffect, m_RefineSucessSound, m_RefineFailureSound, RefineReq,
                 AutoRefineReq, RefineStone, AutoBuyMaterialSelectBox, IsAutoBuyMaterial, SetFreeRefine, OnRefineClick,
                 OnAutoRefineClick, OnAutoBuyMaterialClick)

namespace {

constexpr int64_t kDiamondsPerStone = 10;
constexpr int32_t kAskAutoRefineWithDiamonds = 902174;
constexpr int32_t kAskAutoRefine = 902175;
constexpr int32_t kRefined = 901077;
constexpr int32_t kNotRefined = 901076;

// Positions in the list of data paths, so the template must name its paths in this order.
enum BoundPath : size_t { Progress, FullProgress, RefineLevel };

void ShowParent(const Label& label, bool isShown) {
    label.GetSceneObject().GetParent()->SetActive(isShown);
}

}  // namespace

void UIRefineController::OnStarted() {
    Super::OnStarted();
    RefineReq->onResponse.Add(this, &UIRefineController::OnRefineResponse);
    AutoRefineReq->onResponse.Add(this, &UIRefineController::OnAutoRefineResponse);
    AutoBuyMaterialSelectBox->SetActive(IsAutoBuyMaterial);
}

void UIRefineController::OnEnabled() {
    Super::OnEnabled();
    EquipmentEffects::MoveToUILayer(*m_EquipFx);
}

void UIRefineController::OnDisabled() {
    Blacksmith::Store("blacksmith.refining.target", nullptr);
    SetShown(m_EquipFx, false);
    EquipmentEffects::ClearDragCopies();
}

void UIRefineController::OnLookupUpdate(const std::string&, const Value&) {
    const bool isKnown =
        GetBoundData<Value>(Progress) && GetBoundData<Value>(FullProgress) && GetBoundData<Value>(RefineLevel);
    // Progress beyond its full value leaves `row` null without logging an error. Equal values
    // still count as valid.
    const bool hasSteps = isKnown && GetBoundData<int32_t>(FullProgress) >= GetBoundData<int32_t>(Progress);
    // UpdateUI and Refine rely on this being null whenever the data is incomplete, so it is
    // assigned on every update and not just on valid ones.
    row = hasSteps ? EconemyTemplateManager::Instance().GetRefineInfo(GetBoundData<int32_t>(RefineLevel)) : nullptr;
    if (hasSteps && !row) Debug::LogError("get refine info fail");
    UpdateUI();
}

void UIRefineController::UpdateUI() {
    const auto& vip = VIPTemplateManager::Instance();
    const bool isAutoOpen = vip.GetIsOpen(VIPPrivilegeKey::IsCanQuickRefining);
    ShowParent(*VipOpenLevelLabel, !isAutoOpen);
    VipOpenLevelLabel->SetText(
        Localizer::Format("ID_VIP_PRIVILEGE_OPEN_LEVEL", vip.GetOpenLevel(VIPPrivilegeKey::IsCanQuickRefining)));
    // The single step needs only a table entry, whereas the automatic one needs the privilege as
    // well.
    m_AutoRefineButton->SetClickable(row && isAutoOpen);
    m_RefineButton->SetClickable(row != nullptr);
    SetShown(RefineStone, row != nullptr);
    m_RefineCost->SetText(
        row ? Blacksmith::FormatOwned(GameItemUtil::GetInventoryItemNum(row->Material), row->MaterialNum) : "");
    if (row) RefineStone->SetItemData({UIGameItem::TYPE_GAMINVENTORY, row->Material, 1});
}

void UIRefineController::SetFreeRefine() {
    // With 3 free times and 1 used, the label ends in "2/3" and takes the place of the cost. Once
    // none is left, the cost returns.
    const int32_t total = VIPTemplateManager::Instance().GetTotalNum(VIPPrivilegeKey::FreeRefiningTimes);
    const int32_t left = total - VIPTemplateManager::GetUsedNum(VIPPrivilegeKey::FreeRefiningTimes);
    if (left < 0) Debug::Log("refine residueFreeNum < 0");
    ShowParent(*m_RefineFreeNumLabel, left > 0);
    ShowParent(*m_RefineCost, left <= 0);
    if (left > 0)
        m_RefineFreeNumLabel->SetText(Localizer::GetString("ID_RESIDUE_FREE_NUM") + Format("{0}/{1}", left, total));
}

void UIRefineController::OnAutoBuyMaterialClick() {
    IsAutoBuyMaterial = !IsAutoBuyMaterial;
    AutoBuyMaterialSelectBox->SetActive(IsAutoBuyMaterial);
}

int32_t UIRefineController::CalcAutoRefineCost() const {
    // Widened before subtracting, so that extreme values cannot overflow. `row` must not be null
    // here, which Refine ensures.
    const int64_t steps = int64_t(GetBoundData<int32_t>(FullProgress)) - GetBoundData<int32_t>(Progress);
    // Discount is the percentage still to pay. At progress 95 of 100, with one stone per step and
    // a Discount of 75, this is 0.75 * 5 = 3.75, which is rounded up to 4.
    const float stones = float(row->Discount) / 100 * float(steps * row->MaterialNum);
    // The limits keep the value within the range of int32_t, as converting a larger float would be
    // undefined. Progress beyond the full value costs 0.
    return int32_t(std::clamp(std::ceil(stones), 0.0f, 1e9f));
}

void UIRefineController::Refine(bool isAutoRefine) {
    if (!row) return;
    const int32_t have = GameItemUtil::GetInventoryItemNum(row->Material);
    const int32_t need = isAutoRefine ? CalcAutoRefineCost() : row->MaterialNum;
    const int32_t stones = std::min(have, need);
    // Needing 12 stones and having 5 gives 5 stones and 7 * 10 = 70 diamonds. The product is 64
    // bits wide because a need near the limit of 1e9 would overflow 32.
    const int64_t diamonds = (int64_t{need} - stones) * kDiamondsPerStone;
    if (diamonds > 0 && !IsAutoBuyMaterial)
        return Blacksmith::OfferStore(EconemyTemplateManager::GetItemName(row->Material));
    if (diamonds > BalanceResourceUtil::GetUserDiamond()) return Blacksmith::OfferDiamonds();
    // A single step is sent at once. Only the automatic one, which can use many stones, asks
    // first.
    if (!isAutoRefine) return Send(false, stones, int32_t(diamonds));

    // The keys are the numbers of the message's placeholders. The level shown is the one to be
    // reached, so a row of level 3 gives 4.
    const Table arguments{{"0", GetLookupData<std::string>("{blacksmith.refining.target}.name")},
                          {"1", row->Level + 1},
                          {"2", stones},
                          {"3", diamonds}};
    AskToConfirm(diamonds > 0 ? kAskAutoRefineWithDiamonds : kAskAutoRefine, arguments,
                 {this, [=, this] { Send(true, stones, int32_t(diamonds)); }});
}

void UIRefineController::Send(bool isAutoRefine, int32_t stones, int32_t diamonds) {
    // Checks both requests, since they share RefineCostCache and a second one would replace the
    // cost that the first response has yet to report.
    if (RefineReq->IsWaiting() || AutoRefineReq->IsWaiting()) return;
    UIServerRequest& request = isAutoRefine ? *AutoRefineReq : *RefineReq;
    RefineCostCache = diamonds;
    request.parameters.at(1).parameter = ToText(stones);
    request.parameters.at(2).parameter = ToText(diamonds);
    request.SendRequest();
}

void UIRefineController::OnRefineResponse(const Lumox::Response& response) {
    const bool isAccepted = eResponseCodeUIExtensions::CheckAndShowModal(response);
    // The session has ended.
    if (response.dropped || response.fatal) return;
    UpdateUI();
    // Once the bag's stones are used up, the next press costs diamonds.
    const bool lacksStones = row && GameItemUtil::GetInventoryItemNum(row->Material) < row->MaterialNum;
    if (isAccepted && IsAutoBuyMaterial && lacksStones) IgnoreSecondTap();
    if (isAccepted && RefineCostCache != 0) CorvaneTelemetry::PostBuy("Refine", 1, RefineCostCache);
    // The progress is reset to 0 when a level is completed.
    const bool isComplete = GetBoundData<Value>(Progress) && GetBoundData<int32_t>(Progress) == 0;
    // A rejected request and an accepted one that did not complete the level both go on to the
    // failure sound and message.
    if (isAccepted && isComplete) return ShowSuccess();
    EquipmentEffects::PostSound(m_RefineFailureSound);
    ShowMessage(kNotRefined);
}

void UIRefineController::OnAutoRefineResponse(const Lumox::Response& response) {
    // A rejection plays the sound but shows no kNotRefined message. An accepted response counts as
    // a success without a look at the progress, unlike in OnRefineResponse.
    if (!eResponseCodeUIExtensions::CheckAndShowModal(response))
        return EquipmentEffects::PostSound(m_RefineFailureSound);
    CorvaneTelemetry::PostBuy("AutoRefine", 1, RefineCostCache);
    UpdateUI();
    ShowSuccess();
}

void UIRefineController::ShowSuccess() {
    EquipmentEffects::PostSound(m_RefineSucessSound);
    EquipmentEffects::Restart(*m_EquipFx, successEffect.Get(), effectInstance);
    ShowMessage(kRefined);
}

}  // namespace game
