/*
 * Sends the alliance's requests and decides what happens to each reply. Most methods add the
 * alliance id and wrap the caller's callback with Fetch or Merge, which store the reply in the
 * typed game data and then report success. Chain fixes the order of the handlers, which matters
 * wherever a callback reads the stored data. OrRefetch serves requests whose effect is already
 * applied locally and must be replaced by the server's data if they fail.
 */
#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "features/alliance/AllianceManager.h"
#include "features/alliance/AllianceUtil.h"
#include "playerdata/tree/DataLookupsCache.h"
#include "playerdata/typed/GameDataLumoxManager.h"

namespace game {

using namespace QZ;

namespace {

using AllianceUtil::GetLocalUid;
using DataHandler = AllianceManager::DataHandler;

// Takes the first handler by value, so the caller's copy stays unchanged. The second one runs
// after it on the same reply.
DataHandler Chain(DataHandler first, const DataHandler& second) {
    first.Add(second);
    return first;
}

// Reduces a reply to success or failure: a reply that converts to false counts as failed.
DataHandler ReportSuccess(const AllianceManager::Done& done) {
    return [done](const Value& result) { done(bool(result)); };
}

// Passes on only the two inventory parts, each wrapped in a table under its own key. A part that
// the reply lacks is skipped, so what is cached for it stays.
void CachePrize(const Value& result) {
    for (const char* part : {"inventory", "buddyinventory"}) {
        if (const Value& changes = Dot::Find(part, result))
            DataLookupsCache::Instance().CacheData(Table{{part, changes}});
    }
}

}  // namespace

// For replies that hold a complete list: member rows that the reply doesn't mention are dropped.
void AllianceManager::FetchDataHandler(const Value& alliance) {
    GameDataLumoxManager::Instance().ProcessIncomingData(alliance, false);
}

// For replies that hold only changes: rows that aren't mentioned stay, and a row sent as null is
// removed.
void AllianceManager::MergeDataHandler(const Value& alliance) {
    GameDataLumoxManager::Instance().ProcessIncomingData(alliance, true);
}

// Stores the reply before done runs, so done can already read the new data.
DataHandler AllianceManager::Fetch(const Done& done) {
    return Chain({this, &AllianceManager::FetchDataHandler}, ReportSuccess(done));
}

DataHandler AllianceManager::Merge(const Done& done) {
    return Chain({this, &AllianceManager::MergeDataHandler}, ReportSuccess(done));
}

/// Wraps a callback. If the request fails, also fetches these paths again, because the local data was already changed.
AllianceManager::Done AllianceManager::OrRefetch(std::vector<std::string> paths, const Done& done) {
    // The caller hears of the failure first, while the locally changed data is still in place; the
    // fetches follow.
    const auto onReply = [this, paths, done](bool success) {
        done(success);
        // After a logout there is no player for whom the data could be fetched again.
        if (success || State != Lumox::SubSystemState::Connected) return;
        for (const std::string& path : paths) {
            // The account is requested directly. The other paths are only marked dirty, which
            // leaves the request to the update check.
            if (path == accountDataId) RequestAccount();
            else MarkDirty(path);
        }
    };
    return {this, onReply};
}

// Gives the server's name for a role. Whatever is neither ExtraOwner nor Admin becomes "member",
// including the owner's role.
std::string AllianceManager::ToStrRole(eAllianceMemberRole role) {
    if (role == eAllianceMemberRole::ExtraOwner) return "vice_owner";
    return role == eAllianceMemberRole::Admin ? "admin" : "member";
}

void AllianceManager::RequestAllianceList() {
    Api->GetAllianceList(Fetch());
}

void AllianceManager::SearchAllianceList(const std::string& input) {
    Api->SearchAllianceList(input, Fetch());
}

void AllianceManager::CreateAlliance(const std::string& name) {
    Api->CreateAlliance(name, 0, Merge());
}

bool AllianceManager::ApplyRequest(int32_t aid, const Done& done) {
    return Api->ApplyRequest(aid, Merge(done));
}

bool AllianceManager::CancelRequest(int32_t aid, const Done& done) {
    return Api->CancelRequest(aid, Merge(done));
}

void AllianceManager::LeaveAlliance(const Done& done) {
    Api->LeaveAlliance(Aid(), Merge(done));
}

void AllianceManager::RequestAccount() {
    Api->GetAlliance(Fetch());
}

void AllianceManager::RequestAllianceDetail() {
    // The request is made for the player's own alliance, so without one there is no id to send.
    if (!AllianceUtil::IsJoinedAlliance())
        return Debug::LogWarning("not have alliance so cannot req alliance detailData");
    Api->GetAllianceDetail(Aid(), Fetch());
}

void AllianceManager::RequestAllianceMemberList() {
    if (!AllianceUtil::IsJoinedAlliance())
        return Debug::LogWarning("not have alliance so cannot req AllianceMemberList");
    Api->GetAllianceMemberList(Aid(), Fetch());
}

bool AllianceManager::AllianceDonate(int32_t gold, int32_t hc, const Done& done) {
    // If the donation fails, the account, the alliance's detail and the member list are all
    // fetched again.
    return Api->AllianceDonate(Aid(), gold, hc,
                               Merge(OrRefetch({accountDataId, detailDataId, detailMembersDataId}, done)));
}

void AllianceManager::GiveMonthCard(int64_t uid, const Done& done) {
    // The order matters: the typed data is stored, then done runs, and only then does the reply
    // reach DataLookupsCache. So done can't yet read the reply from that cache. A reply that isn't
    // a table is not cached there.
    const auto onReply = [this, done](const Value& result) {
        FetchDataHandler(result);
        done(bool(result));
        if (const auto* table = result.As<Table>()) DataLookupsCache::Instance().CacheData(*table);
    };
    Api->GiveMonthCard(Aid(), uid, {this, onReply});
}

void AllianceManager::GetSkillList() {
    Api->GetSkillList(GetLocalUid(), Aid(), Fetch());
}

bool AllianceManager::LearnSkill(int32_t fromLevel, const std::string& skillName, const Done& done) {
    return Api->LearnSkill(GetLocalUid(), Aid(), fromLevel, skillName, Fetch(done));
}

void AllianceManager::RequestAllianceApplyList() {
    Api->GetAllianceApplyList(Aid(), Fetch());
}

void AllianceManager::AcceptAllianceApplyRequest(int64_t uid) {
    // An accepted applicant leaves the list of applications and enters the member list, so a
    // failure fetches both again, along with the detail. A rejection below touches only the
    // applications.
    Api->AcceptAllianceApplyRequest(Aid(), uid,
                                    Merge(OrRefetch({detailDataId, detailAppliesDataId, detailMembersDataId})));
}

void AllianceManager::RejectAllianceApplyRequest(int64_t uid) {
    Api->RejectAllianceApplyRequest(Aid(), uid, false, Merge(OrRefetch({detailAppliesDataId})));
}

void AllianceManager::AdminRemoveMember(int64_t uid) {
    Api->AllianceAdminRemoveMember(Aid(), uid, Merge());
}

void AllianceManager::OwnerAppoint(int64_t uid, eAllianceMemberRole role) {
    Api->AllianceOwnerPromote(Aid(), uid, ToStrRole(role), Merge());
}

void AllianceManager::OwnerDegrade(int64_t uid, eAllianceMemberRole role) {
    Api->AllianceOwnerDemote(Aid(), uid, ToStrRole(role), Merge());
}

void AllianceManager::OwnerTransfer(int64_t uid) {
    Api->AllianceOwnerTransfer(Aid(), uid, Merge());
}

void AllianceManager::AdminLevelup(int32_t from, int32_t to) {
    Api->AdminLevelup(Aid(), from, to, Merge(OrRefetch({detailDataId})));
}

void AllianceManager::AdminTechLevelUp(int32_t from, int32_t to) {
    // Unlike AdminLevelup, this reply is stored with Fetch and not with Merge.
    Api->AdminTechLevelUp(Aid(), from, to, Fetch(OrRefetch({detailDataId})));
}

void AllianceManager::AdminNotice(const std::string& notice) {
    Api->AdminNotice(Aid(), notice, Merge(OrRefetch({detailDataId})));
}

void AllianceManager::AdminRename(const std::string& name, const Done& done) {
    // The request carries an icon besides the name, so the current one is sent along.
    Api->LegionRename(Aid(), name, Detail->IconID, Merge(done));
}

void AllianceManager::BattleApply(const Done& done) {
    Api->BattleApply(Aid(), Merge(done));
}

void AllianceManager::GetBattleBaseInfo(const Done& done) {
    // Logs the failure before the caller's callback runs; success is passed on without a log.
    const auto onReply = [done](bool success) {
        if (!success) Debug::LogError("GetBattleBaseInfo result=null");
        done(success);
    };
    Api->GetBattleBaseInfo(Aid(), Fetch(onReply));
}

void AllianceManager::EnterBattleField(const Done& done) {
    Api->EnterBattleField(Aid(), Fetch(done));
}

void AllianceManager::LeaveBattleField() {
    Api->LeaveBattleField(Aid(), Fetch());
}

bool AllianceManager::ChangePosition(const BattlePosition& from, const BattlePosition& to, const Done& done) {
    return Api->ChangePosition(Aid(), from, to, Fetch(done));
}

void AllianceManager::GetForwardSelectionInfo() {
    Api->GetForwardSelectionInfo(Aid(), Fetch());
}

void AllianceManager::GetFinalsInfo() {
    Api->GetFinalsInfo(Aid(), Fetch());
}

void AllianceManager::GetAwardInfo(const Done& done) {
    Api->GetAwardInfo(Aid(), Fetch(done));
}

void AllianceManager::AssignBattleAward(int64_t uid, const std::string& boxName, const Done& done) {
    Api->AssignBattleAward(Aid(), uid, boxName, Fetch(done));
}

void AllianceManager::GetAllianceFightRank(const DataHandler& done) {
    // The reply goes only to the caller's handler; nothing is stored in the game data here.
    Api->GetAllianceFightRank(Aid(), done);
}

void AllianceManager::GetTransferInfo(const Done& done) {
    Api->GetTransferInfo(Aid(), GetLocalUid(), Fetch(done));
}

void AllianceManager::RefreshTransferList() {
    Api->RefreshTransferList(Aid(), GetLocalUid(), Fetch());
}

void AllianceManager::GetRobInfo() {
    Api->GetRobInfo(Aid(), GetLocalUid(), Fetch());
}

void AllianceManager::RefreshRobList() {
    Api->RefreshRobList(Aid(), GetLocalUid(), Fetch());
}

void AllianceManager::Accept(const std::string& id, const Done& done) {
    // Here done runs before the reply is stored, the reverse of Fetch(done). The callback
    // therefore still sees the data from before the cart was accepted.
    Api->Accept(Aid(), id, Chain(ReportSuccess(done), Fetch()));
}

void AllianceManager::Start(const std::string& id, const Done& done) {
    // As in Accept, done runs before the new data is stored. The overload below stores first.
    Api->Start(Aid(), id, Chain(ReportSuccess(done), Fetch()));
}

void AllianceManager::Start(int64_t uid, int64_t id, const Done& done) {
    Api->Start(Aid(), uid, id, Fetch(done));
}

void AllianceManager::Finish(const std::string& id) {
    Api->Finish(Aid(), id, Fetch());
}

void AllianceManager::Complete(const std::string& id, const DataHandler& done) {
    // The caller's handler gets the reply while the cached data is still the old one, and the
    // reply is stored afterwards.
    Api->Complete(Aid(), id, Chain(done, Fetch()));
}

void AllianceManager::Rob(int64_t uid, const std::string& id, const DataHandler& done) {
    // The reverse of Complete: the handler runs after the reply is stored, and it gets the whole
    // reply, not just success or failure.
    Api->Rob(Aid(), uid, id, Chain(Fetch(), done));
}

void AllianceManager::Fight(int64_t uid, const std::string& id) {
    Api->Fight(uid, id, Fetch());
}

void AllianceManager::AttackRedName(int64_t targetUid) {
    Api->AttackRedName(Aid(), targetUid, Fetch());
}

void AllianceManager::GetApplyHelpInfo() {
    Api->GetApplyHelpInfo(Aid(), Fetch());
}

void AllianceManager::ApplyHelp(int64_t uid, const Done& done) {
    Api->ApplyHelp(Aid(), uid, Fetch(done));
}

void AllianceManager::CancelHelp(int64_t uid, const std::string& inviteId, const Done& done) {
    Api->CancelHelp(Aid(), uid, inviteId, Fetch(done));
}

void AllianceManager::GetHelpApplyInfo(const DataHandler& done) {
    // The list is stored first, so the handler can read it from the game data.
    Api->GetHelpApplyInfo(Aid(), Chain(Fetch(), done));
}

void AllianceManager::Agree(const std::string& inviteId, const Done& done) {
    Api->Agree(Aid(), inviteId, Fetch(done));
}

void AllianceManager::Reject(const std::string& inviteId, const Done& done) {
    Api->Reject(Aid(), inviteId, Fetch(done));
}

/// The dungeon's screen reads the won buffs from the player's data.
static void CacheBuffs(const Value& result) {
    constexpr std::string_view kBuffs = "alliance.campaignInfo.buffs";
    // A reply without buffs leaves the cached ones as they are.
    if (const Value& buffs = Dot::Find(kBuffs, result)) DataLookupsCache::Instance().CacheData(kBuffs, buffs);
}

void AllianceManager::GetCopyInfo(const Done& done) {
    // The buffs are cached before the reply is stored and done runs, so a screen that redraws at
    // either moment finds them.
    Api->GetCopyInfo(Aid(), Chain(CacheBuffs, Fetch(done)));
}

void AllianceManager::Unlock(const std::string& name, const Done& done) {
    Api->Unlock(Aid(), name, Fetch(done));
}

void AllianceManager::Reset(int32_t id) {
    Api->Reset(id, Fetch());
}

void AllianceManager::GetRankInfo(int32_t id, const Done& done) {
    Api->GetRankInfo(id, Fetch(done));
}

void AllianceManager::GetInventoryInfo(const Done& done) {
    Api->GetInventoryInfo(Fetch(done));
}

void AllianceManager::Lottery(const std::string& type, const std::string& data, const DataHandler& done) {
    // Three steps in order: store the reply, cache the won items, then call the handler. The
    // handler can thus show the prize with the inventory already up to date.
    Api->Lottery(type, data, Chain(Chain(Fetch(), CachePrize), done));
}

}  // namespace game
