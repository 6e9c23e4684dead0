#pragma once

#include "features/alliance/legion/LegionData.h"

#include <array>

namespace game {

/// The data of the legion's screens. The alliance's data nodes call the setters after each update, and each setter
/// raises its notification on LegionEvent.
class LegionModel {
public:
    /// The badges' sprites, indexed by badge id.
    static constexpr std::array<const char*, 4> dicLegionSpriteName = {"Legion_Badge_Icon_1", "Legion_Badge_Icon_2",
                                                                       "Legion_Badge_Icon_3", "Legion_Badge_Icon_4"};

    bool isJoinedLegion = false;
    std::vector<SearchItemData> searchItemDatas;
    std::vector<ApplyItemData> applyItemDatas;
    LegionData legionData;
    /// The real time of the last request for the search list.
    double searchListTime = kLongAgo;

    static LegionModel& GetInstance();
    /// Empty for an unknown id.
    static std::string GetBadgeSprite(int32_t iconID);
    /// 0 for an unknown sprite.
    static int32_t GetBadgeId(std::string_view spriteName);

    void SetSearchItemData(const SharedRows<AllianceItem>& items);
    void SetApplyItemDatas(const SharedRows<AllianceApply>& applies);
    void SetAllianceAccount(const AllianceAccount& account);
    void SetLegionMembers(const SharedRows<AllianceMember>& members);
    /// Never removes a row: when a member leaves, LegionLogic requests the whole list again.
    void MergeLegionMembers(const SharedRows<AllianceMember>& members);
    void SetAllianceDetail(const AllianceDetail& detail);
    void SetAllianceApplys(const SharedRows<AllianceApply>& applies);
    void SetLegionMessages(const std::vector<AllianceMessage>& messages);

    /// Reads the values of the next level from the level table, which may arrive after the detail.
    void UpdateGrowth();

private:
    void SearchItemDatasProcess();
    void RankLegionMembers();
    void SetMember(const AllianceMember& member, const std::shared_ptr<LegionMemberData>& row);
    MessageItemData& GetLogDay(int32_t year, int32_t month, int32_t day);
};

}  // namespace game
