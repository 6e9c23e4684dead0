/*
 * Checks, prices and sends a forge request, then shows the new attributes. A click works out which
 * stones the player has and what the missing ones cost in diamonds, and CheckAndSend then applies
 * the rules on refine level and locks, asking the player if need be. SendReq fills in the request,
 * and its response refreshes the stones and plays the effects. The target, the attributes and the
 * locks live in the data store, which the static checks read anew on every call. The classes at
 * the end reset the locks and offer a button that uses the same checks.
 */
#include "features/equipment/refine/UIForgeController.h"

#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/scene/SetShown.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/motion/Tween.h"
#include "features/common/GameItemUtil.h"
#include "features/common/items/UIGameItem.h"
#include "features/equipment/Blacksmith.h"
#include "features/equipment/EquipmentEffects.h"
#include "features/equipment/refine/RefinementViewHandlers.h"
#include "gamedata/Messages.h"
#include "gamedata/templates/economy/BalanceResourceUtil.h"
#include "gamedata/templates/economy/EconemyTemplateManager.h"
#include "gamedata/templates/heroes/FashionTemplates.h"
#include "shell/events/CorvaneTelemetry.h"
#include "ui/common/messages/MessageTemplateManager.h"
#include "ui/common/messages/Notices.h"
#include "ui/common/util/OpenGuarded.h"
#include "ui/framework/screens/eResponseCodeUIExtensions.h"

#include <algorithm>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(UIForgeController, m_SucessSound, m_ValuesObj, m_EquipFx, successEffect, ForgeStone, LockStone,
                 ForgeStoneCostLabel, LockStoneCostLabel, SelectBox, ForgeReq, IsSelectAutoBugMaterail, OnForgeClick,
                 OnAutoForgeBoxSelect)
DESCRIBE_MEMBERS(ForgeViewEquipController, LockDataID)
DESCRIBE_MEMBERS(ForgeViewForgeButtonHandler, CostNum)

namespace {

// Must be the path that ForgeViewEquipController::LockDataID names, or resetting the locks would
// not reach the checks here.
constexpr char kLockFlags[] = "blacksmith.forge.lockStats.all";
constexpr int32_t kLines = 4;
constexpr int32_t kForgeStonePrice = 10;
constexpr int32_t kLockStonePrice = 15;
constexpr int32_t kAllLocked = 901078;
constexpr int32_t kOrangeUnlocked = 901080;
constexpr int32_t kRefineFirst = 901081;

std::shared_ptr<const ForgeInfo> GetStones() {
    // Can be null, in which case UpdateMaterial hides the slots and OnForgeClick shows a message
    // instead of forging.
    return EconemyTemplateManager::Instance().GetForgeInfo(1);
}

bool HasOrange(const List& lines, size_t count) {
    for (size_t i = 0; i < count; ++i) {
        if (UIForgeController::GetIsOrangeAttr(lines, i)) return true;
    }
    return false;
}

}  // namespace

Ref<UIForgeController>& UIForgeController::instance() {
    static Global<Ref<UIForgeController>> page;
    return *page;
}

void UIForgeController::OnStarted() {
    // Lets UICostDataLookup find the page, so it has to cope with an empty reference until this
    // has run.
    instance() = this;
    ForgeReq->onResponse.Add(this, &UIForgeController::OnForgeResponse);
    SelectBox->SetActive(IsSelectAutoBugMaterail);
    UpdateMaterial();
}

void UIForgeController::OnEnabled() {
    EquipmentEffects::MoveToUILayer(*m_EquipFx);
}

void UIForgeController::OnDisabled() {
    SetShown(m_EquipFx, false);
    EquipmentEffects::ClearDragCopies();
    // Without a target, OnForgeClick stops at kNoPieceChosen until a piece is chosen again.
    Blacksmith::Store("blacksmith.forge.target", nullptr);
}

List UIForgeController::GetAttrList() {
    return DataLookup::GetLookupData<List>("{blacksmith.forge.target}.forge.currentStats");
}

