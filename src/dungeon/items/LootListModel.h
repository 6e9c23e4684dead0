#pragma once

#include "dungeon/items/LootListFilter.h"

namespace game {

ENUM(eLootListType, Spirit = 0, Equipment)

/// The possible loot of a kill, a chest or a relic machine. The server chooses from it.
class LootListModel : public BaseDataModel {
    DESCRIBE(LootListModel, BaseDataModel)
public:
    std::string listName = "New Loot List";
    float classGuarenteeRate = 0;
    /// The root of the tree.
    Ref<LootListFilter> filter;
    eLootListType lootListType = eLootListType::Spirit;

    const std::string& GetName() const override { return listName; }
    Table GetServerData() const override;

protected:
    std::vector<std::string_view> ServerDataFields() const override { return {"listName"}; }
};

}  // namespace game
