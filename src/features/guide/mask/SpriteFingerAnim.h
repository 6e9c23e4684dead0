#pragma once

#include "core/Names.h"
#include "engine/scene/SceneObject.h"

namespace engine {
class Sprite;
}

namespace game {

/// A finger that moves from its rest onto a control and presses it, over and over.
class SpriteFingerAnim : public Component {
    DESCRIBE(SpriteFingerAnim, Component)
public:
    /// The two poses.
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
