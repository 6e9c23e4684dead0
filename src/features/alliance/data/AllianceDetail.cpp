/*
 * Reads the player's alliance, its members, the alliances on offer, the event log and the skills
 * from the server's data. Apart from the skills, each handler ends by passing its result to
 * LegionModel, which derives the screens' data from it and raises the events. That call must come
 * last, since the model reads the finished node or row list, not the server's entry. Members are
 * keyed by uid and keep their row objects, while the other lists get new entries.
 */
#include "features/alliance/data/AllianceDetail.h"

#include "features/alliance/data/Reading.h"
#include "features/alliance/legion/LegionModel.h"

namespace game {

using namespace QZ;

void AllianceDetail::OnUpdate(const Value& obj) {
    ReadField(obj, "aid", Id);
    ReadField(obj, "createTime", CreateTime);
    ReadField(obj, "createUid", CreateUid);
    ReadField(obj, "name", Name);
    ReadField(obj, "level", Level);
    ReadField(obj, "technologyLevel", TechnologyLevel);
    ReadField(obj, "ownerUid", OwnerUid);
    ReadField(obj, "ownerName", OwnerName);
    ReadField(obj, "notice", Notice);
    ReadField(obj, "liveness", Liveness);
    ReadField(obj, "balance", Balance);
    ReadField(obj, "exp", CurrentExp);
    ReadField(obj, "applyCount", ApplyCount);
    ReadField(obj, "memberCount", MemberCount);
    ReadField(obj, "maxMemberCount", MaxMemberCount);
    ReadField(obj, "activityCount", ActivityCount);
    ReadField(obj, "abilityCount", AbilityCount);
    ReadField(obj, "copySceneCount", CopySceneCount);
    ReadField(obj, "iconID", IconID);
    ReadField(obj, "limitLevel", LimitLevel);
    ReadField(obj, "isReview", IsReview);
    ReadField(obj, "mailTimes", MailTimes);
    // Fields missing from a partial update have kept their values, so the model can copy the whole
    // node each time.
    LegionModel::GetInstance().SetAllianceDetail(*this);
}

static void ReadMember(AllianceMember& member, const Value& obj) {
    ReadField(obj, "uid", member.Uid);
    ReadField(obj, "name", member.Name);
    ReadField(obj, "joinTime", member.JoinTime);
    ReadField(obj, "applyTime", member.ApplyTime);
    ReadField(obj, "role", member.Role);
    ReadField(obj, "race", member.Race);
    ReadField(obj, "level", member.Level);
    ReadField(obj, "battleRating", member.BattleRating);
    ReadField(obj, "donateDegree", member.DonateDegree);
    ReadField(obj, "donateTime", member.DonateTime);
    ReadField(obj, "offlineTime", member.OfflineTime);
    member.Donated.Read(Dot::Object("donated", obj));
    ReadField(obj, "today", member.Today);
    ReadField(obj, "todayDonateDegree", member.TodayDonateDegree);
    member.TodayDonated.Read(Dot::Object("todayDonated", obj));
    ReadField(obj, "portrait", member.Portrait);
    ReadField(obj, "vipLevel", member.VipLevel);
}

void AllianceDetailMembers::OnUpdate(const Value& obj) {
    // The entries lie directly in obj, named by uid, with no "list" key around them.
    ReadKeyedRows(Members, obj, RowUpdate::Replace, &AllianceMember::Uid, ReadMember);
    LegionModel::GetInstance().SetLegionMembers(Members);
}

void AllianceDetailMembers::OnMerge(const Value& obj) {
    ReadKeyedRows(Members, obj, RowUpdate::Merge, &AllianceMember::Uid, ReadMember);
    // The model gets all the members, not just the changed ones, and matches them by uid.
    LegionModel::GetInstance().MergeLegionMembers(Members);
}

void AllianceItem::Read(const Value& obj) {
    ReadField(obj, "aid", Id);
    // Some entries carry the name under "title", which is read only if "name" isn't found.
    ReadField(obj, Dot::Find("name", obj) ? "name" : "title", Name);
    ReadField(obj, "owner", Owner);
    ReadField(obj, "level", Level);
    ReadField(obj, "memberCount", MemberCount);
    ReadField(obj, "maxMemberCount", MaxMemberCount);
    ReadField(obj, "limitLevel", LimitLevel);
    ReadField(obj, "isReview", IsReview);
    ReadField(obj, "exp", TotalExp);
    ReadField(obj, "iconID", IconID);
}

SharedRows<AllianceItem> AllianceItems::Slice(size_t start, size_t limit) const {
    SharedRows<AllianceItem> slice(limit);
    // With 7 alliances, start 5 and limit 4, the first two elements are List[5] and List[6], and
    // the other two stay null. A start past the end gives only nulls.
    for (size_t i = 0; i < limit && start + i < List.size(); ++i) slice[i] = List[start + i];
    return slice;
}

void AllianceItems::OnUpdate(const Value& obj) {
    List.clear();
    ForEachEntry(obj, [&](const std::string&, const Value& entry) {
        // Null entries are skipped because SetSearchItemData dereferences each item without a
        // test.
        if (entry) List.emplace_back(std::make_shared<AllianceItem>())->Read(entry);
    });
    LegionModel::GetInstance().SetSearchItemData(List);
}

void AllianceTotalMessage::OnUpdate(const Value& obj) {
    Members.clear();
    // OnMerge appends to the emptied log and notifies the model, so the model is called once per
    // update.
    OnMerge(obj);
}

void AllianceTotalMessage::OnMerge(const Value& obj) {
    ForEachEntry(obj, [&](const std::string&, const Value& entry) {
        if (!entry) return;
        Members.push_back({.Uid = Dot::Long("uid", entry, 0),
                           .Time = Dot::Double("time", entry, 0),
                           .Type = Dot::String("type", entry, ""),
                           .Name = Dot::String("name", entry, "")});
    });
    // The model rebuilds its days from scratch and therefore needs the whole log, not only the new
    // entries.
    LegionModel::GetInstance().SetLegionMessages(Members);
}

void AllianceSkillList::OnUpdate(const Value& obj) {
    const auto* skills = obj.As<List>();
    if (!skills) return Debug::LogWarning("The alliance skills are no list and stay as they were");
    // The subscript creates an unknown skill with level 0, and a known one keeps its level if
    // "level" is missing. Skills that the list doesn't name stay in the map.
    for (const Value& skill : *skills) ReadField(skill, "level", SkillDic[Dot::String("skillName", skill, "")]);
    if (SkillDic.size() != kSkillCount) Debug::LogError("skillDic.count!={0}", SkillDic.size());
}

}  // namespace game
