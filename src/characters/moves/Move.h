#pragma once

#include "characters/moves/CombatantMoveState.h"
#include "characters/moves/events/CameraEvents.h"
#include "characters/moves/events/CombatEvents.h"
#include "characters/moves/events/PlaybackEvents.h"
#include "characters/moves/events/PostFxEvents.h"

#include <optional>
#include <vector>

namespace MoveEditor {

/// One animated action of a character, with the events at its frames. A component of a child of the character, whose
/// name is the move's name. The lists of events must not change after the move was compiled.
class Move : public Component {
    DESCRIBE(Move, Component)
public:
    using eSkillActionPositionType = MoveEditor::eSkillActionPositionType;
    using eSkillTargetPositionType = MoveEditor::eSkillTargetPositionType;

    game::CombatantMoveState _moveState = game::CombatantMoveState::kIdle;
    Ref<AnimationClip> _animationClip;

    AnimationSpeedEventInfo _animationSpeedEvent;
    MoveEventInfo _moveEvent;
    std::vector<AnimationSpeedEventInfo> _animationSpeedEvents;
    std::vector<CombatEventInfo> _combatEvents;
    std::vector<GenericEventInfo> _genericEvents;
    std::vector<HitEventInfo> _hitEvents;
    std::vector<ProjectileEventInfo> _projectileEvents;
    std::vector<ParticleEventInfo> _particleEvents;
    std::vector<TrailRendererEventInfo> _trailRendererEvents;
    std::vector<DynamicLightEventInfo> _dynamicLightEvents;
    std::vector<CameraShakeEventInfo> _cameraShakeEvents;
    std::vector<CameraSwingEventInfo> _cameraSwingEvents;
    std::vector<CameraMotionEventInfo> _cameraMotionEvents;
    std::vector<EnvironmentLightingEventInfo> _environmentLightingEvents;
    std::vector<AudioEventInfo> _audioEvents;
    std::vector<PostBloomEventInfo> _postBloomEvents;
    std::vector<PostVignetteEventInfo> _postVignetteEvents;
    std::vector<PostWarpEventInfo> _postWarpEvents;
    std::vector<SwitchRenderSettingsEventInfo> _switchRenderSettingsEvents;

    // Curves of the approach and the return, for the authors of moves.
    Curve _toAttack;
    Curve _toAttackDist;
    Curve _toFrameVsDistanceToTarget;
    Curve _toReturn;
    Curve _toReturnDist;
    Curve _toEndDist;
    /// The fighter's depth and height over the move's frames.
    Curve _zOffsetCurve;
    Curve _yOffsetCurve;
    /// The root's rotation and position at each frame.
    std::vector<Quat> rot;
    std::vector<Vec3> pos;

    /// The position from which a skill is performed, and its aim.
    eSkillActionPositionType _actionPosition = eSkillActionPositionType::INVALID;
    eSkillTargetPositionType _targetPosition = eSkillTargetPositionType::NONE;
    /// The distance that the attacker keeps from the target.
    float _attackRadius = 0;
    /// Paths below the scene's "AttackLocations", for positions of the type TRANSFORM.
    std::string _AttackLocationNode;
    std::string _TargetLocationNode;
    bool _cinematicSkill = false;

    /// Set by the move controller.
    std::vector<MoveMessage> _animationEvents;
    /// Set by Init.
    Ref<SceneObject> _attackLocation;
    Ref<SceneObject> _targetLocation;

    /// 1 without a clip.
    float NumFrames() const;
    float Speed() const { return _animationSpeedEvent._floatParameter; }
    /// The clip's seconds; 0 without a clip.
    float Length() const { return _animationClip ? _animationClip->length : 0; }
    /// The duration in seconds at the move's speed.
    float AdjustedLength() const;

    /// Finds the attack and target locations in the scene.
    void Init();

    /// All events, sorted by time.
    std::vector<MoveMessage> CompileEvents();
    /// The required or the regular events, sorted by time. The list is cached; each call resets its play counts.
    std::vector<MoveEvent>& CompileMoveEvents(bool requiredEvents);
    /// Sets the number of hits and the sum of their weights in each hit event.
    void FillHitEventData();
    static void TryAddMoveEvent(std::vector<MoveEvent>& events, EventInfo& eventInfo, float numFrames,
                                bool requiredEvents, float endFrame);

    /// Interpolates the root at a fractional frame; false if the frame is out of range.
    bool GetPosAndRot(float frame, Vec3& position, Quat& rotation) const;

private:
    /// Fills in the events' data from the move, and returns the events that send a message.
    std::vector<EventInfo*> PrepareEvents();

    std::optional<std::vector<MoveEvent>> _cachedRequiredEvents;
    std::optional<std::vector<MoveEvent>> _cachedEvents;
};

}  // namespace MoveEditor
