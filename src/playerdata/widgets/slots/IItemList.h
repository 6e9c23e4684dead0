#pragma once

#include "core/Names.h"
#include "engine/base/Bounds.h"
#include "engine/base/Ref.h"

#include <string>
#include <vector>

namespace game {

class UIBindableItemDataLookup;

/// What an item slot asks of the list that it belongs to.
class IItemList {
public:
    virtual ~IItemList() = default;

    /// The slots beside the list that its items can be chosen into.
    virtual const std::vector<Ref<UIBindableItemDataLookup>>& GetSelectionSlots() const = 0;
    /// The paths of those that take the item.
    virtual std::vector<std::string> GetItemValidSelectionDataIDList(const std::string& itemDataID) const = 0;

    /// Where an item goes that comes back; null when the list is full.
    virtual UIBindableItemDataLookup* GetFirstAvailableSlot() const = 0;
    /// Whether the slot lies in the part of the list that is seen.
    virtual bool IsSlotVisible(const UIBindableItemDataLookup& slot) const = 0;
    /// Shows one more item and gives its slot; null when it is shown already or there is no room.
    virtual UIBindableItemDataLookup* AddItem(const std::string& itemDataID) = 0;

    /// The box around all that a finger can touch of it.
    virtual Bounds WorldBounds() const = 0;
};

}  // namespace game
