#pragma once

#include "gamedata/templates/economy/ItemTemplates.h"
#include "gamedata/templates/heroes/AnimalTemplates.h"
#include "gamedata/templates/heroes/FashionTemplates.h"
#include "gamedata/templates/heroes/WingTemplates.h"
#include "gamedata/templates/tables/TemplateIndex.h"
#include "gamedata/templates/tables/TemplateList.h"

namespace VQ::DataCache {
struct ConditionEconomy;
struct ConditionSmithy;
}  // namespace VQ::DataCache

namespace game {

/// Items, and what else players collect and make better: wings, animals and fashions.
class EconemyTemplateManager {
public:
    static EconemyTemplateManager& Instance();

    void InitFromDataCache(const VQ::DataCache::ConditionEconomy& tables);
    /// Adds what only the practice server sends. The two may come in any order.
    void InitSmithy(const VQ::DataCache::ConditionSmithy& tables);

    /// For an unknown id, logs an error and returns a substitute, so that a screen always has something to show. Null
    /// only if the substitute is missing, too.
    std::shared_ptr<const EconemyItemTemplate> GetItem(const TemplateId& id) const;
    // These give null when there is no such item, or when it is of another kind. There is no substitute: campaigns tell
    // items from hero shards by this.
    std::shared_ptr<const GeneralItemTemplate> GetGeneral(const TemplateId& id) const;
    std::shared_ptr<const EquipmentItemTemplate> GetEquipment(const TemplateId& id) const;
    std::shared_ptr<const GemItemTemplate> GetGem(const TemplateId& id) const;

    // What screens show of GetItem.
    static std::string GetItemQuantityLevel(const TemplateId& ItemId);
    static std::string GetItemIcon(const TemplateId& ItemId);
    static std::string GetItemName(const TemplateId& ItemId);

    /// The part of the model that a piece of equipment has for a race: GetPartitionName("model_yuanhao", 50001).
    static std::string GetPartitionName(std::string_view raceModel, const TemplateId& ItemId);

    /// Parses a place where an item can be obtained, such as "scene:1_2" or "store:arena", and adds it to the list.
    /// Logs an error if the text is malformed.
    static void SetDropData(std::string_view s, std::vector<DropData>& dropDataList);

    // Wings and their looks, by their ids. The getters of one give null, with a warning, when there is none.
    const TemplateIndex<int32_t, WingInfo>& GetWings() const { return wings; }
    const TemplateIndex<int32_t, WingModelInfo>& GetWingModels() const { return wingModels; }
    std::shared_ptr<const WingInfo> GetWingInfo(int32_t wingId) const;
    std::shared_ptr<const WingModelInfo> GetWingModelInfo(const TemplateId& modelId) const;

    // Animals, and how they grow. These give null without a warning.
    const TemplateIndex<int32_t, AnimalInfo>& GetAnimalInfos() const { return animals; }
    std::shared_ptr<const AnimalInfo> GetAnimalInfo(int32_t infoId) const { return animals.Find(infoId); }
    std::shared_ptr<const AnimalUpGradeInfo> GetAnimalUpGradeInfo(int32_t infoId, int32_t grade) const;
    Templates<AnimalUpGradeInfo> GetAnimalUpGradeInfoById(int32_t infoId) const;
    std::shared_ptr<const AnimalLevelUpInfo> GetAnimalLevelUpInfo(int32_t infoId, int32_t level) const;
    Templates<AnimalLevelUpInfo> GetAnimalLevelUpInfoById(int32_t infoId) const;

    // The real server sends none of these yet. A lookup that finds nothing logs a warning.
    std::shared_ptr<const RefineInfo> GetRefineInfo(int32_t level) const;
    std::shared_ptr<const ForgeInfo> GetForgeInfo(int32_t id) const;
    const TemplateIndex<int32_t, FashionInfo>& GetFashions() const { return fashions; }
    const TemplateIndex<int32_t, FashionModelInfo>& GetFashionModels() const { return fashionModels; }
    std::shared_ptr<const FashionInfo> GetFashionInfo(int32_t fashionId) const;
    std::shared_ptr<const FashionModelInfo> GetFashionModelInfo(const TemplateId& modelId) const;
    const TemplateIndex<int32_t, SuitInfo>& GetSuits() const { return suits; }
    std::shared_ptr<const SuitInfo> GetSuitInfo(int32_t id) const;
    std::shared_ptr<const SuitInfo> GetSuitInfoByQuality(int32_t quality) const;

private:
    std::shared_ptr<const EconemyItemTemplate> FindItem(const TemplateId& id) const;
    void CompleteEquipment();

    TemplateIndex<int32_t, EconemyItemTemplate> items;
    TemplateIndex<int32_t, GemItemTemplate> gems;
    /// What the smithy's tables add to the equipment among the items.
    TemplateIndex<int32_t, EquipmentItemTemplate> equipmentDetails;
    TemplateIndex<int32_t, WingInfo> wings;
    TemplateIndex<int32_t, WingModelInfo> wingModels;
    TemplateIndex<int32_t, AnimalInfo> animals;
    TemplateIndex<int32_t, AnimalUpGradeInfo> animalUpGrades;
    TemplateList<AnimalLevelUpInfo> animalLevelUps;
    TemplateIndex<int32_t, RefineInfo> refines;
    TemplateIndex<int32_t, ForgeInfo> forges;
    TemplateIndex<int32_t, FashionInfo> fashions;
    TemplateIndex<int32_t, FashionModelInfo> fashionModels;
    TemplateIndex<int32_t, SuitInfo> suits;
};

}  // namespace game
