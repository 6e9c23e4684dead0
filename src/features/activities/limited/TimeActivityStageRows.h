#pragma once

#include "core/Names.h"
#include "gamedata/templates/progress/EventTemplates.h"
#include "ui/framework/lists/DynamicGridScroll.h"

#include <memory>
#include <string>
#include <vector>

namespace engine {
class Button;
class Label;
class Sprite;
}  // namespace engine

namespace game {

class UIShowItem;

struct TimeActivityExchangeTypeScrollItemData {
    /// The number of times that the reward was claimed.
    int32_t had = 0;
    std::shared_ptr<const TimeLimitActivityStageTemplate> stage_template;
    // The player's progress in the activity
    int32_t current = 0;
    int32_t total = 0;
};

/// A row for one stage with its threshold and rewards. Derived classes decide when its button is enabled.
class TimeActivityExchangeTypeScrollItem : public DynamicCellController<TimeActivityExchangeTypeScrollItemData> {
    DESCRIBE(TimeActivityExchangeTypeScrollItem, DynamicCellController<TimeActivityExchangeTypeScrollItemData>)
public:
    // The labels are optional.
    Ref<Label> m_StageLabel;
    Ref<Label> m_NumLabel;
    Ref<Label> m_HadLabel;
    std::vector<Ref<UIShowItem>> m_ShowItems;
    Ref<Button> m_ExchangeButton;
    Ref<Label> m_ExchangeButtonLabel;
    TimeActivityExchangeTypeScrollItemData Data;

    void Fill(const TimeActivityExchangeTypeScrollItemData& data) override;
    void Clean() override { Data = {}; }

protected:
    virtual void UpdateUI(const TimeLimitActivityStageTemplate& stage);
};

/// The reward can be claimed while the current value is at least the stage's threshold.
class TimeActivityExchangeRewardTypeScrollItem : public TimeActivityExchangeTypeScrollItem {
    DESCRIBE(TimeActivityExchangeRewardTypeScrollItem, TimeActivityExchangeTypeScrollItem)
protected:
    void UpdateUI(const TimeLimitActivityStageTemplate& stage) override;
};

/// The reward can be claimed once the total has reached the stage's threshold. The button's text shows the state.
class TimeActivityGotRewardTypeSrollItem : public TimeActivityExchangeTypeScrollItem {
    DESCRIBE(TimeActivityGotRewardTypeSrollItem, TimeActivityExchangeTypeScrollItem)
protected:
    void UpdateUI(const TimeLimitActivityStageTemplate& stage) override;
};

/// The reward for a rank or a range of ranks.
class TimeActivityExchangeTypeFightRankScrollItem : public TimeActivityExchangeTypeScrollItem {
    DESCRIBE(TimeActivityExchangeTypeFightRankScrollItem, TimeActivityExchangeTypeScrollItem)
public:
    /// Optional.
    Ref<Sprite> m_RankIcon;

    /// Formats a single rank as "3". A range starts at the previous stage's rank: "3-10".
    static std::string GetRankText(const TimeLimitActivityStageTemplate& stage);

protected:
    void UpdateUI(const TimeLimitActivityStageTemplate& stage) override;
};

class TimeActivityExchangeTypeScroll : public DynamicGridScroll<TimeActivityExchangeTypeScrollItem> {
    DESCRIBE(TimeActivityExchangeTypeScroll, DynamicGridScroll<TimeActivityExchangeTypeScrollItem>)
public:
    /// `claims` contains, by stage id, the number of times that the reward was claimed, or true.
    void ShowStages(int32_t activityId, const Value& claims, int32_t current, int32_t total);
};

}  // namespace game
