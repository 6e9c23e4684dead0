#pragma once

#include "dungeon/items/LootListModel.h"
#include "dungeon/objects/FlippyComponent.h"
#include "dungeon/services/SocketData.h"

#include <optional>

namespace game {

class DestructibleComponent;

/// Lets a chest or a breakable object scatter the server's loot when it is opened or destroyed.
class TreasureDropComponent : public Component {
    DESCRIBE(TreasureDropComponent, Component)
public:
    eFlippyDistributionArc distributionArc = eFlippyDistributionArc::FullCircle;
    std::vector<int32_t> lootListIDs;
    /// Become lootListIDs when the component is created.
    std::vector<Ref<LootListModel>> lootLists;
    /// The drops for the local player. Empty if the server has assigned no loot.
    std::optional<std::vector<QZ::Lumox::SocketData::DropData>> PredeterminedDrops;

    void FixIDs();
    /// Drops the loot. Further calls do nothing.
    void Loot(SceneObject* player);

    void OnCreated() override;

private:
    Ref<InteractableComponent> _interactable;
    bool _hasBeenOpened = false;
};

}  // namespace game
