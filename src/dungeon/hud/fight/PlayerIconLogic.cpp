/*
 * Loads a user's portrait into a texture widget on the same object. Enabling the component,
 * setting an id and a change event for the shown user all lead to RefreshPlayerPortrait, which
 * asks the SocialManager for the image's URL.
 */
#include "dungeon/hud/fight/PlayerIconLogic.h"

#include "dungeon/social/SocialManager.h"
#include "engine/base/Describe.h"
#include "service/Hub.h"
#include "service/login/LoginManager.h"
#include "shell/events/EventManager.h"
#include "shell/events/SocialEvents.h"
#include "ui/framework/widgets/UITextureAsync.h"

namespace game {

DESCRIBE_MEMBERS(PlayerIconLogic)

UITextureAsync& PlayerIconLogic::playerIconTexture() const {
    // The widget is added on first use, so the object needn't have one beforehand.
    return GetSceneObject().GetOrAdd<UITextureAsync>();
}

void PlayerIconLogic::OnStarted() {
    EventManager::AddListener(this, &PlayerIconLogic::OnPlayerPortraitChanged);
}

void PlayerIconLogic::RefreshPlayerPortrait() {
    if (!QZ::Lumox::Hub::Exists()) return;
    const auto& hub = QZ::Lumox::Hub::Instance();
    const auto* login = hub.GetManager<QZ::Lumox::LoginManager>();
    // The local user's id is stored once it has been adopted, so later refreshes and the
    // comparison in OnPlayerPortraitChanged use it too.
    if (!_playerId.Valid() && login) _playerId = login->LocalUserId();
    if (const auto* portraits = hub.GetManager<QZ::Lumox::SocialManager>())
        playerIconTexture().LoadMainTexture(portraits->GetPlayerImageUrl(_playerId));
}

void PlayerIconLogic::OnPlayerPortraitChanged(const PlayerPortraitChangedEvent& event) {
    if (event.PlayerID == _playerId) RefreshPlayerPortrait();
}

void PlayerIconLogic::SetPlayerID(QZ::Lumox::Id id) {
    _playerId = id;
    RefreshPlayerPortrait();
}

void PlayerIconLogic::SetAlpha(float alpha) {
    playerIconTexture().SetColour({1, 1, 1, alpha});
}

}  // namespace game
