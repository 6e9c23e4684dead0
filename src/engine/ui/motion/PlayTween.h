#pragma once

#include "engine/base/Enum.h"
#include "engine/scene/SceneObject.h"

namespace engine {

ENUM(PlayDirection, Reverse = -1, Toggle, Forward)

/// Plays a group of tweens together: at a click on its object, or when told.
class PlayTween : public Component {
    DESCRIBE(PlayTween, Component)
public:
    /// The object whose tweens are played; empty for its own.
    Ref<SceneObject> target;
    int group = 0;
    bool includeChildren = false;
    PlayDirection direction = PlayDirection::Forward;

    /// With PlayDirection::Reverse the tweens play the other way. With Toggle each one turns round, whatever `forward`
    /// is.
    void Play(bool forward);

    void OnClick() override;
};

}  // namespace engine
