#pragma once

#include "core/Names.h"
#include "engine/base/Ref.h"
#include "engine/frame/Task.h"
#include "mining/scene/MineRoute.h"

#include <string>

namespace game {

class MoveController;
class PlayerController;

/// The work loop of one miner of the scene: to a dig spot, dig, to the warehouse, unload, and again. The player's own
/// miners now and then lie down on the way, until they have had enough or are scared.
class JQMinerMoveBaseLogic : public Tracked {
public:
    /// The legs are named after their places on the mine's plan.
    enum class MoveState { INIT, BOTTOM_RIGHT, TOP_RIGHT, ON_DUG, TOP_LEFT, BOTTOM_LEFT, ON_UNLOAD };

    JQMinerMoveBaseLogic(const MineRoute& route, PlayerController& character, MoveController& moves, int64_t playerId);

    MoveState CurMoveState() const { return curMoveState; }
    bool IsLazy() const { return isLazy; }

    void Init();
    void Update();
    void OnMinerMoveToTarget();
    /// Lets a walking miner slack, after a moment.
    void Slack();
    /// Sends a slacking miner back to work.
    void OnResumeMove(bool needScare);
    /// Gives back the spots that the miner holds.
    void OnDestory();

private:
    bool IsWalking() const;
    int32_t GetMinerId() const;
    /// Starts a leg of the way, on which the miner may slack.
    void BeginLeg(MoveState leg);
    /// Walks the current leg from wherever the miner stands.
    void ResumeMove();
    const std::string& GetDestination() const;
    void BeginChore(MoveState chore, const std::string& move);
    void OnDugEnd();
    void OnUnloadEnd();
    void ReleaseSpots();

    bool IfLazy() const;
    Task OnPauseMove();
    Task Scare();

    void TransitionToNormalMove();
    void TransitionToSkillMove(const std::string& name);

    const MineRoute& route;
    Ref<PlayerController> playerController;
    Ref<MoveController> moveController;
    const int64_t PlayerId;

    MoveState curMoveState = MoveState::INIT;
    /// Seconds of digging, unloading or slacking so far.
    float timer = 0;
    /// The miner stands at the end of its leg but couldn't go on yet.
    bool isWaiting = false;
    bool isLazy = false;
    int32_t lazyTimes = 0;
    /// The wait before slacking, or the fright after it.
    TaskHandle lazyCoroutine;

    /// The spots that the miner holds, and its waypoint.
    std::string curMineLocator;
    std::string curWareHouseLocator;
    std::string curNpcLocator;
};

}  // namespace game
