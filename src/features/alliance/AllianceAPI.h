/*
 * Gives callers a named method for an operation of the alliance service, so that request paths and
 * field tables stay inside the class. An operation takes its ids and values and a DataHandler for
 * the reply, while the private Ask methods take a path, a table of fields and the same kind of
 * handler. AllianceEscort and AllianceDungeon are such callers: they fill in the ids of the
 * alliance and the local player and wrap the handler so that the reply is also stored. Set
 * ExceptionFun just before the request it is meant for, since it covers a single one.
 */
#pragma once

#include "core/Names.h"
#include "service/PaidAPI.h"

namespace game {

// BattlePosition is only passed by reference here, so a declaration is enough. Code that builds a
// position for ChangePosition has to include the full definition.
struct BattlePosition;

/// The requests of the alliance service. AllianceManager and the legion screens each have their own instance.
class AllianceAPI : public QZ::Lumox::PaidAPI {
public:
    using PaidAPI::PaidAPI;

    /// An error handler for the next request only. If it returns true, no dialog is shown and the data handler isn't
    /// called.
    ErrorFilter ExceptionFun;

    // The operations that return a bool give false if an equal request still waits: nothing is sent then.

    // Membership
    void GetAllianceList(const DataHandler& done);
    void SearchAllianceList(const std::string& input, const DataHandler& done);
    // Requests that don't start from one known alliance, such as this one, the search and the
    // automatic join, take no aid.
    void CreateAlliance(const std::string& name, int32_t iconID, const DataHandler& done);
    void GetAlliance(const DataHandler& done);
    void ApplyRequest(int32_t aid, const DataHandler& done);
    void CancelRequest(int32_t aid, const DataHandler& done);
    void AutoJoinAlliance(const DataHandler& done);
    void LeaveAlliance(int32_t aid, const DataHandler& done);

    // The player's alliance
    void GetAllianceDetail(int32_t aid, const DataHandler& done);
    void GetAllianceMemberList(int32_t aid, const DataHandler& done);
    void AllianceGetMessages(int32_t aid, double lastTime, const DataHandler& done);
    // Takes an amount for both currencies; AllianceDonation sets just one of them per donation.
    // The overload with a type string has one argument fewer, so the argument count picks between
    // the two.
    void AllianceDonate(int32_t aid, int32_t gold, int32_t hc, const DataHandler& done);
    void AllianceDonate(int32_t aid, const std::string& type, const DataHandler& done);
    void GiveMonthCard(int32_t aid, int64_t uid, const DataHandler& done);
    // A second name for GiveMonthCard with the same arguments: a change to that request takes
    // effect here too.
    void AllianceGiveMonthCard(int32_t aid, int64_t uid, const DataHandler& done) { GiveMonthCard(aid, uid, done); }
    void ReceiveMonthCard(int32_t aid, const DataHandler& done);
    void GetSkillList(int64_t uid, int32_t aid, const DataHandler& done);
    // Here and in GetSkillList uid comes before aid, the reverse of the other requests that take
    // both. The two integer types convert implicitly, so swapped arguments can compile. After a
    // false result no reply belongs to this call, so a screen must not start waiting for one.
    bool LearnSkill(int64_t uid, int32_t aid, int32_t fromLevel, const std::string& skillName, const DataHandler& done);

    // Administration
    void GetAllianceApplyList(int32_t aid, const DataHandler& done);
    void AcceptAllianceApplyRequest(int32_t aid, int64_t uid, const DataHandler& done);
    void RejectAllianceApplyRequest(int32_t aid, int64_t uid, bool isTotal, const DataHandler& done);
    void SetLegionLimitRequest(int32_t aid, int32_t level, bool review, const DataHandler& done);
    void LegionRename(int32_t aid, const std::string& name, int32_t iconID, const DataHandler& done);
    void AllianceMail(int32_t aid, const std::string& title, const std::string& body, const DataHandler& done);
    void AllianceAdminRemoveMember(int32_t aid, int64_t uid, const DataHandler& done);
    void AllianceOwnerPromote(int32_t aid, int64_t uid, const std::string& targetRole, const DataHandler& done);
    void AllianceOwnerDemote(int32_t aid, int64_t uid, const std::string& targetRole, const DataHandler& done);
    void AllianceOwnerTransfer(int32_t aid, int64_t uid, const DataHandler& done);
    // The two levels have the same type, as do those of AdminTechLevelUp and the positions of
    // ChangePosition, so the compiler can't catch a swap of from and to.
    void AdminLevelup(int32_t aid, int32_t from, int32_t to, const DataHandler& done);
    void AdminTechLevelUp(int32_t aid, int32_t from, int32_t to, const DataHandler& done);
    void AdminNotice(int32_t aid, const std::string& notice, const DataHandler& done);

