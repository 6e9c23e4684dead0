#pragma once

#include "characters/views/CameraPicture.h"
#include "engine/scene/Component.h"

namespace game {

/// Shows a fixed 3D model in a screen. Each instance has its own camera and place in the scene. No screen has it yet.
class UI3DModel : public Component {
    DESCRIBE(UI3DModel, Component)
public:
    Ref<Camera> LobbyCamera;
    Ref<SceneObject> ModelContainer;
    Ref<SceneObject> FxContainer;
    Ref<TextureWidget> mConnectorTexture;

    void SetConnectTexture(TextureWidget* widget);
    /// Creates a render texture with the widget's current size.
    void Connect();
    void Disconnect() { picture.Disconnect(); }
    Task CreateModel();
    void ReleaseModel();

    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    /// The number of this instance, which determines its place.
    int offset = 0;
    CameraPicture picture;
    Ref<SceneObject> Model;
};

}  // namespace game
