#pragma once

#include "features/tasks/GameChest.h"
#include "playerdata/widgets/DataLookup.h"

namespace QZ::Lumox {
class Response;
}

namespace game {

class UIServerRequest;
struct TimeLimitActivityStageTemplate;

/// Base of the bars on which task points unlock chests. The thresholds are the stages of time-limited activities.
class TaskChestLogic : public DataLookup {
    DESCRIBE(TaskChestLogic, DataLookup)
public:
    /// Hidden until the chests are up to date.
    Ref<SceneObject> m_ChestRoot;

    virtual void UpdateChest() = 0;

    void OnLookupUpdate(const std::string&, const Value&) override { UpdateChest(); }
    void OnCreated() override { m_ChestRoot->SetActive(false); }

protected:
    /// `claims` is the path of a table with a flag for each claimed stage.
    static RewardStageData ReadStage(const TimeLimitActivityStageTemplate& stage, int32_t points,
                                     const std::string& claims);
    static float GetShare(int32_t points, int32_t threshold) { return threshold > 0 ? float(points) / threshold : 1; }
    /// Claims the chest or, if it can't be claimed, shows its content; lockedTip explains what is missing.
    void OpenChest(GameChest& chest, UIServerRequest& request, const std::string& claims, const std::string& lockedTip);

private:
    void OnReceiveChestResponse(const QZ::Lumox::Response& response, const RewardStageData& stage,
                                const std::string& claims);
};

}  // namespace game
