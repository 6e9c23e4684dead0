/*
 * Fills one scrolling list from the mutual friends, the result of a name search or the players who
 * can be invited into the party, and lets a row send the request that fits its list. The current
 * status decides which source is read, which controls are visible and what a row's button does. A
 * search answer, the back button and a change of filter set the state first and then call
 * UpdateFriendList, which replaces all rows with new clones. Rows and screen also listen to
 * events, so that captions and lists follow changes made elsewhere.
 */
#include "dungeon/screens/FriendsListUIController.h"

#include "content/texts/Localizer.h"
#include "dungeon/overworld/OverworldInfoHandler.h"
#include "dungeon/overworld/PartyHandler.h"
#include "dungeon/social/FriendsListHandler.h"
#include "dungeon/social/PartyManager.h"
#include "dungeon/social/SocialManager.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/controls/TextInput.h"
#include "engine/ui/placement/TableLayout.h"
#include "engine/ui/widgets/Label.h"
#include "service/Hub.h"
#include "service/login/LoginManager.h"
#include "shell/events/EventManager.h"
#include "shell/events/SocialEvents.h"
#include "ui/framework/screens/eResponseCodeUIExtensions.h"

#include <utility>

namespace game {

DESCRIBE_MEMBERS(FriendsListEntry, nameLabel, inviteButton, inviteButtonLabel, OnInviteClick)
DESCRIBE_MEMBERS(FriendsListUIController, _table, _input, _scrollView, _friendEntryPrefab, _friendModeContainer,
                 _searchResultContainer, _partyInviteContainer, emptyHint, OnSearchClick, OnSearchSubmit,
                 OnBackBtnClick, SetFriendListFilter)

// An entry

void FriendsListEntry::Show(QZ::Lumox::Id id, const std::string& name, eFriendListStatus list) {
    // The id and the list must be set before ShowInviteButton, which derives the whole button from
    // them.
    _id = id;
    _list = list;
    nameLabel->SetText(name);
    ShowInviteButton();
    // The events' arguments are ignored, because ShowInviteButton reads the current state from the
    // handlers again. The row's own press needs no update of the caption for the same reason.
    PartyHandler::Instance().PartyInfoUpdatedEvent.Add({this, [this](auto&&...) { ShowInviteButton(); }});
    EventManager::AddListener<FriendsChangedEvent>({this, [this](auto&) { ShowInviteButton(); }});
    EventManager::AddListener<FriendStatusChangedEvent>({this, [this](auto&) { ShowInviteButton(); }});
}

// Friend requests and party invitations are kept in different places, so the list decides where to
// look.
bool FriendsListEntry::IsAsked() const {
    if (_list != eFriendListStatus::PartyInvite) return FriendsListHandler::SentRequests().contains(_id);
    return PartyHandler::IsInvited(_id);
}

// A place below 0 means that the player isn't in the party. In the list of friends both branches
// give false, so those rows have no button.
bool FriendsListEntry::CanBeAsked() const {
    if (_list == eFriendListStatus::PartyInvite) return PartyHandler::Instance().FindPlaceInParty(_id) < 0;
    return _list == eFriendListStatus::SearchResult && !FriendsListHandler::MutualFriends().contains(_id);
}

void FriendsListEntry::ShowInviteButton() {
    inviteButton->SetActive(CanBeAsked());
    const char* caption = _list == eFriendListStatus::PartyInvite ? "ID_DUNGEON_INVITE" : "ID_DUNGEON_BEFRIEND";
    // A pending request takes precedence over the caption of the list.
    inviteButtonLabel->SetText(QZ::Localizer::GetString(IsAsked() ? "ID_DUNGEON_INVITED" : caption));
    inviteButton->Get<Button>()->SetClickable(!IsAsked());
}

void FriendsListEntry::OnInviteClick() {
    if (_list == eFriendListStatus::PartyInvite) PartyHandler::Instance().SendInvitation(_id);
    else FriendsListHandler::Instance().SendFriendRequest(_id);
}

// The screen

static Global<Ref<FriendsListUIController>> screen;

FriendsListUIController* FriendsListUIController::instance() {
    return screen->Get();
}

void FriendsListUIController::OnCreated() {
    *screen = this;
    EventManager::AddListener(this, &FriendsListUIController::OnFriendsChanged);
    EventManager::AddListener(this, &FriendsListUIController::OnFriendOnline);
}

void FriendsListUIController::OnSearchClick() {
    const std::string& name = _input->GetValue();
    auto* portraits = QZ::Lumox::Hub::Instance().GetManager<QZ::Lumox::SocialManager>();
    // Without a name or a manager nothing is sent. The answer comes later, so the former list
    // stays visible until then.
    if (!name.empty() && portraits)
        portraits->FindUidByName(name, {this, &FriendsListUIController::OnFriendsByNameFound});
}

void FriendsListUIController::OnFriendsByNameFound(QZ::Lumox::eResponseCode code,
                                                   const std::vector<QZ::Lumox::FriendInfoData>& players) {
    // An empty result would say that there is nobody of that name.
    if (!eResponseCodeUIExtensions::CheckAndShowModal(code)) return;
    // The status changes only after a successful answer, so a refused search leaves the former
    // list and its controls as they were.
    _currentStatus = eFriendListStatus::SearchResult;
    _searchResultList = players;
    UpdateFriendList();
}

void FriendsListUIController::OnBackBtnClick() {
    _currentStatus = eFriendListStatus::ExistFriends;
    UpdateFriendList();
}

void FriendsListUIController::SetFriendListFilter(ePartyInviteFilterType filter) {
    _currentPartyFilter = filter;
    UpdateFriendList();
}

std::vector<FriendsListUIController::Entry> FriendsListUIController::CollectPlayers() {
    std::vector<Entry> players;
    // The party filter matters only in this list. Outside it, everything but a search result shows
    // the friends.
    const bool isParty = _currentStatus == eFriendListStatus::PartyInvite;
    if (_currentStatus == eFriendListStatus::SearchResult) {
        const auto* login = QZ::Lumox::Hub::Instance().GetManager<QZ::Lumox::LoginManager>();
        // Taking the result out leaves the member empty, so a second refresh in this status shows
        // no players.
        const auto found = std::exchange(_searchResultList, {});
        for (const auto& player : found.value_or(std::vector<QZ::Lumox::FriendInfoData>())) {
            // Players can't befriend themselves, so the local one is left out. Without a login
            // manager nobody is filtered.
            if (!login || player.PlayerId != login->LocalUserId()) players.emplace_back(player.PlayerId, player.Name);
        }
    } else if (!isParty || _currentPartyFilter == ePartyInviteFilterType::Friends) {
        for (const auto& [id, player] : FriendsListHandler::MutualFriends()) players.emplace_back(id, player.Name);
    } else if (_currentPartyFilter == ePartyInviteFilterType::NearBy) {
        for (const auto& [id, player] : OverworldInfoHandler::Instance().GetOverworldPlayerList())
            players.emplace_back(id, player.Name());
    }
    return players;
}

void FriendsListUIController::UpdateFriends() {
    // A rebuild would wipe the search result, which was used up when it was shown.
    if (_currentStatus != eFriendListStatus::SearchResult) UpdateFriendList();
}

void FriendsListUIController::UpdateFriendList() {
    _friendModeContainer->SetActive(_currentStatus == eFriendListStatus::ExistFriends);
    _searchResultContainer->SetActive(_currentStatus == eFriendListStatus::SearchResult);
    _partyInviteContainer->SetActive(_currentStatus == eFriendListStatus::PartyInvite);
    ShowEntries(CollectPlayers());
}

void FriendsListUIController::ShowEntries(const std::vector<Entry>& players) {
    // The member is emptied before the old rows are destroyed, and is then filled with the new
    // ones. Rows that are already gone are skipped.
    for (const Ref<SceneObject>& entry : std::exchange(_friendObjList, {})) {
        if (entry) Destroy(entry.Get());
    }
    for (const auto& [id, name] : players) {
        SceneObject& entry = Clone(*_friendEntryPrefab, &_table->GetSceneObject());
        entry.SetActive(true);
        if (auto* shown = entry.Get<FriendsListEntry>()) shown->Show(id, name, _currentStatus);
        _friendObjList.emplace_back(&entry);
    }
    if (emptyHint) emptyHint->SetActive(players.empty());
    // The rows are placed before the view returns to its start.
    _table->Reposition();
    _scrollView->ResetPosition();
}

}  // namespace game
