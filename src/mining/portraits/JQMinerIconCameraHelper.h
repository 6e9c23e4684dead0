#pragma once

#include "characters/views/UI3DLobby.h"
#include "engine/scene/Component.h"
#include "engine/stage/cameras/Camera.h"
#include "engine/stage/cameras/RenderTexture.h"
#include "engine/stage/looks/Texture.h"

namespace game {

/// Copies the next image of a lobby's camera. Disabled at other times, so that it costs nothing.
class JQMinerIconCameraHelper : public Component, public ImageEffect, public ILobbyCameraHelper {
    DESCRIBE(JQMinerIconCameraHelper, Component)
public:
    void GetLobbyCameraImg(const Delegate<void(Texture*)>& onTaken) override;

    void OnCreated() override { SetEnabled(false); }
    void OnImage(RenderTexture& source, RenderTexture& destination) override;

private:
    Delegate<void(Texture*)> callback;
};

}  // namespace game
