/*
 * Builds the alliance's parts around one shared API and ties them to the player's session.
 * Initialize must run first, because the parts' Instance functions and the session callbacks
 * dereference what it creates. Connect subscribes to the invitations; Disconnect unsubscribes and
 * makes the parts forget the player. Pushes go to the legion event and then to the membership.
 * Invitations are sorted by catalogue: applications go to the membership, requests for escort help
 * to the escort.
 */
#include "features/alliance/AllianceManager.h"

#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "features/alliance/InvitesManager.h"
#include "features/alliance/legion/LegionEvent.h"
#include "service/Hub.h"
#include "service/login/LoginManager.h"

namespace game {

using namespace QZ;

using Lumox::InviteData;

DESCRIBE_MEMBERS(AllianceManager)
DESCRIBE_MEMBERS(AlliancesManager)

AllianceMembership& AllianceMembership::Instance() {
    // Usable only after Initialize, since the pointer is dereferenced without a check. The same
    // holds for the three accessors below.
    return *AllianceManager::Instance().Membership;
}

AllianceRaceBattle& AllianceRaceBattle::Instance() {
    return *AllianceManager::Instance().RaceBattle;
}

AllianceEscort& AllianceEscort::Instance() {
    return *AllianceManager::Instance().Escort;
}

AllianceDungeon& AllianceDungeon::Instance() {
    return *AllianceManager::Instance().Dungeon;
}

void AllianceManager::Initialize(const Lumox::Config&) {
    // Api comes first, because each part below is constructed from *Api.
    Api = std::make_unique<AllianceAPI>();
    Membership = std::make_unique<AllianceMembership>(*Api);
    RaceBattle = std::make_unique<AllianceRaceBattle>(*Api);
    Escort = std::make_unique<AllianceEscort>(*Api);
    Dungeon = std::make_unique<AllianceDungeon>(*Api);
}

void AllianceManager::OnConfigUpdated(const std::string&, const Value& payload) {
    Instance().Membership->Config->OnUpdate(payload);
}

void AllianceManager::OnLoggedIn() {
    // Remove also tells whether the login brought an entry for the alliance. Without one, the
    // dungeon's InitData is skipped as well.
    if (!Lumox::LoginManager::Instance().LoginData().Remove("alliance"))
        return Debug::LogWarning("AllianceManager.OnLoggedIn: alliance not found in LoginData");
    Dungeon->CopyInfo->InitData();
    Membership->MarkAllDirty();
}

void AllianceManager::Connect() {
    SubSystem::Connect();
    auto* invites = Lumox::Hub::Instance().GetManager<Lumox::InvitesManager>();
    // Without an invites manager the alliance is still connected, but it hears of no invitations.
    if (!invites) return;
    invites->OnAcceptListener.Add(this, &AllianceManager::OnAccept);
    invites->OnRejectListener.Add(this, &AllianceManager::OnReject);
    invites->OnRemoveListener.Add(this, &AllianceManager::OnRemove);
    invites->OnRequestListener.Add(this, &AllianceManager::OnRequest);
    invites->OnRemoveTargetListener.Add(this, &AllianceManager::OnRemoveTarget);
}

void AllianceManager::Disconnect(bool) {
    if (auto* invites = Lumox::Hub::Instance().GetManager<Lumox::InvitesManager>()) {
        // Mirrors Connect: a listener that is added there needs its counterpart here.
        invites->OnAcceptListener.Remove(this, &AllianceManager::OnAccept);
        invites->OnRejectListener.Remove(this, &AllianceManager::OnReject);
        invites->OnRemoveListener.Remove(this, &AllianceManager::OnRemove);
        invites->OnRequestListener.Remove(this, &AllianceManager::OnRequest);
        invites->OnRemoveTargetListener.Remove(this, &AllianceManager::OnRemoveTarget);
    }
    Membership->Forget();
    // OnLoggedIn does the same, but not if the login's data lacks the alliance.
    Membership->MarkAllDirty();
    RaceBattle->Forget();
    Escort->Forget();
    Dungeon->Forget();
    // OrRefetch compares State before it fetches anything again, so a request that fails after the
    // logout starts no new ones.
    State = Lumox::SubSystemState::Disconnected;
}

void AllianceManager::Update() {
    Membership->DataUpdateCheck();
    Escort->UpdateDartState();
}

void AllianceManager::Async(const std::string& message, const Value& payload) {
    GetLegionEvent().OnAlliancePush(message, payload);
    Membership->Announce(message, payload);
}

void AllianceManager::OnRequest(const InviteData& invite) {
    // The catalogues differ, so at most one of the two lines acts, and an invitation of another
    // catalogue is ignored. The handlers below sort in the same way.
    if (invite.Catalog == inviteCatalog) Membership->OnApplied();
    if (invite.Catalog == escortHelpCatalog) Escort->OnHelpRequested(invite);
}

void AllianceManager::OnAccept(const InviteData& invite) {
    if (invite.Catalog == inviteCatalog) Membership->OnApplicationAccepted(invite);
    if (invite.Catalog == escortHelpCatalog) Escort->OnHelpAgreed(invite);
}

void AllianceManager::OnReject(const InviteData& invite) {
    if (invite.Catalog == inviteCatalog) Membership->OnApplicationRejected(invite);
    if (invite.Catalog == escortHelpCatalog) Escort->OnHelpRejected(invite);
}

void AllianceManager::OnRemove(const InviteData& invite) {
    if (invite.Catalog == inviteCatalog) Membership->OnApplicationWithdrawn(invite);
    // The list isn't edited locally here; it is requested again.
    if (invite.Catalog == escortHelpCatalog) Escort->GetHelpApplyInfo();
}

void AllianceManager::OnRemoveTarget(const Lumox::RemoveData& remove) {
    if (remove.Catalog == escortHelpCatalog) Escort->OnHelperRemoved(remove);
}

}  // namespace game
