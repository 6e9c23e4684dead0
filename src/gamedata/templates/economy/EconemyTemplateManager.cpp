/*
 * Converts the economy and smithy tables into templates and answers lookups of items, gems, wings,
 * animals and other things that players improve. Generic items and equipment share one index,
 * while gems have their own, and FindItem searches both. Equipment is put together from two
 * deliveries: the economy tables give its common fields, the smithy tables its models, attributes
 * and upgrades. Both Init methods end that work in CompleteEquipment, so the order of arrival
 * doesn't matter. The static functions for screens go through Instance and, for the most part,
 * GetItem with its substitute.
 */
#include "gamedata/templates/economy/EconemyTemplateManager.h"

#include "engine/base/Global.h"
#include "engine/base/text/Text.h"
#include "gamedata/schema/Economy.h"
#include "gamedata/schema/Smithy.h"
#include "gamedata/templates/constants/GameStringValue.h"
#include "gamedata/templates/tables/TableReader.h"

#include <algorithm>

namespace game {

using namespace QZ;

static const TableReader reader(Reader::EconemyTemplateManager, &EconemyTemplateManager::InitFromDataCache);
// Both readers use the same Reader value but pass different methods, one for each type of table
// that the manager takes.
static const TableReader smithyReader(Reader::EconemyTemplateManager, &EconemyTemplateManager::InitSmithy);

/// GetItem returns this item for unknown ids.
static constexpr int32_t substituteItem = 1051;

/// Reads the fields that all kinds of items have. False if the row has no valid id.
template <class Row>
static bool ParseItem(const Row& row, EconemyItemTemplate& item) {
    const auto id = GetId(row.Id(), "Items");
    // Nothing has been written to the item at this point. The callers return nullopt, which leaves
    // the row out.
    if (!id) return false;
    item.Id = *id;
    item.Name = GetString(row.Name());
    item.QualityLevel = row.QualityLevel();
    item.IconId = GetString(row.IconId());
    item.Desc = GetString(row.Desc());
    return true;
}

// Turns the two halves of a text such as "scene:1_2" into a place. Kinds without details ignore
// the parameter. The result is nullopt, after an error, if the kind is unknown or its parameter
// can't be used.
static std::optional<DropData> ParseDropData(const std::string& kind, const std::string& parameter) {
    if (kind == "lottery") return DropData{DropType::Lottery};
    if (kind == "activity") return DropData{DropType::Activity, parameter};
    if (kind == "inifiniteChallenge") return DropData{DropType::InifiniteChallenge, parameter};
    if (kind == "store") {
        // The store type is looked up and kept in lower case, so "store:Arena" and "store:arena"
        // give equal places.
        const std::string store = ToLower(parameter);
        if (GameStringValue::StoreTypeDic.Find(store)) return DropData{DropType::Store, store};
        Debug::LogError("StoreType is error={0}", store);
        return std::nullopt;
    }

    const auto names = Split(parameter, '_');
    // "alliance" has two meanings. With a parameter such as "scene_3" it is an alliance's scene
    // and is handled below, and with anything else it is the alliance itself, without an index.
    // Reading names[0] relies on Split giving at least one part even for an empty parameter.
    if (kind == "alliance" && names[0] != "scene") return DropData{DropType::Alliance};
    if (kind != "alliance" && kind != "scene") {
        Debug::LogError("drop type error type={0}", kind);
    } else if (names.size() < 2) {
        Debug::LogError("DropData: {0}:{1} is malformed, so it is left out", kind, parameter);
    } else {
        // "scene:1_2" gives Index1 "1" and Index2 "2". "alliance:scene_3" gives only Index1 "3",
        // since the first part merely marks the kind. Parts after the second are ignored.
        return kind == "scene" ? DropData{DropType::Scene, names[0], names[1]}
                               : DropData{DropType::AllianceCopy, names[1]};
    }
    return std::nullopt;
}

template <class Row>
static std::vector<DropData> ParseDropDatas(const Row& row) {
    std::vector<DropData> drops;
    // The places keep the order of the columns. An empty column adds nothing, because SetDropData
    // returns at once for empty text.
    for (const auto* drop : {row.DropChickId1(), row.DropChickId2(), row.DropChickId3()})
        EconemyTemplateManager::SetDropData(GetString(drop), drops);
    return drops;
}

static std::optional<GeneralItemTemplate> ParseGeneralItem(const VQ::DataCache::GenericItem& row) {
    GeneralItemTemplate item;
    if (!ParseItem(row, item)) return std::nullopt;
    item.System = GetString(row.System());
    item.Exp = row.Exp();
    item.CanUse = row.CanUse();
    item.MaxOverlap = row.MaxOverlap();
    // Only the value 1 shows the item. Any other number hides it.
    item.ShowInVentory = row.ShowInInventory() == 1;
    item.DropDatas = ParseDropDatas(row);
    item.DropDesc = GetString(row.DropDesc());
    return item;
}

template <class Row>
static CombatAttributes ParseMainAttributes(const Row& row) {
    using enum CharacterConstants::eCombatAttribute;
    // The smithy's equipment and the gems share these five attributes. A row type needs just these
    // accessors to be used here.
    return {{{MaxHp, row.MaxHP()},
             {PhysicAttack, row.PATK()},
             {PhysicDefend, row.PDEF()},
             {MagicAttack, row.MATK()},
             {MagicDefend, row.MDEF()}}};
}

// Fills only the common fields. Models, attributes and upgrades stay at their defaults until
// CompleteEquipment adds them.
static std::optional<EquipmentItemTemplate> ParseEquipment(const VQ::DataCache::EquipmentItem& row) {
    EquipmentItemTemplate item;
    return ParseItem(row, item) ? std::optional(item) : std::nullopt;
}

// The counterpart of ParseEquipment: it sets the id and the smithy's fields but no name, icon or
// quality. On its own the result is incomplete, which is why it is kept in equipmentDetails and
// not among the items.
static EquipmentItemTemplate ParseEquipmentDetails(const VQ::DataCache::SmithyEquipment& row) {
    EquipmentItemTemplate item;
    item.Id = row.Id();
    const std::string model = GetString(row.Model());
    // The row has one model for all races, while GetPartitionName picks a model by the position of
    // the race, so the same one is repeated for each. Without a model the list stays empty, which
    // GetPartitionName reports as an error.
    if (!model.empty()) item.Models.assign(std::size(CharacterConstants::RaceHeroNames), model);
    item.Attributes = ParseMainAttributes(row);
    item.IncEnchant = row.IncEnchant();
    item.UpgradeId = row.UpgradeId();
    // The list can be null, in which case the equipment needs no materials.
    if (const auto* materials = row.UpgradeMaterials()) {
        for (const auto* material : *materials) item.UpgradeMaterials.Items.Set(material->Id(), material->Quantity());
    }
    return item;
}

static std::optional<GemItemTemplate> ParseGem(const VQ::DataCache::GemItem& row) {
    GemItemTemplate item;
    if (!ParseItem(row, item)) return std::nullopt;
    item.DropDatas = ParseDropDatas(row);
    item.Level = row.Level();
    item.Type = GetString(row.Type());
    item.Attributes = ParseMainAttributes(row);
    return item;
}

static RefineInfo ParseRefine(const VQ::DataCache::RefineLevel& row) {
    // The values are matched to the fields by position, so this order has to stay in step with the
    // declaration of RefineInfo.
    return {row.Level(), GetString(row.Material()), row.Price(), row.Discount(), row.MaterialNum()};
}

static ForgeInfo ParseForge(const VQ::DataCache::ForgeStones& row) {
    return {row.Id(), row.Material(), row.ProtectMaterial()};
}

/// Contains all attributes, also those that are 0.
template <class Row>
static CombatAttributes ParseAttributes(const Row& row) {
    using enum CharacterConstants::eCombatAttribute;
    // The first five are the same as in ParseMainAttributes. Wings and the levels of animals use
    // this longer list.
    return {{{MaxHp, row.MaxHP()},
             {PhysicAttack, row.PATK()},
             {PhysicDefend, row.PDEF()},
             {MagicAttack, row.MATK()},
             {MagicDefend, row.MDEF()},
             {Speed, row.Speed()},
             {Critical, row.Critical()},
             {CriticalFactor, row.CriticalHit()},
             {Stun, row.Stun()}}};
}

static WingInfo ParseWing(const VQ::DataCache::Wing& row) {
    return {
        .WingId = row.WingId(),
        .ModelId = row.ModelId(),
        .Attributes = ParseAttributes(row),
        .LevelUpNeedID = row.LevelUpNeedId(),
        .LevelUpNeedNum = row.LevelUpNeedNum(),
        .WingLevel = row.WingLevel(),
        .LevelUpNeedExp = row.LevelUpNeedExp(),
        .NextLevelId = row.NextLevelId(),
    };
}

static WingModelInfo ParseWingModel(const VQ::DataCache::WingModel& row) {
    return {
        .Id = row.Id(),
        .Model = GetString(row.Model()),
        .Icon = GetString(row.Icon()),
        .Name = GetString(row.Name()),
        .DropDatas = ParseDropDatas(row),
    };
}

static AnimalInfo ParseAnimal(const VQ::DataCache::AnimalInfo& row) {
    return {
        .Id = row.Id(),
        .Name = GetString(row.Name()),
        .Quality = row.Quality(),
        .ShardNum = row.ShardNum(),
        .GoldNum = row.GoldNum(),
        .Icon = GetString(row.Icon()),
        .Intruduction = GetString(row.Intruduction()),
        .DropDatas = ParseDropDatas(row),
    };
}

static AnimalUpGradeInfo ParseAnimalUpGrade(const VQ::DataCache::AnimalUpGrade& row) {
    AnimalUpGradeInfo upGrade{
        .Id = row.Id(),
        .InfoId = row.InfoId(),
        .Grade = row.Grade(),
        .UnloclLevel = row.UnlockLevel(),
        .SkillId = row.SkillId(),
        .NextGradeId = row.NextGradeId(),
    };
    // The table has three fixed pairs of columns, which are gathered here so that one loop can
    // treat them alike.
    const std::pair<int32_t, int32_t> materials[] = {
        {row.Material1(), row.Quantity1()}, {row.Material2(), row.Quantity2()}, {row.Material3(), row.Quantity3()}};
    for (const auto& [material, quantity] : materials) {
        // Unused pairs are skipped: a material of 0 or a quantity of 0 is enough to leave the pair
        // out.
        if (material <= 0 || quantity <= 0) continue;
        // Set returns false if the material is already there, for example when two of the three
        // columns name the same id.
        if (!upGrade.UpgradeMaterials.Items.Set(material, quantity))
            Debug::LogError("ParseAnimalUpGrade: material {0} exists in {1}", material, row.Id());
    }
    return upGrade;
}

static AnimalLevelUpInfo ParseAnimalLevelUp(const VQ::DataCache::AnimalLevelUp& row) {
    return {
        .Id = row.Id(),
        .Level = row.Level(),
        .NeedExp = row.NeedExp(),
        .Attributes = ParseAttributes(row),
    };
}

EconemyTemplateManager& EconemyTemplateManager::Instance() {
    static Global<EconemyTemplateManager> manager;
    return *manager;
}

void EconemyTemplateManager::InitFromDataCache(const VQ::DataCache::ConditionEconomy& tables) {
    items.Read(tables.GenericItems(), ParseGeneralItem, &EconemyItemTemplate::Id, "InitItems: {0} exists");
    // Equipment goes into the index that already holds the generic items, so it is added after
    // they have been read. An id must be unique across both tables.
    items.Add(tables.Equipment(), ParseEquipment, &EconemyItemTemplate::Id, "InitEquipments: {0} exists");
    // This has to come after the equipment was added, because the details are merged into entries
    // of items. It brings back details from a smithy delivery that came earlier.
    CompleteEquipment();
    wings.Read(tables.Wing(), ParseWing, &WingInfo::WingId, "InitWings: {0} exists");
    wingModels.Read(tables.WingModel(), ParseWingModel, &WingModelInfo::Id, "InitWingModels: {0} exists");
    animals.Read(tables.AnimalInfo(), ParseAnimal, &AnimalInfo::Id, "InitAnimals: {0} exists");
    animalUpGrades.Read(tables.AnimalUpGrade(), ParseAnimalUpGrade, &AnimalUpGradeInfo::Id,
                        "InitAnimalUpGrades: {0} exists");
    // This is a list without a key, because the id is the animal's and repeats for each of its
    // levels.
    animalLevelUps.Read(tables.AnimalLevelUp(), ParseAnimalLevelUp);
}

void EconemyTemplateManager::InitSmithy(const VQ::DataCache::ConditionSmithy& tables) {
    equipmentDetails.Read(tables.Equipment(), ParseEquipmentDetails, &EquipmentItemTemplate::Id,
                          "InitEquipmentDetails: {0} exists");
    // If the items haven't arrived yet, this changes nothing. The details remain in
    // equipmentDetails until InitFromDataCache merges them.
    CompleteEquipment();
    gems.Read(tables.Gems(), ParseGem, &GemItemTemplate::Id, "InitGems: {0} exists");
    // The key is the level, which is also what GetRefineInfo takes.
    refines.Read(tables.Refine(), ParseRefine, &RefineInfo::Level, "InitRefines: {0} exists");
    forges.Read(tables.Forge(), ParseForge, &ForgeInfo::Id, "InitForges: {0} exists");
}

// Joins both halves of each piece of equipment that is known to the items and to the smithy. It
// can run repeatedly with the same result, since the common fields are taken from the item and the
// rest from the details. It walks equipmentDetails, so replacing entries of items doesn't disturb
// the loop.
void EconemyTemplateManager::CompleteEquipment() {
    for (const auto& [id, details] : equipmentDetails) {
        // The cast gives null both for an id that isn't among the items and for an item that isn't
        // equipment. Such details are passed over without a message.
        const auto item = std::dynamic_pointer_cast<const EquipmentItemTemplate>(items.Find(id));
        if (!item) continue;
        // The stored templates are const, so a new object is built from the details instead of
        // changing one in place.
        auto complete = std::make_shared<EquipmentItemTemplate>(*details);
        // Assigning through the base type copies only the common fields, such as the name and
        // icon. Models, attributes and upgrades from the smithy stay as they are. A plain
        // assignment of the whole item would overwrite them with defaults.
        static_cast<EconemyItemTemplate&>(*complete) = *item;
        items.Set(id, complete, "");
    }
}

// Looks among the items first, so they win over a gem with the same id. It logs nothing and leaves
// that to the callers, which differ in how serious a miss is.
std::shared_ptr<const EconemyItemTemplate> EconemyTemplateManager::FindItem(const TemplateId& id) const {
    if (auto item = items.Find(id)) return item;
    return gems.Find(id);
}

std::shared_ptr<const EconemyItemTemplate> EconemyTemplateManager::GetItem(const TemplateId& id) const {
    if (auto item = FindItem(id)) return item;
    Debug::LogError("GetItem: item not found, id = {0}", id);
    // The substitute is looked up directly in items and not through GetItem, which would call
    // itself without end if the substitute were missing.
    return items.Find(substituteItem);
}

std::shared_ptr<const GeneralItemTemplate> EconemyTemplateManager::GetGeneral(const TemplateId& id) const {
    // An id that isn't a number is an error and ends here, while an unknown number only gets a
    // warning below.
    if (!id.Number()) {
        Debug::LogError("General item id is not int");
        return nullptr;
    }
    const auto item = FindItem(id);
    // The warning is only for ids that nothing has. An item of another kind also gives null,
    // through the cast, but silently.
    if (!item) Debug::LogWarning("GetGeneral: general item not found, id = {0}", id);
    return std::dynamic_pointer_cast<const GeneralItemTemplate>(item);
}

std::shared_ptr<const EquipmentItemTemplate> EconemyTemplateManager::GetEquipment(const TemplateId& id) const {
    auto equipment = std::dynamic_pointer_cast<const EquipmentItemTemplate>(items.Find(id));
    // Unlike GetGeneral, this also warns if the item exists but isn't equipment, since the check
    // comes after the cast.
    if (!equipment) Debug::LogWarning("GetEquipment: equipment not found, id = {0}", id);
    return equipment;
}

std::shared_ptr<const GemItemTemplate> EconemyTemplateManager::GetGem(const TemplateId& id) const {
    return gems.Get(id, "GetGem: gem not found, id = {0}");
}

std::string EconemyTemplateManager::GetItemQuantityLevel(const TemplateId& ItemId) {
    const auto item = Instance().GetItem(ItemId);
    // For an unknown id this is the quality of the substitute. The text is empty only if that is
    // missing as well.
    return item ? ToText(item->QualityLevel) : "";
}

std::string EconemyTemplateManager::GetItemIcon(const TemplateId& ItemId) {
    const auto item = Instance().GetItem(ItemId);
    // An item without an icon is treated like a missing one: both give an empty text and a
    // warning.
    if (item && !item->IconId.empty()) return item->IconId;
    Debug::LogWarning("GetItemIcon: icon is empty {0}", ItemId);
    return "";
}

std::string EconemyTemplateManager::GetItemName(const TemplateId& ItemId) {
    const auto item = Instance().GetItem(ItemId);
    return item ? item->Name : "";
}

std::string EconemyTemplateManager::GetPartitionName(std::string_view raceModel, const TemplateId& ItemId) {
    if (raceModel.empty()) {
        Debug::LogWarning("RaceModel IsNullOrEmpty{0}", ItemId);
        return "";
    }
    const auto equipment = Instance().GetEquipment(ItemId);
    if (!equipment) return "";
    if (equipment->Models.empty()) {
        Debug::LogError("Models IsNullOrEmpty for equip={0}", ItemId);
        return "";
    }
    const auto& races = CharacterConstants::RaceHeroNames;
    // Removes "model_" and takes the position of the remaining name among the races, so
    // "model_yuanhao" is searched as "yuanhao". For an unknown race the search stops at the end,
    // and the position equals the number of races.
    const size_t race = std::ranges::find(races, Replace(raceModel, "model_", "")) - std::begin(races);
    // The first check catches unknown races, the second a list of models that is shorter than the
    // list of races. Both give an empty text.
    return race < std::size(races) && race < equipment->Models.size() ? equipment->Models[race] : "";
}

void EconemyTemplateManager::SetDropData(std::string_view s, std::vector<DropData>& dropDataList) {
    if (s.empty()) return;
    const auto parts = Split(s, ':');
    if (parts.size() < 2) Debug::LogError("DropData Split error s={0}", s);
    // Text without a colon is still parsed, with an empty parameter. A bare "lottery" thus logs an
    // error and yet adds its place, while a bare "scene" adds nothing.
    if (auto drop = ParseDropData(parts[0], parts.size() < 2 ? "" : parts[1])) dropDataList.push_back(*std::move(drop));
}

std::shared_ptr<const WingInfo> EconemyTemplateManager::GetWingInfo(int32_t wingId) const {
    return wings.Get(wingId, "GetWingInfo: wing not found, wingId = {0}");
}

std::shared_ptr<const WingModelInfo> EconemyTemplateManager::GetWingModelInfo(const TemplateId& modelId) const {
    return wingModels.Get(modelId, "GetWingModelInfo: wingModel not found, modelId = {0}");
}

std::shared_ptr<const AnimalUpGradeInfo> EconemyTemplateManager::GetAnimalUpGradeInfo(int32_t infoId,
                                                                                      int32_t grade) const {
    // The index is keyed by the row's own id, so finding a row by animal and grade means searching
    // through the rows.
    return animalUpGrades.FindFirst([&](const auto& row) { return row.InfoId == infoId && row.Grade == grade; });
}

Templates<AnimalUpGradeInfo> EconemyTemplateManager::GetAnimalUpGradeInfoById(int32_t infoId) const {
    return animalUpGrades.FindAll([&](const auto& row) { return row.InfoId == infoId; });
}

std::shared_ptr<const AnimalLevelUpInfo> EconemyTemplateManager::GetAnimalLevelUpInfo(int32_t infoId,
                                                                                      int32_t level) const {
    // Id is the animal here, not the row, so the level is needed to tell its rows apart.
    return animalLevelUps.FindFirst([&](const auto& row) { return row.Id == infoId && row.Level == level; });
}

Templates<AnimalLevelUpInfo> EconemyTemplateManager::GetAnimalLevelUpInfoById(int32_t infoId) const {
    return animalLevelUps.FindAll([&](const auto& row) { return row.Id == infoId; });
}

std::shared_ptr<const RefineInfo> EconemyTemplateManager::GetRefineInfo(int32_t level) const {
    return refines.Get(level, "GetRefineInfo: refine not found, level = {0}");
}

std::shared_ptr<const ForgeInfo> EconemyTemplateManager::GetForgeInfo(int32_t id) const {
    return forges.Get(id, "GetForgeInfo: forge not found, id = {0}");
}

std::shared_ptr<const FashionInfo> EconemyTemplateManager::GetFashionInfo(int32_t fashionId) const {
    return fashions.Get(fashionId, "GetFashionInfo: fashion not found, fashionId = {0}");
}

std::shared_ptr<const FashionModelInfo> EconemyTemplateManager::GetFashionModelInfo(const TemplateId& modelId) const {
    return fashionModels.Get(modelId, "GetFashionModelInfo: fashionModel not found, modelId = {0}");
}

std::shared_ptr<const SuitInfo> EconemyTemplateManager::GetSuitInfo(int32_t id) const {
    return suits.Get(id, "GetSuitInfo: suit not found, id = {0}");
}

std::shared_ptr<const SuitInfo> EconemyTemplateManager::GetSuitInfoByQuality(int32_t quality) const {
    // Suits are keyed by id, so this searches for the first one of the quality. FindFirst takes no
    // message, and the warning is therefore logged separately.
    auto suit = suits.FindFirst([&](const auto& row) { return row.QualityLevel == quality; });
    if (!suit) Debug::LogWarning("GetSuitInfo: suit not found, quality = {0}", quality);
    return suit;
}

}  // namespace game
