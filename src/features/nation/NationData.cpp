/*
 * Turns server data about nations into typed records: settings, nations, the player's account,
 * members by rank and territories. OnUpdate takes a full reply, and OnMerge a partial change where
 * the type supports it. Two types depend on an order of calls: NationMembers needs ReqRankName
 * before its reply arrives, and territories are complete only after SetTerritoryStateData has
 * combined them with NationConfig.
 */
#include "features/nation/NationData.h"

#include "core/runtime/Time.h"
#include "features/alliance/data/Reading.h"
#include "features/nation/NationUtil.h"
#include "shell/util/values/Awards.h"

namespace game {

using namespace QZ;

void NationConfig::OnUpdate(const Value& obj) {
    ReadField(obj, "randomRewardHC", RandomRewardHC);
    ReadField(obj, "teamReviveCost", TeamReviveCost);
    const Value& territories = Dot::Find("territorys", obj);
    if (!territories) return;
    // Cleared only once new territories are present, so a reply without them keeps the old ones.
    // The order matters, since SetTerritoryStateData matches settings to territories by position.
    TerritoryConfigs.clear();
    ForEachEntry(territories, [&](const std::string&, const Value& entry) {
        TerritoryConfigs.push_back({Dot::String("type", entry, ""), Dot::Integer("maxHp", entry, 0)});
    });
}

static void ReadNation(NationData& nation, const Value& obj) {
    ReadField(obj, "name", nation.Name);
    ReadField(obj, "peopleNum", nation.PeopleNum);
    nation.Occupancy = Dot::Single("occupancy", obj, nation.Occupancy);
}

std::shared_ptr<NationData> Nations::GetMin() const {
    // min_element would return the end iterator for an empty list, which must not be dereferenced.
    // Among equally small nations the first one wins.
    if (Members.empty()) return nullptr;
    return *std::ranges::min_element(Members, {}, [](const auto& nation) { return nation->PeopleNum; });
}

void Nations::OnUpdate(const Value& obj) {
    ReadKeyedRows(Members, obj, RowUpdate::Replace, &NationData::Name, ReadNation);
    // Adds a row with default values for each known nation that the reply left out, so that later
    // lookups by name find one.
    for (const std::string_view name : NationUtil::NameArr) {
        if (!Find(name)) Members.emplace_back(std::make_shared<NationData>())->Name = name;
    }
    if (Members.size() != NationUtil::NameArr.size()) Debug::LogError("nation list count error");
}

void Nations::OnMerge(const Value& obj) {
    ReadKeyedRows(Members, obj, RowUpdate::Merge, &NationData::Name, ReadNation);
    if (Members.size() != NationUtil::NameArr.size()) Debug::LogError("nation list count error");
}

void NationDetail::OnUpdate(const Value& obj) {
    ReadField(obj, "nation", NationName);
    ReadField(obj, "notice", Notice);
    ReadField(obj, "changeTermEndTs", ChangeTermEndTs);
    const Value& inner = Dot::Find("king", obj);
    // Without a "king" table the previous king stays.
    if (!inner.As<Table>()) return;
    // The king's fields may be inside "king" or beside it.
    const Value& king = Dot::Find("uid", obj) ? obj : inner;
    // Replaces the whole record, so a field missing from the reply gets its default and not the
    // former king's value.
    King = {Dot::Long("uid", king, 0),         Dot::String("name", king, ""),
            Dot::Integer("level", king, 0),    Dot::Enum("atrr", king, eRoleAttr{}),
            Dot::String("portrait", king, ""), Dot::String("model", king, "")};
}

eTeamState NationBattleTeam::RealState() const {
    // The stored state holds only until the revival time. With a ReviveTs of 100, the team has its
    // State at 99 and is Available from 100 on, without a new message from the server.
    return ReviveTs > Time::Now() ? State : eTeamState::Available;
}

void NationAccount::Read(const Value& obj, bool merge) {
    Updated = true;
    ReadField(obj, "nation", NationName);
    ReadField(obj, "rank", Rank);
    ReadField(obj, "haveReceiveRanksReward", HaveReceiveRankReward);
    if (const Value& rewards = Dot::Find("rankRewards", obj)) RankRewards = GameUtils::ParseAwardArr(rewards);

    const Value& teams = Dot::Find("team", obj);
    // Teams are optional in a message; the fields above have been taken over by then.
    if (!teams) return;
    const auto readTeam = [](NationBattleTeam& team, const Value& entry) {
        ReadField(entry, "n", team.Name);
        ReadField(entry, "rTs", team.ReviveTs);
        team.State = Dot::Enum("s", entry, team.State);
    };
    // A full reply replaces the team rows, while a merge changes only the teams that it names.
    ReadKeyedRows(TeamList, teams, merge ? RowUpdate::Merge : RowUpdate::Replace, &NationBattleTeam::Name, readTeam);
    if (TeamList.size() != NationUtil::TeamNames.size()) Debug::LogError("nation TeamList count error");
}

// Higher weekly donations come first, then an OfflineTime of 0, then later offline times, then
// earlier joining. With equal donations, the offline times 300, 0 and 500 are sorted as 0, 500,
// 300. Equal times are handled before the check for 0; otherwise two members with 0 would each
// come before the other, which sorting doesn't allow.
static bool NationMemberComparer(const NationMember& x, const NationMember& y) {
    if (x.WeekDonate != y.WeekDonate) return x.WeekDonate > y.WeekDonate;
    if (x.OfflineTime == y.OfflineTime) return x.JoinTime < y.JoinTime;
    if (x.OfflineTime == 0 || y.OfflineTime == 0) return x.OfflineTime == 0;
    return x.OfflineTime > y.OfflineTime;
}

// Returns a copy. A rank that is unknown or has no members gives one placeholder row, so the
// result is never empty.
std::vector<NationMember> NationMembers::GetMemberByRank(const std::string& rank) const {
    const auto record = MemberDictionary.find(rank);
    if (record != MemberDictionary.end() && !record->second.DataList.empty()) return record->second.DataList;
    NationMember vacancy;
    vacancy.Rank = rank;
    vacancy.IsPlaceholder = true;
    return {vacancy};
}

void NationMembers::OnUpdate(const Value& obj) {
    // The rows are filed under the requested rank, so without one there is no place for them.
    if (ReqRankName.empty()) return;
    // A rank that already has a record isn't overwritten. Its record must be removed before a new
    // reply can count.
    if (MemberDictionary.contains(ReqRankName))
        return Debug::LogError("MemberDictionary has contain key for:{0}", ReqRankName);
    Updated = true;
    // Created even if the reply has no members, so an empty rank also gets a record with its time.
    MemberRequestRecord& record = MemberDictionary[ReqRankName];
    record.Ts = Time::Now();
    ForEachEntry(obj, [&](const std::string&, const Value& entry) {
        if (!entry) return;
        // A row without its own rank gets the requested one.
        record.DataList.push_back({.Uid = Dot::Long("uid", entry, 0),
                                   .Name = Dot::String("name", entry, ""),
                                   .Level = Dot::Integer("level", entry, 0),
                                   .Portrait = Dot::String("portrait", entry, "Header_Sidatuilayitong_Main"),
                                   .Rank = Dot::String("rank", entry, ReqRankName),
                                   .WeekDonate = Dot::Integer("weekDonate", entry, 0),
                                   .JoinTime = Dot::Long("joinTime", entry, 0),
                                   .OfflineTime = Dot::Double("offlineTime", entry, 0)});
    });
    // Sorted once on arrival; GetMemberByRank returns the rows in this order.
    std::ranges::stable_sort(record.DataList, NationMemberComparer);
}

void NationMembers::OnMerge(const Value&) {
    Debug::LogWarning("Merge NationMembers Invalid");
}

void NationTerritoryList::OnUpdate(const Value& obj) {
    constexpr size_t kTerritories = 10;
    // The rows are rebuilt from scratch, which drops everything that SetTerritoryStateData
    // derived. It has to run again after each update.
    TerritoryList.clear();
    ForEachEntry(obj, [&](const std::string&, const Value& entry) {
        TerritoryData& territory = TerritoryList.emplace_back();
        ReadField(entry, "o", territory.Owner);
        ReadField(entry, "h", territory.HP);
        territory.State = Dot::Enum("s", entry, territory.State);
        for (const Value& position : Dot::Array("ps", entry)) {
            if (const auto number = ParseInt32(position.ToText())) territory.LeaderPositionArr.push_back(*number);
        }
    });
    // A wrong count is only logged and the rows are kept, so code that uses an index has to check
    // it against the size.
    if (TerritoryList.size() != kTerritories) Debug::LogError("nation territory count error");
}

int32_t NationTerritoryList::CountOwnedBy(std::string_view nation) const {
    return int32_t(std::ranges::count(TerritoryList, nation, &TerritoryData::Owner));
}

void NationTerritoryList::SetTerritoryStateData(const NationConfig& config, std::string_view ownNation) {
    for (int32_t i = 0; i < std::ssize(TerritoryList); ++i) {
        // A territory without a setting gets a maximum of 0 and keeps its type.
        const TerritoryConfig setting =
            i < std::ssize(config.TerritoryConfigs) ? config.TerritoryConfigs[i] : TerritoryConfig{"", 0};
        TerritoryData& territory = TerritoryList[i];
        // A territory without HP counts as full: an HP of 0 with a maximum of 5000 becomes 5000.
        if (territory.HP <= 0) territory.HP = setting.MaxHp;
        if (territory.HP <= 0) Debug::LogError("hp<=0 for territoryindex:{0}", i);
        // Must be set before GetADType, which looks up the neighbours by this index.
        territory.Index = i;
        territory.MaxHP = setting.MaxHp;
        if (setting.Type == "small") territory.Type = eTerritoryType::Small;
        if (setting.Type == "neutral") territory.Type = eTerritoryType::Neutral;
        territory.ADType = GetADType(territory, ownNation);
    }
}

// An own territory is Defend if it borders on another nation's, and one that isn't own is Attack
// if it borders on an own one. Neutral neighbours don't threaten: an own territory with only own
// and neutral neighbours gives None, as does any territory that isn't open.
eTerritoryAttackOrDefendType NationTerritoryList::GetADType(const TerritoryData& territory,
                                                            std::string_view ownNation) const {
    using enum eTerritoryAttackOrDefendType;
    if (territory.State != eTerritoryState::Open) return None;
    const bool isOwn = territory.Owner == ownNation;
    for (const int32_t index : NationUtil::GetTerritotyMap(territory.Index)) {
        // The map of neighbours is fixed, while the list may be shorter than expected.
        if (index >= std::ssize(TerritoryList)) continue;
        const std::string& neighbour = TerritoryList[index].Owner;
        if (isOwn && neighbour != ownNation && neighbour != NationUtil::kNeutral) return Defend;
        if (!isOwn && neighbour == ownNation) return Attack;
    }
    return None;
}

}  // namespace game
