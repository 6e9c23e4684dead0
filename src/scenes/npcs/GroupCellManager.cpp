/*
 * Keeps ids of objects by ground cell and reports cells that come into or leave the 3 x 3 block
 * around an observer. ObjectIn() and ObjectLeave() maintain the contents without raising onShow;
 * Update() compares the old and new blocks and raises it through ShowCell().
 */
#include "scenes/npcs/GroupCellManager.h"

#include "engine/base/text/Format.h"

#include <algorithm>

namespace game {

std::string GroupCellKey::FormatCellKey() const {
    return Format("{0},{1}", X, Z);
}

bool GroupCellKey::IsShowing(const std::optional<GroupCellKey>& Center) const {
    return Center && std::abs(X - Center->X) <= 1 && std::abs(Z - Center->Z) <= 1;
}

static GroupCellKey GetKey(const Vec3& position) {
    // Positions come from the server, and must fit an integer.
    constexpr float kFarthestCell = 1e6f;
    // The clamp comes before the cast, because converting a float that doesn't fit is undefined.
    // The cast drops the fraction: 25 gives cell 2, and -25 gives cell -2.
    const auto toCell = [&](float at) {
        return int32_t(std::clamp(at / GroupCellManager::kCellSize, -kFarthestCell, kFarthestCell));
    };
    return {toCell(position.x), toCell(position.z)};
}

static std::vector<GroupCellKey> GetBlock(const GroupCellKey& centre) {
    std::vector<GroupCellKey> block;
    for (int32_t x = centre.X - 1; x <= centre.X + 1; ++x) {
        for (int32_t z = centre.Z - 1; z <= centre.Z + 1; ++z) block.push_back({x, z});
    }
    return block;
}

// Adding an id twice to one cell has no effect, but an id in another cell isn't removed from
// there; that takes ObjectLeave().
GroupCellKey GroupCellManager::ObjectIn(const std::string& id, const Vec3& position) {
    const GroupCellKey key = GetKey(position);
    // A cell that is made inside the visible block counts as shown, or its NPCs would never be hidden again.
    auto& objects = m_Cells.try_emplace(key, GroupCell{{}, IsCellShowing(key)}).first->second.m_Objects;
    if (std::ranges::find(objects, id) == objects.end()) objects.push_back(id);
    return key;
}

std::optional<GroupCellKey> GroupCellManager::ObjectLeave(const std::string& id) {
    for (auto& [key, cell] : m_Cells) {
        if (std::erase(cell.m_Objects, id) > 0) return key;
    }
    return {};
}

void GroupCellManager::Update(const Vec3& observer) {
    const GroupCellKey centre = GetKey(observer);
    if (m_ShowingCellKey == centre) return;
    // The new centre is stored first, so IsCellShowing() below tests the new block. From (0,0) to
    // (1,0), the cells with X 2 are shown, those with X -1 are hidden, and the rest are left
    // alone.
    const std::optional<GroupCellKey> previous = std::exchange(m_ShowingCellKey, centre);
    for (const GroupCellKey& key : GetBlock(centre)) ShowCell(key, true);
    if (!previous) return;
    for (const GroupCellKey& key : GetBlock(*previous)) {
        if (!IsCellShowing(key)) ShowCell(key, false);
    }
}

void GroupCellManager::ShowCell(const GroupCellKey& key, bool state) {
    const auto cell = m_Cells.find(key);
    if (cell == m_Cells.end() || cell->second.m_Showing == state) return;
    cell->second.m_Showing = state;
    // A copy, so that a listener may add or remove objects while the loop runs.
    const std::vector<std::string> locators = cell->second.m_Objects;
    for (const std::string& locator : locators) onShow(locator, state);
}

void GroupCellManager::Clear() {
    m_Cells.clear();
    m_ShowingCellKey.reset();
}

}  // namespace game
