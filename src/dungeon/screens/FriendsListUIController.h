#pragma once

#include "dungeon/social/FriendsData.h"
#include "service/ResponseCode.h"
#include "ui/framework/stack/CorvaneScreenUI.h"

#include <optional>

namespace engine {
class Label;
class ScrollView;
class TableLayout;
class TextInput;
}  // namespace engine

namespace game {

struct FriendOnlineEvent;
struct FriendsChangedEvent;

/// Which list is shown.
ENUM(eFriendListStatus, ExistFriends = 0, SearchResult, PartyInvite)
/// The players that can be invited into a party.
ENUM(ePartyInviteFilterType, Friends = 0, NearBy, Recent)

/// A player in the list, who can be invited into the party or, in search results, sent a friend request.
class FriendsListEntry : public Component {
    DESCRIBE(FriendsListEntry, Component)
public:
    Ref<Label> nameLabel;
    Ref<SceneObject> inviteButton;
    Ref<Label> inviteButtonLabel;

    void Show(QZ::Lumox::Id id, const std::string& name, eFriendListStatus list);
    void OnInviteClick();

private:
    /// Updates the button, which is disabled while an answer of the player is pending.
    void ShowInviteButton();
    bool IsAsked() const;
    /// False if the player is already a friend or in the party.
    bool CanBeAsked() const;

    QZ::Lumox::Id _id;
    eFriendListStatus _list = eFriendListStatus::ExistFriends;
};

/// Lists friends, search results, or players who can be invited into the party.
class FriendsListUIController : public CorvaneScreenUI {
    DESCRIBE(FriendsListUIController, CorvaneScreenUI)
public:
    using eFriendListStatus = game::eFriendListStatus;
    using ePartyInviteFilterType = game::ePartyInviteFilterType;

    Ref<TableLayout> _table;
    Ref<TextInput> _input;
    Ref<ScrollView> _scrollView;
    Ref<SceneObject> _friendEntryPrefab;
    // The controls of each list
    Ref<SceneObject> _friendModeContainer;
    Ref<SceneObject> _searchResultContainer;
    Ref<SceneObject> _partyInviteContainer;
    Ref<SceneObject> emptyHint;

    /// The screen that was created last, or null.
    static FriendsListUIController* instance();

    ePartyInviteFilterType CurrentPartyFilter() const { return _currentPartyFilter; }
    eFriendListStatus CurrentStatus() const { return _currentStatus; }
    /// Takes effect at the next refresh, as in the first frame.
    void SetCurrentStatus(eFriendListStatus status) { _currentStatus = status; }

    void OnSearchClick();
    void OnSearchSubmit() { OnSearchClick(); }
    void OnBackBtnClick();
    void SetFriendListFilter(ePartyInviteFilterType filter);
    void UpdateFriendList();

    bool IsFullscreen() const override { return false; }

    void OnCreated() override;
    void OnStarted() override { UpdateFriendList(); }

private:
    using Entry = std::pair<QZ::Lumox::Id, std::string>;

    void OnFriendsByNameFound(QZ::Lumox::eResponseCode code, const std::vector<QZ::Lumox::FriendInfoData>& players);
    void OnFriendsChanged(const FriendsChangedEvent&) { UpdateFriends(); }
    void OnFriendOnline(const FriendOnlineEvent&) { UpdateFriends(); }
    /// Updates the list of friends, but not the search results.
    void UpdateFriends();
    std::vector<Entry> CollectPlayers();
    void ShowEntries(const std::vector<Entry>& players);

    std::vector<Ref<SceneObject>> _friendObjList;
    /// The search results; cleared when they were shown.
    std::optional<std::vector<QZ::Lumox::FriendInfoData>> _searchResultList;
    ePartyInviteFilterType _currentPartyFilter = ePartyInviteFilterType::Friends;
    eFriendListStatus _currentStatus = eFriendListStatus::ExistFriends;
};

}  // namespace game
