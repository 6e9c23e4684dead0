#pragma once

#include "features/alliance/data/AllianceAccount.h"

#include <map>

namespace game {

enum class eAllianceMemberRole { Member = 1, Admin, ExtraOwner, Owner };

/// The player's alliance.
struct AllianceDetail : UniformNode {
    int32_t Id = 0;
    int32_t CreateTime = 0;
    int64_t CreateUid = 0;
    std::string Name;
    int32_t Level = 0;
    int32_t TechnologyLevel = 0;
    int64_t OwnerUid = 0;
    std::string OwnerName;
    std::string Notice;
    int32_t Liveness = 0;
    /// The funds that pay for level-ups, technology and dungeons.
    int32_t Balance = 0;
    int32_t ApplyCount = 0;
    int32_t MemberCount = 0;
    int32_t MaxMemberCount = 0;
    int32_t ActivityCount = 0;
    int32_t AbilityCount = 0;
    int32_t CopySceneCount = 0;
    int32_t CurrentExp = 0;
    int32_t IconID = 0;
    /// The minimum player level for joining.
    int32_t LimitLevel = 0;
    /// True if an administrator must accept each application.
    bool IsReview = false;
    /// The number of alliance mails sent today.
    int32_t MailTimes = 0;

    void OnUpdate(const Value& obj) override;
    /// Keeps the data, because screens that close when the player has left still read it.
    void CleanUp() override {}
};

struct AllianceMember {
    int64_t Uid = 0;
    std::string Name;
    int32_t JoinTime = 0;
    int32_t ApplyTime = 0;
    eAllianceMemberRole Role{};
    int32_t Race = 0;
    int32_t Level = 0;
    int32_t BattleRating = 0;
    int32_t DonateDegree = 0;
    int64_t DonateTime = 0;
    /// 0 while the member is online.
    double OfflineTime = 0;
    AllianceDonate Donated;
    /// The date to which TodayDonated refers.
    double Today = 0;
    int32_t TodayDonateDegree = 0;
    AllianceDonate TodayDonated;
    std::string Portrait;
    int32_t VipLevel = 0;
};

struct AllianceDetailMembers : INodeData {
    SharedRows<AllianceMember> Members;

    std::shared_ptr<AllianceMember> Find(int64_t uid) const { return FindRow(Members, &AllianceMember::Uid, uid); }
    void Remove(int64_t uid) { RemoveRows(Members, &AllianceMember::Uid, uid); }

    void OnUpdate(const Value& obj) override;
    void OnMerge(const Value& obj) override;
    void CleanUp() override { Members.clear(); }
};

/// The public data of an alliance.
struct AllianceItem {
    int32_t Id = 0;
    std::string Name;
    std::string Owner;
    int32_t Level = 0;
    int32_t MemberCount = 0;
    int32_t MaxMemberCount = 0;
    int32_t LimitLevel = 0;
    bool IsReview = false;
    int32_t TotalExp = 0;
    int32_t IconID = 0;

    void Read(const Value& obj);
};

/// The alliances that the player can join. Each update replaces the whole list.
struct AllianceItems : UniformNode {
    SharedRows<AllianceItem> List;

    /// Always returns `limit` elements; those past the end of the list are null.
    SharedRows<AllianceItem> Slice(size_t start, size_t limit) const;

    void OnUpdate(const Value& obj) override;
    void CleanUp() override { List.clear(); }
};

struct AllianceMessage {
    int64_t Uid = 0;
    double Time = 0;
    /// "create", "join", "leave", "kick", "promote" or "demote".
    std::string Type;
    std::string Name;
};

/// The alliance's event log. Partial updates are appended.
struct AllianceTotalMessage : INodeData {
    std::vector<AllianceMessage> Members;

    void OnUpdate(const Value& obj) override;
    void OnMerge(const Value& obj) override;
    void CleanUp() override { Members.clear(); }
};

/// The player's alliance skills: levels by stat name.
struct AllianceSkillList : UniformNode {
    static constexpr size_t kSkillCount = 9;

    std::map<std::string, int32_t> SkillDic;

    void OnUpdate(const Value& obj) override;
    void CleanUp() override { SkillDic.clear(); }
};

}  // namespace game
