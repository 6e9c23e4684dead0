/*
 * Shows the enchant levels of one slot's piece and handles the button that raises them. A data
 * change reads the piece into enchantment and baseAttrValue, and the labels are then drawn from
 * those two fields. The button checks player level, gold and piece against the same fields, so
 * they must be read before it is used. A permitted press records the new level and its cost in
 * EnchantCache and plays the effect and sound without waiting for a reply.
 */
#include "features/equipment/enchant/NewUIEquipEnchantController.h"

#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/scene/SetShown.h"
#include "features/equipment/Blacksmith.h"
#include "features/equipment/EquipmentEffects.h"
#include "features/equipment/enchant/EnchantCache.h"
#include "features/equipment/enchant/NewUIEnchantController.h"
#include "features/equipment/screens/EnchantAllController.h"
#include "gamedata/Messages.h"
#include "gamedata/templates/economy/BalanceResourceUtil.h"
#include "ui/common/messages/MessageTemplateManager.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(NewUIEquipEnchantController, m_CurrentLevel, m_NextLevel, m_CurrentAttr, m_NextAttr, m_EnchatCost,
                 m_RedPoint, whileWorn, whileEmpty, m_EquipSucessFx, successEffect, m_effectdelt, m_SucessSound,
                 NormalColor, BurstColor, OnEnchantBtnClick, ResultShowed)
DESCRIBE_MEMBERS(EnchantUIAttributesDataLookup, StorePath)

std::string NewUIEquipEnchantController::GetPiece() const {
    // The first path leads either to the piece's table or to a text that is itself the piece's
    // path. A table gives DefaultDataID(), while a text such as inventory.57 is returned as it
    // stands. An empty result means no piece.
    const Value found = GetDefaultLookupData<Value>();
    if (!found) return "";
    return found.As<Table>() ? DefaultDataID() : found.ToText();
}

int32_t NewUIEquipEnchantController::GetInventoryId() const {
    return Dot::Integer("inventory_id", GetLookupData<Value>(GetPiece()), 0);
}

void NewUIEquipEnchantController::OnLookupUpdate(const std::string& dataID, const Value&) {
    // The optional third path is the result, which holds none of the values drawn here, so a
    // change to it is skipped.
    const bool isResult = dataIDList.size() > 2 && dataID == dataIDList[2];
    if (isResult) return;
    GetEquipAttribute();
    ShowAttribute();
}

void NewUIEquipEnchantController::Reset() {
    enchantment = {};
    baseAttrValue = 0;
}

void NewUIEquipEnchantController::GetEquipAttribute() {
    // Clears the old piece first, so an empty slot leaves default values for the ShowAttribute
    // call that still follows.
    Reset();
    const auto found = Enchantment::Read(GetPiece());
    SetShown(whileWorn, found.has_value());
    SetShown(whileEmpty, !found);
    if (!found) return;
    enchantment = *found;

    const Value attributes = GetLookupData<Value>(GetPiece() + ".Attributes");
    const auto* table = attributes.As<Table>();
    if (!table) return Debug::LogError("enchantments attrBaseValue = null");
    if (table->Size() > 1) Debug::LogError("attrBaseValue.Count>1");
    for (const auto& [name, value] : *table) baseAttrValue = Dot::Integer("", value, 0);
}

void NewUIEquipEnchantController::ShowAttribute() {
    m_CurrentLevel->SetText(enchantment.level);
    m_NextLevel->SetText(enchantment.nextLevel);
    // Widened first, so that the sum is made in 64 bits. A base of 100 and a bonus of 20 show 120.
    m_CurrentAttr->SetText(int64_t{baseAttrValue} + enchantment.bonus);
    m_NextAttr->SetText(int64_t{baseAttrValue} + enchantment.nextBonus);
    const int32_t cost = enchantment.Cost();
    m_EnchatCost->SetText(cost);
    // Gold equal to the cost keeps the normal colour, in line with the check in OnEnchantBtnClick:
    // 500 gold pays for a cost of 500.
    m_EnchatCost->SetColour(cost > BalanceResourceUtil::GetUserGold() ? BurstColor : NormalColor);
    m_RedPoint->SetActive(cost > 0 && enchantment.CanRaise());
}

