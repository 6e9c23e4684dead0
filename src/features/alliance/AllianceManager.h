#pragma once

#include "features/alliance/AllianceAPI.h"
#include "features/alliance/data/AllianceBattle.h"
#include "features/alliance/data/AllianceBattleConfig.h"
#include "features/alliance/data/AllianceConfig.h"
#include "features/alliance/data/AllianceCopy.h"
#include "features/alliance/data/AllianceDart.h"
#include "service/Manager.h"

namespace QZ::Lumox {
struct InviteData;
struct RemoveData;
}  // namespace QZ::Lumox

namespace game {

/// Holds the player's alliance and its activities, and sends their requests. Screens listen to the nodes' paths with
/// the GameDataLumoxManager; AllianceUtil answers the common questions.
class AllianceManager : public QZ::Lumox::SubSystem, public QZ::Lumox::Updatable {
    MANAGER(AllianceManager, QZ::Lumox::SubSystem)
public:
    /// Gets whether the request succeeded. Of a failure the player knows already.
    using Done = QZ::Action<bool>;
    /// Gets the reply, or none.
    using DataHandler = AllianceAPI::DataHandler;

    static constexpr char inviteCatalog[] = "alliance_join";
    static constexpr char escortHelpCatalog[] = "escort_help";

    static constexpr char accountDataId[] = "alliance.account";
    static constexpr char accountAppliesDataId[] = "alliance.accountApplies";
    static constexpr char detailDataId[] = "alliance.detail";
    static constexpr char detailAppliesDataId[] = "alliance.detailApplies";
    static constexpr char detailMembersDataId[] = "alliance.detailMembers";
    static constexpr char listDataId[] = "alliance.list";
    static constexpr char configDataId[] = "alliance.config";
    static constexpr char skillDataId[] = "alliance.skill";
    static constexpr char battleConfigId[] = "alliancesBattle.configs";
    static constexpr char battleMembersDataId[] = "alliancesBattle.battleFields";
    static constexpr char battleInfoDataId[] = "alliancesBattle.info";
    static constexpr char battleAwardInfoId[] = "alliance.battleAwardInfo";
    static constexpr char battleForwardSelectionId[] = "alliancesBattle.forwardSelectionList";
    static constexpr char battleFinalsId[] = "alliancesBattle.finalsInfo";
    static constexpr char copyInfoDataId[] = "alliance.campaignInfo";
    static constexpr char inventoryDataId[] = "alliance.inventoryInfo";
    static constexpr char copyRankDataId[] = "alliance.campaignRankInfo";
    static constexpr char messageDataID[] = "alliance.messages";
    static constexpr char dartConfigDataId[] = "escortAndRob.config";
    static constexpr char dartDataId[] = "escortAndRob.info";
    static constexpr char transferDartDataId[] = "escortAndRob.transferDart";
    static constexpr char robDartDataId[] = "escortAndRob.robDart";
    static constexpr char applyHelpDataId[] = "escortAndRob.applyHelp";
    static constexpr char helpApplyDataId[] = "escortAndRob.helpApply";

    std::unique_ptr<AllianceAPI> Api;

    // The nodes at those paths; never null once the hub has made the manager.
    std::shared_ptr<AllianceAccount> Account;
    std::shared_ptr<AllianceAccountApplies> AccountApplies;
    std::shared_ptr<AllianceDetail> Detail;
    std::shared_ptr<AllianceDetailApplies> DetailApplies;
    std::shared_ptr<AllianceDetailMembers> DetailMembers;
    std::shared_ptr<AllianceItems> Alliances;
    std::shared_ptr<AllianceConfig> Config;
    std::shared_ptr<AllianceSkillList> Skills;
    std::shared_ptr<AllianceBattleConfig> BattleConfig;
    std::shared_ptr<AllianceBattleMembers> BattleMembers;
    std::shared_ptr<AllianceBattleInfo> BattleInfo;
    std::shared_ptr<AllianceBattleAwards> BattleAwards;
    std::shared_ptr<AllianceForwardSelectionMembers> ForwardSelectionMembers;
    std::shared_ptr<AllianceFinalsMembers> FinalsMembers;
    std::shared_ptr<AllianceCopyBaseInfo> CopyInfo;
    std::shared_ptr<AllianceInventoryInfo> InventoryInfo;
    std::shared_ptr<AllianceCopyRankMembers> CopyRankMembers;
    std::shared_ptr<AllianceTotalMessage> TotalMessage;
    std::shared_ptr<AllianceDartConfig> DartConfig;
    std::shared_ptr<AllianceDartData> DartData;
    std::shared_ptr<AllianceTransferDartInfo> TransferDartInfo;
    std::shared_ptr<AllianceRobDartInfo> RobDartInfo;
    std::shared_ptr<AllianceApplyHelpInfo> ApplyHelpInfo;
    std::shared_ptr<AllianceHelpApplyInfo> HelpApplyInfo;

    // A dirty path is requested in the first frame in which somebody listens to it. The paths of the account, the
    // detail, the members, both application lists and the alliance list have this flag; others throw.
    void MarkDirty(std::string_view flag);
    void ClearDirty(std::string_view flag);
    bool IsDirty(std::string_view flag) { return GetMeta(flag).Dirty; }
    void MarkAllDirty();
    void ClearAllDirty();

    // Hand a reply to the nodes as a full update, and as a partial one.
    void FetchDataHandler(const Value& alliance);
    void MergeDataHandler(const Value& alliance);

    /// The server's name of a role.
    static std::string ToStrRole(eAllianceMemberRole role);

