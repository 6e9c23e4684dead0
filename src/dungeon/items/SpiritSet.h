#pragma once

#include "dungeon/items/SpiritInstance.h"

namespace game {

/// The slots in which a character arranges spirits. A copy holds the same spirits.
class SpiritSet {
public:
    explicit SpiritSet(size_t slotCount = 0) : spirits(slotCount) {}

    /// Null for an empty or invalid slot.
    std::shared_ptr<SpiritInstance> GetSpirit(int32_t slotIndex) const;
    /// Null empties the slot. Does nothing for an invalid slot.
    void SetSpirit(int32_t slotIndex, std::shared_ptr<SpiritInstance> spirit);
    /// Empties the first slot that holds this very spirit.
    void Remove(const SpiritInstance* spirit);
    /// The spirits without the empty slots.
    SpiritList GetSpiritList() const;

    /// All slots, also the empty ones.
    size_t size() const { return spirits.size(); }
    auto begin() const { return spirits.begin(); }
    auto end() const { return spirits.end(); }

private:
    SpiritList spirits;
};

}  // namespace game
