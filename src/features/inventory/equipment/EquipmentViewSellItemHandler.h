#pragma once

#include "features/common/items/UIDynamicShowItem.h"
#include "features/inventory/equipment/EquipmentViewParts.h"
#include "playerdata/widgets/lists/UIListDataLookup.h"
#include "playerdata/widgets/slots/GAMUIBindableItemDataLookup.h"

namespace engine {
class Grid;
class Toggle;
}  // namespace engine

namespace game {

/// A slot of a data-bound bag with a sell mode. Also stores the item's location in the player's data.
class EquipmentViewUIBindableItem : public GAMUIBindableItemDataLookup {
    DESCRIBE(EquipmentViewUIBindableItem, GAMUIBindableItemDataLookup)
public:
    /// Both are optional.
    Ref<SceneObject> SellIcon;
    Ref<SceneObject> UnlockNoticeLabel;

    bool SellModeEnabled() const { return sellModeEnabled; }
    /// Has no effect for items that can't be sold.
    void SetSellModeEnabled(bool value);
    bool IsSellable() const;

    UIBindableItemDataLookup* DoSelection(const std::string& selectionDataID, bool predictDestinationOnly) override;
    UIBindableItemDataLookup* ClearSelection(bool predictDestinationOnly, bool clearCachedData) override;
    void Clear() override;
    void ShowUnlockNotice() override;
    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
    void OnStarted() override;

private:
    bool sellModeEnabled = false;
};

/// Lets the player sell items from a data-bound bag. In sell mode, a click writes the item's path at this lookup's own
/// path, and opens the popup. The list at its second path has the id of an item that can be recycled.
class EquipmentViewSellItemHandler : public DataLookup {
    DESCRIBE(EquipmentViewSellItemHandler, DataLookup)
public:
    Ref<UIListDataLookup> ItemsList;
    Ref<SceneObject> SellPopup;
    Ref<SceneObject> RecycleButton;
    /// What the player gets for recycling the piece.
    Ref<UIDynamicShowItem> RecycledItems;
    Ref<Grid> ButtonsGrid;
    Ref<Toggle> sellSwitch;
    Ref<UIServerRequest> sellRequest, recycleRequest;
    Ref<EquipmentViewSoundHandler> sounds;

    static bool SellModeEnabled();
    void OnSellToggleValueChange() { SetSellMode(!SellModeEnabled()); }
    void OpenSellPopup();
    void CloseSellPopup() { SellPopup->SetActive(false); }
    void OnSellClick() { Send(*sellRequest); }
    void OnRecycleClick() { Send(*recycleRequest); }

    void OnStarted() override;
    void OnDisabled() override { SetSellMode(false); }

private:
    void SetSellMode(bool isOn);
    void Send(UIServerRequest& request);
    void OnItemUserInteraction(UIBindableItemDataLookup& slot, const UIUserInteractionEventArgs& interaction);
};

}  // namespace game
