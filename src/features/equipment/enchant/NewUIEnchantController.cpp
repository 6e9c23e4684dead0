/*
 * Runs the enchant page's quick strengthening, which spreads the player's gold over the selected
 * hero's pieces, and its red points. QuickStrength() reads the pieces, plans the raises on plain
 * numbers, and only then applies them through EnchantCache, which changes the player's data. The
 * levels are sent to the server when the page is disabled or before the gold screen opens from it.
 */
#include "features/equipment/enchant/NewUIEnchantController.h"

#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/scene/SetShown.h"
#include "features/equipment/enchant/EnchantCache.h"
#include "features/equipment/enchant/Enchantment.h"
#include "features/equipment/screens/EnchantAllController.h"
#include "gamedata/Messages.h"
#include "gamedata/templates/economy/BalanceResourceUtil.h"
#include "playerdata/widgets/DataLookup.h"
#include "playerdata/widgets/WidgetHooks.h"
#include "service/Hub.h"
#include "service/Response.h"
#include "ui/common/messages/MessageTemplateManager.h"
#include "ui/common/messages/Notices.h"
#include "ui/common/util/OpenGuarded.h"
#include "ui/framework/menus/GlobalMenuManager.h"

#include <algorithm>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(NewUIEnchantController, m_EnchantSave, TabRedPoint, EquipControllers, OnQuickStrengthenClick)
DESCRIBE_MEMBERS(CurrencyBarController)

namespace {

// After Spend(), level is the level to reach and cost is the sum of all steps to it. A cost of 0
// means that the piece wasn't raised.
struct Plan {
    int32_t inventoryId = 0;
    int32_t level = 0;
    int32_t cost = 0;
};

/// The selected hero's pieces, in the order of the slots; empty if the data of one of them is invalid.
std::vector<Plan> ReadPieces() {
    std::vector<Plan> pieces;
    for (const char* slot : Blacksmith::kSlots) {
        const auto path = DataLookup::GetLookupData<std::string>("{" + std::string(Blacksmith::kSelectedPosition) +
                                                                 "}.equippedItems." + slot);
        const Value piece = DataLookup::GetLookupData<Value>(path);
        // An empty slot is skipped, whereas a piece with invalid data cancels the whole plan
        // below.
        if (!piece) continue;
        const auto enchantment = Enchantment::Read(path);
        const int32_t id = Dot::Integer("inventory_id", piece, 0);
        if (!enchantment || id <= 0) {
            Debug::LogError(enchantment ? "inventoryId <= 0" : "enchantMents == null");
            return {};
        }
        // The same piece in two slots is planned once, so that it isn't paid for twice.
        if (std::ranges::count(pieces, id, &Plan::inventoryId) == 0)
            pieces.push_back({id, std::max(enchantment->level, 0)});
    }
    return pieces;
}

/// Repeatedly raises the piece with the lowest level, as long as there is enough gold and topLevel isn't reached.
void Spend(std::vector<Plan>& pieces, int32_t gold, int32_t topLevel) {
    while (true) {
        // Needs at least one piece, which QuickStrength() ensures. Among equal levels, the first
        // slot wins. Example: levels 3 and 5 with 5000 gold. The first piece rises to 4 for 2140
        // and to 5 for 2520, which leaves 340. The next step costs 2900, so it ends there.
        Plan& lowest = *std::ranges::min_element(pieces, {}, &Plan::level);
        if (lowest.level >= topLevel) return;
        const int32_t cost = Enchantment::CalcEnchantCost(lowest.level + 1);
        // Prices never fall as levels rise, so if the lowest piece is too expensive, the others
        // are too.
        if (cost > gold) return;
        gold -= cost;
        lowest.cost += cost;
        ++lowest.level;
    }
}

}  // namespace

Ref<NewUIEnchantController>& NewUIEnchantController::Instance() {
    static Global<Ref<NewUIEnchantController>> page;
    return *page;
}

