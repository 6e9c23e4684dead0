#pragma once

#include "core/Names.h"
#include "engine/scene/SceneObject.h"

namespace engine {
class Sprite;
}

namespace game {

/// Animates a finger that repeatedly moves from its start position to a control and presses it.
class SpriteFingerAnim : public Component {
    DESCRIBE(SpriteFingerAnim, Component)
public:
    /// The finger's start and end positions.
    Ref<SceneObject> originalPoint;
    Ref<SceneObject> endPoint;
    Ref<Sprite> sprite;
    /// The picture of the pressing finger.
    std::string endSptName;

    void Play();
    void Stop();
    void Move();
    void AnimationEnd();

    void OnStarted() override { Play(); }
    void OnDestroyed() override { Stop(); }

private:
    Task Loop();
    Task WaitWhileShown(float seconds);
    bool IsShown() const;
    void Rest();

    TaskHandle c_finger;
    std::string _originalSptName;
};

}  // namespace game
