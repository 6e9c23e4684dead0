/*
 * Clones the UI/Screens asset under the helper's object, points blockPanel at the clone's
 * BlockPanel and returns its UIStack, which the asset must therefore carry.
 */
#include "ui/framework/stack/PlaceStack.h"

#include "engine/assets/Resources.h"
#include "engine/base/Describe.h"
#include "shell/hierarchy/UIHierarchyHelper.h"
#include "ui/framework/stack/BlockPanelController.h"
#include "ui/framework/stack/UIStack.h"

namespace game {

DESCRIBE_MEMBERS(BlockPanelController)

UIStack& PlaceStack(UIHierarchyHelper& ui) {
    SceneObject& screens = Clone(*LoadAsset<SceneObject>("UI/Screens"), &ui.GetSceneObject());
    ui.blockPanel = screens.FindPath("BlockPanel");
    return *screens.Get<UIStack>();
}

}  // namespace game
