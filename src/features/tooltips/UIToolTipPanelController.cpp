/*
 * Ties the tooltip panels' screens to UITooltipManager: leaving the UI stack makes them call
 * HideTooltip, which clears the record and lets the manager accept the next tooltip. A panel also
 * passes its focus on to a GenericItemController if its object has one, and the currency panel
 * builds its text from the recorded target.
 */
#include "features/tooltips/UIToolTipPanelController.h"

#include "content/texts/Localizer.h"
#include "engine/base/Describe.h"
#include "engine/base/text/Text.h"
#include "engine/ui/events/EventTrigger.h"
#include "engine/ui/motion/Tween.h"
#include "engine/ui/widgets/Label.h"
#include "features/guide/GuideManager.h"
#include "features/tooltips/GenericItemController.h"
#include "features/tooltips/UITooltipManager.h"
#include "shell/events/EventManager.h"
#include "shell/events/InventoryEvents.h"
#include "ui/framework/stack/GuideHooks.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(UIToolTipPanelController, CloseFromLoadClick)
DESCRIBE_MEMBERS(UIResSrcToolTipController, m_ResSrcLabel)
DESCRIBE_MEMBERS(UIHideTooltipController)

static void HideTooltip() {
    if (auto* tooltips = UITooltipManager::Instance()) tooltips->HideTooltip();
}

Task UIToolTipPanelController::OnAddToStack() {
    co_await Super::OnAddToStack();
    // The manager keeps its panels and shows them again, so their tweens have to be restarted at
    // each opening.
    RestartTweens(GetSceneObject());
}

Task UIToolTipPanelController::OnRemoveFromStack() {
    co_await Super::OnRemoveFromStack();
    // The upgrade id and the tooltip's record are cleared after the base has removed the screen.
    // Listeners hear of the default load type last, when both are gone.
    DataLookupsCache::Instance().CacheData("next_upgrade_id", {});
    HideTooltip();
    EventManager::Raise(OnLoadClick{.m_LoadType = eLoadType::Default});
}

void UIToolTipPanelController::OnFocus() {
    Super::OnFocus();
    if (auto* item = GetSceneObject().Get<GenericItemController>()) item->Show();
}

void UIToolTipPanelController::OnBlur() {
    // Closed before the base handles the blur, the reverse of the order in OnFocus.
    if (auto* item = GetSceneObject().Get<GenericItemController>()) item->Close();
    Super::OnBlur();
}

void UIToolTipPanelController::ExcuteGuideStep() {
    Super::ExcuteGuideStep();
    // Prevents a tap next to the panel from closing it, because the tutorial points at something in it.
    if (mTrigger && GetGuideHooks().isRunning() && GuideManager::Instance().IsEquipmentLoadStep())
        mTrigger->onClick.Clear();
}

void UIResSrcToolTipController::UpdateUI() {
    const auto resource = DataLookup::GetLookupData<std::string>(UITooltipManager::kTarget);
    if (resource.empty()) return;
    // For example, "arena-gold" becomes ARENA_GOLD, and the texts are ID_RESOURCE_NAME_ARENA_GOLD
    // and ID_RES_TIP_ARENA_GOLD.
    const std::string key = ToUpper(Replace(resource, "-", "_"));
    m_ResSrcLabel->SetText(Localizer::GetString("ID_RESOURCE_NAME_" + key) + "\n" +
                           Localizer::GetString("ID_RES_TIP_" + key));
}

void UIResSrcToolTipController::OnFocus() {
    UpdateUI();
    Super::OnFocus();
}

Task UIResSrcToolTipController::OnRemoveFromStack() {
    co_await Super::OnRemoveFromStack();
    HideTooltip();
}

void UIHideTooltipController::OnLookupUpdate(const std::string&, const Value&) {
    HideTooltip();
}

}  // namespace game
