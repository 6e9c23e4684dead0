#pragma once

#include "core/Names.h"
#include "engine/scene/Component.h"
#include "gamedata/templates/progress/EventTemplates.h"
#include "ui/framework/stack/UIController.h"

#include <string>
#include <vector>

namespace engine {
class Label;
class ScrollView;
class Widget;
}  // namespace engine

namespace game {

class SpecialActivityItem;

/// Shows a special activity: its opening times, the remaining fights and the levels.
class SpecialActivityLogic : public Component {
    DESCRIBE(SpecialActivityLogic, Component)
public:
    Ref<Widget> bgTexture;
    Ref<Label> m_ActivityTimeLabel;
    Ref<Label> m_ActivityNumLabel;
    Ref<Label> m_ActivityNameLabel;
    Ref<Label> m_ActivityDescLabel;
    std::vector<Ref<SpecialActivityItem>> itemList;
    Ref<ScrollView> scrollView;

    static int32_t GetFightTimes(int32_t activityId);

    /// Also stores the id in the player's data, because the screen is reopened without a parameter after a battle.
    void SetActivityId(int32_t id);
    void UpdateUI();

private:
    void ParseStartTime(const std::string& text);
    bool IsAllTimeOk(const std::string& weekdays) const;
    void ShowAvailability(const SpecialActivityTemplate& activity, bool isOpen, int32_t leftTimes);
    void ShowLevels(const SpecialActivityTemplate& activity, bool isOpen, int32_t leftTimes);

    int32_t m_ActivityId = 0;
    /// The time windows, as tables with "t", "s" and "e". If empty, the activity is always open.
    List m_TimeCondition;
};

/// "SpecialActivity": the screen of a SpecialActivityLogic. The parameter is the activity's id.
class SpecialActivityController : public UIController {
    DESCRIBE(SpecialActivityController, UIController)
public:
    bool IsFullscreen() const override { return true; }
    void SetMenuData(const Value& param) override;
    Task OnAddToStack() override;
    Task OnRemoveFromStack() override;
    void OnCancelButtonClick() override;
    void ExcuteGuideStep() override;
};

}  // namespace game
