/*
 * Shows a player's name with buttons to invite or befriend them. Show has to come first, as it
 * sets the id that everything else uses. The clicks only send requests; the buttons change when a
 * party or friends event makes ShowButtons read the current state again.
 */
#include "dungeon/overworld/HeroBar.h"

#include "content/texts/Localizer.h"
#include "dungeon/overworld/PartyHandler.h"
#include "dungeon/social/FriendsListHandler.h"
#include "engine/base/Describe.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/text/SymbolText.h"
#include "engine/ui/widgets/Label.h"
#include "shell/events/EventManager.h"

namespace game {

DESCRIBE_MEMBERS(HeroBar, playerName, inviteButton, inviteLabel, befriendButton, befriendLabel, OnInviteClick,
                 OnAddFriendClick)

void HeroBar::Show(QZ::Lumox::Id id, const std::string& name) {
    player = id;
    // Escaped, so that symbols in a name appear as plain text.
    playerName->SetText(SymbolText::Escape(name));
    // The listeners ignore what the events carry, because ShowButtons asks the handlers for the
    // state anew.
    PartyHandler::Instance().PartyInfoUpdatedEvent.Add({this, [this](auto&&...) { ShowButtons(); }});
    EventManager::AddListener<FriendsChangedEvent>({this, [this](auto&) { ShowButtons(); }});
    EventManager::AddListener<FriendStatusChangedEvent>({this, [this](auto&) { ShowButtons(); }});
    ShowButtons();
}

void HeroBar::ShowButtons() {
    // A request already sent disables the button, and both buttons then share the same caption.
    const auto show = [](Button& button, Label& label, bool isAsked, const char* caption) {
        button.SetClickable(!isAsked);
        label.SetText(QZ::Localizer::GetString(isAsked ? "ID_DUNGEON_INVITED" : caption));
    };
    const FriendsListHandler& friends = FriendsListHandler::Instance();
    show(*inviteButton, *inviteLabel, PartyHandler::IsInvited(player), "ID_DUNGEON_INVITE");
    show(*befriendButton, *befriendLabel, friends.SentRequests().contains(player), "ID_DUNGEON_BEFRIEND");
    // For a friend the button disappears altogether, whatever was set above.
    befriendButton->GetSceneObject().SetActive(!friends.IsFriend(player));
}

void HeroBar::OnInviteClick() {
    PartyHandler::Instance().SendInvitation(player);
}

void HeroBar::OnAddFriendClick() {
    FriendsListHandler::Instance().SendFriendRequest(player);
}

}  // namespace game
