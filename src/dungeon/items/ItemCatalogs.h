/*
 * Gives each kind of item data its own catalogue type. The classes add nothing to ModelCatalog but
 * the model type, a name and access to the shared instance, so lookups such as GetModel work alike
 * for all of them. Separate classes keep the ids apart: the same number can mean one thing in
 * ItemCatalog and another in ItemAffixCatalog.
 */
#pragma once

#include "dungeon/items/DyeModel.h"
#include "dungeon/items/ItemAffixModel.h"
#include "dungeon/items/ItemModel.h"
#include "dungeon/items/LootListModel.h"
#include "dungeon/items/SpiritModel.h"
#include "shell/util/objects/ModelCatalog.h"

namespace game {

class ItemCatalog : public ModelCatalog<ItemModel> {
public:
    // The name is fixed here, so callers can't create this catalogue under another one.
    ItemCatalog() : ModelCatalog("Items") {}
    static ItemCatalog& Instance();
};

class EquipmentCatalog : public ModelCatalog<EquipmentModel> {
public:
    EquipmentCatalog() : ModelCatalog("Equipment") {}
    static EquipmentCatalog& Instance();
};

class ItemAffixCatalog : public ModelCatalog<ItemAffixModel> {
public:
    ItemAffixCatalog() : ModelCatalog("ItemAffixes") {}
    static ItemAffixCatalog& Instance();
};

class DyeCatalog : public ModelCatalog<DyeModel> {
public:
    DyeCatalog() : ModelCatalog("Dyes") {}
    static DyeCatalog& Instance();
};

class LootListCatalog : public ModelCatalog<LootListModel> {
public:
    LootListCatalog() : ModelCatalog("LootLists") {}
    static LootListCatalog& Instance();
};

class SpiritCatalog : public ModelCatalog<SpiritModel> {
public:
    SpiritCatalog() : ModelCatalog("Spirits") {}
    static SpiritCatalog& Instance();
};

class SpiritXPCurveCatalog : public ModelCatalog<SpiritXPCurveModel> {
public:
    SpiritXPCurveCatalog() : ModelCatalog("SpiritXPCurves") {}
    static SpiritXPCurveCatalog& Instance();
};

}  // namespace game
