/*
 * Holds one catalogue of each kind in a file-local Global, and each Instance() returns its own, so
 * all callers share the same object. A new kind needs both a Global and an Instance() here.
 */
#include "dungeon/items/ItemCatalogs.h"

#include "engine/base/Global.h"

namespace game {

static Global<ItemCatalog> items;
static Global<EquipmentCatalog> equipment;
static Global<ItemAffixCatalog> affixes;
static Global<DyeCatalog> dyes;
static Global<LootListCatalog> lootLists;
static Global<SpiritCatalog> spirits;
static Global<SpiritXPCurveCatalog> xpCurves;

ItemCatalog& ItemCatalog::Instance() {
    return *items;
}

EquipmentCatalog& EquipmentCatalog::Instance() {
    return *equipment;
}

ItemAffixCatalog& ItemAffixCatalog::Instance() {
    return *affixes;
}

DyeCatalog& DyeCatalog::Instance() {
    return *dyes;
}

LootListCatalog& LootListCatalog::Instance() {
    return *lootLists;
}

SpiritCatalog& SpiritCatalog::Instance() {
    return *spirits;
}

SpiritXPCurveCatalog& SpiritXPCurveCatalog::Instance() {
    return *xpCurves;
}

}  // namespace game
