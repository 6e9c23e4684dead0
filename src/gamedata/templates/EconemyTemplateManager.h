#pragma once

#include "gamedata/templates/ItemTemplates.h"
#include "gamedata/templates/TemplateIndex.h"

namespace VQ::DataCache {
struct ConditionEconomy;
}

namespace game {

/// The items.
class EconemyTemplateManager {
public:
    static EconemyTemplateManager& Instance();

    void InitFromDataCache(const VQ::DataCache::ConditionEconomy& tables);

    /// Gives another item when there is none with the id, so that a screen always has something to show. Null only as
    /// long as there are no items.
    std::shared_ptr<const EconemyItemTemplate> GetItem(const TemplateId& id) const;
    // These give null when there is no such item, or when it is of another kind.
    std::shared_ptr<const GeneralItemTemplate> GetGeneral(const TemplateId& id) const;
    std::shared_ptr<const EquipmentItemTemplate> GetEquipment(const TemplateId& id) const;
    std::shared_ptr<const GemItemTemplate> GetGem(const TemplateId& id) const;

    // What screens show of GetItem.
    static std::string GetItemQuantityLevel(const TemplateId& ItemId);
    static std::string GetItemIcon(const TemplateId& ItemId);
    static std::string GetItemName(const TemplateId& ItemId);

    /// The part of the model that a piece of equipment has for a race: GetPartitionName("model_yuanhao", 50001).
    static std::string GetPartitionName(std::string_view raceModel, const TemplateId& ItemId);

    /// Reads where something is to be had, such as "scene:1_2" or "store:arena". What makes no sense is logged and adds
    /// nothing.
    static void SetDropData(std::string_view s, std::vector<DropData>& dropDataList);

private:
    TemplateIndex<int32_t, EconemyItemTemplate> items;
};

}  // namespace game
