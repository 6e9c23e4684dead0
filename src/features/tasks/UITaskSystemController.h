#pragma once

#include "gamedata/templates/progress/TaskTemplateManager.h"
#include "playerdata/widgets/DataLookup.h"
#include "shell/events/GameEvent.h"
#include "ui/framework/stack/UIController.h"

namespace game {

class TaskController;
class UITabController;

/// "NormalTaskView": the task screen, with a tab for each type of task. The parameter is the name of the page, such as
/// "Normal" or "Branch".
class UITaskSystemController : public UIController {
    DESCRIBE(UITaskSystemController, UIController)
public:
    /// The task types of the tabs, in order.
    static constexpr std::array TypeDic{eTaskType::Main, eTaskType::Normal, eTaskType::Hant, eTaskType::Branch};

    Ref<UITabController> categoryTabs;
    /// The red points of the tabs.
    std::vector<Ref<SceneObject>> RedPointList;
    /// Optional; shown while the screen has the focus.
    Ref<SceneObject> m_Cube;

    /// Null if the screen doesn't exist.
    static UITaskSystemController* Instance();

    /// True if the reward of a main or daily task can be claimed.
    static bool HasReward() { return GetIsHaveReward(0) || GetIsHaveReward(1); }
    static bool GetIsHaveReward(size_t tab);
    void DrawRedPoint(size_t tab);
    void DrawAllRedPoint();

    bool IsFullscreen() const override { return true; }
    void SetMenuData(const Value& param) override;
    void OnFocus() override;
    void OnBlur() override;
    Task OnRemoveFromStack() override;
    void OnCreated() override;
};

/// Updates the red points of the task screen on its object whenever the bound data changes.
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

/// A panel that is hidden until OnPopNormalTask is raised.
class NormalTaskController : public Component {
    DESCRIBE(NormalTaskController, Component)
public:
    void OnCloseClick() { GetSceneObject().SetActive(false); }

    void OnCreated() override;
};

}  // namespace game
