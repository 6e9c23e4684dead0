/*
 * Keeps spirits in a fixed number of slots. Taking a spirit out leaves its slot empty, so the
 * others keep their indexes.
 */
#include "dungeon/items/SpiritSet.h"

#include <algorithm>

namespace game {

std::shared_ptr<SpiritInstance> SpiritSet::GetSpirit(int32_t slotIndex) const {
    // std::cmp_less compares by value, so a negative index would pass it and needs a check of its
    // own.
    return slotIndex >= 0 && std::cmp_less(slotIndex, spirits.size()) ? spirits[slotIndex] : nullptr;
}

void SpiritSet::SetSpirit(int32_t slotIndex, std::shared_ptr<SpiritInstance> spirit) {
    if (slotIndex >= 0 && std::cmp_less(slotIndex, spirits.size())) spirits[slotIndex] = std::move(spirit);
}

void SpiritSet::Remove(const SpiritInstance* spirit) {
    if (!spirit) return;
    // Compares addresses: a copy with the same UID doesn't match.
    const auto slot = std::ranges::find(spirits, spirit, &std::shared_ptr<SpiritInstance>::get);
    if (slot != spirits.end()) slot->reset();
}

SpiritList SpiritSet::GetSpiritList() const {
    SpiritList list;
    std::ranges::copy_if(spirits, std::back_inserter(list), [](const auto& spirit) { return spirit != nullptr; });
    return list;
}

}  // namespace game
