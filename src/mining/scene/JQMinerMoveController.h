#pragma once

#include "characters/moves/MinerParts.h"
#include "engine/scene/Component.h"
#include "mining/scene/JQMinerMoveBaseLogic.h"

#include <memory>

namespace game {

struct OnImmediatelyInteractEvent;

/// On the model of a miner: puts it to work once its character has said which miner it is. Models are pooled, so one
/// controller serves many miners in turn.
class JQMinerMoveController : public Component, public IMinerMoveController {
    DESCRIBE(JQMinerMoveController, Component)
public:
    /// Null for a miner that is on no road, and in its first frame.
    std::unique_ptr<JQMinerMoveBaseLogic> MoveLogic;

    int64_t MinerId() const { return minerId; }
    int64_t PlayerId() const { return playerId; }

    bool NeedsEngine() const override;
    void SetMiner(int64_t owner, int64_t miner) override;
    void OnMinerMoveToTarget() override;
    void OnMinerDestroy() override;

    void OnFrame() override;

private:
    Task Init();
    void OnImmediatelyIntactFunc(const OnImmediatelyInteractEvent& event);

    int64_t minerId = 0;
    int64_t playerId = 0;
    TaskHandle initializing;
};

}  // namespace game
