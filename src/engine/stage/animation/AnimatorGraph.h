#pragma once

#include "engine/stage/animation/AnimationClip.h"

#include <string>
#include <vector>

namespace engine {

/// The states that an Animator has, from a ".data.json" file. States that it doesn't name can be played all the same.
///
///     {"@class": "AnimatorGraph", "layers": [{"name": "Base Layer", "states": [
///         {"name": "Idle", "clip": "Hero/Idle", "number": 0},
///         {"name": "Moves.Slash", "clip": "Hero/Slash", "speed": 1.5}]}]}
class AnimatorGraph : public DataAsset {
    DESCRIBE(AnimatorGraph, DataAsset)
public:
    struct State {
        DESCRIBE_RECORD(State)
        /// Its path in the layer: "Idle", "Moves.Slash".
        std::string name;
        /// Without one, it is the Animator's clip of the state's name.
        Ref<AnimationClip> clip;
        float speed = 1;
        /// It is entered when the Animator's integer "State" becomes this; -1 for never.
        int number = -1;
        /// How long that takes, as a part of the former state's length.
        float blend = 0;
    };
    struct Layer {
        DESCRIBE_RECORD(Layer)
        std::string name;
        float weight = 1;
        /// It begins in the first one.
        std::vector<State> states;
    };

    std::vector<Layer> layers;
    /// Names and first values.
    Table parameters;
    /// Where a state looks for a clip of its name when neither the graph nor the Animator has one, as "Hero/Clips/".
    std::string clipFolder;

protected:
    void OnLoaded(AssetFile& file) override;
};

}  // namespace engine
