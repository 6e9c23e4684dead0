#pragma once

#include "gamedata/ShowItemData.h"
#include "gamedata/templates/progress/TaskTemplateManager.h"

#include <vector>

namespace game {
class UIGameItem;
}

/// Shows a task's rewards on panels and rows.
namespace game::TaskRewards {

/// Hides the widgets of currencies that the task doesn't give.
void ShowCurrencies(const TaskTemplate& task, UIGameItem& exp, UIGameItem& gold, UIGameItem& hc, float multiple = 1);
std::vector<ShowItemData> GetItems(const TaskTemplate& task, float multiple = 1);
/// Returns one entry, or none.
std::vector<ShowItemData> GetShards(const TaskTemplate& task, float multiple = 1);

}  // namespace game::TaskRewards
