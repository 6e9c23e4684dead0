#pragma once

#include "core/Names.h"
#include "engine/base/Enum.h"
#include "engine/scene/SceneObject.h"

namespace engine {
class Widget;
}

namespace game {

ENUM(eAlphaMode, fadingToTransparent = 0, fadingToOpaque, opaque, transparent)

/// Fades a widget in and out. A fade can change its length or direction at any time without a jump. The owner must call
/// Update every frame.
class SpriteFader {
public:
    using eAlphaMode = game::eAlphaMode;

    SpriteFader() = default;
    /// Hides the widget, which may be null.
    explicit SpriteFader(Widget* widget);
    explicit SpriteFader(SceneObject* object);

    /// In seconds; 0 or less takes effect at once.
    void FadeToOpaque(float time);
    /// Also hides the widget's object at the end.
    void FadeToTransparent(float time);
    void Update();

    eAlphaMode GetMode() const { return _alphaMode; }
    /// True if the widget exists and is visible.
    bool IsActive() const;
    float CalculateFadeTimeRemaining() const;

private:
    void SetActive(bool active);
    /// The start time with which a fade of the length `next` would be as far as the current one.
    double CalculateFakeStartTime(float current, float next) const;
    /// The same for a fade in the opposite direction.
    double CalculateFakeStartTimeForDirectionChange(float current, float next) const;

    Ref<Widget> _sprite;
    eAlphaMode _alphaMode = eAlphaMode::transparent;
    double _startingFadeTime = 0;
    float _fadeLength = 1;
};

}  // namespace game
