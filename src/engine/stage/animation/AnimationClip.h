#pragma once

#include "engine/assets/DataAsset.h"
#include "engine/base/maths/Curve.h"
#include "engine/base/maths/Maths.h"

#include <string>
#include <vector>

namespace engine {

class SceneObject;

/// Calls a described method of the components beside the player, after some seconds of a clip.
struct AnimationEvent {
    DESCRIBE_RECORD(AnimationEvent)
    float time = 0;
    std::string method;
    Value argument;
};

/// A number that follows a curve over the seconds of a clip: a field of a component below the player, or else a float
/// parameter of the Animator that plays the clip.
struct AnimationCurve {
    DESCRIBE_RECORD(AnimationCurve)
    std::string property;
    /// The component's class, and the path of its object.
    std::string component;
    std::string path;
    Curve curve;
};

/// How one bone turns or moves over the seconds of a clip. It eases from key to key.
struct BoneTrack {
    DESCRIBE_RECORD(BoneTrack)
    struct Key {
        DESCRIBE_RECORD(Key)
        float time = 0;
        Vec3 value{0};
    };

    /// The name of an object below the Animator.
    std::string bone;
    /// The values are local positions instead of local angles.
    bool isPosition = false;
    /// In the order of time.
    std::vector<Key> keys;

    /// Poses the bone as at a time. A weight below 1 goes only that part of the way from its present pose.
    void Apply(float time, float weight, SceneObject& object) const;
};

/// How far a clip has carried and turned its character, over its seconds and as seen from where it started.
struct RootMotion {
    DESCRIBE_RECORD(RootMotion)
    Curve x;
    Curve y;
    Curve z;
    /// In degrees.
    Curve yaw;

    Vec4 Evaluate(float time) const {
        return {x.Evaluate(time), y.Evaluate(time), z.Evaluate(time), yaw.Evaluate(time)};
    }
};

/// What happens while an object moves in a certain way, from a ".data.json" file:
///
///     {"@class": "AnimationClip", "length": 0.8, "loops": true,
///      "events": [{"time": 0.3, "method": "OnStep", "argument": "left"}],
///      "curves": [{"property": "event_footsteps", "curve": [[0, 0], [0.3, 1], [0.4, 0]]}]}
class AnimationClip : public DataAsset {
    DESCRIBE(AnimationClip, DataAsset)
public:
    /// In seconds.
    float length = 1;
    float frameRate = 30;
    bool loops = false;
    std::vector<AnimationEvent> events;
    std::vector<AnimationCurve> curves;
    std::vector<BoneTrack> tracks;
    RootMotion rootMotion;

    /// The root motion between two normalized times: the way in the character's own space, and the yaw as w.
    Vec4 GetRootStep(float from, float to) const;

    /// Moves a time in the clip on, round and round when it loops, and gives the events on the way in their order.
    std::vector<AnimationEvent> Advance(float& time, float seconds) const;
    /// Calls events on all components of the player's object, until one of them hides it.
    static void Call(const std::vector<AnimationEvent>& events, SceneObject& player);
    /// Sets the fields of components as they are at a time.
    void Show(float time, SceneObject& player) const;

protected:
    void OnLoaded(AssetFile& file) override;
};

}  // namespace engine
