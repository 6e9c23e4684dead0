#pragma once

#include "core/Names.h"
#include "engine/scene/SceneObject.h"

namespace engine {
class Widget;
}

namespace game {

/// Covers the change of screens: fades to black in a second and, if wanted, back in another, then destroys itself.
class FadeScreenUIController : public Component {
    DESCRIBE(FadeScreenUIController, Component)
public:
    Ref<Widget> fadeMaskSprite;

    /// Ends when the screen is black.
    Task FadeOut(bool needFadein = true);
    Task FadeIn();

private:
    Task Fade(float from, float to);
};

}  // namespace game
