#pragma once

#include "dungeon/overworld/PartyHandler.h"

#include <string>

namespace engine {
class Label;
class SceneObject;
}  // namespace engine
namespace game {
class DungeonGroupModel;
class UITextureAsync;
}  // namespace game

/// What several dungeon screens have in common.
namespace game::ScreenParts {

/// Writes "Manage party" on the button of a player who has a party, and "Invite" else.
void ShowPartyCaption(Label* label, const PartyHandler::Members& members);
/// Opens the list of those who can be invited. Nothing happens while a loading screen is up.
void OpenInviteList(const SceneObject* friendListTemplate);

/// The parts that tell which group a dungeon belongs to. Those of events look different. Any of them may be null.
struct GroupHeader {
    SceneObject* questLabels = nullptr;
    Label* questRegionName = nullptr;
    Label* questDungeonGroupName = nullptr;
    SceneObject* eventLabels = nullptr;
    Label* eventDungeonGroupName = nullptr;
    UITextureAsync* background = nullptr;

    /// Null hides the labels.
    void Show(const DungeonGroupModel* group) const;
};

/// An empty path shows no picture.
void ShowPicture(UITextureAsync* texture, const std::string& path);

}  // namespace game::ScreenParts
