#pragma once

#include "core/Names.h"
#include "shell/hierarchy/UIHierarchyHelper.h"

#include <string>

namespace game {

/// Adds a part of the HUD to the screen at a click, unless it is there already. No screen has it yet.
class CorvaneUIButtonController : public Component {
    DESCRIBE(CorvaneUIButtonController, Component)
public:
    /// The path of its template, and where it goes.
    std::string UITemplate;
    eUIType uiType = eUIType::HUD_Static;
    ScreenSide uiSide = ScreenSide::Center;

    /// Does nothing while a loading or waiting screen is up; the next click tries again.
    void OnButtonClick();

private:
    Ref<SceneObject> instance;
};

}  // namespace game
