/*
 * Turns a list of drops into flippies on the ground around an object. DropLoot gives each drop a
 * position by its index, Drop decides which kind of loot it becomes, and TakeFlippy fetches the
 * matching template from the pools. The setter called last fills the flippy and starts its tasks,
 * if its kind has any.
 */
#include "dungeon/objects/LootDrops.h"

#include "dungeon/items/ItemCatalogs.h"
#include "shell/pools/ObjectManager.h"
#include "shell/util/development/DebugSystem.h"

namespace game {

using DropData = QZ::Lumox::SocketData::DropData;

/// Null, and an error, if the pools lack the template.
static FlippyComponent* TakeFlippy(const std::string& path, const Vec3& position) {
    SceneObject* object = ObjectManager::GetNext(path, position);
    auto* flippy = object ? object->Get<FlippyComponent>() : nullptr;
    // Covers both a missing pool object and one without the component.
    if (!flippy) DebugSystem::LogError("Loot is lost, since " + path + " has no FlippyComponent");
    return flippy;
}

/// A drop is one thing only: gold goes before a spirit, and that before an item.
static void Drop(const DropData& drop, const Vec3& position) {
    DebugSystem::Log("Drop.SpiritId = " + ToText(drop.SpiritId));
    DebugSystem::Log("Drop.Gold = " + ToText(drop.Gold));
    if (drop.Gold >= 1) {
        if (auto* flippy = TakeFlippy("Bundles/VFX/FX_Gold_Drop", position)) flippy->SetGold(drop.Gold);
        return;
    }
    if (drop.SpiritId != 0) {
        // An unknown spirit still drops; SetSpirit gives it the lowest look.
        auto spirit = std::make_shared<SpiritInstance>(drop.SpiritId);
        DebugSystem::Log("Dropped spirit: " + (spirit->Model() ? spirit->Model()->internalName : "unknown"));
        if (auto* flippy = TakeFlippy("Bundles/VFX/FX_Relic_Flippy", position)) flippy->SetSpirit(spirit);
        return;
    }
    auto item = std::make_shared<ItemInstance>(drop.ItemId, drop.ItemLevel, static_cast<eItemRarity>(drop.Rarity),
                                               drop.AffixIds);
    // Ids that the catalogue lacks end here, without a flippy or an error.
    if (!item->Model()) return;
    std::string affixes;
    for (const int32_t id : item->AffixIds()) {
        // An affix without a model is left out of the log but stays in the item.
        if (const auto* affix = ItemAffixCatalog::Instance().GetModel(id)) affixes += "\n" + affix->affixName;
    }
    DebugSystem::Log("Dropped: " + item->Model()->itemName);
    DebugSystem::Log("Rarity: " + ToText(item->Rarity()));
    DebugSystem::Log("Affixes:" + affixes);
    if (auto* flippy = TakeFlippy("Bundles/VFX/FX_Treasure_Flippy", position)) flippy->SetItem(item);
}

// Doesn't shuffle the angles, and from the seventh drop on the directions repeat.
void DropLoot(const std::vector<DropData>& drops, const SceneObject& reference, const Simulator* rvoSimulator,
              eFlippyDistributionArc arc) {
    // Empty drops also use a position in the arc.
    for (int index = 0; index < static_cast<int>(drops.size()); ++index)
        Drop(drops[index], FlippyComponent::GetDistributedFlippyPosition(reference, index, rvoSimulator, arc));
}

}  // namespace game
