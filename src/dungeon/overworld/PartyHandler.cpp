/*
 * Keeps the party as the server last described it, and turns the player's decisions into requests
 * to the party manager. Requests don't touch the stored state; it changes only in
 * OnPartyInfoUpdate, which then tells the listeners. That is why several methods end by asking for
 * the party info again. The state lives outside the handler, where the static getters can read it.
 */
#include "dungeon/overworld/PartyHandler.h"

#include "dungeon/hud/modal/UIModalModel.h"
#include "dungeon/social/ShowRefusal.h"
#include "engine/base/Global.h"
#include "engine/base/text/Text.h"
#include "engine/ui/text/SymbolText.h"
#include "service/login/LoginManager.h"
#include "shell/boot/GameEngine.h"
#include "shell/events/EventManager.h"
#include "shell/events/GameStateEvents.h"
#include "shell/events/SocialEvents.h"
#include "shell/util/text/GlobalStringData.h"
#include "ui/framework/stack/UIStack.h"

#include <algorithm>

namespace game {

using namespace QZ::Lumox;

namespace {

/// Destroyed with the session, since another account has another party.
struct Party {
    // Also true after an update without a party, which tells "no party" apart from "not heard
    // yet".
    bool isKnown = false;
    // Null without a party.
    std::shared_ptr<const PartyInfoData> info;
};
Global<Party> party(Lifetime::Account);

// Converts the records to generic values, the form in which PartyChangedEvent carries them.
template <class T>
List ToList(const std::vector<T>& records) {
    List list;
    for (const T& record : records) list.Add(Value::Of(record));
    return list;
}

}  // namespace

PartyHandler& PartyHandler::Instance() {
    static Global<PartyHandler> instance;
    return *instance;
}

PartyHandler::PartyHandler() : _partyManager(&PartyManager::Instance()) {
    // PartyHandler is the only listener.
    _partyManager->OnInvited = {this, &PartyHandler::OnInvited};
    _partyManager->OnPartyInfoUpdate = {this, &PartyHandler::OnPartyInfoUpdate};
    _partyManager->OnRefused = {this, &ShowRefusal};
    if (GameEngine::IsAvailable())
        GameEngine::Instance().LoginListener->LoginEvent.Add(this, &PartyHandler::UpdatePartyInfo);
}

bool PartyHandler::IsConnected() const {
    return party->isKnown;
}

const PartyHandler::Members& PartyHandler::PartyMembers() {
    // The getter returns a reference, so the empty list has to outlive the call.
    static const Members nobody;
    return party->info ? party->info->Members : nobody;
}

const PartyHandler::Invitees& PartyHandler::PartyInvitees() {
    static const Invitees nobody;
    return party->info ? party->info->Invitations : nobody;
}

PartyHandler::Id PartyHandler::PartyLeader() {
    return party->info ? party->info->LeaderUserId : Id::Null;
}

bool PartyHandler::IsInvited(Id playerId) {
    return std::ranges::count(PartyInvitees(), playerId, &PartyInviteeData::InviteeUserId) > 0;
}

std::string PartyHandler::PartyName() const {
    return party->info ? party->info->PartyId : "";
}

int32_t PartyHandler::FindPlaceInParty(Id playerId) const {
    const auto found = std::ranges::find(PartyMembers(), playerId, &PartyMemberData::UserId);
    // Members 4, 5 and 6 have the places 0, 1 and 2; anybody else gets -1.
    return found == PartyMembers().end() ? -1 : static_cast<int32_t>(found - PartyMembers().begin());
}

void PartyHandler::CreateParty() {
    _partyManager->Create();
}

void PartyHandler::UpdatePartyInfo() {
    _partyManager->GetInfo();
    _partyManager->FindInvitation();
}

void PartyHandler::OnPartyInfoUpdate(const std::shared_ptr<const PartyInfoData>& info) {
    *party = {.isKnown = true, .info = info};
    // The new state is already stored here, so listeners that call the getters see the same party
    // as the event describes.
    PartyChangedEvent event;
    event.leader = PartyLeader();
    event.members = ToList(PartyMembers());
    event.invited = ToList(PartyInvitees());
    EventManager::Raise(event);
    PartyInfoUpdatedEvent(PartyLeader(), PartyMembers(), PartyInvitees());
}

// Invitations

void PartyHandler::SendInvitation(const std::string& playerName) {
    _partyManager->AddInvitationByName(playerName, PartyName());
}

void PartyHandler::SendInvitation(Id playerId) {
    _partyManager->AddInvitationByUid(playerId, PartyName());
}

void PartyHandler::OnInvited(const PartyInvitationData& invitation) {
    if (GetGameState() != eGameState::Overworld) return RefuseInvitation(invitation);
    const GlobalStringData& texts = GlobalStringData::Instance();
    UIModalModel question;
    question.visualStyle = eModalVisualStyle::ToastDialogue;
    question.queued = true;
    question.textTitle = texts.GetString("UI_Modal_PartyInvitation_Title");
    // Player names may contain markup such as "[b]", which the label would otherwise interpret.
    question.textBody = Replace(texts.GetString("UI_Modal_PartyInvitation_Body"), "%%INVITER%%",
                                SymbolText::Escape(invitation.Inviter));
    // The invitation is captured by value, since the answer comes long after this call has
    // returned. Every button but Accept refuses.
    question.action = {this, [this, invitation](eModalButtons pressed) {
                           UIStack::Instance()->BackStack();
                           if (pressed == eModalButtons::Accept) AcceptInvitation(invitation);
                           else RefuseInvitation(invitation);
                       }};
    // Behind a loading screen nobody can be asked.
    if (!question.CreateAndShow()) RefuseInvitation(invitation);
}

void PartyHandler::AcceptInvitation(const PartyInvitationData& invitation) {
    UIStack* screens = UIStack::Instance();
    // Checked again, because the game state may have changed while the question was open. In that
    // case no request is sent at all.
    if (GetGameState() != eGameState::Overworld || !screens || screens->IsLocked) return;
    // Has to come before the acceptance, or it would apply to the new party. The leave request is
    // sent even if there is no party.
    LeaveParty();
    _partyManager->AcceptInvitation(invitation.PartyId);
    _partyManager->GetInfo();
    screens->ExitStack(true);
}

void PartyHandler::RefuseInvitation(const PartyInvitationData& invitation) {
    // The callback ignores its result: the party info is requested after a failed refusal too.
    _partyManager->RejectInvitation(invitation.PartyId, {this, [this](bool) { _partyManager->GetInfo(); }});
}

// Members

void PartyHandler::KickMember(Id playerId) {
    _partyManager->Kick(playerId);
    // Raised at once, without waiting for the server; the member list still has the player until
    // the next update.
    KickMemberEvent(playerId);
}

void PartyHandler::LeaveParty() {
    const Id localUser = LoginManager::Instance().LocalUserId();
    // Without a party the leader is the null id, so a logged-in user goes straight to the leave
    // request.
    if (PartyLeader() == localUser) {
        const auto heir =
            std::ranges::find_if(PartyMembers(), [&](auto& member) { return member.UserId != localUser; });
        // A leader who is alone has no heir and simply leaves. Otherwise the first other member in
        // the list takes over, and this must be sent before leaving, while the user still leads
        // the party.
        if (heir != PartyMembers().end()) _partyManager->AssignLeader(heir->UserId);
    }
    _partyManager->Leave();
}

}  // namespace game
