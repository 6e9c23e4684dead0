#pragma once

#include "engine/base/Delegate.h"
#include "engine/base/Value.h"
#include "engine/scene/Component.h"
#include "playerdata/widgets/slots/SlotClicks.h"

namespace game {

class UIInventoryBagLogic;

/// A cell of the bag or an equipment slot. A click shows the item's tooltip. A double click, or the tooltip's load
/// button, moves the item between the bag and a slot. Unlike UIBindableItemDataLookup, it isn't bound to a path: its
/// item is set with Put.
class UIBindableItem : public Component {
    DESCRIBE(UIBindableItem, Component)
public:
    Ref<UIInventoryBagLogic> m_OwnerList;
    bool IsSelectionSlot = false;
    std::string m_BagDataID = "inventory";
    /// If off, a single click is handled without delay.
    bool DoubleClickEnabled = true;
    bool TooltipEnabled = true;
    Delegate<void(UIBindableItem&, const UIUserInteractionEventArgs&)> OnUserInteraction;

    bool IsEmpty() const { return !m_ItemData; }
    /// The item's table; empty if there is no item.
    const Value& ItemData() const { return m_ItemData; }
    void Put(const Value& item);
    void Clear() { Put({}); }

    /// Moves the item to a selection slot. If that has an item, it returns to the bag.
    virtual void DoSelection(UIBindableItem* destination);
    virtual void DoSelectionComplete() {}
    /// Returns the item to the bag. Set clearData to false if another item is about to replace it.
    virtual void ClearSelection(bool clearData, bool refreshBag);
    virtual void DoClearSelection() {}
    virtual void OnToolTipSelection();
    virtual void OnDoubleClickSelection();
    virtual UIBindableItem* GetAvaliableSlot() const;
    virtual void UpdateUI() {}
    /// Shows the item moving to a slot, or to the bag if destination is null, and then calls onComplete.
    virtual void DefferedInteraction(UIBindableItem* /*destination*/, const Delegate<void()>& onComplete) {
        onComplete();
    }
    virtual void DisplayEmpty() {}

    void QueuePendingClicks();
    void RaiseOnUserInteraction(const UIUserInteractionEventArgs& interaction);
    void OnClick() override { QueuePendingClicks(); }
    void OnDisabled() override { clicks.Cancel(*this); }

protected:
    /// The path of the item in the player's data.
    std::string GetItemPath() const;

private:
    void ShowTooltip();

    Value m_ItemData;
    SlotClicks clicks;
};

/// Shows a copy of the item flying to its destination.
class UIBindableItemWithFly : public UIBindableItem {
    DESCRIBE(UIBindableItemWithFly, UIBindableItem)
public:
    Ref<SceneObject> backgroundVFXPrefab;
    Ref<SceneObject> trailVFXPrefab;
    /// The duration of a long flight, in seconds.
    float flyingTimer = 0.3f;
    /// Set for copies, which complete moves at once.
    bool isClone = false;

    void DefferedInteraction(UIBindableItem* destination, const Delegate<void()>& onComplete) override;
    void OnDisabled() override;

private:
    SceneObject& MakeFlyingCopy() const;

    Ref<SceneObject> flyingCopy;
};

}  // namespace game
