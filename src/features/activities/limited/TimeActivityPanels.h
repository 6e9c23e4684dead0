#pragma once

#include "core/Names.h"
#include "engine/scene/Component.h"
#include "gamedata/templates/progress/EventTemplates.h"
#include "playerdata/widgets/DataLookup.h"
#include "service/Response.h"
#include "ui/framework/stack/UIController.h"

#include <memory>
#include <string>
#include <vector>

namespace engine {
class Label;
}  // namespace engine

namespace game {

class DialogueTextureCmp;
class TimeActivityExchangeTypeScroll;
class TimeActivityExchangeTypeScrollItem;
class UIServerRequest;
class UIShowItem;

/// The screen of one time-limited activity, inside the activity screen. The back key closes both.
class TimeActivityItemController : public UIController {
    DESCRIBE(TimeActivityItemController, UIController)
public:
    bool CanAutoBackstack() const override { return true; }
    Task OnAddToStack() override;
    void OnCancelButtonClick() override;
};

/// Base of the contents of such a panel, on the same object as the TimeActivityItemController.
class TimeActivityTypeLogic : public Component {
    DESCRIBE(TimeActivityTypeLogic, Component)
public:
    /// The activity that the template is for; 0 in a template that several activities share.
    int32_t m_ActivityId = 0;
    /// Optional.
    Ref<Label> m_EndTimeLabel;

    /// Shows this activity, unless the template has its own m_ActivityId.
    void SetActivity(int32_t id);
    virtual void UpdateUI() = 0;
    void OnRuleButtonClick();

protected:
    /// Empty if the activity isn't in the tables.
    TimeLimitActivityTemplate GetActivity() const;
    /// The activity's entry in the player's data.
    const Value& GetEntry() const;
    void ShowEndTime(const std::string& prefix = "");
    /// Opens the place where the activity is played. If the activity has ended, shows a message and returns false.
    bool Join();
};

/// An activity that multiplies certain rewards.
class TimeActivityDoubleTypeLogic : public TimeActivityTypeLogic {
    DESCRIBE(TimeActivityDoubleTypeLogic, TimeActivityTypeLogic)
public:
    /// Optional.
    Ref<Label> m_NumLabel;
    Ref<DialogueTextureCmp> m_Texture;
    std::string m_HeadIconName;
    /// A text or a text id; {0} is replaced by the activity's first parameter.
    std::string m_RewardStringFormat;

    static std::string GetLocalizeString(const std::string& text);

    void UpdateUI() override;
    void OnJoinButtonClick();
};

/// An activity that only shows information. All labels are optional.
class TimeActivityMessageTypeLogic : public TimeActivityTypeLogic {
    DESCRIBE(TimeActivityMessageTypeLogic, TimeActivityTypeLogic)
public:
    Ref<Label> m_TitleLabel;
    Ref<Label> m_Param1Label;
    Ref<Label> m_Param2Label;
    Ref<DialogueTextureCmp> m_Texture;
    std::string m_HeadIconName;
    std::vector<Ref<UIShowItem>> m_ShowItems;

    void UpdateUI() override;
};

/// An activity with stages, each of which has rewards to claim.
class TimeActivityExchangeTypeLogic : public TimeActivityTypeLogic {
    DESCRIBE(TimeActivityExchangeTypeLogic, TimeActivityTypeLogic)
public:
    Ref<Label> m_TitleLabel;
    // Optional
    Ref<Label> m_CurrentValueLabel;
    Ref<Label> m_TotalValueLabel;
    Ref<TimeActivityExchangeTypeScroll> m_Scroll;
    /// Its parameters are the activity's id and the stage's id.
    Ref<UIServerRequest> m_ServerRequest;

    static void ShowOneItemMessage(const std::string& id, int32_t count, const std::string& type);

    void UpdateUI() override;
    void OnJoinButtonClick() { Join(); }
    void OnGetRewardClick(TimeActivityExchangeTypeScrollItem* row);

private:
    void OnGetReward(QZ::Lumox::Response& response);

    std::shared_ptr<const TimeLimitActivityStageTemplate> claimedStage;
};

/// Updates a TimeActivityExchangeTypeLogic whenever the activity's data changes.
class TimeActivityExchangeDataLookup : public DataLookup {
    DESCRIBE(TimeActivityExchangeDataLookup, DataLookup)
public:
    Ref<TimeActivityExchangeTypeLogic> m_TimeActivityExchangeTypeLogic;

    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
};

}  // namespace game
