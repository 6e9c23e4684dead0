#pragma once

#include "engine/base/Delegate.h"
#include "engine/base/maths/Colour.h"
#include "engine/base/maths/Curve.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/motion/Ease.h"

namespace engine {

/// Base of the components that change something of their object over a while. A template sets them up and whoever shows
/// the object plays them. A tween is enabled exactly while it plays; from and to are its values at the factors 0 and 1.
class Tween : public Component {
    DESCRIBE(Tween, Component)
public:
    float duration = 1;
    /// Seconds between being enabled and the first change.
    float delay = 0;
    Ease ease = Ease::Linear;
    /// Takes the place of the ease.
    Curve curve;
    Replay replay = Replay::Once;
    /// Tells apart, say, the tweens that show an object and those that hide it.
    int group = 0;
    /// Goes on while game time stands still.
    bool inRealTime = true;
    /// Called at the end in either direction, at every play.
    Handlers onFinished;

    /// Goes on from where it is; on an object that isn't shown, as soon as that is.
    void Play(bool forward);
    void PlayForward() { Play(true); }
    void PlayReverse() { Play(false); }
    bool PlaysForward() const { return playsForward; }

    /// How far it is, whichever way it plays.
    float GetFactor() const { return factor; }
    /// Shows from the next step on.
    void SetFactor(float value) { factor = Clamp01(value); }

    /// Takes the value of its start or its end at once. It goes on from there if it plays.
    void ResetToBeginning();
    void JumpToEnd();

    /// The tween whose handlers are running.
    static Tween* Current();

    void OnEnabled() override;
    void OnDisabled() override;

protected:
    /// Shows the value; the factor is eased and may lie outside 0 to 1.
    virtual void OnUpdate(float factor, bool isFinished) = 0;

private:
    friend struct TweenSteps;
    void Step();
    void Show(bool isFinished) { OnUpdate(Eased(curve, ease, factor), isFinished); }

    float factor = 0;
    bool playsForward = true;
    bool hasBegun = false;
    /// Seconds of the delay that are left.
    float wait = 0;
};

/// Plays the tweens on an object forward from their start, as most screens do when they open.
void RestartTweens(SceneObject& object);
/// The same for those on active objects below it, too.
void RestartTweensBelow(SceneObject& object);

/// Interpolates between two values, and gives exactly these at both ends.
template <class T>
T Mix(const T& from, const T& to, float factor) {
    return from * (1 - factor) + to * factor;
}
inline Colour Mix(const Colour& from, const Colour& to, float factor) {
    return {Mix(from.r, to.r, factor), Mix(from.g, to.g, factor), Mix(from.b, to.b, factor), Mix(from.a, to.a, factor)};
}

/// Base of the tweens that change a value of an object. Kind reads and writes it with GetValue() and SetValue().
template <class Kind, class T>
class TweenOf : public Tween {
public:
    T from{};
    T to{};

    void SetStartToCurrentValue() { from = Self().GetValue(); }
    void SetEndToCurrentValue() { to = Self().GetValue(); }
    void SetCurrentValueToStart() { Self().SetValue(from); }
    void SetCurrentValueToEnd() { Self().SetValue(to); }

    /// Plays from the present value to another; the object gets the tween if it has none.
    static Kind& Begin(SceneObject& object, float seconds, const T& to) {
        Kind& tween = object.GetOrAdd<Kind>();
        tween.duration = seconds;
        tween.to = to;
        tween.SetStartToCurrentValue();
        tween.ResetToBeginning();
        tween.PlayForward();
        return tween;
    }

protected:
    void OnUpdate(float factor, bool) override { Self().SetValue(Mix(from, to, factor)); }

private:
    Kind& Self() { return static_cast<Kind&>(*this); }
};

}  // namespace engine
