#pragma once

#include "characters/cameras/CameraBase.h"
#include "combat/fighter/ICombatCamera.h"
#include "engine/ui/motion/Motion.h"

namespace game {

struct CombatShowSkillPanelEvent;
struct CombatTeamsSpawnEvent;
struct CombatTeamsVictoryEvent;
struct ShowQtePanelEvent;
struct TapEvent;

/// The camera of a battle. Moves and screens play motions on it. Between these it glides along a path of waypoints,
/// until MyFollowCamera lets the player control it.
class CombatCamera : public CameraBase, public ICombatCamera {
    DESCRIBE(CombatCamera, CameraBase)
public:
    enum class MotionState { Idle, Invalid, Lerping, HangOn, LerpingBack, Freedom };

    /// What the camera looks at on its path, and in the named views.
    Ref<SceneObject> m_lookat_locator;
    Ref<SceneObject> m_skill_select_lookat_locator;
    Ref<SceneObject> m_qte_lookat_locator;
    Ref<SceneObject> m_teams_spawn_lookat_locator;
    Ref<SceneObject> m_teams_victory_lookat_locator;

    std::vector<Ref<SceneObject>> waypointObjects;
    /// In seconds: one pass along the whole path, and the return to it.
    float m_camera_idle_lerp_time = 10;
    float m_cameraLerpBackTime = 0.3f;
    LerpSmoothing m_cameraLerpBackSmooting = LerpSmoothing::fastSlow;
    Curve m_cameraLerpBackAnimationCurve = Curve::Linear(0, 0, 1, 1);

    /// The names of the views' motions; the entrance's also serves the victory.
    std::string m_showSkillCameraData;
    std::string m_showQteCameraData;
    std::string m_battleResultCameraData;
    std::string m_teamsSpawnCameraData = "TeamsSpawnCamera";
    std::string battleOverRenderSettings;

    /// In boss battles, this point replaces the path, and the stage's "Geometry" is enlarged.
    Ref<SceneObject> m_bossBattleViewPos;
    Vec3 m_bossScale{1.24f};
    bool m_bossCameraInTestMode = false;
    /// True if the moves of each side may move the camera.
    bool m_enablePlayerOrChallengerMotion = true;
    bool m_enableOpponentMotion = true;

    /// The combat camera on the main camera's object, or null.
    static CombatCamera* GetMain();
    /// Asks the next combat camera for the boss view.
    static bool& isBoss();

    MotionState State() const { return state; }
    void SetState(MotionState value);
    bool IsIdle() const { return state == MotionState::Idle || state == MotionState::Freedom; }
    /// Always false: the camera keeps moving behind the result screen.
    bool HoldingCamera() const { return false; }
    void SetHoldingCamera(bool) {}
    const Vec3& OriginalPosition() const { return origin.position; }
    Vec3 OriginAngle() const { return ToEuler(origin.rotation); }
    void ReturnToOrigin() { SetPose(origin); }

    /// Always returns null.
    Entry EnterInteractionCamera(const CameraTargets& targets, GameCameraParams* params, CameraLerp* lerp) override;
    void BlendCurrentCamera(const CameraTargets& targets, float distOffset, float pitchOffset, float yawOffset,
                            float heightOffset, CameraLerp* lerp) override;
    bool AllowsMotion(bool isOpponentSide) const override {
        return isOpponentSide ? m_enableOpponentMotion : m_enablePlayerOrChallengerMotion;
    }
    void PlayMotion(const CameraTargets& targets, GameCameraParams* params, CameraLerp* lerp) override;
    void OnIdleCamera() override;
    void CheckUnregisterTarget(const SceneObject* target) override;

    void EnableBlurEffect();
    void DisableBlurEffect();
    void SetBossCameraView();
    void SwitchToBattleResultCamera();
    // The camera doesn't add these listeners itself.
    void OnShowSkillPanelListner(const CombatShowSkillPanelEvent& evt);
    void OnShowQtePanelListner(const ShowQtePanelEvent& evt);

    static bool IsCloseEnough(const Vec3& a, const Vec3& b) { return glm::distance(a, b) < 0.1f; }

    void SetFieldOfView() override;
    void OnCreated() override;
    void OnDestroyed() override;

private:
    /// The movement from the end of a motion to the nearest waypoint.
    struct Return {
        double startTime;
        size_t waypoint;
        CameraPose from;
    };

    void OnComponentStart() override;
    void OnComponentEnable() override;
    void OnComponentDisable() override;
    void UpdateGameCamera() override;
    void RemoveRunningBehaviors() override;
    bool NeedCalculateLerp(int) const override { return true; }
    bool NeedSmoothRunningBehavior(int index) const override { return IsBlendingIn(index); }

    void UpdateIdle();
    void ContinueReturn();
    /// Glides along the path to its end, or back to its start, and then the other way.
    void StartPass(bool isForward, size_t skippedWaypoints = 0);
    size_t FindNearestWaypoint() const;
    Quat LookFrom(const Vec3& position) const;

    void EnterView(const std::string& motionName, const Ref<SceneObject>& target);
    void LeaveView(const std::string& motionName);
    void ClearMotions();
    void OnTapEvent(const TapEvent& event);
    void OnTeamsSpawnListener(const CombatTeamsSpawnEvent& event);
    void OnTeamsVictoryListener(const CombatTeamsVictoryEvent& event);
    void DestroyOwnAssets();

    MotionState state = MotionState::Invalid;
    bool hasStarted = false;
    CameraPose origin;
    MotionHandle idlePass;
    std::optional<Return> returning;
    /// Parameters and lerps that were made for running motions.
    std::vector<Ref<Object>> ownAssets;
};

}  // namespace game
