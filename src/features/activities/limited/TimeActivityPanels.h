#pragma once

#include "core/Names.h"
#include "engine/scene/Component.h"
#include "gamedata/templates/EventTemplates.h"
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

/// The screen of a time-limited activity's panel. It lies inside the activity screen, which the back key closes with
/// it.
class TimeActivityItemController : public UIController {
    DESCRIBE(TimeActivityItemController, UIController)
public:
    bool CanAutoBackstack() const override { return true; }
    void OnCancelButtonClick() override;
};

/// Base of the kinds of panel; lies beside a TimeActivityItemController.
class TimeActivityTypeLogic : public Component {
    DESCRIBE(TimeActivityTypeLogic, Component)
public:
    /// 0 in a template that several activities share.
    int32_t m_ActivityId = 0;
    /// Optional.
    Ref<Label> m_EndTimeLabel;

    /// Shows this activity, unless the template names one of its own.
    void SetActivity(int32_t id);
    virtual void UpdateUI() = 0;
    void OnRuleButtonClick();

protected:
    /// Empty if the tables lack it.
    TimeLimitActivityTemplate GetActivity() const;
    /// The activity's part of the player's data.
    const Value& GetEntry() const;
    void ShowEndTime(const std::string& prefix = "");
    /// Leads to where the activity is played. After its end the player is told so, and the result is false.
    bool Join();
};

/// An activity that multiplies the rewards of something.
class TimeActivityDoubleTypeLogic : public TimeActivityTypeLogic {
    DESCRIBE(TimeActivityDoubleTypeLogic, TimeActivityTypeLogic)
public:
    /// Optional.
    Ref<Label> m_NumLabel;
    Ref<DialogueTextureCmp> m_Texture;
    std::string m_HeadIconName;
    /// A text or its id, with {0} for the activity's first parameter.
    std::string m_RewardStringFormat;

    static std::string GetLocalizeString(const std::string& text);

    void UpdateUI() override;
    void OnJoinButtonClick();
};

/// An activity that only tells the player something. All its labels are optional.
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

/// An activity with stages, whose rewards the player claims.
class TimeActivityExchangeTypeLogic : public TimeActivityTypeLogic {
    DESCRIBE(TimeActivityExchangeTypeLogic, TimeActivityTypeLogic)
public:
    Ref<Label> m_TitleLabel;
    // Optional
    Ref<Label> m_CurrentValueLabel;
    Ref<Label> m_TotalValueLabel;
    Ref<TimeActivityExchangeTypeScroll> m_Scroll;
    /// Takes the ids of the activity and the stage.
    Ref<UIServerRequest> m_ServerRequest;

    static void ShowOneItemMessage(const std::string& id, int32_t count, const std::string& type);

    void UpdateUI() override;
    void OnJoinButtonClick() { Join(); }
    void OnGetRewardClick(TimeActivityExchangeTypeScrollItem* row);

private:
    void OnGetReward(QZ::Lumox::Response& response);

    std::shared_ptr<const TimeLimitActivityStageTemplate> claimedStage;
};

/// Redraws an exchange panel whenever the data at its path changes.
class TimeActivityExchangeDataLookup : public DataLookup {
    DESCRIBE(TimeActivityExchangeDataLookup, DataLookup)
public:
    Ref<TimeActivityExchangeTypeLogic> m_TimeActivityExchangeTypeLogic;

    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
};

}  // namespace game
