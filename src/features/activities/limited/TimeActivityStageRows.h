#pragma once

#include "core/Names.h"
#include "gamedata/templates/EventTemplates.h"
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
    /// How often the reward has been taken.
    int32_t had = 0;
    std::shared_ptr<const TimeLimitActivityStageTemplate> stage_template;
    // The player's values in the activity
    int32_t current = 0;
    int32_t total = 0;
};

/// A stage with its threshold and rewards. The kinds below add the rule for its button.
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

/// Can be taken while the current value reaches the stage.
class TimeActivityExchangeRewardTypeScrollItem : public TimeActivityExchangeTypeScrollItem {
    DESCRIBE(TimeActivityExchangeRewardTypeScrollItem, TimeActivityExchangeTypeScrollItem)
protected:
    void UpdateUI(const TimeLimitActivityStageTemplate& stage) override;
};

/// Can be taken once the total reaches the stage; the button's text tells the state.
class TimeActivityGotRewardTypeSrollItem : public TimeActivityExchangeTypeScrollItem {
    DESCRIBE(TimeActivityGotRewardTypeSrollItem, TimeActivityExchangeTypeScrollItem)
protected:
    void UpdateUI(const TimeLimitActivityStageTemplate& stage) override;
};

/// The reward of a rank or a range of ranks.
class TimeActivityExchangeTypeFightRankScrollItem : public TimeActivityExchangeTypeScrollItem {
    DESCRIBE(TimeActivityExchangeTypeFightRankScrollItem, TimeActivityExchangeTypeScrollItem)
public:
    /// Optional.
    Ref<Sprite> m_RankIcon;

    /// A range begins with the rank at which the stage before ends: "3", then "3-10".
    static std::string GetRankText(const TimeLimitActivityStageTemplate& stage);

protected:
    void UpdateUI(const TimeLimitActivityStageTemplate& stage) override;
};

class TimeActivityExchangeTypeScroll : public DynamicGridScroll<TimeActivityExchangeTypeScrollItem> {
    DESCRIBE(TimeActivityExchangeTypeScroll, DynamicGridScroll<TimeActivityExchangeTypeScrollItem>)
public:
    /// `claims` holds a count, or true, under the id of each stage that was taken.
    void ShowStages(int32_t activityId, const Value& claims, int32_t current, int32_t total);
};

}  // namespace game
