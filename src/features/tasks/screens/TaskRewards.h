#pragma once

#include "gamedata/ShowItemData.h"
#include "gamedata/templates/TaskTemplateManager.h"

#include <vector>

namespace game {
class UIGameItem;
}

/// A task's rewards as panels and rows show them.
namespace game::TaskRewards {

/// Hides the widgets of what the task doesn't give.
void ShowCurrencies(const TaskTemplate& task, UIGameItem& exp, UIGameItem& gold, UIGameItem& hc, float multiple = 1);
std::vector<ShowItemData> GetItems(const TaskTemplate& task, float multiple = 1);
/// One entry, or none.
std::vector<ShowItemData> GetShards(const TaskTemplate& task, float multiple = 1);

}  // namespace game::TaskRewards
