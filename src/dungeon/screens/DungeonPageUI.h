#pragma once

#include "ui/framework/stack/CorvaneScreenUI.h"

namespace engine {
class Label;
}

namespace game {

class DungeonGroupModel;
class UITextureAsync;

/// Base of the full-screen dungeon screens. The header has the name of the dungeon group. All parts of the template are
/// optional.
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

    /// Called when the player has pressed the button that closes all screens.
    virtual void OnExitButtonClicked() {}

    void OnCreated() override;

protected:
    /// Fills the header; null hides its labels.
    void ShowGroup(const DungeonGroupModel* group);
};

}  // namespace game
