/*
 * Runs the player's escorts, robberies and mutual help: requests go out through api, and Fetch
 * stores the replies in the data nodes. The position of Fetch in a Chain decides whether a
 * callback sees the data from before or after the reply. UpdateDartState ends an overdue escort
 * locally without waiting for the server and asks for the true state a little later. The OnHelp
 * handlers react to invitations by loading the affected list again instead of editing it, while
 * OnHelperRemoved changes the local list directly.
 */
#include "features/alliance/AllianceEscort.h"

#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "core/runtime/Time.h"
#include "engine/ui/text/SymbolText.h"
#include "features/alliance/AllianceAPI.h"
#include "features/alliance/AllianceEscortUtil.h"
#include "features/alliance/AllianceUtil.h"
#include "features/alliance/InviteData.h"
#include "gamedata/Messages.h"

namespace game {

using namespace QZ;

using AllianceUtil::GetAllianceId;
using AllianceUtil::GetLocalUid;
using AllianceUtil::IsLocalPlayer;
using Lumox::InviteData;

/// The delay after a timeout, so that the server has also ended the escort.
static constexpr float kDartRecheckSeconds = 5;
static constexpr int32_t kHelpAgreed = 902088;
static constexpr int32_t kHelpRejected = 902092;

void AllianceEscort::Forget() {
    // The waiting recheck is stopped before the data is dropped; otherwise it would still send a
    // request for a cart that belongs to the forgotten state.
    delayedRefresh.Stop();
    AlliancePart::Forget();
}

void AllianceEscort::UpdateDartState() {
    if (TransferDartInfo->NextRefreshTs < 1 || !AllianceUtil::IsInTransferDart()) return;
    // The end time itself counts as over: with an end of 1,000 the escort goes on at 999 and ends
    // at 1,000.
    if (TransferDartInfo->TransferEndTs > Time::Now()) return;

    if (const auto cart = TransferDartInfo->GetCurrentDart()) {
        // The cart fails locally at once, so the screens needn't wait for the server; the recheck
        // then replaces this guess with the server's list.
        cart->State = eAllianceTransferState::Fail;
        delayedRefresh = StartTask(DelayRefreshDartState(cart->Id), this);
    } else {
        Debug::LogError("GetCurrentDartId fail");
    }
    // Reached even if no current cart was found, so the player doesn't stay in an escort that has
    // run out.
    DartData->State = eAllianceDartCurrentState::None;
    GameDataLumoxManager::Instance().SetDirty(transferDartDataId);
    AllianceEscortUtil::OpenEscortResultHud(eDartResultType::TransferFailByTimeout);
}

// The id is taken by value because the coroutine goes on after its caller has returned; a
// reference to the cart's id could dangle after the wait.
Task AllianceEscort::DelayRefreshDartState(std::string dartId) {
    co_await Seconds(kDartRecheckSeconds);
    api.RefreshTransferTaskList(dartId, Fetch());
}

void AllianceEscort::GetTransferInfo(const Done& done) {
    api.GetTransferInfo(GetAllianceId(), GetLocalUid(), Fetch(done));
}

void AllianceEscort::RefreshTransferList() {
    api.RefreshTransferList(GetAllianceId(), GetLocalUid(), Fetch());
}

void AllianceEscort::GetRobInfo() {
    api.GetRobInfo(GetAllianceId(), GetLocalUid(), Fetch());
}

void AllianceEscort::RefreshRobList() {
    api.RefreshRobList(GetAllianceId(), GetLocalUid(), Fetch());
}

void AllianceEscort::Accept(const std::string& id, const Done& done) {
    // The id is copied into the handler, since the caller's string may be gone when the reply
    // arrives.
    const auto accept = [this, id] { DartData->CurrentDartId = id; };
    // The order is current cart, then callback, then storing. The callback can thus read the new
    // CurrentDartId, but not yet the rest of the reply.
    api.Accept(GetAllianceId(), id, Chain(Chain(Agreed(accept), ReportSuccess(done)), Fetch()));
}

void AllianceEscort::Start(const std::string& id, const Done& done) {
    api.Start(GetAllianceId(), id, Chain(ReportSuccess(done), Fetch()));
}

void AllianceEscort::Start(int64_t uid, int64_t id, const Done& done) {
    api.Start(GetAllianceId(), uid, id, Fetch(done));
}

void AllianceEscort::Finish(const std::string& id) {
    api.Finish(GetAllianceId(), id, Fetch());
}

void AllianceEscort::Complete(const std::string& id, const DataHandler& done) {
    // The caller's handler sees the escort data as it was before completion, which storing the
    // reply may replace. Rob uses the opposite order.
    api.Complete(GetAllianceId(), id, Chain(done, Fetch()));
}

void AllianceEscort::Rob(int64_t uid, const std::string& id, const DataHandler& done) {
    // The reply is stored first, so the handler works with the data after the robbery.
    api.Rob(GetAllianceId(), uid, id, Chain(Fetch(), done));
}

void AllianceEscort::Fight(int64_t uid, const std::string& id) {
    api.Fight(uid, id, Fetch());
}

void AllianceEscort::AttackRedName(int64_t targetUid) {
    api.AttackRedName(GetAllianceId(), targetUid, Fetch());
}

void AllianceEscort::GetApplyHelpInfo() {
    api.GetApplyHelpInfo(GetAllianceId(), Fetch());
}

void AllianceEscort::ApplyHelp(int64_t uid, const Done& done) {
    api.ApplyHelp(GetAllianceId(), uid, Fetch(done));
}

void AllianceEscort::CancelHelp(int64_t uid, const std::string& inviteId, const Done& done) {
    api.CancelHelp(GetAllianceId(), uid, inviteId, Fetch(done));
}

void AllianceEscort::GetHelpApplyInfo(const DataHandler& done) {
    api.GetHelpApplyInfo(GetAllianceId(), Chain(Fetch(), done));
}

void AllianceEscort::Agree(const std::string& inviteId, const Done& done) {
    api.Agree(GetAllianceId(), inviteId, Fetch(done));
}

void AllianceEscort::Reject(const std::string& inviteId, const Done& done) {
    api.Reject(GetAllianceId(), inviteId, Fetch(done));
}

void AllianceEscort::OnHelpRequested(const InviteData& invite) {
    // An invitation can name several receivers; the list is loaded only if the local player is
    // among them.
    if (std::ranges::any_of(invite.ReceiverUids, IsLocalPlayer)) GetHelpApplyInfo();
}

void AllianceEscort::OnHelpAgreed(const InviteData& invite) {
    OnHelpAnswered(invite, kHelpAgreed, "agree");
}

void AllianceEscort::OnHelpRejected(const InviteData& invite) {
    OnHelpAnswered(invite, kHelpRejected, "reject");
}

void AllianceEscort::OnHelpAnswered(const InviteData& invite, int32_t messageId, std::string_view answer) {
    // Comes before the checks of the name, so the list is refreshed even if the invitation lacks
    // one.
    GetApplyHelpInfo();
    // Infos is keyed by uid: for an OpUid of 42 the path is "42.name".
    const std::string name = Dot::String(ToText(invite.OpUid) + ".name", invite.Infos, "");
    if (name.empty()) return Debug::LogError("{0} Name=null", answer);
    // Players get no message about their own answer. The name is escaped because it is player text
    // and could otherwise be read as symbols by the label.
    if (!IsLocalPlayer(invite.OpUid)) ShowMessage(messageId, {{"0", SymbolText::Escape(name)}});
}

void AllianceEscort::OnHelperRemoved(const Lumox::RemoveData& remove) {
    // The uid arrives as text; if it can't be parsed or isn't in the list, the message is ignored
    // and nothing is marked as changed.
    const auto uid = ParseInt64(remove.TargetUid);
    if (!uid || !HelpApplyInfo->Find(*uid)) return;
    // The check above searches by uid, but the removal goes by the id of the message.
    HelpApplyInfo->Remove(remove.Id);
    GameDataLumoxManager::Instance().SetDirty(helpApplyDataId);
}

}  // namespace game
