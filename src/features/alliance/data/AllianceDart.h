#pragma once

#include "characters/headbars/TransferRobHeadBarHud.h"
#include "features/alliance/data/Nodes.h"
#include "gamedata/ShowItemData.h"

#include <optional>

namespace game {

// A "dart" is a supply cart that a member escorts and that others can rob. Its grade is one of the keys of
// GameStringValue::DartIndexDic.

/// Transfer: a cart is accepted. Transfering: the escort has started.
enum class eAllianceDartCurrentState { None, Transfer, Transfering, Robing, Rob };
enum class eAllianceDartState { None, Transfered, Robed };
enum class eAllianceTransferState { None, Received, Finished, Fail };
enum class eAllianceApplyHelpState { None, Applyed, Agreed };

struct AllianceDartConfig : UniformNode {
    /// In seconds.
    int32_t TransferDartTimeLimit = 0;
    int32_t AttackRedNameLevelLimit = 0;
    /// Players with a worse arena rank can't rob.
    int32_t RobArenaRankLimit = 0;

    void OnUpdate(const Value& obj) override;
    void CleanUp() override { *this = {}; }
};

struct AllianceDartData : UniformNode {
    eAllianceDartState DartState = eAllianceDartState::None;
    eAllianceDartCurrentState State = eAllianceDartCurrentState::None;
    /// The last cart that the player has accepted.
    std::string CurrentDartId;
    /// Escorts and robberies use the same daily count.
    int32_t HaveEscortAndRobTimes = 0;

    void OnUpdate(const Value& obj) override;
    void CleanUp() override { *this = {}; }
};

struct TransferDartMember {
    std::string Id;
    std::string DartName;
    std::string TargetScene;
    std::string TargetNpc;
    std::vector<ShowItemData> Award;
    eAllianceTransferState State = eAllianceTransferState::None;
};

/// The carts that the player can escort, lowest grade first, and the current escort.
struct AllianceTransferDartInfo : UniformNode {
    static constexpr size_t kCartCount = 3;

    int32_t TransferEndTs = 0;
    /// 0 until the data has been loaded.
    int32_t NextRefreshTs = 0;
    int32_t HaveFreeRefreshNum = 0;
    float AdditionRate = 0;
    SharedRows<TransferDartMember> Members;

    std::shared_ptr<TransferDartMember> Find(const std::string& id) const {
        return FindRow(Members, &TransferDartMember::Id, id);
    }
    void Remove(const std::string& id) { RemoveRows(Members, &TransferDartMember::Id, id); }

    // The accepted cart. If there is none, these return null, "" and 0.
    std::shared_ptr<TransferDartMember> GetCurrentDart() const;
    std::string GetCurrentDartId() const;
    int32_t GetCurrentDartIndex() const;
    void SetCurrentDartState(eAllianceTransferState state);

    void OnUpdate(const Value& obj) override;
    void CleanUp() override { *this = {}; }
};

struct RobDartMember {
    int64_t Uid = 0;
    std::string DartId;
    std::string DartName;
    std::string TargetScene;
    std::string Portrait;
    int32_t QualityLevel = 0;
    int32_t PlayerLevel = 0;
    std::string PlayerName;
    std::vector<ShowItemData> Award;
};

/// The carts of other players that can be robbed, best grade first.
struct AllianceRobDartInfo : UniformNode {
    SharedRows<RobDartMember> Members;
    /// The rewards of the current robbery, which the result screen shows later.
    std::optional<std::vector<ShowItemData>> RobAwards;

    std::shared_ptr<RobDartMember> Find(int64_t uid) const { return FindRow(Members, &RobDartMember::Uid, uid); }

    void OnUpdate(const Value& obj) override;
    void CleanUp() override { *this = {}; }
};

/// The other player in a request for help.
struct EscortHelper {
    int64_t Uid = 0;
    std::string InviteId;
    int32_t PlayerLevel = 0;
    std::string PlayerName;
    std::string Portrait;
    int32_t QualityLevel = 0;
};

struct ApplyHelpNode : EscortHelper {
    eAllianceApplyHelpState State = eAllianceApplyHelpState::None;
};

struct HelpApplyNode : EscortHelper {
    std::string DartName;
    ShowItemData Award;
};

/// The members whom the player can ask for help.
struct AllianceApplyHelpInfo : UniformNode {
    int32_t HaveApplyNum = 0;
    SharedRows<ApplyHelpNode> ApplyHelpList;

    std::shared_ptr<ApplyHelpNode> Find(int64_t uid) const { return FindRow(ApplyHelpList, &EscortHelper::Uid, uid); }
    void Remove(int64_t uid) { RemoveRows(ApplyHelpList, &EscortHelper::Uid, uid); }
    void Remove(const std::string& inviteId) { RemoveRows(ApplyHelpList, &EscortHelper::InviteId, inviteId); }

    void OnUpdate(const Value& obj) override;
    void CleanUp() override { *this = {}; }
};

/// The requests for help that the player has received.
struct AllianceHelpApplyInfo : INodeData {
    int32_t HaveHelpNum = 0;
    SharedRows<HelpApplyNode> HelpApplyList;

    std::shared_ptr<HelpApplyNode> Find(int64_t uid) const { return FindRow(HelpApplyList, &EscortHelper::Uid, uid); }
    void Remove(int64_t uid) { RemoveRows(HelpApplyList, &EscortHelper::Uid, uid); }
    void Remove(const std::string& inviteId) { RemoveRows(HelpApplyList, &EscortHelper::InviteId, inviteId); }

    void OnUpdate(const Value& obj) override;
    void OnMerge(const Value& obj) override;
    void CleanUp() override { *this = {}; }
};

}  // namespace game
