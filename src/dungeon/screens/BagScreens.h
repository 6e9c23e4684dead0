#pragma once

#include "dungeon/screens/SpiritScreen.h"

namespace engine {
class Sprite;
}

namespace game {

/// An item or spirit in a bag. Dropped on the trash slot, it is sold.
class BagItem : public CorvaneDragDropItem {
    DESCRIBE(BagItem, CorvaneDragDropItem)
public:
    Ref<Sprite> frame;
    Ref<Sprite> icon;
    Ref<Label> level;
    Delegate<void()> onSell;

protected:
    void OnDragDropRelease(SceneObject* surface) override;
};

/// The items that the hero carries.
class ManageItemsUI : public CorvaneDragDropInventory {
    DESCRIBE(ManageItemsUI, CorvaneDragDropInventory)
public:
    void UpdateInventory() override;
    void BuyEmptySlots() override;

    void OnCreated() override;
};

/// The hero's spirits.
class ManageSpiritsUI : public SpiritScreen {
    DESCRIBE(ManageSpiritsUI, SpiritScreen)
public:
    void UpdateInventory() override;
    void BuyEmptySlots() override;

    void OnCreated() override;
};

}  // namespace game
