/*
 * Counts a level's loot on the HUD and opens a list of it while the counter is pressed. The first
 * level start that finds a player with an inventory ties this component to the inventory's three
 * events. Each event rewrites one number and replays its animations. A press reads the inventory
 * afresh to fill the list, and the release destroys it again.
 */
#include "dungeon/hud/fight/LootCollectedUI.h"

#include "characters/control/PlayerManager.h"
#include "dungeon/hud/modal/DungeonLootList.h"
#include "dungeon/inventory/InventoryComponent.h"
#include "engine/base/Describe.h"
#include "engine/ui/motion/TweenKinds.h"
#include "engine/ui/widgets/Label.h"
#include "shell/events/EventManager.h"
#include "shell/events/LevelEvents.h"
#include "shell/hierarchy/UIHierarchyHelper.h"

namespace game {

DESCRIBE_MEMBERS(LootCollectedUI, goldCollected, itemsCollected, spiritsCollected, goldIconTweener, itemIconTweener,
                 spiritIconTweener, goldLabelTweener, itemLabelTweener, spiritLabelTweener, dungeonLootPrefab)

void LootCollectedUI::OnCreated() {
    EventManager::AddListener(this, &LootCollectedUI::OnLevelStart);
}

void LootCollectedUI::OnStarted() {
    // The three labels are used without a check here and in the event handlers, so they must be
    // assigned. The tweens and the prefab may be null.
    for (const Ref<Label>& count : {goldCollected, itemsCollected, spiritsCollected}) count->SetText(0);
}

void LootCollectedUI::OnLevelStart(const LevelStartEvent&) {
    const SceneObject* player = PlayerManager::LocalPlayerGameObject();
    _inventoryComponent = player ? player->Get<InventoryComponent>() : nullptr;
    // Without an inventory the listener stays in place, and the next level start tries again. Once
    // one is found the listener goes, so the handlers below are added a single time.
    if (!_inventoryComponent) return;
    EventManager::RemoveListener(this, &LootCollectedUI::OnLevelStart);
    _inventoryComponent->onGoldChange.Add(this, &LootCollectedUI::OnGoldGained);
    _inventoryComponent->LootedItemEvent.Add(this, &LootCollectedUI::OnItemLooted);
    _inventoryComponent->SpiritLootedEvent.Add(this, &LootCollectedUI::OnSpiritLooted);
    // This is the baseline for the gold label: with 120 at the start, a new total of 150 is shown
    // as 30.
    _initialGold = _inventoryComponent->Gold();
}

static void Pop(const Ref<TweenScale>& icon, const Ref<TweenScale>& label) {
    for (const Ref<TweenScale>& tween : {icon, label}) {
        if (!tween) continue;
        // Starting from the beginning lets a second find replay the animation even while the first
        // is still running.
        tween->ResetToBeginning();
        tween->PlayForward();
    }
}

void LootCollectedUI::OnGoldGained(int32_t newGold) {
    goldCollected->SetText(newGold - _initialGold);
    Pop(goldIconTweener, goldLabelTweener);
}

void LootCollectedUI::OnItemLooted(const std::shared_ptr<ItemInstance>&) {
    // The number is read from the inventory and not counted up here, so it can't drift from what
    // the inventory holds.
    itemsCollected->SetText(_inventoryComponent->NewItemsCount());
    Pop(itemIconTweener, itemLabelTweener);
}

void LootCollectedUI::OnSpiritLooted(const std::shared_ptr<SpiritInstance>&) {
    spiritsCollected->SetText(_inventoryComponent->TempSpiritInventoryCount());
    Pop(spiritIconTweener, spiritLabelTweener);
}

int32_t LootCollectedUI::GetGoldGained() const {
    return _inventoryComponent ? _inventoryComponent->TemporaryGold() : 0;
}

void LootCollectedUI::OnPress(bool isPressed) {
    if (!isPressed) return HideDetails();
    auto* ui = UIHierarchyHelper::Instance();
    // An instance that is still open blocks a second one, which would otherwise replace the only
    // reference to the first.
    if (!ui || !dungeonLootPrefab || dungeonLootInstance) return;
    dungeonLootInstance = ui->LoadAndPlace(*dungeonLootPrefab, eUIType::HUD_Static, ScreenSide::Center);
    if (!dungeonLootInstance) return;
    // The template is a hidden part of the counter.
    dungeonLootInstance->SetActive(true);
    auto* loot = dungeonLootInstance->GetBelow<DungeonLootList>();
    if (!loot || !_inventoryComponent) return;
    loot->AddItems(_inventoryComponent->GetNewItems());
    // The empty second argument means that it isn't known which spirits were seen before, so none
    // is marked as new.
    loot->AddSpirits(_inventoryComponent->TempSpiritInventory(), {});
}

// Runs on release and when the component is disabled, so the list doesn't stay open if the counter
// vanishes under the finger. Calling it with nothing open does no harm.
void LootCollectedUI::HideDetails() {
    if (dungeonLootInstance) Destroy(dungeonLootInstance.Get());
    dungeonLootInstance = nullptr;
}

}  // namespace game
