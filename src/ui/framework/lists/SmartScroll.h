#pragma once

#include "core/Names.h"
#include "engine/base/Delegate.h"
#include "engine/scene/SceneObject.h"

namespace game {

/// Switches an item of a long list on and off as it comes into view and leaves it.
class SmartScroll : public Component {
    DESCRIBE(SmartScroll, Component)
public:
    /// Called on each change.
    Delegate<void(bool)> OnSetVisible;

    bool IsVisible() const { return isVisible; }
    void SetVisible(bool value);

private:
    bool isVisible = true;
};

}  // namespace game
