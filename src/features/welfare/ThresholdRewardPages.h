#pragma once

#include "core/Names.h"
#include "engine/scene/Component.h"
#include "features/activities/limited/TimeActivityStageRows.h"
#include "gamedata/templates/progress/EventTemplates.h"
#include "service/Response.h"

#include <memory>
#include <string>

namespace engine {
class Label;
}  // namespace engine

namespace game {

class TimeActivityExchangeTypeScroll;
class TimeActivityExchangeTypeScrollItem;
class UIServerRequest;

/// Base of the pages that give a reward for each threshold that a certain value of the player reaches.
class ThresholdRewardLogic : public Component {
    DESCRIBE(ThresholdRewardLogic, Component)
public:
    Ref<Label> m_TitleLabel;
    Ref<TimeActivityExchangeTypeScroll> m_Scroll;
    /// Its parameter is the stage's id.
    Ref<UIServerRequest> m_ServerRequest;
    /// The time-limited activity whose stages define the thresholds.
    int32_t m_ActivityId = 0;

    void UpdateUI();
    void OnGetRewardClick(TimeActivityExchangeTypeScrollItem* item);

    void OnStarted() override { UpdateUI(); }

protected:
    virtual int32_t Measure() const = 0;
    /// The path of the table in the player's data that contains the claimed stages.
    virtual std::string GetClaimsPath() const = 0;
    virtual void OnRefused(const QZ::Lumox::Response& /*response*/) {}

private:
    void OnGetReward(QZ::Lumox::Response& response);

    std::shared_ptr<const TimeLimitActivityStageTemplate> claimedStage;
};

class LevelRewardLogic : public ThresholdRewardLogic {
    DESCRIBE(LevelRewardLogic, ThresholdRewardLogic)
public:
    static bool HasRewardCanGet();

protected:
    int32_t Measure() const override;
    std::string GetClaimsPath() const override;
};

class FightRewardLogic : public ThresholdRewardLogic {
    DESCRIBE(FightRewardLogic, ThresholdRewardLogic)
public:
    /// Optional. Sends the team's attributes if the server calculates a different combat rating.
    Ref<UIServerRequest> m_ErrorPostServerRequest;

    static bool HasRewardCanGet();

protected:
    int32_t Measure() const override;
    std::string GetClaimsPath() const override;
    void OnRefused(const QZ::Lumox::Response& response) override;
};

// These pages use the same value as "current" and "total", so both can use the same rows.
using LevelRewardScrollItem = TimeActivityGotRewardTypeSrollItem;
using FightRewardScrollItem = TimeActivityGotRewardTypeSrollItem;

}  // namespace game
