/*
 * Raises objects by changing the depth and sorting order of their panels, and remembers the old
 * values for the way back. An object without a panel gets one, which is removed again later.
 * RemoveChild gives back a single object; Dispose gives back the rest and ends the panel.
 */
#include "dungeon/hud/tutorial/UITemporaryPanel.h"

#include "engine/base/Describe.h"
#include "shell/hierarchy/UIHierarchyHelper.h"

namespace game {

DESCRIBE_MEMBERS(UITemporaryPanel)

UITemporaryPanel* UITemporaryPanel::CreateTemporaryPanel() {
    auto* ui = UIHierarchyHelper::Instance();
    if (!ui) return nullptr;
    // Listed before the new panel exists, so that the last entry cannot be the new panel itself.
    const std::vector<Panel*> others = GetAll();
    SceneObject& object = SceneObject::Create("TemporaryPanel", ui->hudStaticContainer.Get());
    ui->Place(object, eUIType::NewPanel);

    auto& panel = object.Add<UITemporaryPanel>();
    panel.depth = panel.currentDepth;
    // The screens of the stack have higher orders than the HUD, whatever their depths.
    panel.sortingOrder = others.empty() ? 0 : others.back()->sortingOrder;
    return &panel;
}

void UITemporaryPanel::AddChild(SceneObject* object) {
    if (!object) return;
    ElementInfo info;
    Panel* panel = object->Get<Panel>();
    if (panel) {
        info.previousDepth = panel->depth;
        info.previousSortingOrder = panel->sortingOrder;
    } else {
        panel = &object->Add<Panel>();
        info.addedPanel = panel;
    }
    // The first child gets 101. An object that is added again moves to the top.
    panel->depth = ++currentDepth;
    panel->sortingOrder = sortingOrder;
    // For an object that is added twice, keep the first state.
    _elementToInfo.try_emplace(object, info);
}

void UITemporaryPanel::Restore(SceneObject& object, const ElementInfo& info) {
    // The object had no panel before, so there are no old values to restore.
    if (info.addedPanel) return Destroy(info.addedPanel.Get());
    Panel* panel = object.Get<Panel>();
    if (!panel) return;
    panel->depth = info.previousDepth;
    panel->sortingOrder = info.previousSortingOrder;
}

void UITemporaryPanel::RemoveChild(SceneObject* object) {
    const auto found = _elementToInfo.find(object);
    if (!object || found == _elementToInfo.end()) return;
    Restore(*object, found->second);
    _elementToInfo.erase(found);
}

void UITemporaryPanel::Dispose() {
    // Only the first call does the work, so several owners may call this.
    if (std::exchange(_isDestroyed, true)) return;
    for (const auto& [object, info] : std::exchange(_elementToInfo, {})) {
        // An object may have been destroyed since it was added.
        if (object) Restore(*object, info);
    }
    Destroy(&GetSceneObject());
}

}  // namespace game
