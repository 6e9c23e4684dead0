#pragma once

#include "features/alliance/AlliancePart.h"
#include "features/alliance/data/AllianceConfig.h"
#include "features/alliance/data/AllianceDetail.h"
#include "playerdata/typed/NodeRefresher.h"

namespace QZ::Lumox {
struct InviteData;
}  // namespace QZ::Lumox

namespace game {

/// The player's alliance itself: joining and leaving, its members, donations, skills and administration. AllianceUtil
/// has helpers for common questions.
class AllianceMembership : public AlliancePart {
public:
    static constexpr char accountDataId[] = "alliance.account";
    static constexpr char accountAppliesDataId[] = "alliance.accountApplies";
    static constexpr char detailDataId[] = "alliance.detail";
    static constexpr char detailAppliesDataId[] = "alliance.detailApplies";
    static constexpr char detailMembersDataId[] = "alliance.detailMembers";
    static constexpr char listDataId[] = "alliance.list";
    static constexpr char configDataId[] = "alliance.config";
    static constexpr char skillDataId[] = "alliance.skill";
    static constexpr char messageDataID[] = "alliance.messages";

    const std::shared_ptr<AllianceAccount> Account = AddNode<AllianceAccount>(accountDataId);
    const std::shared_ptr<AllianceAccountApplies> AccountApplies =
        AddNode<AllianceAccountApplies>(accountAppliesDataId);
    const std::shared_ptr<AllianceDetail> Detail = AddNode<AllianceDetail>(detailDataId);
    const std::shared_ptr<AllianceDetailApplies> DetailApplies = AddNode<AllianceDetailApplies>(detailAppliesDataId);
    const std::shared_ptr<AllianceDetailMembers> DetailMembers = AddNode<AllianceDetailMembers>(detailMembersDataId);
    const std::shared_ptr<AllianceItems> Alliances = AddNode<AllianceItems>(listDataId);
    /// The tables and prices of the whole alliance, also those of its activities.
    const std::shared_ptr<AllianceConfig> Config = AddNode<AllianceConfig>(configDataId);
    const std::shared_ptr<AllianceSkillList> Skills = AddNode<AllianceSkillList>(skillDataId);
    const std::shared_ptr<AllianceTotalMessage> TotalMessage = AddNode<AllianceTotalMessage>(messageDataID);

    explicit AllianceMembership(AllianceAPI& api);
    static AllianceMembership& Instance();

    // Data that is marked dirty is requested as soon as its path has a listener. This works for the account, the
    // detail, the members, both application lists and the alliance list; other paths throw.
    void MarkDirty(std::string_view flag) { mDataMetas.MarkDirty(flag); }
    void ClearDirty(std::string_view flag) { mDataMetas.ClearDirty(flag); }
    bool IsDirty(std::string_view flag) { return mDataMetas.IsDirty(flag); }
    void MarkAllDirty() { mDataMetas.MarkAllDirty(); }
    void ClearAllDirty() { mDataMetas.ClearAllDirty(); }
    /// Requests the dirty data. Called in every frame.
    void DataUpdateCheck() { mDataMetas.Update(); }

    /// The role's name in requests.
    static std::string ToStrRole(eAllianceMemberRole role);

    // Joining and leaving
    void RequestAllianceList();
    void SearchAllianceList(const std::string& input);
    void CreateAlliance(const std::string& name);
    void ApplyRequest(int32_t aid);
    void CancelRequest(int32_t aid);
    void LeaveAlliance(const Done& done = {});

    // For all members
    void RequestAccount();
    void RequestAllianceDetail();
    void RequestAllianceMemberList();
    /// The callback runs before the reply is stored.
    void AllianceDonate(int32_t gold, int32_t hc, const Done& done = {});
    void GiveMonthCard(int64_t uid, const Done& done = {});
    void GetSkillList();
    bool LearnSkill(int32_t fromLevel, const std::string& skillName, const Done& done = {});

    // Administration
    void RequestAllianceApplyList();
    void AcceptAllianceApplyRequest(int64_t uid, const Done& done = {});
    void RejectAllianceApplyRequest(int64_t uid, const Done& done = {});
    void AdminRemoveMember(int64_t uid);
    void OwnerAppoint(int64_t uid, eAllianceMemberRole role);
    void OwnerDegrade(int64_t uid, eAllianceMemberRole role);
    void OwnerTransfer(int64_t uid);
    void AdminLevelup(int32_t from, int32_t to, const Done& done = {});
    void AdminTechLevelUp(int32_t from, int32_t to, const Done& done = {});
    void AdminNotice(const std::string& notice, const Done& done = {});
    void AdminRename(const std::string& name, const Done& done = {});

    // Applications to join an alliance: the player's own, and those that administrators answer.
    void OnApplied();
    void OnApplicationAccepted(const QZ::Lumox::InviteData& invite);
    void OnApplicationRejected(const QZ::Lumox::InviteData& invite);
    void OnApplicationWithdrawn(const QZ::Lumox::InviteData& invite);
    /// Tells the player about a change that the server has pushed.
    void Announce(const std::string& message, const Value& payload) const;

private:
    void Pay(int32_t cost);
    void ShowRoleChange(const Value& payload) const;
    void Join(const QZ::Lumox::InviteData& invite);
    void OnApplicationEnded(const QZ::Lumox::InviteData& invite, bool isWithdrawn);
    void DropOwnApplication(int32_t aid);
    void DropApplicant(int64_t uid, bool isWithdrawn = false);

    NodeRefresher mDataMetas;
};

}  // namespace game
