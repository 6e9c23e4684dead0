/*
 * Turns each alliance operation into a request to the server. A method packs its arguments into
 * named fields and passes them, with a path and the caller's handler, to Ask, AskOnce or
 * AskQuietly. These three differ in the LumoxAPI method they call, and each uses up the shared
 * ExceptionFun, which must therefore be set directly before the request it is meant for.
 * ProcessResponse picks out two battlefield errors and leaves the rest to LumoxAPI.
 */
#include "features/alliance/AllianceAPI.h"

#include "features/alliance/AllianceRaceBattle.h"
#include "gamedata/Messages.h"
#include "ui/common/messages/Notices.h"
#include "ui/framework/menus/GlobalMenuManager.h"

namespace game {

using namespace QZ;

static constexpr int32_t kNotQualifiedForField = 902187;

// The keys are part of the request format. ChangePosition nests two of these tables in one
// request.
static Table ToJson(const BattlePosition& position) {
    return {{"battleField", position.battleField}, {"pos", position.pos}, {"uid", position.uid}};
}

void CloseBattleField() {
    GlobalMenuManager::RemoveCache("AllianceHudUI");
    GlobalMenuManager::RemoveCache("AllianceBattleResultUI");
    // Only this step needs the manager's instance, so the caches are dropped even if there is
    // none.
    if (auto* menus = GlobalMenuManager::Instance()) menus->CloseMenu("AllianceBattleResultUI");
}

bool AllianceAPI::ProcessResponse(Lumox::Response& response) {
    // Successful and fatal responses get an empty text, so they match neither case below and go
    // straight to the general handling.
    const std::string error = response.sucessful || response.fatal ? "" : response.error.ToText();
    if (error == "ID_FIELD_CONDITION_NOT_MEET") {
        // The battlefield is closed through the callback of the dialog. Returning here skips the
        // general handling, so this error isn't processed a second time.
        AskToConfirm(kNotQualifiedForField, {}, CloseBattleField);
        return false;
    }
    if (error == "ID_FIELD_HAVE_FULL") {
        CloseBattleField();
        // There is no return in this case: the flag is set and the menu closed, and then the
        // general handling still runs.
        AllianceRaceBattle::Instance().BattleInfo->IsFieldFull = true;
    }
    return LumoxAPI::ProcessResponse(response);
}

void AllianceAPI::Ask(std::string_view path, const Table& fields, const DataHandler& done) {
    // The exchange hands ExceptionFun over and leaves it empty, so a later request can't inherit
    // the handler of this one.
    Post(path, fields, done, std::exchange(ExceptionFun, {}));
}

bool AllianceAPI::AskOnce(std::string_view path, const Table& fields, const DataHandler& done) {
    // ExceptionFun is emptied before PostOnce runs, so it is used up whatever the result. A caller
    // that tries again has to set it again.
    return PostOnce(path, fields, done, std::exchange(ExceptionFun, {}));
}

void AllianceAPI::AskQuietly(std::string_view path, const Table& fields, const DataHandler& done) {
    PostQuietly(path, fields, done, std::exchange(ExceptionFun, {}));
}

void AllianceAPI::GetAllianceList(const DataHandler& done) {
    Ask("/alliances/list", {}, done);
}

void AllianceAPI::SearchAllianceList(const std::string& input, const DataHandler& done) {
    // Shares its path with GetAllianceList; the search field is the only difference. An empty
    // input still sends that field.
    Ask("/alliances/list", {{"search", input}}, done);
}

void AllianceAPI::CreateAlliance(const std::string& name, int32_t iconID, const DataHandler& done) {
    AskOnce("/alliances/create", {{"name", name}, {"iconID", iconID}}, done);
}

// Needs no alliance id, unlike GetAllianceDetail, so it can be called before the id is known.
void AllianceAPI::GetAlliance(const DataHandler& done) {
    AskQuietly("/alliances/account", {}, done);
}

void AllianceAPI::ApplyRequest(int32_t aid, const DataHandler& done) {
    AskOnce("/alliances/apply", {{"aid", aid}}, done);
}

void AllianceAPI::CancelRequest(int32_t aid, const DataHandler& done) {
    AskOnce("/alliances/apply/cancel", {{"aid", aid}}, done);
}

// Names no alliance, so the choice isn't made on this side.
void AllianceAPI::AutoJoinAlliance(const DataHandler& done) {
    AskOnce("/alliances/autoJoin", {}, done);
}

void AllianceAPI::LeaveAlliance(int32_t aid, const DataHandler& done) {
    AskOnce("/alliances/leave", {{"aid", aid}}, done);
}

void AllianceAPI::GetAllianceDetail(int32_t aid, const DataHandler& done) {
    AskQuietly("/alliances/detail", {{"aid", aid}}, done);
}

void AllianceAPI::GetAllianceMemberList(int32_t aid, const DataHandler& done) {
    Ask("/alliances/detail/member/list", {{"aid", aid}}, done);
}

void AllianceAPI::AllianceGetMessages(int32_t aid, double lastTime, const DataHandler& done) {
    // lastTime goes out as a double, so a value beyond the int32_t range, such as 3000000000,
    // arrives whole.
    Ask("/alliances/getAllianceLogs", {{"aid", aid}, {"lastTime", lastTime}}, done);
}

void AllianceAPI::AllianceDonate(int32_t aid, int32_t gold, int32_t hc, const DataHandler& done) {
    // Both amounts are sent even if one is 0: a gift of 500 gold alone goes out as gold 500 and hc
    // 0.
    AskOnce("/alliances/detail/donate", {{"aid", aid}, {"gold", gold}, {"hc", hc}}, done);
}

// Uses the same path as the overload above, so the fields alone tell the two apart: type here,
// gold and hc there.
void AllianceAPI::AllianceDonate(int32_t aid, const std::string& type, const DataHandler& done) {
    AskOnce("/alliances/detail/donate", {{"aid", aid}, {"type", type}}, done);
}

void AllianceAPI::GiveMonthCard(int32_t aid, int64_t uid, const DataHandler& done) {
    AskOnce("/alliances/giveMonthCard", {{"aid", aid}, {"uid", uid}}, done);
}

void AllianceAPI::ReceiveMonthCard(int32_t aid, const DataHandler& done) {
    AskOnce("/alliances/receiveMonthCard", {{"aid", aid}}, done);
}

// The uid comes before the aid here and in LearnSkill, while most methods take the aid first.
// Swapped integers would still compile, so check the order at each call.
void AllianceAPI::GetSkillList(int64_t uid, int32_t aid, const DataHandler& done) {
    AskQuietly("/alliances/getSkillList", {{"uid", uid}, {"aid", aid}}, done);
}

bool AllianceAPI::LearnSkill(int64_t uid, int32_t aid, int32_t fromLevel, const std::string& skillName,
                             const DataHandler& done) {
    // The only request here that returns the result of PostOnce to its caller. It states the level
    // that the skill starts from, but no target level.
    return AskOnce("/alliances/learnSkill",
                   {{"uid", uid}, {"aid", aid}, {"fromLevel", fromLevel}, {"skillName", skillName}}, done);
}

void AllianceAPI::GetAllianceApplyList(int32_t aid, const DataHandler& done) {
    Ask("/alliances/apply/list", {{"aid", aid}}, done);
}

void AllianceAPI::AcceptAllianceApplyRequest(int32_t aid, int64_t uid, const DataHandler& done) {
    AskOnce("/alliances/apply/accept", {{"aid", aid}, {"uid", uid}}, done);
}

void AllianceAPI::RejectAllianceApplyRequest(int32_t aid, int64_t uid, bool isTotal, const DataHandler& done) {
    // The uid is sent even if isTotal is true, so the caller has to supply one in both cases.
    AskOnce("/alliances/apply/reject", {{"aid", aid}, {"uid", uid}, {"isTotal", isTotal}}, done);
}

void AllianceAPI::SetLegionLimitRequest(int32_t aid, int32_t level, bool review, const DataHandler& done) {
    // The level and the review flag travel together. To change one of them, pass the present value
    // of the other as well.
    AskOnce("/alliances/setJoinCondition", {{"aid", aid}, {"level", level}, {"review", review}}, done);
}

void AllianceAPI::LegionRename(int32_t aid, const std::string& name, int32_t iconID, const DataHandler& done) {
    // Carries the name and the icon in one request, so a caller that changes only the name still
    // has to pass an icon.
    AskOnce("/alliances/rename", {{"aid", aid}, {"name", name}, {"iconID", iconID}}, done);
}

void AllianceAPI::AllianceMail(int32_t aid, const std::string& title, const std::string& body,
                               const DataHandler& done) {
    AskOnce("/alliances/sendMail", {{"aid", aid}, {"title", title}, {"body", body}}, done);
}

void AllianceAPI::AllianceAdminRemoveMember(int32_t aid, int64_t uid, const DataHandler& done) {
    AskOnce("/alliances/member/remove", {{"aid", aid}, {"uid", uid}}, done);
}

void AllianceAPI::AllianceOwnerPromote(int32_t aid, int64_t uid, const std::string& targetRole,
                                       const DataHandler& done) {
    // The role is sent under the key "rank". Nothing here compares it with the member's present
    // role.
    AskOnce("/alliances/member/appoint", {{"aid", aid}, {"uid", uid}, {"rank", targetRole}}, done);
}

void AllianceAPI::AllianceOwnerDemote(int32_t aid, int64_t uid, const std::string& targetRole,
                                      const DataHandler& done) {
    // Has the same fields as AllianceOwnerPromote, so the path alone makes it a demotion, whatever
    // role is passed.
    AskOnce("/alliances/member/degrade", {{"aid", aid}, {"uid", uid}, {"rank", targetRole}}, done);
}

void AllianceAPI::AllianceOwnerTransfer(int32_t aid, int64_t uid, const DataHandler& done) {
    AskOnce("/alliances/member/transfer", {{"aid", aid}, {"uid", uid}}, done);
}

void AllianceAPI::AdminLevelup(int32_t aid, int32_t from, int32_t to, const DataHandler& done) {
    // Sends both ends of the step, for example from 4 and to 5. The two aren't compared here, so
    // the caller must pass a sensible pair.
    AskOnce("/alliances/levelup", {{"aid", aid}, {"from", from}, {"to", to}}, done);
}

void AllianceAPI::AdminTechLevelUp(int32_t aid, int32_t from, int32_t to, const DataHandler& done) {
    // Takes the same arguments as AdminLevelup, so a mix-up of the two compiles; only the path
    // separates them.
    AskOnce("/alliances/techLevelUp", {{"aid", aid}, {"from", from}, {"to", to}}, done);
}

void AllianceAPI::AdminNotice(int32_t aid, const std::string& notice, const DataHandler& done) {
    AskOnce("/alliances/notice", {{"aid", aid}, {"notice", notice}}, done);
}

void AllianceAPI::BattleApply(int32_t aid, const DataHandler& done) {
    AskOnce("/alliancesBattle/apply", {{"aid", aid}}, done);
}

void AllianceAPI::GetBattleBaseInfo(int32_t aid, const DataHandler& done) {
    Ask("/alliancesBattle/getBaseInfo", {{"aid", aid}}, done);
}

void AllianceAPI::EnterBattleField(int32_t aid, const DataHandler& done) {
    AskOnce("/alliancesBattle/enterBattleField", {{"aid", aid}}, done);
}

void AllianceAPI::LeaveBattleField(int32_t aid, const DataHandler& done) {
    // Only tells the server. The battlefield's menus are closed separately, by CloseBattleField.
    AskOnce("/alliancesBattle/leaveBattleField", {{"aid", aid}}, done);
}

void AllianceAPI::ChangePosition(int32_t aid, const BattlePosition& from, const BattlePosition& to,
                                 const DataHandler& done) {
    // Each end is a table of its own, so a move from pos 2 to pos 5 sends from.pos 2 and to.pos 5,
    // each with its own battleField and uid.
    AskOnce("/alliancesBattle/changePosition", {{"aid", aid}, {"from", ToJson(from)}, {"to", ToJson(to)}}, done);
}

void AllianceAPI::GetForwardSelectionInfo(int32_t aid, const DataHandler& done) {
    Ask("/alliancesBattle/getForwardSelectionInfo", {{"aid", aid}}, done);
}

void AllianceAPI::GetFinalsInfo(int32_t aid, const DataHandler& done) {
    Ask("/alliancesBattle/getFinalsInfo", {{"aid", aid}}, done);
}

void AllianceAPI::GetAwardInfo(int32_t aid, const DataHandler& done) {
    // The two award requests use /alliances/battle, while the other battle requests use
    // /alliancesBattle. The prefixes aren't interchangeable.
    Ask("/alliances/battle/getAwardInfo", {{"aid", aid}}, done);
}

void AllianceAPI::AssignBattleAward(int32_t aid, int64_t uid, const std::string& boxName, const DataHandler& done) {
    AskOnce("/alliances/battle/assignBattleAward", {{"aid", aid}, {"uid", uid}, {"boxName", boxName}}, done);
}

void AllianceAPI::GetAllianceFightRank(int32_t aid, const DataHandler& done) {
    Ask("/alliances/getAllianceFightRank", {{"aid", aid}}, done);
}

void AllianceAPI::GetTransferInfo(int32_t aid, int64_t uid, const DataHandler& done) {
    AskQuietly("/escortAndRob/getTransferInfo", {{"aid", aid}, {"uid", uid}}, done);
}

void AllianceAPI::RefreshTransferList(int32_t aid, int64_t uid, const DataHandler& done) {
    AskOnce("/escortAndRob/refreshTransferList", {{"aid", aid}, {"uid", uid}}, done);
}

void AllianceAPI::RefreshTransferTaskList(const std::string& dartId, const DataHandler& done) {
    // dartId is sent under the key "id", and no alliance or player goes with it, unlike in
    // RefreshTransferList.
    AskOnce("/escortAndRob/refreshTransferTaskList", {{"id", dartId}}, done);
}

void AllianceAPI::GetRobInfo(int32_t aid, int64_t uid, const DataHandler& done) {
    Ask("/escortAndRob/getRobInfo", {{"aid", aid}, {"uid", uid}}, done);
}

void AllianceAPI::RefreshRobList(int32_t aid, int64_t uid, const DataHandler& done) {
    AskOnce("/escortAndRob/refreshRobList", {{"aid", aid}, {"uid", uid}}, done);
}

void AllianceAPI::Accept(int32_t aid, const std::string& id, const DataHandler& done) {
    AskOnce("/escortAndRob/accept", {{"aid", aid}, {"id", id}}, done);
}

void AllianceAPI::Start(int32_t aid, const std::string& id, const DataHandler& done) {
    // Sends the id as text, whereas the overload below sends it as a number together with a uid.
    // The number of arguments selects the overload.
    AskOnce("/escortAndRob/start", {{"aid", aid}, {"id", id}}, done);
}

void AllianceAPI::Start(int32_t aid, int64_t uid, int64_t id, const DataHandler& done) {
    AskOnce("/escortAndRob/start", {{"aid", aid}, {"uid", uid}, {"id", id}}, done);
}

void AllianceAPI::Finish(int32_t aid, const std::string& id, const DataHandler& done) {
    AskOnce("/escortAndRob/finish", {{"aid", aid}, {"id", id}}, done);
}

void AllianceAPI::Complete(int32_t aid, const std::string& id, const DataHandler& done) {
    // Finish and Complete take the same arguments and differ only in their path, so the compiler
    // can't catch a mix-up.
    AskOnce("/escortAndRob/complete", {{"aid", aid}, {"id", id}}, done);
}

void AllianceAPI::Rob(int32_t aid, int64_t uid, const std::string& id, const DataHandler& done) {
    AskOnce("/escortAndRob/rob", {{"aid", aid}, {"uid", uid}, {"id", id}}, done);
}

void AllianceAPI::Fight(int64_t uid, const std::string& id, const DataHandler& done) {
    // Sends no aid, unlike Rob, which otherwise has the same fields.
    AskOnce("/escortAndRob/fight", {{"uid", uid}, {"id", id}}, done);
}

void AllianceAPI::AttackRedName(int32_t aid, int64_t uid, const DataHandler& done) {
    AskOnce("/escortAndRob/attackRedName", {{"aid", aid}, {"uid", uid}}, done);
}

void AllianceAPI::GetApplyHelpInfo(int32_t aid, const DataHandler& done) {
    Ask("/escortAndRob/getApplyHelpInfo", {{"aid", aid}}, done);
}

void AllianceAPI::ApplyHelp(int32_t aid, int64_t uid, const DataHandler& done) {
    AskOnce("/escortAndRob/applyHelp", {{"aid", aid}, {"uid", uid}}, done);
}

void AllianceAPI::CancelHelp(int32_t aid, int64_t uid, const std::string& inviteId, const DataHandler& done) {
    // Needs the uid as well as the inviteId, while Agree and Reject name the invitation by its
    // inviteId alone.
    AskOnce("/escortAndRob/cancelHelp", {{"aid", aid}, {"uid", uid}, {"inviteId", inviteId}}, done);
}

void AllianceAPI::GetHelpApplyInfo(int32_t aid, const DataHandler& done) {
    // Easily confused with GetApplyHelpInfo: the fields are the same, but the path differs, and
    // this one goes through AskQuietly.
    AskQuietly("/escortAndRob/getHelpApplyInfo", {{"aid", aid}}, done);
}

void AllianceAPI::Agree(int32_t aid, const std::string& inviteId, const DataHandler& done) {
    AskOnce("/escortAndRob/agree", {{"aid", aid}, {"inviteId", inviteId}}, done);
}

void AllianceAPI::Reject(int32_t aid, const std::string& inviteId, const DataHandler& done) {
    AskOnce("/escortAndRob/reject", {{"aid", aid}, {"inviteId", inviteId}}, done);
}

void AllianceAPI::RejectAll(int32_t aid, const std::string& inviteId, const DataHandler& done) {
    // Still sends one inviteId. The fields equal those of Reject, so only the path extends the
    // refusal to all.
    AskOnce("/escortAndRob/rejectAll", {{"aid", aid}, {"inviteId", inviteId}}, done);
}

void AllianceAPI::GetCopyInfo(int32_t aid, const DataHandler& done) {
    // What the method calls a copy is an alliance campaign in the paths of this group.
    Ask("/allianceCampaign/getAllianceCampaignInfo", {{"aid", aid}}, done);
}

void AllianceAPI::Unlock(int32_t aid, const std::string& name, const DataHandler& done) {
    AskOnce("/allianceCampaign/unlock", {{"aid", aid}, {"name", name}}, done);
}

void AllianceAPI::Open(int32_t id, const DataHandler& done) {
    // From here to GetRankInfo the argument is sent as "id" and not as "aid". Both are int32_t, so
    // passing an alliance's id by mistake would compile.
    AskOnce("/allianceCampaign/open", {{"id", id}}, done);
}

void AllianceAPI::Update(int32_t id, const DataHandler& done) {
    // Goes through Ask, while its neighbours Open and Reset go through AskOnce.
    Ask("/allianceCampaign/update", {{"id", id}}, done);
}

void AllianceAPI::Reset(int32_t id, const DataHandler& done) {
    AskOnce("/allianceCampaign/reset", {{"id", id}}, done);
}

void AllianceAPI::GetRankInfo(int32_t id, const DataHandler& done) {
    Ask("/allianceCampaign/getRankInfo", {{"id", id}}, done);
}

void AllianceAPI::Allocation(int64_t uid, const DataHandler& done) {
    // Sends only the member's uid, so neither the alliance nor an item is named. CancelAllocation
    // takes the same single field.
    AskOnce("/allianceCampaign/allocation", {{"uid", uid}}, done);
}

void AllianceAPI::CancelAllocation(int64_t uid, const DataHandler& done) {
    AskOnce("/allianceCampaign/cancelAllocation", {{"uid", uid}}, done);
}

void AllianceAPI::GetInventoryInfo(const DataHandler& done) {
    Ask("/allianceCampaign/getInventoryInfo", {}, done);
}

void AllianceAPI::Lottery(const std::string& type, const std::string& data, const DataHandler& done) {
    // Both strings are passed on unread; data has to be in its final form when it gets here.
    AskOnce("/allianceCampaign/lottery", {{"type", type}, {"data", data}}, done);
}

}  // namespace game