    // Membership
    void RequestAllianceList();
    void SearchAllianceList(const std::string& input);
    void CreateAlliance(const std::string& name);
    void ApplyRequest(int32_t aid, const Done& done = {});
    void CancelRequest(int32_t aid, const Done& done = {});
    void LeaveAlliance(const Done& done = {});

    // The player's alliance
    void RequestAccount();
    void RequestAllianceDetail();
    void RequestAllianceMemberList();
    void AllianceDonate(int32_t gold, int32_t hc, const Done& done = {});
    void GiveMonthCard(int64_t uid, const Done& done = {});
    void GetSkillList();
    void LearnSkill(int32_t fromLevel, const std::string& skillName, const Done& done = {});

    // Administration. Screens change the local data before most of these, so a failure fetches it again.
    void RequestAllianceApplyList();
    void AcceptAllianceApplyRequest(int64_t uid);
    void RejectAllianceApplyRequest(int64_t uid);
    void AdminRemoveMember(int64_t uid);
    void OwnerAppoint(int64_t uid, eAllianceMemberRole role);
    void OwnerDegrade(int64_t uid, eAllianceMemberRole role);
    void OwnerTransfer(int64_t uid);
    void AdminLevelup(int32_t from, int32_t to);
    void AdminTechLevelUp(int32_t from, int32_t to);
    void AdminNotice(const std::string& notice);
    void AdminRename(const std::string& name, const Done& done = {});

    // Race battle
    void BattleApply(const Done& done = {});
    void GetBattleBaseInfo(const Done& done = {});
    void EnterBattleField(const Done& done = {});
    void LeaveBattleField();
    void ChangePosition(const BattlePosition& from, const BattlePosition& to, const Done& done = {});
    void GetForwardSelectionInfo();
    void GetFinalsInfo();
    void GetAwardInfo(const Done& done = {});
    void AssignBattleAward(int64_t uid, const std::string& boxName, const Done& done = {});
    /// The result isn't merged.
    void GetAllianceFightRank(const DataHandler& done = {});

    // Escort and robbery
    void GetTransferInfo(const Done& done = {});
    void RefreshTransferList();
    void GetRobInfo();
    void RefreshRobList();
    /// Calls back before the reply is merged.
    void Accept(const std::string& id, const Done& done = {});
    /// Calls back before the reply is merged.
    void Start(const std::string& id, const Done& done = {});
    void Start(int64_t uid, int64_t id, const Done& done = {});
    void Finish(const std::string& id);
    /// Calls back before the reply is merged.
    void Complete(const std::string& id, const DataHandler& done = {});
    void Rob(int64_t uid, const std::string& id, const DataHandler& done = {});
    void Fight(int64_t uid, const std::string& id);
    void AttackRedName(int64_t targetUid);
    void GetApplyHelpInfo();
    void ApplyHelp(int64_t uid, const Done& done = {});
    void CancelHelp(int64_t uid, const std::string& inviteId, const Done& done = {});
    void GetHelpApplyInfo(const DataHandler& done = {});
    void Agree(const std::string& inviteId, const Done& done = {});
    void Reject(const std::string& inviteId, const Done& done = {});

    // Dungeon
    void GetCopyInfo(const Done& done = {});
    void Unlock(const std::string& name, const Done& done = {});
    void Reset(int32_t id);
    void GetRankInfo(int32_t id, const Done& done = {});
    void GetInventoryInfo(const Done& done = {});
    void Lottery(const std::string& type, const std::string& data, const DataHandler& done = {});

    void Initialize(const QZ::Lumox::Config& config) override;
    void OnLoggedIn() override;
    void Connect() override;
    void Disconnect(bool isLogout) override;
    void Async(const std::string& message, const Value& payload) override;
    void Update() override;

private:
    struct AllianceDataMeta {
        std::string DataPath;
        void (AllianceManager::*Updater)() = nullptr;
        /// Seconds for which the data stays fresh; 0 for ever.
        double LifeDuration = 0;
        /// The real time at which it goes stale; 0 for none.
        double LifeTime = 0;
        bool Dirty = false;
    };

    AllianceDataMeta& GetMeta(std::string_view path);
    template <class Visit>
    void ForEachNode(const Visit& visit);
    void DataUpdateCheck();
    void UpdateDartState();
    Task DelayRefreshDartState(std::string dartId);

    int32_t Aid() const { return Account->AllianceId; }
    DataHandler Fetch(const Done& done = {});
    DataHandler Merge(const Done& done = {});
    Done OrRefetch(std::vector<std::string> paths, const Done& done = {});

    void ShowRoleChange(const Value& payload) const;
    void OnRequest(const QZ::Lumox::InviteData& invite);
    void OnAccept(const QZ::Lumox::InviteData& invite);
    void OnReject(const QZ::Lumox::InviteData& invite);
    void OnRemove(const QZ::Lumox::InviteData& invite);
    void OnRemoveTarget(const QZ::Lumox::RemoveData& remove);
    void OnHelpAnswered(const QZ::Lumox::InviteData& invite, int32_t messageId, std::string_view answer);
    void Join(const QZ::Lumox::InviteData& invite);
    void DropOwnApplication(const QZ::Lumox::InviteData& invite);
    void DropApplicant(int64_t uid, bool isWithdrawn);

    std::vector<AllianceDataMeta> mDataMetas;
    TaskHandle delayedRefresh;
};

/// The name under which the hub makes the manager, since the server addresses its messages to it.
class AlliancesManager : public AllianceManager {
    DESCRIBE(AlliancesManager, AllianceManager)
};

}  // namespace game
