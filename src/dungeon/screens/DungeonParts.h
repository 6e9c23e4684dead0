#pragma once

#include "dungeon/overworld/PartyHandler.h"

#include <string>

namespace engine {
class Label;
class SceneObject;
}  // namespace engine
namespace game {
class UITextureAsync;
}  // namespace game

/// Helpers that several dungeon screens use.
namespace game::DungeonParts {

/// Sets the button's text to "Manage party" if the player has a party, otherwise to "Invite".
void ShowPartyCaption(Label* label, const PartyHandler::Members& members);
/// Opens the list of those who can be invited. Nothing happens while a loading screen is up.
void OpenInviteList(const SceneObject* friendListTemplate);

/// An empty path shows no picture.
void ShowPicture(UITextureAsync* texture, const std::string& path);

}  // namespace game::DungeonParts
