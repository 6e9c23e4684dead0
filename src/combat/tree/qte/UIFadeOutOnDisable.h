#pragma once

#include "engine/ui/motion/TweenKinds.h"
#include "engine/ui/widgets/Widget.h"

namespace game {

/// Fades a part of a screen out before it is hidden. When the part is shown again, it is opaque.
class UIFadeOutOnDisable : public Component {
    DESCRIBE(UIFadeOutOnDisable, Component)
public:
    /// In seconds.
    float FadeOutDur = 0.5f;
    float FadeOutDelay = 0;

    void StartFade();
    void OnEnabled() override;

private:
    void InitComponents();

    Ref<Widget> widget;
    Ref<TweenAlpha> fade;
};

}  // namespace game
