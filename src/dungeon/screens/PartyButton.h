#pragma once

#include "dungeon/overworld/PartyHandler.h"

namespace engine {
class Label;
class SceneObject;
}  // namespace engine

/// What the party buttons of the dungeon screens have in common.
namespace game::PartyButton {

/// Writes "Manage party" on the button of a player who has one, and "Invite" else.
void ShowCaption(engine::Label* label, const PartyHandler::Members& members);
/// Opens the list of those who can be invited. Nothing happens while a loading screen is up.
void OpenInviteList(const engine::SceneObject* friendListTemplate);

}  // namespace game::PartyButton