void NewUIEquipEnchantController::OnEnchantBtnClick() {
    if (IsHaveShowMsg) return;
    if (enchantment.level >= BalanceResourceUtil::GetUserLevel())
        return ShowMessage(NewUIEnchantController::kAtPlayerLevel);
    if (BalanceResourceUtil::GetUserGold() < enchantment.Cost()) {
        // Stays set until the message closes. The callback clears it whichever button was pressed,
        // or later presses would be ignored.
        IsHaveShowMsg = true;
        const auto onClosed = [this](int32_t button) {
            IsHaveShowMsg = false;
            if (button == 0) CurrencyBarController::ShowGoldBuyPanel();
        };
        return ShowMessage(MessageTemplateManager::GoldBuyMsgId, {}, {this, onClosed});
    }
    // Catches an empty slot, whose inventory id falls back to 0, and a piece without a next level.
    if (GetInventoryId() <= 0 || enchantment.nextLevel <= 0)
        return Debug::Log("No such Equipment to Enchant{0}", DefaultDataID());

    EnchantCache::Instance().Raise(ToText(GetInventoryId()), enchantment.nextLevel, enchantment.Cost());
    PlaySuccessFx();
    PlaySuccessSound();
    EnchantAllController::RefreshRedPoints();
}

void NewUIEquipEnchantController::PlaySuccessFx() {
    // A press while the effect runs starts no second task, so the first task's timer decides when
    // the effect is hidden.
    if (!m_sucessFxState && !GetPiece().empty()) StartTask(PlayEnchantSuccessVFX());
}

Task NewUIEquipEnchantController::PlayEnchantSuccessVFX() {
    m_sucessFxState = true;
    EquipmentEffects::Restart(*m_EquipSucessFx, successEffect.Get(), fx_sucessinstance);
    co_await Seconds(m_effectdelt);
    m_sucessFxState = false;
    m_EquipSucessFx->SetActive(false);
}

void NewUIEquipEnchantController::PlaySuccessSound() const {
    EquipmentEffects::PostSound(m_SucessSound);
}

void NewUIEquipEnchantController::OnEnchantResponse(const Lumox::Response& response) {
    if (!response.sucessful) return Blacksmith::Store("enchant.failed", false);
    PlaySuccessSound();
    Blacksmith::Store("enchant.success", true);
}

void NewUIEquipEnchantController::ResultShowed() {
    Blacksmith::Store("enchant.success", nullptr);
}

void NewUIEquipEnchantController::OnEnabled() {
    Super::OnEnabled();
    EquipmentEffects::MoveToUILayer(*m_EquipSucessFx);
}

void NewUIEquipEnchantController::OnDisabled() {
    // If this flag stayed set, PlaySuccessFx would refuse to start the effect after the panel is
    // shown again.
    m_sucessFxState = false;
    SetShown(m_EquipSucessFx, false);
}

void NewUIEquipEnchantController::OnDestroyed() {
    Super::OnDestroyed();
    // Drops the whole enchant branch, so enchant.success goes too, as does the enchant.target that
    // UIEnchantController reads.
    Blacksmith::Store("enchant", nullptr);
}

void EnchantUIAttributesDataLookup::OnLookupUpdate(const std::string&, const Value&) {
    if (!GetDefaultLookupData<Value>() && GetLookupData<Value>(StorePath)) Blacksmith::Store(StorePath, nullptr);
    const auto stats = [](const char* value) { return List{Table{{"name", "PATK"}, {"value", value}}}; };
    Blacksmith::Store(StorePath, Table{{"nextEnchantStats", stats("111")},
                                       {"currentEnchantStats", stats("110")},
                                       {"currentLevel", "1"},
                                       {"nextLevel", "2"},
                                       {"cost", "100"}});
}

}  // namespace game
