#pragma once

#include "core/Names.h"
#include "engine/base/maths/Colour.h"
#include "engine/scene/SceneObject.h"

#include <string>

namespace game {

/// A text that follows somebody in the world, such as a name. Its object begins below that one, with a label.
class UIObjectText : public Component {
    DESCRIBE(UIObjectText, Component)
public:
    /// Moves it into the UI. Nothing happens before there is one.
    void Init(const std::string& text, const Colour& color);
    void SetText(const std::string& text);
};

}  // namespace game
