#pragma once

#include "core/Names.h"
#include "engine/base/Ref.h"
#include "engine/base/maths/Bounds.h"

#include <string>
#include <vector>

namespace game {

class UIBindableItemDataLookup;

/// The interface of a list for its item slots.
class IItemList {
public:
    virtual ~IItemList() = default;

    /// The slots outside the list into which its items can be put.
    virtual const std::vector<Ref<UIBindableItemDataLookup>>& GetSelectionSlots() const = 0;
    /// The paths of the selection slots that accept the item.
    virtual std::vector<std::string> GetItemValidSelectionDataIDList(const std::string& itemDataID) const = 0;

    /// The slot for an item that returns to the list; null if the list is full.
    virtual UIBindableItemDataLookup* GetFirstAvailableSlot() const = 0;
    /// True if the slot is in the visible part of the list.
    virtual bool IsSlotVisible(const UIBindableItemDataLookup& slot) const = 0;
    /// Adds an item and returns its slot. Null if the item is shown already or the list is full.
    virtual UIBindableItemDataLookup* AddItem(const std::string& itemDataID) = 0;

    /// The box around the list's touchable area.
    virtual Bounds WorldBounds() const = 0;
};

}  // namespace game
