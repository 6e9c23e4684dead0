/*
 * Sets the party caption, opens the invite list and shows pictures for the dungeon screens; each
 * helper returns or skips its work when its widget is missing.
 */
#include "dungeon/screens/DungeonParts.h"

#include "dungeon/screens/FriendsListUIController.h"
#include "dungeon/social/PartyData.h"
#include "engine/ui/widgets/Label.h"
#include "shell/hierarchy/UIHierarchyHelper.h"
#include "shell/util/text/GlobalStringData.h"
#include "ui/framework/widgets/UITextureAsync.h"

namespace game::DungeonParts {

void ShowPartyCaption(Label* label, const PartyHandler::Members& members) {
    // A list with a single member doesn't count as a party: 1 member gives the invite text, 2 give
    // the manage text.
    const char* key = members.size() > 1 ? "UI_Button_ManageParty" : "UI_Button_InviteParty";
    if (label) label->SetText(GlobalStringData::Instance().GetString(key));
}

void OpenInviteList(const SceneObject* friendListTemplate) {
    auto* ui = UIHierarchyHelper::Instance();
    if (!ui || !friendListTemplate) return;
    SceneObject* placed = ui->LoadAndPlace(*friendListTemplate, eUIType::NewPanel, ScreenSide::Center);
    auto* friends = placed ? placed->Get<FriendsListUIController>() : nullptr;
    if (!friends) return;
    // Set before the object becomes active, so the list already has its status when it appears.
    friends->SetCurrentStatus(eFriendListStatus::PartyInvite);
    // The template is a hidden part of the screen.
    placed->SetActive(true);
}

void ShowPicture(UITextureAsync* texture, const std::string& path) {
    if (!texture) return;
    texture->SetEnabled(!path.empty());
    // Drops the former picture, so it can't reappear when the widget is enabled again.
    if (path.empty()) texture->SetTexture(nullptr);
    else texture->LoadMainTexture(path);
}

}  // namespace game::DungeonParts
