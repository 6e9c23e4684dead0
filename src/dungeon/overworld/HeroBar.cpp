#include "dungeon/overworld/HeroBar.h"

#include "dungeon/overworld/PartyHandler.h"
#include "dungeon/social/FriendsListHandler.h"
#include "engine/base/Describe.h"
#include "engine/ui/Label.h"
#include "engine/ui/text/SymbolText.h"

namespace game {

DESCRIBE_MEMBERS(HeroBar, playerName, OnInviteClick, OnAddFriendClick)

void HeroBar::Show(QZ::Lumox::Id id, const std::string& name) {
    player = id;
    playerName->SetText(SymbolText::Escape(name));
}

void HeroBar::OnInviteClick() {
    PartyHandler::Instance().SendInvitation(player);
}

void HeroBar::OnAddFriendClick() {
    FriendsListHandler::Instance().SendFriendRequest(player);
}

}  // namespace game
