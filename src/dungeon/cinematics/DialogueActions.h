#pragma once

#include "characters/cameras/CameraParams.h"
#include "characters/data/CharacterModel.h"
#include "engine/scene/SceneObject.h"
#include "shell/audio/SoundEvents.h"

namespace game {

/// An action that a dialogue executes at one of its points or at its end.
class DialogueAction {
public:
    virtual ~DialogueAction() = default;
    virtual void Execute() const {}
};

/// The animation that a character shows.
struct AnimationTrack {
    DESCRIBE_RECORD(AnimationTrack)

    bool IsExpanded = false;
    Ref<CharacterModel> characterToUse;
    /// -1 for none.
    int32_t animationToPlay = -1;
    int32_t idleToPlay = -1;
    bool doLoop = false;
};

/// Animations of several characters. They have no effect, since no character has dialogue animations yet; but a
/// dialogue with a track for its end skips the default end animations.
class AnimationSequence : public DialogueAction {
public:
    DESCRIBE_RECORD(AnimationSequence)
    using AnimationTrack = game::AnimationTrack;

    bool IsExpanded = false;
    std::vector<AnimationTrack> animations;

    bool ContainsTracks() const { return !animations.empty(); }
    void Execute() const override;

    static void SetAnimationEnterState(SceneObject& /*character*/) {}
    static void SetAnimationExitState(SceneObject& /*character*/) {}
    static void SetAnimationState(int32_t /*animationToPlay*/, SceneObject& /*character*/, bool /*doLoop*/) {}
};

/// The targets of a game camera.
ENUM(DialogueCameraTargets, localPlayer = 0, caller, all)

/// Points the camera at the speakers, or plays a cinematic.
class DialoguePointCamera : public DialogueAction {
public:
    DESCRIBE_RECORD(DialoguePointCamera)
    using CameraTargets = DialogueCameraTargets;

    /// Null for the default blend of all dialogues.
    Ref<CameraLerp> cameraLerpOverride;
    /// Null leaves the camera unchanged.
    Ref<CameraParams> camera;
    CameraTargets targets = CameraTargets::caller;
    /// For cinematic parameters: an object of the scene, or a template.
    Ref<SceneObject> cinematic;

    /// Frames the current speaker of the active dialogue.
    void Execute() const override;
    bool IsCinematicAPrefabRequiringInstantiation() const { return cinematic && !cinematic->IsActiveInTree(); }
};

/// Turns a character towards another one, and keeps it so until the dialogue ends.
class FacingAction : public DialogueAction {
public:
    DESCRIBE_RECORD(FacingAction)

    bool IsExpanded = false;
    Ref<CharacterModel> characterToOrient;
    Ref<CharacterModel> characterToLookAt;

    void Execute() const override { OrientFacing(characterToOrient.Get(), characterToLookAt.Get()); }
    static void OrientFacing(const CharacterModel* orient, const CharacterModel* lookAt);
    static void OrientFacing(SceneObject* orient, const SceneObject* lookAt);
};

/// Plays a sound at a character or, if it isn't in the scene, without a position.
class UtteranceSequence : public DialogueAction {
public:
    DESCRIBE_RECORD(UtteranceSequence)

    bool IsExpanded = false;
    Ref<CharacterModel> characterToUse;
    eSoundEvent soundToPlay = eSoundEvent::None;

    void Execute() const override;
};

/// The actions at a point of a dialogue, or at its end, in the order of the lists.
struct DialogueActionContainer {
    DESCRIBE_RECORD(DialogueActionContainer)

    bool isExpanded = false;
    std::vector<AnimationSequence> animationSequenceActions;
    std::vector<UtteranceSequence> utteranceSequenceActions;
    std::vector<FacingAction> facingActions;
    std::vector<DialoguePointCamera> cameraActions;

    void Execute() const;
    bool ContainsAnmationTracks() const;
    bool ContainsFacingActions() const { return !facingActions.empty(); }
    bool ContainsCameraAction() const { return !cameraActions.empty(); }
};

}  // namespace game
