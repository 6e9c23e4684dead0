/*
 * Turns a loot list into the table for the server. The filter tree is flattened first; then each
 * outcome adds one entry to the distributions and one to the weights, so both lists must grow
 * together and keep their order.
 */
#include "dungeon/items/LootListModel.h"

#include "dungeon/items/ItemModel.h"
#include "dungeon/items/SpiritModel.h"
#include "engine/base/Describe.h"

namespace game {

DESCRIBE_MEMBERS(LootListModel, listName, classGuarenteeRate, filter, lootListType)

Table LootListModel::GetServerData() const {
    List distributions;
    List weights;
    // A list without a tree still sends both lists, empty.
    if (filter) {
        for (const LootDistribution& outcome : filter->GetLootDistribution()) {
            List items;
            for (const Ref<ItemModel>& item : outcome.items) items.Add(item->id);
            distributions.Add(Table{{"rarity", outcome.rarity},
                                    {"items", items},
                                    {"spirit", outcome.spirit ? outcome.spirit->id : 0},
                                    {"minGold", outcome.minGold},
                                    {"maxGold", outcome.maxGold},
                                    {"taggedClass", outcome.classTag}});
            weights.Add(outcome.weight);
        }
    }
    // The base supplies the plain fields named by ServerDataFields.
    Table data = BaseDataModel::GetServerData();
    data.Set("classGuarenteeRate", classGuarenteeRate);
    data.Set("distributions", distributions);
    data.Set("distributionWeights", weights);
    return data;
}

}  // namespace game