    // Race battle
    void BattleApply(int32_t aid, const DataHandler& done);
    void GetBattleBaseInfo(int32_t aid, const DataHandler& done);
    void EnterBattleField(int32_t aid, const DataHandler& done);
    void LeaveBattleField(int32_t aid, const DataHandler& done);
    void ChangePosition(int32_t aid, const BattlePosition& from, const BattlePosition& to, const DataHandler& done);
    void GetForwardSelectionInfo(int32_t aid, const DataHandler& done);
    void GetFinalsInfo(int32_t aid, const DataHandler& done);
    void GetAwardInfo(int32_t aid, const DataHandler& done);
    void AssignBattleAward(int32_t aid, int64_t uid, const std::string& boxName, const DataHandler& done);
    void GetAllianceFightRank(int32_t aid, const DataHandler& done);

    // Escort and robbery
    void GetTransferInfo(int32_t aid, int64_t uid, const DataHandler& done);
    // AllianceEscort passes the local player's own uid here and in the matching requests for
    // robberies. In Rob, Fight and AttackRedName the uid comes from its caller instead.
    void RefreshTransferList(int32_t aid, int64_t uid, const DataHandler& done);
    void RefreshTransferTaskList(const std::string& dartId, const DataHandler& done);
    void GetRobInfo(int32_t aid, int64_t uid, const DataHandler& done);
    void RefreshRobList(int32_t aid, int64_t uid, const DataHandler& done);
    void Accept(int32_t aid, const std::string& id, const DataHandler& done);
    void Start(int32_t aid, const std::string& id, const DataHandler& done);
    // Differs from the other Start by the extra uid and the numeric id. An int64_t doesn't convert
    // to the string id of the other form, so a caller can't switch between them by accident.
    void Start(int32_t aid, int64_t uid, int64_t id, const DataHandler& done);
    void Finish(int32_t aid, const std::string& id, const DataHandler& done);
    void Complete(int32_t aid, const std::string& id, const DataHandler& done);
    void Rob(int32_t aid, int64_t uid, const std::string& id, const DataHandler& done);
    void Fight(int64_t uid, const std::string& id, const DataHandler& done);
    void AttackRedName(int32_t aid, int64_t uid, const DataHandler& done);
    void GetApplyHelpInfo(int32_t aid, const DataHandler& done);
    void ApplyHelp(int32_t aid, int64_t uid, const DataHandler& done);
    void CancelHelp(int32_t aid, int64_t uid, const std::string& inviteId, const DataHandler& done);
    void GetHelpApplyInfo(int32_t aid, const DataHandler& done);
    void Agree(int32_t aid, const std::string& inviteId, const DataHandler& done);
    void Reject(int32_t aid, const std::string& inviteId, const DataHandler& done);
    void RejectAll(int32_t aid, const std::string& inviteId, const DataHandler& done);

    // Dungeon
    void GetCopyInfo(int32_t aid, const DataHandler& done);
    void Unlock(int32_t aid, const std::string& name, const DataHandler& done);
    // Unlike the aid of Unlock, the id of these requests isn't looked up by AllianceDungeon: its
    // Reset and GetRankInfo pass on what their caller gave.
    void Open(int32_t id, const DataHandler& done);
    void Update(int32_t id, const DataHandler& done);
    void Reset(int32_t id, const DataHandler& done);
    void GetRankInfo(int32_t id, const DataHandler& done);
    void Allocation(int64_t uid, const DataHandler& done);
    void CancelAllocation(int64_t uid, const DataHandler& done);
    void GetInventoryInfo(const DataHandler& done);
    // The reply can hold changes under "inventory" and "buddyinventory", which AllianceDungeon
    // copies into the player's data before it runs the caller's handler.
    void Lottery(const std::string& type, const std::string& data, const DataHandler& done);

    bool ProcessResponse(QZ::Lumox::Response& response) override;

private:
    // Returns nothing, so a public method built on it can't report whether the request went out.
    // The path is a view and the fields a reference: both must stay alive at least for the call.
    void Ask(std::string_view path, const Table& fields, const DataHandler& done);
    /// For requests that must not be repeated when the player taps twice. False if an equal one still waits.
    bool AskOnce(std::string_view path, const Table& fields, const DataHandler& done);
    // Takes the same arguments as Ask, so a request can move between the two without other
    // changes. A move to AskOnce adds a result that has to be handled.
    void AskQuietly(std::string_view path, const Table& fields, const DataHandler& done);
};

/// Closes the battle field screen. Neither this screen nor the hall is reopened after the next change of scene.
void CloseBattleField();

}  // namespace game
