#pragma once

#include "core/Names.h"
#include "engine/base/Delegate.h"
#include "engine/base/maths/Maths.h"

#include <map>
#include <optional>
#include <string>
#include <vector>

namespace game {

struct GroupCellKey {
    int32_t X = 0;
    int32_t Z = 0;

    /// Such as "3,-1".
    std::string FormatCellKey() const;
    /// True in the 3 x 3 block around the centre.
    bool IsShowing(const std::optional<GroupCellKey>& Center) const;
    auto operator<=>(const GroupCellKey&) const = default;
};

/// Sorts NPCs into square cells on the ground, and reports when cells enter or leave the observer's surroundings.
class GroupCellManager {
public:
    static constexpr float kCellSize = 10;

    /// For each NPC of a cell that is shown or hidden.
    Delegate<void(const std::string& locator, bool state)> onShow;

    GroupCellKey ObjectIn(const std::string& id, const Vec3& position);
    /// Removes an NPC, and returns the cell that it was in, if any.
    std::optional<GroupCellKey> ObjectLeave(const std::string& id);
    bool IsCellShowing(const GroupCellKey& key) const { return key.IsShowing(m_ShowingCellKey); }
    void Update(const Vec3& observer);
    void ShowCell(const GroupCellKey& key, bool state);
    void Clear();

private:
    struct GroupCell {
        std::vector<std::string> m_Objects;
        bool m_Showing = false;
    };

    std::map<GroupCellKey, GroupCell> m_Cells;
    /// The observer's cell; none before the first update.
    std::optional<GroupCellKey> m_ShowingCellKey;
};

}  // namespace game
