#pragma once

#include "core/runtime/Action.h"
#include "ui/framework/stack/CorvaneScreenUI.h"

namespace engine {
class Label;
}

namespace game {

class DungeonCarouselPanel;
class DungeonModel;
class UITextureAsync;

/// Ends a run in which the player has died. It stays until he goes on.
class DungeonLeaderboardUI : public CorvaneScreenUI {
    DESCRIBE(DungeonLeaderboardUI, CorvaneScreenUI)
public:
    static constexpr const char* TemplatePath = "UI/UI_DungeonLeaderboard_Container";

    QZ::Action<> ContinueEvent;
    Ref<DungeonCarouselPanel> dungeonPanel;
    Ref<Label> questRegionName;
    Ref<Label> questDungeonGroupName;
    Ref<Label> eventDungeonGroupName;
    Ref<UITextureAsync> background;
    Ref<SceneObject> closeButton;
    Ref<SceneObject> questLabels;
    Ref<SceneObject> eventLabels;

    /// Fills the screen, also with null, and closes the loading screen over it.
    void SetDungeonModel(DungeonModel* model);
    void OnContinue() { ContinueEvent(); }
    /// The close button doesn't end this screen.
    void OnExitButtonClicked() {}

    bool CanAutoBackstack() const override { return false; }

    void OnCreated() override;
};

}  // namespace game
