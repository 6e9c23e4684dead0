/*
 * Finds out what the team wears and whether any of it can be improved, and offers the dialogs and
 * data writes that go with it. GetIsCanStrengthenOrUpgrade goes through the list from
 * GetWornPieces and asks the enchantment first, then CanUpgrade, which compares the needed
 * materials with the inventory. Pieces are passed around as paths in the player's data, and their
 * values are looked up when needed instead of being kept here.
 */
#include "features/equipment/Blacksmith.h"

#include "content/texts/Localizer.h"
#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "engine/base/text/Format.h"
#include "engine/ui/text/SymbolText.h"
#include "features/common/GameItemUtil.h"
#include "features/equipment/enchant/Enchantment.h"
#include "features/equipment/enchant/NewUIEnchantController.h"
#include "gamedata/Messages.h"
#include "gamedata/templates/constants/GameColorValue.h"
#include "gamedata/templates/economy/EconemyTemplateManager.h"
#include "playerdata/tree/DataLookupsCache.h"
#include "playerdata/widgets/DataLookup.h"
#include "ui/common/dialogs/MessageDialog.h"
#include "ui/common/messages/MessageTemplateManager.h"
#include "ui/common/messages/Notices.h"
#include "ui/framework/menus/GlobalMenuManager.h"

#include <algorithm>

namespace game {

using namespace QZ;

std::vector<Blacksmith::WornPiece> Blacksmith::GetWornPieces() {
    std::vector<WornPiece> pieces;
    for (int position = 0; position < kPositions; ++position) {
        const Value record = DataLookup::GetLookupData<Value>(Format("buddyinventory.pos{0}", position));
        const std::string hero = Dot::String("buddy.buddyid", record, "");
        // Positions with one of these two ids are skipped. A missing id is read as an empty string
        // and isn't, so the slots of such a record are still searched.
        if (hero == "heroStats.undefined" || hero == "heroStats.null") continue;
        for (const auto& [slot, path] : Dot::Object("equippedItems", record)) {
            // Null and empty paths are left out, so the callers get only pieces that have a path
            // to look up.
            if (path && !path.ToText().empty()) pieces.push_back({position, std::string(slot), path.ToText()});
        }
    }
    return pieces;
}

int Blacksmith::GetEquipmentIndex(std::string_view slot) {
    const auto found = std::ranges::find(kSlots, slot);
    if (found != kSlots.end()) return int(found - kSlots.begin());
    Debug::LogError("not find index");
    // The fallback is the index of "Head", so the result can index an array of slots even for an
    // unknown name. The caller can't tell the two cases apart.
    return 0;
}

bool Blacksmith::GetMaterialIsEnough(const TemplateId& equipEconomyId) {
    const auto equipment = EconemyTemplateManager::Instance().GetEquipment(equipEconomyId);
    if (!equipment) {
        Debug::Log("EconemyTemplate == null");
        return false;
    }
    for (const auto& [material, needed] : equipment->UpgradeMaterials.Items) {
        // Owning exactly the needed number is enough: with 3 needed, 3 pass and 2 fail. A piece
        // that lists no materials passes too.
        if (GameItemUtil::GetInventoryItemNum(material) < needed) return false;
    }
    return true;
}

bool Blacksmith::CanUpgrade(const std::string& piece) {
    // For "inventory.63" this reads "inventory.63.economy_id". An empty id means that there is no
    // template to look for.
    const auto economyId = DataLookup::GetLookupData<std::string>(piece + ".economy_id");
    if (economyId.empty()) return false;
    const auto equipment = EconemyTemplateManager::Instance().GetEquipment(economyId);
    if (!equipment) Debug::Log("equipTemplate ==null");
    // An UpgradeId of 0 rules the piece out before its materials are counted.
    return equipment && equipment->UpgradeId != 0 && GetMaterialIsEnough(economyId);
}

bool Blacksmith::GetIsCanStrengthenOrUpgrade() {
    for (const WornPiece& piece : GetWornPieces()) {
        if (!DataLookup::GetLookupData<Value>(piece.path)) Debug::Log("SearchDataByID buddyinventory");
        const auto enchantment = Enchantment::Read(piece.path);
        if (!enchantment) {
            Debug::Log("enchantMents == null");
            return false;
        }
        // One piece is enough, so the search ends here. Materials are counted only if the
        // enchantment can't be raised.
        if (enchantment->CanRaise() || CanUpgrade(piece.path)) return true;
    }
    return false;
}

void Blacksmith::Store(const std::string& path, const Value& value) {
    if (!path.empty()) DataLookupsCache::Instance().CacheData(path, value);
}

std::string Blacksmith::FormatOwned(int32_t owned, int32_t needed) {
    // Equal amounts are green, so 3 of 3 is green and 2 of 3 is red. Only the owned number is
    // coloured.
    const char* colour = owned < needed ? GameColorValue::Red_Str : GameColorValue::Green_Str;
    return Format("{0}/{1}", GameColorValue::GetFormatColorStr(colour, ToText(owned)), needed);
}

void Blacksmith::OpenStore() {
    GlobalMenuManager::Instance()->Open("StoreView", "mystery");
}

void Blacksmith::OfferStore(const std::string& missingItemName) {
    constexpr int32_t kLacksMaterial = 902172;
    // The name is filled in for "0" in the message, and OpenStore is handed over to run on
    // confirmation.
    AskToConfirm(kLacksMaterial, {{"0", missingItemName}}, OpenStore);
}

void Blacksmith::OfferDiamonds() {
    AskToConfirm(MessageTemplateManager::HcBuyMsgId, {}, CurrencyBarController::PopHcScreen);
}

void Blacksmith::ShowWarning(const std::string& textId) {
    ShowAlert(textId, {}, {.title = "ID_BLACKSMITH_WARNING"});
}

}  // namespace game