bool UIForgeController::GetIsOrangeAttr(const List& list, size_t index) {
    // Colours from 5 up are orange. A line without a colour counts as 1 and so is not.
    return Dot::Integer("color", list[index], 1) > 4;
}

bool UIForgeController::IsHaveOrange() {
    const List lines = GetAttrList();
    return HasOrange(lines, lines.Size());
}

bool UIForgeController::GetIsHaveOrangeAttr() {
    return HasOrange(GetAttrList(), kLines);
}

bool UIForgeController::GetIsLockLock(size_t index) {
    return Dot::Bool("", DataLookup::GetLookupData<List>(kLockFlags)[index], false);
}

bool UIForgeController::GetIsLockAllOrangeAttr() {
    // Without lock flags, CheckAndSend sends without asking.
    if (!DataLookup::GetLookupData<Value>(kLockFlags)) return true;
    const List lines = GetAttrList();
    for (size_t i = 0; i < kLines; ++i) {
        // One unlocked orange line is enough to require a confirmation. A piece without orange
        // lines gets through to true.
        if (GetIsOrangeAttr(lines, i) && !GetIsLockLock(i)) return false;
    }
    return true;
}

int32_t UIForgeController::GetLockNum() {
    // Counts the stored indexes and not the flags, so the list must be stored again after a lock
    // changes, before this is called.
    return int32_t(DataLookup::GetLookupData<List>("blacksmith.forge.lockStats.lockedIndexes").Size());
}

bool UIForgeController::GetIsRefineLevelMeet() {
    const Value piece =
        DataLookup::GetLookupData<Value>(DataLookup::GetLookupData<std::string>(Blacksmith::kSelectedPiece));
    const auto* entries = Dot::Find("refine.currentLevel", piece).As<List>();
    const int32_t level = entries ? Dot::Integer("value", (*entries)[4], 0) : 0;
    if (level < 1) Debug::LogError("The selected piece has no refine level");
    // A piece without a list of levels passes. Otherwise the value of the fifth entry decides: 1
    // fails and 2 passes.
    return !entries || level > 1;
}

void UIForgeController::CheckAndSend(const Delegate<void()>& send) {
    // The first rule that fails shows its message and ends the check, so the player is asked to
    // confirm only when forging is otherwise possible.
    if (!GetIsRefineLevelMeet()) return ShowMessage(kRefineFirst);
    if (GetLockNum() == kLines) return ShowMessage(kAllLocked);
    if (GetIsLockAllOrangeAttr()) send();
    else AskToConfirm(kOrangeUnlocked, {}, send);
}

void UIForgeController::UpdateMaterial() {
    const auto stones = GetStones();
    for (const auto& slot : {ForgeStone, LockStone}) SetShown(slot, stones != nullptr);
    if (!stones) return;
    ForgeStone->SetItemData({UIGameItem::TYPE_GAMINVENTORY, ToText(stones->Material), 1});
    LockStone->SetItemData({UIGameItem::TYPE_GAMINVENTORY, ToText(stones->ProtectMaterial), 1});
    ForgeStoneCostLabel->SetText(Blacksmith::FormatOwned(GameItemUtil::GetInventoryItemNum(stones->Material), 1));
    // One lock stone is needed per locked line, so this label changes with the locks, whereas
    // forging itself takes a single forge stone.
    LockStoneCostLabel->SetText(
        Blacksmith::FormatOwned(GameItemUtil::GetInventoryItemNum(stones->ProtectMaterial), GetLockNum()));
}

void UIForgeController::OnAutoForgeBoxSelect() {
    IsSelectAutoBugMaterail = !IsSelectAutoBugMaterail;
    SelectBox->SetActive(IsSelectAutoBugMaterail);
}

