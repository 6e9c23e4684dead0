/*
 * Turns the alliance nodes into the data that the legion's screens show, and tells them about each
 * change. Each setter copies from a node into legionData or the search list, sorts or derives what
 * depends on it, and raises its event last, so handlers see finished data. SetAllianceAccount
 * governs the lifetime of legionData: it resets it when the player leaves or changes legion. The
 * search list depends on two inputs, the alliances found and the player's applications, and is
 * evaluated again when either arrives.
 */
#include "features/alliance/legion/LegionModel.h"

#include "content/texts/Localizer.h"
#include "core/runtime/Time.h"
#include "engine/ui/text/SymbolText.h"
#include "features/alliance/AllianceUtil.h"
#include "features/alliance/data/AllianceConfig.h"
#include "features/alliance/legion/LegionEvent.h"
#include "features/common/LocalTime.h"
#include "gamedata/templates/economy/BalanceResourceUtil.h"

namespace game {

using namespace QZ;

namespace {

/// Unlike std::sort, works without a strict weak ordering: online members come first, but higher roles do, too.
template <class Row, class ShouldSwap>
void ExchangeSort(std::vector<Row>& rows, const ShouldSwap& shouldSwap) {
    // shouldSwap(first, later) returns true if the later row belongs in front. For descending
    // order, 10, 30, 20 becomes 30, 10, 20 in the first pass and 30, 20, 10 in the second. The
    // loops end whatever the predicate answers, but the cost is quadratic and equal rows may
    // change places.
    for (size_t i = 0; i < rows.size(); ++i) {
        for (size_t j = i + 1; j < rows.size(); ++j) {
            if (shouldSwap(rows[i], rows[j])) std::swap(rows[i], rows[j]);
        }
    }
}

const char* GetDutyTextId(eAllianceMemberRole role) {
    switch (role) {
        case eAllianceMemberRole::Member: return "ID_LEGION_DUTY_MEMBER";
        case eAllianceMemberRole::Admin: return "ID_LEGION_DUTY_ADMIN";
        case eAllianceMemberRole::ExtraOwner: return "ID_LEGION_DUTY_EXTRA_OWNER";
        case eAllianceMemberRole::Owner: return "ID_LEGION_DUTY_OWNER";
    }
    // Reachable, because the role is cast from the server's number without a range check: 0 or 5
    // ends up here. Callers must test for null before they make a std::string of the result.
    return nullptr;
}

int32_t GetOfflineHours(double offlineTime) {
    if (offlineTime == 0) return 0;
    // Part hours are cut off: 9000 seconds give 2. A time in the future gives 0, and the upper
    // bound keeps the value within int32_t, since converting a larger double would be undefined.
    // Members who left less than an hour ago also get 0, so only offlineTime tells who is online.
    return static_cast<int32_t>(std::clamp((Time::Now() - offlineTime) / 3600, 0.0, 1e6));
}

std::string GetLogText(const AllianceMessage& message, const DateTime& time) {
    static constexpr std::pair<std::string_view, const char*> kTexts[] = {
        {"create", "ID_LEGION_LOG_CREATE"}, {"join", "ID_LEGION_LOG_JOIN"},       {"leave", "ID_LEGION_LOG_LEAVE"},
        {"kick", "ID_LEGION_LOG_KICK"},     {"promote", "ID_LEGION_LOG_PROMOTE"}, {"demote", "ID_LEGION_LOG_DEMOTE"}};
    for (const auto& [type, id] : kTexts) {
        if (type == message.Type)
            return Localizer::Format(id, time.Format("HH"), time.Format("mm"), SymbolText::Escape(message.Name));
    }
    // An unknown type gives an empty text, but SetLegionMessages still adds the entry to its day.
    return "";
}

}  // namespace

LegionModel& LegionModel::GetInstance() {
    static Global<LegionModel> model;
    return *model;
}

std::string LegionModel::GetBadgeSprite(int32_t iconID) {
    // The id is an index into dicLegionSpriteName. An id outside the array, including a negative
    // one, gives an empty name, which SetAllianceDetail checks for.
    return iconID >= 0 && iconID < std::ssize(dicLegionSpriteName) ? dicLegionSpriteName[iconID] : "";
}

int32_t LegionModel::GetBadgeId(std::string_view spriteName) {
    for (int32_t id = 0; id < std::ssize(dicLegionSpriteName); ++id) {
        if (spriteName == dicLegionSpriteName[id]) return id;
    }
    // An unknown sprite gets the id of the first badge, so the result doesn't show whether the
    // name was found.
    return 0;
}

void LegionModel::SetSearchItemData(const SharedRows<AllianceItem>& items) {
    searchItemDatas.clear();
    for (const auto& item : items) {
        searchItemDatas.push_back({.id = item->Id,
                                   .legionName = item->Name,
                                   .legionLevel = item->Level,
                                   .currentPeopleNum = item->MemberCount,
                                   .maxPeopleNum = item->MaxMemberCount,
                                   .conditionLevel = item->LimitLevel,
                                   .isNeedApprove = item->IsReview,
                                   .totalExp = item->TotalExp,
                                   .iconSpriteName = GetBadgeSprite(item->IconID)});
    }
    // Higher experience comes first, and the number of members decides ties: with 500 experience
    // each, 30 members stand before 20.
    ExchangeSort(searchItemDatas, [](const SearchItemData& first, const SearchItemData& later) {
        return std::tie(first.totalExp, first.currentPeopleNum) < std::tie(later.totalExp, later.currentPeopleNum);
    });
    // Fills in isHasApplyed and isReachCondition, which the rows above leave false, and then
    // notifies the screens.
    SearchItemDatasProcess();
}

void LegionModel::SearchItemDatasProcess() {
    for (SearchItemData& row : searchItemDatas) {
        row.isHasApplyed = std::ranges::count(applyItemDatas, row.id, &ApplyItemData::legionID) > 0;
        const bool hasRoom = row.currentPeopleNum < row.maxPeopleNum;
        // The level limit is inclusive, so level 40 meets a limit of 40, while a legion with 30 of
        // 30 members is full. A pending application also makes this false, so false alone doesn't
        // mean that the player falls short.
        row.isReachCondition =
            !row.isHasApplyed && hasRoom && BalanceResourceUtil::GetUserLevel() >= row.conditionLevel;
    }
    GetLegionEvent().NotifyUpdateSearchItemDatas(searchItemDatas);
}

void LegionModel::SetApplyItemDatas(const SharedRows<AllianceApply>& applies) {
    applyItemDatas.clear();
    // These are the applications that the player has sent; those sent to the player's legion go
    // through SetAllianceApplys.
    for (const auto& apply : applies) applyItemDatas.push_back({apply->AllianceId, apply->ApplyTime});
    SearchItemDatasProcess();
}

void LegionModel::SetAllianceAccount(const AllianceAccount& account) {
    const bool isJoined = account.State == eAllianceState::Joined;
    // The update between leaving a legion and joining another may be missing.
    const bool isOtherLegion = legionData.legionID != 0 && legionData.legionID != account.AllianceId;
    // Both tests need the former id and flag, so the reset must come before the assignments below.
    // A change from legion 12 to 15 clears everything, while one from 0 to 12 keeps data that
    // arrived before the account.
    if ((isJoinedLegion && !isJoined) || isOtherLegion) legionData = {};
    isJoinedLegion = isJoined;
    legionData.legionID = account.AllianceId;
    GetLegionEvent().NotifyLegionAccount(account);
}

void LegionModel::SetLegionMembers(const SharedRows<AllianceMember>& members) {
    // SetMember sets this again only if the list contains the local player, so a row from the
    // former list can't linger here.
    legionData.userMemberData = nullptr;
    legionData.listMember.resize(members.size());
    for (size_t i = 0; i < members.size(); ++i) {
        auto& row = legionData.listMember[i];
        // Rows are filled by position, and only places added by resize need a new object. A row
        // pointer may thus describe another member after a full update; FindMember gives the right
        // one.
        if (!row) row = std::make_shared<LegionMemberData>();
        SetMember(*members[i], row);
    }
    RankLegionMembers();
    GetLegionEvent().NotifyUpdateLegionData(legionData);
}

void LegionModel::MergeLegionMembers(const SharedRows<AllianceMember>& members) {
    for (const auto& member : members) {
        // Matching by uid lets a known member keep the same row object, and the sort below moves
        // only the pointers.
        auto row = legionData.FindMember(member->Uid);
        if (!row) row = legionData.listMember.emplace_back(std::make_shared<LegionMemberData>());
        SetMember(*member, row);
    }
    RankLegionMembers();
    GetLegionEvent().NotifyUpdateLegionData(legionData);
}

void LegionModel::SetMember(const AllianceMember& member, const std::shared_ptr<LegionMemberData>& row) {
    row->uid = member.Uid;
    row->memberName = member.Name;
    row->level = member.Level;
    row->donate = member.DonateDegree;
    row->dutyType = member.Role;
    row->offlineTime = member.OfflineTime;
    row->offlineHour = GetOfflineHours(member.OfflineTime);
    row->todayDonateTimes = member.TodayDonated.Times;
    if (const char* id = GetDutyTextId(member.Role)) row->dutyTypeStr = id;
    // userMemberData shares its object with the row in listMember, so later changes to that row
    // show in both.
    if (AllianceUtil::IsLocalPlayer(member.Uid)) legionData.userMemberData = row;
}

void LegionModel::RankLegionMembers() {
    ExchangeSort(legionData.listMember, [](const auto& first, const auto& later) {
        // An offline Owner and an online Member ask for a swap in either order: here because one
        // is offline, below because of the role. std::sort forbids such a predicate, hence
        // ExchangeSort, and the result can depend on the order before. Otherwise role, level and
        // donations decide in turn, so of two online Admins level 35 precedes level 30 whatever
        // they donated.
        if (first->offlineTime != 0 && later->offlineTime == 0) return true;
        return std::tie(first->dutyType, first->level, first->donate) <
               std::tie(later->dutyType, later->level, later->donate);
    });
}

void LegionModel::SetAllianceDetail(const AllianceDetail& detail) {
    legionData.legionName = detail.Name;
    legionData.ownerName = detail.OwnerName;
    legionData.ownerUID = detail.OwnerUid;
    legionData.legionLevel = detail.Level;
    legionData.notice = detail.Notice;
    legionData.maxPeopleNum = detail.MaxMemberCount;
    legionData.currentPeopleNum = detail.MemberCount;
    legionData.currentExp = detail.CurrentExp;
    legionData.mailTimes = detail.MailTimes;
    legionData.legionIconID = detail.IconID;
    legionData.conditionLevel = detail.LimitLevel;
    legionData.isNeedApprove = detail.IsReview;
    // An icon id without a sprite leaves the former sprite in place.
    if (const std::string sprite = GetBadgeSprite(detail.IconID); !sprite.empty())
        legionData.legionIconSptName = sprite;
    // Must follow the assignment of legionLevel, which selects the growth values.
    UpdateGrowth();
    GetLegionEvent().NotifyUpdateLegionData(legionData);
}

void LegionModel::UpdateGrowth() {
    for (const AllianceLevelConfig& level : AllianceConfig::Levels()) {
        // The values are stored before the test, so if no row for the next level exists, those of
        // the last row remain. At level 3 the loop stops at the row for level 4.
        legionData.growupExp = level.LevelUpExp;
        legionData.growupMaxPeopleNum = level.MaxMemberCount;
        if (level.Level - 1 == legionData.legionLevel) return;
    }
}

void LegionModel::SetAllianceApplys(const SharedRows<AllianceApply>& applies) {
    legionData.listRequestJoin.clear();
    for (const auto& apply : applies) legionData.listRequestJoin.push_back({apply->Uid, apply->Name, apply->Level});
    GetLegionEvent().NotifyUpdateLegionData(legionData);
}

void LegionModel::SetLegionMessages(const std::vector<AllianceMessage>& messages) {
    legionData.listMessageItem.clear();
    for (const AllianceMessage& message : messages) {
        // messageLastTime outlives the clearing of the list, so a repeated log doesn't count as
        // extended. If the newest known entry is from 1000, entries from 900 and 1000 change
        // nothing, while one from 1050 updates both times.
        if (message.Time > legionData.messageLastTime) {
            legionData.messageLastTime = message.Time;
            legionData.messageLastRuntimeTime = Time::realtimeSinceStartup();
        }
        // The clamp keeps the conversion to int64_t defined. Days follow local time, so the same
        // entry can fall on different dates for players in different time zones.
        const DateTime time = ToLocalTime(static_cast<int64_t>(std::clamp(message.Time, 0.0, 1e15)));
        // The reference must be used before the next GetLogDay call, which may grow the vector and
        // move its items.
        MessageItemData& day = GetLogDay(time.Year(), time.Month(), time.Day());
        day.listCell.push_back({time.Hour(), time.Minute(), GetLogText(message, time)});
    }
    GetLegionEvent().NotifyUpdateLegionMessages(legionData.listMessageItem);
}

MessageItemData& LegionModel::GetLogDay(int32_t year, int32_t month, int32_t day) {
    for (MessageItemData& item : legionData.listMessageItem) {
        if (item.IsContain(year, month, day)) return item;
    }
    // Days are listed in the order in which they first occur in the log. All the days are searched
    // above, so entries of one day needn't be adjacent.
    return legionData.listMessageItem.emplace_back(MessageItemData{year, month, day, {}});
}

}  // namespace game