void NewUIEnchantController::QuickStrength() {
    std::vector<Plan> pieces = ReadPieces();
    if (pieces.empty()) return;
    const int32_t topLevel = BalanceResourceUtil::GetUserLevel();
    // If even the lowest piece has reached the player's level, none can be raised.
    if (std::ranges::min(pieces, {}, &Plan::level).level >= topLevel) return ShowMessage(kAtPlayerLevel);

    Spend(pieces, BalanceResourceUtil::GetUserGold(), topLevel);
    // If nothing is left after this, there wasn't enough gold for a single step, and the player is
    // asked about buying some.
    std::erase_if(pieces, [](const Plan& piece) { return piece.cost == 0; });
    if (pieces.empty())
        return AskToConfirm(MessageTemplateManager::GoldBuyMsgId, {}, CurrencyBarController::ShowGoldBuyPanel);

    for (const Plan& piece : pieces) {
        // One call for each piece, even if it rises by several levels.
        EnchantCache::Instance().Raise(ToText(piece.inventoryId), piece.level, piece.cost);
        PlaySuccessFx(piece.inventoryId);
    }
    OnStrengthened();
}

// The sound comes from the first panel only, so it plays once however many pieces were raised.
void NewUIEnchantController::OnStrengthened() const {
    if (!EquipControllers.empty()) EquipControllers.front()->PlaySuccessSound();
    EnchantAllController::RefreshRedPoints();
}

void NewUIEnchantController::OnQuickStrengthResponse(const Lumox::Response& response) {
    if (response.sucessful) return RefreshAfterStrengthInfo();
    if (response.fatal) return Lumox::Hub::Instance().FatalError(response.localizedError());
    // A retry goes through QuickStrength(), which plans anew from the current gold and levels. A
    // dropped response shows no question.
    if (!response.dropped) AskToConfirm(EnchantCache::kNotSaved, {}, {this, &NewUIEnchantController::QuickStrength});
}

void NewUIEnchantController::RefreshAfterStrengthInfo() {
    for (const auto& panel : EquipControllers) {
        panel->GetEquipAttribute();
        panel->ShowAttribute();
        panel->PlaySuccessFx();
    }
    OnStrengthened();
}

void NewUIEnchantController::PlaySuccessFx(int32_t inventoryId) const {
    for (const auto& panel : EquipControllers) {
        if (panel->GetInventoryId() == inventoryId) return panel->PlaySuccessFx();
    }
    Debug::LogError("find NewUIEquipEnchantController fail");
}

void NewUIEnchantController::SendEnchantRequest(const Delegate<void()>& callback) {
    if (!m_EnchantSave) return;
    // Captures only the callback and not the page, because the reply may come after the page has
    // closed. If the player reverts the levels, the callback doesn't run; only the red points
    // change.
    EnchantCache::Instance().Save(*m_EnchantSave, [callback](bool isSaved) {
        if (isSaved) callback();
        else EnchantAllController::RefreshRedPoints();
    });
}

void NewUIEnchantController::SetStrengthenData() {
    // The loop only ever sets flags to true, so old ones must be cleared first. A piece without an
    // enchantment ends the loop, and the flags after it stay false.
    ResetStrengthenArr();
    for (const auto& [position, slot, path] : Blacksmith::GetWornPieces()) {
        if (!DataLookup::GetLookupData<Value>(path)) Debug::Log("SearchDataByID equipData fail");
        const auto enchantment = Enchantment::Read(path);
        if (!enchantment) return Debug::Log("enchantMents == null");
        if (enchantment->CanRaise()) IsCanStrengthenArr.flags[position][Blacksmith::GetEquipmentIndex(slot)] = true;
    }
}

// Shows the result of the last SetStrengthenData(), which must therefore run first.
void NewUIEnchantController::UpdateStrengthenTabRedPoint() {
    SetShown(TabRedPoint, IsCanStrengthenArr.Any());
}

void NewUIEnchantController::OnDisabled() {
    // Another page may already have registered itself, and its entry must stay.
    if (Instance() == this) Instance() = nullptr;
    SendEnchantRequest({});
}

void CurrencyBarController::ShowGoldBuyPanel() {
    IgnoreSecondTap();
    // From the enchant page, the gold screen opens once the levels are saved, or immediately if
    // there are none to save.
    if (const Ref page = NewUIEnchantController::Instance()) page->SendEnchantRequest(PopGoldScreen);
    else PopGoldScreen();
}

void CurrencyBarController::PopGoldScreen() {
    GlobalMenuManager::Instance()->Open("GoldNormalBuy");
}

void CurrencyBarController::PopHcScreen() {
    OpenGuarded("ChargeView");
}

}  // namespace game
