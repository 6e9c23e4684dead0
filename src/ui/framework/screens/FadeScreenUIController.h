#pragma once

#include "core/Names.h"
#include "engine/scene/SceneObject.h"

namespace engine {
class Widget;
}

namespace game {

/// Covers everything while screens change behind it: it gets dark in a second and, if wanted, clear again in another.
/// Then it is gone.
class FadeScreenUIController : public Component {
    DESCRIBE(FadeScreenUIController, Component)
public:
    Ref<Widget> fadeMaskSprite;

    /// Ends when all is dark.
    Task FadeOut(bool needFadein = true);
    Task FadeIn();

private:
    Task Fade(float from, float to);
};

}  // namespace game
