#pragma once

#include "core/Names.h"
#include "engine/scene/Component.h"
#include "shell/events/GameEvent.h"

namespace engine {
class TableLayout;
class TextWidget;
class Toggle;
}  // namespace engine

namespace game {

class SliderBarV1;

// Small components of the main screen.

/// Handlers for buttons that UIControllerBase doesn't cover.
class MainMenuButton : public Component {
    DESCRIBE(MainMenuButton, Component)
public:
    /// For developers: plays the story animation.
    void Load();
    void OnOpenQualifyWar();
    void LegionWar();
    void OnOpenNationCombat();
    void OnOpenStore();
    void OnOpenGoldInstance();
    void OnOpenExpInstance();

private:
    Ref<SceneObject> sc;
};

/// Switches the left panel between the tasks and the team. Both objects are optional.
class MainHudLeftFollowController : public Component {
    DESCRIBE(MainHudLeftFollowController, Component)
public:
    Ref<SceneObject> m_Task;
    Ref<SceneObject> m_Team;

    void OnTaskClick() { ShowTasks(true); }
    void OnTeamClick() { ShowTasks(false); }
    void OnStarted() override { ShowTasks(state); }

private:
    void ShowTasks(bool showsTasks);

    bool state = true;
};

/// Collapses the panel with the tracked tasks.
class TaskFollowSliderController : public Component {
    DESCRIBE(TaskFollowSliderController, Component)
public:
    /// Has a PlayTween.
    Ref<Toggle> m_toggle;
    Ref<SliderBarV1> m_SliderBar;
    bool state = false;

    void OnChange() { state = !state; }
    void Close();
};

/// Positions the notifications for a duel and for an activity in the lower left corner. No screen has it: duels are
/// offered in the middle of the screen, so there is nothing to stack.
class LeftBottomNotificationsController : public Component {
    DESCRIBE(LeftBottomNotificationsController, Component)
public:
    Ref<SceneObject> PkNoticationGo;
    Ref<SceneObject> ActivityNoticationGo;
    // The vertical position of each notification if it is the only one, and if both are visible.
    int OnlyPkNoticationPosY = 0;
    int OnlyActivityNoticationPosY = 0;
    int PkNoticationPosY = 0;
    int ActivityNoticationPosY = 0;

    void OnFrame() override;
};

/// Shows or hides one of the gift buttons.
struct VisbleBtnEvent : GameEvent {
    enum class eBtnType { FirstChargeBtn, OnlineGiftBtn };
    eBtnType BtnType = eBtnType::FirstChargeBtn;
    bool Visbled = false;
};

class ConditionVisbleBtnController : public Component {
    DESCRIBE(ConditionVisbleBtnController, Component)
public:
    Ref<SceneObject> FirstChargeBtn;
    Ref<SceneObject> OnlineGiftBtn;
    Ref<TextWidget> OnlineCountdownLabel;
    Ref<TableLayout> Table;

    void OnVisbleListener(const VisbleBtnEvent& event);
    void OnEnabled() override;
    void OnDisabled() override;
};

}  // namespace game
