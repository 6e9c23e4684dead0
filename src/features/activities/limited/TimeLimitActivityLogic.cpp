/*
 * Runs the page from fetch to open panel. A response, or the data already held, leads to
 * PrepareData, which fills the list and selects its first row. SelectItem then opens the cached
 * panel or starts a coroutine that loads it. CurrentActivityId and ActivityPanels tie these steps
 * together: a finished load checks both to decide whether its panel is kept and whether it is
 * opened.
 */
#include "features/activities/limited/TimeLimitActivityLogic.h"

#include "content/bundles/AssetManager.h"
#include "core/json/Dot.h"
#include "core/runtime/Coroutines.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/base/text/Numbers.h"
#include "engine/scene/SceneObject.h"
#include "features/activities/ActivityEvents.h"
#include "features/activities/ActivityRules.h"
#include "features/activities/limited/TimeActivityPanels.h"
#include "features/activities/limited/TimeLimitActivityScroll.h"
#include "gamedata/PlayerData.h"
#include "gamedata/templates/progress/EventTemplateManager.h"
#include "playerdata/widgets/UIServerRequest.h"
#include "service/login/Account.h"
#include "shell/events/EventManager.h"
#include "ui/framework/stack/UIController.h"

#include <algorithm>
#include <vector>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(TimeLimitActivityLogic, Container, m_DefaultTip, m_Scroll, m_GetDataRequest, m_FreshDataDeltaTime,
                 OnItemClick)

std::set<int32_t>& TimeLimitActivityLogic::ActivityNewHintStates() {
    // The set belongs to no page object, so it outlasts a destroyed page, and the list entries can
    // read it directly.
    static Global<std::set<int32_t>> seen(Lifetime::Account);
    return *seen;
}

void TimeLimitActivityLogic::OnCreated() {
    EventManager::AddListener(this, &TimeLimitActivityLogic::OnRefresh);
    // Attached here because OnStarted may already send the first request.
    m_GetDataRequest->onResponse.Add(this, &TimeLimitActivityLogic::OnRequestData);
}

void TimeLimitActivityLogic::OnStarted() {
    static Global<int32_t> LastGetDataTime(Lifetime::Account);
    if (ActivityRules::TakeFetchTurn(*LastGetDataTime, m_FreshDataDeltaTime)) RequestData();
    else PrepareData();
}

// Each panel is a screen on the UI stack, so it must be closed while another tab is shown.
void TimeLimitActivityLogic::OnEnabled() {
    if (UIController* panel = GetCurrentPanel()) panel->Open();
}

void TimeLimitActivityLogic::OnDisabled() {
    CloseCurrentPanel();
}

UIController* TimeLimitActivityLogic::GetCurrentPanel() const {
    // Uses find because operator[] would insert an empty entry, and SelectItem would then take the
    // panel for one that is being loaded.
    const auto found = ActivityPanels.find(CurrentActivityId);
    return found == ActivityPanels.end() ? nullptr : found->second.Get();
}

void TimeLimitActivityLogic::CloseCurrentPanel() {
    UIController* panel = GetCurrentPanel();
    if (!UIController::IsDestroyed(panel) && panel->IsOpen()) panel->Close();
}

void TimeLimitActivityLogic::RequestData() {
    m_GetDataRequest->SendWith({});
}

void TimeLimitActivityLogic::OnRequestData(Lumox::Response& response) {
    m_GetDataRequest->CheckResponse(response);
    // If the server refused, the data from the login is still shown.
    if (!response.fatal && !response.dropped) PrepareData();
}

void TimeLimitActivityLogic::PrepareData() {
    std::vector<TimeLimitActivityScrollItemData> rows;
    for (const auto& [key, entry] : Dot::Object("tl_acs", GetPlayerData())) {
        // The keys are activity ids as text. A key that isn't a number becomes 0, and an id
        // without a template gets no row.
        const auto activity = EventTemplateManager::Instance().GetTimeLimitActivity(ParseInt32(key).value_or(0));
        if (activity)
            rows.push_back({activity->id, activity->name, activity->ui_model, activity->icon,
                            Dot::Integer("sort_order", entry, 0)});
    }
    // The highest sort_order comes first, and equal ones keep their order: 5, 9, 5 becomes 9, 5,
    // 5.
    std::ranges::stable_sort(rows, std::greater(), &TimeLimitActivityScrollItemData::sort_order);
    m_DefaultTip->SetActive(rows.empty());
    m_Scroll->SetDataItems(rows);
    if (!rows.empty()) SelectItem(rows[0].id, rows[0].ui_model);
}

void TimeLimitActivityLogic::OnItemClick(TimeLimitActivityScrollItem* item) {
    // The copy keeps ui_model alive during SelectItem, which takes it by reference, even if the
    // row is cleaned meanwhile.
    if (const auto data = item->Data) SelectItem(data->id, data->ui_model);
}

void TimeLimitActivityLogic::SelectItem(int32_t id, const std::string& uimodel) {
    if (id == CurrentActivityId) return;
    // Must come before the new id is stored, since the panel to close is looked up by
    // CurrentActivityId.
    CloseCurrentPanel();
    CurrentActivityId = id;
    ActivityNewHintStates().insert(id);
    // The list entries redraw on this event and read the current id and the seen set, so both are
    // updated first.
    EventManager::Raise(TimeLimitActivityScrollItemSelectEvent{.id = id});

    if (UIController* panel = GetCurrentPanel()) panel->Open();
    else if (ActivityPanels.try_emplace(id).second) Coroutines::Run(LoadAndPlaceTimeLimitActivity(id, uimodel));
}

// Takes uimodel by value because the coroutine goes on after the caller's string may be gone.
Task TimeLimitActivityLogic::LoadAndPlaceTimeLimitActivity(int32_t id, std::string uimodel) {
    const AssetLoader<SceneObject> loader(uimodel, this, Container.Get());
    co_await loader;
    auto* panel = loader.Success() ? loader.Instance()->Get<UIController>() : nullptr;
    if (!panel) co_return Debug::LogError("No such TimeLimitActivity ={0}", uimodel);

    // RefreshReal may have removed the entry, or started another load, in the meantime.
    const auto entry = ActivityPanels.find(id);
    // If an activity is selected, refreshed and selected again during its load, two loads run: the
    // first to finish fills the entry, and the other destroys its own instance.
    if (entry == ActivityPanels.end() || entry->second) co_return Destroy(loader.Instance().Get());
    entry->second = panel;
    if (auto* logic = loader.Instance()->Get<TimeActivityTypeLogic>()) logic->SetActivity(id);
    // The player may have chosen another activity or left the page during the load. The panel then
    // stays cached and hidden.
    if (id == CurrentActivityId && IsActiveAndEnabled()) panel->Open();
    else loader.Instance()->SetActive(false);
}

void TimeLimitActivityLogic::RefreshReal() {
    CloseCurrentPanel();
    // Without this reset, SelectItem would return early if the first activity is the same as
    // before, and no panel would be loaded.
    CurrentActivityId = -1;
    ActivityPanels.clear();
    for (SceneObject* panel : Container->GetChildren()) Destroy(panel);
    RequestData();
}

}  // namespace game