void UIForgeController::OnForgeClick() {
    const auto stones = GetStones();
    if (!stones) return ShowMessage(MessageTemplateManager::NoOpenTipsId);
    if (!DataLookup::GetLookupData<Value>("blacksmith.forge.target")) return ShowMessage(Blacksmith::kNoPieceChosen);

    const int32_t locks = GetLockNum();
    const int32_t forgeStones = std::min(GameItemUtil::GetInventoryItemNum(stones->Material), 1);
    const int32_t lockStones = std::min(GameItemUtil::GetInventoryItemNum(stones->ProtectMaterial), locks);
    // Diamonds replace only the missing stones. With no forge stone, three locks and one lock
    // stone, this is 1 * 10 + 2 * 15 = 40.
    const int32_t diamonds = (1 - forgeStones) * kForgeStonePrice + (locks - lockStones) * kLockStonePrice;
    // Unless the player has ticked the box, a shortage leads to the store. A missing forge stone
    // is named before a missing lock stone.
    if (diamonds > 0 && !IsSelectAutoBugMaterail)
        return Blacksmith::OfferStore(
            EconemyTemplateManager::GetItemName(forgeStones < 1 ? stones->Material : stones->ProtectMaterial));
    if (diamonds > BalanceResourceUtil::GetUserDiamond()) return Blacksmith::OfferDiamonds();
    // The amounts are captured by value, so a request confirmed later in the dialog carries what
    // was worked out at the click.
    CheckAndSend({this, [=, this] { SendReq(forgeStones, lockStones, diamonds); }});
}

void UIForgeController::SendReq(int32_t materialNum, int32_t protectMaterialNum, int32_t hcNum) {
    // Comes before the assignments so that a pending request keeps its cost, which OnForgeResponse
    // reports.
    if (ForgeReq->IsWaiting()) return;
    m_CurForgeCost = hcNum;
    ForgeReq->parameters.at(2).parameter = ToText(materialNum);
    ForgeReq->parameters.at(3).parameter = ToText(protectMaterialNum);
    ForgeReq->parameters.at(4).parameter = ToText(hcNum);
    ForgeReq->SendRequest();
}

void UIForgeController::OnForgeResponse(const Lumox::Response& response) {
    if (!eResponseCodeUIExtensions::CheckAndShowModal(response)) return;
    // Another press would replace the new bonuses before the player has read them.
    IgnoreSecondTap();
    UpdateMaterial();
    CorvaneTelemetry::PostBuy("Forge", 1, m_CurForgeCost);
    PlayFx();
}

void UIForgeController::PlayFx() {
    EquipmentEffects::Restart(*m_EquipFx, successEffect.Get(), effectInstance);
    const List lines = GetAttrList();
    for (size_t i = 0; i < lines.Size(); ++i)
        EquipmentEffects::ShowMark(effectInstance.Get(), int(i) + 1, GetIsOrangeAttr(lines, i) && !GetIsLockLock(i));
    if (IsHaveOrange()) EquipmentEffects::PostSound(m_SucessSound);
    for (size_t i = 0; i < m_ValuesObj.size(); ++i) {
        // Locked lines keep their values, so their tweens stay still.
        if (!GetIsLockLock(i)) RestartTweensBelow(*m_ValuesObj[i]);
    }
}

void ForgeViewEquipController::ResetLock() {
    Blacksmith::Store(LockDataID, RefinementViewLocksDataHandler::MakeUnlocked());
}

void ForgeViewEquipController::OnLookupUpdate(const std::string& dataID, const Value& value) {
    Super::OnLookupUpdate(dataID, value);
    // With two data paths or fewer, the locks are left as they are.
    if (dataIDList.size() > 2) ResetLock();
}

void ForgeViewForgeButtonHandler::OnStarted() {
    Super::OnStarted();
    GetSceneObject().GetOrAdd<Button>().onClick.Add(this, &ForgeViewForgeButtonHandler::OnButtonClick);
}

void ForgeViewForgeButtonHandler::OnButtonClick() {
    if (BalanceResourceUtil::GetUserDiamond() < CostNum->costHcNum) return Blacksmith::OfferDiamonds();
    // Without a request on the same object, a click does nothing more.
    if (auto* request = GetSceneObject().Get<UIServerRequest>())
        UIForgeController::CheckAndSend({request, &UIServerRequest::SendRequest});
}

}  // namespace game
