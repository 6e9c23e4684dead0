/*
 * Turns a task's rewards into what the screens display. Currencies go straight to their widgets,
 * while items and hero shards are returned as data for the caller to show. The multiple is passed
 * along beside each amount and is never multiplied into it.
 */
#include "features/tasks/screens/TaskRewards.h"

#include "engine/base/text/Format.h"
#include "engine/ui/widgets/Label.h"
#include "features/common/items/UIGameItem.h"
#include "features/tasks/TaskStaticData.h"

namespace game::TaskRewards {

// An amount below 1 hides the widget and leaves its old content in place.
static void ShowCurrency(UIGameItem& widget, const std::string& name, int32_t amount, float multiple) {
    widget.SetActive(amount >= 1);
    if (amount < 1) return;
    widget.UpdateUI(name, UIGameItem::TYPE_RES);
    // With a multiple of 1 the text is just the amount. Otherwise the formatted multiple follows
    // it, so 50 with a multiple of 2 still starts with "50".
    widget.m_NumLabel->SetText(ToText(amount) + (multiple != 1 ? Format(UIGameItem::MULTIPLE_FORMAT, multiple) : ""));
}

void ShowCurrencies(const TaskTemplate& task, UIGameItem& exp, UIGameItem& gold, UIGameItem& hc, float multiple) {
    ShowCurrency(exp, "exp", TaskStaticData::GetExpRewardNum(task.task_id), multiple);
    ShowCurrency(gold, "gold", TaskStaticData::GetGoldRewardNum(task.task_id), multiple);
    ShowCurrency(hc, "hc", TaskStaticData::GetHcRewardNum(task.task_id), multiple);
}

std::vector<ShowItemData> GetItems(const TaskTemplate& task, float multiple) {
    std::vector<ShowItemData> items;
    for (const auto& [id, count] : TaskStaticData::GetItemReward(task.task_id)) {
        items.push_back(
            {.type = UIGameItem::TYPE_GAMINVENTORY, .id = id, .count = double(count), .multiple = multiple});
    }
    return items;
}

std::vector<ShowItemData> GetShards(const TaskTemplate& task, float multiple) {
    // A shard reward needs both a positive count and a positive hero id.
    if (task.shard_count <= 0 || task.hero_shard <= 0) return {};
    return {{.type = UIGameItem::TYPE_HEROSHARD,
             .id = ToText(task.hero_shard),
             .count = double(task.shard_count),
             .multiple = multiple}};
}

}  // namespace game::TaskRewards
