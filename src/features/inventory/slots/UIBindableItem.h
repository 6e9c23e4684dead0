#pragma once

#include "engine/base/Delegate.h"
#include "engine/base/Value.h"
#include "engine/frame/Task.h"
#include "engine/scene/Component.h"
#include "playerdata/widgets/slots/ItemInteraction.h"

#include <optional>

namespace game {

class UIInventoryBagLogic;
struct OnLoadClick;

/// A cell of the bag or an equipment slot. A click shows the item's tooltip; a double click or the tooltip's load
/// button moves the item to the other side. Unlike UIBindableItemDataLookup, it is handed its item and bound to no
/// path.
class UIBindableItem : public Component {
    DESCRIBE(UIBindableItem, Component)
public:
    static constexpr float CLICKS_QUEUE_DURATION = 0.35f;

    Ref<UIInventoryBagLogic> m_OwnerList;
    bool IsSelectionSlot = false;
    std::string m_BagDataID = "inventory";
    /// Without it, a click counts at once.
    bool DoubleClickEnabled = true;
    bool TooltipEnabled = true;
    Delegate<void(UIBindableItem&, const UIUserInteractionEventArgs&)> OnUserInteraction;

    bool IsEmpty() const { return !m_ItemData; }
    /// The item's table, or none.
    const Value& ItemData() const { return m_ItemData; }
    void Put(const Value& item);
    void Clear() { Put({}); }

    /// Moves the item into a selection slot, whose former item goes back to the bag.
    virtual void DoSelection(UIBindableItem* destination);
    virtual void DoSelectionComplete() {}
    /// Sends the item back to the bag. Without clearData, another item is about to take its place.
    virtual void ClearSelection(bool clearData, bool refreshBag);
    virtual void DoClearSelection() {}
    virtual void OnToolTipSelection();
    virtual void OnDoubleClickSelection();
    virtual UIBindableItem* GetAvaliableSlot() const;
    virtual void UpdateUI() {}
    /// Shows the item's way to a slot, or without one to the bag, and calls back when it is there.
    virtual void DefferedInteraction(UIBindableItem* /*destination*/, const Delegate<void()>& onComplete) {
        onComplete();
    }
    virtual void DisplayEmpty() {}

    void QueuePendingClicks();
    void RaiseOnUserInteraction(const UIUserInteractionEventArgs& interaction);
    void OnClick() override { QueuePendingClicks(); }
    void OnDisabled() override { clickCount = 0; }

protected:
    /// The path of the item in the player's data.
    std::string GetItemPath() const;

private:
    Task WaitForSecondClick();
    void ProcessPendingUserInteraction();
    void ShowTooltip();
    void HandleLoadClick(const OnLoadClick& event);

    Value m_ItemData;
    int32_t clickCount = 0;
    TaskHandle clickWait;
};

/// Lets a copy of the item fly to where it goes.
class UIBindableItemWithFly : public UIBindableItem {
    DESCRIBE(UIBindableItemWithFly, UIBindableItem)
public:
    Ref<SceneObject> backgroundVFXPrefab;
    Ref<SceneObject> trailVFXPrefab;
    /// The seconds of a long flight.
    float flyingTimer = 0.3f;
    /// A copy completes its moves at once.
    bool isClone = false;

    void DefferedInteraction(UIBindableItem* destination, const Delegate<void()>& onComplete) override;

private:
    SceneObject& MakeFlyingCopy() const;
};

}  // namespace game
