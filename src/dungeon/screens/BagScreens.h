#pragma once

#include "dungeon/screens/SpiritScreen.h"

namespace engine {
class Sprite;
}

namespace game {

/// An item or spirit in a bag. A tap opens its tooltip. Dropping it on the trash slot sells it.
class BagItem : public CorvaneDragDropItem {
    DESCRIBE(BagItem, CorvaneDragDropItem)
public:
    Ref<Sprite> frame;
    Ref<Sprite> icon;
    Ref<Label> level;
    /// The lines of the tooltip.
    std::string details;
    /// Called when the player has confirmed it.
    QZ::Action<> onSell;

    void Show(const std::string& displayName, int itemLevel, int value);
    void OnClick() override;

protected:
    void OnDragDropRelease(SceneObject* surface) override;

private:
    void AskToSell() const;

    std::string name;
    int sellValue = 0;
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
