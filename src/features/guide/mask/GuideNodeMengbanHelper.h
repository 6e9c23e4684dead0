#pragma once

#include "core/Names.h"
#include "engine/base/Delegate.h"
#include "engine/scene/SceneObject.h"

namespace engine {
class Texture;
}

namespace game {

/// Draws the picture of the touch mask: dark, except for a clear rectangle with a soft edge.
class GuideNodeMengbanHelper : public Component {
    DESCRIBE(GuideNodeMengbanHelper, Component)
public:
    /// The clear rectangle, in fractions of the screen. y is its top edge, measured from the bottom.
    float x = 0;
    float y = 1;
    float w = 0;
    float h = 0;

    /// Sets the clear rectangle in design units, from the top left corner.
    void Set(float uirootW, float uirootH, float left, float top, float width, float height);
    /// Calls back with the picture, which is the same texture every time.
    void Mix(const Delegate<void(Texture&)>& callback);

    void OnDestroyed() override;

private:
    Ref<Texture> picture;
};

}  // namespace game
