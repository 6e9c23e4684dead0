#pragma once

#include "core/Names.h"
#include "engine/scene/SceneObject.h"

#include <optional>

namespace engine {
class Sprite;
class TextWidget;
}  // namespace engine

namespace game {

/// The speech bubble of the node guide, which grows with its text.
class GuideNodeMonologView : public Component {
    DESCRIBE(GuideNodeMonologView, Component)
public:
    Ref<TextWidget> tipsLabel;
    Ref<Sprite> iconSpt;
    Ref<Sprite> bgSpt;

    void SetLabel(const std::string& content, int32_t width);

private:
    /// The size of the template's background minus that of a single character.
    std::optional<Vec2> margins;
};

}  // namespace game
