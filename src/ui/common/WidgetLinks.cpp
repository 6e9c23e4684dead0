/*
 * Fills the widget hooks when the hub starts, so that widgets can block input, play sounds, float
 * items and show awards without including the screens' code. Each hook forwards to a shared
 * controller or helper that is looked up at the time of the call.
 */
#include "playerdata/widgets/WidgetHooks.h"
#include "service/Hooks.h"
#include "shell/audio/CorvaneAudio.h"
#include "shell/hierarchy/UIHierarchyHelper.h"
#include "shell/util/values/Awards.h"
#include "ui/common/effects/FloatingItemController.h"
#include "ui/framework/stack/InputBlockerManager.h"

namespace game {

static bool IsInputBlocked() {
    // Without a UI hierarchy there is no block panel, so input counts as free.
    const auto* ui = UIHierarchyHelper::Instance();
    return ui && ui->IsBlockPanelOn();
}

// The resource's name becomes the award's id, by which ShowAwardMsg tells a donation from other
// awards.
static void ShowAward(const std::string& resource, int64_t gain) {
    GameUtils::ShowAwardMsg({.type = "res", .id = resource, .count = static_cast<double>(gain)});
}

// Implements the callbacks through which item slots and other widgets of lower folders use the screens and the sound.
static const QZ::Lumox::HubStart link("WidgetLinks", [](const QZ::Lumox::Config&) {
    WidgetHooks& hooks = GetWidgetHooks();
    hooks.blockInput = [](InputBlockReason reason, float seconds) {
        InputBlockerManager::Instance().Block(reason, seconds);
    };
    hooks.unblockInput = [](InputBlockReason reason) { InputBlockerManager::Instance().UnBlock(reason); };
    hooks.isInputBlocked = IsInputBlocked;
    hooks.postSound = [](const std::string& name) { CorvaneAudio::PostEvent(name); };
    hooks.startFloating = [](SceneObject& item) { FloatingItemController::StartFloating(&item); };
    hooks.stopFloating = [](SceneObject& item) { FloatingItemController::StopFloating(&item, true); };
    hooks.showAward = ShowAward;
});

}  // namespace game
