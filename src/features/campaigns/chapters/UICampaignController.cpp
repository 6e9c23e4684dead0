/*
 * Passes the screen's parameters to the CampaignUI on the same object, and on leaving the stack
 * raises the event that closes the chapters screen, if the parameters asked for it.
 */
#include "features/campaigns/chapters/UICampaignController.h"

#include "core/json/Dot.h"
#include "engine/base/Describe.h"
#include "features/campaigns/CampaignEvents.h"
#include "features/campaigns/chapters/CampaignUI.h"
#include "features/campaigns/chapters/ChaptersUI.h"
#include "shell/events/EventManager.h"
#include "ui/framework/menus/GlobalMenuManager.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(UICampaignController)

void UICampaignController::SetMenuData(const Value& param) {
    GetSceneObject().Get<CampaignUI>()->Show(
        Dot::String("campaign_path", param, ""), Dot::String("campaign_name", param, ""),
        Dot::String("chapters_name", param, ""), Dot::Bool("needcancelchapter", param, false));
}

void UICampaignController::OnCancelButtonClick() {
    if (IsDestroyed(this)) return;
    Close();
    GlobalMenuManager::RemoveCache(ChaptersUI::kViewName);
}

Task UICampaignController::OnRemoveFromStack() {
    // Read first, because the CampaignUI goes away with this object in DestroySelf. The event
    // comes last, so the chapters screen closes after this one has left the stack.
    const bool closesChapters = GetSceneObject().Get<CampaignUI>()->NeedCancelChapterList();
    co_await Super::OnRemoveFromStack();
    DestroySelf();
    if (closesChapters) EventManager::Raise(ChapterUINeedClosedEvent{});
}

}  // namespace game
