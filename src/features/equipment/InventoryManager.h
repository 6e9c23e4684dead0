#pragma once

#include "playerdata/tree/DataLookupLumoxManager.h"

namespace game {

/// The requests for equipment and items. Replies are merged into the player's data before the callback runs. Only
/// developers' aids use it: the screens send requests of their own, with a UIServerRequest.
class InventoryManager : public QZ::Lumox::Manager {
    MANAGER(InventoryManager, QZ::Lumox::Manager)
public:
    using OnDone = QZ::Action<bool>;
    using OnCreated = QZ::Action<bool, const std::string&>;
    using OnReply = DataLookupLumoxManager::ResponseHandler;
    static constexpr int32_t kNoLuckstone = -1;

    // For developers. The replies of the first two aren't merged.
    void GetAllEconomyIds(const OnReply& callback);
    void GetAllEquipmentInfo(const OnReply& callback);
    void AddItemToInv(const std::string& economyId, int32_t amount, const OnDone& callback);
    void RemoveItem(const std::string& inventoryId, int32_t amount, const OnDone& callback);

    void ConvertGem(const std::string& inventoryId, const std::string& amount, const std::string& economyId,
                    const OnDone& callback);
    void EquipmentRecycle(const std::vector<std::string>& inventoryIdList, const OnDone& callback);
    /// The callback's parameter is true if the enchantment succeeded, and false if it didn't or if the request failed.
    void EnchantItem(int32_t itemInvID, int32_t luckstoneInvID, const OnDone& callback);
    void EquipmentRefine(const std::string& inventoryId, const std::vector<std::string>& lockStatsList, bool autoBuy,
                         const OnDone& callback);
    void ChangeRandomStats(const std::string& inventoryId, const OnDone& callback);
    void Equip(int32_t itemInvID, const OnDone& callback);
    void UnEquip(int32_t itemInvID, const OnDone& callback);
    void Drag(int32_t itemInvID, const std::string& toCell, const OnDone& callback);
    void EquipmentOpenSocket(const std::string& equipmentInvID, int32_t slotNum, const OnDone& callback);
    void EquipmentSocketGem(const std::string& equipmentInvID, int32_t slotNum, const std::string& gemInvId,
                            const OnDone& callback);
    void EquipmentUnsocketGem(const std::string& equipmentInvID, int32_t slotNum, const OnDone& callback);
    void useItem(const std::string& inventoryId, int32_t amount, const OnDone& callback);

    // The text in the callback is the error; empty on success.
    void synthesize(const std::string& targetEconomyId, int32_t count, const OnCreated& callback);
    void instantCreate(const std::string& targetEconomyId, int32_t count, const OnCreated& callback);
    bool isItemUnlocked(const std::string& targetEconomyId) const;

    void Initialize(const QZ::Lumox::Config&) override {}
    void Async(const std::string&, const Value&) override {}
};

}  // namespace game
