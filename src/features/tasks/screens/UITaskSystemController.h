#pragma once

#include "gamedata/templates/TaskTemplateManager.h"
#include "playerdata/widgets/DataLookup.h"
#include "shell/events/GameEvent.h"
#include "ui/framework/stack/UIController.h"

namespace game {

class TaskController;
class UITabController;

/// The view "NormalTaskView", with a tab for each type of task. Its parameter names the page: "Normal", "Branch".
class UITaskSystemController : public UIController {
    DESCRIBE(UITaskSystemController, UIController)
public:
    /// The types of the tabs.
    static constexpr std::array TypeDic{eTaskType::Main, eTaskType::Normal, eTaskType::Hant, eTaskType::Branch};

    Ref<UITabController> categoryTabs;
    /// One for each tab.
    std::vector<Ref<SceneObject>> RedPointList;

    /// True while the reward of a main or daily task waits.
    static bool HasReward() { return GetIsHaveReward(0) || GetIsHaveReward(1); }
    static bool GetIsHaveReward(size_t tab);
    void DrawAllRedPoint();

    bool IsFullscreen() const override { return true; }
    void SetMenuData(const Value& param) override;
    void OnFocus() override;
    Task OnRemoveFromStack() override;
};

/// Redraws the red points of the task screen on its object whenever the bound data changes.
class TaskStateLookup : public DataLookup {
    DESCRIBE(TaskStateLookup, DataLookup)
public:
    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
};

/// A page that shows the first task of a type.
class UITaskViewFilter : public Component {
    DESCRIBE(UITaskViewFilter, Component)
public:
    eTaskType m_tasktype = eTaskType::Main;
    std::string m_taskpath = "tasks";
    Ref<TaskController> m_taskcontroller;
    /// Optional; shown when there is no such task.
    Ref<SceneObject> m_DefaultTip;

    void OnEnabled() override;
};

struct OnPopNormalTask : GameEvent {};

/// A panel that stays hidden until an OnPopNormalTask.
class NormalTaskController : public Component {
    DESCRIBE(NormalTaskController, Component)
public:
    void OnCloseClick() { GetSceneObject().SetActive(false); }

    void OnCreated() override;
};

}  // namespace game
