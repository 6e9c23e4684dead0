#pragma once

#include "engine/base/Delegate.h"
#include "engine/base/maths/Colour.h"
#include "engine/scene/SceneObject.h"

#include <string>

namespace engine {

class Widget;

/// Something to press. One that can't be clicked looks so and swallows the clicks: they don't reach what lies behind.
class Button : public Component {
    DESCRIBE(Button, Component)
public:
    /// The widget that shows the state by its colour and picture. By default it is the one on the same object.
    Ref<Widget> target;

    /// Pictures for the states, where they differ from the normal one.
    std::string hoverSprite;
    std::string pressedSprite;
    std::string disabledSprite;
    /// What the default colour is multiplied with.
    Colour hoverColour = Colour::white;
    Colour pressedColour{0.8f, 0.8f, 0.8f, 1};

    Handlers onClick;

    bool IsClickable() const { return isClickable; }
    void SetClickable(bool value);

    /// The picture and colour of the button at rest: those that its target had at first.
    const std::string& GetNormalSprite() const { return normalSprite; }
    void SetNormalSprite(std::string value);
    const Colour& GetDefaultColour() const { return defaultColour; }
    void SetDefaultColour(const Colour& value);

    /// The button whose handlers are running.
    static Button* Current();

    void OnCreated() override;
    void OnEnabled() override { Show(); }
    void OnDisabled() override;
    void OnPress(bool value) override;
    void OnHover(bool value) override;
    void OnClick() override;

private:
    void Show();
    void ShowSprite() const;
    void ShowColour() const;

    std::string normalSprite;
    Colour defaultColour = Colour::white;
    bool knowsItsLook = false;
    bool isClickable = true;
    bool isPressed = false;
    bool isHovered = false;
};

/// A button whose pictures alone tell its state.
class ImageButton : public Button {
    DESCRIBE(ImageButton, Button)
public:
    ImageButton() { pressedColour = Colour::white; }
};

}  // namespace engine
