#pragma once

#include "characters/moves/CombatantMoveState.h"
#include "characters/views/CameraPicture.h"
#include "characters/views/UIBuddy3DModelCreater.h"
#include "engine/stage/cameras/Camera.h"
#include "engine/ui/widgets/TextureWidget.h"

namespace game {

/// Base of the views that render characters with a camera of their own and show the picture in a widget. Each view has
/// its own region of the world, and its picture only exists while the view is enabled.
class CharacterView : public Component {
    DESCRIBE(CharacterView, Component)
public:
    Ref<Camera> lobbyCamera;
    /// The maximum width and height of a model. ScaleCharacter shrinks larger ones.
    Vec2 characterRegion{2.5f};
    bool ScaleCharacter = false;
    /// A drag rotates the model by this many degrees per pixel, times the seconds of the frame.
    float smoothSpeed = 15;

    TextureWidget* ConnectorTexture() const { return mConnectorTexture.Get(); }
    /// The widget that shows the picture. With a collider it also takes clicks and drags.
    void SetConnectorTexture(TextureWidget* widget);
    /// Makes the picture, or a new one when the widget's size has changed.
    virtual void Connect();

    /// The model that drags and moves apply to; null if there is none.
    SceneObject* CurrentCharacter() const { return mCurrent ? mCurrent->character() : nullptr; }
    bool IsLoading() const { return mCurrent && mCurrent->loading(); }
    /// Turns the current slot.
    void SetCharRotation(float x, float y, float z);
    void SetCameraPos(float x, float y, float z) { lobbyCamera->GetSceneObject().SetLocalPosition({x, y, z}); }
    void SetCameraRot(float x, float y, float z) { lobbyCamera->GetSceneObject().SetLocalAngles({x, y, z}); }
    /// The size is the orthographic size or the field of view in degrees.
    void SetCameraMode(float size, bool orthographic);
    void DestroyStage() {}

    void OnCreated() override;
    void OnEnabled() override;
    void OnFrame() override;
    void OnLateFrame() override { KeepWorldScale(); }
    void OnDisabled() override { Disconnect(); }

protected:
    CharacterView() = default;

    /// In pixels.
    virtual Vec2 GetPictureSize() const = 0;
    virtual void Disconnect();
    virtual void OnPictureClick() {}
    /// False when the character has no move controller.
    static bool PlayMoveState(SceneObject* character, CombatantMoveState state);

    Ref<UIBuddy3DModelCreater> mCurrent;
    /// True if the current model was scaled to the region.
    bool mScaled = false;
    bool mConnected = false;

private:
    void OnWidgetClick(SceneObject&) { OnPictureClick(); }
    void OnWidgetDrag(SceneObject&, Vec2 delta);
    void DoScaleCharacter();
    /// Compensates for the scale of the parent screen, which depends on the window's size and may be animated.
    void KeepWorldScale();

    Ref<TextureWidget> mConnectorTexture;
    CameraPicture picture;
    int offset = 0;
};

}  // namespace game
