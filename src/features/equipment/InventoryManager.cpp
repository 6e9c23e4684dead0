/*
 * Turns calls for equipment and item actions into server requests and reduces each reply to what
 * the caller needs. Most actions go through Send, which reports only success, while creating items
 * goes through Create, which adds the error text. EnchantItem posts for itself because it also has
 * to look into the reply. The developers' queries hand over the whole response, and isItemUnlocked
 * sends nothing, reading the player's data instead.
 */
#include "features/equipment/InventoryManager.h"

#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "playerdata/widgets/DataLookup.h"
#include "service/Response.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(InventoryManager)

namespace {

// The callback receives the response itself rather than a bool, so it has to check for failure on
// its own.
void Read(std::string_view path, const InventoryManager::OnReply& callback) {
    auto& server = DataLookupLumoxManager::Instance();
    server.Service(server.EndPoint().Get(std::string(path)), callback, false);
}

// The callback is copied into the handler, since the reply comes after this function has returned.
// logName is kept as a bare pointer for just as long, so pass a string literal; with null nothing
// is logged. The log line is written before the callback runs, for failures too.
void Send(std::string_view path, const Table& fields, const InventoryManager::OnDone& callback,
          const char* logName = nullptr) {
    DataLookupLumoxManager::Instance().PostOnce(path, fields, [callback, logName](Lumox::Response& response) {
        if (logName) Debug::Log("{0} : result = {1}", logName, response.result);
        callback(response.sucessful);
    });
}

// Shared by both ways of creating an item, which differ only in their path. The error goes to the
// callback as a reference to a temporary, so a callback that needs it later must copy it.
void Create(std::string_view path, const std::string& economyId, int32_t count,
            const InventoryManager::OnCreated& callback) {
    const auto report = [callback](Lumox::Response& response) {
        callback(response.sucessful, response.sucessful ? "" : Value(response.error).ToText());
    };
    DataLookupLumoxManager::Instance().PostOnce(path, {{"targetEconomyId", economyId}, {"number", count}}, report);
}

// Turns each text into a Value of its own, in the same order. An empty vector gives an empty list,
// so the field is still sent.
List ToList(const std::vector<std::string>& texts) {
    return List(std::vector<Value>(texts.begin(), texts.end()));
}

}  // namespace

void InventoryManager::GetAllEconomyIds(const OnReply& callback) {
    Read("/equipment/DEBUG_getAllEconomyIds", callback);
}

void InventoryManager::GetAllEquipmentInfo(const OnReply& callback) {
    Read("/equipment/DEBUG_getEquipmentClientData", callback);
}

void InventoryManager::AddItemToInv(const std::string& economyId, int32_t amount, const OnDone& callback) {
    Send("/gaminventory/debugAdd", {{"economyId", economyId}, {"num", amount}}, callback);
}

void InventoryManager::RemoveItem(const std::string& inventoryId, int32_t amount, const OnDone& callback) {
    Send("/gaminventory/debugRemove", {{"inventoryId", inventoryId}, {"num", amount}}, callback);
}

// The amount is text here and goes out as text, unlike the int32_t amounts of the other requests.
void InventoryManager::ConvertGem(const std::string& inventoryId, const std::string& amount,
                                  const std::string& economyId, const OnDone& callback) {
    Send("/gems/convert", {{"inventoryId", inventoryId}, {"economyId", economyId}, {"num", amount}}, callback);
}

void InventoryManager::EquipmentRecycle(const std::vector<std::string>& inventoryIdList, const OnDone& callback) {
    Send("/recycling/equipmentRecycle", {{"inventoryIdList", ToList(inventoryIdList)}}, callback);
}

// A request can succeed while the enchantment itself fails, so both are checked. If the reply has
// no "enchantments.success", that counts as a failure.
void InventoryManager::EnchantItem(int32_t itemInvID, int32_t luckstoneInvID, const OnDone& callback) {
    Table fields{{"inventoryId", itemInvID}};
    // The field is left out altogether instead of sending -1. Any other number, even 0, is sent as
    // a luckstone's id.
    if (luckstoneInvID != kNoLuckstone) fields.Set("luckStoneID", luckstoneInvID);
    DataLookupLumoxManager::Instance().PostOnce("/enchantments/enchant", fields, [callback](Lumox::Response& response) {
        callback(response.sucessful && Dot::Bool("enchantments.success", response.result, false));
    });
}

// lockStatsList may be empty, which sends an empty list for no locked stats.
void InventoryManager::EquipmentRefine(const std::string& inventoryId, const std::vector<std::string>& lockStatsList,
                                       bool autoBuy, const OnDone& callback) {
    const Table fields{{"inventoryId", inventoryId}, {"lockStats", ToList(lockStatsList)}, {"autoBuy", autoBuy}};
    Send("/refining/refineEquipment", fields, callback, "refineEquipment");
}

void InventoryManager::ChangeRandomStats(const std::string& inventoryId, const OnDone& callback) {
    Send("/refining/changeRandomStats", {{"inventoryId", inventoryId}}, callback, "changeRandomStats");
}

void InventoryManager::Equip(int32_t itemInvID, const OnDone& callback) {
    Send("/equipment/equip", {{"inventoryId", itemInvID}}, callback);
}

void InventoryManager::UnEquip(int32_t itemInvID, const OnDone& callback) {
    Send("/equipment/unEquip", {{"inventoryId", itemInvID}}, callback);
}

void InventoryManager::Drag(int32_t itemInvID, const std::string& toCell, const OnDone& callback) {
    Send("/equipment/drag", {{"inventoryId", itemInvID}, {"toCell", toCell}}, callback);
}

// slotNum is sent as given, with no check of its range here. The same holds for setting and
// removing gems.
void InventoryManager::EquipmentOpenSocket(const std::string& equipmentInvID, int32_t slotNum, const OnDone& callback) {
    Send("/socketing/openSocket", {{"inventoryId", equipmentInvID}, {"slotNum", slotNum}}, callback);
}

void InventoryManager::EquipmentSocketGem(const std::string& equipmentInvID, int32_t slotNum,
                                          const std::string& gemInvId, const OnDone& callback) {
    Send("/socketing/socketGem", {{"inventoryId", equipmentInvID}, {"slotNum", slotNum}, {"gemId", gemInvId}},
         callback);
}

void InventoryManager::EquipmentUnsocketGem(const std::string& equipmentInvID, int32_t slotNum,
                                            const OnDone& callback) {
    Send("/socketing/unsocketGem", {{"inventoryId", equipmentInvID}, {"slotNum", slotNum}}, callback);
}

void InventoryManager::useItem(const std::string& inventoryId, int32_t amount, const OnDone& callback) {
    Send("/gaminventory/useItem", {{"inventoryId", inventoryId}, {"num", amount}}, callback);
}

void InventoryManager::synthesize(const std::string& targetEconomyId, int32_t count, const OnCreated& callback) {
    Create("/synthesis/synthesize", targetEconomyId, count, callback);
}

void InventoryManager::instantCreate(const std::string& targetEconomyId, int32_t count, const OnCreated& callback) {
    Create("/synthesis/instantCreate", targetEconomyId, count, callback);
}

// Looks up one entry by id, so "40031" is read from "synthesis.synthesis_unlocks.40031". The
// answer is only as recent as the player's data.
bool InventoryManager::isItemUnlocked(const std::string& targetEconomyId) const {
    return DataLookup::GetLookupData<bool>("synthesis.synthesis_unlocks." + targetEconomyId);
}

}  // namespace game
