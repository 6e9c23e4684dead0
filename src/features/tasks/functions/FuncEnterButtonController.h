#pragma once

#include "core/Names.h"
#include "engine/scene/SceneObject.h"

namespace engine {
class TableLayout;
}

namespace game {

class SliderBarV1;

/// The entry of a function in a menu of the main screen. It is raised when the function is unlocked.
class FuncEnterButtonController : public Component {
    DESCRIBE(FuncEnterButtonController, Component)
public:
    Ref<SceneObject> m_Btn;
    /// The sprite of the icon that flies to the entry when the function is unlocked.
    std::string m_SpriteName;

    /// True if the entry is raised.
    bool State() const { return m_State; }
    virtual void Up();
    /// Reserves the entry's place, before its button is shown.
    virtual void UpNotShow() { m_State = true; }
    virtual void Down();

protected:
    bool m_State = false;
};

/// An entry of the slide bar. Its object has the TweenPosition that moves it. No screen has it yet.
class SliderButtonController : public FuncEnterButtonController {
    DESCRIBE(SliderButtonController, FuncEnterButtonController)
public:
    Ref<SliderBarV1> m_SliderBarV1;

    void Up() override;
    /// Also unfolds the bar.
    void UpNotShow() override;
    void Down() override;
    void OnlyUp();
    void Show() { m_Btn->SetActive(true); }
    void Slider();
    void OnSliderEnd();

private:
    void SetTweenGroup(int group);
};

/// An entry of the menu on the right. No screen has it yet.
class RightButtonController : public FuncEnterButtonController {
    DESCRIBE(RightButtonController, FuncEnterButtonController)
public:
    Ref<TableLayout> m_Table;

    void Up() override;
    void UpNotShow() override;
    void Down() override;
};

class RightButtonList : public Component {
    DESCRIBE(RightButtonList, Component)
};

}  // namespace game
