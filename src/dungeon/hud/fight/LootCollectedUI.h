#pragma once

#include "core/Names.h"
#include "engine/scene/SceneObject.h"

#include <memory>

namespace engine {
class Label;
class TweenScale;
}  // namespace engine

namespace game {

class InventoryComponent;
class ItemInstance;
class SpiritInstance;
struct LevelStartEvent;

/// Shows the numbers of gold, items and spirits that the player has found in this level. A touch shows the details.
class LootCollectedUI : public Component {
    DESCRIBE(LootCollectedUI, Component)
public:
    Ref<Label> goldCollected;
    Ref<Label> itemsCollected;
    Ref<Label> spiritsCollected;
    // The animations for an icon or a number that has changed.
    Ref<TweenScale> goldIconTweener;
    Ref<TweenScale> itemIconTweener;
    Ref<TweenScale> spiritIconTweener;
    Ref<TweenScale> goldLabelTweener;
    Ref<TweenScale> itemLabelTweener;
    Ref<TweenScale> spiritLabelTweener;
    Ref<SceneObject> dungeonLootPrefab;

    void OnGoldGained(int32_t newGold);
    void OnItemLooted(const std::shared_ptr<ItemInstance>& item);
    void OnSpiritLooted(const std::shared_ptr<SpiritInstance>& spirit);
    /// The gold of this level, or 0 before there is a player.
    int32_t GetGoldGained() const;

    void OnCreated() override;
    void OnStarted() override;
    void OnPress(bool isPressed) override;
    void OnDisabled() override { HideDetails(); }

private:
    void OnLevelStart(const LevelStartEvent& event);
    void HideDetails();

    int32_t _initialGold = 0;
    Ref<InventoryComponent> _inventoryComponent;
    Ref<SceneObject> dungeonLootInstance;
};

}  // namespace game
