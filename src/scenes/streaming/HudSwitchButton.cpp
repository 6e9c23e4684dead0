/*
 * Opens the HUD named in the view's configuration and closes the one that holds the button. If the
 * other isn't loaded, a message appears and the own HUD stays open, so the player isn't left
 * without one.
 */
#include "scenes/streaming/HudSwitchButton.h"

#include "engine/base/Describe.h"
#include "gamedata/Messages.h"
#include "scenes/streaming/HudLoadManager.h"
#include "ui/common/messages/MessageTemplateManager.h"
#include "ui/framework/stack/UIController.h"

namespace game {

DESCRIBE_MEMBERS(HudSwitchButton, hud)

void HudSwitchButton::OnClick() {
    const HudRootEntry* other = HudLoadManager::GetHudRoot(hud);
    if (!other || !other->GetRoot()) return ShowMessage(MessageTemplateManager::NoOpenTipsId);
    other->Show();
    if (auto* screen = other->GetRoot()->Get<UIController>()) screen->Open();
    if (auto* own = GetSceneObject().GetInParents<UIController>()) own->Close();
}

}  // namespace game
