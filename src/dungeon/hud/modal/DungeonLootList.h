#pragma once

#include "dungeon/items/ItemInstance.h"
#include "dungeon/items/SpiritInstance.h"
#include "engine/scene/SceneObject.h"

#include <optional>

namespace engine {
class Sprite;
}

namespace game {

/// An item or spirit that was found in a dungeon.
class DungeonLootIcon : public Component {
    DESCRIBE(DungeonLootIcon, Component)
public:
    Ref<Sprite> frame;
    Ref<Sprite> icon;
    /// Shown if the player has never had this kind of spirit before.
    Ref<SceneObject> newMark;
};

/// Shows what was found in a dungeon.
class DungeonLootList : public Component {
    DESCRIBE(DungeonLootList, Component)
public:
    Ref<DungeonLootIcon> lootTemplate;

    void AddItems(const ItemList& items);
    /// Marks spirits as new if seenBefore is given and lacks their ids.
    void AddSpirits(const SpiritList& spirits, const std::optional<std::vector<int32_t>>& seenBefore);

private:
    void Add(const std::string& frame, const std::string& icon, bool isNew);
};

}  // namespace game
