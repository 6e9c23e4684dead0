#pragma once

#include "core/Names.h"
#include "engine/scene/SceneObject.h"
#include "service/Id.h"

namespace game {

class UITextureAsync;
struct PlayerPortraitChangedEvent;

/// Shows the portrait that a user has uploaded, and keeps it up to date. Without an id it is the local player's.
class PlayerIconLogic : public Component {
    DESCRIBE(PlayerIconLogic, Component)
public:
    void SetPlayerID(QZ::Lumox::Id id);
    void SetAlpha(float alpha);
    void RefreshPlayerPortrait();

    void OnEnabled() override { RefreshPlayerPortrait(); }
    void OnStarted() override;

private:
    void OnPlayerPortraitChanged(const PlayerPortraitChangedEvent& event);
    UITextureAsync& playerIconTexture() const;

    QZ::Lumox::Id _playerId;
};

}  // namespace game
