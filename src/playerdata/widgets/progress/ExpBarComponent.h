#pragma once

#include "core/Names.h"
#include "engine/scene/SceneObject.h"

#include <cstdint>

namespace engine {
class ProgressBar;
class TextWidget;
}  // namespace engine

namespace game {

/// Shows an item's experience, and behind it the preview of the new value.
class ExpBarComponent : public Component {
    DESCRIBE(ExpBarComponent, Component)
public:
    /// "120/100": the previewed experience, and that which the level needs.
    Ref<TextWidget> m_ExpLabel;
    Ref<ProgressBar> m_NowBar;
    Ref<ProgressBar> m_WillBar;

    void SetExpBarData(int32_t all, int32_t now, int32_t willOffset);
};

}  // namespace game
