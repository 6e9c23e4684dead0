#pragma once

#include "core/Names.h"
#include "engine/scene/Component.h"
#include "features/activities/daily/NormalActivityScroll.h"
#include "features/tasks/RewardStageData.h"
#include "service/Response.h"

#include <vector>

namespace engine {
class Label;
class ProgressBar;
class Sprite;
}  // namespace engine

namespace game {

class UIServerRequest;

/// One of the chests below the daily activities.
struct LivenessChest {
    DESCRIBE_RECORD(LivenessChest)
    RewardStageData StageData;
    /// Optional.
    Ref<Sprite> Bg;
    Ref<SceneObject> Open;
    Ref<Sprite> UnOpen;
    Ref<SceneObject> Light;
    Ref<Label> Value;

    void SetUI(RewardStageData data);
    void UpdateReceiveState(eReceiveState state);
};

/// The page of the daily activities, and of the chests that the player opens by collecting liveness.
class NormalActivityLogic : public Component {
    DESCRIBE(NormalActivityLogic, Component)
public:
    Ref<Label> m_NameLabel;
    Ref<Label> m_RefreshLabel;
    Ref<UIServerRequest> m_GetDataRequest;
    /// The minimum time between two fetches, in seconds.
    int32_t m_GetDataDeltaTime = 2;
    Ref<NormalActivityScroll> m_NormalActivityScroll;
    Ref<SceneObject> m_ChestRoot;
    Ref<ProgressBar> m_LivenessProgressBar;
    std::vector<LivenessChest> m_Chests;

    static bool GetHaveChestReward();
    /// Today's activities; those that the player can join now come first.
    static std::vector<NormalActivityScrollItemData> GetRows();

    void RequestData();
    void UpdateUI();
    void UpdateChest();
    void Join(NormalActivityScrollItem* row);
    void OnChestClick(int index);

    void OnCreated() override;
    void OnStarted() override;
    void OnFrame() override;

private:
    void ShowRows();
    void OnRequestData(QZ::Lumox::Response& response);

    /// The time of day at which the rows were created, as a number like 930.
    int32_t shownTime = -1;
};

}  // namespace game
