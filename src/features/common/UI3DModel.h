#pragma once

#include "core/Names.h"
#include "engine/scene/Component.h"

namespace engine {
class Camera;
class RenderTexture;
class TextureWidget;
}  // namespace engine

namespace game {

/// Shows one fixed model inside a screen, filmed on a stage of its own.
class UI3DModel : public Component {
    DESCRIBE(UI3DModel, Component)
public:
    Ref<Camera> LobbyCamera;
    Ref<SceneObject> ModelContainer;
    Ref<SceneObject> FxContainer;
    Ref<TextureWidget> mConnectorTexture;

    void SetConnectTexture(TextureWidget* widget);
    /// Makes a picture of the widget's present size.
    void Connect();
    void Disconnect();
    Task CreateModel();
    void ReleaseModel();

    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    /// The number of its stage.
    int offset = 0;
    Ref<RenderTexture> mRenderTexture;
    Ref<SceneObject> Model;
};

}  // namespace game
