#pragma once

#include "engine/base/Delegate.h"
#include "engine/base/Enum.h"
#include "engine/stage/animation/Animated.h"
#include "engine/stage/animation/AnimatorGraph.h"

#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// Stands for a state by its full path ("Base Layer.Moves.Slash") or for a parameter by its name.
class AnimatorHash {
public:
    AnimatorHash(int32_t hash = 0) : hash(hash) {}
    AnimatorHash(std::string_view text);
    AnimatorHash(const char* text) : AnimatorHash(std::string_view(text)) {}
    AnimatorHash(const std::string& text) : AnimatorHash(std::string_view(text)) {}

    operator int32_t() const { return hash; }
    /// The text that this program has made the hash from, or "".
    const std::string& GetText() const;

private:
    int32_t hash;
};

/// A state that a layer of an Animator plays.
struct AnimatorState {
    AnimatorHash path;
    /// 1 is the end of the clip. It counts on, whether or not the clip loops.
    float normalizedTime = 0;
    /// In seconds.
    float length = 0;
    bool loops = false;
};

ENUM(HumanBone, Hips, LeftUpperLeg, RightUpperLeg, LeftLowerLeg, RightLowerLeg, LeftFoot, RightFoot, Spine, Chest, Neck,
     Head, LeftShoulder, RightShoulder, LeftUpperArm, RightUpperArm, LeftLowerArm, RightLowerArm, LeftHand, RightHand,
     LeftToes, RightToes, LeftEye, RightEye, Jaw)

ENUM(AnimatorCulling, AlwaysAnimate, CullUpdateTransforms, CullCompletely)

/// Plays the states of a character, each with its clip, in one or more layers. It takes up what it is asked to play in
/// the animation phase of the frame; until then it reports what it showed last.
class Animator : public Animated {
    DESCRIBE(Animator, Animated)
public:
    /// Without one there is a single layer, which begins in "Base Layer.Idle".
    Ref<AnimatorGraph> graph;
    /// For states that have no clip of their own: the one with the last part of the state's path as its name.
    std::vector<Ref<AnimationClip>> clips;
    /// 0 freezes it.
    float speed = 1;
    AnimatorCulling culling = AnimatorCulling::CullUpdateTransforms;
    /// Also gets the events of the clips, as the character does whose body this is.
    Ref<SceneObject> eventListener;
    /// Called after each step, so that listeners can apply the root motion.
    Delegate<void()> onMoved;

    /// Any path can be played, also one that the graph doesn't have.
    void Play(AnimatorHash state, int layer = 0, float normalizedTime = 0);
    /// Makes the state the next one, until it takes over after a part of the current state's length.
    void CrossFade(AnimatorHash state, float blend, int layer = 0, float normalizedTime = 0);
    /// Begins anew, with all parameters at their first values.
    void Rebind();

    int GetLayerCount() { return static_cast<int>(GetLayers().size()); }
    const std::string& GetLayerName(int layer) { return GetLayer(layer).name; }
    float GetLayerWeight(int layer) { return GetLayer(layer).weight; }
    void SetLayerWeight(int layer, float weight) { GetLayer(layer).weight = weight; }

    const AnimatorState& GetCurrentState(int layer = 0) { return GetLayer(layer).current.state; }
    /// Empty unless the layer is in a transition.
    const AnimatorState& GetNextState(int layer = 0) { return GetLayer(layer).next.state; }
    bool IsInTransition(int layer = 0) { return GetNextState(layer).path != 0; }
    /// "Base Layer.Idle -> Base Layer.Ready", or "".
    std::string GetTransitionName(int layer = 0);
    /// The clip of the current state; null when it has none.
    AnimationClip* GetCurrentClip(int layer = 0) { return GetLayer(layer).current.clip.Get(); }

    /// Parameters that the graph doesn't have come into being when they are set.
    const std::map<int32_t, Value>& GetParameters();
    int GetInteger(AnimatorHash name);
    float GetFloat(AnimatorHash name);
    bool GetBool(AnimatorHash name);
    void SetInteger(AnimatorHash name, int value);
    void SetFloat(AnimatorHash name, float value);
    /// Approaches the value; the damping time covers two thirds of the difference.
    void SetFloat(AnimatorHash name, float value, float dampingTime, float seconds);
    void SetBool(AnimatorHash name, bool value);
    void SetTrigger(AnimatorHash name) { SetBool(name, true); }
    void ResetTrigger(AnimatorHash name) { SetBool(name, false); }

    /// The position that follows from the last frame's root motion. The object moves there only if a listener of
    /// onMoved applies it.
    Vec3 GetRootPosition() const;
    Quat GetRootRotation() const;
    void ApplyRootMotion();

    /// The object below this one that is named like the bone.
    SceneObject* GetBone(HumanBone bone) const;

    void OnDisabled() override;

protected:
    void Advance(float seconds) override;

private:
    struct Playing {
        AnimatorState state;
        Ref<AnimationClip> clip;
        float speed = 1;
        float clipTime = 0;
        /// The frame in which it is entered shows the very time that was asked for.
        bool isNew = true;
    };
    struct Request {
        AnimatorHash path;
        float blend = 0;
        float normalizedTime = 0;
    };
    struct Layer {
        std::string name;
        float weight = 1;
        Playing current;
        Playing next;
        /// Seconds until the next state takes over.
        float blendLeft = 0;
        float blendLength = 0;
        Request request;
    };

    std::vector<Layer>& GetLayers();
    Layer& GetLayer(int index) { return GetLayers().at(index); }
    const AnimatorGraph::State* FindState(AnimatorHash path) const;
    Playing Enter(AnimatorHash path, float normalizedTime) const;
    void TakeUpRequest(Layer& layer) const;
    static std::vector<AnimationEvent> MoveOn(Playing& playing, float seconds);
    void ShowClips();
    void PoseBones(const Playing& playing, float weight);
    void EnterNumber(int number);

    std::vector<Layer> layers;
    /// See AnimationClip::GetRootStep.
    Vec4 rootStep{0};
    std::map<int32_t, Value> parameters;
    /// The parameters that follow a curve of a clip; they fall back to 0 when no clip drives them any more.
    std::vector<int32_t> driven;
    /// The bones that clips have asked for, by name.
    std::map<std::string, Ref<SceneObject>> bones;
};

}  // namespace engine
