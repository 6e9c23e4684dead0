#pragma once

#include "features/alliance/data/AllianceDetail.h"

namespace game {

struct LegionMemberData {
    int64_t uid = 0;
    std::string memberName;
    int32_t level = 0;
    eAllianceMemberRole dutyType{};
    int32_t donate = 0;
    /// The time when the member went offline, in seconds since the epoch; 0 while online.
    double offlineTime = 0;
    int32_t offlineHour = 0;
    int32_t todayDonateTimes = 0;
    /// The id of the rank's name, since the player may change the language; empty for an unknown rank.
    std::string dutyTypeStr;
};

/// A legion in the search list.
struct SearchItemData {
    int32_t id = 0;
    std::string legionName;
    int32_t legionLevel = 0;
    int32_t currentPeopleNum = 0;
    int32_t maxPeopleNum = 0;
    int32_t conditionLevel = 0;
    bool isNeedApprove = false;
    /// True if the player can apply now.
    bool isReachCondition = false;
    bool isHasApplyed = false;
    int32_t totalExp = 0;
    std::string iconSpriteName;
};

/// An application that the player has sent to a legion.
struct ApplyItemData {
    int32_t legionID = 0;
    double applyTime = 0;
};

/// An application to the player's legion.
struct RequestJoinData {
    int64_t approveID = 0;
    std::string name;
    int32_t level = 0;
};

/// An entry of the legion's log.
struct MessageCellData {
    int32_t hour = 0;
    int32_t min = 0;
    std::string content;
};

/// The entries of one day in the legion's log.
struct MessageItemData {
    int32_t year = 0;
    int32_t month = 0;
    int32_t day = 0;
    std::vector<MessageCellData> listCell;

    bool IsContain(int32_t y, int32_t m, int32_t d) const { return year == y && month == m && day == d; }
};

/// The initial time stamp of requests that are limited to one per interval.
inline constexpr double kLongAgo = -300;

/// The data of the player's legion, for its screens.
struct LegionData {
    static constexpr int32_t kDonationsPerDay = 5;
    static constexpr int32_t kMailsPerDay = 5;

    int32_t legionID = 0;
    int32_t legionIconID = 0;
    std::string legionName;
    int32_t legionLevel = 0;
    int32_t currentPeopleNum = 0;
    int32_t maxPeopleNum = 0;
    int32_t conditionLevel = 0;
    bool isNeedApprove = false;
    std::string notice;
    int32_t currentExp = 0;
    /// The experience required for the next level, and the maximum number of members at that level.
    int32_t growupExp = 0;
    int32_t growupMaxPeopleNum = 0;
    int32_t mailTimes = 0;
    std::string ownerName;
    int64_t ownerUID = 0;
    std::string legionIconSptName;
    /// The local player's row; null until a member list with it has arrived.
    std::shared_ptr<LegionMemberData> userMemberData;
    SharedRows<LegionMemberData> listMember;
    std::vector<RequestJoinData> listRequestJoin;
    /// The time of the newest log entry, in seconds since the epoch.
    double messageLastTime = 0;
    /// The real time when the log was last requested or extended.
    double messageLastRuntimeTime = kLongAgo;
    std::vector<MessageItemData> listMessageItem;

    std::shared_ptr<LegionMemberData> FindMember(int64_t uid) const {
        return FindRow(listMember, &LegionMemberData::uid, uid);
    }
};

}  // namespace game
