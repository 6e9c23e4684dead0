#pragma once

#include "core/Names.h"
#include "engine/base/Enum.h"

#include <cstdint>
#include <string>
#include <string_view>

namespace VQ::DataCache {
struct GuideInfo;
}

namespace game {

ENUM(eItemsActionType, None = 0, HaveEconomy, HaveBuddy, HaveBuddyShard, EquipLoad, BuddyWork)

/// A row of the two step guides, with the conditions under which it starts.
struct GuideStepData {
    static constexpr int32_t kOpen = 0;
    static constexpr int32_t kForced = 1;

    int32_t guide_id = 0;
    /// The id of the row at which the guide resumes after a failure.
    int32_t rollback_id = 0;
    int32_t next_id = 0;
    int32_t fore_id = 0;
    int32_t type = kOpen;
    /// When the step starts after the previous one: "now", "late_1" (on the next screen) or "late_2" (like "late_1",
    /// but with all input blocked until then).
    std::string trigger_type;
    /// The class name of the step, or "default".
    std::string excute_type;
    /// Negative for any level.
    int32_t level = 0;
    int32_t hall_level = 0;
    std::string campaign_id;
    /// "1001=0" while task 1001 is running, "1001=1" when it is finished.
    std::string task_id;
    /// [{"type": "HaveEconomy", "items": [{"id": "1001", "num": 2}]}]
    std::string items;
    std::string townid;
    std::string tips;
    /// A part of the screen's name, and the target's path below that screen.
    std::string view;
    std::string target_path;
    std::string parameter;
    int32_t tips_anchor = 0;

    static GuideStepData From(const VQ::DataCache::GuideInfo& row);

    bool IsInView(std::string_view viewName) const { return viewName.find(view) != std::string_view::npos; }
    /// The task or activity that lists show first during this step; 0 for none.
    int32_t GetTask() const;
    int32_t GetActivity() const { return hall_level; }

    bool EnoughCondition() const;
    /// Forced steps require exactly this level, the others at least this level.
    bool EnoughLevel() const;
    bool EnoughTask() const;
    bool EnoughItems() const;

    // The count must match exactly: a step is written for one moment of a new player's game.
    static bool EnoughHaveEconomy(const std::string& id, int32_t num);
    static bool EnoughHaveBuddy(const std::string& id);
    /// The id "1" means the player's own hero.
    static bool EnoughHaveBuddyShard(const std::string& id, int32_t num);
    static bool EnoughEquipLoad(const std::string& id);
    static bool EnoughBuddyWork(const std::string& id);
};

}  // namespace game
