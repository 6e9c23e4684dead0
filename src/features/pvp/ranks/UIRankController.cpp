#include "features/pvp/ranks/UIRankController.h"

#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "ui/common/controls/UITabController.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(UIRankController, categoryTabs)

/// Selects the first tab whose page's name is at the start of the path, and returns that page, or null.
static SceneObject* SelectPage(UITabController& tabs, std::string_view path) {
    for (int i = 0; i < std::ssize(tabs.TabLibPrefabs); ++i) {
        SceneObject* page = tabs.TabLibPrefabs[i].GameViewObj.Get();
        if (!page || !path.starts_with(page->GetName())) continue;
        tabs.SelectTab(i);
        return page;
    }
    return nullptr;
}

void UIRankController::SetMenuData(const Value& param) {
    Super::SetMenuData(param);
    const auto* path = param.As<std::string>();
    if (!path || path->empty()) return;

    SceneObject* category = SelectPage(*categoryTabs, *path);
    if (!category) return Debug::LogWarning("UIRankController: path {0} not found", *path);
    std::string rest = path->substr(category->GetName().size());
    rest.erase(0, rest.find_first_not_of('/'));

    auto* boards = category->GetBelow<UITabController>(Search::All);
    if (!boards) return Debug::LogWarning("UIRankController: sub tab controller not found");
    if (!SelectPage(*boards, rest)) Debug::LogWarning("UIRankController: sub path {0} not found", rest);
}

}  // namespace game
