#pragma once

#include "characters/moves/MinerParts.h"
#include "engine/scene/Component.h"
#include "mining/scene/JQMinerMoveBaseLogic.h"

#include <memory>

namespace game {

struct OnImmediatelyInteractEvent;

/// Starts the work cycle on a miner's model when the character has set the miner's id. Models are pooled, so a
/// controller is reused for other miners.
class JQMinerMoveController : public Component, public IMinerMoveController {
    DESCRIBE(JQMinerMoveController, Component)
public:
    /// Null if the miner isn't on a road, and in the miner's first frame.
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
