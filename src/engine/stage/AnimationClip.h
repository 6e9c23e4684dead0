#pragma once

#include "engine/assets/DataAsset.h"
#include "engine/base/Curve.h"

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
