/*
 * Turns server entries for the legion war into rows held by shared pointers, and keeps the
 * timetable, the player's data and the selection that the screens share. Updates and merges both
 * end in a Read method, which gives ReadRows a key function and a field reader. ReadRows looks up
 * the row of each entry by key and may refill the existing object, so that whoever holds the
 * pointer sees the new values. Lists of battle positions go round it, because there the index
 * carries the meaning. The timetable, player data and selection are single global objects handed
 * out by reference, so a change through one caller shows for the others.
 */
#include "features/legion/war/LegionWarData.h"

#include "engine/base/Global.h"
#include "engine/base/maths/Random.h"
#include "features/alliance/AllianceUtil.h"
#include "features/alliance/data/Reading.h"
#include "features/alliance/legion/LegionModel.h"
#include "features/pvp/LadderManager.h"
#include "service/Hub.h"
#include "service/login/LoginManager.h"

namespace game {

using namespace QZ;

namespace {

// Placeholders, since the server doesn't send badges or heads.
constexpr char kBadge[] = "Legion_Badge_Icon_1";
constexpr char kHead[] = "Header_Sugeladilanqi_Main";

// Without the key, the name stays as it is: a merged row keeps its name, and a new row remains a
// placeholder.
void ReadName(const Value& obj, std::string_view key, std::optional<std::string>& name) {
    if (Dot::Find(key, obj)) name = Dot::String(key, obj, "");
}

/// If the entries are a table, their keys identify the rows. The entries of a list have no keys, so the key of a row is
/// read from its content.
template <class Row, class GetKey, class Read>
void ReadRows(SharedRows<Row>& rows, const Value& entries, bool merge, const GetKey& getKey, const Read& read) {
    // Copying the pointers keeps the old rows alive after the clear, so a full update from a table
    // can reuse them, too.
    SharedRows<Row> former = rows;
    if (!merge) rows.clear();
    const bool isList = entries.As<List>() != nullptr;
    ForEachEntry(entries, [&](std::string key, const Value& entry) {
        auto row = std::make_shared<Row>();
        // The row filled here serves to find the key. If a known row takes its place below, the
        // entry is read again into that one.
        if (isList) {
            if (entry) read(*row, entry);
            key = getKey(*row);
        }
        const auto known = std::ranges::find(former, key, [&](const auto& each) { return getKey(*each); });
        // A full update from a list makes new rows; the other cases reuse known ones. A reused row
        // leaves the former rows, so if legion 17 is listed twice, the second entry can't take the
        // same row as the first.
        if (known != former.end() && (merge || !isList)) {
            row = *known;
            former.erase(known);
        }
        // An entry without data removes its row. If the row is new or the list was cleared, there
        // is nothing to erase.
        if (!entry) {
            std::erase(rows, row);
            return;
        }
        read(*row, entry);
        // When merging, a known row is still in the list and keeps its place. After a clear, rows
        // are added in the order of the entries.
        if (std::ranges::find(rows, row) == rows.end()) rows.push_back(row);
    });
}

// Keys of a table are text, so ids are compared as text, too.
std::string GetLegionKey(const LegionRankData& row) {
    return ToText(row.id);
}

// Each entry is a day, hour and minute, where day 0 is Monday and 6 is Sunday. The first one ends
// BeforeQualifyGame as the week begins, and the second ends QualifyGame on Sunday at 1:00. Ten
// ends serve eleven stages, since AfterFinal has none.
struct WeekTable {
    std::array<ZVLegionWarTime, 10> times{{{0, 0, 0},
                                           {6, 1, 0},
                                           {6, 6, 10},
                                           {6, 7, 25},
                                           {6, 7, 30},
                                           {6, 8, 0},
                                           {6, 9, 10},
                                           {6, 22, 25},
                                           {6, 22, 30},
                                           {6, 23, 0}}};
};

}  // namespace

void SortRankListByScore(SharedRows<LegionRankData>& rows) {
    std::ranges::stable_sort(rows, std::greater(), [](const auto& row) { return row->Score; });
}

std::vector<LegionRankData> WarLegionRankList::NumberPlaces() {
    // Sorts a copy of the pointers: the ranks reach the shared rows, but Rows keeps its order,
    // with the player's own entry last.
    SharedRows<LegionRankData> sorted = Rows;
    SortRankListByScore(sorted);
    std::vector<LegionRankData> places;
    for (const auto& row : sorted) {
        const auto listed = std::ranges::find(places, row->id, &LegionRankData::id);
        // A duplicate gets the place of its first occurrence, a new legion the next free one.
        // Sorted ids 5, 17, 17, 9 get the ranks 1, 2, 2, 3. The rank must be set before the row is
        // copied into the places.
        row->Rank = int32_t(listed - places.begin()) + 1;
        if (listed == places.end()) places.push_back(*row);
    }
    return places;
}

void WarLegionRankList::Read(const Value& obj, bool merge) {
    ReadRows(Rows, obj, merge, GetLegionKey, [](LegionRankData& row, const Value& entry) {
        ReadField(entry, "id", row.id);
        ReadField(entry, "score", row.Score);
        ReadName(entry, "name", row.Name);
        row.Icon = kBadge;
    });
}

void WarPersonRankList::Read(const Value& obj, bool merge) {
    // These rows are identified by name, not by uid, so the keys of a merged table must be names.
    const auto getKey = [](const ScoreBoardData& row) { return row.Name.value_or(""); };
    ReadRows(Rows, obj, merge, getKey, [](ScoreBoardData& row, const Value& entry) {
        ReadField(entry, "score", row.Score);
        ReadName(entry, "name", row.Name);
        row.id = Dot::Long("uid", entry, 0);
        row.Rank = Dot::Integer("rank", entry, 0);
    });
}

void FlowEnemyList::Read(const Value& obj, bool merge) {
    const auto getKey = [](const FlowEnemyData& row) { return row.Uid; };
    ReadRows(Rows, obj, merge, getKey, [](FlowEnemyData& row, const Value& entry) {
        ReadField(entry, "uid", row.Uid);
        ReadField(entry, "score", row.Score);
        row.IconName = kHead;
        // Drawn anew at each read, so merging into a known row moves that opponent as well.
        row.YPosition = float(GetRandom().Range(-514, 800));
    });
}

void FinalJoinList::Read(const Value& obj, bool merge) {
    ReadRows(Rows, obj, merge, GetLegionKey, [](LegionRankData& row, const Value& entry) {
        // Clears a reused row first, so that no value of an earlier reply outlives an entry that
        // lacks it.
        row = {};
        ReadField(entry, "aid", row.id);
        ReadField(entry, "score", row.Score);
        ReadName(entry, "aname", row.Name);
        row.Icon = kBadge;
    });
}

void FinalPlayerList::Read(const Value& obj, bool merge) {
    const auto getKey = [](const FinalPlayerData& row) { return ToText(row.uid); };
    const auto read = [](FinalPlayerData& row, const Value& entry) {
        row = {};
        ReadField(entry, "uid", row.uid);
        ReadField(entry, "rank", row.LadderRank);
        ReadName(entry, "name", row.Name);
        row.IconName = kHead;
    };
    const auto readTeam = [&](SharedRows<FinalPlayerData>& team, const Value& entries) {
        const auto* positions = entries.As<List>();
        // Merged entries and tables are matched by uid instead of by position.
        if (merge || !positions) return ReadRows(team, entries, merge, getKey, read);
        // Each element is a position, also one without data.
        team.clear();
        // For a null followed by uid 7, this makes a free position 0 and puts uid 7 at 1. ReadRows
        // would drop the null and move uid 7 to 0.
        for (const Value& position : *positions)
            read(*team.emplace_back(std::make_shared<FinalPlayerData>()), position);
    };
    readTeam(HomeTeam, Dot::Find("hometeam", obj));
    readTeam(AwayTeam, Dot::Find("awayteam", obj));
}

std::array<const char*, 4> TestLegionRankData::Awards(ZVLegionWarTabValue tab) {
    if (tab == WarType::Qualify) return {"1001", "1002", "1003", "1004"};
    if (tab == WarType::Semifinal) return {"1004", "1003", "1002", "1001"};
    return {"1002", "1003", "1001", "1004"};
}

PlayerLegionWarData& TestLegionRankData::PlayerData() {
    static Global<PlayerLegionWarData> player(Lifetime::Account);
    // Everything but TakeTheField is refreshed at each call, so a field stored there lasts.
    // Without member data, the uid serves as the name; without a legion, the id is 0 and the
    // player is no master.
    const LegionModel& model = LegionModel::GetInstance();
    const auto member = model.legionData.userMemberData;
    player->uid = AllianceUtil::GetLocalUid();
    player->Name = member ? member->memberName : ToText(player->uid);
    player->IconName = kHead;
    player->LegionId = model.isJoinedLegion ? model.legionData.legionID : 0;
    player->IsMaster = model.isJoinedLegion && model.legionData.ownerUID == player->uid;
    player->LadderRank = LadderManager::Instance().Info->Rank;
    return *player;
}

std::array<ZVLegionWarTime, 10>& TestLegionRankData::LegionWarTimes() {
    static Global<WeekTable> week;
    return week->times;
}

void TestLegionRankData::SkipTo(LegionWarTimeLine stage) {
    auto& times = LegionWarTimes();
    // Only the days change. For SemiFinalEnter, stage 3, entries 0 to 2 move to Monday and 3 to 9
    // to Sunday, each at its usual time of day.
    for (size_t i = 0; i < times.size(); ++i) times[i].day = i < static_cast<size_t>(stage) ? 0 : 6;
}

LegionWarChoice& LegionWarChoice::Get() {
    static Global<LegionWarChoice> choice(Lifetime::Account);
    return *choice;
}

}  // namespace game
