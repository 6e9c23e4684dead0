/*
 * Places the view on entering the state, even while loading, and destroys that copy on leaving it.
 */
#include "shell/hierarchy/ShowView.h"

#include "engine/base/Describe.h"
#include "shell/hierarchy/UIHierarchyHelper.h"

namespace game {

DESCRIBE_MEMBERS(ShowView, view)

void ShowView::OnEnter() {
    if (auto* ui = UIHierarchyHelper::Instance()) shown = ui->LoadAndPlace(view, eUIType::None, {}, true);
}

void ShowView::OnExit() {
    Destroy(shown.Get());
}

}  // namespace game
