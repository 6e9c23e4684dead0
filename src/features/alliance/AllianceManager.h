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

/// Stores the player's alliance and its activities, and sends their requests. Screens use the GameDataLumoxManager to
/// listen to the data nodes' paths; AllianceUtil has helpers for common questions.
class AllianceManager : public QZ::Lumox::SubSystem, public QZ::Lumox::Updatable {
    MANAGER(AllianceManager, QZ::Lumox::SubSystem)
public:
    /// The parameter is true if the request succeeded. Errors have already been shown to the player.
    using Done = QZ::Action<bool>;
    /// Receives the server's reply, or null if the request failed.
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

    // The data nodes at the paths above; never null after Initialize.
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

    // Data that is marked dirty is requested as soon as its path has a listener. This works for the account, the
    // detail, the members, both application lists and the alliance list; other paths throw.
    void MarkDirty(std::string_view flag);
    void ClearDirty(std::string_view flag);
    bool IsDirty(std::string_view flag) { return GetMeta(flag).Dirty; }
    void MarkAllDirty();
    void ClearAllDirty();

    // Pass a reply to the data nodes, as a full or as a partial update.
    void FetchDataHandler(const Value& alliance);
    void MergeDataHandler(const Value& alliance);

    /// The role's name in requests.
    static std::string ToStrRole(eAllianceMemberRole role);

    // Membership
    void RequestAllianceList();
    void SearchAllianceList(const std::string& input);
    void CreateAlliance(const std::string& name);
    bool ApplyRequest(int32_t aid, const Done& done = {});
    bool CancelRequest(int32_t aid, const Done& done = {});
    void LeaveAlliance(const Done& done = {});

    // The player's alliance
    void RequestAccount();
    void RequestAllianceDetail();
    void RequestAllianceMemberList();
    bool AllianceDonate(int32_t gold, int32_t hc, const Done& done = {});
    void GiveMonthCard(int64_t uid, const Done& done = {});
    void GetSkillList();
    bool LearnSkill(int32_t fromLevel, const std::string& skillName, const Done& done = {});

    // Administration. Screens change the local data before sending most of these requests. If a request fails, the data
    // is fetched again.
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
    bool ChangePosition(const BattlePosition& from, const BattlePosition& to, const Done& done = {});
    void GetForwardSelectionInfo();
    void GetFinalsInfo();
    void GetAwardInfo(const Done& done = {});
    void AssignBattleAward(int64_t uid, const std::string& boxName, const Done& done = {});
    /// The reply isn't stored in the data nodes.
    void GetAllianceFightRank(const DataHandler& done = {});

    // Escort and robbery
    void GetTransferInfo(const Done& done = {});
    void RefreshTransferList();
    void GetRobInfo();
    void RefreshRobList();
    /// The callback runs before the reply is stored.
    void Accept(const std::string& id, const Done& done = {});
    /// The callback runs before the reply is stored.
    void Start(const std::string& id, const Done& done = {});
    void Start(int64_t uid, int64_t id, const Done& done = {});
    void Finish(const std::string& id);
    /// The callback runs before the reply is stored.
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
        /// The time in seconds after which the data is fetched again; 0 for no limit.
        double LifeDuration = 0;
        /// The real time at which the data expires; 0 if it doesn't.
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

/// An AllianceManager with the name to which the server addresses its messages.
class AlliancesManager : public AllianceManager {
    DESCRIBE(AlliancesManager, AllianceManager)
};

}  // namespace game
