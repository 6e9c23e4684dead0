#pragma once

#include "characters/cameras/CameraBase.h"

namespace game {

/// Follows the player's character at a fixed offset, and fades what hides it.
class PlayerCameraComponent : public CameraBase {
    DESCRIBE(PlayerCameraComponent, CameraBase)
public:
    enum class eViewMode { Normal = 0, Left, Right };

    /// The targets of the side views. Their local positions are relative to the normal target.
    Ref<SceneObject> TargetLeft;
    Ref<SceneObject> TargetRight;

    SceneObject* TargetNormal() const { return targetNormal.Get(); }
    /// Also moves the camera to the target at once.
    void SetTargetNormal(SceneObject* target);
    eViewMode ViewMode() const { return viewMode; }
    /// Side views are zoomed in fully; the normal one returns to the player's zoom.
    void SetViewMode(eViewMode mode);
    void SetInitialCameraPosition() override;

    /// If on, dialogues have a framing of their own. Off by default.
    static bool& IsUseCameraEffect();
    /// Blends to the framing of a dialogue with the target, and hides the main menu.
    void EnterNpcCameraMotion(SceneObject* target);
    /// Shows the main menu, and drops that framing.
    void ResetCameraState();
    /// Always returns null.
    Entry EnterInteractionCamera(const CameraTargets& targets, GameCameraParams* gameCamParams,
                                 CameraLerp* lerp) override;
    static void HideMainMenu();
    static void ShowMainMenu();

protected:
    void OnComponentStart() override;
    void UpdateGameCamera() override;

private:
    void PlaceOn(SceneObject& target);

    eViewMode viewMode = eViewMode::Normal;
    Ref<SceneObject> targetNormal;
    Ref<SceneObject> currentTarget;
    Entry curCameraMotion;
};

}  // namespace game
