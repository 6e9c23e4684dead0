#pragma once

#include "characters/views/CameraPicture.h"
#include "engine/scene/Component.h"

namespace game {

/// Draws a screen's 3D scene into a widget that fills the screen, and loads the platform on which the heroes stand.
class InventoryViewRenderTextureSet : public Component {
    DESCRIBE(InventoryViewRenderTextureSet, Component)
public:
    Ref<Camera> m_3dCamera;
    Ref<TextureWidget> m_UiTexture;
    Ref<SceneObject> m_TaiziContainer;

    void OnStarted() override;
    void OnDestroyed() override { picture.Disconnect(); }

private:
    void Connect();
    Task LoadStand();

    CameraPicture picture;
};

}  // namespace game
