/*
 * Reads the race battle's data: the alliance's status, the lineups on the battle fields, the
 * qualifiers, the finals and the awards. The nodes treat an update differently: lineups are
 * patched position by position, qualifiers are replaced or merged by id, and the finals' rounds
 * are rebuilt. The award rows also depend on the alliance's member list, which supplies names and
 * roles and adds members without statistics.
 */
#include "features/alliance/data/AllianceBattle.h"

#include "content/texts/Localizer.h"
#include "features/alliance/AllianceMembership.h"
#include "features/alliance/data/Reading.h"
#include "gamedata/templates/constants/GameStringValue.h"

namespace game {

using namespace QZ;

void AllianceBattleInfo::OnUpdate(const Value& obj) {
    ReadField(obj, "isAtRankList", IsAtRankList);
    ReadField(obj, "isApply", IsHaveApply);
    ReadField(obj, "isPass", IsPass);
    ReadField(obj, "isHaveGift", IsHaveGift);
    ReadField(obj, "otherAllianceName", OtherAllianceName);
    // These two are given explicit defaults, so an update without them resets the result to
    // unknown and the entry to false.
    BattleResult = Dot::Enum("battleResult", obj, eBattleResult::unknown);
    IsEnterSuccess = Dot::Bool("isEnterSuccess", obj, false);
}

static void ReadPosition(AllianceBattleMembers::AllianceField& field, const std::string& key, const Value& obj) {
    const auto number = ParseInt32(key);
    if (!number) Debug::LogWarning("memberIndexKey parse int fail memberIndexKey={0}", key);
    const int32_t position = number.value_or(0);
    // The position comes from a key in the data, so it is checked before it is used as an index
    // into the field's fixed positions.
    if (position < 0 || position >= std::ssize(field.Members))
        return Debug::LogWarning("The battle field {0} has no position {1}; its member is skipped", field.Key,
                                 position);

    auto& member = field.Members[position];
    // An empty entry means that the position is now vacant. This must come before the next line,
    // which would otherwise create a member for it.
    if (!obj) return member.reset();
    // A member who is already there is changed in place, so holders of the shared pointer see the
    // new values too.
    if (!member) member = std::make_shared<AllianceBattleMember>();
    ReadField(obj, "uid", member->Uid);
    ReadField(obj, "name", member->Name);
    ReadField(obj, "race", member->Race);
    ReadField(obj, "level", member->Level);
    ReadField(obj, "battleRating", member->BattleRating);
    ReadField(obj, "portrait", member->Portrait);
    ReadField(obj, "failed", member->Failed);
}

void AllianceBattleMembers::OnUpdate(const Value& obj) {
    // Set before the type check, so data counts as received even if it turns out not to be a
    // table.
    IsHaveUpdateData = true;
    const auto* fields = obj.As<Table>();
    if (!fields) return Debug::LogWarning("obj not is Hashtable obj={0}", obj);
    IsResultEmpty = fields->Empty();
    for (const auto& [key, entry] : *fields) {
        const std::string* nameId = GameStringValue::FieldNameDic.Find(key);
        if (!nameId) {
            Debug::LogWarning("The battle field {0} is unknown and skipped", key);
            continue;
        }
        // Looked up only after the name check, so a field with an unknown key never gets an entry.
        AllianceField& field = FieldDic[key];
        // The name, key and points change only if the entry has points. An entry with nothing but
        // a "playerList" leaves them as they were.
        if (Dot::Find("point", entry)) {
            field.Name = Localizer::GetString(*nameId);
            field.Key = key;
            field.Point = Dot::Integer("point", entry, 0);
        }
        // Each entry decides anew whether its field is over. The node's own IsBattleOver is
        // different: one finished field sets it, and this method never sets it back.
        field.IsBattleOver = bool(Dot::Find("isWon", entry));
        if (field.IsBattleOver) {
            field.Result = Dot::Enum("isWon", entry, eBattleResult::unknown);
            IsBattleOver = true;
        }
        for (const auto& [position, member] : Dot::Object("playerList", entry)) ReadPosition(field, position, member);
        field.IsUpdate = true;
    }
}

// The score belongs only to the qualifiers, so it is read on top of the fields that Read handles.
static void ReadQualifier(AllianceForwardSelectionMember& member, const Value& obj) {
    member.Read(obj);
    ReadField(obj, "score", member.Score);
}

void AllianceForwardSelectionMembers::OnUpdate(const Value& obj) {
    ReadKeyedRows(Members, obj, RowUpdate::Replace, &AllianceItem::Id, ReadQualifier);
}

void AllianceForwardSelectionMembers::OnMerge(const Value& obj) {
    ReadKeyedRows(Members, obj, RowUpdate::Merge, &AllianceItem::Id, ReadQualifier);
}

static std::vector<FinalsMember> ReadRound(const Value& obj, std::string_view round) {
    if (!Dot::Find(round, obj)) Debug::LogWarning("finals members = null");
    std::vector<FinalsMember> members;
    for (const Value& entry : Dot::Array(round, obj))
        members.push_back({Dot::String("name", entry, ""), Dot::Enum("isWon", entry, eBattleResult::unknown)});
    return members;
}

// Each update rebuilds all four rounds; nothing is merged with the earlier members.
void AllianceFinalsMembers::OnUpdate(const Value& obj) {
    QuarterMembers = ReadRound(obj, "quarter");
    HalfMembers = ReadRound(obj, "half");
    FinalsMembers = ReadRound(obj, "finals");
    ChampionMembers = ReadRound(obj, "champion");
}

// Returns null for an unknown name. The pointer leads into BoxsDic, which OnUpdate clears and
// refills, so it mustn't be kept across an update.
ShowItemData* AllianceBattleAwards::FindBox(const std::string& name) {
    for (auto& [boxName, box] : BoxsDic) {
        if (boxName == name) return &box;
    }
    return nullptr;
}

void AllianceBattleAwards::OnUpdate(const Value& obj) {
    // Must be read before the statistics, because ReadMembers uses these uids to take out members
    // who already have their award.
    if (const auto* served = Dot::Find("gotAwardUids", obj).As<List>()) {
        GotAwardUids.clear();
        for (const Value& uid : *served) GotAwardUids.push_back(ParseInt64(uid.ToText()).value_or(0));
    }
    if (const Value& stats = Dot::Find("memberStats", obj); stats.As<Table>()) ReadMembers(stats);

    if (const auto* boxes = Dot::Find("awards", obj).As<Table>()) {
        BoxsDic.clear();
        for (const auto& [name, box] : *boxes) BoxsDic.emplace_back(name, ShowItemData()).second.SetData(box);
    } else {
        Debug::LogWarning("allianceBattleAward = null");
    }
    // Sorts by battles, then by role value, both descending. Two members with 3 battles come after
    // one with 5, and the higher role value goes first among them; full ties keep their order.
    std::ranges::stable_sort(AwardMembers, std::greater(),
                             [](const auto& member) { return std::pair(member->BattleTimes, member->Role); });
}

// Leaves a row for each member who can still get an award. If the alliance has members 10, 11 and
// 12, the statistics list only 10, and 12 already has an award, the rows are 10 and 11.
void AllianceBattleAwards::ReadMembers(const Value& stats) {
    const AllianceDetailMembers& alliance = *AllianceMembership::Instance().DetailMembers;
    const auto read = [&](AllianceBattleAwardMember& row, const Value& entry) {
        ReadField(entry, "battleTimes", row.BattleTimes);
        ReadField(entry, "killTimes", row.KillTimes);
        const auto member = alliance.Find(row.Uid);
        // Someone with statistics who isn't in the member list keeps the row and its counts, but
        // gets no name or role here.
        if (!member) return Debug::LogWarning("DetailMember=null uid={0}", row.Uid);
        row.Name = member->Name;
        row.Role = member->Role;
    };
    ReadKeyedRows(AwardMembers, stats, RowUpdate::Replace, &AllianceBattleAwardMember::Uid, read);

    for (const auto& member : alliance.Members) {
        if (Find(member->Uid)) continue;
        AwardMembers.push_back(std::make_shared<AllianceBattleAwardMember>(member->Uid, member->Name, member->Role));
    }
    // Has to come last: if these rows were removed before the loop above, it would not find them
    // and would add them again.
    for (const int64_t uid : GotAwardUids) Remove(uid);
}

}  // namespace game
