#pragma once

#include "engine/ui/motion/Tween.h"

namespace engine {

class TweenPosition : public TweenOf<TweenPosition, Vec3> {
    DESCRIBE(TweenPosition, Tween)
public:
    /// Positions in the world, not below the parent.
    bool inWorld = false;

    Vec3 GetValue() const;
    void SetValue(const Vec3& value);
};

/// Turns by angles, so also more than once round.
class TweenRotation : public TweenOf<TweenRotation, Vec3> {
    DESCRIBE(TweenRotation, Tween)
public:
    Vec3 GetValue() const { return GetSceneObject().GetLocalAngles(); }
    void SetValue(const Vec3& value) { GetSceneObject().SetLocalAngles(value); }
};

class TweenScale : public TweenOf<TweenScale, Vec3> {
    DESCRIBE(TweenScale, Tween)
public:
    TweenScale() { from = to = Vec3(1); }

    Vec3 GetValue() const { return GetSceneObject().GetLocalScale(); }
    void SetValue(const Vec3& value) { GetSceneObject().SetLocalScale(value); }
};

/// Fades the widget or panel on the object, or else the first one below it.
class TweenAlpha : public TweenOf<TweenAlpha, float> {
    DESCRIBE(TweenAlpha, Tween)
public:
    TweenAlpha() { from = to = 1; }

    float GetValue() const;
    void SetValue(float value);
};

/// Changes the colour of the widget on the object, or else of the first one below it.
class TweenColour : public TweenOf<TweenColour, Colour> {
    DESCRIBE(TweenColour, Tween)
public:
    TweenColour() { from = to = Colour::white; }

    Colour GetValue() const;
    void SetValue(const Colour& value);
};

/// Takes the object from the place, turn and size of one object to those of another, also while these move.
class TweenTransform : public Tween {
    DESCRIBE(TweenTransform, Tween)
public:
    Ref<SceneObject> from;
    Ref<SceneObject> to;

protected:
    void OnUpdate(float factor, bool isFinished) override;
};

/// Passes a changing number to its listeners.
class TweenValue : public TweenOf<TweenValue, float> {
    DESCRIBE(TweenValue, Tween)
public:
    Delegate<void(float)> onValue;

    float GetValue() const { return value; }
    void SetValue(float newValue);

private:
    float value = 0;
};

}  // namespace engine
