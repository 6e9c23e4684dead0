/*
 * Opens the leaderboards at the page named by the parameter, first the category tab and then a
 * board's tab below it. Without a path the tabs stay as they are; an unknown name only logs a
 * warning.
 */
#include "features/pvp/ranks/UIRankController.h"

#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "ui/common/controls/UITabController.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(UIRankController, categoryTabs)

void UIRankController::SetMenuData(const Value& param) {
    Super::SetMenuData(param);
    const auto* path = param.As<std::string>();
    if (!path || path->empty()) return;

    SceneObject* category = categoryTabs->SelectPage(*path);
    if (!category) return Debug::LogWarning("UIRankController: path {0} not found", *path);
    // Relies on the category's name being the start of the path: "GangRankList/GangFightRank"
    // leaves "/GangFightRank", and without the slash "GangFightRank".
    std::string rest = path->substr(category->GetName().size());
    rest.erase(0, rest.find_first_not_of('/'));

    auto* boards = category->GetBelow<UITabController>(Search::All);
    if (!boards) return Debug::LogWarning("UIRankController: sub tab controller not found");
    if (!boards->SelectPage(rest)) Debug::LogWarning("UIRankController: sub path {0} not found", rest);
}

}  // namespace game
