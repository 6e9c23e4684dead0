#pragma once

#include "core/Names.h"
#include "engine/scene/Component.h"
#include "service/Response.h"

#include <map>
#include <set>
#include <string>

namespace game {

struct RefreshTimeLimitActivityEvent;
class TimeLimitActivityScroll;
class TimeLimitActivityScrollItem;
class UIController;
class UIServerRequest;

/// The page of the time-limited activities: their list, and the panel of the selected one. Panels are loaded when they
/// are first selected, and cached.
class TimeLimitActivityLogic : public Component {
    DESCRIBE(TimeLimitActivityLogic, Component)
public:
    Ref<SceneObject> Container;
    /// Shown if there are no activities.
    Ref<SceneObject> m_DefaultTip;
    Ref<TimeLimitActivityScroll> m_Scroll;
    Ref<UIServerRequest> m_GetDataRequest;
    /// The minimum time between two fetches, in seconds.
    int32_t m_FreshDataDeltaTime = 2;

    /// The ids of the activities that the player has selected in this session.
    static std::set<int32_t>& ActivityNewHintStates();

    /// -1 if there is none.
    int32_t GetCurrentActivityId() const { return CurrentActivityId; }
    void RequestData();
    void PrepareData();
    void SelectItem(int32_t id, const std::string& uimodel);
    void OnItemClick(TimeLimitActivityScrollItem* item);
    /// Destroys all panels and fetches the activities again.
    void RefreshReal();

    void OnCreated() override;
    void OnStarted() override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    UIController* GetCurrentPanel() const;
    void CloseCurrentPanel();
    Task LoadAndPlaceTimeLimitActivity(int32_t id, std::string uimodel);
    void OnRequestData(QZ::Lumox::Response& response);
    void OnRefresh(const RefreshTimeLimitActivityEvent&) { RefreshReal(); }

    int32_t CurrentActivityId = -1;
    /// By activity id. Null while the panel is loading, or if that failed.
    std::map<int32_t, Ref<UIController>> ActivityPanels;
};

}  // namespace game
