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

/// The page of the time-limited activities: their list, and the panel of the selected one. A panel is loaded at its
/// first selection and kept.
class TimeLimitActivityLogic : public Component {
    DESCRIBE(TimeLimitActivityLogic, Component)
public:
    Ref<SceneObject> Container;
    /// Shown while there is no activity.
    Ref<SceneObject> m_DefaultTip;
    Ref<TimeLimitActivityScroll> m_Scroll;
    Ref<UIServerRequest> m_GetDataRequest;
    /// The least seconds between two fetches.
    int32_t m_FreshDataDeltaTime = 2;

    /// The activities that the player has selected in this session.
    static std::set<int32_t>& ActivityNewHintStates();

    /// -1 for none.
    int32_t GetCurrentActivityId() const { return CurrentActivityId; }
    void RequestData();
    void PrepareData();
    void SelectItem(int32_t id, const std::string& uimodel);
    void OnItemClick(TimeLimitActivityScrollItem* item);
    /// Forgets all panels and fetches again.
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
    /// An entry is null while its panel loads, or if the load has failed.
    std::map<int32_t, Ref<UIController>> ActivityPanels;
};

}  // namespace game
