#pragma once

#include "core/Names.h"
#include "engine/scene/Component.h"

#include <string>

namespace engine {
class TextWidget;
}

namespace game {

/// Reveals a text like a typewriter, anew each time it is shown.
class UILazyLabel : public Component {
    DESCRIBE(UILazyLabel, Component)
public:
    /// Seconds between two steps, and the characters of each.
    float delt = 0.01f;
    int step = 1;
    Ref<TextWidget> m_Label;
    std::string text;

    void SetText(std::string value);
    void OnEnabled() override { Restart(); }
    void OnDisabled() override { reveal.Stop(); }

private:
    void Restart();
    Task Reveal();

    TaskHandle reveal;
};

}  // namespace game
