#pragma once

#include "core/Names.h"
#include "engine/scene/SceneObject.h"

#include <string>

namespace engine {
class TextWidget;
}

namespace game {

/// Writes a text that doesn't change. The label of an input shows it while that is empty.
void WriteCaption(TextWidget& label, const std::string& text);

/// Shows a text of the player's language on the label beside it, or the picture of that name on the sprite.
class LumoxUILocalize : public Component {
    DESCRIBE(LumoxUILocalize, Component)
public:
    /// The text's id; what the label shows at first when a template names none.
    std::string key;

    /// A sprite of a button is what the button looks like at rest.
    void SetValue(const std::string& value);
    void OnLocalize();

    void OnEnabled() override;
    void OnStarted() override;

private:
    bool hasStarted = false;
};

}  // namespace game
