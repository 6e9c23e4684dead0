#pragma once

#include "core/Names.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/text/DynamicFont.h"

#include <string>

namespace game {

/// Draws characters into a font's texture before somebody needs them, then ends with its object. No screen has it yet.
class FontPrewarm : public Component {
    DESCRIBE(FontPrewarm, Component)
public:
    Ref<DynamicFont> dynamicFont;
    int fontSize = 16;
    FontStyle fontStyle = FontStyle::Normal;
    std::string text;

    void OnStarted() override;
};

}  // namespace game
