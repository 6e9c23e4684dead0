#pragma once

#include "engine/frame/Task.h"
#include "features/alliance/AlliancePart.h"
#include "features/alliance/data/AllianceDart.h"

namespace QZ::Lumox {
struct InviteData;
struct RemoveData;
}  // namespace QZ::Lumox

namespace game {

/// The escorts of supply carts, the robberies of other players' carts, and the help that members give each other.
/// AllianceEscortUtil has their rules.
class AllianceEscort : public AlliancePart {
public:
    static constexpr char dartConfigDataId[] = "escortAndRob.config";
    static constexpr char dartDataId[] = "escortAndRob.info";
    static constexpr char transferDartDataId[] = "escortAndRob.transferDart";
    static constexpr char robDartDataId[] = "escortAndRob.robDart";
    static constexpr char applyHelpDataId[] = "escortAndRob.applyHelp";
    static constexpr char helpApplyDataId[] = "escortAndRob.helpApply";

    const std::shared_ptr<AllianceDartConfig> DartConfig = AddNode<AllianceDartConfig>(dartConfigDataId);
    const std::shared_ptr<AllianceDartData> DartData = AddNode<AllianceDartData>(dartDataId);
    const std::shared_ptr<AllianceTransferDartInfo> TransferDartInfo =
        AddNode<AllianceTransferDartInfo>(transferDartDataId);
    const std::shared_ptr<AllianceRobDartInfo> RobDartInfo = AddNode<AllianceRobDartInfo>(robDartDataId);
    const std::shared_ptr<AllianceApplyHelpInfo> ApplyHelpInfo = AddNode<AllianceApplyHelpInfo>(applyHelpDataId);
    const std::shared_ptr<AllianceHelpApplyInfo> HelpApplyInfo = AddNode<AllianceHelpApplyInfo>(helpApplyDataId);

    using AlliancePart::AlliancePart;
    static AllianceEscort& Instance();

    void Forget() override;
    /// Ends the player's escort if its time is over. Called in every frame.
    void UpdateDartState();

    // Escorts
    void GetTransferInfo(const Done& done = {});
    void RefreshTransferList();
    /// The callback runs before the reply is stored.
    void Accept(const std::string& id, const Done& done = {});
    /// The callback runs before the reply is stored.
    void Start(const std::string& id, const Done& done = {});
    void Start(int64_t uid, int64_t id, const Done& done = {});
    void Finish(const std::string& id);
    /// The callback runs before the reply is stored.
    void Complete(const std::string& id, const DataHandler& done = {});

    // Robberies
    void GetRobInfo();
    void RefreshRobList();
    void Rob(int64_t uid, const std::string& id, const DataHandler& done = {});
    void Fight(int64_t uid, const std::string& id);
    void AttackRedName(int64_t targetUid);

    // Help
    void GetApplyHelpInfo();
    void ApplyHelp(int64_t uid, const Done& done = {});
    void CancelHelp(int64_t uid, const std::string& inviteId, const Done& done = {});
    void GetHelpApplyInfo(const DataHandler& done = {});
    void Agree(const std::string& inviteId, const Done& done = {});
    void Reject(const std::string& inviteId, const Done& done = {});

    void OnHelpRequested(const QZ::Lumox::InviteData& invite);
    void OnHelpAgreed(const QZ::Lumox::InviteData& invite);
    void OnHelpRejected(const QZ::Lumox::InviteData& invite);
    void OnHelperRemoved(const QZ::Lumox::RemoveData& remove);

private:
    Task DelayRefreshDartState(std::string dartId);
    void OnHelpAnswered(const QZ::Lumox::InviteData& invite, int32_t messageId, std::string_view answer);

    TaskHandle delayedRefresh;
};

}  // namespace game
