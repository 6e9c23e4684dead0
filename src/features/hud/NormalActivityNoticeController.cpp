/*
 * Queues the activities that are open now and shows them one at a time on a banner. Open rebuilds
 * the queue from the event templates and shows its front; closing the banner records the front's
 * id for the account and moves on to the next. An empty queue hides the banner. Because Init skips
 * recorded ids, a dismissed activity doesn't return when the queue is rebuilt.
 */
#include "features/hud/NormalActivityNoticeController.h"

#include "core/runtime/Time.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/base/Ref.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/widgets/TextWidget.h"
#include "features/activities/daily/NormalActivityScroll.h"
#include "features/common/ActivityUtil.h"
#include "gamedata/Messages.h"
#include "gamedata/templates/progress/EventTemplateManager.h"
#include "gamedata/templates/progress/EventTemplates.h"
#include "render/atlas/DynamicUISprite.h"

#include <set>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(NormalActivityNoticeController, Title, Tip, Icon, OnGotoBtnClick, OnCloseBtnClick)

constexpr int32_t kActivityIsOver = 902067;

static Global<Ref<NormalActivityNoticeController>> instance;

NormalActivityNoticeController* NormalActivityNoticeController::Instance() {
    return instance->Get();
}

std::set<int32_t>& NormalActivityNoticeController::HaveCloseActivitys() {
    static Global<std::set<int32_t>> dismissed(Lifetime::Account);
    return *dismissed;
}

void NormalActivityNoticeController::OnCreated() {
    // A registered banner keeps its place unless its object is being destroyed, so a second one
    // can't displace a live first one.
    if (!*instance || (*instance)->GetSceneObject().IsDoomed()) *instance = this;
    Close();
}

void NormalActivityNoticeController::Init() {
    ActivityList.clear();
    const EventTemplateManager& events = EventTemplateManager::Instance();
    for (const auto& hours : events.GetNormalActivityInstances()) {
        const auto activity = events.GetSpecialActivity(hours->activity_id);
        if (!activity || activity->open_tip.empty() || HaveCloseActivitys().contains(activity->id)) continue;
        NormalActivityScrollItemData row;
        // The row is built only to evaluate whether the activity is open in this week and at this
        // time; it isn't kept.
        row.Init(*hours, Time::LocalWeek(), ActivityUtil::GetTimeCodeNow());
        if (row.is_conditionok)
            ActivityList.push_back({activity->id, activity->icon, activity->display_name, activity->open_tip});
    }
}

void NormalActivityNoticeController::Open() {
    Init();
    ShowFirst();
}

void NormalActivityNoticeController::ShowFirst() {
    if (ActivityList.empty()) Close();
    else UpdateUI(ActivityList.front());
}

void NormalActivityNoticeController::UpdateUI(const NormalActivityNoticeData& data) {
    GetSceneObject().SetActive(true);
    Title->SetText(data.Title);
    Tip->SetText(data.Tip);
    Icon->SetSpriteName(data.Icon);
}

void NormalActivityNoticeController::OnGotoBtnClick() {
    if (ActivityList.empty()) return;
    const int32_t id = ActivityList.front().ActivityId;
    const auto activity = EventTemplateManager::Instance().GetSpecialActivity(id);
    // The queue was built when the banner opened, so the activity may have ended since. Opening
    // again rebuilds the whole queue and doesn't record this activity as dismissed.
    if (!activity || !ActivityUtil::IsTimeOk(id)) {
        ShowMessage(kActivityIsOver);
        return Open();
    }
    // If the navigation reports false, the entry is dismissed as if it had been closed, and the
    // next one appears.
    if (!ActivityUtil::Navigate(activity->nav_type, activity->nav_parameter, id)) OnCloseBtnClick();
}

void NormalActivityNoticeController::OnCloseBtnClick() {
    if (ActivityList.empty()) return;
    HaveCloseActivitys().insert(ActivityList.front().ActivityId);
    ActivityList.pop_front();
    ShowFirst();
}

}  // namespace game
