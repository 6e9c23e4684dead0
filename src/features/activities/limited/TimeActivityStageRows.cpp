/*
 * Draws the stage rows of a time-limited activity. ShowStages joins the activity's stage templates
 * with the player's claims and progress into one record per stage and gives the records to the
 * grid. Each row gets its record through Fill, which stores it and then calls the virtual
 * UpdateUI. The derived rows let the base fill in the common labels first, then set the button or
 * replace the label's text.
 */
#include "features/activities/limited/TimeActivityStageRows.h"

#include "content/texts/Localizer.h"
#include "core/json/Dot.h"
#include "engine/base/Describe.h"
#include "engine/base/maths/Colour.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/Numbers.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/Sprite.h"
#include "features/activities/ActivityRules.h"
#include "features/common/items/UIShowItem.h"
#include "features/tasks/RewardStageData.h"
#include "gamedata/templates/constants/GameStringValue.h"
#include "gamedata/templates/progress/EventTemplateManager.h"

#include <algorithm>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(TimeActivityExchangeTypeScrollItem, m_StageLabel, m_NumLabel, m_HadLabel, m_ShowItems,
                 m_ExchangeButton, m_ExchangeButtonLabel)
DESCRIBE_MEMBERS(TimeActivityExchangeRewardTypeScrollItem)
DESCRIBE_MEMBERS(TimeActivityGotRewardTypeSrollItem)
DESCRIBE_MEMBERS(TimeActivityExchangeTypeFightRankScrollItem, m_RankIcon)
DESCRIBE_MEMBERS(TimeActivityExchangeTypeScroll)

void TimeActivityExchangeTypeScrollItem::Fill(const TimeActivityExchangeTypeScrollItemData& data) {
    // Stored before UpdateUI runs, because the overrides read the claims and the progress from
    // Data and not from their argument.
    Data = data;
    if (Data.stage_template) UpdateUI(*Data.stage_template);
}

void TimeActivityExchangeTypeScrollItem::UpdateUI(const TimeLimitActivityStageTemplate& stage) {
    if (m_StageLabel) m_StageLabel->SetText(stage.stage);
    if (m_NumLabel) m_NumLabel->SetText(stage.num);
    if (m_HadLabel) m_HadLabel->SetText(Data.had);
    UIShowItem::Fill(m_ShowItems, ActivityRules::GetAwards(stage));
}

void TimeActivityExchangeRewardTypeScrollItem::UpdateUI(const TimeLimitActivityStageTemplate& stage) {
    Super::UpdateUI(stage);
    const bool isReached = Data.current >= stage.stage;
    // Both limits must hold. With a threshold of 100 and num 2, a current value of 100 and one
    // claim enable the button; a second claim disables it.
    m_ExchangeButton->SetClickable(isReached && Data.had < stage.num);
    if (m_StageLabel) m_StageLabel->SetColour(isReached ? Colour::white : Colour::red);
}

void TimeActivityGotRewardTypeSrollItem::UpdateUI(const TimeLimitActivityStageTemplate& stage) {
    using enum eReceiveState;
    Super::UpdateUI(stage);
    // The threshold is tested first. For threshold 50 and num 1, a total of 40 gives cannot, 50
    // without a claim gives can, and 50 with one claim gives have.
    const eReceiveState state = Data.total < stage.stage ? cannot : Data.had < stage.num ? can : have;
    ActivityRules::SetReceiveBtnState(*m_ExchangeButton, *m_ExchangeButtonLabel, state);
}

std::string TimeActivityExchangeTypeFightRankScrollItem::GetRankText(const TimeLimitActivityStageTemplate& stage) {
    // If no stage has the preceding sort number, previous stays equal to the stage's own rank, so
    // the difference is 0 and a single rank is shown.
    int32_t previous = stage.sort == 1 ? 0 : stage.stage;
    for (const auto& other : EventTemplateManager::Instance().GetTimeLimitActivityStages(stage.activity_id)) {
        if (stage.sort != 1 && other->sort == stage.sort - 1) previous = other->stage;
    }
    // Neighbouring ranks need no range: after rank 3, a stage of 4 gives "4", while a stage of 10
    // gives "3-10".
    return stage.stage - previous >= 2 ? Format("{0}-{1}", previous, stage.stage) : ToText(stage.stage);
}

void TimeActivityExchangeTypeFightRankScrollItem::UpdateUI(const TimeLimitActivityStageTemplate& stage) {
    Super::UpdateUI(stage);
    // Replaces the bare threshold that the base has just written.
    if (m_StageLabel) m_StageLabel->SetText(Localizer::Format("ID_RANK_NUMBER", GetRankText(stage)));
    if (m_RankIcon) m_RankIcon->SetSpriteName(GameStringValue::GetRankIcon(stage.sort, true));
}

void TimeActivityExchangeTypeScroll::ShowStages(int32_t activityId, const Value& claims, int32_t current,
                                                int32_t total) {
    auto stages = EventTemplateManager::Instance().GetTimeLimitActivityStages(activityId);
    std::ranges::stable_sort(stages, {}, &TimeLimitActivityStageTemplate::sort);
    std::vector<TimeActivityExchangeTypeScrollItemData> rows;
    for (const auto& stage : stages) {
        const Value& claim = Dot::Find(ToText(stage->id), claims);
        // A claim of true becomes 1, so that rows can compare every claim with the stage's num as
        // a count.
        rows.push_back({claim == Value(true) ? 1 : Dot::Integer("", claim, 0), stage, current, total});
    }
    SetDataItems(std::move(rows));
}

}  // namespace game
