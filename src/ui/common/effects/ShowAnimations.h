#pragma once

#include "core/Names.h"
#include "engine/scene/Component.h"
#include "engine/ui/motion/Ease.h"

namespace game {

/// Pops its object open each time it is shown.
class PopupAnimController : public Component {
    DESCRIBE(PopupAnimController, Component)
public:
    Ease animTweenType = Ease::Spring;
    float timer = 0.3f;

    void StartAnim();
    void OnEnabled() override { StartAnim(); }
};

/// Fades the widget beside it in each time it is shown.
class FadeInUIWidgetController : public Component {
    DESCRIBE(FadeInUIWidgetController, Component)
public:
    float timer = 0.3f;

    void OnEnabled() override;
};

/// Plays the sprite animation beside it at intervals while it is shown.
class SpriteAnimPlayController : public Component {
    DESCRIBE(SpriteAnimPlayController, Component)
public:
    float intervalTimer = 5;

    void OnEnabled() override { secondsLeft = intervalTimer; }
    void OnFrame() override;

private:
    float secondsLeft = 0;
};

}  // namespace game
