#pragma once

#include "ui/framework/stack/CorvaneScreenUI.h"

namespace engine {
class Label;
}

namespace game {

class DungeonGroupModel;
class UITextureAsync;

/// A dungeon screen that fills the display. Its header names the group that the dungeons belong to. A template may lack
/// any of these parts.
class DungeonPageUI : public CorvaneScreenUI {
    DESCRIBE(DungeonPageUI, CorvaneScreenUI)
public:
    // Event groups have labels of their own.
    Ref<SceneObject> questLabels;
    Ref<Label> questRegionName;
    Ref<Label> questDungeonGroupName;
    Ref<SceneObject> eventLabels;
    Ref<Label> eventDungeonGroupName;
    Ref<UITextureAsync> background;
    /// Has a CloseButtonController.
    Ref<SceneObject> closeButton;

    /// The player has pressed the button that leads out of all screens.
    virtual void OnExitButtonClicked() {}

    void OnCreated() override;

protected:
    /// Fills the header; null hides its labels.
    void ShowGroup(const DungeonGroupModel* group);
};

}  // namespace game
